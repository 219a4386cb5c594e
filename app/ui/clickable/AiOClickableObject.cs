using Corvelle.Engine;

namespace Corvelle;

/// <summary>The action of a pressable item.</summary>
internal delegate void AiOButtonEvent();

/// <summary>
/// Base of all pressable items that are animated when they are pressed. The click event comes when most of that animation is over,
/// the instant event at once.
/// </summary>
internal class AiOClickableObject : VantorUI, IPointerClick, IPointerEnter, IPointerExit, IPointerUp, ISelectable
{
    internal bool _interactable = true;
    internal MotionClip? _onEnterAnimation;
    internal MotionClip? _onExitAnimation;
    internal MotionClip? _onClickAnimation;

    /// <summary>Played instead of the normal click animation when the enter animation is nearly over or finished.</summary>
    internal MotionClip? _onClickHoveredAnimation;

    /// <summary>Played when the item is enabled again.</summary>
    internal MotionClip? _onClickCancelAnimation;

    internal SoundClip? _soundOnClick;
    internal bool _setPivotToCenter;
    internal AiOButtonEvent? _onClickEvent;
    internal AiOButtonEvent? _onClickEventInstant;

    /// <summary>The ring that is shown while the item is selected by keyboard.</summary>
    internal OuterEffect? _ring;

    private AiOAnimation? _aioAnimation;
    private Routine? _enterRoutine;
    private Routine? _exitRoutine;
    private bool _clicked;
    private bool _isEntered;

    /// <summary>Raised by a click, after the click event above.</summary>
    public event Action<AiOClickableObject>? OnClick;

    public AiOButtonEvent? OnClickAction { get => _onClickEvent; set => _onClickEvent = value; }

    public SelectionLinks Links { get; init; } = new();

    protected override bool IsPart => true;

    private AiOAnimation Player => _aioAnimation ??= AiOAnimation.Create(Owner);

    SelectionLinks? ISelectable.Links => Links;

    bool ISelectable.CanBeSelected => _interactable;

    PointerShape IPointerClick.Shape => _interactable ? PointerShape.Hand : PointerShape.Arrow;

    /// <summary>Builds the object of a pressable item, with the standard animations and the standard sound.</summary>
    /// <param name="corner">Corner radius of the ring that is shown while the item is selected by keyboard.</param>
    public static SceneObject Build(string name, AiOClickableObject clickable, float corner, params SceneObject[] children)
    {
        clickable._setPivotToCenter = true;
        clickable._onEnterAnimation ??= PressMotions.Enter;
        clickable._onExitAnimation ??= PressMotions.Exit;
        clickable._onClickAnimation ??= PressMotions.Click;
        clickable._onClickHoveredAnimation ??= PressMotions.ClickHovered;
        clickable._soundOnClick ??= InterfaceSounds.Press;
        clickable._ring = OuterEffect.Ring(corner);
        var item = new SceneObject(name) { Components = { new HitArea(), clickable._ring, clickable } };
        item.Children.AddRange(children);
        return item;
    }

    public void SetInteractable(bool enable)
    {
        if (enable && !_interactable && _onClickCancelAnimation != null)
            Player.Play(_onClickCancelAnimation, null);
        _interactable = enable;
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (!_interactable || IsForAnother(e))
            return;
        _clicked = true;
        e.IsUsed = true;
        PlaySoundOneShot(_soundOnClick);
        _onClickEventInstant?.Invoke();
        if (!Owner.ActiveInTree)
        {
            _clicked = false;                    // the instant event has closed the page; the click event would be raised at some later press
            return;
        }
        bool isHovered = _onClickHoveredAnimation != null && Player.IsAnimationFinished(_onEnterAnimation, 0.75f);
        Animate(isHovered ? _onClickHoveredAnimation : _onClickAnimation, FinishClick);
    }

    public virtual void OnPointerEnter(PointerEvent e)
    {
        _enterRoutine?.Stop();
        _enterRoutine = VantorRoutineHost.Start(Enter(e));
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        _exitRoutine?.Stop();
        _exitRoutine = VantorRoutineHost.Start(Exit(e));
    }

    public virtual void OnPointerUp(PointerEvent e) { }

    void ISelectable.OnSelected() => _ring?.Enabled = Selection.IsByKeys;

    void ISelectable.OnDeselected() => _ring?.Enabled = false;

    protected override void OnCreate()
    {
        base.OnCreate();
        _ring?.Enabled = false;
    }

    protected override void OnActivate()
    {
        if (_isEntered)
            Leave();                             // the item was hidden under the pointer, and so didn't receive the exit event
    }

    protected override void OnDeactivate() => _clicked = false;

    private bool IsForAnother(PointerEvent e) => e.Selected != null && e.Selected != Owner;

    private void FinishClick()
    {
        _onClickEvent?.Invoke();
        OnClick?.Invoke(this);
        _clicked = false;
    }

    private async Coroutine Enter(PointerEvent e)
    {
        await Wait.Frame;
        if (!Alive(Owner) || !_interactable || IsForAnother(e) || _clicked)
            return;
        e.IsUsed = true;
        _isEntered = true;
        Animate(_onEnterAnimation, null);
    }

    private async Coroutine Exit(PointerEvent e)
    {
        await Wait.Frame;
        await Wait.Frame;
        if (!Alive(Owner) || !Owner.ActiveInTree || !_interactable || IsForAnother(e) || _clicked)
            return;
        e.IsUsed = true;
        Leave();
    }

    private void Leave()
    {
        _isEntered = false;
        Animate(_onExitAnimation, null);
    }

    private void Animate(MotionClip? clip, Action? callback)
    {
        if (_setPivotToCenter)
            Rect.MovePivot(new(0.5f));
        Player.Play(clip, callback);
    }
}
