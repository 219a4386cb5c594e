/*
 * Builds a scrolling list with a name, a percentage and a progress bar for each achievement of
 * GameServices. The rows are made once in Open, so progress made while the panel is open doesn't
 * appear in it.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Simulates the list of achievements of a phone's game service.</summary>
internal sealed class AchievementsPanel : DesktopPanel
{
    public static void Open()
    {
        var overlay = new AchievementsPanel();
        var close = Theme.Button("Close", overlay.Close, ButtonKind.Primary).Localized("CLOSE").Sized(width: 320);
        var list = Theme.Column("List", Theme.CardGap,
            [.. GameServices.Instance.Achievements.Select(static achievement => Row(achievement.Id, achievement.Progress))]);
        var panel = Popup.Panel(null,
            Theme.Text("", Theme.SectionTitle, "Title").Localized("ACHIEVEMENTS"),
            Popup.Scrolling("Achievements", list), Theme.Buttons(close))
                .Sized(width: Width);
        overlay.Open(Popup.FitHeight(overlay.Stage(panel, close), panel), close);
    }

    protected override void Dismiss() => Close();

    private static SceneObject Row(string id, double progress)
    {
        // The rest of the id is the chapter's number: "chapter3" puts "3" in place of {X}. An id
        // with another beginning gets the name of the friendship achievement.
        string name = id.StartsWith("chapter", StringComparison.Ordinal)
            ? i18n.Translate("ACHIEVEMENT_CHAPTER").Replace("{X}", id["chapter".Length..], StringComparison.Ordinal)
            : i18n.Translate("ACHIEVEMENT_FRIENDSHIP");
        // Progress is in percent, but "P0" multiplies by 100 itself: 40 becomes 0.4 and is shown
        // as 40 %, in the format of the reader's culture.
        var words = Theme.Row("Words", Theme.CardGap,
            Theme.Text(name, Theme.Body),
            Theme.Text((progress / 100).ToString("P0", CultureInfo.CurrentCulture), Theme.Body with { Color = Theme.SecondaryTextColor }, "Percent"));
        // Keeps the percentage from taking a share of the spare width, which is left to the name.
        words.Children[1].Components.Add(new LayoutElement { FlexibleWidth = 0 });
        words.Arranged(widths: ChildSize.Fit);
        return Theme.Column(id, Theme.TinyGap, words,
            new SceneObject("Line") { Components = { new ProgressBar { Value = (float)progress / 100 } } }.Sized(height: 6));
    }
}
