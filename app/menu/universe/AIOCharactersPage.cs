using Corvelle.Engine;

namespace Corvelle;

/// <summary>The people of a universe: a card of the chosen one, and the stories that she is in.</summary>
internal sealed class AIOCharactersPage : UI_SelectionWindow
{
    internal AIOVerticalScrollRect? _scrollRect;
    internal Template? _characterTabItemTemplate;
    internal SceneObject? _characterTabContentParent;
    internal TabsWidget? _characterTabWidget;
    internal Picture? _characterThumbnailImage;
    internal Label? _nameLabel;
    internal Label? _headerLabel;
    internal Label? _descriptionLabel;
    internal Label? _personalityLabel;
    internal Label? _starSignLabel;
    internal SceneObject? _allStoriesFromGameContent;
    internal MotionPlayer? _animationOnCharacterSelect;

    private readonly List<AIOCharactersTabButton> _tabButtonList = [];
    private List<AIOAbstractSection> _allStoriesSections = [];
    private IReadOnlyList<Character> _charactersList = [];
    private Character? _currentCharacter;

    public static SceneObject Template()
    {
        var picture = new Picture { CatchesPointer = false };
        var page = new AIOCharactersPage
        {
            _characterTabItemTemplate = new Template(AIOCharactersTabButton.Template),
            _characterTabContentParent = Look.Row("Faces", Look.Tight),
            _characterTabWidget = new TabsWidget { _deactivateObjectByDefaultOnHide = false },
            _characterThumbnailImage = picture,
            _nameLabel = new Label { Style = Look.StoryName with { MaxLines = 1 } },
            _headerLabel = new Label { Style = Look.Subtitle },
            _descriptionLabel = new Label { Style = Look.Body with { Size = 38, LineSpacing = 54 } },
            _personalityLabel = new Label { Style = Look.Body with { Color = Look.Soft } },
            _starSignLabel = new Label { Style = Look.Note with { Color = Look.Quiet } },
            _allStoriesFromGameContent = PageMargins.Column("Stories", isBelowHeader: true),
            _animationOnCharacterSelect = new MotionPlayer { Clip = new MotionClip("arrive", Look.ArriveTime) { Alpha = { { 0, 0 }, { Look.ArriveTime, 1 } } } },
            _deactivateObjectByDefaultOnHide = false,
        };
        var faces = page._characterTabContentParent;
        faces.Components.Add(page._characterTabWidget);
        var card = new SceneObject("Card")
        {
            Components = { new LayoutGroup { Spacing = Look.Sections, Widths = ChildSize.Fit, Alignment = new(0, 0.5f) }, new CanvasGroup(), page._animationOnCharacterSelect },
            Children =
            {
                Look.Framed("Portrait", picture, Look.PanelCorner).Sized(400, 500),
                Look.Column("Words", Look.Tight, Look.Words(page._headerLabel, "Header"), Look.Words(page._nameLabel, "Name"), Look.Words(page._descriptionLabel, "Description"),
                    Look.Words(page._personalityLabel, "Personality"), Look.Words(page._starSignLabel, "StarSign")),
            },
        };
        card.Children[1].Components.Add(new LayoutElement { PreferredWidth = 0 });
        var about = Look.Column("About", Look.Groups, faces, card);
        about.Components.Add(new PageMargins { IsBelowHeader = true, IsLast = false });
        var list = AIOVerticalScrollRect.Template("List", Look.Column("Content", 0, about, page._allStoriesFromGameContent));
        page._scrollRect = list.Get<AIOVerticalScrollRect>();
        return new SceneObject("Characters") { Components = { new Canvas { Enabled = false }, new HitTester(), page }, Children = { list } }.Filling();
    }

    public override void Show()
    {
        AIOUniverseOverview.Instance?.TriggerSubPageChanged(this);
        base.Show();
        if (_currentCharacter != null)
            return;
        Clear();
        FillTabs();
        SelectDefaultTab();
    }

