namespace Corvelle.Engine;

/// <summary>
/// Mixes all playing sounds. A speaker requests the result at its own pace. Without one, every frame mixes its share, so
/// that sounds still end on time, also with a manual clock.
/// </summary>
public sealed class Mixer : IDisposable
{
    internal const int Rate = 44100;

    private const int RestAfter = 2 * Rate;

    // +8 dB, to be as loud as other programs. Values above Straight are compressed, so that the output never clips.
    private const float Gain = 2.5f, Straight = 0.6f, Loudest = 0.89f;

    private readonly Lock _gate = new();
    private readonly List<Voice> _voices = [];
    private readonly float[] _unheard = new float[Rate / 60 * 2];
    private int _quiet;
    private bool _isSpeaking;

    public static Mixer Instance => Services.Get<Mixer>();

    /// <summary>Pauses all sounds, also those that are started meanwhile.</summary>
    public bool Paused { get; set; }

    internal ISpeaker? Speaker { get; set; }

    public void Dispose() => Speaker?.Dispose();

    internal void Play(Voice voice)
    {
        lock (_gate)
            _voices.Add(voice);
    }

    /// <summary>Called once a frame.</summary>
    internal void Step()
    {
        lock (_gate)
        {
            _voices.RemoveAll(static voice => voice.HasEnded);
            if (Speaker is null or { IsMissing: true })
            {
                Mix(_unheard);
            }
            else if (!_isSpeaking && !IsQuiet())
            {
                (_isSpeaking, _quiet) = (true, 0);
                Speaker.Start(this);
            }
        }
    }

    /// <summary>Writes the next samples: left and right in turn, from -1 to 1. Called on the speaker's thread, or every frame without a speaker.</summary>
    internal void Mix(Span<float> output)
    {
        output.Clear();
        lock (_gate)
        {
            foreach (var voice in _voices)
                voice.Mix(output, Paused);
            foreach (ref float sample in output)
                sample = Amplify(sample);
            _quiet = IsQuiet() ? _quiet + output.Length / 2 : 0;
            if (_isSpeaking && _quiet > RestAfter)
            {
                _isSpeaking = false;
                Speaker?.Stop();
            }
        }
    }

    private static float Amplify(float sample)
    {
        float loud = Math.Abs(sample) * Gain;
        return loud <= Straight
            ? sample * Gain
            : MathF.CopySign(Straight + (Loudest - Straight) * MathF.Tanh((loud - Straight) / (Loudest - Straight)), sample);
    }

    private bool IsQuiet()
    {
        foreach (var voice in _voices)
        {
            if (!voice.Rests(Paused))
                return false;
        }
        return true;
    }
}
