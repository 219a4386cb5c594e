using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a reader has achieved, in percent.</summary>
internal sealed class AchievementsPanel : DesktopPanel
{
    public static void Open()
    {
        var overlay = new AchievementsPanel();
        var close = Look.Button("Close", overlay.Close, ButtonKind.Lit).Saying("CLOSE").Sized(width: 320);
        var list = Look.Column("List", Look.Between, [.. GameServices.Instance.Achievements.Select(static achievement => Row(achievement.Id, achievement.Progress))]);
        var panel = Popup.Panel(null, Look.Text("", Look.SectionTitle, "Title").Saying("ACHIEVEMENTS"), Popup.Scrolling("Achievements", list), Look.Buttons(close))
            .Sized(width: Width);
        overlay.Open(Popup.FitHeight(overlay.Stage(panel, close), panel), close);
    }

    protected override void Dismiss() => Close();

    private static SceneObject Row(string id, double progress)
    {
        string name = id.StartsWith("chapter", StringComparison.Ordinal)
            ? i18n.Translate("ACHIEVEMENT_CHAPTER").Replace("{X}", id["chapter".Length..], StringComparison.Ordinal)
            : i18n.Translate("ACHIEVEMENT_FRIENDSHIP");
        var words = Look.Row("Words", Look.Between,
            Look.Text(name, Look.Body), Look.Text((progress / 100).ToString("P0", CultureInfo.CurrentCulture), Look.Body with { Color = Look.Soft }, "Percent"));
        words.Children[1].Components.Add(new LayoutElement { FlexibleWidth = 0 });
        words.Arranged(widths: ChildSize.Fit);
        return Look.Column(id, Look.Hair, words, new SceneObject("Line") { Components = { new LitLine { Value = (float)progress / 100 } } }.Sized(height: 6));
    }
}
