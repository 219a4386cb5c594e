using System.Reflection;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Keeps sprites in the sizes in which they are shown. Those that are no longer visible are freed after a while, or when memory is needed.</summary>
internal sealed class ScaledPictures : IStartable
{
    private const long Room = 96_000_000;       // bytes
    private const int EpochsToKeep = 600, EpochsBetweenSweeps = 60;
    private const int PixelsToSettleAtOnce = 600_000;
    private const int SmallEnoughToMakeNow = 10_000;            // pixels

    private readonly Dictionary<Key, ScaledPicture> _all = [];
    private readonly HashSet<SpriteDrawer> _drawers = [];
    private readonly List<SpriteDrawer> _settling = [];
    private readonly List<Key> _leaving = [];
    private readonly Dictionary<Key, Action?> _making = [];
    private ScaledPicture? _scratch, _opaqueScratch;
    private long _bytes;
    private long _sweptAt;
    private long _hurriedAt = -2;

    public void Start()
    {
        MemoryNotice.Instance.Low += FreeUnseen;
        MainThread.Run(CompilePixelLoops, static _ => { });
    }

    /// <summary>Frees everything that isn't visible in the window now.</summary>
    public void FreeUnseen()
    {
        Sweep();
        FreeBefore(_sweptAt);
    }

    public ScaledPicture? Find(in Key key) => _all.GetValueOrDefault(key);

    /// <summary>The sprite in this size and shape, made now if it isn't there.</summary>
    public ScaledPicture Get(in Key key, SKImage image)
    {
        if (_all.TryGetValue(key, out var found))
            return found;
        var made = Allocate(key, image);
        Paint(made, key, image);
        Keep(key, made);
        return made;
    }

    /// <summary>Returns whether the sprite is cached in this size, or can be scaled immediately. If not, another thread scales it.</summary>
    /// <param name="then">Called when the other thread has finished.</param>
    public bool IsMade(Key key, SKImage image, Action? then)
    {
        if (_all.ContainsKey(key) || key.Width * key.Height < SmallEnoughToMakeNow || Painter.Epoch <= _hurriedAt + 1)
            return true;
        if (_making.TryGetValue(key, out var waiting))
        {
            _making[key] = waiting + then;
            return false;
        }
        _making[key] = then;
        var made = Allocate(key, image);
        MainThread.Run(() => Paint(made, key, image), _ => Arrive(key, made), failure =>
        {
            PlatformLog.Error(nameof(ScaledPictures), failure);
            Arrive(key, made);                   // an empty picture, so that the callers don't wait for ever
        });
        return false;
    }

    /// <summary>A picture for temporary use, of at least this size. The next call returns the same one.</summary>
    public ScaledPicture Scratch(int width, int height, bool isOpaque)
    {
        ref var scratch = ref isOpaque ? ref _opaqueScratch : ref _scratch;
        if (scratch == null || scratch.Width < width || scratch.Height < height)
        {
            var last = scratch;
            scratch = new ScaledPicture(Math.Max(width, last?.Width ?? 0), Math.Max(height, last?.Height ?? 0), isOpaque);
            last?.Free();
        }
        return scratch;
    }

    public void Track(SpriteDrawer drawer) => _drawers.Add(drawer);

    /// <summary>Call while a sprite changes its size: it is drawn again at its exact size when that has ended.</summary>
    public void Settle(SpriteDrawer drawer)
    {
        if (!_settling.Contains(drawer))
            _settling.Add(drawer);
    }

    /// <summary>Called before each frame is painted: redraws sprites that have reached their size, and frees unused pictures.</summary>
    /// <param name="now">Includes sprites that are still changing their size.</param>
    public void Tidy(bool now = false)
    {
        if (now)
            _hurriedAt = Painter.Epoch;
        int pixels = 0;
        for (int i = _settling.Count - 1; i >= 0 && (now || pixels < PixelsToSettleAtOnce); i--)
        {
            if (!now && !_settling[i].HasSettled)
                continue;
            pixels += _settling[i].Settle();
            _settling.RemoveAt(i);
        }
        if (Painter.Epoch - _sweptAt >= EpochsBetweenSweeps || _bytes > Room)
            Sweep();
    }

    /// <summary>Compiles the loops over pixels in advance. They are excluded from compilation at build time, and their first use would delay a frame.</summary>
    private static int CompilePixelLoops()
    {
        var loops = (
            from type in new[] { typeof(Pixels), typeof(Resampler), typeof(Stretcher) }
            from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            where method.MethodImplementationFlags.HasFlag(MethodImplAttributes.AggressiveOptimization)
            select method.MethodHandle).ToArray();
        foreach (var loop in loops)
            RuntimeHelpers.PrepareMethod(loop);
        return loops.Length;
    }

    private static ScaledPicture Allocate(in Key key, SKImage image) =>
        new(key.Width, key.Height, image.AlphaType == SKAlphaType.Opaque && key.Shape == SpriteShape.Simple);

    private static ScaledPicture Paint(ScaledPicture picture, in Key key, SKImage image)
    {
        using var source = image.PeekPixels();
        SpriteShapes.Paint(source, key, picture.Pixmap);
        return picture;
    }

    private void Arrive(Key key, ScaledPicture made)
    {
        _making.Remove(key, out var then);
        if (_all.ContainsKey(key))
            made.Free();                         // Get has created it meanwhile
        else
            Keep(key, made);
        then?.Invoke();
    }

    private void Keep(in Key key, ScaledPicture made)
    {
        made.SeenAt = Painter.Epoch;
        _all[key] = made;
        _bytes += made.Bytes;
    }

    private void Sweep()
    {
        _sweptAt = Painter.Epoch;
        _drawers.RemoveWhere(static drawer => !drawer.StaysInView(Painter.Epoch));
        FreeBefore(_sweptAt - EpochsToKeep);
        if (_bytes > Room)
            FreeBefore(_sweptAt);
    }

    private void FreeBefore(long epoch)
    {
        foreach (var (key, picture) in _all)
        {
            if (picture.SeenAt < epoch)
                _leaving.Add(key);
        }
        foreach (var key in _leaving)
        {
            _all.Remove(key, out var picture);
            _bytes -= picture!.Bytes;
            picture.Free();
        }
        _leaving.Clear();
    }

    /// <param name="Scale">For sliced and tiled sprites: pixels of the screen per pixel of the texture.</param>
    public readonly record struct Key(
        Texture Texture, PixelRect Area, int Width, int Height, SpriteShape Shape, Borders Borders, float Scale, bool MirrorsX, bool MirrorsY);
}
