/*
 * Puts the collapsible header above a scrolling list and checks that the wheel folds it. Build
 * passes the list's scroll component to the header's template, which links the two; Play waits
 * until the events are served, fills the header, scrolls, and then shows a second event in a
 * portrait window.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The header of the page about an event. Scrolling the list below collapses it.</summary>
internal sealed class EventHeaderSample : Sample
{
    public override SceneObject Build()
    {
        var rows = Theme.Column("Rows", Theme.CardGap, [.. Enumerable.Range(1, 12).Select(static number => Theme.Button($"Row {number}"))]);
        rows.Components.Add(new PageMargins { IsBelowHeader = true });
        var list = AIOVerticalScrollRect.Template("List", rows);
        list.Components.Add(new LayoutElement { FlexibleHeight = 1 });
        var page = Theme.Column("Page", 0, AIOExtraEventHeader.Template(list.Get<AIOVerticalScrollRect>()!), list).Filling();
        page.Get<LayoutGroup>()!.Heights = ChildSize.Fit;
        return Screens.Root(page, ServedHome.Template(), AIOLoading.Template(), AIOLoadingGame.Template());
    }

    public override async Coroutine Play()
    {
        await Wait.Until(static () => Progression.Instance.GetEventStories("cometdays") != null && !LoadingManager.Instance.IsLoading());
        var header = Scenes.Find("Header")!.Get<AIOExtraEventHeader>()!;
        header.SetExtraEvents(Progression.Instance.GetEventStories("cometdays"));
        await Settle();
        await Picture("open");
        // The wheel event carries only a distance and no position, so the pointer is moved first.
        Host.Current.Tell(new InputEvent.PointerMoved(new(640, 200)));
        Host.Current.Tell(new InputEvent.Wheel(new(0, 5)));
        await Wait.Seconds(1.5);
        Check(header.IsFold() && header._backgroundImage.Color.A == 0, "the picture of a folded header is invisible");
        await Picture("folded");
        // The other event is set while the header is still folded; Unfold then has to bring up the
        // new content.
        header.SetExtraEvents(Progression.Instance.GetEventStories("saltmarket"));
        header.Unfold();
        Host.Current.SetScreenSize(720, 1280);
        await Settle();
        await Picture("tall");
    }
}
