namespace Corvelle;

/// <summary>Where a store would ask for stars.</summary>
internal sealed class ReviewPanel : DesktopPanel
{
    public static void Open()
    {
        var review = new ReviewPanel();
        var close = Look.Button("Close", review.Close).Saying("CLOSE");
        review.OpenPanel(close,
            Look.Column("Words", Look.Tight,
                Look.Text("", Look.SectionTitle).Saying("RATE_APP"), Look.Text("", Look.Note with { Color = Look.TestInk }).Saying("RATE_ONLY_A_TEST")),
            Look.Buttons(close));
    }

    protected override void Dismiss() => Close();
}
