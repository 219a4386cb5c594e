/*
 * Walks through a chapter without starting a game server: Library, Reading and StoryScreen are
 * called directly, and the "info" and "alternative" parts of each screen, where present, go to the
 * stage.
 */
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Samples;

/// <summary>An event's story, line by line as the game server sends it. Each choice is answered with the first option.</summary>
internal sealed class EventStorySample : ReadingSample
{
    private const int SaltMarket = 223;

    public override async Coroutine Play()
    {
        var library = new Library(new ServerOptions().StoriesFolder, static mistake => Check(false, mistake));
        var reading = new Reading(new Player { Id = "", BoughtBooks = { SaltMarket } }, library.Find(SaltMarket)!, library, TimeProvider.System);
        var form = new Form(new Dictionary<string, string> { ["lg"] = "en" });
        // The first pass has no previous row and shows the starting one. The condition looks at
        // the row already shown, so the row that ends the chapter still gets its picture.
        for (StoryRow? previous = null; previous is not { EndsChapter: true }; previous = reading.Row)
        {
            if (previous != null)
                reading.GoTo(reading.Chapter.Follow(previous, previous.Next));
            var screen = StoryScreen.Of(reading, form, previous);
            await Stage([.. new[] { "info", "alternative" }.Select(part => (string?)screen[part]).OfType<string>()]);
            await Wait.Seconds(2.5);
            await Picture($"{reading.Row.Place.Phrase:00}");
        }
    }
}
