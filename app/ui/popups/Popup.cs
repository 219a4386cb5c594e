using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// A question that has to be answered before anything else. Its entry in the back history carries the answer that
/// dismisses it, so the back key does the same as that button.
/// </summary>
internal abstract class Popup : VantorUI
{
    internal const float Width = 960;

    internal readonly Label _mainTextLabel = new() { Style = Theme.Question };

    /// <summary>The row of buttons.</summary>
    internal SceneObject _buttonsContainerTransform = null!;

    /// <summary>The button that the Enter key presses.</summary>
    internal SceneObject _mainButton = null!;

    /// <summary>The icon above the text; null if there is a picture instead.</summary>
    private Icon? _sign;
    private PopupInputBlocker? _inputBlocker;

    /// <summary>Called after an answer.</summary>
    public delegate void CallbackEventHandler();

    protected override bool IsOverOthers => true;

    /// <summary>Gives the answer that only closes the popup.</summary>
    protected abstract void Dismiss();

    protected override void OnFirstFrame()
    {
        Parameters.SetCustomHideAction(Dismiss);
        SetMargins();
    }

    /// <summary>Also called when the window changes between portrait and landscape.</summary>
    protected override void OnAccessibilityChangeEventHandler() => SetMargins();

    protected override void OnFrame()
    {
        _inputBlocker ??= Owner.GetBelow<PopupInputBlocker>().First();
        if (!_inputBlocker.IsOpen || Selection.Current != null || NavigationService.Instance.CurrentUI != this)
            return;
        if (Selection.IsByKeys)
            Selection.Current = _mainButton;
        PressedBy.Hear(_mainButton, Key.Enter);
    }

    protected void Ask(string text)
    {
        AddToHistory();
        _mainTextLabel.Text = text;
        Log.Debug($"Display {GetType().Name["UI_".Length..].Replace("Popup", "")} popup", text, source: GetType().Name);
        Show();
    }

    /// <summary>Adds the popup to the back history, so that the back key closes it, and gives it the colours of the page behind it.</summary>
    protected void AddToHistory()
    {
        var navigation = NavigationService.Instance;
        if (navigation.CurrentFrame == null)
            navigation.SelectFrame(NavigationFrame.Screens, hidePrevious: true);
        if (navigation.CurrentUI is not Popup)
            Paint(navigation.CurrentUI is AIOAbstractPage { Ground: not null, Colors: var colors } ? colors : Theme.Palette);
        RemoveFromHistory();                                // an answer removes one entry, so there mustn't be an older one
        navigation.AddHistory(this, Parameters);
    }

    /// <summary>Closes the popup. The callback is called last, because it may open the next popup.</summary>
    protected void Answer(CallbackEventHandler? callback)
    {
        Hide();
        RemoveFromHistory();
        callback?.Invoke();
    }

    /// <summary>Removes the popup from the back history.</summary>
    protected void RemoveFromHistory() => NavigationService.Instance.RemoveAnswered(this, Parameters);

    /// <summary>Builds the popup's tree: a glow from above, an icon, the text and the buttons. Enter presses the main one.</summary>
    protected static SceneObject Build(Popup popup, IconName icon, SceneObject buttons, SceneObject main) =>
        Build(popup, Theme.Image(icon, 60, Theme.Palette.Accent), buttons, main);

    protected static SceneObject Build(Popup popup, SceneObject sign, SceneObject buttons, SceneObject main)
    {
        popup._buttonsContainerTransform = buttons;
        popup._mainButton = main;
        popup._sign = sign.Get<Icon>();
        buttons.Arranged(padding: new(0, 0, Top: Theme.CardGap, 0));
        popup._displayInterfaceBackground = true;
        popup.PlaysSounds = true;
        var panel = Panel(null, sign, Scrolling("Words", Theme.Column("Text", 0, Theme.Text(popup._mainTextLabel))), buttons);
        return FitHeight(Stage(popup, panel, ZOrder.Questions), panel);
    }

