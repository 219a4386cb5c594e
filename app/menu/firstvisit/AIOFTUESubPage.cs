using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A step of the first visit. It registers with the <see cref="AIOFirstTimeUserExperience"/>, which opens it by name.</summary>
internal partial class AIOFTUESubPage : NamedPage<AIOFTUESubPage>
{
    internal readonly Label _titleLabel = new() { Style = Theme.PageTitle };
    internal readonly Label _descriptionLabel = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };

    /// <summary>Delay before the answers appear when the question is shown for the first time, in seconds.</summary>
    internal float _timeScrollRectAppeareance = 2;

    /// <summary>Delay between the appearance of two cards, in seconds.</summary>
    internal float _timeItemScrollRectAppeareance = 0.3f;

    protected AIOFirstTimeUserExperience? _ftuePage;

    private const double BetweenHiding = 0.05;

    private readonly List<AIOFTUEButton> _listItem = [];
    private FTUEItem? _currentItem;
    private bool _isShowDone;
    private bool _willPlayAnimationSave;

    /// <param name="parameters">"page": the step to show.</param>
    public override void Show(UIParameters? parameters)
    {
        if (parameters != null)
            LoadPage(parameters.GetData<FTUEItem>("page"));
        base.Show(parameters);
    }

    public override void Show()
    {
        _isShowDone = false;
        if (_ftuePage is { } root && root != this)
        {
            root.SetCurrentPage(this);
            root.ShowRoot();
        }
        _willPlayAnimationSave = WillPlayAnimation;
        base.Show();
    }

    public void GoBack(int step)
    {
        _ftuePage?.TrackFTUEData("Previous", step);
        NavigationService.Instance.GoBack();
    }

    public void LoadPage(FTUEItem? pageInfos)
    {
        if (pageInfos == null)
            return;
        _currentItem = pageInfos;
        OnLocalizeEventHandler();
        if (!pageInfos.ItemsList.HasValue)
            return;
        int count = 0;
        foreach (var key in pageInfos.ItemsList.Items)
            CreateScrollViewItem(key.Text ?? "", count++);
        foreach (var surplus in _listItem.Skip(count))
        {
            surplus.Hide();
            surplus.Owner.Active = false;
        }
    }

    /// <summary>Fills the card at an index, and creates it if there is none yet.</summary>
    public AIOFTUEButton CreateScrollViewItem(string key, int index)
    {
        if (index < _listItem.Count)
            _listItem[index].Owner.Active = true;
        else
            AddCard(_itemTemplate!.MakeIn<AIOFTUEButton>(_parentItem!));
        _listItem[index].SetKey(key);
        return _listItem[index];
    }

    /// <summary>Starts the game of the selected card, or opens the next question if the card isn't a game.</summary>
    public void OnClickOnItem(AiOClickableObject item)
    {
        if (!_isShowDone || item is not AIOFTUEButton card || _ftuePage is not { } root)
            return;
        if (card.Game is { } game)
        {
            root.PlayGame(game);
            return;
        }
        root.TrackFTUEData($"Choose {card.Key}", 2);
        root.ShowPage($"step_{_currentItem!.PageIndex + 1}_{card.Key}");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var card in _parentItem?.GetBelow<AIOFTUEButton>(inactive: true) ?? [])
            AddCard(card);
        if (_itemTemplate != null)
            Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("ftue_start"), sprite => _roomLight!.Source = sprite);
    }

    protected override void OnFirstFrame()
    {
        _ftuePage = AIOFirstTimeUserExperience.Instance;
        _ftuePage?.RegisterPage(this);
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_currentItem == null)
            return;
        _titleLabel.Text = Find($"AIO_FTUE_{_currentItem.PageIndex}_TITLE");
        _descriptionLabel.Text = Find($"AIO_FTUE_{_currentItem.PageIndex}_DESC");
    }

    protected override async Coroutine ShowItemsRoutine()
    {
        if (_willPlayAnimationSave)
            await Wait.Seconds(_timeScrollRectAppeareance);
        foreach (var card in _listItem.FindAll(static card => card.Owner.Active))
        {
            card.Show();
            await Wait.Seconds(_timeItemScrollRectAppeareance);
        }
        _isShowDone = true;
    }

    protected override async Coroutine HideItemsRoutine()
    {
        foreach (var card in _listItem.ToArray())
        {
            card.Hide();
            await Wait.Seconds(BetweenHiding);
        }
    }

    /// <summary>Returns the translation of a key, or an empty text if there is none.</summary>
    internal static string Find(string key) => i18n.GetInstance().TryGetTranslation(key, out string? text) ? text ?? "" : "";

    private void AddCard(AIOFTUEButton card)
    {
        card.OnClick += OnClickOnItem;
        _listItem.Add(card);
    }

    /// <summary>A step of the first visit, as defined in "ui_ftue".</summary>
    internal sealed record FTUEItem(Json _data)
    {
        public string? ID => _data["id"].Text;

        /// <summary>The number after the first "_"; -1 without one.</summary>
        public int PageIndex =>
            ID?.Split('_') is [_, var number, ..] && int.TryParse(number, CultureInfo.InvariantCulture, out int index) ? index : -1;

        /// <summary>Machine names of games, or keys of further questions.</summary>
        public Json ItemsList => _data["choices"];
    }
}
