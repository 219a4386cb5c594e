/*
 * Builds and runs the popup for tutorial cards. DisplayTutorialINotAlreadySeen checks the stored
 * mark, waits for the cards and for any open card, and then calls DisplayTutorial, which fills the
 * popup and shows it. The close button doubles as state: while it is hidden, CanBeClosed is false
 * and taps, the card's button and Enter do nothing. OfferToClose shows it after a second, and only
 * then is the card marked as seen. Hide stops that routine, so every way of closing should go
 * through it.
 */
using System.Numerics;
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows a card that explains something the first time it is relevant.</summary>
internal sealed class UI_AdvancedTutorials : VantorUI, ISingleton<UI_AdvancedTutorials>
{
    public const string deepLinkActionTag = "deeplink:";
    public const string popupActionTag = "popup:";

    private const float Width = 1600, Height = 488, LeastArtHeight = 300;

    private const float ArtWidth = 620;

    /// <summary>Seconds for which a card can't be closed, as a press would be meant for what it has just covered.</summary>
    private const double SecondsToClose = 1;

    /// <summary>Seconds to wait until the list of cards is loaded. After that the caller goes on without a card.</summary>
    private const double SecondsToLoad = 2;

    internal readonly Picture _icon = new() { CatchesPointer = false };
    internal readonly Label _description = new() { Style = Theme.Body with { Size = 36 } };
    internal readonly Label _buttonLabel = new();
    internal SceneObject? _button;
    internal VantorUI? _closeButton;

    /// <summary>
    /// Sits on the action button; UpdateTexts switches it on or off for each card.
    /// </summary>
    private readonly AllowQuickTaps _leadsOn = new();
    private TutorialInfos? _currentTutorial;

    public static UI_AdvancedTutorials? Instance => Services.Find<UI_AdvancedTutorials>();

    /// <summary>
    /// True as well if there is no close button, since the null pattern doesn't match; otherwise a
    /// card without one could not be closed by a tap.
    /// </summary>
    private bool CanBeClosed => _closeButton is not { IsShown: false };

    public static SceneObject Template()
    {
        // Made before the card because two places need the same object: the card, which shows and
        // hides it, and the corner button below, to which it is attached.
        var close = new VantorUI();
        var card = new UI_AdvancedTutorials
        {
            _closeButton = close,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
            PlaysSounds = true,
        };
        var colors = Theme.Palette;
        var art = new SceneObject("Art")
        {
            Children =
            {
                new SceneObject("Light") { Components = { new Picture { Sprite = SoftShapes.Glow, Color = colors.Main, CatchesPointer = false } } }
                    .Filling(-300, -240, -240, -240),
                OnFoot("Shelf", new Picture { Sprite = SoftShapes.Glow, Color = colors.Accent.WithAlpha(0.8f), CatchesPointer = false }, new(ArtWidth, 8), 79),
                OnFoot("Picture", card._icon, new(ArtWidth, 520), -22),
            },
        };
        card._button = Theme.Button("Action", card.ClickOnButton, ButtonKind.Primary, words: card._buttonLabel).Sized(width: 300).With(card._leadsOn);
        var text = Theme.Column("Text", 0, Theme.Text(card._description));
        var foot = Theme.Row("Foot", 0, card._button).Arranged(alignment: new(1, 0));
        var words = Theme.Column("Words", Theme.CardGap, text, foot);
        // Only the text stretches, so spare height goes to it and the button stays at the bottom
        // of the column.
        text.Components.Add(new LayoutElement { FlexibleHeight = 1 });
        foot.Components.Add(new LayoutElement { FlexibleHeight = 0 });
        var content = Theme.Row("Content", 0, art, words).Filling();
        var corner = Theme.IconButton("Close", IconName.Close, card.Hide).With(close).FromPoint(new(1), new(72), new(-Theme.CardGap));
        var ground = Theme.PanelBackground();
        ground.Color = Color.White;              // opaque, to hide the line behind it
        var size = new UISizeLayout { _layout = content.Get<LayoutGroup>(), _useAnchoredPosition = false };
        var panel = new SceneObject("Card")
        {
            Components = { OuterEffect.Shadow(Theme.PanelCorner), ground, size },
            Children =
            {
                new SceneObject("Inside") { Components = { new Mask { Corner = Theme.PanelCorner } }, Children = { content } }.Filling(),
                Sign(),
                corner,
            },
        };
        // A tap goes through ClickOnPopup, which checks CanBeClosed. The corner button calls Hide
        // directly, as it is itself hidden while the card must stay.
        var stage = Popup.Stage(card, panel, ZOrder.Tutorials).With(new Picture { Color = Color.Black.WithAlpha(0.3f) }, new TapArea(card.ClickOnPopup));
        return stage.With(new OrientationLayout(isTall =>
        {
            float width = isTall ? stage.Rect.Width - 2 * Theme.CardGap : Width;
            stage.Children[0].Arranged(alignment: new(0.5f, 0), padding: new(0, 0, 0, isTall ? Theme.CardGap : 64));
            // In a portrait window the card covers the whole page and the speaker's name; its picture fills the space above the text.
            size._matchHeight = !isTall;
            if (isTall)
                panel.Get<LayoutElement>()!.PreferredHeight = ReadingPlace.Page * stage.Rect.Height + Theme.GroupGap - Theme.CardGap;
            panel.Sized(width: width);
            content.Arranged(flow: isTall ? Flow.Column : Flow.Row, widths: ChildSize.Fit, heights: ChildSize.Fit);
            // In a wide window the words get what the art leaves, 1600 - 620 = 980. In a tall one
            // both have the full width, one below the other, and only the art is flexible, so it
            // takes the height that the words don't need.
            art.Sized(isTall ? width : ArtWidth, isTall ? LeastArtHeight : Height).Get<LayoutElement>()!.FlexibleHeight = isTall ? 1 : 0;
            words.Sized(width: isTall ? width : width - ArtWidth).Get<LayoutElement>()!.FlexibleHeight = isTall ? 0 : null;
            words.Arranged(
                heights: ChildSize.Fit, padding: isTall ? new(Theme.SectionGap, Theme.SectionGap, Theme.GroupGap, 48) : new(20, Theme.SectionGap, 56, 48));
            text.Arranged(padding: new(0, isTall ? 0 : 96, 0, 0));
        }));
    }

