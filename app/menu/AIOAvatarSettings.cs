using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page on which the reader names the heroine. The story waits until this page is closed.</summary>
internal sealed class AIOAvatarSettings : VantorUI, ISingleton<AIOAvatarSettings>
{
    internal required UI_DialogueSubframeInput _firstNameInput;
    internal required UI_DialogueSubframeInput _lastNameInput;
    internal Picture? _avatarImage;

    /// <summary>The header picture of the game, dimmed, behind the whole page.</summary>
    internal readonly Picture _place = new() { Color = Color.Clear, CatchesPointer = false };

    /// <summary>The explanation, and the error message that replaces it while a name is missing.</summary>
    internal SceneObject? _purpose, _fault;
    private AbstractBook? _book;

    /// <summary>The book under which the names are stored. Several books with the same heroine share it.</summary>
    private static AbstractBook? Home => Progression.Instance.CurrentBook?.BookOfNames;

    public static AIOAvatarSettings? Instance => Services.Find<AIOAvatarSettings>();

    public static SceneObject Template()
    {
        var (first, last) = (Field("FirstName"), Field("LastName"));
        var page = new AIOAvatarSettings
        {
            _firstNameInput = first.Get<UI_DialogueSubframeInput>()!,
            _lastNameInput = last.Get<UI_DialogueSubframeInput>()!,
            _avatarImage = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false },
            _purpose = Theme.Text("", Theme.Question with { Color = Theme.SecondaryTextColor }).Localized("AVATAR_NAME_TEXT"),
            _fault = Theme.Text("", Theme.Question with { Color = Theme.WarningColor }).Localized("AVATAR_NAME_MISSING"),
            _soundOnShow = InterfaceSounds.Open,
        };
        page._firstNameInput._inputPro!.Submitted = _ => Selection.Current = page._lastNameInput._inputPro!.Owner;
        page._lastNameInput._inputPro!.Submitted = _ => page.ModifyTokensWithInputFields();
        var portrait = new SceneObject("Portrait") { Components = { page._avatarImage } };
        portrait.Rect.SizeDelta = new(200, 200);
        var panel = Popup.Panel(null,
            new SceneObject("Place") { Children = { portrait } }.Sized(height: 200),
            Theme.Text("", Theme.PageTitle with { Alignment = Theme.Centered }).Localized("AVATAR_NAME_TITLE"),
            page._purpose, page._fault,
            first, last,
            Theme.Buttons(Theme.Button("ConfirmName", page.ModifyTokensWithInputFields, ButtonKind.Primary).Localized("GDPR_BUTTON_OK").Sized(width: 400)));
        var dusk = Theme.Palette.Background * Theme.Palette.Evening;    // matches the dimmed header picture
        var stage = Popup.Stage(page, panel, ZOrder.NamePage).With(new Picture { Color = dusk });
        stage.Children.Insert(0, HeaderPage.Template(page._place));
        // The heroine in the picture stays visible: in landscape the panel is at the left, in portrait at the bottom.
        stage.Components.Add(new OrientationLayout(isTall =>
            panel.Parent!.Arranged(
                alignment: isTall ? new(0.5f, 0) : new(0, 0.5f),
                padding: isTall ? new(Theme.CardGap, Theme.MarginTall) : new(Theme.Margin, 0))));
        return stage;
    }

    public override void Show()
    {
        if (SavesManager.Instance.GetCurrentActiveProfile() is { } profile)
        {
            _firstNameInput.Suggest(profile.GetTypedName(VantorPrefs.PLAYER_FIRSTNAME));
            _lastNameInput.Suggest(profile.GetTypedName(VantorPrefs.PLAYER_NAME));
        }
        if (Progression.Instance.CurrentBook is { } book && book != _book)
        {
            _book = book;
            UpdateAvatarImage();
            _place.Expect(book.BookGame.GetAsyncBackgroundHeaderSprite, sprite =>
            {
                _place.Sprite = sprite;
                _place.Color = sprite == null ? Color.Clear : Theme.Palette.Evening;
            });
        }
        ShowFault(false);
        base.Show();
        StartRoutine(nameof(AwaitName), AwaitName());
    }

    public void UpdateAvatarImage()
    {
        if (_avatarImage is { } image)
            ShowHeroine(image);
    }

    /// <summary>Shows the portrait of the heroine as soon as it is loaded.</summary>
    internal static void ShowHeroine(Picture image) => image.Expect(static show => Artwork.Load(Progression.Instance.MainCharacter?.AvatarSpritePath, show));

    /// <summary>Stores both names and closes the page. If one is missing, shows the error message instead.</summary>
    public void ModifyTokensWithInputFields()
    {
        // The first name is checked last, so that it gets the focus if both are missing.
        bool isComplete = _lastNameInput.CheckFilled() & _firstNameInput.CheckFilled();
        ShowFault(!isComplete);
        if (!isComplete)
            return;
        if (SavesManager.Instance.GetCurrentActiveProfile() is { } profile)
        {
            profile.SetToken(Home, VantorPrefs.PLAYER_FIRSTNAME, _firstNameInput.TextInput!);
            profile.SetToken(Home, VantorPrefs.PLAYER_NAME, _lastNameInput.TextInput!);
        }
        Hide();
    }

    protected override void OnFrame()
    {
        if (_fault is { Active: true } && _firstNameInput.IsFilled && _lastNameInput.IsFilled)
            ShowFault(false);
    }

    /// <summary>Focuses the first field. If the reader is just being asked whether to leave the story, waits for her answer.</summary>
    private async Coroutine AwaitName()
    {
        await Wait.Until(static () => NavigationService.Instance.CurrentUI is not Popup);
        if (IsShown)
            Selection.Current = _firstNameInput._inputPro?.Owner;
    }

    private void ShowFault(bool isShown)
    {
        _purpose?.Active = !isShown;
        _fault?.Active = isShown;
    }

    private static SceneObject Field(string name)
    {
        var input = new UI_DialogueSubframeInput { _inputPro = UI_DialogueSubframeInput.NameField() };
        var field = Theme.TextField(name, input._inputPro).With(input);
        input._inputPro.Placeholder.Owner.Localized(name == "FirstName" ? "FIRST_NAME" : "LAST_NAME");
        return field;
    }
}
