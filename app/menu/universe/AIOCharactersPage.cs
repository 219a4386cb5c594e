/*
 * Shows one tab for each displayable character of a universe, with a card and a list of stories
 * for the selected one. SetUniverse stores the characters and drops the old tabs; new ones are
 * made at once if the page is shown, otherwise by the next Show or by SetCurrentCharacterTab.
 * Selecting a tab raises OnTabSelected, which records the character and calls UpdateCard to load
 * pictures, words and story sections. _currentCharacter ties these steps together: while it is
 * null, nothing has been chosen for this universe.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The characters of a universe: a card about the selected one, and the stories in which that character appears.</summary>
internal sealed class AIOCharactersPage : UI_SelectionWindow
{
    internal readonly Template _characterTabItemTemplate = new(AIOCharactersTabButton.Template);
    internal readonly SceneObject _characterTabContentParent = Theme.Row("Faces", Theme.CardGap);
    internal readonly TabsWidget _characterTabWidget = new() { _deactivateObjectByDefaultOnHide = false };
    internal readonly Picture _characterThumbnailImage = new();
    internal readonly Label _nameLabel = new() { Style = Theme.StoryName with { Font = Theme.Subtitle.Font, MaxLines = 1 } };
    internal readonly Label _headerLabel = new() { Style = Theme.SectionTitle };
    internal readonly Label _descriptionLabel = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };
    internal readonly Label _personalityLabel = new() { Style = _chipWords };
    internal readonly Label _starSignLabel = new() { Style = _chipWords };
    internal readonly SceneObject _allStoriesFromGameContent = PageMargins.Column("Stories", isBelowHeader: true);
    internal readonly MotionPlayer _animationOnCharacterSelect = new()
    {
        Clip = new MotionClip("arrive", Theme.ArriveTime) { Alpha = { { 0, 0 }, { Theme.ArriveTime, 1 } } },
    };
    internal AIOVerticalScrollRect _scrollRect = null!;

    /// <summary>
    /// Static, so it is ready before the instance fields above use it, although it is declared
    /// after them.
    /// </summary>
    private static readonly TextStyle _chipWords = Theme.Small with { Color = Theme.Ink, MaxLines = 1, Wrap = false };

    private readonly Picture _place = new();
    private readonly UniverseHead _head;

    /// <summary>Contains the tabs. It can be scrolled if there isn't room for all of them.</summary>
    private AIOHorizontalScrollRect _faces = null!;

    private readonly List<AIOCharactersTabButton> _tabButtonList = [];
    private List<AIOAbstractSection> _allStoriesSections = [];
    private IReadOnlyList<Character> _charactersList = [];
    /// <summary>
    /// Null from SetUniverse until a tab is selected. Show uses it to decide whether tabs must be
    /// made, and OnTabSelected to ignore a second selection of the same character.
    /// </summary>
    private Character? _currentCharacter;

    /// <summary>
    /// Runs after the field initializers, so Card and Faces can already use the labels, the tabs
    /// widget and the animation. Faces also sets _faces, which OnTabSelected needs for scrolling.
    /// </summary>
    public AIOCharactersPage() => _head = new(_place, _characterThumbnailImage, Card())
    {
        Tabs = Faces(),
        Wide = new(Height: 708, WordsTop: 224, WordsWidth: 760, Picture: (420, -72, 0), Foot: (500, 860)) { Figure = (158, 110) },
        Tall = new(Height: 1100, WordsTop: 688, WordsWidth: 1130, Picture: (-560, -58, 110), Foot: (480, 760)) { Figure = (200, 170) },
    };

    public static SceneObject Template() => new AIOCharactersPage { _deactivateObjectByDefaultOnHide = false }.Build();

    public override void Show()
    {
        AIOUniverseOverview.Instance?.TriggerSubPageChanged(this);
        base.Show();
        // A current character means that the tabs exist and one is selected, so returning to the
        // page keeps the reader's choice.
        if (_currentCharacter != null)
            return;
        // SetCurrentCharacterTab may have made tabs without finding its character. Clearing first
        // keeps FillTabs from adding each of them twice.
        Clear();
        FillTabs();
        SelectDefaultTab();
    }

    /// <summary>
    /// A null universe changes nothing: the former characters and colours stay.
    /// </summary>
    public void SetUniverse(Universe? universe)
    {
        if (universe == null)
            return;
        _charactersList = universe.CharactersList;
        _head.Background = Theme.Of(universe.MachineName).Background;
        _headerLabel.Color = universe.TextColor;
        // Goes from each label to its parent, the row made by Chip, whose background is the
        // picture to colour. Another object between label and row would break this.
        foreach (var chip in new[] { _starSignLabel, _personalityLabel })
            chip.Owner.Parent!.Get<Picture>()!.Color = Theme.Of(universe.MachineName).Key.WithAlpha(0.8f);
        // Reset before any tab is selected, because OnTabSelected ignores a character that is
        // already the current one.
        _currentCharacter = null;
        Clear();
        if (!IsShown)
            return;                              // the next Show creates the tabs
        FillTabs();
        ResetScrollViewPosition();
        SelectDefaultTab();
    }

    public void SetCurrentCharacterTab(Character? character)
    {
        // The page may not have been shown since SetUniverse, and then it has no tabs to search.
        // The selection made here sets _currentCharacter through OnTabSelected, so a later Show
        // keeps this character instead of choosing the first. An unknown character selects
        // nothing.
        if (_tabButtonList.Count == 0)
            FillTabs();
        if (character != null)
            _tabButtonList.Find(button => button.ID == character.MachineName)?.Select(displayWindow: true);
    }

    public void ResetScrollViewPosition() => _scrollRect.verticalNormalizedPosition = 1;

    /// <summary>
    /// Writes all the words of the card. UpdateCard calls it for a new character, and a change of
    /// language runs it again for the same one; without a character the labels stay as they are.
    /// </summary>
    protected override void OnLocalizeEventHandler()
    {
        if (_currentCharacter is not { } character)
            return;
        _nameLabel.Text = $"<b>{character.DisplayFirstname}</b><size=75%> {character.DisplayLastname}</size>";
        _headerLabel.Text = character.DisplayHeader;
        _descriptionLabel.Text = character.DisplayDescription;
        _personalityLabel.Text = character.DisplayPersonality;
        _starSignLabel.Text = character.DisplayStarSign;
    }

    private void Clear()
    {
        // Detaches the handler before the buttons are forgotten, so that an old tab can no longer
        // change the card.
        foreach (var button in _tabButtonList)
            button.OnSelectEvent -= OnTabSelected;
        _tabButtonList.Clear();
        _characterTabWidget.Clear();
        ClearSections();
    }

    private void ClearSections()
    {
        foreach (var section in _allStoriesSections.Where(Alive))
            section.Owner.Destroy();
        // Assigns a new list instead of emptying the old one, because that list was handed over by
        // AIOToolsSections.
        _allStoriesSections = [];
    }

    /// <summary>
    /// Only adds tabs, so the list must be empty before the call. SetCharacter gives each button
    /// the ID by which OnTabSelected and SetCurrentCharacterTab match it to a character.
    /// </summary>
    private void FillTabs()
    {
        foreach (var character in _charactersList.Where(static character => character.IsDisplayable))
        {
            var button = _characterTabItemTemplate.MakeIn<AIOCharactersTabButton>(_characterTabContentParent);
            button.Owner.Name = character.MachineName;
            button.SetCharacter(character);
            button.OnSelectEvent += OnTabSelected;
            _tabButtonList.Add(button);
            _characterTabWidget.RegisterButton(button);
        }
    }

    private void SelectDefaultTab()
    {
        if (_tabButtonList is [var first, ..])
            first.Select(displayWindow: true);
        else
            Log.Debug("There is no character to display");
    }

    private void OnTabSelected(TabButton button)
    {
        // Stops if the ID belongs to no character of this universe, or if the character is already
        // shown; otherwise a repeated click would load all the stories again.
        if (_charactersList.FirstOrDefault(character => character.MachineName == button.ID) is not { } character || character == _currentCharacter)
            return;
        _currentCharacter = character;
        _faces.AutoScrollToX(button.Rect, center: true, speedFactor: 3, resetPositionBeforeScroll: false, leftOffset: 0);
        UpdateCard(character);
    }

    private void UpdateCard(Character character)
    {
        _place.Expect(character.GetAsyncBackgroundSprite);
        _characterThumbnailImage.Expect(character.GetAsyncThumbnailSprite);
        OnLocalizeEventHandler();
        // The stories of the former character go at once, before the new ones are requested, so
        // they are not seen under the new name.
        ClearSections();
        // The section is named after the universe and the character, with a literal "$" between
        // them: universe "u" and character "c" give "all_stories_character-u$c".
        var layout = new Json { ["sections"] = Json.List($"all_stories_character-{character.Universe.MachineName}${character.MachineName}") };
        StartRoutine(AIOToolsSections.AsyncInstantiateSectionsHierarchy("sections", layout, _allStoriesFromGameContent, null, 1, ShowSections, sections =>
        {
            ShowSections(sections);
            TriggerProcessScripts();
        }));
        _animationOnCharacterSelect.Stop();
        _animationOnCharacterSelect.Play();
        TriggerProcessScripts();
    }

    private void ShowSections(List<AIOAbstractSection> sections)
    {
        // Remembers the sections, so that ClearSections can destroy them when another character or
        // universe is chosen.
        _allStoriesSections = sections;
        foreach (var section in sections)
            section.Show();
    }

    private static SceneObject Chip(Label words, string name) =>
        Theme.Row(name, 0, Theme.Text(words)).Arranged(padding: new(Theme.SmallGap, 5))
            .With(Theme.Background(Theme.ChipCorner, Theme.Saltlight.Key.WithAlpha(0.8f)));

    private SceneObject Faces()
    {
        var line = TabLine.Under(_characterTabWidget);
        line.Length = Theme.SectionGap;
        var strip = AIOHorizontalScrollRect.Template("Strip", _characterTabContentParent);
        _faces = strip.Get<AIOHorizontalScrollRect>()!;
        return new SceneObject("Tabs") { Components = { _characterTabWidget, line }, Children = { strip, line.Line } }
            .Sized(height: AIOCharactersTabButton.Size + Theme.SmallGap);
    }

    private SceneObject Card()
    {
        return Theme.Column("Card", Theme.SmallGap, Theme.Text(_nameLabel, "Name"), Theme.Text(_headerLabel, "Header"),
            Theme.Text(_descriptionLabel, "Description"),
            Theme.Row("Chips", Theme.SmallGap, Chip(_starSignLabel, "StarSign"), Chip(_personalityLabel, "Personality")))
                .Arranged(padding: new(0, 0, Theme.CardGap, 0))
                .With(new CanvasGroup(), _animationOnCharacterSelect);
    }

    private SceneObject Build()
    {
        var list = AIOVerticalScrollRect.Template("List", _head.Over(_allStoriesFromGameContent));
        _scrollRect = list.Get<AIOVerticalScrollRect>()!;
        return new SceneObject("Characters") { Components = { new Canvas { Enabled = false }, new HitTester(), this }, Children = { list } }.Filling();
    }
}
