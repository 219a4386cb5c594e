using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Gives saves out, and links them to accounts. Each app has saves of its own.</summary>
internal sealed class OwnerActions(PlayerStore players, SaveReport report, Signer signer, TimeProvider clock)
{
    /// <summary>Prefix of the owner names of accounts: "account/network/app/id".</summary>
    public const string Account = "account/";

    private const string Home = "library";

    /// <summary>Test account that already has a save with some progress when it first signs in.</summary>
    private const string KnownAccount = "10012026", KnownName = "Nora";

    private static readonly string[] _networks = ["fbid", "appleid"];

    /// <summary>
    /// Returns the account's save. Without an account it is the save last read on
    /// this device, if that one has no account either; otherwise a new one.
    /// </summary>
    public JsonObject GiveId(Form form) => players.Together(() =>
    {
        if (AccountOf(form) is { } account)
            return Find(account) is { } owned ? Tell(owned, "id") : GiveNew(form, account, "id");
        var known = new[] { "connect_idfv", "connect_idfv_first" }.Select(form.Find).OfType<string>()
            .Select(device => Find(DeviceName(form, device))).OfType<string>().FirstOrDefault(id => !HasAccount(id));
        return known is null ? new() { ["id"] = MakePlayer(form, PlayerStore.NewId()) } : Tell(known, "id");
    });

    /// <summary>
    /// Links an account to a save, unless one of them is already linked to another one worth keeping.
    /// Then the account keeps its own save, or gets a new one, and the response names it.
    /// </summary>
    public JsonObject Link(Form form) => players.Together(() =>
    {
        var id = Readers.PlayerId(form);
        var account = AccountOf(form) ?? throw new RequestRefusedException("no account is named");
        var owned = Find(account);
        if (owned is not null && players.Has(id) && !HasAccount(id) && IsUntouched(owned) && !IsUntouched(id))      // keeps the save with progress
        {
            players.Replace(owned, id);
            owned = id;
        }
        if (owned is not null && owned != id)
            return Tell(owned, "accountId");
        var answer = Tell(id, "id");
        if (owned is null && HasAccount(id))
            return GiveNew(form, account, "accountId");
        var isNew = players.FindOwned(account) is null;
        players.SetOwner(account, id);
        answer["ok"] = "1";
        if (isNew)
            answer["new_player_or_portal_register"] = 1;
        return answer;
    });

    /// <summary>Deletes a save. A repeated request, sent because the first response was lost, succeeds as well.</summary>
    public JsonObject Delete(Form form)
    {
        var id = Readers.PlayerId(form);
        players.Together(() =>
        {
            // "linked" is 0 if the app knows of no account. Such a request must not delete a save that has one.
            if (form.Find("linked") != "0" || !HasAccount(id))
                players.Delete(id);
            return id;
        });
        return new() { ["ok"] = 1 };
    }

    /// <summary>
    /// Finds the save for a request with this id. If it was deleted or lost, this
    /// is the save of the account that the form proves, otherwise a new one.
    /// </summary>
    public (string Id, bool IsNew) Welcome(Form form, string id)
    {
        var account = ProvedAccount(form);
        var owned = account is null ? null : Find(account);
        var found = players.Has(id) ? id : owned;
        var known = found ?? MakePlayer(form, PlayerStore.IsId(id) && !players.IsDeleted(id) ? id : PlayerStore.NewId());
        if (account is not null && owned is null && !HasAccount(known))
            players.SetOwner(account, known);
        return (known, found is null);
    }

    /// <summary>In the single-story app, stores which save was last read on this device. A save with an account doesn't need this.</summary>
    public void SeeDevice(Form form, string id)
    {
        if (form.Find("gid") is not null && form.Find("deviceId") is { Length: > 0 } device
            && players.FindOwned(DeviceName(form, device)) != id
            && !HasAccount(id))
            players.SetOwner(DeviceName(form, device), id);
    }

    /// <summary>Creates a save. In the single-story app it starts without energy shared by all books, because that app doesn't have any.</summary>
    public string MakePlayer(Form form, string id)
    {
        var player = new Player { Id = id, Since = clock.GetUtcNow().ToUnixTimeSeconds() };
        if (form.Find("gid") is not null)
            player.Energy = 0;
        players.Add(player);
        return id;
    }

    /// <summary>Whether two saves, each from another app, belong to the same account.</summary>
    public bool HaveSameAccount(string id, string other)
    {
        IEnumerable<(string Network, string Account)> AccountsOf(string save) =>
            players.OwnersOf(save, Account).Select(static owner => owner.Split('/', 4)).Select(static parts => (parts[1], parts[3]));
        return AccountsOf(id).Intersect(AccountsOf(other)).Any();
    }

    public void PrepareKnownAccount(Library library)
    {
        var account = $"{Account}fbid/{Home}/{KnownAccount}";
        if (players.FindOwned(account) is not null)
            return;
        var player = SampleReader.Make(PlayerStore.NewId(), library, clock);
        foreach (var book in library.Books.Where(player.HasBegun))
            report.SaveOfNames(player, book).Names["firstname"] = KnownName;
        players.Add(player);
        players.SetOwner(account, player.Id);
    }

    private static string AppOf(Form form) => form.Find("gid") ?? Home;

    private static string DeviceName(Form form, string device) => $"device/{AppOf(form)}/{device}";

    /// <summary>The account in the form; null if it has none. Throws if the account's token is missing or wrong.</summary>
    private string? AccountOf(Form form) =>
        ProvedAccount(form) ?? (_networks.Any(network => form.Find(network) is { Length: > 0 })
            ? throw new RequestRefusedException("the account isn't proved")
            : null);

    private string? ProvedAccount(Form form)
    {
        bool IsProved(string network, string id) => CryptographicOperations.FixedTimeEquals(
            Encoding.UTF8.GetBytes(form.Find($"{network}_token") ?? ""), Encoding.UTF8.GetBytes(signer.ProofOf(id)));
        return _networks.Where(network => form.Find(network) is { Length: > 0 } id && IsProved(network, id))
            .Select(network => $"{Account}{network}/{AppOf(form)}/{form.Find(network)}").FirstOrDefault();
    }

    private bool IsUntouched(string id) => players.Read(id, static save => save.IsUntouched);

    private bool HasAccount(string id) => players.OwnersOf(id, Account).Count > 0;

    private string? Find(string owner) => players.FindOwned(owner) is { } id && players.Has(id) ? id : null;

    private JsonObject GiveNew(Form form, string account, string member)
    {
        var id = MakePlayer(form, PlayerStore.NewId());
        players.SetOwner(account, id);
        return new() { [member] = id, ["new_player_or_portal_register"] = 1 };
    }

    private JsonObject Tell(string id, string member) => players.Read(id, player => report.Of(player, new() { [member] = id }));
}
