/*
 * Keeps one button for each chapter of a season, keyed by AbsoluteConfigId. Filling the page again
 * gives the known buttons their chapter anew and creates only the missing ones.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The chapters of a season.</summary>
internal sealed class UI_ChaptersSeasonWindow : ItemsWindow<int, UI_ItemChapterButton>
{
    public static SceneObject Template() =>
        new UI_ChaptersSeasonWindow().Build(UI_ItemChapterButton.Template, new Columns(wide: 3, tall: 2) { Ratio = UI_ItemChapterButton.Ratio });

    public void UpdateList(IEnumerable<Chapter> chapters)
    {
        foreach (var chapter in chapters)
        {
            if (_itemsDict.TryGetValue(chapter.AbsoluteConfigId, out var known))
                known.Data = chapter;
            else
                CreateItem(chapter);
        }
    }

    public UI_ItemChapterButton CreateItem(Chapter chapter)
    {
        var item = Add(chapter.AbsoluteConfigId, chapter.DisplayName);
        // The setter fills in the texts, icons and picture, so the button is complete when it's
        // returned.
        item.Data = chapter;
        return item;
    }

    public override void Show()
    {
        base.Show();
        TrackNavigationEvent("Library", "Chapter and season", "");
    }
}
