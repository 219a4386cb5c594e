using Corvelle.Engine;
using static Corvelle.DailyAdsBonusController;

namespace Corvelle;

/// <summary>Base of the cards with a recurring reward: it can be claimed, or the card shows the time until the next one.</summary>
internal abstract class RewardCardSection : AIOAbstractSection
{
    private const float GreyedDark = 0.3f, LoaderSize = 44;

    internal readonly Label _headerLabel = new() { Style = Theme.Note with { Wrap = false } };
    internal readonly Label _currentRewardLabel = new();
    internal readonly Label _claimOffCountdownLabel = new();
    internal readonly Picture _sectionThumbnail = new();
    internal readonly MotionPlayer _claimAnimation = new() { Clip = new("taken", 0.9f) { Alpha = { { 0.15f, 0.7f }, { 0.9f, 0 } } } };
    internal readonly SceneObject _buttonClaimOff;
    internal readonly SceneObject _loader;

    /// <summary>Set by the subclass.</summary>
    internal SceneObject _buttonClaimOn = null!;

    private readonly Picture _dark = new() { CatchesPointer = false };
    private readonly CardGlow _light = new() { Color = Color.Clear };
    private bool _isInView;

    protected RewardCardSection()
    {
        _buttonClaimOff = Theme.Button("Wait", null, icon: IconName.Timer, words: _claimOffCountdownLabel);
        _buttonClaimOff.Get<Button>()!.Interactable = false;
        _loader = new("Loader") { Components = { new LayoutGroup { Alignment = new(0.5f) } }, Children = { Spinner() } };
        _loader.Sized(height: Theme.ButtonHeight);
    }

    /// <summary>The time until the next reward.</summary>
    protected abstract string Countdown { get; }

    protected abstract NotificationsHandler News { get; }

    protected abstract string PictureName { get; }

    public override void Show()
    {
        UpdateUI();
        base.Show();
    }

    public override void OnEnterViewport()
    {
        base.OnEnterViewport();
        if (_isInView)
            return;                              // this is called repeatedly while the page is scrolled
        _isInView = true;
        UpdateUI();                              // the card isn't updated while it is out of view
        StartRoutine(nameof(CountDown), CountDown());
    }

    public override void OnExitViewport()
    {
        base.OnExitViewport();
        _isInView = false;
        StopRoutine(nameof(CountDown));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _sectionThumbnail.Expect(show => Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("reward_image", PictureName), show), sprite =>
        {
            if (sprite == null)
                return;
            _sectionThumbnail.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
            PictureLight.Find(sprite, color => _light.Color = color.WithAlpha(CardGlow.AtRest));
            AIOAbstractPage.LightRoom(this, sprite);
        });
    }

    protected override void OnLocalizeEventHandler() => UpdateUI();

    protected virtual void ShowCountdown() => _claimOffCountdownLabel.Text = Countdown;

    /// <param name="title">Shown while the reward can be claimed. Otherwise all cards have the same title.</param>
    protected void UpdateCard(Availability availability, string title, Reward? reward)
    {
        if (_isInView && News.GetNotificationsCount() > 0)
            News.ClearNotifications(notifyListeners: true);      // the reader sees the reward now
        bool canClaim = availability == Availability.User_Can_Claim;
        _buttonClaimOn.Active = canClaim;
        _buttonClaimOff.Active = availability == Availability.User_Can_Not_Claim;
        _loader.Active = availability == Availability.Not_Available;
        Material.Apply(canClaim ? null : GetDisabledMaterial(), _sectionThumbnail);
        _dark.Color = Theme.Saltlight.Background.WithAlpha(canClaim ? 0 : GreyedDark);
        _headerLabel.Color = canClaim ? Theme.Saltlight.Accent : Theme.SecondaryTextColor;
        string sign = $"<size=80%><sprite index=0 color={_headerLabel.Color.ToHex(true)}></size>";
        _headerLabel.Text = $"{sign}  {(canClaim ? title : i18n.Translate("DAILYLOGINBONUS_NEXT_CLAIM_TITLE"))}  {sign}";
        // The number is large, so the icon is scaled down.
        _currentRewardLabel.Text = reward?.DisplayTextLight.Replace("<sprite", "<size=75%><voffset=0.12em><sprite") ?? "";
        _currentRewardLabel.Color = canClaim ? Theme.Ink : Theme.SecondaryTextColor;
        ShowCountdown();
    }

    /// <summary>Shows a reward that has already been credited.</summary>
    protected void TellWon(Reward reward)
    {
        _claimAnimation.Play();
        PlaySoundOneShot(InterfaceSounds.Success);
        UI_Alert.StaticDisplay(null, reward.DisplayTextWon);
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.POPUP_ENERGY_DISPLAY,
            new() { ["abtest"] = SavesManager.Instance.GetCurrentActiveProfileABGroup() },
            trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true);
    }

    /// <param name="words">The texts and buttons of the card, created and positioned by the subclass.</param>
    /// <param name="from">The side of the card on which the text is.</param>
    /// <param name="kept">The part of the picture that is kept when it is cropped: 1 is the right, or the top.</param>
    protected SceneObject BuildCard(SceneObject words, FillSide from, (float Side, float Height) kept)
    {
        var art = Theme.PictureWithPlaceholder(_sectionThumbnail, 96);
        _sectionThumbnail.Owner.Components.Add(new CropToFit(_sectionThumbnail) { Side = kept.Side, Height = kept.Height });
        var shine = new SceneObject("Shine")
        {
            Components =
            {
                new Picture { Sprite = SoftShapes.Glow, IsAdditive = true, Color = Theme.Saltlight.Accent.WithAlpha(0), CatchesPointer = false },
                _claimAnimation,
            },
        }.Filling();
        var inside = new SceneObject("Inside")
        {
            Components = { new Mask { Corner = Theme.CardCorner } },
            Children =
            {
                new SceneObject("Paper") { Components = { new Picture { Color = Theme.Saltlight.Background, CatchesPointer = false } } }.Filling(),
                art,
                new SceneObject("Dark") { Components = { _dark } }.Filling(),
                new SceneObject("Shade") { Components = { new Shade { From = from, Deepest = 0.96f } } }.Filling(),
                shine,
            },
        }.Filling();
        return new SceneObject("Card") { Components = { _light }, Children = { inside, words } };
    }

    /// <summary>Creates the label with the reward that can be claimed, or with the next one.</summary>
    protected SceneObject Number(float size)
    {
        _currentRewardLabel.Style = Theme.StoryName with { Size = size, MaxSize = size, LineSpacing = 0.9f * size, MaxLines = 1, Wrap = false };
        return Theme.Text(_currentRewardLabel, "Number");
    }

    private static SceneObject Spinner() =>
        new SceneObject("Light") { Components = { new Picture { Sprite = Shapes.Ring, CatchesPointer = false }, new TweenUIRotate { _speed = -0.8f } } }
            .Sized(LoaderSize, LoaderSize);

    private async Coroutine CountDown()
    {
        while (true)
        {
            ShowCountdown();
            await Wait.Seconds(1);
        }
    }
}
