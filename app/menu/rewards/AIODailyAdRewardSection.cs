/*
 * Offers a video ad for a reward and keeps the card in line with DailyAdsBonusController. OnCreate
 * subscribes to the availability of videos, to changes of the daily gift, and to the get and claim
 * responses; each of them leads to UpdateUI. The section also listens to the latest response
 * object itself, and SetLastServerResponseReceived moves that subscription whenever a new response
 * arrives. UI_PlayVideo only starts the process, and the outcome comes back as a claim response,
 * which is announced or reported as an error.
 */
using Corvelle.Engine;
using static Corvelle.DailyAdsBonusController;

namespace Corvelle;

/// <summary>The card with the ad that can be watched for a reward every few hours.</summary>
internal sealed class AIODailyAdRewardSection : RewardCardSection
{
    private const float Width = 624, Height = 878;

    private DailyAdsBonusServerResponse? _lastServerResponse;

    /// <summary>
    /// The button has to exist before Build, which puts it in the column of buttons.
    /// </summary>
    private AIODailyAdRewardSection() => _buttonClaimOn = Theme.Button("WatchFilm", UI_PlayVideo, ButtonKind.Primary, IconName.Play)
        .Localized("AIO_ADREWARD_WATCH");

    protected override string Countdown => Bonus.LastResponse?.TimerCountdown.DisplayCountdown ?? "";

    protected override NotificationsHandler News => Bonus.NotificationsHandler;

    protected override string PictureName => "film";

    private static DailyAdsBonusController Bonus => RewardsManager.DailyAdsBonusController;

    public static SceneObject Template() => new AIODailyAdRewardSection().Build();

    public override void UpdateUI()
    {
        // A page has only one highlighted button. If there is a gift to take, it is the one of the gift.
        bool isGiftWaiting = RewardsManager.DailyLoginBonusController.IsAvailable || Config.GetInstance() is { FreeBuy: true };
        _buttonClaimOn.Get<ButtonFace>()!.Kind = isGiftWaiting ? ButtonKind.Plain : ButtonKind.Primary;
        // Until there is a response, the reward passed here is null.
        UpdateCard(Bonus.AvailabilityState, i18n.Translate("AIO_ADREWARD_HEADER_TITLE"), Bonus.LastResponse?.Reward);
    }

    public void UI_PlayVideo()
    {
        // Checked again on the press, because the state may have changed since the card was last
        // updated. In other states the press does nothing.
        if (Bonus.AvailabilityState == Availability.User_Can_Claim)
            Bonus.LaunchProcessToPlayRewardedVideo();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Each subscription is paired with its removal. The services are reached through static
        // members and can outlive the section, and would then go on calling a destroyed card.
        AdsService.Instance.RegisterOnRewardingVideoAvailable(OnRewardingVideoAvailabilityStatusChanged);
        WhenDestroyed(() => AdsService.Instance.UnregisterOnRewardingVideoAvailable(OnRewardingVideoAvailabilityStatusChanged));
        RewardsManager.DailyLoginBonusController.OnChangeEvent += UpdateUI;
        WhenDestroyed(() => RewardsManager.DailyLoginBonusController.OnChangeEvent -= UpdateUI);
        Bonus.OnGetResponseChanged += OnDailyAdsGetServerResponseChanged;
        WhenDestroyed(() => Bonus.OnGetResponseChanged -= OnDailyAdsGetServerResponseChanged);
        Bonus.OnClaimResponseChanged += OnDailyAdsClaimServerResponseChanged;
        WhenDestroyed(() => Bonus.OnClaimResponseChanged -= OnDailyAdsClaimServerResponseChanged);
        // A response may have arrived before the section was made, so it is taken over here.
        // Passing null on destruction removes the last handler without adding one.
        SetLastServerResponseReceived(Bonus.LastResponse);
        WhenDestroyed(() => SetLastServerResponseReceived(null));
    }

    protected override void OnCurrentActiveProfileChangeEventHandler() => UpdateUI();

    private void OnRewardingVideoAvailabilityStatusChanged(bool isReady) => UpdateUI();

    private void SetLastServerResponseReceived(DailyAdsBonusServerResponse? response)
    {
        // Leaves the old response before joining the new one, so at most one response calls
        // UpdateUI. Passing the same response again still leaves a single subscription.
        _lastServerResponse?.OnValuesChanged -= UpdateUI;
        _lastServerResponse = response;
        _lastServerResponse?.OnValuesChanged += UpdateUI;
    }

    private void OnDailyAdsGetServerResponseChanged(DailyAdsBonusServerResponse response)
    {
        // UpdateUI reads Bonus.LastResponse and not the argument, so the card shows the new values
        // only if the controller stores the response before it raises the event.
        UpdateUI();
        SetLastServerResponseReceived(response);
    }

    private void OnDailyAdsClaimServerResponseChanged(DailyAdsBonusServerResponse response)
    {
        // Success needs both a missing error message and a reward; a response with neither goes to
        // the error branch.
        if (response is { ErrorMessage: null, Reward: { } reward })
        {
            TrackingSpooler.Instance.TrackReward("ADS", "RV", "Rewards", $"{reward.CurrencyType}", (int)reward.Amount, "");
            TellWon(reward);
        }
        else
        {
            // A test build shows the server's own message, other builds the general text of
            // ServerKeeper.
            string text = ConfigSettings.Settings.testBuild
                ? $"Error when receiving the claim from server :\n {response.ErrorMessage}"
                : ServerKeeper.Explain();
            UI_Alert.StaticDisplay(null, text);
            Log.Error(text);
        }
        // Runs after a success and after an error, so the card and the subscription follow this
        // response in both cases.
        OnDailyAdsGetServerResponseChanged(response);
    }

    private SceneObject Build()
    {
        var buttons = Theme.Column("Buttons", 0, _buttonClaimOn, _buttonClaimOff, _loader).Arranged(padding: new(0, 0, Theme.CardGap, 0));
        var words = Theme.Column("Words", Theme.TinyGap, Theme.Text(_headerLabel, "Title"), Number(80), buttons)
            .Filling(Theme.GroupGap, Theme.GroupGap, Theme.GroupGap, Theme.GroupGap)
            .Arranged(alignment: new(0));
        return PageMargins.Section("DailyFilm", this, Width, BuildCard(words, FillSide.Bottom, kept: (0.5f, 0.8f)).Sized(height: Height));
    }
}
