/*
 * Shows the current book's name on a button and lets the reader switch to another season of the
 * same game. AIOGameHeader passes its season to SetBook, which stores it and refreshes label and
 * triangle; before that, a tap does nothing. With several seasons, a tap fills the list with a
 * button for each released one, and choosing one asks AIOGameOverview to open it. The label
 * changes only when the page hands the new season back through SetBook.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A button with the name of a season. A tap opens a list of the released seasons; selecting another one there opens its page.</summary>
internal sealed class AIOBookSelector : VantorUI
{
    /// <summary>Shown if there are other seasons.</summary>
    internal readonly SceneObject _triangle = Theme.Image(IconName.Down, 28, Theme.SecondaryTextColor).Sized(28);
    internal readonly Label _label = new();
    internal DropDownFullscreenWidget _dropdown = null!;
    internal readonly Template _dropdownItemTemplate = new(DropDownButtonWidget.Template);

    /// <summary>Opened instead of the list if there is only one season.</summary>
    internal UI_Tooltip.ToolTipInfos _toolTipInfos;

    private AbstractBook? _book;
    /// <summary>
    /// The marked entry of the list, kept so that its mark can be removed when another one is
    /// tapped.
    /// </summary>
    private DropDownButtonWidget? _selectedButton;

    protected override bool IsPart => true;

    /// <summary>
    /// Needs a book, so callers check _book for null first.
    /// </summary>
    private Game Game => _book!.BookGame;

    public static SceneObject Template() => new AIOBookSelector().Build();

    public void SetBook(AbstractBook book)
    {
        _book = book;
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (_book == null)
        {
            Log.Error("Book is null");
            return;
        }
        OnLocalizeEventHandler();
        // UI_Click tests the same count, so the triangle promises a list just where a tap opens
        // one instead of the tooltip.
        _triangle.Active = Game.Seasons.Count > 1;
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
        // The entries are made anew at each tap, so that their names and the mark follow the
        // current language and book.
        _dropdown.Clear();
        foreach (var season in Game.ReleasedSeasons)
            _dropdown.AddItem($"{season.SeasonIndex}", CreateItem(season));
        _dropdown.Show();
    }

    public void OnClickOnDropdownItem(DropDownButtonWidget button)
    {
        if (AIOGameOverview.Instance is not { } page || button.Parameters.GetData<Season>("season") is not { } season)
            return;
        // The remembered button may belong to an earlier filling of the list and be gone by now.
        if (Alive(_selectedButton))
            _selectedButton.SetSelected(false);
        button.SetSelected(true);
        _selectedButton = button;
        _dropdown.Hide();
        page.Open(AIOGameOverview.For(season));
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_book != null)
            _label.Text = _book.DisplayName;
    }

    private SceneObject CreateItem(Season season)
    {
        var item = _dropdownItemTemplate.Make();
        var button = item.Get<DropDownButtonWidget>()!;
        button.Parameters.Add("season", season);
        button.DisplayText = season.DisplayName;
        button.OnClickOnWidget += OnClickOnDropdownItem;
        button.SetSelected(season == _book);
        if (season == _book)
            _selectedButton = button;
        return item;
    }

    private SceneObject Build()
    {
        var list = DropDownFullscreenWidget.Template();
        _dropdown = list.Get<DropDownFullscreenWidget>()!;
        var button = Theme.Button("Seasons", UI_Click, words: _label).Sized(height: Theme.SmallHeight);
        var face = button.Find("Face")!.Arranged(padding: new(Theme.CardGap, 0));
        face.Children.Add(_triangle);
        _toolTipInfos = new(button, "AIO_SEASON_SINGLE");
        // The list sits in a holder with a preferred size of zero, so that it takes no room beside
        // the button in the layout.
        return new SceneObject(nameof(AIOBookSelector))
        {
            Components = { new LayoutGroup(), this },
            Children =
            {
                button,
                new SceneObject("List") { Components = { new LayoutElement { PreferredWidth = 0, PreferredHeight = 0 } }, Children = { list } },
            },
        };
    }
}
