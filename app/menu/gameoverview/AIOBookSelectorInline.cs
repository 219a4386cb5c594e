using Corvelle.Engine;

namespace Corvelle;

/// <summary>The seasons of a game side by side. Selecting another one opens its page.</summary>
internal sealed class AIOBookSelectorInline : TabsWidget
{
    /// <summary>If a game has more seasons, this selector is hidden, because there is no room for them beside the page's tabs.</summary>
    private const int MostSeasons = 5;

    internal Template _templateItem = null!;
    private AbstractBook? _book;

    /// <summary>The parent of the tabs.</summary>
    internal SceneObject _content = null!;

    public static SceneObject Template()
    {
        var selector = new AIOBookSelectorInline { _templateItem = new Template(static () => TabLine.Tab(new TabButton { _canSelectOnStart = false })) };
        var row = TabLine.Build(nameof(AIOBookSelectorInline), selector);
        selector._content = row.Find("Tabs")!;
        selector._content.Arranged(alignment: new(1, 0.5f));
        return row;
    }

    public void SetBook(AbstractBook book)
    {
        bool isSameGame = _book != null && _book.BookGame == book.BookGame;
        _book = book;
        if (!isSameGame)
            UpdateUI();
        else if (book is Season season)
            SelectButton(IdOf(season));          // it may have been selected elsewhere
    }

    public void UpdateUI()
    {
        if (_book == null)
        {
            Log.Error("Book is null");
            return;
        }
        Clear();
        foreach (var season in _book.BookGame.Seasons)
            RegisterButton(CreateButton(season));
        Owner.Active = _book.BookGame.Seasons.Count is > 1 and <= MostSeasons;
    }

    public void OnClickOnItem(TabButton button)
    {
        if (button.Parameters.GetData<Season>("season") is { } season && season != _book)
            AIOGameOverview.Instance?.Open(AIOGameOverview.For(season));
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_book != null)
            UpdateUI();
    }

    private static string IdOf(Season season) => $"{season.SeasonIndex}";

    private TabButton CreateButton(Season season)
    {
        var button = _templateItem.MakeIn<TabButton>(_content);
        button.Owner.Name = season.MachineName;
        button.Text = season.DisplayName;
        button.Parameters.Add("season", season);
        button.ID = IdOf(season);
        button.IsSelected = season == _book;
        button.OnSelectEvent += OnClickOnItem;
        return button;
    }
}
