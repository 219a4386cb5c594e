/*
 * Shows one explanation bubble beside a target or, if no position is known, at the pointer.
 * Callers set the text key and the target through SetToolTipInfos, then open the bubble with Show
 * or through a toggle. Show fills in the text, places the bubble, opens the window and lifts the
 * target with a Highlight; Hide undoes the lift and turns the toggle back on. Placement works from
 * _targetPosition, in screen pixels, which is computed again when the window is resized.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A bubble with an explanation. It points at its target, which stays bright while everything else is dimmed.</summary>
internal sealed class UI_Tooltip : VantorUI, ISingleton<UI_Tooltip>
{
    /// <summary>Distance between the target and the bubble.</summary>
    private const float Distance = 10;

    private const float ArrowSize = 18;

    /// <summary>Keys that close the tooltip, as a tap anywhere does.</summary>
    private static readonly Key[] _closingKeys = [Key.Enter, Key.Space, Key.Tab, Key.Left, Key.Right, Key.Up, Key.Down];

    internal Label _text = null!;
    internal SceneObject _containerTransform = null!;

    /// <summary>Makes long texts wrap.</summary>
    internal LayoutElement _layoutElement = null!;

    internal SceneObject _arrowPositionXTr = null!;
    internal SceneObject _arrowUp = null!;
    internal SceneObject _arrowDown = null!;
    internal Token[] _tokenReplaceArray = [];
    internal int _charactersWrapLimitPortrait = 40;
    internal int _charactersWrapLimitLandscape = 80;

    private string? _localizationKey;
    private SceneObject? _targetTr;
    /// <summary>
    /// The default (0, 0) means that no position is known; MoveToInputPosition then takes the
    /// pointer's.
    /// </summary>
    private Vector2 _targetPosition;
    private Highlight? _highlight;
    /// <summary>
    /// The toggle that opened the bubble, or null if it was opened without one.
    /// </summary>
    private Toggle? _openedBy;
    private Vector2 _screen;

    public static UI_Tooltip? Instance => Services.Find<UI_Tooltip>();

    public string? LocalizationKey
    {
        get => _localizationKey;
        set
        {
            _localizationKey = value;
            Refresh();
        }
    }

    public SceneObject? TargetTransform
    {
        get => _targetTr;
        set
        {
            // The previous target has to be put back before it is forgotten. The new one is lifted
            // only by Show.
            _highlight?.Off();
            _highlight = null;
            _targetTr = value;
            _targetPosition = PointAt(value);
        }
    }

    public static SceneObject Template()
    {
        var tooltip = new UI_Tooltip
        {
            _text = new Label { Style = Theme.Body },
            _layoutElement = new LayoutElement { Enabled = false },
            _arrowUp = Arrow(1, Theme.Palette.Lift),
            _arrowDown = Arrow(0, Theme.Palette.Paper),
            _displayInterfaceBackground = true,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
            _soundOnShow = InterfaceSounds.Open,
        };
        tooltip._arrowPositionXTr = new SceneObject("Arrows") { Children = { tooltip._arrowUp, tooltip._arrowDown } };
        var words = Theme.Text(tooltip._text).With(tooltip._layoutElement);
        var content = new SceneObject("Content") { Components = { new LayoutGroup { Padding = new(Theme.GroupGap, Theme.CardGap) } }, Children = { words } }
            .FromPoint(new(0, 1));
        var panel = new SceneObject("Panel")
        {
            Components = { OuterEffect.Shadow(Theme.CardCorner), Theme.PanelBackground(corner: Theme.CardCorner) },
        }.Filling();
        tooltip._containerTransform = new SceneObject("Bubble")
        {
            Components = { new UISizeLayout { _layout = content.Get<LayoutGroup>(), _matchWidth = true, _matchHeight = true, _useAnchoredPosition = false } },
            Children = { panel, tooltip._arrowPositionXTr, content },
        };
        return new SceneObject("UI_Tooltip popup")
        {
            Components =
            {
                new Canvas { Order = ZOrder.Tooltip, OverridesOrder = true, Enabled = false }, new HitTester(), new CanvasGroup { Alpha = 0 },
                new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, new HitArea(), new Tappable(tooltip.Hide), new PressedBy(_closingKeys), tooltip,
            },
            Children = { tooltip._containerTransform },
        }.Filling();
    }

    public void Show(ToolTipInfos infos)
    {
        SetToolTipInfos(infos);
        Show();
    }

    public void SetToolTipInfos(ToolTipInfos infos)
    {
        // Written to the field and not the property, so the text isn't translated here; Show does
        // that.
        _localizationKey = infos.localizationKey;
        TargetTransform = infos.target;
    }

    public override void Show()
    {
        Refresh();
        MoveToInputPosition();
        base.Show();
        RefreshLayout();
        // Show may run while the bubble is open. The old highlight must restore the canvas before
        // a new one records its state, or the lifted order would be recorded as the normal one.
        _highlight?.Off();
        _highlight = _targetTr == null ? null : new Highlight(_targetTr);
    }

    public override void Hide()
    {
        _highlight?.Off();
        _highlight = null;
        // To open at a target again, the target has to be set again; otherwise the next Show uses
        // the pointer's position.
        _targetPosition = default;
        _openedBy?.SetQuietly(true);             // its next press opens again, however the bubble was closed
        _openedBy = null;
        base.Hide();
    }

    /// <summary>Closes the tooltip if the toggle is on, and opens it if the toggle is off.</summary>
    public void UIClick_OnToggleChangeState(Toggle toggle) => VantorRoutineHost.Start(Follow(toggle));

    protected override void OnCreate()
    {
        base.OnCreate();
        Hide();
    }

    protected override void OnLocalizeEventHandler() => Refresh();

    /// <summary>Places the bubble again, because the canvas gets its new size only after the window was resized.</summary>
    protected override void OnAccessibilityChangeEventHandler()
    {
        // A factor of 1 keeps a bubble without a target in place, because here the window's size
        // in pixels hasn't changed.
        if (IsShown)
            StartRoutine(PlaceAgain(Vector2.One));
    }

    protected override void OnFrame()
    {
        if (_screen == Host.Current.ScreenSize)
            return;
        if (IsShown)
            StartRoutine(nameof(PlaceAgain), PlaceAgain(Host.Current.ScreenSize / _screen));
        // Stored even while the tooltip is hidden, so that the next growth is measured from the
        // latest size.
        _screen = Host.Current.ScreenSize;
    }

    /// <summary>The arrow of the bubble: a rotated square of which one corner is visible. The panel hides the rest.</summary>
    private static SceneObject Arrow(float edge, Color color)
    {
        var arrow = new SceneObject(edge > 0 ? "ArrowUp" : "ArrowDown") { Components = { Theme.Background(4, color) } };
        // Edge 1 fixes the arrow to the top of the bubble, edge 0 to the bottom.
        arrow.Rect.Anchor = new(0.5f, edge);
        arrow.Rect.SizeDelta = new(ArrowSize);
        arrow.Rect.Rotation = 45;
        return arrow;
    }

    /// <summary>The middle of the target's upper or lower edge, whichever is nearer to the middle of the screen, in pixels.</summary>
    private static Vector2 PointAt(SceneObject? target)
    {
        if (target == null)
            return default;
        var rect = target.Rect;
        bool isLow = rect.WorldPosition.Y / Host.Current.ScreenSize.Y < 0.5f;
        // On a screen 1000 pixels high, a target 60 high and centred at 200 gives 230, its upper
        // edge; one centred at 800 gives 770, its lower edge.
        return rect.WorldCenter + new Vector2(0, rect.WorldExtent.Y * (isLow ? 0.5f : -0.5f));
    }

    private void Refresh()
    {
        // Without a key, the previous text stays.
        if (string.IsNullOrEmpty(_localizationKey))
            return;
        _text.Text = Token.Translate(_localizationKey, _tokenReplaceArray);
        RefreshLayout();
    }

    private void RefreshLayout()
    {
        var root = VantorUIRoot.Instance;
        int room = (SafeArea.IsLandscape ? root?.ScreenSizeRelativeToCanvasScalerHeight : root?.ScreenSizeRelativeToCanvasScalerWidth) ?? 0;
        // The limit comes from the canvas height in landscape and from its width otherwise: 1000
        // units allow a width of 900. Without a root it is 0.
        _layoutElement.PreferredWidth = 0.9f * room;
        // Short texts keep their natural width. With the default limit for portrait, 40 characters
        // stay on one line and 41 turn the preferred width on.
        _layoutElement.Enabled = _text.Text.Length > (SafeArea.IsLandscape ? _charactersWrapLimitLandscape : _charactersWrapLimitPortrait);
        _containerTransform.Get<UISizeLayout>()?.UpdateSize();
    }

    private void MoveToInputPosition()
    {
        var bubble = _containerTransform;
        if (_targetPosition == default)
            _targetPosition = Input.PointerPosition;
        var part = _targetPosition / Host.Current.ScreenSize;
        bool isUpper = part.Y > 0.5f;
        // The pivot matches the position on the screen. At 30% of the screen's width, 30% of the
        // bubble lies to the left and 70% to the right, so a bubble no wider than the screen
        // doesn't cross its sides.
        bubble.Rect.Pivot = new(part.X, isUpper ? 1 : 0);
        bubble.Rect.WorldPosition = _targetPosition;
        // Has to come after WorldPosition is set, which would overwrite the gap.
        bubble.Rect.AnchoredPosition += new Vector2(0, isUpper ? -Distance : Distance);
        (_arrowPositionXTr.Rect.AnchorMin, _arrowPositionXTr.Rect.AnchorMax) = (new(part.X, 0), new(part.X, 1));
        // In the upper half of the screen the bubble hangs below its target, so the arrow at its
        // top is the one that points there.
        _arrowUp.Active = isUpper;
        _arrowDown.Active = !isUpper;
    }

    /// <summary>Places the bubble again after the window was resized, which has moved the target.</summary>
    private async Coroutine PlaceAgain(Vector2 growth)
    {
        // Measured at once, the target could still be at its place from before the resize.
        await Wait.Frame;
        await Wait.EndOfFrame;
        // Without a living target, the point is scaled: if the width grows from 1000 to 1500
        // pixels, x = 200 becomes 300.
        _targetPosition = Alive(_targetTr) ? PointAt(_targetTr) : _targetPosition * growth;
        RefreshLayout();
        MoveToInputPosition();
    }

    private async Coroutine Follow(Toggle toggle)
    {
        await Wait.Frame;
        // Either object may have been destroyed during the frame of waiting.
        if (!Alive(toggle) || !Alive(this))
            return;
        if (toggle.IsOn)
        {
            Hide();
            return;
        }
        Show();
        // Remembered only on opening, so that Hide can turn this toggle back on.
        _openedBy = toggle;
    }

    /// <param name="localizationKey">Key of the text.</param>
    internal readonly record struct ToolTipInfos(SceneObject? target, string localizationKey);

    /// <summary>Lifts a target over everything else. Meanwhile it can't be pressed.</summary>
    private sealed class Highlight
    {
        private readonly Canvas _canvas;
        private readonly HitTester _hitTester;

        /// <summary>The card that contains the target. It is drawn as one cached picture, which the target can leave only while caching is off.</summary>
        private readonly Baked? _card;

        private readonly (bool Overrides, int Order, bool Enabled) _before;

        public Highlight(SceneObject target)
        {
            (_canvas, _hitTester) = (GetOrAdd<Canvas>(target), GetOrAdd<HitTester>(target));
            // Recorded before the canvas is changed, because Off restores exactly these values.
            _before = (_canvas.OverridesOrder, _canvas.Order, _canvas.Enabled);
            (_canvas.OverridesOrder, _canvas.Order, _canvas.Enabled) = (true, ZOrder.Highlighted, true);
            _hitTester.Enabled = false;
            _card = target.GetAbove<Baked>();
            _card?.Enabled = false;
        }

        public void Off()
        {
            (_canvas.OverridesOrder, _canvas.Order, _canvas.Enabled) = _before;
            _hitTester.Enabled = _before.Enabled;
            _card?.Enabled = true;
        }

        private static T GetOrAdd<T>(SceneObject target) where T : Component, new()
        {
            if (target.Get<T>() is { } found)
                return found;
            var added = new T();
            // Stays on the target after Off, so the next highlight finds and reuses it.
            target.Components.Add(added);
            return added;
        }
    }
}
