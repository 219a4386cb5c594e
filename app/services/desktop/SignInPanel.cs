/*
 * Lists the test accounts as buttons and passes a single kind of answer, a Json, to the caller.
 * Choosing an account sends its token; the cancel button and Escape go through Dismiss and send
 * "cancelled". Both ways meet in Answer.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Simulates the sign-in dialog of a social network, with a choice of test accounts.</summary>
internal sealed class SignInPanel : DesktopPanel
{
    private const float RowHeight = 112, FaceSize = 72;

    private Action<Json> _answered = null!;

    /// <param name="answered">Called with the token of the chosen account, or with "cancelled".</param>
    public static void Open(Action<Json> answered)
    {
        var panel = new SignInPanel { _answered = answered };
        SceneObject[] accounts = [.. TestAccount.ReadAll().Select(panel.Row)];
        var cancel = Theme.Button("Cancel", panel.Dismiss).Localized("CANCEL");
        // Enter presses the first account or, if there are no test accounts, the cancel button.
        panel.OpenPanel(accounts.FirstOrDefault(cancel),
            Theme.Column("Title", Theme.TinyGap,
                Theme.Text("", Theme.SectionTitle).Localized("SOCIAL_NETWORK_TITLE"),
                Theme.Text("", Theme.Small with { Color = Theme.TestInk }).Localized("SOCIAL_NETWORK_TEST")),
            Theme.Column("Accounts", Theme.SmallGap, accounts), cancel);
    }

    protected override void Dismiss() => Answer(new Json { ["cancelled"] = true });

    private SceneObject Row(TestAccount account)
    {
        var picture = new Picture();
        var words = new Label { Text = $"{account.Name}\n<size=25><color={Theme.SecondaryTextColor}>{account.Email}</color></size>" };
        var row = Theme.Button(account.Name, () => Answer(account.MakeToken()), words: words).Sized(height: RowHeight);
        // The lines don't wrap; a long name or address shrinks the text from 32 down to 22
        // instead.
        words.Style = Theme.Note with { Color = Theme.Ink, AutoSize = true, MaxSize = 32, MinSize = 22, Wrap = false };
        // The words take the spare width, which pushes the arrow to the right edge.
        words.Owner.Get<LayoutElement>()!.FlexibleWidth = 1;
        var face = row.Find("Face")!.Arranged(padding: new(Theme.CardGap, 0), spacing: Theme.CardGap);
        // A corner of half the size makes the portrait round.
        face.Children.Insert(0, Theme.Framed("Portrait", picture, FaceSize / 2, mark: 36).Sized(FaceSize, FaceSize));
        face.Children.Add(Theme.Image(IconName.Right, 28, Theme.SecondaryTextColor).Sized(28));
        // The portrait is filled in when its artwork has been loaded; the row is usable before
        // that.
        picture.Expect(show => Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("character_tabicon", account.Face), show));
        return row;
    }

    private void Answer(Json answer)
    {
        // Closes first, so the panel is already on its way out if the callback opens something
        // else.
        Close();
        _answered(answer);
    }
}
