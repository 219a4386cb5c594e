using System.Security.Cryptography;
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An account of the social network that the app simulates.</summary>
/// <param name="Face">The character whose portrait is shown for the account.</param>
internal sealed record TestAccount(string Id, string Name, string Email, string Face)
{
    public static IEnumerable<TestAccount> ReadAll() => Json.Parse(Resources.Instance.Text("files/accounts"), "The list of accounts").Items
        .Select(static item => new TestAccount(item["id"].Text ?? "", item["name"].Text ?? "", item["email"].Text ?? "", item["face"].Text ?? ""));

    /// <summary>Creates the account's access token. It contains a digest of the id, with which the game server checks that the account is signed in.</summary>
    public Json MakeToken() => new()
    {
        ["id"] = Id,
        ["name"] = Name,
        ["email"] = Email,
        ["token"] = Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(ConfigSettings.Settings.CryptoKey), Encoding.UTF8.GetBytes(Id))),
    };
}
