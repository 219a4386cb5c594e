/*
 * Runs the gift as one coroutine, SetupRewards, which waits on the field _step while the UI
 * handlers move that field forward. The pages are prepared, the gift settles, a tap opens it, the
 * content page appears, and the reader's acceptance starts the closing animation, during which the
 * rewards are credited. Callers either await DisplayInGameRewardsAndWaitForClosing or pass a
 * callback through Show(UIParameters); both ways end in SetupRewards and learn whether the rewards
 * were doubled.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows rewards as a gift: closed until the reader taps on it, then its content, which an ad may double.</summary>
internal sealed class AIORewardDisplay : VantorUI, ISingleton<AIORewardDisplay>
{
    private const double SettlingTime = 1, ShortestOpening = 1.2, LongestOpening = 5, TimeToCount = 1.3;

    internal required AIORewardOpenGiftPage _giftToOpenPage;
    internal required AIORewardGiftPage _rewardDisplayPage;

    /// <summary>The current background of the story, shown behind the gift.</summary>
    internal required Picture _place;
    internal TweenUICanvasGroupAlpha? _titleTweenUI;
    internal MotionPlayer? _animationComp;
    internal MotionClip? _openingGiftAnimationStart;
    internal MotionClip? _openingGiftAnimationLoop;
    internal MotionClip? _openingGiftAnimationEnd;
    internal MotionClip? _closeRewardAnimationStart;
    internal MotionClip? _closeRewardAnimationEnd;
    internal SoundSource? _audioSource;
    internal SoundClip? _step0Clip;
    internal SoundClip? _step1Clip;
    internal SoundClip? _step2Clip;
    internal SoundClip? _step3Clip;
    private Step _step = Step.Settling;

    /// <summary>
    /// The steps are passed in this order. Each handler accepts only the step before its own, so a
    /// tap while the gift settles or a second acceptance has no effect.
    /// </summary>
    private enum Step { Settling, Closed, Open, Chosen }

    public static AIORewardDisplay? Instance => Services.Find<AIORewardDisplay>();

    /// <summary>Shows the gift, and ends when the reader has taken it.</summary>
    /// <param name="displayAdBonusButton">Whether to offer an ad that doubles the rewards.</param>
    /// <returns>Whether the rewards were doubled.</returns>
    public static async Coroutine<bool> DisplayInGameRewardsAndWaitForClosing(List<Reward> rewardsList, bool displayAdBonusButton)
    {
        if (Instance is not { } display)
        {
            Log.Error("No display reward instance", $"in {SceneService.GetCurrentSceneType()}", source: "RewardDisplayManager");
            return false;
        }
        ((VantorUI)display).Show();
        return await display.SetupRewards(rewardsList, displayAdBonusButton);
    }

    /// <summary>Shows the reward that is contained in a server answer.</summary>
    public static Coroutine<bool> DisplayInGameRewardsAndWaitForClosing(Json reward) =>
        DisplayInGameRewardsAndWaitForClosing(CurrencyManager.DeserializeRewardsFromJSON(reward), reward["ad"].Int == 1);

    /// <summary>
    /// This entry can't be awaited, so the result goes to the callback. Missing parameters count as
    /// an empty list, no ad and no callback.
    /// </summary>
    public override void Show(UIParameters? parameters)
    {
        base.Show(parameters);
        StartRoutine(DisplayAndTell(
            parameters?.GetData<List<Reward>>("rewardsList") ?? [], parameters?.GetData<bool>("ads") ?? false, parameters?.GetData<Action<bool>>("callback")));
    }

    public override void Show()
    {
        _titleTweenUI?.PlayForward();
        _place.Sprite = Services.Find<BackgroundsController>()?.Place?.Blurred;
        // Without a blurred background the picture is made transparent, so no plain tinted area
        // shows in its place.
        _place.Color = _place.Sprite == null ? Color.Clear : Theme.Palette.Evening;
        base.Show();
    }

    /// <summary>Call when the closed gift is tapped.</summary>
    public void UI_GiftPageContinue()
    {
        if (_step == Step.Closed)
            _step = Step.Open;
    }

    /// <summary>Call when the reader accepts the rewards.</summary>
    public void UI_UserHasChosen()
    {
        if (_step == Step.Open)
            _step = Step.Chosen;
    }

    /// <summary>
    /// Draws random rewards until there is at least one. The upper bounds are exclusive, so "diam"
    /// gives 1 to 24 and "nrg" 1000 to 4999. They take the same path as other rewards, including
    /// Credit.
    /// </summary>
    public void DebugDisplayReward()
    {
        var rewards = new List<Reward>();
        while (rewards.Count == 0)
        {
            foreach (var (key, least, most) in new[] { ("diam", 1, 25), ("nrg", 1000, 5000) })
            {
                var reward = new Reward();
                if (Random.Shared.Next(2) == 0 && reward.DeserializeFromJSONNode(new Json { [key] = Random.Shared.Next(least, most) }))
                    rewards.Add(reward);
            }
        }
        VantorRoutineHost.Start(DisplayAndTell(
            rewards, Random.Shared.Next(2) == 0, static isDoubled => PlatformLog.Info(nameof(AIORewardDisplay), $"Callback has sent : {isDoubled}")));
    }

    public void DebugOpenGiftAnimationSequence() => StartRoutine(OpenGiftAnimationSequenceRoutine());

    private static async Coroutine DisplayAndTell(List<Reward> rewardsList, bool displayAdBonusButton, Action<bool>? callback)
    {
        bool isDoubled = await DisplayInGameRewardsAndWaitForClosing(rewardsList, displayAdBonusButton);
        callback?.Invoke(isDoubled);
    }

    private async Coroutine<bool> SetupRewards(List<Reward> rewardsList, bool displayAdBonusButton)
    {
        _step = Step.Settling;
        // Done before the gift is shown, so the picture can load while the gift settles and waits
        // for its tap.
        _rewardDisplayPage.SetupRewards(rewardsList, displayAdBonusButton, applyAdsMultiplier: false);
        _giftToOpenPage.AskForTap(false);
        _giftToOpenPage.Show();
        Play(_step0Clip);
        await Wait.Seconds(SettlingTime);
        _step = Step.Closed;
        _giftToOpenPage.AskForTap(true);
        await Wait.Until(() => _step != Step.Closed);

        _giftToOpenPage.AskForTap(false);
        Play(_step1Clip);
        await OpenGiftAnimationSequenceRoutine();
        Play(_step2Clip);
        _rewardDisplayPage.Show();
        // Both pages overlap for a moment, so the gift is not gone before its content appears.
        await Wait.Seconds(0.1);
        _giftToOpenPage.Hide();
        await Wait.Until(() => _step == Step.Chosen);

        _rewardDisplayPage.StopAnimation();
        _rewardDisplayPage._boutonsGroup?.Active = false;    // no button may be pressed while the rewards are credited
        Play(_step3Clip);
        // Read once, after the choice, so that the crediting and the returned value agree.
        bool isDoubled = _rewardDisplayPage.AdHasBeenWatched;
        NavigationService.Instance.IsBackEnable = false;     // otherwise the reader could leave before the rewards are credited
        try
        {
            await CloseRewardAnimationSequenceRoutine(rewardsList, isDoubled);
        }
        finally
        {
            NavigationService.Instance.IsBackEnable = true;
        }
        _giftToOpenPage.Hide();
        _rewardDisplayPage.Hide();
        Hide();
        return isDoubled;
    }

    /// <summary>
    /// Without a player it returns at once, and the content is shown without waiting for its
    /// picture.
    /// </summary>
    private async Coroutine OpenGiftAnimationSequenceRoutine()
    {
        if (_animationComp is not { } player)
            return;
        Play(player, _openingGiftAnimationStart);
        await Wait.Until(() => !player.IsPlaying);
        Play(player, _openingGiftAnimationLoop);
        double start = Host.Current.Time;
        // The limit is chosen anew at each check. A picture ready after 0.5 seconds ends the loop
        // at 1.2, one ready after 3 seconds ends it then, and one that never loads holds it until
        // 5.
        await Wait.Until(() => Host.Current.Time - start >= (_rewardDisplayPage.IsReady ? ShortestOpening : LongestOpening));
        Play(player, _openingGiftAnimationEnd);
        await Wait.Seconds(0.2);
    }

    /// <summary>
    /// Credits once on either path. With a player, crediting waits until the picture has reached
    /// the currency counter, and the pause after it leaves the counter time to count up before the
    /// last clip.
    /// </summary>
    private async Coroutine CloseRewardAnimationSequenceRoutine(List<Reward> rewardsList, bool userHasWatchedAd)
    {
        if (_animationComp is not { } player)
        {
            Credit(rewardsList, userHasWatchedAd);
            return;
        }
        Play(player, _closeRewardAnimationStart);
        await _rewardDisplayPage.RiseToCounter();
        Credit(rewardsList, userHasWatchedAd);
        await Wait.Seconds(TimeToCount);
        Play(player, _closeRewardAnimationEnd);
        await Wait.Until(() => !player.IsPlaying);
    }

    /// <summary>
    /// The list still holds the single amounts, because the gift page doubles only the text of its
    /// labels. The flag therefore has to go along with it to both calls.
    /// </summary>
    private static void Credit(List<Reward> rewardsList, bool isDoubled)
    {
        RewardsManager.ConsumeRewards(rewardsList, isDoubled);
        TrackingSpooler.Instance.TrackRewards("Progress", "chapter_end", TrackingSpooler.GetProgressDetails(), rewardsList, isDoubled);
    }

    private static void Play(MotionPlayer player, MotionClip? clip)
    {
        player.Stop();
        player.Clip = clip;
        player.Play();
    }

    /// <summary>
    /// A missing clip or sound source only means silence; the sequence goes on.
    /// </summary>
    private void Play(SoundClip? clip)
    {
        if (clip != null)
            _audioSource?.PlayOneShot(clip);
    }
}
