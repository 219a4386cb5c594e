using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Plays clips on its object, one at a time. An object that is deactivated during a clip gets the clip's last pose.</summary>
public sealed class MotionPlayer : Component
{
    private MotionClip? _clip;
    private MotionClip? _unfinished;
    private Routine? _run;
    private Pose _found;
    private Vector2 _home;
    private Vector2 _moved;

    /// <summary>The clips for <see cref="Play(string)"/>.</summary>
    public Dictionary<string, MotionClip> Clips { get; } = [];

    /// <summary>The clip for <see cref="Play()"/>. Setting another one stops a running clip and leaves the object in its current pose.</summary>
    public MotionClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip == value)
                return;
            Leave();
            _clip = value;
            NormalizedTime = 0;
        }
    }

    public bool IsPlaying => _run is { IsRunning: true };

    /// <summary>How much of the clip has been played, from 0 to 1.</summary>
    public float NormalizedTime { get; private set; }

    private float Alpha
    {
        get => Owner.Get<CanvasGroup>()?.Alpha ?? Owner.Get<Graphic>()?.Color.A ?? 1;
        set
        {
            if (Owner.Get<CanvasGroup>() is { } group)
                group.Alpha = value;
            else if (Owner.Get<Graphic>() is { } graphic)
                graphic.Color = graphic.Color.WithAlpha(value);
        }
    }

    /// <summary>The object's position without the offset of a clip. If other code moves the object during a clip, this is its new position.</summary>
    private Vector2 Home => Rect.AnchoredPosition == _moved ? _home : Rect.AnchoredPosition;

    private Vector2 Shift
    {
        get => Rect.AnchoredPosition - Home;
        set
        {
            _home = Home;
            Rect.AnchoredPosition = _moved = _home + value;
        }
    }

    /// <summary>Plays the clip from its beginning. On an inactive object nothing happens.</summary>
    public void Play()
    {
        Leave();
        if (_clip != null)
            _run = StartRoutine(Run(_clip));
    }

    public void Play(string name)
    {
        Clip = Clips[name];
        Play();
    }

    /// <summary>Ends the clip early, with its last pose: nothing stays half-way.</summary>
    public void Stop()
    {
        var clip = _unfinished;
        Leave();
        if (clip != null)
            Show(clip, clip.Length);
    }

    protected override void OnDeactivate() => Stop();

    private void Leave()
    {
        _unfinished = null;
        _run?.Stop();
    }

    private async Coroutine Run(MotionClip clip)
    {
        _unfinished = clip;
        _found = new(Rect.Scale, Shift, Alpha, Rect.Rotation);
        int frames = Math.Max(1, FramesIn(clip.Length));
        int last = clip.Loops ? frames - 1 : frames;           // a loop's end is its beginning
        for (int frame = 0; ; frame = frame == last ? 0 : frame + 1)
        {
            Show(clip, clip.Length * frame / frames);
            NormalizedTime = frame / (float)frames;
            bool isOver = frame == last && !clip.Loops;
            if (isOver)
                _unfinished = null;
            foreach (var call in clip.Calls)
            {
                if (Math.Min(FramesIn(call.Time), last) == frame)
                    call.What(Owner);
            }
            if (isOver)
                return;
            await Wait.Frame;
        }
    }

    private void Show(MotionClip clip, float time)
    {
        if (!clip.Scale.IsEmpty)
            Rect.Scale = clip.Scale.At(time, _found.Scale);
        if (!clip.Position.IsEmpty)
            Shift = clip.Position.At(time, _found.Shift);
        if (!clip.Alpha.IsEmpty)
            Alpha = clip.Alpha.At(time, new(_found.Alpha)).X;
        if (!clip.Rotation.IsEmpty)
            Rect.Rotation = clip.Rotation.At(time, new(_found.Rotation)).X;
    }

    private static int FramesIn(float seconds) => (int)MathF.Round(seconds / Host.FrameLength);

    private readonly record struct Pose(Vector2 Scale, Vector2 Shift, float Alpha, float Rotation);
}
