/*
 * Hashes text, as UTF-8, or bytes with MD5. The alias Hash is needed because this class hides the
 * framework's MD5.
 */
using System.Text;
using Hash = System.Security.Cryptography.MD5;

namespace Corvelle;

/// <summary>Digests as text: 32 hexadecimal characters sign requests, 26 of z-base-32 name content files.</summary>
internal static class MD5
{
    public static string Md5Sum(string text) => Md5Sum(Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Lower case matters: GetWWWCrypt compares the server's digest letter by letter.
    /// </summary>
    public static string Md5Sum(byte[] bytes) => Convert.ToHexStringLower(Hash.HashData(bytes));

    public static string Md5Sum32(string text) => Md5Sum32(Encoding.UTF8.GetBytes(text));

    public static string Md5Sum32(byte[] bytes) => ZBase32Encoder.Encode(Hash.HashData(bytes));

    /// <summary>
    /// Reads from the stream's current position and leaves it open.
    /// </summary>
    public static string Md5Sum32(Stream stream) => ZBase32Encoder.Encode(Hash.HashData(stream));
}
