/*
 * Lays out a group and fits its own Rect to the result. OnFirstFrame launches this once if
 * _launchOnStart is set, and LaunchProcess can be called again to measure anew. Resize waits,
 * finds the group and hands its size to ResizeContainer.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Gives its object the size of a layout group's content plus an offset.</summary>
internal sealed class LayoutGroupContainerResizerProcessScript : UIProcessScript
{
    internal bool _launchOnStart = true;
    internal LayoutGroup? _layoutGroup;

    /// <summary>0 leaves the width alone.</summary>
    internal float _widthOffset;

    /// <summary>0 leaves the height alone.</summary>
    internal float _heightOffset;

    internal int _numberFramesToWait;

    public override void LaunchProcess() => VantorRoutineHost.Start(Resize());

    protected override void OnFirstFrame()
    {
        async Coroutine Launch()
        {
            await Wait.EndOfFrame;
            LaunchProcess();
        }
        if (_launchOnStart)
            StartRoutine(Launch());
    }

    private async Coroutine Resize()
    {
        for (int i = 0; i < _numberFramesToWait; i++)
            await Wait.EndOfFrame;
        // The object may have been destroyed during the wait, as the routine runs on
        // VantorRoutineHost.
        if (!Alive(Owner) || (_layoutGroup ??= Owner.Get<LayoutGroup>()) is not { } group)
            return;
        group.Enabled = true;
        // Lays out at once, because BlockSize is read on the next line.
        group.LayoutNow();
        ResizeContainer(group.BlockSize);
    }

    private void ResizeContainer(Vector2 content)
    {
        // Content 300 wide with an offset of 20 gives 320.
        if (_widthOffset != 0)
            Rect.Width = content.X + _widthOffset;
        if (_heightOffset != 0)
            Rect.Height = content.Y + _heightOffset;
    }
}
