using System.Security.Cryptography;
using System.Text;

namespace Corvelle.Engine;

/// <summary>Small secrets, such as access tokens, in an encrypted file. If the file can't be decrypted, as on another machine, the store is empty.</summary>
public sealed class ProtectedStore : IStartable
{
    private const string Sealed = "sealed";
    private const int KeySize = 32, NonceSize = 12, TagSize = 16;

    private readonly JsonFile _file = new(DataFolder.Instance.PathOf("secrets.json"), secret: true);
    private byte[]? _key;
    private Json _secrets = new();

    public static ProtectedStore Instance => Services.Get<ProtectedStore>();

    private byte[] Key => _key ??= MakeKey();

    public void Start()
    {
        if (_file.Read()[Sealed].Text is { } text && Open(text) is { Kind: JsonKind.Object } secrets)
            _secrets = secrets;
    }

    public string? Get(string key) => _secrets[key].Text;

    /// <summary>Saved when this returns. Null deletes the secret.</summary>
    public void Set(string key, string? secret)
    {
        if (Get(key) == secret)
            return;
        _secrets[key] = secret ?? Json.None;
        _file.Write(new() { [Sealed] = Seal(_secrets.ToString()) });
    }

    /// <summary>Derives the key from a random file and the machine's id, so that the store can't be opened with only one of them.</summary>
    private static byte[] MakeKey()
    {
        string file = DataFolder.Instance.PathOf("secrets.key");
        byte[] random = ReadKey(file);
        if (random.Length != KeySize)
        {
            random = RandomNumberGenerator.GetBytes(KeySize);
            AtomicFile.Write(file, Convert.ToBase64String(random));
        }
        return HKDF.DeriveKey(HashAlgorithmName.SHA256, random, KeySize, info: Encoding.UTF8.GetBytes(Device.MachineId));
    }

    private static byte[] ReadKey(string file)
    {
        try
        {
            return File.Exists(file) ? Convert.FromBase64String(File.ReadAllText(file)) : [];
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or FormatException)
        {
            PlatformLog.Warning(nameof(ProtectedStore), $"{file} can't be read, and a new key is made: {exception.Message}");
            return [];
        }
    }

    /// <summary>Encrypts a text. The result contains the nonce, the tag and the encrypted text, in this order.</summary>
    private string Seal(string text)
    {
        byte[] plain = Encoding.UTF8.GetBytes(text);
        byte[] whole = new byte[NonceSize + TagSize + plain.Length];
        var nonce = whole.AsSpan(0, NonceSize);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(Key, TagSize);
        cipher.Encrypt(nonce, plain, whole.AsSpan(NonceSize + TagSize), whole.AsSpan(NonceSize, TagSize));
        return Convert.ToBase64String(whole);
    }

    private Json Open(string text)
    {
        try
        {
            byte[] whole = Convert.FromBase64String(text);
            byte[] plain = new byte[Math.Max(0, whole.Length - NonceSize - TagSize)];
            using var cipher = new AesGcm(Key, TagSize);
            cipher.Decrypt(whole.AsSpan(0, NonceSize), whole.AsSpan(NonceSize + TagSize), whole.AsSpan(NonceSize, TagSize), plain);
            return Json.Parse(Encoding.UTF8.GetString(plain), nameof(ProtectedStore));
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException or ArgumentException)
        {
            PlatformLog.Warning(nameof(ProtectedStore), "The secrets don't belong to this machine or are damaged; they count as empty.");
            return Json.None;
        }
    }
}
