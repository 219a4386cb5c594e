/*
 * Turns the bytes of a PVR file into a texture. Load has Read map the file on another thread and
 * pass its bytes to Decode, which checks the header and lets Pixels choose a decoder by the number
 * of the format. Texture.FromPixels then copies the result into a bitmap and reverses the rows.
 * That copy is complete when Decode returns, so plain pixels can be read straight from the mapped
 * file.
 */
using System.Buffers.Binary;
using System.IO.MemoryMappedFiles;

namespace Corvelle.Engine;

/// <summary>Reads PVR files: pictures for the graphics chips of phones, compressed or plain, the bottom row first.</summary>
public static class PvrFile
{
    private const int HeaderSize = 52;
    /// <summary>
    /// Keeps the sizes computed from it within an int: 4 * 16384 * 16384 is 2 to the power of 30.
    /// </summary>
    private const int LargestSide = 16384;

    /// <summary>Opens such a file on another thread.</summary>
    /// <param name="failed">Called if the file can't be read or is no PVR file.</param>
    public static void Load(string path, Action<Texture> done, Action<Exception> failed) =>
        MainThread.Run(() => Read(path), done, failed);

    /// <exception cref="InvalidDataException">It is no such file, or a part is missing.</exception>
    public static Texture Decode(string name, ReadOnlySpan<byte> file)
    {
        // After this check all fields can be read, and the length minus the header isn't negative.
        if (file.Length < HeaderSize)
            throw new InvalidDataException("The header isn't complete.");
        // A reversed mark means that the file uses the opposite byte order.
        bool isSwapped = file.StartsWith("\x03RVP"u8);
        if (!isSwapped && !file.StartsWith("PVR\x03"u8))
            throw new InvalidDataException("It isn't marked as a PVR file.");
        ulong format = isSwapped ? BinaryPrimitives.ReadUInt64BigEndian(file[8..]) : BinaryPrimitives.ReadUInt64LittleEndian(file[8..]);
        // The height is stored before the width. The extra bytes lie between header and pixels and
        // are skipped.
        uint height = Field(file, 24, isSwapped), width = Field(file, 28, isSwapped), extra = Field(file, 48, isSwapped);
        if (width is 0 or > LargestSide || height is 0 or > LargestSide)
            throw new InvalidDataException($"No picture has {width} × {height} pixels.");
        // Ensures that extra fits an int and that the slice below starts within the file or at its
        // end.
        if (extra > file.Length - HeaderSize)
            throw new InvalidDataException("It ends before the pixels.");
        return Texture.FromPixels(name, (int)width, (int)height, Pixels(format, (int)width, (int)height, file[(HeaderSize + (int)extra)..]));
    }

    /// <summary>Maps the file into memory, which avoids a copy of many megabytes.</summary>
    private static unsafe Texture Read(string path)
    {
        using var file = MemoryMappedFile.CreateFromFile(path, FileMode.Open, null, 0, MemoryMappedFileAccess.Read);
        // A size of 0 maps everything. The view begins at offset 0, so its pointer is the file's
        // first byte.
        using var view = file.CreateViewAccessor(0, 0, MemoryMappedFileAccess.Read);
        byte* start = null;
        view.SafeMemoryMappedViewHandle.AcquirePointer(ref start);
        try
        {
            // A length beyond the range of an int throws here instead of wrapping around.
            return Decode(path, new ReadOnlySpan<byte>(start, checked((int)view.Capacity)));
        }
        finally
        {
            // Without this the handle would keep the memory mapped even after the view is
            // disposed.
            view.SafeMemoryMappedViewHandle.ReleasePointer();
        }
    }

    private static uint Field(ReadOnlySpan<byte> file, int at, bool isSwapped) =>
        isSwapped ? BinaryPrimitives.ReadUInt32BigEndian(file[at..]) : BinaryPrimitives.ReadUInt32LittleEndian(file[at..]);

    private static ReadOnlySpan<byte> Pixels(ulong format, int width, int height, ReadOnlySpan<byte> data)
    {
        // Sides are rounded up to whole blocks: 5 × 4 pixels need 2.
        int blocks = (width + 3) / 4 * ((height + 3) / 4);
        switch (format)
        {
            case <= 3:
                int blockWidth = format < 2 ? 8 : 4;
                // PvrtcDecoder finds a block by interleaving the bits of its row and column, which
                // relies on powers of two. The lower limits leave at least two blocks in each
                // direction.
                if (!int.IsPow2(width) || !int.IsPow2(height) || width < 2 * blockWidth || height < 8)
                    throw new InvalidDataException($"PVRTC has no {width} × {height} pixels.");
                // For 16 × 8 pixels in blocks 8 wide this is 2 * 2 * 8 = 32 bytes.
                return PvrtcDecoder.Decode(Take(data, width / blockWidth * (height / 4) * 8), width, height, blockWidth);
            case 6 or 22:
                return EtcDecoder.Decode(Take(data, blocks * 8), width, height, EtcAlpha.None);
            case 23:
                // Each block has eight bytes of opacity and eight of colours.
                return EtcDecoder.Decode(Take(data, blocks * 16), width, height, EtcAlpha.Smooth);
            case 24:
                // Holes are marked within the block of colours, so eight bytes are enough.
                return EtcDecoder.Decode(Take(data, blocks * 8), width, height, EtcAlpha.Holes);
            default:
                return Take(data, width * height * 4);
        }
    }

    /// <summary>
    /// Cuts off whatever follows the pixels, and throws before a decoder could run out of data.
    /// </summary>
    private static ReadOnlySpan<byte> Take(ReadOnlySpan<byte> data, int size) =>
        data.Length >= size ? data[..size] : throw new InvalidDataException($"{data.Length} of {size} bytes of pixels are there.");
}
