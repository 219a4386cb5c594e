/*
 * Checks that sounds load, play, pause and mix as expected. A fresh SoundSource is put on a scene
 * before each test. Tests of time and state let Host advance frames and read the source, while
 * tests of loudness put an Ear in place of the speaker and pull blocks from Mixer.Mix themselves.
 * Tone and Wav build the test files, with a 100 Hz sine that peaks at 0.5, and Load waits until a
 * clip is ready, so expected values can be worked out from that wave.
 */
using System.Buffers.Binary;
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class SoundTests : EngineTest
{
    private SoundSource _source = null!;

    [SetUp]
    public void MakeSource()
    {
        _source = new SoundSource();
        Show(new SceneObject("source") { Components = { _source } });
    }

    /// <summary>
    /// Four numbers are the format code, bits, channels and sample rate of a WAV file that is built
    /// on the spot; format 1 is integer PCM and 3 is floating point. A name without spaces is a
    /// file in the sounds folder beside the tests.
    /// </summary>
    [TestCase("tone.ogg")]
    [TestCase("tone.mp3")]
    [TestCase("1 8 1 11025")]
    [TestCase("1 16 2 44100")]
    [TestCase("1 24 1 48000")]
    [TestCase("1 32 2 22050")]
    [TestCase("3 32 1 44100")]
    public void Every_kind_of_file_holds_its_thirty_waves_and_nothing_before_or_after(string name)
    {
        string file = Path.Join(AppContext.BaseDirectory, "sounds", name);
        if (name.Split(' ') is [var kind, var bits, var channels, var rate])
        {
            file = Path.Join(Folder, "tone.wav");
            File.WriteAllBytes(file, Wav(int.Parse(kind), int.Parse(bits), int.Parse(channels), int.Parse(rate), 0.3f));
        }
        var clip = Load(file);
        Assert.That(clip.Length, Is.EqualTo(0.3f).Within(0.0001));
        // A 100 Hz wave lasts Rate / 100 frames, so its first peak is at frame Rate / 400. Samples
        // hold left and right in turn, hence the factor 2: at 48000 Hz it would be frame 120,
        // index 240.
        int quarter = Mixer.Rate / 400 * 2;
        Assert.That(clip.Samples![quarter] / 32768f, Is.EqualTo(0.5f).Within(0.05));
        // Counted from the end, this is the right channel a quarter wave before the last wave
        // closes, where the sine is at its lowest. Silence added at either end would move both
        // peaks away from the places read here.
        Assert.That(clip.Samples[^(quarter - 1)] / 32768f, Is.EqualTo(-0.5f).Within(0.05));
    }

    [TestCase("")]
    [TestCase("<html>404 Not Found</html>")]
    [TestCase("OggS and then nothing")]
    [TestCase("RIFF....WAVEfmt ")]
    public void A_damaged_sound_is_named_in_the_log_and_is_silence(string content)
    {
        string file = Path.Join(Folder, "broken.ogg");
        File.WriteAllText(file, content);
        // Load returns only when IsReady is true, so a clip that can't be decoded must become
        // ready too, or this would wait in vain.
        _source.Clip = Load(file);
        ExpectError("broken.ogg");
        Assert.That(_source.Clip.Length, Is.Zero);
        _source.Loop = true;
        _source.Play();
        Host.Advance(2);
        Assert.That(_source.IsPlaying, Is.False, "a damaged sound ends at once, even if it is looped");
    }

    [Test]
    public void Time_passes_by_the_frames_and_stands_still_in_a_pause()
    {
        _source.Clip = Load(Tone(seconds: 1));
        _source.Play();
        Host.AdvanceSeconds(0.5);
        Assert.That(_source.Position, Is.EqualTo(0.5f).Within(0.001));

        _source.Pause();
        // Five seconds are far more than the clip has left, so a position that still ran would
        // have passed the end.
        Host.AdvanceSeconds(5);
        Assert.That(_source.IsPlaying, Is.False);
        Assert.That(_source.Position, Is.EqualTo(0.5f).Within(0.02));
        _source.Resume();
        Mixer.Instance.Paused = true;
        Host.AdvanceSeconds(5);
        Assert.That(_source.IsPlaying, Is.True, "a source counts as playing while all sound is paused");
        Assert.That(_source.Position, Is.EqualTo(0.5f).Within(0.02));

        Mixer.Instance.Paused = false;
        _source.Position = 0.9f;
        Host.AdvanceSeconds(0.05);
        Assert.That(_source.Position, Is.EqualTo(0.95f).Within(0.001));
        // 0.95 + 0.1 passes the end of the one-second clip, which isn't looped, so the source
        // stops and its position goes back to 0.
        Host.AdvanceSeconds(0.1);
        Assert.That((_source.IsPlaying, _source.Position), Is.EqualTo((false, 0f)));
    }

    [Test]
    public void Nothing_that_is_done_to_a_sound_clicks()
    {
        var mixer = Mixer.Instance;
        mixer.Speaker = new Ear();
        _source.Clip = Load(Tone(seconds: 0.1f));
        _source.Loop = true;
        _source.Volume = 0.4f;
        _source.Play();
        // The order matters, since each deed acts on the state the last one left: Resume needs the
        // Pause before it, and Stop comes last so that the final sample must be zero. The empty
        // deed measures the start and the plain loop.
        Action[] deeds =
        [
            () => { }, () => _source.Volume = 0.08f, () => _source.Volume = 0.4f, _source.Pause, _source.Resume,
            () => _source.Position = 0.0123f, () => mixer.Paused = true, () => mixer.Paused = false, _source.Play, _source.Stop,
        ];
        // The last sample is carried from block to block, so a jump between two blocks is measured
        // as well. Only the left channel is read.
        float last = 0, steepest = 0, loudest = 0;
        float[] block = new float[2 * 5000];                   // longer than the sound, so that each block contains the point at which the loop starts again
        foreach (var deed in deeds)
        {
            deed();
            mixer.Mix(block);
            for (int i = 0; i < block.Length; i += 2)
            {
                steepest = Math.Max(steepest, Math.Abs(block[i] - last));
                loudest = Math.Max(loudest, Math.Abs(block[i]));
                last = block[i];
            }
        }
        // The steepest step of a sine is amplitude * 2π * frequency / rate, about 0.0065 at 48000
        // Hz. The amplitude is that of the output: 0.5 * volume 0.4, raised by 8 dB (about 2.5
        // times), is 0.5 again. Half as much again is allowed for fades.
        float steepestOfTone = 0.5f * 2 * MathF.PI * 100 / Mixer.Rate;
        Assert.That(loudest, Is.EqualTo(0.5f).Within(0.01));
        Assert.That(steepest, Is.LessThan(steepestOfTone * 1.5f));
        Assert.That(last, Is.Zero);
    }

    [Test]
    public void One_shots_overlap_and_ring_out_but_none_is_kept_for_the_end_of_a_pause()
    {
        var mixer = Mixer.Instance;
        mixer.Speaker = new Ear();
        var clip = Load(Tone(seconds: 0.1f));
        // Each call also moves the sound on by 2000 frames, so calls whose result is dropped still
        // count.
        float Loudest()
        {
            float[] block = new float[2 * 2000];
            mixer.Mix(block);
            return block.Max();
        }
        _source.Volume = 0.2f;
        _source.PlayOneShot(clip);
        _source.PlayOneShot(clip);
        // The owner is gone before anything is mixed, yet both shots must sound: 2 * 0.5 * 0.2 *
        // 2.5 = 0.5.
        _source.Owner.Destroy();
        Assert.That(Loudest(), Is.EqualTo(0.5f).Within(0.01));

        var other = new SoundSource();
        Show(new SceneObject("other") { Components = { other } });
        mixer.Paused = true;
        Loudest();
        other.PlayOneShot(clip);
        mixer.Paused = false;
        // These two blocks use up what was left of the first shots. A shot kept from the pause
        // would last 4410 frames at 44100 Hz and still be heard in the third block, after 4000.
        Loudest();
        Loudest();
        Assert.That(Loudest(), Is.Zero);
    }

    /// <summary>
    /// One sound gives 0.5 * 0.1 * 2.5 = 0.125. Twelve would give 1.5, but -1 dB is a peak of about
    /// 0.89.
    /// </summary>
    [TestCase(1, 0.125f, Description = "a single sound is amplified by 8 dB, as loud as other programs")]
    [TestCase(12, 0.88f, Description = "many sounds at once are limited to -1 dB")]
    public void Sounds_are_raised_but_never_beyond_what_a_speaker_takes(int sounds, float loudest)
    {
        Mixer.Instance.Speaker = new Ear();
        _source.Volume = 0.1f;
        var clip = Load(Tone(seconds: 0.1f));
        for (int i = 0; i < sounds; i++)
            _source.PlayOneShot(clip);
        float[] block = new float[2 * 2000];
        Mixer.Instance.Mix(block);
        Assert.That(block.Max(), Is.EqualTo(loudest).Within(0.01));
    }

    [Test]
    public void The_device_opens_at_the_first_sound_and_closes_in_silence()
    {
        var ear = new Ear();
        Mixer.Instance.Speaker = ear;
        Host.Advance(10);
        Assert.That(ear.Calls, Is.Empty);
        _source.Clip = Load(Tone(seconds: 0.1f));
        _source.Play();
        Host.Advance(10);
        // One second takes the clip past its end, but that much silence doesn't close the device
        // yet; the three seconds after it do.
        Mixer.Instance.Mix(new float[2 * Mixer.Rate]);
        Assert.That(ear.Calls, Is.EqualTo("start "));
        Mixer.Instance.Mix(new float[2 * 3 * Mixer.Rate]);
        Host.Advance(10);
        Assert.That(ear.Calls, Is.EqualTo("start stop "));
        Mixer.Instance.Paused = true;
        _source.Play();
        Host.Advance(10);
        Assert.That(ear.Calls, Is.EqualTo("start stop "), "the device stays closed while all sound is paused");
        Mixer.Instance.Paused = false;
        Host.Advance();
        Assert.That(ear.Calls, Is.EqualTo("start stop start "));
    }

    private SoundClip Load(string file)
    {
        var clip = SoundClip.Load(file);
        WaitUntil(() => clip.IsReady);
        return clip;
    }

    /// <summary>Writes a sound file with complete waves of 100 Hz at half volume.</summary>
    private string Tone(float seconds)
    {
        string file = Path.Join(Folder, $"{seconds}.wav");
        File.WriteAllBytes(file, Wav(kind: 3, bits: 32, channels: 1, Mixer.Rate, seconds));
        return file;
    }

    private static byte[] Wav(int kind, int bits, int channels, int rate, float seconds)
    {
        int width = bits / 8, frames = (int)(seconds * rate);
        byte[] file = new byte[44 + frames * channels * width];
        "RIFF"u8.CopyTo(file);
        "WAVEfmt "u8.CopyTo(file.AsSpan(8));
        file[16] = 16;
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(20), (short)kind);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(22), (short)channels);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(24), rate);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(34), (short)bits);
        "data"u8.CopyTo(file.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), file.Length - 44);
        for (int i = 0; i < frames * channels; i++)
        {
            // The integer division gives the frame number, so all channels of a frame get the same
            // value.
            double sample = 0.5 * Math.Sin(2 * Math.PI * 100 * (i / channels) / rate);
            byte[] bytes = kind == 3 ? BitConverter.GetBytes((float)sample) : BitConverter.GetBytes((int)(sample * int.MaxValue));
            // Little-endian bytes end with the highest, so skipping the first 4 - width keeps the
            // most significant ones: 16 bits skip two bytes, 32 bits none.
            bytes.AsSpan(4 - width).CopyTo(file.AsSpan(44 + i * width));
            // WAV stores 8-bit samples unsigned, with silence at 128. The peak's top byte 63
            // becomes 191, and negative bytes wrap round to values below 128.
            if (width == 1)
                file[44 + i] += 128;
        }
        return file;
    }

    /// <summary>A speaker that only records the calls. The tests get the sound from the mixer themselves.</summary>
    private sealed class Ear : ISpeaker
    {
        /// <summary>
        /// One string holds both the number and the order of the calls, so a single comparison
        /// checks both.
        /// </summary>
        public string Calls { get; private set; } = "";

        public bool IsMissing => false;

        public void Start(Mixer mixer) => Calls += "start ";

        public void Stop() => Calls += "stop ";

        public void Dispose() { }
    }
}
