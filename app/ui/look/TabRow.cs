/*
 * Keeps one index into the added tabs, so at least one tab must exist before the first frame or a
 * change of Chosen. The first frame puts the line under the chosen tab at once; later choices let
 * it glide and are then reported through Changed.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Names side by side, one of them chosen; a lit line glides to it.</summary>
internal sealed class TabRow : Component
{
    private readonly List<SceneObject> _tabs = [];
    private int _chosen;

    public required SceneObject Line { get; init; }

    public Action<int>? Changed { get; init; }

    public int Chosen
    {
        get => _chosen;
        set
        {
            if (_chosen == value)
                return;
            _chosen = value;
            Refresh();
            Changed?.Invoke(value);
        }
    }

    public void Add(SceneObject tab) => _tabs.Add(tab);

    protected override void OnFirstFrame()
    {
        var place = _tabs[_chosen].Rect;
        (Line.Rect.AnchoredPosition, Line.Rect.SizeDelta) = (Under(place), new(place.Width, 6));
        Refresh();
    }

    /// <summary>
    /// Gives the tab's left edge: position 150, width 100 and pivot 0.5 give 100.
    /// </summary>
    private static System.Numerics.Vector2 Under(ScreenRect tab) => new(tab.AnchoredPosition.X - tab.Width * tab.Pivot.X, 0);

    private void Refresh()
    {
        foreach (var tab in _tabs)
            tab.Get<TabFace>()!.IsChosen = tab == _tabs[_chosen];
        var place = _tabs[_chosen].Rect;
        // Starting from the line's present place and width lets a new choice take over a glide
        // midway without a jump.
        var (from, width) = (Line.Rect.AnchoredPosition, Line.Rect.SizeDelta.X);
        Glide.Play(this, "line", Look.ArriveTime, time =>
        {
            Line.Rect.AnchoredPosition = System.Numerics.Vector2.Lerp(from, Under(place), time);
            Line.Rect.SizeDelta = new(float.Lerp(width, place.Width, time), 6);
        });
    }
}