    /// <summary>Shows a card unless it was seen before on this device. Ends when the reader has closed it.</summary>
    public async Coroutine DisplayTutorialINotAlreadySeen(string tutorialKey, float waitDurationInSec)
    {
        // One stored number for each card; 0, also the result for a missing entry, means not seen.
        // It is checked before any waiting, so that a known card doesn't delay the caller.
        string seen = VantorPrefs.PLAYER_TUTO_SEEN + tutorialKey;
        if (MyPrefs.GetInt(seen) != 0)
            return;
        if (waitDurationInSec > 0)
            await Wait.Seconds(waitDurationInSec);
        // Taken after the requested delay, so that the delay doesn't use up the time for loading:
        // if the delay ends at 10, loading may last until 12. On giving up, the card isn't marked
        // and can come at the next call.
        double latest = Host.Current.Time + SecondsToLoad;
        Tutorials.Instance.AsyncInit(null);
        await Wait.Until(() => Tutorials.Instance.IsLoaded || Host.Current.Time > latest);
        if (!Tutorials.Instance.IsLoaded)
            return;
        await Wait.Until(() => !IsShown);        // another card may be open
        DisplayTutorial(tutorialKey);
        // Ends at once if no card was opened, for instance because the key is unknown. Otherwise
        // it ends when the card can be closed or has been hidden.
        await Wait.Until(() => !IsShown || CanBeClosed);
        // A card that was hidden before it could be closed isn't marked, so it will be shown
        // again.
        if (IsShown)
            MyPrefs.SetInt(seen, 1);
        await Wait.Until(() => !IsShown);
    }

    public void DisplayTutorial(string? tutorialKey)
    {
        if (string.IsNullOrEmpty(tutorialKey))
        {
            Hide();
            return;
        }
        // Makes CanBeClosed false before the new card appears; OfferToClose makes it true again.
        _closeButton?.Hide();
        Tutorials.Instance.AsyncInit(() =>
        {
            // The callback may come after loading, when this object may no longer be alive. An
            // unknown key leaves the popup as it is.
            if (!Alive(this) || Tutorials.Instance.GetTutorial(tutorialKey) is not { } card)
                return;
            _currentTutorial = card;
            UpdateUI(card);
            Show();
        });
    }

    public override void Hide()
    {
        // Without this, the routine would show the close button of a card that is already hidden.
        StopRoutine(nameof(OfferToClose));
        _closeButton?.Hide();
        base.Hide();
    }

