/*
 * Offers two ways on, the normal story or a secret scene. Init must come before Show, because Show
 * derives the texts from what Init stored. The secret way opens the scene at once if IsOpen,
 * otherwise it starts a purchase; the normal way first asks through UI_Confirm and then passes the
 * scene by. Both ways share one time lock, which Show, a declined question and a failed purchase
 * release.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>In the single-story app, lets the reader choose between going on and a secret scene, which she has earned or can buy.</summary>
internal sealed class UI_SecretSceneSelector : VantorUI, ISingleton<UI_SecretSceneSelector>
{
    internal required Label _scoreResultLabel;
    internal Picture _imageNormalStory = null!;
    internal Picture _imageSecretStory = null!;

    /// <summary>"Open", with the price if the scene has to be bought.</summary>
    private readonly Label _secretStoryLabel = new();
    /// <summary>
    /// Handed to ClickOnSecretScene when the scene is opened. Like the two flags below, it changes
    /// only through Init.
    /// </summary>
    private int _secretStep;
    private bool _scoreConditionValue;
    private bool _isBought;

    /// <summary>
    /// Begun anew by each Show, so that choices are ignored at first even though Show also calls
    /// Unlock.
    /// </summary>
    private readonly InputDelay _inputDelay = new();

    /// <summary>Until this time choices are ignored, so that a double click doesn't buy or go on twice.</summary>
    private double _noChoiceBefore;

    public static UI_SecretSceneSelector? Instance => Services.Find<UI_SecretSceneSelector>();

    /// <summary>The secret scene was earned or bought.</summary>
    public bool IsOpen => _scoreConditionValue || _isBought;

    /// <summary>
    /// Both conditions must have passed. With the delay over, a Lock at time 50 sets the limit to
    /// 52: a click at 51 is ignored, one at exactly 52 counts.
    /// </summary>
    private bool IsLocked => !_inputDelay.IsOver || Host.Current.Time < _noChoiceBefore;

    public static SceneObject Template()
    {
        var selector = new UI_SecretSceneSelector
        {
            _displayInterfaceBackground = true,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
            _scoreResultLabel = new Label { Style = Theme.Question },
            _imageNormalStory = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false },
            _imageSecretStory = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false },
        };
        // Back doesn't simply hide the page, since the story needs a decision: it leads to the
        // same question as the normal way.
        selector.Parameters.SetCustomHideAction(() => selector.StartRoutine(nameof(PassByAfterBack), selector.PassByAfterBack()));
        static SceneObject Way(string name, Picture picture, SceneObject button)
        {
            var card = new SceneObject("Card")
            {
                Components = { new Mask { Corner = Theme.CardCorner } },
                Children = { new SceneObject("Picture") { Components = { picture } }.Filling() },
            };
            return Theme.Column(name, Theme.CardGap, card.Sized(height: 320), button).Sized(width: 570);
        }
        var normal = Way("Normal", selector._imageNormalStory, Theme.Button("NormalStory", selector.UI_GoToNormalStory).Localized("SECRETSCENE_SKIP"));
        var secret = Way("Secret", selector._imageSecretStory,
            Theme.Button("SecretStory", selector.UI_ClickOnSecretScene, ButtonKind.Primary, IconName.Key, selector._secretStoryLabel));
        var ways = Theme.Row("Ways", Theme.GroupGap, normal, secret).Arranged(alignment: new(0.5f));
        var panel = Popup.Panel(IconName.Key, Theme.Text(selector._scoreResultLabel), ways,
            Theme.Buttons(Theme.Button("MoreInfos", selector.UI_ClickOnMoreInfos, ButtonKind.Words).Localized("MORE_INFOS").Sized(width: 400)))
                .Sized(width: 1308);
        // Two ways of 570 take 1140 of the 1308 side by side, and the rest is left for the gap and
        // the edges. A tall screen uses the narrower TallLine, so the ways stand below each other
        // there.
        panel.Components.Add(new OrientationLayout(isTall =>
        {
            panel.Sized(width: isTall ? PageMargins.TallLine : 1308);
            ways.Arranged(flow: isTall ? Flow.Column : Flow.Row);
        }));
        return Popup.Stage(selector, panel, ZOrder.Popups);
    }

    /// <summary>
    /// Only stores the values. A page that is already shown keeps its old texts until
    /// OnLocalizeEventHandler runs again.
    /// </summary>
    public void Init(int etapeSecrete, bool influenceCondition, bool isBought) =>
        (_secretStep, _scoreConditionValue, _isBought) = (etapeSecrete, influenceCondition, isBought);

    public override void Show()
    {
        base.Show();
        var game = Progression.Instance.CurrentGame;
        TrackingSpooler.Instance.TrackNavigationEvent("InGame", "Secret Scene Selector", game?.MachineName, null);
        _inputDelay.Begin();
        // A lock from an earlier showing may still be running, for up to 2 seconds.
        Unlock();
        // The result and the price depend on the values from Init, so the texts are set at each
        // showing and not just when the language changes.
        OnLocalizeEventHandler();
        ShowNormalStory();
        if (game != null)
            _imageSecretStory.Expect(game.GetAsyncBackgroundHeaderSprite);
    }

    /// <summary>Also closes the question whether to go on without the scene: a payment may open the scene while the question is shown.</summary>
    public override void Hide()
    {
        // UI_Confirm is shared with other pages, so its question is answered only while this page
        // is open. That has to be checked before base.Hide closes the page.
        if (IsShown && UI_Confirm.Instance is { IsShown: true } question)
            question.No();
        base.Hide();
    }

    public void UI_ClickOnSecretScene()
    {
        if (LoadingManager.Instance.IsLoading() || IsLocked)
            return;
        // Locked before either way starts, so a second click can't start another purchase. The
        // lock ends by itself after 2 seconds, or earlier through OnPurchaseFail.
        Lock();
        if (IsOpen)
            GoToSecretScene();
        else
            OpenInApp();
    }

    public void GoToSecretScene()
    {
        Hide();
        HistoireGoogleFU.GetInstance()?.ClickOnSecretScene(_secretStep);
    }

    public void OnPurchaseFail() => Unlock();

    public void UI_GoToNormalStory()
    {
        if (IsLocked)
            return;
        Lock();
        // Declining runs Unlock, so the reader can choose again at once. Agreeing hides this page
        // before the story moves on.
        UI_Confirm.Instance?.Display(
            () =>
            {
                Hide();
                HistoireGoogleFU.GetInstance()?.PassBy();
            },
            Unlock, i18n.Translate("HISTOIRE_LONGUE_CONFIRM_NORMALE_EXPLI"));
    }

    public void UI_ClickOnMoreInfos() => UI_Alert.StaticDisplay(null, i18n.Translate("SECRET_SCENE_MOREINFOS"));

    protected override void OnLocalizeEventHandler()
    {
        _scoreResultLabel.Text = i18n.Translate(IsOpen ? "SECRET_SCENE_GOOD_SCORE" : "SECRET_SCENE_BAD_SCORE");
        // The price is shown only if the scene is neither earned nor bought and the shop has an
        // item for it. In all other cases the label is the plain invitation to the secret scene.
        _secretStoryLabel.Text = !IsOpen && ShopModel.Instance.SecretSceneDefaultShopItem is { Cost: var cost }
            ? i18n.Translate("SECRETSCENE_PAY").Replace("{price}", cost.GetPriceText())
            : i18n.Translate("HISTOIRE_LONGUE_GO_HISTOIRE_SECRETE");
    }

    private static void OpenInApp()
    {
        // Without a current book no purchase is started.
        if (Progression.Instance.CurrentBook is { } book)
            Bank.Instance.StartPurchase(book.IsAIOBook, ShopModel.Instance.SecretSceneDefaultShopItem, 0, book.BookGame.ID, book.ID);
    }

    /// <summary>The back key asks the same question as the button. The key has removed this page from the history, so the page is added again.</summary>
    private async Coroutine PassByAfterBack()
    {
        // Waiting a frame lets the handling of the back key finish before the page is put back. If
        // choices are locked, the page returns to the history but no question appears.
        await Wait.Frame;
        NavigationService.Instance.AddHistory(this, Parameters);
        UI_GoToNormalStory();
    }

    private void Lock() => _noChoiceBefore = Host.Current.Time + 2;

    private void Unlock() => _noChoiceBefore = 0;

    private void ShowNormalStory()
    {
        // The first background of the current screen that isn't the empty one. Null if there is no
        // story, no current row or no such background.
        string? name = HistoireGoogleFU.GetInstance()?.CurrentScreenDBRow?.GetBackgroundsParameters()
            .Select(static slot => slot.AssetName).FirstOrDefault(static name => name != SceneryParameters.Empty.name);
        // The picture was created transparent, so it needs a visible colour: black for "noir",
        // otherwise white.
        _imageNormalStory.Color = name == "noir" ? Color.Black : Color.White;
        _imageNormalStory.Expect(show =>
        {
            // Without a name nothing is loaded and show is never called.
            if (name != null)
                Artwork.Load($"bg/{name}", show);
        });
    }
}
