namespace Corvelle.Engine;

/// <summary>Small secrets, such as access tokens, in a file that only the user can read.</summary>
public sealed class ProtectedStore : IStartable
{
    private readonly JsonFile _file = new(DataFolder.Instance.PathOf("secrets.json"), secret: true);
    private Json _secrets = new();

    public static ProtectedStore Instance => Services.Get<ProtectedStore>();

    public void Start() => _secrets = _file.Read();

    public string? Get(string key) => _secrets[key].Text;

    /// <summary>Saved when this returns. Null deletes the secret.</summary>
    public void Set(string key, string? secret)
    {
        _secrets[key] = secret ?? Json.None;
        _file.Write(_secrets);
    }
}
