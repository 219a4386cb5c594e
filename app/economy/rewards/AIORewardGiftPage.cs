using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The content of the opened gift.</summary>
internal sealed class AIORewardGiftPage : VantorUI
{
    private const float TimeToRise = 0.7f, SizeInCounter = 0.08f;

    /// <summary>The large picture.</summary>
    internal Picture? _globalRewardType;
    internal Label[] _rewards = [];
    internal SceneObject? _listRewardsGroup;
    internal SceneObject? _boutonsGroup;
    internal SceneObject? _watchAdButton;
    internal List<CurrencyWidget> _currencyWidgets = [];

    /// <summary>The message that the rewards were doubled.</summary>
    internal SceneObject? _doubleFeedbackObject;
    private List<Reward> _rewardsList = [];
    private bool _displayAdBonusButton;
    private bool _spriteLoaded;
    private Vector2 _home;
    private readonly InputDelay _inputDelay = new();

    /// <summary>Whether the rewards are doubled.</summary>
    public bool AdHasBeenWatched { get; private set; }

    /// <summary>Whether the picture is loaded.</summary>
    public bool IsReady => _globalRewardType?.Sprite != null;

    public void SetupRewards(List<Reward> rewardsList, bool displayAdBonusButton, bool applyAdsMultiplier)
    {
        _rewardsList = rewardsList;
        _displayAdBonusButton = displayAdBonusButton;
        AdHasBeenWatched = applyAdsMultiplier;
        _spriteLoaded = false;
        _doubleFeedbackObject?.Active = false;
        UpdateUI();
    }

    public override void Show()
    {
        base.Show();
        _inputDelay.Begin();
    }

    public void Continue() => AIORewardDisplay.Instance?.UI_UserHasChosen();

    /// <summary>Call for a tap on the open gift. A tap right after it has opened is ignored, because it was meant for the closed one.</summary>
    public void TakeByTap()
    {
        if (_inputDelay.IsOver)
            Continue();
    }

    /// <summary>Shows a video that doubles the rewards. If no video is available, they are doubled without one.</summary>
    public void WatchAd()
    {
        var ads = AdsSetupController.Instance;
        const string Place = AdsSetupContent.SETUP_RV_INGAMEREWARD;
        if (ads.IsRVAvailableNowOrSoon(Place) && ads.SecUntilNextRV(Place) == 0 && ads.WatchRV(Place, TakeResult))
            return;
        UI_Alert.StaticDisplay(() =>
        {
            AdHasBeenWatched = true;
            AdWatched();
        }, i18n.Translate("AIO_REWARD_NOADS"));
    }

    public void AdWatched()
    {
        _doubleFeedbackObject?.Active = AdHasBeenWatched;
        UpdateRewardList();
        _watchAdButton?.Active = false;
    }

    /// <summary>Moves the picture of the reward up to the currency counter.</summary>
    public async Coroutine RiseToCounter()
    {
        if (_globalRewardType is not { Sprite: not null } picture || _currencyWidgets.Find(static entry => entry.widget.IsShown).widget is not { } counter)
            return;
        var (from, to) = (picture.Rect.WorldCenter, counter.ScreenRect.WorldCenter);
        bool isThere = false;
        Glide.Play(this, "rise", TimeToRise, time =>
        {
            picture.Rect.Scale = new(float.Lerp(1, SizeInCounter, time));
            picture.Rect.WorldPosition += Vector2.Lerp(from, to, time) - picture.Rect.WorldCenter;
            picture.Color = Color.White.WithAlpha(Math.Min(1, 4 * (1 - time)));
            isThere = time == 1;
        });
        await Wait.Until(() => isThere);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _home = _globalRewardType?.Rect.AnchoredPosition ?? default;
    }

    protected override void OnLocalizeEventHandler()
    {
        foreach (var (reward, label) in _rewardsList.Zip(_rewards))
        {
            label.Text = reward.TextFor((int)reward.Amount * (AdHasBeenWatched ? 2 : 1));
            label.Owner.Active = true;
        }
    }

    /// <summary>Handles the result of an ad. Not called if the reader closes the ad early: the rewards stay as they are then, and she can try again.</summary>
    private void TakeResult(bool isWatched)
    {
        AdHasBeenWatched |= isWatched;
        AdWatched();
    }

    private void UpdateUI()
    {
        foreach (var (currency, widget) in _currencyWidgets)
        {
            if (_rewardsList.Exists(reward => reward.CurrencyType == currency && reward.Amount != 0))
                widget.Show();
            else
                widget.Hide();
        }
        if (_globalRewardType is { } picture)
        {
            picture.Enabled = false;
            picture.Sprite = null;
            picture.Color = Color.White.WithAlpha(0);
            (picture.Rect.Scale, picture.Rect.AnchoredPosition) = (Vector2.One, _home);
        }
        UpdateRewardList();
        _watchAdButton?.Active = _displayAdBonusButton && !AdHasBeenWatched;
        _listRewardsGroup?.Active = true;
        _boutonsGroup?.Active = true;
    }

    private void UpdateRewardList()
    {
        if (_rewardsList.Count > _rewards.Length)
            Log.Error("Too much rewards to display !", $"{_rewardsList.Count} to display but only {_rewards.Length} slots");
        foreach (var reward in _rewardsList.Take(_rewards.Length))
        {
            string currency = $"{reward.CurrencyType}".ToLowerInvariant();
            if (!_spriteLoaded && AssetsFilesService.Instance.GetAssetFilePathFormat("reward_image", currency) is { } path)
                Artwork.Load(path, ShowPicture);
        }
        foreach (var label in _rewards.Skip(_rewardsList.Count))
            label.Owner.Active = false;
        OnLocalizeEventHandler();
    }

    private void ShowPicture(Sprite? sprite)
    {
        if (sprite == null || _globalRewardType is not { } picture)
            return;
        picture.Sprite = sprite;
        picture.Enabled = true;
        picture.Color = Color.White;
        _spriteLoaded = true;
    }

    /// <summary>The counter that shows the reader's balance of a currency.</summary>
    internal readonly record struct CurrencyWidget(Currencies.CurrencyTypeEnum currency, VantorUI widget);
}
