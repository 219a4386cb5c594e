using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http.Features;

namespace Corvelle.Server;

/// <summary>Puts the server's parts together and sends each request to the one that answers it.</summary>
internal sealed class FrontDoor : IHttpApplication<HttpContext>, IDisposable
{
    private readonly PlayerStore _players;
    private readonly GameDoor _game;

    public FrontDoor(ServerOptions options)
    {
        var signer = new Signer(SigningKey.Load(options.DataFolder, options.OnFault));
        _players = new PlayerStore(Path.Combine(options.DataFolder, "server"), options.OnFault);
        var library = new Library(options.StoriesFolder, options.OnFault ?? (_ => { }));
        var readers = new Readers(_players, library, options.Clock);
        var report = new ProgressReport(library, options.Clock);
        var start = new StartActions(report, options.Clock);
        var accounts = new AccountActions(_players, readers, library, report);
        var reading = new ReadingActions(readers);
        var shop = new ShopActions(readers, library);
        _game = new GameDoor(signer, new Dictionary<string, GameAction>
        {
            ["config"] = start.Config,
            ["ts"] = start.Time,
            ["graph"] = start.Graph,
            ["getid"] = accounts.MakePlayer,
            ["get_jid"] = accounts.NamePlayerOfGame,
            ["connect"] = accounts.Connect,
            ["token_save"] = accounts.SaveName,
            ["chapter_set"] = reading.OpenChapter,
            ["histoire_progress"] = reading.Show,
            ["histoire_spendenergie"] = reading.Step,
            ["chapter_end"] = reading.EndChapter,
            ["shop_buy"] = shop.Buy,
        }, new NextAnswers(), new RequestLog(options.OnRequest), options.OnFault);
    }

    public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

    public void DisposeContext(HttpContext context, Exception? exception)
    {
    }

    public Task ProcessRequestAsync(HttpContext context)
    {
        if (context.Request.Path == "/main.php")
            return _game.AnswerAsync(context);
        context.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }

    public void Dispose() => _players.Dispose();
}
