using Corvelle.Engine;

namespace Corvelle;

/// <summary>The door to a secret scene: what it is, whether the reader's choices have opened it, and then the choice to go through, to pay or to pass by.</summary>
internal sealed class AIOUnlockSecretScene : VantorUI, IOnly<AIOUnlockSecretScene>
{
    private const string Frame = nameof(AIOUnlockSecretScene);

    internal required VantorUI _introPage;
    internal required AIOUnlockSecretSceneSelectionPage _selectionPage;
    internal required SceneObject _FXObject;
    internal required SceneObject _sunrays;
    internal Label? _titleLabel;
    internal Label? _subtitleLabel;
    internal Label? _messageLabel;
    internal required Picture _backgroundGlow;
    internal Icon? _iconResult;
    internal required MotionPlayer _animationComp;
    internal MotionClip? _step0Clip;
    internal MotionClip? _step1Clip;
    internal SoundSource? _audioSource;
    internal SoundClip? _step0AudioClip;
    internal SoundClip? _step1SuccessAudioClip;
    internal SoundClip? _step1FailAudioClip;
    private int _stepToGo;
    private Step _step = Step.Idle;

    private enum Step { Idle = -1, Introduction, Tapped, Verdict, TappedAgain, Selection }

    public static AIOUnlockSecretScene? Instance => Services.Find<AIOUnlockSecretScene>();

    public bool IsConditionChecked { get; private set; }

    public bool IsPurchased { get; private set; }

    /// <summary>The door is open.</summary>
    public bool IsSuccess => IsConditionChecked || IsPurchased;

    public void SetParameters(UIParameters parameters)
    {
        IsPurchased = parameters.GetData<bool>("isPurchased");
        IsConditionChecked = parameters.GetData<bool>("conditionChecked");
        _stepToGo = parameters.GetData<int>("step");
        _uiParameters = parameters;
    }

    public override void Show(UIParameters? parameters)
    {
        if (parameters != null)
            SetParameters(parameters);
        Show();
    }

    public override void Show()
    {
        NavigationService.Instance.SelectFrame(Frame, hidePrevious: true);
        base.Show();
        TrackingSpooler.Instance.TrackNavigationEvent("InGame", "Secret Scene Selector", Progression.Instance.CurrentGame?.MachineName, null);
        VantorRoutineHost.Start(PlaySequenceRoutine());
    }

    public override void Hide()
    {
        NavigationService.Instance.RemoveFrame(Frame);
        NavigationService.Instance.SelectFrame(NavigationFrame.Screens, hidePrevious: false);
        _step = Step.Idle;
        base.Hide();
        _introPage.Hide();
        _selectionPage.Hide();
    }

    public void UI_UserHasClickedToContinueSequence()
    {
        if (_step is Step.Introduction or Step.Verdict)
            _step++;
    }

    public void UI_PlaySecretScene()
    {
        Hide();
        HistoireGoogleFU.GetInstance()?.ClickOnSecretScene(_stepToGo);
    }

    public void UI_TryToPay()
    {
        if (ShopModel.Instance.SecretSceneDefaultShopItem is not { } item)
        {
            LogManager.Instance.Log(nameof(AIOUnlockSecretScene), LogLevel.ERROR, "UI_TryToPay: ", "shopItem for secrect scene is null.");
            return;
        }
        if (!CurrencyManager.Instance.HasCost(item.Cost))
            UINavigationHelper.OpenMiniShop(item.Cost.CostCurrencyType, _selectionPage);
        else if (Progression.Instance.CurrentBook is { } book)
            Bank.Instance.StartPurchase(book.IsAIOBook, item, 0, book.BookGame.ID, book.ID);
    }

    public void UI_Skip() => UI_Confirm.Instance?.Display(
        () =>
        {
            Hide();
            StartRoutine(WaitAndGoToNormalStory());
        },
        null, Translate("HISTOIRE_LONGUE_CONFIRM_NORMALE_EXPLI"));

    public void UI_ClickOnMoreInfos() => UI_Alert.StaticDisplay(null, Translate("SECRET_SCENE_MOREINFOS"));

    public void UIClick_NavigationGoBack() => NavigationService.Instance.GoBack();

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_step <= Step.Tapped)
            UpdateUIStep0();
        else if (_step < Step.Selection)
            UpdateUIStep2();
    }

    private static string Translate(string key) => i18n.GetInstance().getTranslation(key);

    /// <summary>A page that was hidden meanwhile has nothing more to tell.</summary>
    private async Steps WaitForTap(Step tapped)
    {
        await Wait.Until(() => _step == tapped || _step == Step.Idle || !Alive(this));
    }

    private async Steps PlaySequenceRoutine()
    {
        if (_step == Step.Idle)
        {
            Introduce();
            await WaitForTap(Step.Tapped);
            if (_step == Step.Idle || !Alive(this))
                return;
            Judge();
            await Wait.Seconds(1);
            if (_step == Step.Idle || !Alive(this))
                return;
            _step = Step.Verdict;
            UpdateUIStep2();
            await Wait.Until(() => !_animationComp.IsPlaying);
            await WaitForTap(Step.TappedAgain);
            if (_step == Step.Idle || !Alive(this))
                return;
            _animationComp.Stop();
        }
        NavigationService.Instance.CurrentFrame?.ClearAllHistory(keepfirst: true);
        NavigationService.Instance.AddHistory(this, UI_Skip);
        _step = Step.Selection;
        _selectionPage.SetParameters(Parameters);
        _selectionPage.UpdateUI();
        _selectionPage.Show();
        _introPage.Hide();
    }

    private void Introduce()
    {
        _step = Step.Introduction;
        UpdateUIStep0();
        _FXObject.Active = _sunrays.Active = true;
        _introPage.Show();
        Play(_step0Clip, _step0AudioClip);
    }

    private void Judge()
    {
        _FXObject.Active = _sunrays.Active = IsSuccess;
        Material.Apply(IsSuccess ? null : GetDisabledMaterial(), _backgroundGlow);
        Play(_step1Clip, IsSuccess ? _step1SuccessAudioClip : _step1FailAudioClip);
    }

    private void Play(MotionClip? clip, SoundClip? sound)
    {
        _animationComp.Stop();
        _animationComp.Clip = clip;
        _animationComp.Play();
        if (sound != null)
            _audioSource?.PlayOneShot(sound);
    }

    private void UpdateUIStep0()
    {
        _iconResult?.Name = IconName.Key;
        if ((_uiParameters?.GetData<Chapter>("chapter") ?? Progression.Instance.CurrentChapter) is { } chapter)
            _titleLabel?.Text = chapter.DisplayName;
        _subtitleLabel?.Text = Translate("SECRET_SCENE");
        _messageLabel?.Text = Translate("AIO_SECRETSCENE_INTRO_MESSAGE");
    }

    private void UpdateUIStep2()
    {
        string result = IsSuccess ? "SUCCESS" : "FAIL";
        _iconResult?.Name = IsSuccess ? IconName.Unlock : IconName.Locked;
        _titleLabel?.Text = "";
        _subtitleLabel?.Text = Translate($"AIO_SECRETSCENE_RESULT_{result}_TITLE");
        _messageLabel?.Text = Translate($"AIO_SECRETSCENE_RESULT_{result}_SUBTITLE");
    }

    private static async Steps WaitAndGoToNormalStory()
    {
        await Wait.Seconds(0.5);
        HistoireGoogleFU.GetInstance()?.ClickOnPnjTexte();
    }
}
