using System.Text;

namespace Corvelle;

/// <summary>Bytes as letters and digits that are hard to mix up, five bits each.</summary>
internal static class ZBase32Encoder
{
    private const string Symbols = "ybndrfg8ejkmcpqxot1uwisza345h769";

    public static string Encode(byte[] data)
    {
        ArgumentNullException.ThrowIfNull(data);
        var text = new StringBuilder();
        int bits = 0, count = 0;
        foreach (byte next in data)
        {
            bits = (bits << 8) | next;
            for (count += 8; count >= 5; count -= 5)
                text.Append(Symbols[(bits >> (count - 5)) & 31]);
        }
        if (count > 0)
            text.Append(Symbols[(bits << (5 - count)) & 31]);
        return text.ToString();
    }

    /// <summary>Skips characters that aren't symbols of the encoding, such as blanks and hyphens.</summary>
    public static byte[] Decode(string data)
    {
        var bytes = new List<byte>();
        int bits = 0, count = 0;
        foreach (int value in data.Select(letter => Symbols.IndexOf(letter)).Where(value => value >= 0))
        {
            bits = (bits << 5) | value;
            count += 5;
            if (count < 8)
                continue;
            count -= 8;
            bytes.Add((byte)(bits >> count));
        }
        return [.. bytes];
    }
}
