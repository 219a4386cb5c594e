using System.Globalization;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Who reads, and what she owns.</summary>
internal sealed class AccountActions(PlayerStore players)
{
    public JsonObject MakePlayer(Form _) => new() { ["id"] = players.Make() };

    public JsonObject NamePlayerOfGame(Form form) =>
        new() { ["jid"] = players.Read(form.Text("id"), player => $"{player.Id}-{form.Number("gameid")}") };

    public JsonObject Connect(Form form) => players.Read(form.Text("id"), player => new JsonObject
    {
        ["nrj"] = Text(player.Energy),
        ["nrg"] = Text(player.Energy),
        ["diam"] = Text(player.Diamonds),
        ["games"] = "{}",
        ["progress"] = "{}",
    });

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
