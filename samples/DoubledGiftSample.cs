/*
 * Gives a reader energy and offers a video that doubles it, which Play leaves early the first time
 * and watches to the end the second time. Give runs beside Play and waits until the gift's page is
 * closed, while Play presses the keys that close it. The two meet in _isDoubled.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A gift at the end of a chapter, and the video that doubles it: left early at first, then watched.</summary>
internal sealed class DoubledGiftSample : Sample
{
    /// <summary>
    /// Null until the page has closed, then whether the gift was doubled; Play waits for the change
    /// from null.
    /// </summary>
    private bool? _isDoubled;

    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(), RewardDisplayTemplate.Make(),
            UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template(), AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override async Coroutine Play()
    {
        MobileAds.Instance.IsOff = false;
        await ServedHome.Open();
        await Wait.Until(static () => AdsSetupController.Instance.IsRVAvailableNowOrSoon(AdsSetupContent.SETUP_RV_INGAMEREWARD));
        // Started and not awaited: Give ends only when the page closes, and Play itself has to
        // close it.
        VantorRoutineHost.Start(Give());
        await Wait.Seconds(1.5);
        await Tap(Host.Current.ScreenSize / 2);
        var page = AIORewardDisplay.Instance!._rewardDisplayPage;
        await Wait.Until(() => page.IsShown);
        await Wait.Seconds(1);

        await Tap("Double");
        await Wait.Seconds(1);
        // Pressed a second after the video was opened, before its end; the second video gets six
        // seconds.
        await Press(Key.Escape);
        await Wait.Seconds(2);
        Check(!page.AdHasBeenWatched, "a video that was closed early doesn't double the gift");
        await Tap("Double");
        await Wait.Seconds(6);
        await Press(Key.Enter);
        await Wait.Seconds(1);
        await Picture("doubled");
        await Press(Key.Enter);
        await Wait.Until(() => _isDoubled != null);
        Check(_isDoubled == true, "a video that was watched to its end doubles the gift");
    }

    private async Coroutine Give() => _isDoubled = await AIORewardDisplay.DisplayInGameRewardsAndWaitForClosing(new Json { ["nrg"] = 15, ["ad"] = 1 });
}