    public void ClickOnPopup()
    {
        if (CanBeClosed)
            Hide();
    }

    public void ClickOnButton()
    {
        if (!CanBeClosed)
            return;
        // Closes the card before the page or message opens. Hide keeps _currentTutorial, so the
        // action can still be read afterwards. With "popup:ABC" the translation of ABC is shown;
        // an action with neither prefix just closes the card.
        Hide();
        string action = _currentTutorial?.Action ?? "";
        if (action.StartsWith(deepLinkActionTag, StringComparison.Ordinal))
            DeepLinkingService.Instance.OpenDeepLink(action[deepLinkActionTag.Length..]);
        else if (action.StartsWith(popupActionTag, StringComparison.Ordinal))
            UI_Alert.StaticDisplay(null, i18n.Translate(action[popupActionTag.Length..]));
    }

    /// <summary>Enter presses the card's button or, if there is none, closes the card.</summary>
    protected override void OnFrame()
    {
        // Enter is left alone if something is selected or another UI is in front, as the key is
        // then meant for that.
        if (!CanBeClosed || Selection.Current != null || NavigationService.Instance.CurrentUI != this || !Input.WasPressed(Key.Enter))
            return;
        Input.Use(Key.Enter);                    // otherwise the story behind the card would go on as well
        if (_button!.Active)
            ClickOnButton();
        else
            Hide();
    }

    protected override void OnLocalizeEventHandler()
    {
        // Renews only the texts: UpdateUI would load the picture again and restart the second for
        // which the card can't be closed.
        if (_currentTutorial != null)
            UpdateTexts(_currentTutorial);
    }

    private void UpdateUI(TutorialInfos card)
    {
        // Hidden until the new picture arrives, so that the previous card's picture isn't seen
        // with this text. It stays hidden if there is none.
        _icon.Owner.Active = false;
        _icon.Expect(card.GetAsyncImage, sprite =>
        {
            if (sprite == null)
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
        // The title belongs to the paragraphs: without any, it is left out too and the description
        // is empty.
        if (card.DisplayDescription is { Length: > 0 } paragraphs)
        {
            if (!string.IsNullOrWhiteSpace(card.DisplayTitle))
                text.Append($"<size=60><font=ROBOTOCONDENSED-BOLD SDF><align=center><color={Theme.Palette.Accent}><uppercase>{card.DisplayTitle.FormatIconsMarkup()}</uppercase></color></align></size></font>\n\n");
            foreach (string paragraph in paragraphs)
                text.Append($"<sprite index=0 color={Theme.Palette.Accent}><indent=64>{paragraph.FormatIconsMarkup()}</indent>\n\n");
        }
        _description.Text = text.ToString();
        // OnFrame reads this state to decide whether Enter presses the button or closes the card.
        _button?.Active = !string.IsNullOrWhiteSpace(card.Action);
        _leadsOn.Enabled = card.Action?.Contains(':') != true;           // an action with a colon opens a page or a message
        _buttonLabel.Text = card.ActionLabel.FormatIconsMarkup();
    }

    private static SceneObject OnFoot(string name, Picture picture, Vector2 size, float height) =>
        new SceneObject(name) { Components = { picture } }.FromPoint(new(0.5f, 0), size, new(0, height));

    /// <summary>An icon in the place of a speaker's name.</summary>
    private static SceneObject Sign()
    {
        var ground = new Picture
        {
            Sprite = Shapes.Lit(Theme.Palette, Theme.FieldCorner, 72),
            Shape = SpriteShape.Sliced,
            UnitsPerPixel = Shapes.UnitsPerPixel,
            CatchesPointer = false,
        };
        var lamp = Theme.Image(IconName.Lamp, 44, Theme.Palette.OnAccent).Filling();
        return new SceneObject("Sign") { Components = { ground }, Children = { lamp } }.At(56, -36, 72, 72);
    }

    private async Coroutine OfferToClose()
    {
        // Blocks the back command too, which would otherwise get round the hidden close button.
        NavigationService.Instance.IsBackEnable = false;
        try
        {
            await Wait.Seconds(SecondsToClose);
        }
        finally
        {
            // In a finally block, so that a wait that ends early doesn't leave back navigation
            // disabled for the rest of the game.
            NavigationService.Instance.IsBackEnable = true;
        }
        _closeButton?.Show();
    }
}
