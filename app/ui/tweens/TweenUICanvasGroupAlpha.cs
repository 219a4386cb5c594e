/*
 * Fades a canvas group between Origine and Destination and switches pressing, hit testing and the
 * canvas along with it. With _useCustomTweener the base class runs a leg that calls Begin,
 * HasArrived, Arrive and Rest; otherwise a tween of the engine drives TweenedAlpha.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Fades everything below its object. What has faded away can't be pressed, and its canvas is off.</summary>
internal sealed class TweenUICanvasGroupAlpha : TweenUILegs
{
    internal float Origine;
    internal float Destination = 1;
    internal bool _useCustomTweener = true;
    internal bool _handleInteractableStatus = true;
    internal CanvasGroup? _canvasGroup;
    internal Canvas? _canvas;
    internal HitTester? _graphicRaycaster;

    public TweenUICanvasGroupAlpha() => Duration = 0.5f;

    private CanvasGroup Group
    {
        get
        {
            // The first use of Group also looks up the canvas and hit tester, which SetCanvas
            // reads directly; OnCreate makes sure of that first use.
            if (_canvas == null)
            {
                _canvas = Owner.Get<Canvas>();
                _graphicRaycaster = Owner.Get<HitTester>();
            }
            return _canvasGroup ??= Owner.Get<CanvasGroup>() ?? throw new InvalidOperationException($"\"{Owner.Name}\" has no canvas group to fade.");
        }
    }

    public override void PlayForward()
    {
        _stopRequested = false;
        played = true;
        if (_useCustomTweener)
        {
            // A reverse leg left running would end at its next frame, and its Rest would switch
            // the canvas off during the fade in.
            StopLegs();
            StartLeg(forward: true);
            return;
        }
        StartCurve(true, back => Tween.Value(Group.Alpha, Destination, Duration, TweenedAlpha, mode, back));
        SwitchOn();
    }

    public override void PlayReverse()
    {
        _stopRequested = false;
        played = false;
        if (_useCustomTweener)
        {
            StopLegs();
            StartLeg(forward: false);
            return;
        }
        StartCurve(false, back => Tween.Value(Group.Alpha, Origine, Duration, TweenedAlpha, mode, back));
        SetPressable(false);
        SetCanvas(false);
    }

    public void TweenedAlpha(float alpha) => Group.Alpha = alpha;

    protected override void OnCreate()
    {
        if (Group.Alpha == 0)
            SetPressable(false);
    }

    protected override Action<float> Begin(bool forward)
    {
        if (forward)
        {
            SwitchOn();
        }
        else
        {
            SetPressable(false);
            // Presses stop as the fade out begins, but the canvas stays on until Rest so that the
            // fade can be seen.
            if (_handleInteractableStatus && _graphicRaycaster != null)
                _graphicRaycaster.Enabled = false;
        }
        // Starting from the current alpha avoids a jump: reversed at 0.6 with Origine 0, it is at
        // 0.3 halfway through.
        var (from, to) = (Group.Alpha, forward ? Destination : Origine);
        return time => Group.Alpha = float.Lerp(from, to, time);
    }

    /// <summary>
    /// Needs Origine below Destination; from 0.8 to 0.2, a forward leg would count as arrived
    /// before its first step.
    /// </summary>
    protected override bool HasArrived(bool forward) => forward ? Group.Alpha >= Destination : Group.Alpha <= Origine;

    protected override void Arrive(bool forward)
    {
        if (forward)
            Group.Alpha = Destination;
    }

    protected override void Rest(bool forward)
    {
        if (!forward)
            SetCanvas(false);
    }

    private void SwitchOn()
    {
        SetPressable(true);
        SetCanvas(true);
    }

    private void SetPressable(bool on)
    {
        if (_handleInteractableStatus)
            Group.Interactable = Group.CatchesPointer = on;
    }

    private void SetCanvas(bool on)
    {
        if (!_handleInteractableStatus || _canvas == null)
            return;
        if (_graphicRaycaster != null)
            _graphicRaycaster.Enabled = on;
        _canvas.Enabled = on;
    }
}
