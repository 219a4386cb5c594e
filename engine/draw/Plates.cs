using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>
/// While something moves over much of the window, everything that stays the same below, between and above it is cached as a few
/// pictures. Moving dust over a full stage then only takes copying two pictures and drawing the dust.
/// </summary>
internal sealed class Plates(DisplayList list)
{
    private const int StillLists = 8;            // an entry counts as still after this number of lists without a change
    private const int BusyFrames = 8;
    private const int Most = 4;
    private const int MostSpare = 3;

    private readonly List<Plate> _plates = [];
    private readonly List<Plate> _kept = [];
    private readonly List<ScaledPicture> _spare = [];            // reused, because allocating this much memory would delay a frame
    private int _busy;

    /// <summary>Updates the cached pictures if much of the window has been painted in the last frames; otherwise removes them.</summary>
    public void Update(Damage damage, SKSizeI window, Color ground)
    {
        long pixels = 0;
        foreach (var area in damage.Areas)
            pixels += (long)area.Width * area.Height;
        if (pixels == 0)
            return;
        _busy = pixels * 8 > (long)window.Width * window.Height ? Math.Min(_busy + 1, 2 * BusyFrames) : Math.Max(_busy - 1, 0);
        if (_busy >= BusyFrames)
            Cover(window, ground);
        else
            Clear();
    }

    public void Clear()
    {
        foreach (var plate in _plates)
            _spare.Add(plate.Release());
        _plates.Clear();
        for (; _spare.Count > MostSpare; _spare.RemoveAt(0))
            _spare[0].Free();
    }

    /// <summary>The plate that contains the entry at this index, or null.</summary>
    public Plate? At(int index)
    {
        foreach (var plate in _plates)
        {
            if (index >= plate.First && index < plate.End)
                return plate;
        }
        return null;
    }

    private void Cover(SKSizeI window, Color ground)
    {
        for (int first = 0, end; first < list.Entries.Count && _kept.Count < Most; first = end + 1)
        {
            end = first;
            while (end < list.Entries.Count && Painter.Epoch - list.Entries[end].Graphic.ChangedAt > StillLists)
                end++;
            if (end - first < 2)
                continue;
            var plate = _plates.Find(plate => plate.Serves(list, first, end, window));
            _plates.Remove(plate!);
            plate ??= new Plate(TakePicture(window, isOpaque: first == 0), first == 0 ? ground : null);
            plate.Extend(list, first, end);
            _kept.Add(plate);
        }
        Clear();
        _plates.AddRange(_kept);
        _kept.Clear();
    }

    private ScaledPicture TakePicture(SKSizeI size, bool isOpaque)
    {
        int place = _spare.FindIndex(picture => picture.Width == size.Width && picture.Height == size.Height && picture.IsOpaque == isOpaque);
        if (place < 0)
            return new ScaledPicture(size.Width, size.Height, isOpaque);
        var found = _spare[place];
        _spare.RemoveAt(place);
        return found;
    }
}
