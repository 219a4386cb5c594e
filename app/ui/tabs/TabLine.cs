using Corvelle.Engine;

namespace Corvelle;

/// <summary>The names of a page's parts, side by side. The lit line glides to the chosen one.</summary>
internal sealed class TabLine : Component
{
    private const float Height = 6;

    private TabButton? _under;
    private (float Left, float Width) _now;
    private float _way = 1;

    public required TabsWidget Tabs { get; init; }

    public required SceneObject Line { get; init; }

    /// <param name="tabs">Made by <see cref="Tab"/>. More may join them later, under "Tabs".</param>
    public static SceneObject Build(string name, TabsWidget widget, params SceneObject[] tabs)
    {
        var line = Look.LineUnder(Look.Saltlight);
        (line.Rect.Anchor, line.Rect.Pivot, line.Active) = (default, default, false);
        widget._deactivateObjectByDefaultOnHide = false;
        return new SceneObject(name)
        {
            Components = { widget, new TabLine { Tabs = widget, Line = line } },
            Children = { Look.Row("Tabs", Look.Groups, tabs).Filling(), line },
        }.Sized(height: Look.SmallHeight);
    }

    /// <summary>A name to press.</summary>
    public static SceneObject Tab(TabButton tab)
    {
        var (label, ring) = (new Label { Style = Look.ButtonWords with { AutoSize = false } }, Surround.Ring(Look.ChipCorner));
        var button = new Button { Clicked = static () => VantorUI.PlaySoundOneShot(InterfaceSounds.Tab) };
        var face = new TabFace(button) { Words = [label], Ring = ring };
        tab._textLabels = [label];
        tab._spriteBehaviour = TabButton.SpriteBehaviour.None;
        tab._deactivateObjectByDefaultOnHide = false;
        tab._face = face;
        return new SceneObject(tab.ID ?? "Tab")
        {
            Components = { new HitArea(), ring, new LayoutGroup { Alignment = new(0.5f) }, new LayoutElement { MinHeight = Look.SmallHeight }, face, button, tab },
            Children = { Look.Words(label) },
        };
    }

    protected override void OnAfterFrame()
    {
        if (Tabs.Marked is not { } tab)
            return;
        if (tab != _under)
        {
            var from = _now;
            _under = tab;
            Glide.Play(this, "line", Line.Active ? Look.ArriveTime : 0, way =>
            {
                _way = way;
                var to = Under(tab);
                Place((float.Lerp(from.Left, to.Left, way), float.Lerp(from.Width, to.Width, way)));
            });
            Line.Active = true;
        }
        else if (_way == 1)
            Place(Under(tab));                   // its place changes with the window and the language
    }

    private (float Left, float Width) Under(TabButton tab) => (Rect.FromWorld(tab.Rect.WorldCenter).X - tab.Rect.Width / 2, tab.Rect.Width);

    private void Place((float Left, float Width) place)
    {
        if (place == _now)
            return;
        _now = place;
        (Line.Rect.AnchoredPosition, Line.Rect.SizeDelta) = (new(place.Left, 0), new(place.Width, Height));
    }
}
