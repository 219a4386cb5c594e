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

    /// <summary>Enter presses it.</summary>
    internal SceneObject _mainButton = null!;

    /// <summary>Above the text. None where there is a picture.</summary>
    private Icon? _sign;
    private PopupInputBlocker? _inputBlocker;

    /// <summary>What follows an answer.</summary>
    public delegate void CallbackEventHandler();

    protected override bool IsOverOthers => true;

    /// <summary>The answer that only closes it.</summary>
    protected abstract void Dismiss();

    protected override void OnFirstFrame()
    {
        Parameters.SetCustomHideAction(Dismiss);
        SetMargins();
    }

    /// <summary>Comes also after the window was turned.</summary>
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

    /// <summary>The back key finds it, over whatever pages are open.</summary>
    protected void AddToHistory()
    {
        var navigation = NavigationService.Instance;
        if (navigation.CurrentFrame == null)
            navigation.SelectFrame(NavigationFrame.Screens, hidePrevious: true);
        if (navigation.CurrentUI is not Popup)
            Paint(navigation.CurrentUI is AIOAbstractPage { Ground: not null, Colors: var colors } ? colors : Theme.Palette);
        RemoveFromHistory();                                // asked again over another one, it is gone with one answer
        navigation.AddHistory(this, Parameters);
    }

    /// <summary>Closes it. The callback comes last, as it may ask the next question.</summary>
    protected void Answer(CallbackEventHandler? callback)
    {
        Hide();
        RemoveFromHistory();
        callback?.Invoke();
    }

    /// <summary>The back key no longer finds it.</summary>
    protected void RemoveFromHistory() => NavigationService.Instance.RemoveAnswered(this, Parameters);

    /// <summary>Builds the popup's tree: light from above, a sign, the text and the buttons. The first button given is the lit one.</summary>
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

    /// <summary>Keeps a panel inside the window: what scrolls in it gives way, and its buttons stay.</summary>
    internal static SceneObject FitHeight(SceneObject stage, SceneObject panel)
    {
        panel.Get<LayoutElement>()!.FlexibleHeight = 0;
        panel.Arranged(heights: ChildSize.Fit);
        var place = stage.Find("Place")!.Get<LayoutGroup>()!;
        (place.Padding, place.Heights) = (place.Padding with { Top = Theme.SectionGap, Bottom = Theme.SectionGap }, ChildSize.Fit);
        return stage;
    }

    /// <summary>A panel whose picture reaches its edges.</summary>
    internal static SceneObject PicturePanel(float width, SceneObject picture, SceneObject below)
    {
        var inside = Theme.Column("Inside", 0, picture, below).With(new Mask { Corner = Theme.PanelCorner });
        return Theme.Column("Panel", 0, inside).Sized(width: width).With(OuterEffect.Shadow(Theme.PanelCorner), Theme.PanelBackground());
    }

    /// <summary>A panel with light from above, and a sign in it.</summary>
    internal static SceneObject Panel(IconName? icon, params SceneObject[] content)
    {
        if (icon is { } name)
            content = [Theme.Image(name, 60, Theme.Palette.Accent), .. content];
        var panel = Theme.Panel(content).Sized(width: Width).With(new PanelLight());
        panel.Get<Picture>()!.Color = Color.White;       // a question below it must not shine through
        return panel;
    }

    /// <summary>A panel in the middle of the screen that fades in and rises. Until it has gone again nothing behind it can be pressed.</summary>
    internal static SceneObject Stage(VantorUI screen, SceneObject panel, int order)
    {
        var size = panel.Sized().Get<LayoutElement>()!;
        (size.MinWidth, size.FlexibleWidth) = (0, 0);        // it gives way in a narrow window
        var rise = new TweenUIPosition { Origine = new(0, -Theme.ArriveRise), Duration = Theme.ArriveTime, mode = Ease.CubicOut };
        var place = new SceneObject("Place")
        {
            Components = { new LayoutGroup { Alignment = new(0.5f), Widths = ChildSize.Fit, Padding = new(Theme.CardGap, 0) }, rise },
            Children = { panel },
        }.Filling();
        var moves = new TweenUICollection { _tweeners = [rise] };
        screen._tweenCollection = moves;
        // By this word the bar of the menus tells a question from a page that one can go back from.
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

    /// <summary>It is asked in the colours of the page that it lies over.</summary>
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

    /// <summary>Text and buttons keep away from the panel's sides: more so where there is room.</summary>
    private void SetMargins()
    {
        if (!ConfigSettings.Settings.aioBuild)
            return;
        var group = _buttonsContainerTransform.Parent!.Get<LayoutGroup>()!;
        float margin = SafeArea.IsLandscape || SceneService.GetCurrentSceneType() == SceneType.GAME ? 150 : 50;
        group.Padding = group.Padding with { Left = margin, Right = margin };
    }
}
