/*
 * Leads the reader through the door of a secret scene: introduction, verdict, then the selection
 * page. SetParameters stores the outcome and requests the pictures, and Show starts
 * PlaySequenceRoutine. The routine and the reader's taps work together through _step: the routine
 * waits for a value, and UI_UserHasClickedToContinueSequence advances to it. Once the selection
 * page is up, the UI methods handle paying, playing and skipping; the last two hide the page
 * before they hand over to HistoireGoogleFU.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The door to a secret scene. Shows whether the reader's choices have opened it; then she can play, buy or skip the scene.</summary>
internal sealed class AIOUnlockSecretScene : AIOAbstractPage, ISingleton<AIOUnlockSecretScene>
{
    private const string Frame = nameof(AIOUnlockSecretScene);

    internal required AIOUnlockSecretSceneIntroductionPage _introPage;
    internal required AIOUnlockSecretSceneSelectionPage _selectionPage;

    /// <summary>The open door, and the light that falls through it.</summary>
    internal required SceneObject _FXObject;
    internal required SceneObject _sunrays;
    internal required Picture _openDoor;
    internal required Picture _shutDoor;
    internal required CanvasGroup _words;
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
    /// <summary>
    /// Runs on VantorRoutineHost instead of the page's own StartRoutine, so Show and Hide stop it
    /// through this handle.
    /// </summary>
    private Routine? _sequence;
    private readonly InputDelay _inputDelay = new();

    /// <summary>
    /// The order matters. A tap adds one, from Introduction (0) to Tapped (1) or from Verdict (2)
    /// to TappedAgain (3), and OnLocalizeEventHandler compares with &lt; and &lt;=. A new member in
    /// between would break both.
    /// </summary>
    private enum Step { Idle = -1, Introduction, Tapped, Verdict, TappedAgain, Selection }

    public static AIOUnlockSecretScene? Instance => Services.Find<AIOUnlockSecretScene>();

    public bool IsConditionChecked { get; private set; }

    public bool IsPurchased { get; private set; }

    /// <summary>Whether the door is open.</summary>
    public bool IsSuccess => IsConditionChecked || IsPurchased;

    /// <summary>
    /// Can be called ahead of Show, which starts the loading of the pictures early. The custom hide
    /// action travels with the parameters into the navigation history, where it turns a step back
    /// into the question whether to skip.
    /// </summary>
    public void SetParameters(UIParameters parameters)
    {
        IsPurchased = parameters.GetData<bool>("isPurchased");
        IsConditionChecked = parameters.GetData<bool>("conditionChecked");
        _stepToGo = parameters.GetData<int>("step");
        _uiParameters = parameters;
        parameters.SetCustomHideAction(() => StartRoutine(nameof(SkipAfterBack), SkipAfterBack()));
        LoadPictures();
    }

    public override void Show(UIParameters? parameters)
    {
        // Null keeps what an earlier SetParameters stored.
        if (parameters != null)
            SetParameters(parameters);
        base.Show(Parameters);
    }

    public override void Show()
    {
        NavigationService.Instance.SelectFrame(Frame, hidePrevious: true);
        base.Show();
        TrackingSpooler.Instance.TrackNavigationEvent("InGame", "Secret Scene Selector", Progression.Instance.CurrentGame?.MachineName, null);
        // Two runs at once would wait for the same _step and both react to one tap, so the earlier
        // one is stopped first.
        VantorRoutineHost.Stop(_sequence);
        _sequence = VantorRoutineHost.Start(PlaySequenceRoutine());
    }

    /// <summary>
    /// The routine is stopped before _step is reset. Otherwise a run in its one-second pause would
    /// set Verdict on a hidden page. Idle makes the next Show begin with the introduction again.
    /// </summary>
    public override void Hide()
    {
        VantorRoutineHost.Stop(_sequence);
        NavigationService.Instance.LeaveFrame(Frame);
        _step = Step.Idle;
        base.Hide();
        _introPage.Hide();
        _selectionPage.Hide();
    }

    public void UI_UserHasClickedToContinueSequence()
    {
        // Taps in other steps are ignored, so a quick double tap on the introduction can't also
        // skip the verdict.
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
        // The delay begins when the selection page appears, so the tap that ended the verdict
        // can't start a payment as well.
        if (!_inputDelay.IsOver)
            return;
        if (ShopModel.Instance.SecretSceneDefaultShopItem is not { } item)
        {
            Log.Error("UI_TryToPay: ", "shopItem for secrect scene is null.");
            return;
        }
        // The stock is checked first: too little currency leads to the mini shop, and a purchase
        // starts only when the cost is covered and a book is current.
        if (!CurrencyManager.Instance.HasCost(item.Cost))
            UINavigationHelper.OpenMiniShop(item.Cost.CostCurrencyType, _selectionPage);
        else if (Progression.Instance.CurrentBook is { } book)
            Bank.Instance.StartPurchase(book.IsAIOBook, item, 0, book.BookGame.ID, book.ID);
    }

    /// <summary>
    /// Hiding and passing by happen in the first callback, so nothing changes until the dialog
    /// calls it.
    /// </summary>
    public void UI_Skip() => UI_Confirm.Instance?.Display(
        () =>
        {
            Hide();
            HistoireGoogleFU.GetInstance()?.PassBy();
        },
        null, i18n.Translate("HISTOIRE_LONGUE_CONFIRM_NORMALE_EXPLI"));

    public void UI_ClickOnMoreInfos() => UI_Alert.StaticDisplay(null, i18n.Translate("SECRET_SCENE_MOREINFOS"));

    public void UIClick_NavigationGoBack() => NavigationService.Instance.GoBack();

    public void DebugShow(bool isPurchased, bool conditionChecked)
    {
        Log.Debug(nameof(DebugShow), $"isPurchased: {isPurchased}, conditionChecked: {conditionChecked}");
        Show(new()
        {
            ["isPurchased"] = isPurchased,
            ["conditionChecked"] = conditionChecked,
            ["step"] = -1,
            ["chapter"] = Progression.Instance.CurrentChapter ?? AnyChapter(),
        });
    }

    public void DebugOpenMiniShop()
    {
        if (ShopModel.Instance.SecretSceneDefaultShopItem is { } item)
            UINavigationHelper.OpenMiniShop(item.Cost.CostCurrencyType, _selectionPage);
    }

    protected override void OnLocalizeEventHandler()
    {
        // Idle to Tapped rewrite the introduction's texts, Verdict and TappedAgain those of the
        // result. In Selection nothing is done here, since the selection page has its own handler.
        if (_step <= Step.Tapped)
            UpdateUIStep0();
        else if (_step < Step.Selection)
            UpdateUIStep2();
    }

    private static Chapter? AnyChapter()
    {
        Chapter[] all = [.. (Progression.Instance.GetAllGames() ?? []).SelectMany(static game => game.Seasons).SelectMany(static season => season.Chapters)];
        return all.Length == 0 ? null : all[Random.Shared.Next(all.Length)];
    }

    /// <summary>Loads the pictures of the universe's door. Called in advance, while the reader is still at the line before the door.</summary>
    private void LoadPictures()
    {
        // SetParameters may run several times for one door. A sprite on the shut door means that
        // the pictures have been loaded, so they aren't requested again.
        if (_shutDoor.Sprite != null)
            return;
        string universe = Progression.Instance.CurrentUniverse?.MachineName ?? "saltlight";
        void Load(string name, Action<Sprite?> show) => Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("universe_door", universe, name), show);
        _shutDoor.Expect(show => Load("door_shut", show));
        _openDoor.Expect(show => Load("door_open", show));
        // The two sills are just stored here; the selection page picks one of them in
        // UpdateUIBackground.
        Load("sill_shut", sprite => _selectionPage._headerFail = sprite);
        Load("sill_open", sprite => _selectionPage._headerSuccess = sprite);
    }

    /// <summary>Runs when the navigation would hide the page. If that was caused by the back key, asks whether to skip the scene.</summary>
    private async Coroutine SkipAfterBack()
    {
        // Waits a frame so that the navigation can finish; after that the current frame tells
        // whether this page is still the one in front.
        await Wait.Frame;
        if (NavigationService.Instance.CurrentFrame?.Name == Frame)     // otherwise another page has opened over this one
            UI_Skip();
    }

    private async Coroutine PlaySequenceRoutine()
    {
        // Hide alone resets _step to Idle. If Show is called again without it, a run that had
        // reached Selection goes straight to the code below and refreshes the selection page with
        // the new parameters.
        if (_step == Step.Idle)
        {
            Introduce();
            await Wait.Until(() => _step == Step.Tapped);
            ShowResult();
            // During this second _step is still Tapped. The old words fade out meanwhile, and the
            // new ones are set before they fade in.
            await Wait.Seconds(1);
            _step = Step.Verdict;
            UpdateUIStep2();
            FadeWords(1);
            // The step is already Verdict here, so a tap during the clip counts: the clip still
            // plays to its end, and the next wait is then over at once.
            await Wait.Until(() => !_animationComp.IsPlaying);
            await Wait.Until(() => _step == Step.TappedAgain);
            _animationComp.Stop();
        }
        NavigationService.Instance.CurrentFrame?.ClearAllHistory(keepfirst: true);
        // Added after the clearing, so that the entry survives it. Its parameters carry the hide
        // action that offers to skip.
        NavigationService.Instance.AddHistory(this, Parameters);
        _step = Step.Selection;
        // Has to come before UpdateUI, which reads the _isSuccess that is set here.
        _selectionPage.SetParameters(Parameters);
        _selectionPage.UpdateUI();
        _selectionPage.Show();
        _inputDelay.Begin();
        _introPage.Hide();
    }

    /// <summary>
    /// The light and the colours are on whatever the outcome, so the introduction doesn't give it
    /// away. The alpha is set directly, in case a fade was cut short earlier.
    /// </summary>
    private void Introduce()
    {
        _step = Step.Introduction;
        UpdateUIStep0();
        _words.Alpha = 1;
        _FXObject.Active = _sunrays.Active = true;
        ShowLight(isLit: true);
        _introPage.Show();
        Play(_step0Clip, _step0AudioClip);
    }

    private void ShowResult()
    {
        _FXObject.Active = _sunrays.Active = IsSuccess;
        ShowLight(IsSuccess);
        FadeWords(0);
        Play(_step1Clip, IsSuccess ? _step1SuccessAudioClip : _step1FailAudioClip);
    }

    /// <summary>Shows the door and the icon with its glow in colour, or in grey if the door stays closed.</summary>
    private void ShowLight(bool isLit)
    {
        var material = isLit ? null : GetDisabledMaterial();
        _iconResult?.Color = isLit ? Theme.Palette.Accent : Theme.HintColor;
        Material.Apply(material, _backgroundGlow);
        Material.Apply(material, _shutDoor);
    }

    /// <summary>
    /// Starts from the present alpha, so a fade that begins in the middle of another doesn't jump.
    /// From 1 to 0, a time of 0.25 gives 0.75.
    /// </summary>
    private void FadeWords(float alpha)
    {
        float before = _words.Alpha;
        Glide.Play(this, "words", Theme.ArriveTime, time => _words.Alpha = float.Lerp(before, alpha, time));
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
        // The chapter in the parameters comes before the current one; DebugShow may pass a random
        // one. With neither, the title stays as it is.
        if ((_uiParameters?.GetData<Chapter>("chapter") ?? Progression.Instance.CurrentChapter) is { } chapter)
            _titleLabel?.Text = chapter.DisplayName;
        _subtitleLabel?.Text = i18n.Translate("SECRET_SCENE");
        _messageLabel?.Text = i18n.Translate("AIO_SECRETSCENE_INTRO_MESSAGE");
    }

    /// <summary>
    /// The outcome becomes part of the translation keys: a purchase with an unmet condition still
    /// gives "AIO_SECRETSCENE_RESULT_SUCCESS_TITLE". The title is emptied because the introduction
    /// left the chapter's name in it.
    /// </summary>
    private void UpdateUIStep2()
    {
        string result = IsSuccess ? "SUCCESS" : "FAIL";
        _iconResult?.Name = IsSuccess ? IconName.Unlock : IconName.Locked;
        _titleLabel?.Text = "";
        _subtitleLabel?.Text = i18n.Translate($"AIO_SECRETSCENE_RESULT_{result}_TITLE");
        _messageLabel?.Text = i18n.Translate($"AIO_SECRETSCENE_RESULT_{result}_SUBTITLE");
    }
}
