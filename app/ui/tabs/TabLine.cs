using Corvelle.Engine;

namespace Corvelle;

/// <summary>The lit line of a group of tabs: it glides to the chosen one, and stays with it when the window or the language changes.</summary>
internal sealed class TabLine : Component
{
    private const float Height = 6;

    private TabButton? _under;
    private (float Left, float Foot, float Width) _now;
    private float _way = 1;

    public required TabsWidget Tabs { get; init; }

    public required SceneObject Line { get; init; }

    /// <summary>Length of the line; null if it is as long as the tab.</summary>
    public float? Length { get; set; }

    /// <summary>The tabs stand one below the other.</summary>
    public bool IsColumn { get; set; }

    /// <summary>Builds a row of tabs for the parts of a page.</summary>
    /// <param name="tabs">Made by <see cref="Tab"/>. More may join them later, under "Tabs".</param>
    public static SceneObject Build(string name, TabsWidget widget, params SceneObject[] tabs)
    {
        var line = Under(widget);
        widget._deactivateObjectByDefaultOnHide = false;
        return new SceneObject(name)
        {
            Components = { widget, line },
            Children = { Theme.Row("Tabs", Theme.GroupGap, tabs).Filling(), line.Line },
        }.Sized(height: Theme.SmallHeight);
    }

    /// <summary>Creates this component with its line. The caller adds both to the object that holds the tabs.</summary>
    public static TabLine Under(TabsWidget widget)
    {
        var line = Theme.LineUnder(Theme.Saltlight);
        line.Rect.Anchor = default;
        line.Rect.Pivot = default;
        line.Active = false;
        return new TabLine { Tabs = widget, Line = line };
    }

    /// <summary>Builds a tab that is only a text. Its notification pin, if there is one, is beside the text.</summary>
    public static SceneObject Tab(TabButton tab)
    {
        var label = new Label { Style = Theme.ButtonWords with { AutoSize = false } };
        var ring = OuterEffect.Ring(Theme.ChipCorner);
        var button = new Button { Clicked = static () => VantorUI.PlaySoundOneShot(InterfaceSounds.Tab) };
        var face = new TabFace(button) { Words = [label], Ring = ring };
        tab._textLabels = [label];
        tab._spriteBehaviour = TabButton.SpriteBehaviour.None;
        tab._deactivateObjectByDefaultOnHide = false;
        tab._face = face;
        var words = Theme.Text(label);
        if (tab._notificationWidget?.Owner is { } pin)
        {
            (pin.Rect.Anchor, pin.Rect.AnchoredPosition) = (new(1), new(Theme.SmallGap, 0));
            words.Children.Add(pin);
        }
        return new SceneObject(tab.ID ?? "Tab")
        {
            Components =
            {
                new HitArea(), ring, new LayoutGroup { Alignment = new(0.5f) },
                new LayoutElement { MinHeight = Theme.SmallHeight }, face, button, tab,
            },
            Children = { words },
        };
    }

    protected override void OnAfterFrame()
    {
        if (Tabs.Marked is not { } tab)
            return;
        if (tab != _under)
        {
            var from = _under == null ? PlaceOf(tab) : _now;
            _under = tab;
            Glide.Play(this, "line", Line.Active ? Theme.ArriveTime : 0, way =>
            {
                _way = way;
                var to = PlaceOf(tab);
                Place((float.Lerp(from.Left, to.Left, way), float.Lerp(from.Foot, to.Foot, way), float.Lerp(from.Width, to.Width, way)));
            });
            Line.Active = true;
        }
        else if (_way == 1)
            Place(PlaceOf(tab));
    }

    private (float Left, float Foot, float Width) PlaceOf(TabButton tab)
    {
        float width = Length ?? tab.Rect.Width;
        var middle = Rect.FromWorld(tab.Rect.WorldCenter);
        return (middle.X - width / 2, IsColumn ? middle.Y - tab.Rect.Height / 2 : Line.Rect.AnchoredPosition.Y, width);
    }

    private void Place((float Left, float Foot, float Width) place)
    {
        if (place == _now)
            return;
        _now = place;
        (Line.Rect.AnchoredPosition, Line.Rect.SizeDelta) = (new(place.Left, place.Foot), new(place.Width, Height));
    }
}
