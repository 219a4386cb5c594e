using System.Security.Cryptography;
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An account of the social network that this program plays.</summary>
/// <param name="Face">The character whose portrait it has.</param>
internal sealed record TestAccount(string Id, string Name, string Email, string Face)
{
    public static IEnumerable<TestAccount> ReadAll() => Json.Parse(Resources.Instance.Text("files/accounts"), "The list of accounts").Items
        .Select(static item => new TestAccount(item["id"].Text ?? "", item["name"].Text ?? "", item["email"].Text ?? "", item["face"].Text ?? ""));

    /// <summary>Its access token. The game server makes the same digest of the id, and so knows that the account was really chosen.</summary>
    public Json MakeToken() => new()
    {
        ["id"] = Id,
        ["name"] = Name,
        ["email"] = Email,
        ["token"] = Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(ConfigSettings.Settings.CryptoKey), Encoding.UTF8.GetBytes(Id))),
    };
}
