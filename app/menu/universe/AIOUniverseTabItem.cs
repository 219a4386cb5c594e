using Corvelle.Engine;

namespace Corvelle;

/// <summary>A universe in the library. The chosen one opens its page when it is pressed again.</summary>
internal sealed class AIOUniverseTabItem : AIOUniverseTabItemBase
{
    public const float Height = 176;

    internal Label _label = null!;

    /// <summary>Under the name of the chosen one, and under its picture.</summary>
    internal SceneObject _line = null!;
    internal CastLight _light = null!;

    public static float Width => SafeArea.IsLandscape ? 404 : 553;

    public static SceneObject Template()
    {
        var (label, picture, veil, ring) = (new Label { Style = Look.CardTitle with { MaxLines = 1 } }, new Picture(), new Picture { CatchesPointer = false }, Surround.Ring(Look.CardCorner));
        var inside = Look.Framed("Inside", picture, mark: 48).Filling();
        picture.Owner.Components.Add(new CropToFit(picture));
        var line = Look.LineUnder(Look.Saltlight);
        (line.Rect.Anchor, line.Rect.Pivot, line.Rect.SizeDelta, line.Rect.AnchoredPosition, line.Active) = (default, default, new(Look.Sections, 6), new(28, 6), false);
        var button = new Button { Clicked = static () => PlaySoundOneShot(InterfaceSounds.Tab) };
        var tab = new AIOUniverseTabItem
        {
            _label = label,
            _logoImage = picture,
            _line = line,
            _light = new CastLight { Enabled = false, Color = Color.Lerp(Color.Black, Look.Saltlight.AccentDeep, 0.4f).WithAlpha(CastLight.AtRest) },
            _image = veil,
            _spriteBehaviour = SpriteBehaviour.Colorize,
            _colorOn = Color.Clear,
            _colorOff = Look.Saltlight.Night.WithAlpha(0.4f),
            _face = new TabFace(button) { Words = [label], Ring = ring },
            _canSelectOnStart = false,
            _deactivateObjectByDefaultOnHide = false,
        };
        var name = Look.Words(label, "Name");
        name.Rect.Fill(28, 28, 80, 24);
        label.Alignment = new(VerticalAlignment.Bottom, HorizontalAlignment.Left);
        inside.Children.AddRange([new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling(), new SceneObject("Veil") { Components = { veil } }.Filling(), name]);
        return new SceneObject("Universe")
        {
            Components = { new HitArea(), tab._light, ring, tab._face, button, tab },
            Children = { inside, line },
        };
    }

    public override void SelectTab(bool displayWindow)
    {
        if (!IsSelected)
        {
            base.SelectTab(displayWindow);
            return;
        }
        AIOUniverseOverview.Open(_universe);
    }

    public override void UpdateUI()
    {
        base.UpdateUI();
        OnLocalizeEventHandler();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OnSelectEvent += MarkChosen;
        OnDeselectEvent += MarkChosen;
        RegisterOnAccessibilityChangeEvent();
        OnAccessibilityChangeEventHandler();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_universe != null)
            _label.Text = _universe.DisplayName;
    }

    protected override void OnAccessibilityChangeEventHandler() => Owner.Sized(Width, Height);

    private void MarkChosen(TabButton tab)
    {
        _line.Active = IsSelected;
        _light.Enabled = IsSelected;
    }
}
