/*
 * Builds a panel from a preview of the file, a button that opens the app's own folder, and, if
 * there is a message, a button that copies it. The subject is only written to the log.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Simulates a phone's share dialog: it shows where the file is stored, and can copy the text.</summary>
internal sealed class SharePanel : DesktopPanel
{
    private const float PictureHeight = 376;

    public static void Open(string subject, string message, string file)
    {
        var share = new SharePanel();
        // Without a message there is nothing to copy: the copy button is left out, and the folder
        // button becomes the primary one and the one for Enter.
        bool hasText = message != "";
        var folder = Theme.Button("OpenFolder", UrlOpener.Instance.OpenOwnFolder, hasText ? ButtonKind.Plain : ButtonKind.Primary)
            .Localized("SHARE_FOLDER").Sized(height: Theme.SmallHeight);
        // Copying leaves the panel open, so the reader can still open the folder.
        var copy = Theme.Button("CopyText", () => Clipboard.Instance.Text = message, ButtonKind.Primary, IconName.Copy).Localized("SHARE_COPY");
        var others = Theme.Buttons(folder, Theme.Button("Close", share.Close).Localized("CLOSE").Sized(height: Theme.SmallHeight));
        var buttons = Theme.Column("Buttons", Theme.CardGap, hasText ? [others, copy] : [others]).Arranged(padding: new(Theme.GroupGap, Theme.GroupGap));
        var panel = Popup.PicturePanel(Width, Preview(file), buttons);
        panel.Get<Picture>()!.Color = Color.White;
        PlatformLog.Info(nameof(SharePanel), $"{subject}: {file}");
        var main = hasText ? copy : folder;
        share.Open(share.Stage(panel, main), main);
    }

    protected override void Dismiss() => Close();

    /// <summary>A preview of a picture, or the name of any other file.</summary>
    private static SceneObject Preview(string file)
    {
        // The comparison is case-sensitive: "card.png" is shown as a picture, "card.PNG" only by
        // its name.
        if (Path.GetExtension(file) != ".png")
        {
            return Theme.Column("File", Theme.SmallGap, Theme.Image(IconName.News, 72, Theme.SecondaryTextColor),
                Theme.Text(Path.GetFileName(file), Theme.Question))
                .Arranged(padding: new(Theme.GroupGap, Theme.GroupGap, Top: Theme.GroupGap, 0));
        }
        // The picture is cropped to a fixed height, so a tall one can't push the buttons out of
        // the panel.
        var shown = new Picture { Sprite = new(Texture.Load(file)) };
        return new SceneObject("Picture") { Components = { shown, new CropToFit(shown) } }.Sized(height: PictureHeight);
    }
}
