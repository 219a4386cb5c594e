namespace Corvelle.Engine;

/// <summary>
/// One playing sound. The main thread says what it should do, the mixing one does it;
/// each field is written by one of them only, so neither waits for the other.
/// </summary>
internal sealed class Voice
{
    // Every change of loudness takes one frame of 1/60 s: no click, and a fade that is set once a frame has no steps.
    private const int Glide = Mixer.Rate / 60;

    private readonly SoundClip _clip;
    private int _at;
    private float _gain, _goal, _step;
    private bool _begun, _isOver;

    /// <param name="position">Seconds.</param>
    public Voice(SoundClip clip, float position = 0) => (_clip, _at) = (clip, (int)(Math.Max(0, position) * Mixer.Rate) * 2);

    public float Volume { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>Stands still until this is taken back.</summary>
    public bool Held { get; set; }

    /// <summary>Falls silent and ends.</summary>
    public bool Leaving { get; set; }

    public bool HasEnded => _isOver || (Leaving && _gain == 0);

    /// <summary>Seconds.</summary>
    public float Position => _at / 2f / Mixer.Rate;

    /// <summary>It stands still, and nothing is heard of it.</summary>
    public bool Rests(bool paused) => HasEnded || ((paused || Held) && _gain == 0);

    /// <summary>Adds its next stretch to what the others gave.</summary>
    public void Mix(Span<float> output, bool paused)
    {
        bool hushed = paused || Held || Leaving;
        if (_isOver || _clip.Samples is not { } samples || (hushed && !_begun))
            return;
        if (!_begun)
        {
            _begun = true;
            _gain = _goal = _at == 0 ? Volume : 0;             // in mid-sound a full start would click
        }
        Aim(hushed ? 0 : Volume);
        for (int i = 0; i < output.Length; i += 2)
        {
            if (_gain == 0 && hushed)
                return;
            if (_at >= samples.Length)
            {
                _isOver = !Loop || samples.Length == 0;
                if (_isOver)
                    return;
                _at = 0;
            }
            output[i] += samples[_at++] * _gain / 32768;
            output[i + 1] += samples[_at++] * _gain / 32768;
            if (_gain != _goal)
                _gain = Math.Abs(_goal - _gain) <= Math.Abs(_step) ? _goal : _gain + _step;
        }
    }

    private void Aim(float goal)
    {
        if (goal == _goal)
            return;
        _goal = goal;
        _step = (goal - _gain) / Glide;
    }
}
