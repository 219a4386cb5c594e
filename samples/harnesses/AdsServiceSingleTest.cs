/*
 * Gives each operation of the ad service a public method without parameters, which HarnessPanel
 * turns into a button. Initialization reports back through an event, a rewarding video through a
 * callback, and both end in the log. The interstitial is delayed by a timer that runs once.
 */
namespace Corvelle.Samples;

/// <summary>Starts the ad service and plays ads.</summary>
internal sealed class AdsServiceSingleTest : SingleTest
{
    private const double Seconds = 3;

    private static bool IsVideoAvailable => AdsService.Instance.IsRewardingVideoAvailable(null);

    /// <summary>Does nothing, because each operation has its own button.</summary>
    public override void LaunchTest() { }

    public void UIClick_InitAdsService()
    {
        // Subscribes before Init, so that the event isn't missed even if it is raised during that
        // call.
        AdsService.Instance.OnInitializedEvent += OnInitialized;
        WhenDestroyed(() => AdsService.Instance.OnInitializedEvent -= OnInitialized);
        AdsService.Instance.Init();
    }

    public void UIClick_DisplayInterstitial()
    {
        Log("Launching timer", $"{Seconds} secs");
        var timer = new Timer(Seconds, loop: false);
        timer.OnTimerFinishedEvent += () =>
        {
            Log("Timer finished", "Display interstitial");
            AdsService.Instance.DisplayInterstitial(null, null);
        };
        timer.StartTimer();
    }

    public void UIClick_IsVideoAvailable() => Log("Is video available", IsVideoAvailable);

    public void UIClick_PlayRewardingVideo()
    {
        // Asks again at each press, because availability can change between two presses.
        if (IsVideoAvailable)
            AdsService.Instance.PlayRewardingVideo(null, watched => Log("Video watched. Result", watched));
        else
            Log("Video is not available at the moment", "try later");
    }

    private void OnInitialized(IInitializable service) => Log("Ads service initialized");
}
