/*
 * Fills an answer card from a key, which is either the name of a game or the key of a further
 * question. SetKey looks the key up and stores the game or null, and the texts, the pictures and
 * the page's reaction to a click depend on that result. UpdateUI sets the texts at once, while
 * LoadImages requests two pictures that arrive later.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An answer to a question of the first visit: a card with a place, a figure in front of it, and a title.</summary>
internal sealed partial class AIOFTUEButton : AiOClickableObject
{
    internal readonly Label _titleLabel = new() { Style = Theme.PageTitle };
    internal readonly Label _subtitleLabel = new() { Style = Theme.Body.InLines(2) with { Color = Theme.SecondaryTextColor } };
    internal readonly Picture _backgroundImage = new() { CatchesPointer = false };
    internal readonly Picture _foregroundImage = new() { CatchesPointer = false };

    /// <summary>Shown until the picture of the place is loaded.</summary>
    internal SceneObject _loaderState = null!;

    private Game? _game;
    private string _key = "";

    /// <summary>Null if the answer leads to another question.</summary>
    public Game? Game => _game;

    public string Key => _key;

    public void SetKey(string key)
    {
        // Key and game have to be set before UpdateUI, which reads both.
        _key = key;
        Owner.Name = Progression.Instance.TryGetGame(key, out _game) ? $"{key} gameFound : {_game}" : key;
        _shade.Color = Theme.Of(_game?.Universe.MachineName).Background;
        UpdateUI();
    }

    public void UpdateUI()
    {
        OnLocalizeEventHandler();
        if (_game != null)
            UpdateUIGame();
        else
            UpdateUIText();
    }

    /// <summary>
    /// Needs a game, which UpdateUI checks first. The machine name is put in lower case for the
    /// path, while the key of a question is used as it is.
    /// </summary>
    public void UpdateUIGame() => LoadImages(_game!.MachineName.ToLowerInvariant());

    public void UpdateUIText() => LoadImages(_key);

    public void LoadImages(string key)
    {
        // Shown again on each load, because the page reuses its cards for other keys.
        _loaderState.Active = true;
        Ask(_backgroundImage, "ftue_item_background", key, sprite =>
        {
            _loaderState.Active = false;
            _light.ShineLike(sprite);
        });
        Ask(_foregroundImage, "ftue_item_foreground", key, null);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Arrange();
    }

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    protected override void OnLocalizeEventHandler()
    {
        // The key "sea" gives FTUE_SEA_TITLE and FTUE_SEA_DESC. A missing translation leaves the
        // label empty.
        string branch = $"FTUE_{_key.ToUpperInvariant()}";
        _titleLabel.Text = _game?.DisplayName ?? AIOFTUESubPage.Find($"{branch}_TITLE");
        _subtitleLabel.Text = _game != null ? _game.DisplaySubtitle ?? "" : AIOFTUESubPage.Find($"{branch}_DESC");
    }

    /// <summary>
    /// The sprite can be null. It is passed on for display in either case, but the callback runs
    /// only with a real picture.
    /// </summary>
    private static void Ask(Picture picture, string path, string key, Action<Sprite>? shown) => picture.Expect(
        show => Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat(path, key), show),
        sprite =>
        {
            picture.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
            if (sprite != null)
                shown?.Invoke(sprite);
        });
}
