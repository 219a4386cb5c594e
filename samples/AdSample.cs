/*
 * Plays ads through AdsService and checks what their callbacks report. The buttons that Build
 * makes add a line to _results for each callback, and Play compares that list after each step, so
 * the steps depend on their order.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>An ad that is watched to its end, one that is closed early, and one during which the window's size and the language change.</summary>
internal sealed class AdSample : Sample
{
    private readonly List<string> _results = [];

    public override SceneObject Build() => Screens.Root(
        Screens.Page(
            Theme.Button("Video", () => AdsService.Instance.PlayRewardingVideo(null, isEarned => _results.Add($"earned {isEarned}"))),
            Theme.Button("Ad", () => AdsService.Instance.DisplayInterstitial(null, () => _results.Add("closed")))),
        UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template());

    public override async Coroutine Play()
    {
        var ads = AdsService.Instance;
        ads.ManualStart();
        await Wait.Until(() => ads.IsRewardingVideoAvailable(null) && ads.IsInterstitialAvailable(null));
        await Tap("Video");
        await Wait.Seconds(2.5);
        await Picture("video");
        await Tap("Close");
        // The tap on Close comes 2.5 seconds into the video and must leave the panel open.
        Check(Services.Find<AdPanel>() is { IsShown: true }, "a rewarded video can't be closed before its end");
        await Wait.Seconds(3);
        // The pattern allows exactly one entry, so a second callback or an "earned False" would
        // fail.
        Check(_results is ["earned True"], "the reader is rewarded once, when the video has ended");
        await Picture("over");
        await Press(Key.Enter);
        await Wait.Seconds(1.5);

        await Tap("Ad");
        await Wait.Seconds(1);
        await Press(Key.Escape);
        await Wait.Seconds(0.5);
        // The first entry is still that of the video; the ad must have added exactly one.
        Check(_results is [_, "closed"] && UI_Confirm.Instance is { IsShown: false }, "Escape closes the ad and nothing else");

        await Wait.Seconds(1);
        await Tap("Video");
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("RU");
        await Wait.Seconds(1);
        await Picture("tall-russian");
        await Press(Key.Escape);
        await Wait.Seconds(1);
        // The count is still that of the two earlier ads, so even an "earned False" would fail
        // here.
        Check(_results.Count == 2, "a video that was closed early gives no reward");
        i18n.GetInstance().ChangeLanguage("EN");
    }
}
