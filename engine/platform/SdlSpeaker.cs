using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Corvelle.Engine;

/// <summary>The sound device. It is opened at the first sound. Everything that may take long runs on another thread.</summary>
internal sealed unsafe class SdlSpeaker : ISpeaker
{
    private readonly Lock _gate = new();
    private readonly float[] _block = new float[2048];
    private Task _work = Task.CompletedTask;
    private SDL_AudioStream* _stream;
    private GCHandle _self;
    private Mixer? _mixer;

    public bool IsMissing { get; private set; }

    public void Start(Mixer mixer) => Do(() => Open(mixer));

    // Closed instead of paused, because a paused device still requests silence: 3 % of a core with some sound servers.
    public void Stop() => Do(Close);

    public void Dispose()
    {
        Do(Close);
        _work.Wait(TimeSpan.FromSeconds(1));                   // a sound server that hangs must not keep the program from ending
    }

    /// <summary>Runs the actions on another thread, one after the other.</summary>
    private void Do(Action what)
    {
        lock (_gate)
            _work = _work.ContinueWith(_ => what(), TaskScheduler.Default);
    }

    private void Open(Mixer mixer)
    {
        _mixer = mixer;
        _self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && HasDevice())
            _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(_self));
        if (_stream != null)
        {
            SDL_ResumeAudioStreamDevice(_stream);
            return;
        }
        PlatformLog.Info(nameof(SdlSpeaker), $"There is no sound device, so no sound is heard. {SDL_GetError()}");
        IsMissing = true;
    }

    private static bool HasDevice()
    {
        int count;
        SDL_free(SDL_GetAudioPlaybackDevices(&count));
        // ALSA always lists a default device, but prints errors if it is opened without any hardware.
        return count > (SDL_GetCurrentAudioDriver() == "alsa" ? 1 : 0);
    }

    private void Close()
    {
        if (_stream != null)
            SDL_DestroyAudioStream(_stream);
        _stream = null;
        if (_self.IsAllocated)
            _self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint self, SDL_AudioStream* stream, int needed, int total)
    {
        var speaker = (SdlSpeaker)GCHandle.FromIntPtr(self).Target!;
        for (int left = needed / sizeof(float); left > 0;)
        {
            var block = speaker._block.AsSpan(0, Math.Min(left, speaker._block.Length));
            speaker._mixer!.Mix(block);
            fixed (float* samples = block)
                SDL_PutAudioStreamData(stream, (nint)samples, block.Length * sizeof(float));
            left -= block.Length;
        }
    }
}