    /// <summary>A column that scrolls where the window is too low for it: see <see cref="FitHeight"/>.</summary>
    internal static SceneObject Scrolling(string name, SceneObject column) =>
        AIOVerticalScrollRect.Template(name, column)
            .With(new LayoutElement(), new UISizeLayout { _layout = column.Get<LayoutGroup>(), _matchHeight = true, _useAnchoredPosition = false });

    /// <summary>Keeps a panel inside the window: when there isn't enough room, its scrolling part gets lower, and its buttons stay visible.</summary>
    internal static SceneObject FitHeight(SceneObject stage, SceneObject panel)
    {
        panel.Get<LayoutElement>()!.FlexibleHeight = 0;
        panel.Arranged(heights: ChildSize.Fit);
        var place = stage.Find("Place")!.Get<LayoutGroup>()!;
        place.Padding = place.Padding with { Top = Theme.SectionGap, Bottom = Theme.SectionGap };
        place.Heights = ChildSize.Fit;
        return stage;
    }

    /// <summary>A panel whose picture reaches its edges.</summary>
    internal static SceneObject PicturePanel(float width, SceneObject picture, SceneObject below)
    {
        var inside = Theme.Column("Inside", 0, picture, below).With(new Mask { Corner = Theme.PanelCorner });
        return Theme.Column("Panel", 0, inside).Sized(width: width).With(OuterEffect.Shadow(Theme.PanelCorner), Theme.PanelBackground());
    }

    /// <summary>A panel with a glow from above and, optionally, an icon.</summary>
    internal static SceneObject Panel(IconName? icon, params SceneObject[] content)
    {
        if (icon is { } name)
            content = [Theme.Image(name, 60, Theme.Palette.Accent), .. content];
        var panel = Theme.Panel(content).Sized(width: Width).With(new PanelLight());
        panel.Get<Picture>()!.Color = Color.White;       // a question below it must not shine through
        return panel;
    }

    /// <summary>Puts a panel in the middle of the screen. It fades in and rises a little; nothing behind it can be pressed until it has faded out.</summary>
    internal static SceneObject Stage(VantorUI screen, SceneObject panel, int order)
    {
        var size = panel.Sized().Get<LayoutElement>()!;
        (size.MinWidth, size.FlexibleWidth) = (0, 0);        // lets the panel shrink in a narrow window
        var rise = new TweenUIPosition { Origine = new(0, -Theme.ArriveRise), Duration = Theme.ArriveTime, mode = Ease.CubicOut };
        var place = new SceneObject("Place")
        {
            Components = { new LayoutGroup { Alignment = new(0.5f), Widths = ChildSize.Fit, Padding = new(Theme.CardGap, 0) }, rise },
            Children = { panel },
        }.Filling();
        var moves = new TweenUICollection { _tweeners = [rise] };
        screen._tweenCollection = moves;
        // The navigation bar recognises popups by the word "popup" in this name.
        return new SceneObject($"{screen.GetType().Name} popup")
        {
            Components =
            {
                new Canvas { Order = order, OverridesOrder = true, Enabled = false }, new HitTester(), new CanvasGroup { Alpha = 0 },
                new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime, _handleInteractableStatus = false }, moves, new HitArea(), screen,
            },
            Children = { place, PopupInputBlocker.Template(screen) },
        }.Filling();
    }

    /// <summary>Gives the popup the colours of the page behind it.</summary>
    private void Paint(Palette colors)
    {
        foreach (var light in Owner.GetBelow<PanelLight>(inactive: true))
        {
            light.Color = colors.Accent.WithAlpha(light.Color.A);
            light.Owner.Get<Picture>()!.Sprite = Shapes.Panel(colors, Theme.PanelCorner);
        }
        _sign?.Color = colors.Accent;
        Theme.Repaint(Owner, colors);
    }

    /// <summary>Sets the distance of text and buttons from the sides of the panel, which is larger where there is more room.</summary>
    private void SetMargins()
    {
        if (!ConfigSettings.Settings.aioBuild)
            return;
        var group = _buttonsContainerTransform.Parent!.Get<LayoutGroup>()!;
        float margin = SafeArea.IsLandscape || SceneService.GetCurrentSceneType() == SceneType.GAME ? 150 : 50;
        group.Padding = group.Padding with { Left = margin, Right = margin };
    }
}
