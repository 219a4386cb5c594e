using Corvelle.Engine;

namespace Corvelle;

/// <summary>What was won while reading, to be looked at again.</summary>
internal sealed class UI_Album : VantorUI, ISingleton<UI_Album>
{
    internal required VantorUI _defaultUI;

    /// <summary>Others, that close with it.</summary>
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
            return;                              // only the pictures that lay over it have closed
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
