using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture and a text to pass on: the one lies in our folder, the other can be copied.</summary>
internal sealed class SharePanel : DesktopPanel
{
    private const float PictureHeight = 376;

    public static void Open(string subject, string message, string file)
    {
        var share = new SharePanel();
        var shown = new Picture { Sprite = new(Texture.Load(file)) };
        var picture = new SceneObject("Picture") { Components = { shown, new CropToFit(shown) } }.Sized(height: PictureHeight);
        var copy = Look.Button("CopyText", () => Clipboard.Instance.Text = message, ButtonKind.Lit, IconName.Copy).Saying("SHARE_COPY");
        var others = Look.Buttons(
            Look.Button("OpenFolder", UrlOpener.Instance.OpenOwnFolder).Saying("SHARE_FOLDER").Sized(height: Look.SmallHeight),
            Look.Button("Close", share.Close).Saying("CLOSE").Sized(height: Look.SmallHeight));
        var buttons = Look.Column("Buttons", Look.Between, others, copy);
        buttons.Get<LayoutGroup>()!.Padding = new(Look.Groups, Look.Groups);
        var inside = Look.Column("Inside", 0, picture, buttons);
        inside.Components.Add(new Mask { Corner = Look.PanelCorner });
        var panel = Look.Column("Panel", 0, inside).Sized(width: Width);
        panel.Components.Add(Surround.Shadow(Look.PanelCorner));
        panel.Components.Add(Look.PanelGround());
        panel.Get<Picture>()!.Color = Color.White;
        PlatformLog.Info(nameof(SharePanel), $"{subject}: {file}");
        share.Open(share.Stage(panel, copy), copy);
    }

    protected override void Dismiss() => Close();
}
