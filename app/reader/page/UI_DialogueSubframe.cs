using Corvelle.Engine;

namespace Corvelle;

/// <summary>The panel with the current line. Its look depends on whether the line is narration, speech or thought.</summary>
internal sealed class UI_DialogueSubframe : VantorUI
{
    /// <summary>Narration is slightly fainter than speech.</summary>
    private const float ToldAlpha = 0.8f;

    internal Label _label = null!;
    internal Picture _background = null!;
    internal Graphic _nextImageComponent = null!;
    internal Picture _avatarImageComponent = null!;
    internal Sprite? _spriteBackgroundDefaultCaption;
    internal Sprite? _spriteBackgroundDefaultDialogue;
    internal Sprite? _spriteBackgroundSecretSceneCaption;
    internal Sprite? _spriteBackgroundSecretSceneDialogue;
    internal TweenUICollection _avatarTweener = null!;
    private DialogueController.DialogueType _kind = DialogueController.DialogueType.Captions;

    private static readonly Font _captionsFont = Font.Named("Fonts & Materials/ROBOTO-MEDIUM SDF"),
        _dialogueFont = Font.Named("Fonts & Materials/ROBOTO-BOLD SDF");

    /// <summary>Setting a text shows the panel; null or an empty one hides it.</summary>
    public string? Text
    {
        get => _label.Text;
        set
        {
            if (string.IsNullOrEmpty(value))
            {
                Hide();
                return;
            }
            _label.Text = value;
            Show();
        }
    }

    private static bool IsSecret => DialogueController.Instance.TypeScreen == ScreenType.SecretScene;

    public override void Hide()
    {
        base.Hide();
        ShowAvatar(false);
    }

    /// <param name="sprite">Null if the heroine has no picture.</param>
    public void SetAvatar(Sprite? sprite)
    {
        _avatarImageComponent.Sprite = sprite;
        _avatarImageComponent.Color = Color.White.WithAlpha(sprite != null && _avatarTweener.LastPlayMode == TweenUICollection.PlayMode.Forward ? 1 : 0);
    }

    /// <summary>Adapts the look to the kind of the current line. The single-story app uses the same look for all.</summary>
    public void UpdateUI()
    {
        if (!ConfigSettings.Settings.aioBuild)
            return;
        // While a name is typed, the line that asks for it keeps its look.
        if (DialogueController.Instance.TypeDialogue is not DialogueController.DialogueType.Input and var shown)
            _kind = shown;
        var kind = _kind;
        UpdateBackground(kind);
        UpdateTextures(kind);
        UpdateTextColor();
        UpdateAvatar(kind);
        UpdateFontAsset(kind);
    }

    private static bool IsSpoken(DialogueController.DialogueType kind) =>
        kind is DialogueController.DialogueType.Main_Character_Speaking or DialogueController.DialogueType.Third_Character_Speaking;

    private static bool IsTold(DialogueController.DialogueType kind) =>
        kind is DialogueController.DialogueType.Captions or DialogueController.DialogueType.Main_Character_Thoughts;

    /// <summary>The sprites have different margins below the visible panel.</summary>
    private void UpdateBackground(DialogueController.DialogueType kind) =>
        _background.Rect.SetBottom(IsTold(kind) ? ReadingArt.ToldInset : IsSpoken(kind) ? ReadingArt.SaidInset : 0);

    private void UpdateTextures(DialogueController.DialogueType kind) => _background.Sprite = (IsSpoken(kind), IsTold(kind) && IsSecret) switch
    {
        (true, _) => IsSecret ? _spriteBackgroundSecretSceneDialogue : _spriteBackgroundDefaultDialogue,
        (_, true) => _spriteBackgroundSecretSceneCaption,
        _ => _spriteBackgroundDefaultCaption,
    };

    private void UpdateTextColor()
    {
        var color = IsSecret ? DialogueController.SecretSceneTextColor : DialogueController.DefaultTextColor;
        _label.Color = color;
        _nextImageComponent.Color = color;
    }

    private void UpdateAvatar(DialogueController.DialogueType kind) => ShowAvatar(
        Accessibility.Instance.AvatarDisplayMode < 1
        && kind is DialogueController.DialogueType.Main_Character_Speaking or DialogueController.DialogueType.Main_Character_Thoughts);

    private void UpdateFontAsset(DialogueController.DialogueType kind)
    {
        bool isSaid = IsSpoken(kind) || kind == DialogueController.DialogueType.Main_Character_Thoughts;
        _label.Font = isSaid ? _dialogueFont : _captionsFont;
        _label.Color = _label.Color.WithAlpha(isSaid ? 1 : ToldAlpha);
    }

    private void ShowAvatar(bool isShown)
    {
        var tweener = _avatarTweener;
        if (!isShown && tweener.LastPlayMode != TweenUICollection.PlayMode.Reverse)
        {
            _avatarImageComponent.Color = _avatarImageComponent.Color.WithAlpha(0);      // without fading, like the name beside it
            tweener.PlayReverse();
        }
        else if (isShown && tweener.LastPlayMode != TweenUICollection.PlayMode.Forward && _avatarImageComponent.Sprite != null)
            tweener.PlayForward();
    }
}
