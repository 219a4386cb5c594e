namespace Corvelle.Engine;

/// <summary>
/// One playing sound. The main thread sets what it should do, the mixer's thread does it. Each field is written by only one
/// of them, so neither has to wait for the other.
/// </summary>
internal sealed class Voice
{
    // Every change of volume is spread over 1/60 s. This avoids clicks, and audible steps in a fade that is set once a frame.
    private const int Glide = Mixer.Rate / 60;

    private readonly SoundClip _clip;
    private int _at;
    private float _gain, _goal, _step;
    private bool _begun, _isOver;

    /// <param name="position">Seconds.</param>
    public Voice(SoundClip clip, float position = 0) => (_clip, _at) = (clip, (int)(Math.Max(0, position) * Mixer.Rate) * 2);

    public float Volume { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>True while the sound is paused.</summary>
    public bool Held { get; set; }

    /// <summary>Set to silence the sound quickly and end it.</summary>
    public bool Leaving { get; set; }

    public bool HasEnded => _isOver || (Leaving && _gain == 0);

    /// <summary>Seconds.</summary>
    public float Position => _at / 2f / Mixer.Rate;

    /// <summary>True if the sound is paused or over, and already silent.</summary>
    public bool Rests(bool paused) => HasEnded || ((paused || Held) && _gain == 0);

    /// <summary>Adds the next samples to those of the other voices.</summary>
    public void Mix(Span<float> output, bool paused)
    {
        bool hushed = paused || Held || Leaving;
        if (_isOver || _clip.Samples is not { } samples || (hushed && !_begun))
            return;
        if (!_begun)
        {
            _begun = true;
            _gain = _goal = _at == 0 ? Volume : 0;             // starting at full volume in the middle of a sound would click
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
