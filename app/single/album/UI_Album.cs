using Corvelle.Engine;

namespace Corvelle;

/// <summary>The album with the pictures that the reader has won.</summary>
internal sealed class UI_Album : VantorUI, ISingleton<UI_Album>
{
    internal required VantorUI _defaultUI;

    /// <summary>Other pages that are hidden together with the album.</summary>
    internal VantorUI[] _pages = [];

    public static UI_Album? Instance => Services.Find<UI_Album>();

    public SceneObject CloseButton { get; private set; } = null!;

    public static SceneObject Template()
    {
        var scenes = UI_AlbumSecretScenes.Template();
        var page = scenes.Get<UI_AlbumSecretScenes>()!;
        var album = new UI_Album { _defaultUI = page };
        var built = page._head.Build(album, Theme.Text("", Theme.PageTitle).Localized("ALBUM"), album.Hide, scenes, out var close);
        album.CloseButton = close;
        return built;
    }

    public override void Show()
    {
        if (IsShown)
            return;                              // the album was open all the time, and only a picture over it has closed
        base.Show();
        TrackNavigationEvent("Album", "Album", "");
        _defaultUI.Show();
    }

    public override void Hide()
    {
        if (IsShown)
            DisplayIV();
        base.Hide();
        foreach (var page in _pages)
            page.Hide();
        _defaultUI.Hide();
    }

    public static bool DisplayIV() => TrackingSpooler.Instance.TrackIVAd("collection", nameof(UI_Album));
}