    public void SetUniverse(Universe? universe)
    {
        if (universe == null)
            return;
        _charactersList = universe.CharactersList;
        _currentCharacter = null;
        Clear();
        if (!IsShown)
            return;                              // the next show builds the tabs
        FillTabs();
        ResetScrollViewPosition();
        SelectDefaultTab();
    }

    public void SetCurrentCharacterTab(Character? character)
    {
        if (_tabButtonList.Count == 0)
            FillTabs();
        if (character != null)
            _tabButtonList.Find(button => button.ID == character.MachineName)?.Select(displayWindow: true);
    }

    public void ResetScrollViewPosition() => _scrollRect?.verticalNormalizedPosition = 1;

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_currentCharacter is not { } character)
            return;
        _nameLabel?.Text = $"<b>{character.DisplayFirstname}</b><size=75%> {character.DisplayLastname}</size>";
        _headerLabel?.Text = character.DisplayHeader;
        _descriptionLabel?.Text = character.DisplayDescription;
        _personalityLabel?.Text = character.DisplayPersonality;
        _starSignLabel?.Text = character.DisplayStarSign;
    }

    private void Clear()
    {
        foreach (var button in _tabButtonList)
            button.OnSelectEvent -= OnTabSelected;
        _tabButtonList.Clear();
        _characterTabWidget?.Clear();
        ClearSections();
    }

    private void ClearSections()
    {
        foreach (var section in _allStoriesSections.Where(Alive))
            section.Owner.Destroy();
        _allStoriesSections = [];
    }

    private void FillTabs()
    {
        if (_characterTabItemTemplate == null || _characterTabContentParent == null)
            return;
        foreach (var character in _charactersList.Where(static character => character.IsDisplayable))
        {
            var item = _characterTabItemTemplate.Make();
            _characterTabContentParent.Children.Add(item);
            item.Name = character.MachineName;
            var button = item.Get<AIOCharactersTabButton>()!;
            button.SetCharacter(character);
            button.OnSelectEvent += OnTabSelected;
            _tabButtonList.Add(button);
            _characterTabWidget?.RegisterButton(button);
        }
    }

    private void SelectDefaultTab()
    {
        if (_tabButtonList is [var first, ..])
            first.Select(displayWindow: true);
        else
            LogManager.Instance.Log(nameof(AIOCharactersPage), LogLevel.DEBUG, "There is no character to display", "");
    }

    private void OnTabSelected(TabButton button)
    {
        if (_charactersList.FirstOrDefault(character => character.MachineName == button.ID) is not { } character || character == _currentCharacter)
            return;
        _currentCharacter = character;
        UpdateCard(character);
    }

    private void UpdateCard(Character character)
    {
        _characterThumbnailImage?.Color = Color.White.WithAlpha(0);
        character.GetAsyncThumbnailSprite(sprite =>
        {
            if (Alive(this) && character == _currentCharacter)
                _characterThumbnailImage.DisplayAsyncSprite(sprite, null, 1, Look.ArriveTime);
        });
        OnLocalizeEventHandler();
        ClearSections();
        if (_allStoriesFromGameContent != null)
        {
            void Take(List<AIOAbstractSection> sections)
            {
                _allStoriesSections = sections;
                foreach (var section in sections)
                    section.Show();
            }
            var layout = new Json { ["sections"] = Json.List($"all_stories_character-{character.Universe.MachineName}${character.MachineName}") };
            StartRoutine(AIOToolsSections.AsyncInstantiateSectionsHierarchy("sections", layout, _allStoriesFromGameContent, null, 1, Take, sections =>
            {
                Take(sections);
                TriggerProcessScripts();
            }));
        }
        if (_animationOnCharacterSelect is { } animation)
        {
            animation.Stop();
            animation.Play();
        }
        TriggerProcessScripts();
    }
}
