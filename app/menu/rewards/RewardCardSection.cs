using Corvelle.Engine;
using static Corvelle.DailyAdsBonusController;

namespace Corvelle;

/// <summary>A picture with a prize on it: it can be taken now, or one sees when the next one comes.</summary>
internal abstract class RewardCardSection : AIOAbstractSection
{
    private const float GreyedAlpha = 0.7f, LoaderSize = 44;

    internal readonly Label _headerLabel = new() { Style = Look.Note with { Wrap = false } };
    internal readonly Label _currentRewardLabel = new();
    internal readonly Label _claimOffCountdownLabel = new();
    internal readonly Picture _sectionThumbnail = new();
    internal readonly SceneObject _checkImage = Look.Image(IconName.Done, 56, Look.Saltlight.Accent);
    internal readonly MotionPlayer _claimAnimation = new() { Clip = new("taken", 0.9f) { Alpha = { { 0.15f, 0.7f }, { 0.9f, 0 } } } };
    internal readonly SceneObject _buttonClaimOff;
    internal readonly SceneObject _loader;

    /// <summary>Set where the card is built.</summary>
    internal SceneObject _buttonClaimOn = null!;

    private readonly CanvasGroup _picture = new();
    private readonly CastLight _light = new() { Color = Color.Clear };

    protected RewardCardSection()
    {
        _buttonClaimOff = Look.Button("Wait", null, icon: IconName.Timer, words: _claimOffCountdownLabel);
        _buttonClaimOff.Get<Button>()!.Interactable = false;
        _loader = new("Loader") { Components = { new LayoutGroup { Alignment = new(0.5f) } }, Children = { Spinner() } };
        _loader.Sized(height: Look.ButtonHeight);
    }

    /// <summary>Until the next prize.</summary>
    protected abstract string Countdown { get; }

    protected abstract NotificationsHandler News { get; }

    public override void Show()
    {
        UpdateUI();
        base.Show();
    }

    public override void OnEnterViewport()
    {
        base.OnEnterViewport();
        News.ClearNotifications(notifyListeners: true);
        UpdateUI();                              // out of view nothing was drawn anew
        StartRoutine(nameof(CountDown), CountDown());
    }

    public override void OnExitViewport()
    {
        base.OnExitViewport();
        StopRoutine(nameof(CountDown));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
        _sectionThumbnail.Expect(show => Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("reward_image", PictureName), show), sprite =>
        {
            if (sprite == null)
                return;
            _sectionThumbnail.DisplayAsyncSprite(sprite, null, 1, Look.ArriveTime);
            PictureLight.Find(sprite, color => _light.Color = color.WithAlpha(CastLight.AtRest));
            LightRoom(sprite);
        });
    }

    protected abstract string PictureName { get; }

    protected override void OnLocalizeEventHandler() => UpdateUI();

    protected virtual void ShowCountdown() => _claimOffCountdownLabel.Text = Countdown;

    /// <param name="title">What can be taken; the same words stand on each card that waits.</param>
    protected void UpdateCard(Availability availability, string title, Reward? reward)
    {
        bool canClaim = availability == Availability.User_Can_Claim;
        _buttonClaimOn.Active = canClaim;
        _buttonClaimOff.Active = _checkImage.Active = availability == Availability.User_Can_Not_Claim;
        _loader.Active = availability == Availability.Not_Available;
        Material.Apply(canClaim ? null : GetDisabledMaterial(), _sectionThumbnail);
        _picture.Alpha = canClaim ? 1 : GreyedAlpha;
        _headerLabel.Color = canClaim ? Look.Saltlight.Accent : Look.Soft;
        string sign = $"<sprite index=0 color={_headerLabel.Color.ToHex(true)}>";
        _headerLabel.Text = $"{sign} {(canClaim ? title : i18n.GetInstance().getTranslation("DAILYLOGINBONUS_NEXT_CLAIM_TITLE"))} {sign}";
        _currentRewardLabel.Text = reward?.DisplayTextLight ?? "";
        _currentRewardLabel.Color = canClaim ? Look.Ink : Look.Soft;
        ShowCountdown();
    }

    /// <summary>The reward was taken.</summary>
    protected void Celebrate()
    {
        _claimAnimation.Play();
        PlaySoundOneShot(InterfaceSounds.Success);
    }

    /// <param name="words">Filled with the card's words and placed by the section.</param>
    /// <param name="from">Where the words are.</param>
    protected SceneObject BuildCard(SceneObject words, FillSide from, float side)
    {
        var art = Look.Awaited(_sectionThumbnail, 96);
        art.Components.Add(_picture);
        _sectionThumbnail.Owner.Components.Add(new CropToFit(_sectionThumbnail) { Side = side });
        var shine = new SceneObject("Shine") { Components = { new Picture { Sprite = SoftShapes.Glow, IsLight = true, Color = Look.Saltlight.Accent.WithAlpha(0), CatchesPointer = false }, _claimAnimation } }.Filling();
        var inside = new SceneObject("Inside")
        {
            Components = { new Mask { Corner = Look.CardCorner } },
            Children =
            {
                new SceneObject("Paper") { Components = { new Picture { Color = Look.Saltlight.Night, CatchesPointer = false } } }.Filling(),
                art, new SceneObject("Shade") { Components = { new Shade { From = from, Deepest = 0.96f } } }.Filling(), shine,
            },
        }.Filling();
        return new SceneObject("Card") { Components = { _light }, Children = { inside, words } };
    }

    /// <summary>The number, and the sign that it was taken.</summary>
    protected SceneObject Number(float size)
    {
        _currentRewardLabel.Style = Look.StoryName with { Size = size, MaxSize = size, LineSpacing = 0.9f * size, MaxLines = 1, Wrap = false };
        return Look.Row("Reward", Look.Between, Look.Words(_currentRewardLabel, "Number"), _checkImage);
    }

    private static SceneObject Spinner() =>
        new SceneObject("Light") { Components = { new Picture { Sprite = Shapes.Ring, CatchesPointer = false }, new TweenUIRotate { _speed = -0.8f } } }.Sized(LoaderSize, LoaderSize);

    private async Steps CountDown()
    {
        while (true)
        {
            ShowCountdown();
            await Wait.Seconds(1);
        }
    }
}
