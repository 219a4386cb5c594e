namespace Corvelle.Engine;

/// <summary>The output for the sound of the mixer. <see cref="Start"/> and <see cref="Stop"/> return immediately, however long a device takes.</summary>
internal interface ISpeaker : IDisposable
{
    /// <summary>There is no device, or it wouldn't open.</summary>
    public bool IsMissing { get; }

    /// <summary>Starts the output. It calls <see cref="Mixer.Mix"/> on its own thread.</summary>
    public void Start(Mixer mixer);

    /// <summary>Stops the output until the next start, so that it uses no CPU time.</summary>
    public void Stop();
}
