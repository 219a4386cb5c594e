using System.Buffers.Binary;
using NLayer;
using NVorbis;

namespace Corvelle.Engine;

/// <summary>Turns sound files into what the mixer plays: 16-bit stereo at its rate.</summary>
internal static class SoundDecoder
{
    private delegate int Reader(Span<float> samples);

    /// <summary>Detects the format by the content, because file names may be wrong.</summary>
    public static short[] Decode(byte[] file)
    {
        if (file.AsSpan().StartsWith("RIFF"u8))
            return DecodeWav(file);
        return file.AsSpan().StartsWith("OggS"u8) ? DecodeVorbis(file) : DecodeMp3(file);
    }

    private static short[] DecodeVorbis(byte[] file)
    {
        using var reader = new VorbisReader(new MemoryStream(file), closeOnDispose: true);
        return Collect(reader.Channels, reader.SampleRate, reader.TotalSamples, reader.ReadSamples);
    }

    private static short[] DecodeMp3(byte[] file)
    {
        var (before, after) = TakeMargins(file);
        using var reader = new MpegFile(new MemoryStream(file));
        int channels = reader.Channels;
        float[] margin = new float[before * channels];
        for (int at = 0; at < margin.Length && reader.ReadSamples(margin.AsSpan(at)) is > 0 and int count;)
            at += count;
        return Collect(channels, reader.SampleRate, reader.Length / sizeof(float) / channels - before - after, reader.ReadSamples);
    }

    /// <summary>
    /// MP3 encoders add silence before and after a sound and store its length in samples. Loops need it removed. The stored
    /// values are erased, because the decoder would use them without adding its own delay.
    /// </summary>
    private static (int Before, int After) TakeMargins(Span<byte> file)
    {
        const int DecoderDelay = 529;                          // samples
        int tag = Math.Max(file.IndexOf("Info\0\0\0\u000F"u8), file.IndexOf("Xing\0\0\0\u000F"u8));
        if (tag < 0 || tag + 144 > file.Length)
            return (0, 0);
        var note = file.Slice(tag + 141, 3);                   // twelve bits each
        int before = note[0] << 4 | note[1] >> 4, after = (note[1] & 15) << 8 | note[2];
        note.Clear();
        return after < DecoderDelay ? (0, 0) : (before + DecoderDelay, after - DecoderDelay);
    }

    private static short[] DecodeWav(byte[] file)
    {
        var format = ReadOnlyMemory<byte>.Empty;
        for (int at = 12; at + 8 <= file.Length;)
        {
            // The header of a truncated recording states a larger size: use what is there.
            int size = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(at + 4)), file.Length - at - 8);
            var content = file.AsMemory(at + 8, size);
            if (file.AsSpan(at, 4).SequenceEqual("fmt "u8))
                format = content;
            else if (file.AsSpan(at, 4).SequenceEqual("data"u8))
                return DecodeWav(format.Span, content);
            at += 8 + size + (size & 1);
        }
        throw new InvalidDataException("The WAV file has no sound data.");
    }

    private static short[] DecodeWav(ReadOnlySpan<byte> format, ReadOnlyMemory<byte> data)
    {
        int kind = BinaryPrimitives.ReadUInt16LittleEndian(format);
        int channels = BinaryPrimitives.ReadUInt16LittleEndian(format[2..]);
        int rate = BinaryPrimitives.ReadInt32LittleEndian(format[4..]);
        int bits = BinaryPrimitives.ReadUInt16LittleEndian(format[14..]);
        if (kind == 0xFFFE)                                    // the extended header stores the kind in its last field
            kind = BinaryPrimitives.ReadUInt16LittleEndian(format[24..]);
        if (channels == 0 || (kind, bits) is not ((1, 8 or 16 or 24 or 32) or (3, 32)))
            throw new InvalidDataException($"WAV files of kind {kind} with {channels} channels of {bits} bits aren't supported.");

        int width = bits / 8;
        int read = 0;
        return Collect(channels, rate, data.Length / width / channels, samples =>
        {
            int count = Math.Min(samples.Length, data.Length / width - read);
            for (int i = 0; i < count; i++)
                samples[i] = ReadSample(data.Span.Slice(read++ * width, width), isFloat: kind == 3);
            return count;
        });
    }

    private static float ReadSample(ReadOnlySpan<byte> sample, bool isFloat) => sample.Length switch
    {
        1 => (sample[0] - 128) / 128f,
        2 => BinaryPrimitives.ReadInt16LittleEndian(sample) / 32768f,
        3 => (sample[0] << 8 | sample[1] << 16 | sample[2] << 24) / 2147483648f,
        _ when isFloat => BinaryPrimitives.ReadSingleLittleEndian(sample),
        _ => BinaryPrimitives.ReadInt32LittleEndian(sample) / 2147483648f,
    };

    /// <summary>Reads exactly <paramref name="length"/> frames: the last block of a file may contain more, which would be heard as a gap in a loop.</summary>
    private static short[] Collect(int channels, int rate, long length, Reader read)
    {
        var sound = new short[length * 2];
        var block = new float[4096 * channels];
        int right = channels > 1 ? 1 : 0;
        int at = 0;
        while (at < sound.Length && read(block) is > 0 and int count)
        {
            for (int i = 0; i + channels <= count && at < sound.Length; i += channels)
            {
                sound[at++] = ToShort(block[i]);
                sound[at++] = ToShort(block[i + right]);
            }
        }
        if (at == 0)
            throw new InvalidDataException("There is no sound in it.");
        Array.Resize(ref sound, at);
        return rate == Mixer.Rate ? sound : Resample(sound, rate);
    }

    private static short ToShort(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);

    private static short[] Resample(short[] sound, int rate)
    {
        int frames = sound.Length / 2;
        var result = new short[(long)frames * Mixer.Rate / rate * 2];
        for (int i = 0; i < result.Length; i++)
        {
            double from = (double)(i / 2) * rate / Mixer.Rate;
            int before = (int)from;
            int after = (before + 1) % frames;                 // wraps around, in case the sound is a loop
            int side = i & 1;
            result[i] = (short)double.Lerp(sound[before * 2 + side], sound[after * 2 + side], from - before);
        }
        return result;
    }
}
