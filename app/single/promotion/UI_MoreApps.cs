/*
 * Asks the server for a promotion, downloads its picture and shows it in a popup that leads to the
 * promoted address. AsyncDisplayCrossPromo sends the request, CallbackGetPromoteApps stores the
 * address and reports the promotion to tracking, and GetImg loads the picture and waits for a free
 * moment before it calls Show. A missing answer, a missing picture address or a failed download
 * ends this chain before the popup appears. The steps share _url and _image, which the objects
 * made by Build use when the popup is open.
 */
using System.Text.RegularExpressions;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// A popup with a picture that advertises another of our apps, chosen by the game server. It appears when the picture is loaded
/// and nothing else is open.
/// </summary>
internal sealed partial class UI_MoreApps : VantorUI, ISingleton<UI_MoreApps>
{
    private const int Zone = 8;
    private const float Width = 1200, Height = 627;

    private static readonly TimeSpan _downloadTimeout = TimeSpan.FromSeconds(20);

    internal readonly Picture _image = new();
    internal string _url = "";

    private SceneObject _close = null!;

    public static UI_MoreApps? Instance => Services.Find<UI_MoreApps>();

    public static SceneObject Template() => new UI_MoreApps
    {
        _displayInterfaceBackground = true,
        _registerBackButtonOnShowHide = true,
        PlaysSounds = true,
    }.Build();

    public void AsyncDisplayCrossPromo()
    {
        async Coroutine Ask()
        {
            var form = new RequestForm { ["lg"] = i18n.GetInstance().GetCurrentAppLanguage() };
            // The field "id" is left out when there is no save ID, instead of being sent empty.
            if (FindPlayer() is { Length: > 0 } player)
                form["id"] = player;
            if (await GetWWWCrypt.Ask(ConfigSettings.URL.VIRAL_PROMOTE_APPS, form) is { } answer)
                CallbackGetPromoteApps(answer);
        }
        StartRoutine(nameof(AsyncDisplayCrossPromo), Ask());
    }

    public void CallbackGetPromoteApps(Json answer)
    {
        // Without a picture there is nothing to show, so _url keeps its former value and no
        // tracking event is sent.
        if (answer["imgPopup"].Text is not { Length: > 0 } address)
            return;
        // Must be set before the tracking call, which reads _url for two of its values. If the
        // answer has no address, the popup can still appear, but OpenURL then does nothing.
        _url = answer["url"].Text ?? "";
        TrackCrossPromotionData();
        StartRoutine(nameof(GetImg), GetImg(address));
    }

    public void SetTexture(Texture texture) => _image.Sprite = new(texture);

    public void OpenURL()
    {
        if (!string.IsNullOrWhiteSpace(_url))
            UrlOpener.Instance.Open(_url);
    }

    public void TrackCrossPromotionData() => TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.CROSS_PROMOTION, new()
    {
        ["cpAdZone"] = Zone,
        ["cpPromotionID"] = Json.Null,
        ["partnerCampaignID"] = Json.Null,
        ["drevonProductID"] = ConfigSettings.Settings.drevonId,
        ["cpType"] = "moregames",
        ["targetType"] = "external_web_view",
        ["targetURL"] = _url,
        ["cpIsFollowed"] = LeavesApp().IsMatch(_url) ? 1 : 0,
    });

    [GeneratedRegex("(open://|exit://)")]
    private static partial Regex LeavesApp();

    /// <summary>
    /// With aioBuild the ID comes from the save of the current book, and is null while no book is
    /// open. Otherwise it is the ID of the active save.
    /// </summary>
    private static string? FindPlayer() =>
        ConfigSettings.Settings.aioBuild ? Progression.Instance.CurrentBook?.GetJIDFromSave() : SavesManager.Instance._currentSaveId;

    /// <summary>Downloads the picture and shows the popup. If that fails, the error is logged, and the reader sees no message.</summary>
    private async Coroutine GetImg(string address)
    {
        string file = DataFolder.Instance.PathOf("promotion");
        using var download = HttpCall.Download(address, file, _downloadTimeout);
        await Wait.Until(() => download.IsDone);
        if (download.Failed)
        {
            Log.Error($"The picture of a promotion couldn't be downloaded: {download.Error}", address);
            return;
        }
        var texture = Texture.Load(file);
        await Wait.Until(() => texture.IsReady);
        // Ends the routine for a picture that was downloaded but can't be used, before the old
        // sprite is replaced.
        if (texture.IsDamaged)
            return;
        await Wait.Until(static () => ReadyForMessage.OnPage() && ReadyForMessage.OverStory());       // the reader may have opened something else meanwhile
        // The sprite is set before Show, so the popup doesn't open with an empty picture.
        SetTexture(texture);
        Show();
        Selection.Current = _close;              // otherwise keys would press buttons behind the popup
    }

    /// <summary>
    /// Creates _close, which GetImg selects after showing, so Build has to run first; Template sees
    /// to that. The picture and the "have a look" button share OpenURL, which leaves the popup
    /// open.
    /// </summary>
    private SceneObject Build()
    {
        // The ratio is 1200 / 627, about 1.91, so at the full width of 1200 the picture is 627
        // high.
        var picture = new SceneObject("Picture")
        {
            Components = { _image, new AspectFitter { Ratio = Width / Height }, new Tappable(OpenURL) { IsCard = true } },
        };
        var look = Theme.Button("HaveALook", OpenURL, ButtonKind.Primary).Localized("PROMOTION_OPEN");
        _close = Theme.Button("Close", Hide).Localized("CLOSE");
        var buttons = Theme.Buttons(_close, look).Arranged(padding: new(Theme.GroupGap));
        return Popup.Stage(this, Popup.PicturePanel(Width, picture, buttons), ZOrder.Popups);
    }
}
