using System.Security.Cryptography;

namespace Corvelle.Engine;

public static class FileDigest
{
    /// <summary>Computes the MD5 of a file on another thread; null if it can't be read.</summary>
    public static void Md5(string path, Action<byte[]?> done) => MainThread.Run(
        () =>
        {
            using var file = File.OpenRead(path);
            return MD5.HashData(file);
        },
        done,
        _ => done(null));
}
