/*
 * Provides the common base of universe tabs: derived classes call Build for the scene object and
 * may pass extra lines. SetUniverse then identifies the tab and calls UpdateUI, which requests the
 * picture and writes the texts. The picture arrives in a callback, which has to check that the tab
 * still stands for the same universe. Selection reaches MarkChosen through the events of the base
 * class, and it switches the line and the glow.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A tab that stands for a universe, with its picture and name.</summary>
internal abstract class AIOUniverseTabItemBase : TabButton
{
    public const float Height = 176;

    internal readonly Picture _logoImage = new();
    /// <summary>
    /// The three overlay parts are optional; each access allows for null, so a tab without them
    /// works.
    /// </summary>
    internal Picture? _overlayBackgroundImage;
    internal AIOUniverseLogo? _overlayUniverseLogo;
    internal Label? _overlayLabel;
    internal readonly Label _label = new() { Style = Theme.CardTitle with { MaxLines = 1 } };

    protected Universe? _universe;

    /// <summary>The marks of the selected universe: a line below its name, and a glow below its picture.</summary>
    private readonly SceneObject _line = Theme.LineUnder(Theme.Saltlight);
    private readonly CardGlow _light = new() { Enabled = false, Color = Color.Lerp(Color.Black, Theme.Saltlight.AccentDeep, 0.4f).WithAlpha(CardGlow.AtRest) };

    /// <summary>
    /// Depends on the orientation, so OnAccessibilityChangeEventHandler applies the size again.
    /// </summary>
    public static float Width => SafeArea.IsLandscape ? 404 : PageMargins.HalfWidth;

    public Universe? Universe => _universe;

    public void SetUniverse(Universe universe)
    {
        _universe = universe;
        Owner.Name = universe.MachineName;
        // AIOUniverseTabsSection selects a tab by the universe's machine name, so the ID has to be
        // the same.
        ID = universe.MachineName;
        CheckChildrenComponentsReferences();
        HandleChildrenComponentsDisplayState(true);
        UpdateUI();
    }

    public virtual void UpdateUI()
    {
        if (_universe is not { } universe)
            return;
        // Hides the picture of the previous universe until the new one has arrived.
        _logoImage.Color = Color.White.WithAlpha(0);
        universe.GetAsyncLibraryLogoSprite(sprite =>
        {
            // By now the tab may be destroyed or show another universe, whose picture must not be
            // replaced by this one.
            if (!Alive(this) || sprite == null || universe != _universe)
                return;
            _logoImage.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
            TriggerProcessScripts();
        });
        SetOverlayBackgroundColor();
        _overlayUniverseLogo?.SetUniverse(universe);
        OnLocalizeEventHandler();
    }

    /// <summary>The number of released games.</summary>
    public virtual int GetStoriesCount() => _universe?.GetAllGames().Count(static game => game.IsReleased) ?? 0;

    /// <summary>
    /// Needs a universe only if there is an overlay image; otherwise the right side isn't
    /// evaluated. UpdateUI calls it after its null check.
    /// </summary>
    public virtual void SetOverlayBackgroundColor() => _overlayBackgroundImage?.Color = _universe!.MainColor;

    protected override void OnCreate()
    {
        base.OnCreate();
        // One handler serves both events, because it reads IsSelected instead of relying on which
        // event was raised.
        OnSelectEvent += MarkChosen;
        OnDeselectEvent += MarkChosen;
        OnAccessibilityChangeEventHandler();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_universe == null)
            return;
        _label.Text = _universe.DisplayName;
        int count = GetStoriesCount();
        // Only 1 takes the singular: 0 and 5 both use the plural text.
        string text = i18n.Translate(count == 1 ? "STORIES_COUNT_SINGULAR" : "STORIES_COUNT_PLURAL").Replace("{X}", $"{count}");
        _overlayLabel?.Text = $"[ICON_STORY] {text}".FormatIconsMarkup();
    }

    protected override void OnAccessibilityChangeEventHandler() => Owner.Sized(Width, Height);

    /// <param name="lines">Shown below the name.</param>
    protected SceneObject Build(params SceneObject[] lines)
    {
        var (overlay, ring) = (new Picture { CatchesPointer = false }, OuterEffect.Ring(Theme.CardCorner));
        var inside = Theme.Framed("Inside", _logoImage, mark: 48).Filling();
        // Comes after Framed, which has put the picture into the scene object that Owner refers to
        // here.
        _logoImage.Owner.Components.Add(new CropToFit(_logoImage));
        _line.FromPoint(new(0), new(Theme.SectionGap, 6), new(28, 6)).Active = false;
        var button = new Button { Clicked = static () => PlaySoundOneShot(InterfaceSounds.Tab) };
        _image = overlay;
        _spriteBehaviour = SpriteBehaviour.Colorize;
        // The overlay is clear on the selected tab and a 40 % layer of the background colour on
        // the others, so the selected picture looks brighter.
        _colorOn = Color.Clear;
        _colorOff = Theme.Saltlight.Background.WithAlpha(0.4f);
        // No tab selects itself on start, which leaves the first choice to the owner of the tabs.
        _canSelectOnStart = false;
        _deactivateObjectByDefaultOnHide = false;
        _face = new TabFace(button) { Words = [_label], Ring = ring };
        var words = Theme.Column("Words", 0, [Theme.Text(_label, "Name"), .. lines]).Filling(28, 28, Theme.CardGap, Theme.CardGap).Arranged(alignment: new(0));
        // The words come last, so that neither the shade nor the overlay covers them.
        inside.Children.AddRange(
        [
            new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling(),
            new SceneObject("Overlay") { Components = { overlay } }.Filling(),
            words,
        ]);
        return new SceneObject("Universe") { Components = { new HitArea(), _light, ring, _face, button, this }, Children = { inside, _line } };
    }

    private void MarkChosen(TabButton tab)
    {
        _line.Active = IsSelected;
        _light.Enabled = IsSelected;
    }
}
