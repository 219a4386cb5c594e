using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Rewards: the daily gift, the video that is rewarded every few hours, and the challenges.</summary>
internal sealed class RewardActions(PlayerStore players, Readers readers, Prizes prizes, ChallengeBoard board, TimeProvider clock)
{
    private const int SecondsBetweenVideos = 4 * 3600, ClaimsKept = 16, SecondsOfADay = 86_400;

    private static readonly Goods _videoPrize = new(GoodsKind.Energy, 30);

    /// <summary>
    /// Returns the gift series with the balances: if the response to a purchase
    /// that restores the series was lost, the app sees here whether it was paid.
    /// </summary>
    public JsonObject ShowGifts(Form form) => players.Read(Readers.PlayerId(form),
        player => AddGifts(player, Goods.AddBalances(player, [])));

    public JsonObject TakeGift(Form form) => Change(form, player => board.Follow(player, () =>
    {
        var reward = Pay(player, form, () =>
        {
            var series = SeriesOf(player);
            if (series.IsTaken || prizes.Ladder.Count == 0)
                return null;
            series.Take();
            player.GiftsTaken++;
            return prizes.Ladder[Math.Min(series.Current, prizes.Ladder.Count - 1)];
        });
        var answer = new JsonObject { ["ok"] = reward is null ? 0 : 1 };
        if (reward is not null)
            answer["reward"] = reward;
        return AddGifts(player, answer);
    }));

    public JsonObject GiveSeriesUp(Form form) => Change(form, player =>
    {
        SeriesOf(player).GiveUp();
        return AddGifts(player, []);
    });

    public GiftSeries SeriesOf(Player player) => player.Gifts.On(Reading.Today(player, clock));

    public JsonObject ShowVideo(Form form) => players.Read(Readers.PlayerId(form), player => NextVideo(player));

    /// <summary>Rewards a video. In the single-story app the energy goes to the game, because that app has no energy shared by all books.</summary>
    public JsonObject PayVideo(Form form) => readers.FindBook(form) is { Kind: BookKind.Classic }
        ? readers.Change(form, reading => PayVideo(reading.Player, form, prize => reading.Save.Energy += prize.Number))
        : Change(form, player => PayVideo(player, form, prize => prize.PayTo(player)));

    public JsonObject TakeChallenge(Form form) => Change(form, player =>
    {
        var reward = Pay(player, form, () => board.Take(player, form.Number("achievement_id")));
        var answer = reward is null ? Answers.Refused() : new JsonObject { ["reward"] = reward };
        answer["chal"] = board.Of(player).ToText();
        return answer;
    });

    /// <summary>Adds everything that the library needs when it opens: the challenges and the gift series.</summary>
    public JsonObject AddAll(Player player, JsonObject answer)
    {
        answer["chal"] = board.Of(player).ToText();
        return AddGifts(player, answer);
    }

    public JsonObject AddGifts(Player player, JsonObject answer)
    {
        var series = SeriesOf(player);
        var now = clock.GetLocalNow();
        var midnight = now.Date.AddDays(1);
        // A day may have 23 hours.
        var untilMidnight = (int)Math.Ceiling((new DateTimeOffset(midnight, clock.LocalTimeZone.GetUtcOffset(midnight)) - now).TotalSeconds);
        answer["dlb"] = new JsonObject
        {
            ["prev"] = series.Previous,
            ["cur"] = series.Current,
            ["claim"] = series.IsTaken ? 1 : 0,
            ["next"] = Math.Min(untilMidnight, SecondsOfADay - 1),     // the app would show a whole day as 00:00:00
        }.ToText();
        return answer;
    }

    private JsonObject Change(Form form, Func<Player, JsonObject> change) => players.Change(Readers.PlayerId(form), change);

    /// <summary>Rewards a video, or refuses if the next one isn't available yet.</summary>
    private JsonObject PayVideo(Player player, Form form, Action<Goods> pay)
    {
        var reward = Pay(player, form, () =>
        {
            if (SecondsToVideo(player) > 0)
                return null;
            player.NextVideoAt = Now(player) + SecondsBetweenVideos;
            return _videoPrize;
        }, pay);
        return reward is null ? Answers.Refused() : NextVideo(player);
    }

    private JsonObject NextVideo(Player player) =>
        new() { ["rv_xh_reward"] = _videoPrize.ToJson(), ["rv_xh_disable"] = true, ["rv_xh_sec"] = SecondsToVideo(player) };

    /// <summary>Seconds until the next video is rewarded. A wait above the maximum is ignored: the clock was ahead when she saw the last video.</summary>
    private int SecondsToVideo(Player player) => player.NextVideoAt - Now(player) is > 0 and <= SecondsBetweenVideos and var wait ? (int)wait : 0;

    private long Now(Player player) => clock.GetUtcNow().AddDays(player.DaysAhead).ToUnixTimeSeconds();

    /// <summary>Gives a reward once. If the response is lost and the claim is sent again, it gets the same response, but no second reward.</summary>
    /// <param name="pay">Adds the prize to a balance; null for the balances shared by all books.</param>
    /// <returns>The reward as JSON; null if there is nothing to claim.</returns>
    private static string? Pay(Player player, Form form, Func<Goods?> claim, Action<Goods>? pay = null)
    {
        var id = form.Text("tid");
        if (player.Claims.Find(known => known.Id == id) is { } before)
            return before.Reward;
        if (claim() is not { } prize)
            return null;
        (pay ?? (given => given.PayTo(player)))(prize);
        var reward = prize.ToJson().ToText();
        player.Claims.Add(new Claim(id, reward));
        if (player.Claims.Count > ClaimsKept)
            player.Claims.RemoveAt(0);
        return reward;
    }
}
