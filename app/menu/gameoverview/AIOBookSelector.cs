using Corvelle.Engine;

namespace Corvelle;

/// <summary>The name of a season. A tap opens the list of those that are out; another one opens its page.</summary>
internal sealed class AIOBookSelector : VantorUI
{
    private const double SecondsToCover = 0.7, SecondsAfterList = 0.1;

    /// <summary>Says that there are others.</summary>
    internal SceneObject? _triangle;
    internal Label? _label;
    internal DropDownFullscreenWidget? _dropdown;
    internal Template? _dropdownItemTemplate;

    /// <summary>Where there is only one season.</summary>
    internal UI_Tooltip.ToolTipInfos _toolTipInfos;

    private AbstractBook? _book;
    private DropDownButtonWidget? _selectedButton;

    protected override bool IsPart => true;

    private Game Game => _book!.BookGame;

    public static SceneObject Template()
    {
        var label = new Label();
        var triangle = Look.Image(IconName.Down, 28, Look.Soft).Sized(28);
        var list = DropDownFullscreenWidget.Template();
        var selector = new AIOBookSelector
        {
            _label = label,
            _triangle = triangle,
            _dropdown = list.Get<DropDownFullscreenWidget>(),
            _dropdownItemTemplate = new Template(DropDownButtonWidget.Template),
        };
        var button = Look.Button("Seasons", selector.UI_Click, words: label).Sized(height: Look.SmallHeight);
        var face = button.Find("Face")!;
        face.Get<LayoutGroup>()!.Padding = new(Look.Between, 0);
        face.Children.Add(triangle);
        selector._toolTipInfos = new(button, "AIO_SEASON_SINGLE");
        return new SceneObject(nameof(AIOBookSelector)) { Components = { new LayoutGroup(), selector }, Children = { button, new SceneObject("List") { Components = { new LayoutElement { PreferredWidth = 0, PreferredHeight = 0 } }, Children = { list } } } };
    }

    public void SetBook(AbstractBook book)
    {
        _book = book;
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (_book == null)
        {
            LogManager.Instance.Log(nameof(AIOBookSelector), LogLevel.ERROR, "Book is null", "");
            return;
        }
        OnLocalizeEventHandler();
        _triangle?.Active = Game.Seasons.Count > 1;
    }

    public void UI_Click()
    {
        if (_book == null)
            return;
        if (Game.Seasons.Count <= 1)
        {
            UI_Tooltip.Instance?.Show(_toolTipInfos);
            return;
        }
        if (_dropdown == null)
            return;
        _dropdown.Clear();
        if (_dropdownItemTemplate != null)
        {
            foreach (var season in Game.ReleasedSeasons)
                _dropdown.AddItem($"{season.SeasonIndex}", CreateItem(_dropdownItemTemplate, season));
        }
        _dropdown.Show();
    }

    public void OnClickOnDropdownItem(DropDownButtonWidget button)
    {
        if (AIOGameOverview.Instance == null || button.Parameters.GetData<Season>("season") == null)
            return;
        if (Alive(_selectedButton))
            _selectedButton.SetSelected(false);
        button.SetSelected(true);
        _selectedButton = button;
        StartRoutine(nameof(LoadingGameOverviewPage), LoadingGameOverviewPage());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_book != null)
            _label?.Text = _book.DisplayName;
    }

    private SceneObject CreateItem(Template template, Season season)
    {
        var item = template.Make();
        if (item.Get<DropDownButtonWidget>() is not { } button)
            return item;
        button.Parameters.Add("season", season);
        button.Parameters.Add("navFrame", NavigationService.Instance.CurrentFrame?.Name);
        button.DisplayText = season.DisplayName;
        button.OnClickOnWidget += OnClickOnDropdownItem;
        button.SetSelected(season == _book);
        if (season == _book)
            _selectedButton = button;
        return item;
    }

    private async Steps LoadingGameOverviewPage()
    {
        var parameters = _selectedButton!.Parameters;
        LoadingManager.Instance.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
        Action uncover = LoadingManager.Instance.Cover().Dispose;
        try
        {
            await Wait.Seconds(SecondsToCover);
            _dropdown?.Hide();
            await Wait.Until(() => _dropdown is not { IsShown: true });
            await Wait.Seconds(SecondsAfterList);
            AIOGameOverview.Instance?.Show(parameters);
            await Wait.Seconds(SecondsToCover);
        }
        finally
        {
            uncover();                           // also when another season was chosen meanwhile, or the page left
        }
    }
}
