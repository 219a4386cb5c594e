/*
 * Walks the back history from two open pages down to the question about quitting. The pages start
 * closed, and Open shows them through their VantorUI, which enters them in the history of the
 * current frame. Back presses Escape and waits, and Shown turns that history into text, so the
 * checks compare names in the order of opening.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Two pages over a home. Escape closes them one by one, goes to the library's own pages, and then asks whether to quit.</summary>
internal sealed class BackSample : Sample
{
    public override SceneObject Build()
    {
        // The upper page is built first because the button of the lower one captures it.
        var second = Page("Season 1", "Chapter 3 is next.");
        var first = Page("The Lantern Keeper", "Somebody has to sit up with the lamp.", Theme.Button("Season", () => Open(second), ButtonKind.Primary));
        return Screens.Root(
            Screens.Page(Theme.Button("Story", () => Open(first), ButtonKind.Primary)), first, second,
            UI_InterfaceBackground.Template(), UI_Confirm.Template());
    }

    public override async Coroutine Play()
    {
        // Only the read counts here: the service is reached once before the first page opens, and
        // its value is dropped.
        _ = NavigationService.Instance;
        await Tap("Story");
        await Wait.Seconds(0.5);
        await Tap("Season");
        await Wait.Seconds(0.5);
        await Picture("second");
        Check(Shown() == "The Lantern Keeper, Season 1", "both pages are open");
        await Back();
        Check(Shown() == "The Lantern Keeper", "the back key closes the upper page first");
        await Back();
        Check(Shown() == "", "the next press closes the lower page");
        await Back();
        Check(NavigationService.Instance.CurrentFrame!.Name == NavigationService.DEFAULT_FRAME,
            "without open pages, the back key leads to the library before it quits");
        await Back();
        Check(UI_Confirm.Instance!.IsShown, "in the library, the back key asks whether to quit");
        await Picture("quit");
        await Tap("No");
    }

    private static void Open(SceneObject page) => page.Get<VantorUI>()!.Show(new UIParameters());

    private static SceneObject Page(string name, string text, params SceneObject[] buttons)
    {
        var page = Cover.Build(new VantorUI { _registerBackButtonOnShowHide = true }, ZOrder.Pages, Theme.Saltlight.Paper, isOpen: false,
            Theme.Text(name, Theme.StoryName).At(Theme.Margin, 140, 1600, 120),
            Theme.Text(text, Theme.Body with { Color = Theme.SecondaryTextColor }).At(Theme.Margin, 300, 860, 100),
            Theme.Row("Buttons", Theme.CardGap, buttons).At(Theme.Margin, 460, 1600, 88));
        page.Name = name;
        return page;
    }

    /// <summary>
    /// Oldest entry first: opening the story and then the season gives "The Lantern Keeper, Season
    /// 1". An entry without a UI would throw here, so this suits only histories made of pages.
    /// </summary>
    private static string Shown() => string.Join(", ", NavigationService.Instance.CurrentFrame!.HistoryList.Select(static entry => entry.UI!.Owner.Name));

    /// <summary>
    /// The wait lets the press take effect before the caller reads the history or presses again.
    /// </summary>
    private static async Coroutine Back()
    {
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
    }
}
