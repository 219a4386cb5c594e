using Corvelle.Engine;

namespace Corvelle;

/// <summary>A file and a text to pass on: the one lies in our folder, the other can be copied.</summary>
internal sealed class SharePanel : DesktopPanel
{
    private const float PictureHeight = 376;

    public static void Open(string subject, string message, string file)
    {
        var share = new SharePanel();
        bool hasText = message != "";
        var folder = Look.Button("OpenFolder", UrlOpener.Instance.OpenOwnFolder, hasText ? ButtonKind.Plain : ButtonKind.Lit)
            .Saying("SHARE_FOLDER").Sized(height: Look.SmallHeight);
        var copy = Look.Button("CopyText", () => Clipboard.Instance.Text = message, ButtonKind.Lit, IconName.Copy).Saying("SHARE_COPY");
        var others = Look.Buttons(folder, Look.Button("Close", share.Close).Saying("CLOSE").Sized(height: Look.SmallHeight));
        var buttons = Look.Column("Buttons", Look.Between, hasText ? [others, copy] : [others]).Arranged(padding: new(Look.Groups, Look.Groups));
        var panel = Popup.PicturePanel(Width, Preview(file), buttons);
        panel.Get<Picture>()!.Color = Color.White;
        PlatformLog.Info(nameof(SharePanel), $"{subject}: {file}");
        var main = hasText ? copy : folder;
        share.Open(share.Stage(panel, main), main);
    }

    protected override void Dismiss() => Close();

    /// <summary>The picture; any other file by its name.</summary>
    private static SceneObject Preview(string file)
    {
        if (Path.GetExtension(file) != ".png")
        {
            return Look.Column("File", Look.Tight, Look.Image(IconName.News, 72, Look.Soft), Look.Text(Path.GetFileName(file), Look.Question))
                .Arranged(padding: new(Look.Groups, Look.Groups, Top: Look.Groups, 0));
        }
        var shown = new Picture { Sprite = new(Texture.Load(file)) };
        return new SceneObject("Picture") { Components = { shown, new CropToFit(shown) } }.Sized(height: PictureHeight);
    }
}
