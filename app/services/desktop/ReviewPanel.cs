/*
 * Builds a dialog with a title, a note and a single button; that button and Escape both end in
 * Close, and no rating is asked for or passed on.
 */
namespace Corvelle;

/// <summary>Simulates a store's question for a rating.</summary>
internal sealed class ReviewPanel : DesktopPanel
{
    public static void Open()
    {
        var review = new ReviewPanel();
        var close = Theme.Button("Close", review.Close).Localized("CLOSE");
        review.OpenPanel(close,
            Theme.Column("Words", Theme.SmallGap,
                Theme.Text("", Theme.SectionTitle).Localized("RATE_APP"),
                Theme.Text("", Theme.Note with { Color = Theme.TestInk }).Localized("RATE_ONLY_A_TEST")),
            Theme.Buttons(close));
    }

    protected override void Dismiss() => Close();
}
