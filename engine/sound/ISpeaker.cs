namespace Corvelle.Engine;

/// <summary>What makes the mixer heard. Its calls return at once, however long a device takes.</summary>
internal interface ISpeaker : IDisposable
{
    /// <summary>There is no device, or it wouldn't open.</summary>
    public bool IsMissing { get; }

    /// <summary>Begins to take sound from the mixer, by <see cref="Mixer.Mix"/> on a thread of its own.</summary>
    public void Start(Mixer mixer);

    /// <summary>Rests, at no cost, until the next start.</summary>
    public void Stop();
}
