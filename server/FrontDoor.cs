/*
 * Builds the objects behind the game's HTTP interface once, in the constructor, and then picks one
 * of them by path for each request. Kestrel calls CreateContext, ProcessRequestAsync and
 * DisposeContext in this order. The app's actions share the path /main.php and are told apart by
 * the table made here; other paths lead to the control page, a picture, the country and the
 * content files. Many of the parts work on one player store, which Dispose closes.
 */
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http.Features;

namespace Corvelle.Server;

/// <summary>Puts the server's parts together and sends each request to the one that answers it.</summary>
internal sealed class FrontDoor : IHttpApplication<HttpContext>, IDisposable
{
    /// <summary>Country reported to every client: all of them run on this machine, so their addresses tell nothing about it.</summary>
    private const string Country = "FR";

    private readonly Action<string>? _onFault;
    private readonly PlayerStore _players;
    private readonly GameDoor _game;
    private readonly ControlPage _page;
    private readonly ContentNetwork _content;
    private readonly Promotion _promotion;

    /// <param name="address">Base URL of this server.</param>
    /// <param name="pageKey">Secret in the URL of the control page.</param>
    public FrontDoor(ServerOptions options, string address, string pageKey)
    {
        _onFault = options.OnFault;
        var signer = new Signer(SigningKey.Load(options.DataFolder, options.OnFault));
        _players = new PlayerStore(options.PlayersFolder, options.Clock, options.OnFault);
        var library = new Library(options.StoriesFolder, options.OnFault ?? (_ => { }));
        var events = new EventCalendar(_players, library, options.Clock);
        // A sample reader that is already in the store isn't made again, so her progress isn't
        // overwritten at the next start. The event is hurried only when she is new.
        if (options.SampleReader is { } id && !_players.Has(id))
        {
            _players.Add(SampleReader.Make(id, library, options.Clock));
            SampleReader.HurryEvent(events, options.Clock);
        }
        var prizes = new Prizes(options.StoriesFolder, options.OnFault ?? (_ => { }));
        var board = new ChallengeBoard(prizes, library);
        var readers = new Readers(_players, library, board, options.Clock);
        var rewards = new RewardActions(_players, readers, prizes, board, options.Clock);
        var report = new ProgressReport(library, events, options.Clock);
        _content = new ContentNetwork(options.ContentFolder, options.OnRequest);
        var start = new StartActions(report, _content, options.Clock);
        var saves = new SaveReport(library, options.Clock);
        var owners = new OwnerActions(_players, saves, signer, options.Clock);
        // Runs at each start, but returns at once if the account already owns a save, so it adds
        // no second one.
        owners.PrepareKnownAccount(library);
        var accounts = new AccountActions(_players, readers, owners, saves, report, rewards);
        var reading = new ReadingActions(readers, new Bookmarks(library, options.Clock));
        var catalogue = new Catalogue(options.StoriesFolder, options.OnFault ?? (_ => { }));
        var shop = new ShopActions(_players, readers, library, events, catalogue, board, rewards, options.Clock);
        var transfer = new TransferActions(_players, owners, library);
        var help = new HelpActions(options.StoriesFolder, options.OnFault ?? (_ => { }));
        _promotion = new Promotion(options.StoriesFolder, address);
        // The game door gets the whole table, the control page only its names. Both link actions
        // can use one method, because Link learns the network from the form's fields, fbid or
        // appleid, and not from the action's name.
        var actions = new Dictionary<string, GameAction>
        {
            ["config"] = start.Config,
            ["ts"] = start.Time,
            ["graph"] = start.Graph,
            ["register_device"] = StartActions.RegisterDevice,
            ["getfaq"] = help.ShowQuestions,
            ["viralpopup"] = _promotion.Show,
            ["getid"] = owners.GiveId,
            ["fblink"] = owners.Link,
            ["applelink"] = owners.Link,
            ["unlink"] = owners.Delete,
            ["get_jid"] = accounts.NamePlayerOfGame,
            ["set_main_player_id"] = transfer.SetMainPlayer,
            ["connect"] = accounts.Connect,
            ["videodujour"] = accounts.PayVideo,
            ["token_save"] = accounts.SaveName,
            ["chapter_set"] = reading.OpenChapter,
            ["histoire_progress"] = reading.Show,
            ["histoire_spendenergie"] = reading.Step,
            ["chapter_end"] = reading.EndChapter,
            ["score"] = reading.Score,
            ["shop_buy"] = shop.Buy,
            ["free_buy"] = shop.TakeFreeEnergy,
            ["dlb_get"] = rewards.ShowGifts,
            ["dlb_claim"] = rewards.TakeGift,
            ["dlb_clear_saving"] = rewards.GiveSeriesUp,
            ["videoEveryXHoursGet"] = rewards.ShowVideo,
            ["videoEveryXHours"] = rewards.PayVideo,
            ["chal_claim"] = rewards.TakeChallenge,
        };
        // The game door and the control page must get the same instances of these two, because
        // they share state through them.
        var nextAnswers = new NextAnswers();
        var log = new RequestLog(options.OnRequest);
        _game = new GameDoor(signer, actions, nextAnswers, log, options.OnFault);
        _page = new ControlPage(pageKey, new PageView(pageKey, _players, library, events, options.Clock, actions.Keys, nextAnswers, log),
            new PageForms(_players, library, events, options.Clock, nextAnswers));
    }

    public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

    /// <summary>
    /// Derived types are left out of the report too, such as TaskCanceledException, which is an
    /// OperationCanceledException.
    /// </summary>
    public void DisposeContext(HttpContext context, Exception? exception)
    {
        // A connection that broke off is no fault of the server.
        if (exception is not (null or IOException or OperationCanceledException))
            _onFault?.Invoke($"{context.Request.Path}: {exception}");
    }

    /// <summary>
    /// The first test that matches answers the request. Paths are compared without regard to case.
    /// </summary>
    public Task ProcessRequestAsync(HttpContext context)
    {
        if (context.Request.Path == "/main.php")
            return _game.AnswerAsync(context);
        if (context.Request.Path == "/")
            return _page.AnswerAsync(context);
        // If there is no picture, the request goes on to the tests below.
        if (context.Request.Path == Promotion.Picture && _promotion.Exists)
            return _promotion.SendPictureAsync(context);
        if (context.Request.Path == "/profile/")
        {
            context.Response.Headers["Praxon-Zone"] = Country;
            return Task.CompletedTask;
        }
        // Matches whole segments only and leaves the rest in name: "/0145/cdn/config/a.json" gives
        // "/config/a.json", but "/0145/cdnx" doesn't match.
        if (context.Request.Path.StartsWithSegments(ContentNetwork.Path, out var name))
            return _content.AnswerAsync(context, name);
        context.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }

    /// <summary>
    /// GameServer declares the door before Kestrel, so Kestrel is disposed first and the store
    /// after it.
    /// </summary>
    public void Dispose() => _players.Dispose();
}
