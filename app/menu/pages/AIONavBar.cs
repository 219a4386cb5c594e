/*
 * Builds the upper bar of the menus and keeps it in step with navigation. Template puts the
 * counters, the logo row and the back row into one content object, and wires their buttons to the
 * bar's own handlers. From the first frame on, each change of the navigation frame reaches
 * ShowWayBack, which swaps the two left rows. OnFrame reads the current page instead, as its
 * scroll position and colours can change without a change of frame. Arrange sets the sizes that
 * depend on the window's orientation.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The upper bar of the menus: a back button, or the app's logo if there is nothing to go back to, and the reader's energy and diamonds.</summary>
internal sealed class AIONavBar : VantorUI, IWheel
{
    internal VantorUI? _backButtonUI;
    internal VantorUI? _logoUI;
    internal required BarGround _ground;
    internal required SceneObject _content;

    /// <summary>
    /// Kept in a field, like the name below, because Arrange resizes both after Logo has placed
    /// them.
    /// </summary>
    private readonly Icon _lamp = new() { Name = IconName.Lamp, Color = Theme.Saltlight.Accent };
    private readonly Label _name = new()
    {
        Text = ConfigSettings.Settings.appDisplayName,
        Style = Theme.ButtonWords with { Font = Theme.Bold, AutoSize = false },
    };
    /// <summary>
    /// The palette last painted on the back button. OnFrame compares against it, so that repainting
    /// happens only when the colours differ.
    /// </summary>
    private Palette _colors = Theme.Saltlight;

    /// <summary>
    /// AIOTabbar also takes this height in landscape, so a change here resizes the tabs there too.
    /// </summary>
    public static float Height => SafeArea.IsLandscape ? 120 : 136;

    public static SceneObject Template()
    {
        var ground = new BarGround { Color = Theme.Saltlight.Background.WithAlpha(0) };
        var back = new VantorUI { _deactivateObjectByDefaultOnHide = false };
        var logo = new VantorUI { _deactivateObjectByDefaultOnHide = false };
        var content = new SceneObject("Content");
        var bar = new AIONavBar { _backButtonUI = back, _logoUI = logo, _ground = ground, _content = content };
        var counters = Theme.Row("Counters", Theme.GroupGap,
            AIOCurrencyCounter.Template(Currencies.CurrencyTypeEnum.Energy), AIOCurrencyCounter.Template(Currencies.CurrencyTypeEnum.Diamond)).Filling()
            .Arranged(alignment: new(1, 0.5f));
        // The logo row starts visible and the back row transparent, which holds until the first
        // frame change that ShowWayBack hears of.
        content.Children.AddRange(
        [
            counters,
            Swapping(logo, isShown: true, bar.Logo(),
                Theme.IconButton("Settings", IconName.Options, bar.UI_SwitchSettingsDisplayState, ButtonKind.Words, Theme.SmallHeight)),
            Swapping(back, isShown: false, Theme.IconButton("Back", IconName.Back, bar.UI_GoBack)),
        ]);
        return new SceneObject(nameof(AIONavBar))
        {
            Components = { new Canvas { Order = ZOrder.Bars, OverridesOrder = true }, new HitTester(), bar },
            Children = { new SceneObject("Ground") { Components = { ground } }.Filling(), content },
        };
    }

    public void OnWheel(PointerEvent e) => AIOTabbar.Instance?.OnWheel(e);

    public void UI_GoBack() => NavigationService.Instance.GoBack();

    public void UI_SwitchSettingsDisplayState()
    {
        // Without a settings page the click does nothing.
        if (AIOSettingsPage.Instance is not { } settings)
            return;
        if (settings.IsShown)
        {
            NavigationService.Instance.SelectPreviousFrame(clearCurrentFrame: true, hideCurrent: true);
            return;
        }
        NavigationService.Instance.SelectFrame(NavigationService.SETTINGS_FRAME, hidePrevious: true);
        settings.Show();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Arrange();
    }

    protected override void OnFirstFrame() => NavigationService.Instance.OnNavigationFrameChanged += ShowWayBack;

    protected override void OnFrame()
    {
        if (NavigationService.Instance.CurrentUI is not UI_SelectionWindow page || IsQuestion(page))
            return;                              // a popup doesn't change the bar, because the page below is still visible
        // A page without a scroll area counts as scrolled to 0.
        _ground.Follow(page.CurrentScrollRect?.Scrolled ?? 0);
        // Pages without a ground of their own leave the last colours in place.
        if (page is not AIOAbstractPage { Ground: not null, Colors: var colors } || colors == _colors)
            return;
        _colors = colors;
        Theme.Repaint(_backButtonUI!.Owner, colors);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The service's event would otherwise go on calling a destroyed bar. Removing a handler
        // that was never added is harmless, so this also works before the first frame.
        NavigationService.Instance.OnNavigationFrameChanged -= ShowWayBack;
    }

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    /// <summary>
    /// Recognises a popup by its object's name, in any case: "SharePopup" matches, a null screen
    /// doesn't. Renaming such an object therefore changes the bar.
    /// </summary>
    private static bool IsQuestion(VantorUI? screen) => screen?.Owner.Name.Contains("popup", StringComparison.OrdinalIgnoreCase) == true;

    /// <summary>One of the two rows at the left of the bar. They share a place, and one of them fades in when the other fades out.</summary>
    private static SceneObject Swapping(VantorUI screen, bool isShown, params SceneObject[] content) =>
        Theme.Row("Left", Theme.TinyGap, content).Filling()
            .With(new CanvasGroup { Alpha = isShown ? 1 : 0 }, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, screen);

    private SceneObject Logo()
    {
        var lamp = new SceneObject("Lamp") { Components = { OuterEffect.Glow(Theme.Saltlight.Accent.WithAlpha(0.25f), 12, 32), _lamp } };
        var ring = OuterEffect.Ring(Theme.ChipCorner);
        var button = new Button { Clicked = UI_SwitchSettingsDisplayState };
        return new SceneObject("Logo")
        {
            Components =
            {
                new HitArea(), ring, new LayoutGroup { Spacing = 18, Alignment = new(0.5f) }, new LayoutElement { MinHeight = Theme.SmallHeight },
                new TabFace(button) { Words = [_name], Ring = ring, IsChosen = true }, button,
            },
            Children = { lamp, Theme.Text(_name, "Name") },
        };
    }

    /// <summary>
    /// The list pattern fits exactly two entries: a page with a popup on top keeps the logo, while
    /// two pages and a popup follow CanGoBack. A null frame shows the logo.
    /// </summary>
    private void ShowWayBack(NavigationFrame? frame)
    {
        // A popup over the first page doesn't count as a second page.
        bool canGoBack = (frame is { CanGoBack: true } && !(frame.HistoryList is [_, var top] && IsQuestion(top.UI)))
            || frame is { Name: NavigationService.SETTINGS_FRAME };       // here the back button closes the settings
        Switch(_backButtonUI, canGoBack);
        Switch(_logoUI, !canGoBack);
    }

    /// <summary>
    /// A missing row is skipped.
    /// </summary>
    private static void Switch(VantorUI? screen, bool on)
    {
        if (on)
            screen?.Return(null);
        else
            screen?.Hide();
    }

    /// <summary>
    /// Runs at creation and again on each accessibility change, so it assigns absolute values and
    /// never adds to earlier ones.
    /// </summary>
    private void Arrange()
    {
        Owner.AtEdge(Edge.Top, new(0, Height), new(0));
        _content.Rect.Fill(left: PageMargins.Side, right: PageMargins.Side);
        (_lamp.Size, _name.Size) = SafeArea.IsLandscape ? (44, 38) : (50, 44);
    }
}
