using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Gives saves out, and links them to accounts. Each app has saves of its own.</summary>
internal sealed class OwnerActions(PlayerStore players, SaveReport report, Signer signer, TimeProvider clock)
{
    /// <summary>What the names of accounts begin with; the network, the app and the account's id follow.</summary>
    public const string Account = "account/";

    private const string Home = "library";

    /// <summary>An account that has read before it ever signed in here.</summary>
    private const string KnownAccount = "10012026", KnownName = "Nora";

    /// <summary>The account's save or the one last read on this device; for everybody else a new one.</summary>
    public JsonObject GiveId(Form form)
    {
        if (AccountOf(form) is { } account)
            return Find(account) is { } owned ? Tell(owned, "id") : GiveNew(form, account);
        var known = new[] { "connect_idfv", "connect_idfv_first" }.Select(form.Find).OfType<string>()
            .Select(device => Find(DeviceName(form, device))).OfType<string>().FirstOrDefault();
        return known is null ? new() { ["id"] = MakePlayer(form, PlayerStore.NewId()) } : Tell(known, "id");
    }

    /// <summary>An account that has a save already keeps it, and the app hears which one that is.</summary>
    public JsonObject Link(Form form)
    {
        var id = Readers.PlayerId(form);
        var account = AccountOf(form) ?? throw new Refusal("no account is named");
        if (Find(account) is { } owned && owned != id)
            return Tell(owned, "accountId");
        if (!players.Has(id))
            throw new Refusal("unknown player");
        var isNew = players.FindOwned(account) is null;
        players.SetOwner(account, id);
        var answer = Tell(id, "id");
        answer["ok"] = "1";
        if (isNew)
            answer["new_player_or_portal_register"] = 1;
        return answer;
    }

    /// <summary>Deletes a save. Sent again, because the first answer was lost, there is nothing left to do.</summary>
    public JsonObject Delete(Form form)
    {
        players.Delete(Readers.PlayerId(form));
        return new() { ["ok"] = 1 };
    }

    /// <summary>Notes who reads on this device.</summary>
    public void SeeDevice(Form form, string id)
    {
        if (form.Find("gid") is not null && form.Find("deviceId") is { Length: > 0 } device && players.FindOwned(DeviceName(form, device)) != id)
            players.SetOwner(DeviceName(form, device), id);
    }

    /// <summary>The single-story app knows no energy shared by all books, so there is none to start with.</summary>
    public string MakePlayer(Form form, string id)
    {
        var player = new Player { Id = id, Since = clock.GetUtcNow().ToUnixTimeSeconds() };
        if (form.Find("gid") is not null)
            player.Energy = 0;
        players.Add(player);
        return id;
    }

    public void PrepareKnownAccount(Library library)
    {
        var account = $"{Account}fbid/{Home}/{KnownAccount}";
        if (Find(account) is not null)
            return;
        var player = SampleReader.Make(PlayerStore.NewId(), library, clock);
        foreach (var book in library.Books.Where(player.HasBegun))
            report.SaveOfNames(player, book).Names["firstname"] = KnownName;
        players.Add(player);
        players.SetOwner(account, player.Id);
    }

    private static string AppOf(Form form) => form.Find("gid") ?? Home;

    private static string DeviceName(Form form, string device) => $"device/{AppOf(form)}/{device}";

    /// <summary>None when the form names no account. One without its token is somebody else's.</summary>
    private string? AccountOf(Form form)
    {
        foreach (var network in new[] { "fbid", "appleid" })
        {
            if (form.Find(network) is not { Length: > 0 } id)
                continue;
            var token = Encoding.UTF8.GetBytes(form.Find($"{network}_token") ?? "");
            return CryptographicOperations.FixedTimeEquals(token, Encoding.UTF8.GetBytes(signer.ProofOf(id)))
                ? $"{Account}{network}/{AppOf(form)}/{id}"
                : throw new Refusal("the account isn't proved");
        }
        return null;
    }

    private string? Find(string owner) => players.FindOwned(owner) is { } id && players.Has(id) ? id : null;

    private JsonObject GiveNew(Form form, string account)
    {
        var id = MakePlayer(form, PlayerStore.NewId());
        players.SetOwner(account, id);
        return new() { ["id"] = id, ["new_player_or_portal_register"] = 1 };
    }

    private JsonObject Tell(string id, string member) => players.Read(id, player => report.Of(player, new() { [member] = id }));
}
