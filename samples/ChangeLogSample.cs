/*
 * Fills a column with one entry per version from sample notes, then answers the popup for clearing
 * the cache once with "No" and once with "Yes". Build adds the column empty; Play keeps the same
 * object and fills it later. The flag set by the callback shows which answer got through.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The list of changes in each version, beginning with the current one; and the popup that clears the cache.</summary>
internal sealed class ChangeLogSample : Sample
{
    private readonly SceneObject _list = Theme.Column("Versions", Theme.GroupGap);

    public override SceneObject Build() =>
        Screens.Root(_list.At(Theme.Margin, Theme.Margin, 996, 1000), UI_InterfaceBackground.Template(), UI_Confirm.Template(), UI_ClearCache.Template());

    public override async Coroutine Play()
    {
        // Each value holds a title, <split> and the text. The first text mixes a line with a sign,
        // an empty line and a very long one, to show how they are laid out.
        var notes = new Dictionary<string, string>
        {
            ["1.3"] = """
                The first light<split>Stories that you play by reading, in a window of their own.
                * This line has its sign already.

                And one that is long enough to go on below itself, where it has to begin under the first word and not under the sign, however narrow the window is.
                """,
            ["1.2"] = "Before the lamp was lit<split>Matches.",
        };
        // "1.3.5" has no note of its own; the result still has to begin with 1.3, followed by 1.2.
        foreach (var version in AppChangeLog.Read(notes, "1.3.5"))
        {
            var entry = AIOChangeLog.Template();
            _list.Children.Add(entry);
            entry.Get<AIOChangeLog>()!.SetChangeLog(version);
        }
        await Wait.Seconds(0.2);
        Check(_list.Children.Select(static entry => entry.Name).SequenceEqual(["1.3", "1.2"]), "the entries are named after their versions, the latest first");
        await Picture("versions");

        bool isCleared = false;
        CacheHandler.Instance.RequestClearCache(() => isCleared = true);
        await Wait.Seconds(0.6);
        await Picture("clear");
        await Tap("No");
        await Wait.Seconds(0.6);
        Check(!isCleared && !UI_ClearCache.Instance!.IsShown, "after \"No\" the popup closes and the cache isn't cleared");
        CacheHandler.Instance.RequestClearCache(() => isCleared = true);
        await Wait.Seconds(0.6);
        await Tap("Yes");
        await Wait.Seconds(0.6);
        // Unlike after "No", the popup is still open 0.6 seconds after the answer.
        Check(isCleared && UI_ClearCache.Instance!.IsShown, "after \"Yes\" the cache is cleared at once");
    }
}
