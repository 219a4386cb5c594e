/*
 * Keeps the pause menu's card of heroine and chapter extras current while the book, chapter, main
 * character, profile or language changes. Template creates the component, and Build arranges its
 * labels and pictures into a card. UpdateUI then compares the reading progress with the remembered
 * _book and _chapter and refreshes only the part that differs. Handlers subscribed in
 * OnFirstFrame, and the one on the followed chapter, call UpdateUI or one of the narrower update
 * methods. UpdateAvatarName and UpdateBonusCard read those two fields, so they do nothing until
 * UpdateUI has set them.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The heroine of the open story, whose name the reader may change, and the number of secret scenes and bonus stories found in the chapter.</summary>
internal sealed class AIOMenuAvatarSection : AIOAbstractSection
{
    private const float Width = 480, PictureHeight = 370, FaceSize = 236;

    internal readonly Picture _avatarImage = new() { Color = Color.White.WithAlpha(0), CatchesPointer = false };
    internal readonly Label _avatarLabel = new() { Style = Theme.PageTitle with { Alignment = Theme.Centered, MinSize = 36 } };
    internal readonly CanvasGroup _modifyAvatarCanvasGroup = new();
    internal readonly Label _bonusChapterLabel = new() { Style = Theme.ButtonWords };
    internal readonly Label _secretScenesLabel = new() { Style = Theme.CardTitle };
    internal readonly Label _vlyLabel = new() { Style = Theme.CardTitle };
    internal readonly SceneObject _bonusSeparator = PauseCards.Separator(56);
    internal readonly SceneObject _secretScenesContainer, _vlyContainer, _bonusContainer;

    private readonly Picture _place = new();
    /// <summary>
    /// The book whose picture and name were last filled in. Null makes the next UpdateUI fill them
    /// again.
    /// </summary>
    private AbstractBook? _book;
    /// <summary>
    /// The chapter whose change event is subscribed, or null during a side story. Only Follow may
    /// set it, or the subscription and the field would disagree.
    /// </summary>
    private Chapter? _chapter;

    private AIOMenuAvatarSection()
    {
        // The rows and the button wrap labels and a handler of this instance, which field
        // initializers can't refer to.
        _secretScenesContainer = Theme.Row("SecretScenes", Theme.SmallGap, Theme.Image(IconName.Key, 40, Theme.Palette.Accent),
            Theme.Text(_secretScenesLabel, "Count"));
        _vlyContainer = Theme.Row("BonusStories", Theme.SmallGap, Theme.Image(IconName.Diamond, 32, Theme.Palette.Accent), Theme.Text(_vlyLabel, "Count"));
        _bonusContainer = Theme.Button("Extras", UI_ClickOnShowExtras, words: _bonusChapterLabel);
    }

    private static Progression Reading => Progression.Instance;

    /// <summary>
    /// Null if the section isn't below a menu, in which case the buttons do nothing.
    /// </summary>
    private AIOMenuBar? Menu => Owner.GetAbove<AIOMenuBar>();

    public static SceneObject Template() => new AIOMenuAvatarSection().Build();

    public override void UpdateUI()
    {
        base.UpdateUI();
        if (Reading.CurrentBook is not { } book)
        {
            Log.Error("Game was not found");
            return;
        }
        if (book is SideStory)
        {
            Follow(null);                        // otherwise a change of the last chapter would show the container again
            // Hidden directly, because UpdateBonusCard returns early without a chapter. Following
            // null also makes the next normal chapter count as new, even if it is the one from
            // before, so the button comes back.
            _bonusContainer.Active = false;
        }
        else if (Reading.CurrentChapter is { } chapter && chapter != _chapter)
        {
            Follow(chapter);
            UpdateBonusCard();
        }
        // A new chapter of the same book ends here, as the heroine and the background belong to
        // the book.
        if (book == _book)
            return;
        _book = book;
        _place.Expect(book.BookGame.GetAsyncBackgroundHeaderSprite);
        // False also when there is no main character. The rename button then stays visible, but
        // dimmed and without reacting to the pointer.
        bool isFree = Reading.MainCharacter is { UserCanModifyToken: true };
        _modifyAvatarCanvasGroup.Interactable = isFree;
        _modifyAvatarCanvasGroup.CatchesPointer = isFree;
        _modifyAvatarCanvasGroup.Alpha = isFree ? 1 : 0.3f;
        UpdateAvatarName();
        UpdateAvatarImage();
    }

    /// <summary>Shows the name that the reader has typed or, if she can't choose one, the name of the story's character.</summary>
    public void UpdateAvatarName()
    {
        if (_book is not { } book || Reading.MainCharacter is not { } heroine)
            return;
        var (first, last) = ("", "");
        // A heroine linked to another book's tokens shows the typed name too, although it can't be
        // changed here. Without an active profile both lines stay empty.
        if (heroine.UserCanModifyToken || heroine.BookIdTokensLink > 0)
        {
            if (SavesManager.Instance.GetCurrentActiveProfile() is { } profile)
                (first, last) = (profile.GetTypedName(VantorPrefs.PLAYER_FIRSTNAME), profile.GetTypedName(VantorPrefs.PLAYER_NAME));
        }
        else if (book.BookGame.Universe.GetCharacter(heroine.Name.ToLowerInvariant()) is { } character)
            (first, last) = (character.DisplayFirstname, character.DisplayLastname);
        else
            first = heroine.Name;
        _avatarLabel.Text = $"{first}\n{last}";
    }

    public void UpdateAvatarImage() => AIOAvatarSettings.ShowHeroine(_avatarImage);

    public void UpdateBonusCard()
    {
        if (_chapter is not { } chapter)
            return;
        _bonusChapterLabel.Text = $"* {chapter.DisplayName} *".FormatIconsMarkup();
        _secretScenesContainer.Active = chapter.SecretScenes.Count > 0;
        _secretScenesLabel.Text = $"{chapter.SecretScenesUnlockedCount}/{chapter.SecretScenesDisplayable.Count}";
        int stories = chapter.GetSideStories(includeNonReleased: false).Count;
        _vlyContainer.Active = stories > 0;
        _vlyLabel.Text = $"{chapter.VelamyUnlockedCount}/{stories}";
        // The separator needs a count on both sides. With secret scenes but no released side
        // stories, it is hidden while the button stays.
        _bonusSeparator.Active = _secretScenesContainer.Active && _vlyContainer.Active;
        _bonusContainer.Active = _secretScenesContainer.Active || _vlyContainer.Active;
    }

    public void UI_ClickOnModifyAvatarName() => Menu?.SettingsAvatarPopin.Show();

    public void UI_ClickOnShowExtras() => Menu?.ExtrasPopin.Show();

    public void OnProfilesChangeHandler(IReadOnlyDictionary<string, SavesManager.Profile> profiles) => UpdateAvatarName();

    public void OnMainCharacterChangeHandler()
    {
        // Forgetting the book gets UpdateUI past its early return, since the heroine can change
        // while the book stays the same.
        _book = null;
        UpdateUI();
    }

    public void OnChapterStateChangedEventHandler(Chapter chapter) => UpdateBonusCard();

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        SavesManager.Instance.onProfilesChange += OnProfilesChangeHandler;
        // Each removal is registered beside its subscription, so that these events don't call a
        // destroyed section.
        WhenDestroyed(() => SavesManager.Instance.onProfilesChange -= OnProfilesChangeHandler);
        Reading.OnChapterChange += UpdateUI;
        WhenDestroyed(() => Reading.OnChapterChange -= UpdateUI);
        Reading.OnMainCharacterChange += OnMainCharacterChangeHandler;
        WhenDestroyed(() => Reading.OnMainCharacterChange -= OnMainCharacterChangeHandler);
        Menu?.SettingsAvatarPopin.OnHideEvent += _ => UpdateAvatarName();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The chapter's event is released here because the followed chapter changes during the
        // section's life.
        Follow(null);
    }

    protected override void OnLocalizeEventHandler()
    {
        UpdateAvatarName();
        if (Reading.CurrentBook is not SideStory)
            UpdateBonusCard();
    }

    private void Follow(Chapter? chapter)
    {
        // Unsubscribes before the field is overwritten, while the old chapter can still be
        // reached. Passing the same chapter twice leaves one subscription.
        _chapter?.OnChapterChangeEvent -= OnChapterStateChangedEventHandler;
        _chapter = chapter;
        _chapter?.OnChapterChangeEvent += OnChapterStateChangedEventHandler;
    }

    private SceneObject Build()
    {
        var face = new SceneObject("Face") { Components = { _avatarImage } }.FromPoint(new(0.5f, 1), new(FaceSize), new(0, -72));
        // The bottom inset is what remains of the card's height after 340 above and 152 for the
        // name. The name thus ends at 492, which leaves 26 before the rename button at 518.
        var name = Theme.Text(_avatarLabel, "Name").Filling(Theme.CardGap, Theme.CardGap, 340, PauseCards.Height - 340 - 152);
        var change = PauseHead.Small("ChangeName", IconName.Pen, UI_ClickOnModifyAvatarName, "PAUSE_CHANGE_NAME");
        var rename = Theme.Row("NamePlace", 0, change).With(_modifyAvatarCanvasGroup).Arranged(alignment: new(0.5f));
        rename.Filling(Theme.CardGap, Theme.CardGap, 518, PauseCards.Height - 518 - Theme.SmallHeight);
        return PauseCards.Section(this, Width, PauseCards.Card(_place, PictureHeight, 0, face, name, rename, Extras()));
    }

    /// <summary>Creates the button with the chapter's name and, below it, how many secret scenes and bonus stories were found.</summary>
    private SceneObject Extras()
    {
        var counts = Theme.Row("Counts", Theme.GroupGap, _secretScenesContainer, _bonusSeparator, _vlyContainer);
        // This is the button's own child, not the heroine's picture of the same name. It must
        // exist, or building the card fails.
        _bonusContainer.Find("Face")!
            .Arranged(flow: Flow.Column, spacing: Theme.SmallGap, widths: ChildSize.Preferred, heights: ChildSize.Preferred)
            .Children.Add(counts);
        return _bonusContainer.AtEdge(Edge.Bottom, new(-2 * Theme.CardGap, 184), new(0, Theme.CardGap));
    }
}
