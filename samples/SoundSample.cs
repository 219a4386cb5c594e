/*
 * Offers buttons for one looping sound and a label that tells its state. The buttons act directly
 * on the shared source, and a small component refreshes the label each frame, so a change shows
 * whichever button caused it. Play waits for the clip to be ready, then checks pausing, looping
 * and stopping in turn.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The sound of a clock that loops without a gap, with its volume and position, one-shot sounds over it, and the pause of all sound.</summary>
internal sealed class SoundSample : Sample
{
    /// <summary>
    /// Starts at half volume, so two steps of 0.25 lead to 0 or to 1.
    /// </summary>
    private readonly SoundSource _clock = new() { Loop = true, Volume = 0.5f };
    private readonly Label _state = new() { Style = Parts.Body };

    public override SceneObject Build()
    {
        // The clip has to be set before the page runs, because the label reads its name and length
        // from the first frame on.
        _clock.Clip = Load("clock");
        var (press, gift) = (Load("press"), Load("gift"));
        return Parts.Page("Sound",
            new SceneObject("State") { Components = { _state, _clock, new Teller { Tell = Tell } } }.At(96, 96, 1200, 88),
            Parts.Button("Play", _clock.Play).At(96, 224, 288, 88),
            Parts.Button("Pause", _clock.Pause).At(416, 224, 288, 88),
            Parts.Button("Resume", _clock.Resume).At(736, 224, 288, 88),
            Parts.Button("Stop", _clock.Stop).At(1056, 224, 288, 88),
            Parts.Button("Softer", () => _clock.Volume -= 0.25f).At(96, 352, 288, 88),
            Parts.Button("Louder", () => _clock.Volume += 0.25f).At(416, 352, 288, 88),
            Parts.Button("A press", () => _clock.PlayOneShot(press)).At(96, 480, 288, 88),
            Parts.Button("A gift", () => _clock.PlayOneShot(gift)).At(416, 480, 288, 88),
            Parts.Button("Mute all", () => Mixer.Instance.Paused = !Mixer.Instance.Paused).At(96, 608, 288, 88));
    }

    public override async Coroutine Play()
    {
        await Wait.Until(() => _clock.Clip!.IsReady);
        await Tap("Play");
        await Tap("A gift");
        await Wait.Seconds(0.5);
        await Tap("Pause");
        // About half a second has been played; the limit of 0.4 leaves room for a late start.
        Check(!_clock.IsPlaying && _clock.Position > 0.4f, "a paused sound keeps its position");
        await Picture("paused");
        await Tap("Resume");
        // Waits a whole clip length from a position past the start, so the end must have been
        // crossed, and only looping keeps the sound going.
        await Wait.Seconds(_clock.Clip!.Length);
        Check(_clock.IsPlaying, "a looped sound still plays after its length");
        await Tap("Stop");
        Check(_clock.Position == 0, "a stopped sound returns to its beginning");
    }

    /// <summary>
    /// A missing sound stops the sample here, with its name in the exception, before a null path
    /// can reach the loader.
    /// </summary>
    private static SoundClip Load(string name) =>
        SoundClip.Load(Resources.Instance.FileOf($"sounds/{name}", ResourceKind.Sound) ?? throw new FileNotFoundException(name));

    private void Tell()
    {
        // The mixer's pause is asked first, so a clock that was started still reads "is muted"
        // while all sound is paused.
        string what = Mixer.Instance.Paused ? "is muted" : _clock.IsPlaying ? "is playing" : "isn't playing";
        _state.Text = $"{_clock.Clip!.Name} {what}: {_clock.Position:F1} of {_clock.Clip.Length:F1} s, volume {_clock.Volume:F2}";
    }

    /// <summary>
    /// Passes the frame call on to a delegate, so the text can be made in the sample, beside the
    /// fields it reads.
    /// </summary>
    private sealed class Teller : Component
    {
        public required Action Tell { get; init; }

        protected override void OnFrame() => Tell();
    }
}
