using Corvelle.Engine;

namespace Corvelle;

/// <summary>Leaves the splash scene after some time or at a press, but not before content can be loaded.</summary>
internal sealed class AutoSwitchScene : VantorComponent
{
    private const double SecondsBetweenLooks = 0.1;

    internal SceneType _scene;
    internal float _startDelay = 2;

    /// <summary>Seconds from the end of the credits to the next scene.</summary>
    internal float _stopDelay = 2;

    internal VantorComponent? _componentScriptForAnimation;

    private float _playSince;
    private bool _startingNextScene;

    protected override void OnFirstFrame() => _componentScriptForAnimation?.ManualStart();

    protected override void OnFrame()
    {
        _playSince += Host.FrameLength;
        if (_startingNextScene || (_playSince < _startDelay && !Input.WasPointerPressed))
            return;
        _startingNextScene = true;
        VantorRoutineHost.Start(Switch());
    }

    private async Coroutine Switch()
    {
        while (!ContentManager.Instance.IsAllMandatoryReady())
            await Wait.Seconds(SecondsBetweenLooks);
        _componentScriptForAnimation?.ManualStop();
        await Wait.Seconds(_stopDelay);
        SceneService.Instance.LoadScene(_scene, null);
    }
}
