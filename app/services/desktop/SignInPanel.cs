using Corvelle.Engine;

namespace Corvelle;

/// <summary>The social network's own panel: which of its accounts is reading?</summary>
internal sealed class SignInPanel : DesktopPanel
{
    private const float RowHeight = 112, FaceSize = 72;

    private Action<Json> _answered = null!;

    /// <param name="answered">Gets the token of the chosen account, or "cancelled".</param>
    public static void Open(Action<Json> answered)
    {
        var panel = new SignInPanel { _answered = answered };
        SceneObject[] accounts = [.. TestAccount.ReadAll().Select(panel.Row)];
        var cancel = Look.Button("Cancel", panel.Dismiss).Saying("CANCEL");
        panel.OpenPanel(accounts.FirstOrDefault(cancel),
            Look.Column("Title", Look.Hair,
                Look.Text("", Look.SectionTitle).Saying("SOCIAL_NETWORK_TITLE"),
                Look.Text("", Look.Small with { Color = Look.TestInk }).Saying("SOCIAL_NETWORK_TEST")),
            Look.Column("Accounts", Look.Tight, accounts), cancel);
    }

    protected override void Dismiss() => Answer(new Json { ["cancelled"] = true });

    private SceneObject Row(TestAccount account)
    {
        var (picture, words) = (new Picture(), new Label { Text = $"{account.Name}\n<size=25><color={Look.Soft}>{account.Email}</color></size>" });
        var row = Look.Button(account.Name, () => Answer(account.MakeToken()), words: words).Sized(height: RowHeight);
        words.Style = Look.Note with { Color = Look.Ink, AutoSize = true, MaxSize = 32, MinSize = 22, Wrap = false };
        words.Owner.Get<LayoutElement>()!.FlexibleWidth = 1;
        var face = row.Find("Face")!.Arranged(padding: new(Look.Between, 0), spacing: Look.Between);
        face.Children.Insert(0, Look.Framed("Portrait", picture, FaceSize / 2, mark: 36).Sized(FaceSize, FaceSize));
        face.Children.Add(Look.Image(IconName.Right, 28, Look.Soft).Sized(28));
        picture.Expect(show => Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("character_tabicon", account.Face), show));
        return row;
    }

    private void Answer(Json answer)
    {
        Close();
        _answered(answer);
    }
}
