using Corvelle.Engine;

namespace Corvelle;

/// <summary>Popup before the first story: the reader can continue without an account, or sign in to have her progress on all devices.</summary>
internal sealed class UI_FirstLaunch : Popup, ISingleton<UI_FirstLaunch>
{
    internal readonly Label _continueLabel = new();
    internal readonly Label _appleLabel = new();
    internal readonly Label _facebookLabel = new();
    internal SceneObject _appleSignInButton = null!;
    private SceneObject _continueButton = null!;
    private SceneObject _facebookSignInButton = null!;
    private CallbackEventHandler? _callbackContinue;
    private CallbackEventHandler? _callbackApple;
    private CallbackEventHandler? _callbackFacebook;
    private CallbackEventHandler? _callbackCancel;

    public static UI_FirstLaunch? Instance => Services.Find<UI_FirstLaunch>();

    public static SceneObject Template()
    {
        var popup = new UI_FirstLaunch();
        popup._continueButton = Theme.Button("Continue", popup.Continue, ButtonKind.Primary, words: popup._continueLabel);
        popup._facebookSignInButton = Theme.Button("Facebook", popup.FacebookSignIn, words: popup._facebookLabel);
        popup._appleSignInButton = Theme.Button("Apple", popup.AppleSignIn, words: popup._appleLabel);
        var buttons = Theme.Column("Buttons", Theme.CardGap,
            popup._continueButton, popup._appleSignInButton, popup._facebookSignInButton,
            Theme.Button("Cancel", popup.Cancel, ButtonKind.Words).Localized("CANCEL"));
        return Build(popup, IconName.Lamp, buttons, popup._continueButton);
    }

    public void Display(CallbackEventHandler? cContinue, CallbackEventHandler? cApple, CallbackEventHandler? cFacebook, CallbackEventHandler? cCancel) =>
        Display(cContinue, cApple, cFacebook, cCancel, i18n.Translate("EXPLI_CONNECTION"));

    /// <param name="cContinue">Null if an account is required; the button to continue without one is hidden then.</param>
    public void Display(
        CallbackEventHandler? cContinue, CallbackEventHandler? cApple, CallbackEventHandler? cFacebook, CallbackEventHandler? cCancel, string mainText)
    {
        _continueButton.Active = cContinue != null;
        _mainButton = cContinue != null ? _continueButton : _facebookSignInButton;
        (_callbackContinue, _callbackApple, _callbackFacebook, _callbackCancel) = (cContinue, cApple, cFacebook, cCancel);
        _continueLabel.Text = i18n.Translate("CHAPTER_CONTINUE");
        _appleLabel.Text = i18n.Translate("SIGN_IN").Replace("{NETWORK}", "Apple");
        _facebookLabel.Text = i18n.Translate("SIGN_IN").Replace("{NETWORK}", "Facebook");
        Ask(mainText);
    }

    public void Continue() => Answer("Continue / No Sign In", 1, _callbackContinue);

    public void AppleSignIn() => Answer("Apple Sign In", 2, _callbackApple);

    public void FacebookSignIn() => Answer("Facebook Sign In", 2, _callbackFacebook);

    public void Cancel() => Answer(_callbackCancel);

    protected override void Dismiss() => Cancel();

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        _appleSignInButton.Active = false;
        AppleSignInManager.Instance.onLogIn += OnAppleLogIn;
        AppleSignInManager.Instance.onLogOut += ShowAppleButton;
        if (AppleSignInManager.Instance.IsInitialized())
            ShowAppleButton();
    }

    protected override void OnDestroy() => ForgetApple();

    private void Answer(string choice, int step, CallbackEventHandler? callback)
    {
        AIOFirstTimeUserExperience.Instance?.TrackFTUEData(choice, step);
        Answer(callback);
    }

    private void OnAppleLogIn(bool isDone) => ShowAppleButton();

    private void ShowAppleButton()
    {
        _appleSignInButton.Active = AppleSignInManager.Instance.IsSupported();
        ForgetApple();
    }

    private void ForgetApple()
    {
        AppleSignInManager.Instance.onLogIn -= OnAppleLogIn;
        AppleSignInManager.Instance.onLogOut -= ShowAppleButton;
    }
}
