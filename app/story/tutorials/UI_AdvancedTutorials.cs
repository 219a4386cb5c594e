using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A card that explains something when the reader first meets it.</summary>
internal sealed class UI_AdvancedTutorials : VantorUI, IOnly<UI_AdvancedTutorials>
{
    public const string deepLinkActionTag = "deeplink:";
    public const string popupActionTag = "popup:";

    private const float Width = 960, PictureHeight = 400;

    /// <summary>Time to read before one can close it by the button.</summary>
    private const double SecondsToClose = 1;

    internal readonly Picture _icon = new() { CatchesPointer = false };
    internal readonly Label _description = new() { Style = Look.Body };
    internal readonly Label _buttonLabel = new();
    internal SceneObject? _button;
    internal VantorUI? _closeButton;

    private TutorialInfos? _currentTutorial;

    public static UI_AdvancedTutorials? Instance => Services.Find<UI_AdvancedTutorials>();

    public static SceneObject Template()
    {
        var close = new VantorUI();
        var card = new UI_AdvancedTutorials
        {
            _closeButton = close,
            _displayInterfaceBackground = true,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
            _soundOnShow = InterfaceSounds.Open,
            _soundOnHide = InterfaceSounds.Close,
        };
        card._button = Look.Buttons(Look.Button("Action", card.ClickOnButton, ButtonKind.Lit, words: card._buttonLabel).Sized(width: 480));
        var words = Look.Column("Words", Look.Groups, Look.Words(card._description), card._button);
        words.Get<LayoutGroup>()!.Padding = new(Look.Sections, Look.Sections, Top: Look.Groups, Bottom: Look.Sections);
        var picture = new SceneObject("Picture") { Components = { card._icon, new CropToFit(card._icon) } }.Sized(height: PictureHeight);
        var content = Look.Column("Content", 0, picture, words);
        (content.Rect.Anchor, content.Rect.Pivot, content.Rect.SizeDelta) = (new(0, 1), new(0, 1), new(Width, 0));
        var corner = Look.IconButton("Close", IconName.Close, card.Hide);
        corner.Components.Add(close);
        (corner.Rect.Anchor, corner.Rect.Pivot, corner.Rect.SizeDelta, corner.Rect.AnchoredPosition) = (new(1), new(1), new(72), new(-Look.Between));
        var panel = new SceneObject("Card")
        {
            Components =
            {
                Surround.Shadow(Look.PanelCorner), Look.PanelGround(), new Tappable(card.ClickOnPopup),
                new UISizeLayout { _layout = content.Get<LayoutGroup>(), _matchHeight = true, _useAnchoredPosition = false },
            },
            Children = { new SceneObject("Inside") { Components = { new Mask { Corner = Look.PanelCorner } }, Children = { content } }.Filling(), corner },
        }.Sized(width: Width);
        return Popup.Stage(card, panel, Order.Tutorials);
    }

    /// <summary>Shows a card once in the life of this installation. Ends when the reader has closed it.</summary>
    public async Steps DisplayTutorialINotAlreadySeen(string tutorialKey, float waitDurationInSec)
    {
        string seen = VantorPrefs.PLAYER_TUTO_SEEN + tutorialKey;
        if (MyPrefs.GetInt(seen) != 0)
            return;
        if (waitDurationInSec > 0)
            await Wait.Seconds(waitDurationInSec);
        MyPrefs.SetInt(seen, 1);
        DisplayTutorial(tutorialKey);
        await Wait.Until(() => !IsShown);
    }

    public void DisplayTutorial(string? tutorialKey)
    {
        if (string.IsNullOrEmpty(tutorialKey))
        {
            Hide();
            return;
        }
        _closeButton?.Hide();
        Tutorials.Instance.AsyncInit(() =>
        {
            if (!Alive(this) || Tutorials.Instance.GetTutorial(tutorialKey) is not { } card)
                return;
            _currentTutorial = card;
            UpdateUI(card);
            Show();
        });
    }

    public override void Hide()
    {
        _closeButton?.Hide();
        base.Hide();
    }

    public void ClickOnPopup() => Hide();

    public void ClickOnButton()
    {
        Hide();
        string action = _currentTutorial?.Action ?? "";
        if (action.StartsWith(deepLinkActionTag, StringComparison.Ordinal))
            DeepLinkingService.Instance.OpenDeepLink(action[deepLinkActionTag.Length..]);
        else if (action.StartsWith(popupActionTag, StringComparison.Ordinal))
            UI_Alert.StaticDisplay(null, i18n.GetInstance().getTranslation(action[popupActionTag.Length..]));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_currentTutorial != null)
            UpdateTexts(_currentTutorial);
    }

    private void UpdateUI(TutorialInfos card)
    {
        _icon.Sprite = null;
        _icon.Color = Color.White.WithAlpha(0);
        _icon.Owner.Active = false;
        card.GetAsyncImage(sprite =>
        {
            if (sprite == null || !Alive(this) || card != _currentTutorial)
                return;
            _icon.Owner.Active = true;
            _icon.Sprite = sprite;
            _icon.Color = Color.White;
        });
        UpdateTexts(card);
        StartRoutine(nameof(OfferToClose), OfferToClose());
    }

    private void UpdateTexts(TutorialInfos card)
    {
        var text = new StringBuilder();
        if (card.DisplayDescription is { Length: > 0 } paragraphs)
        {
            if (!string.IsNullOrWhiteSpace(card.DisplayTitle))
                text.Append($"<size=60><font=ROBOTOCONDENSED-BOLD SDF><align=center><uppercase>{card.DisplayTitle.FormatIconsMarkup()}</uppercase></align></size></font>\n\n");
            foreach (string paragraph in paragraphs)
                text.Append($"<sprite index=0><indent=64>{paragraph.FormatIconsMarkup()}</indent>\n\n");
        }
        _description.Text = text.ToString();
        _button?.Active = !string.IsNullOrWhiteSpace(card.Action);
        _buttonLabel.Text = card.ActionLabel.FormatIconsMarkup();
    }

    private async Steps OfferToClose()
    {
        await Wait.Seconds(SecondsToClose);
        _closeButton?.Show();
    }
}
