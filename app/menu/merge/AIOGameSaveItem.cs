/*
 * Shows one save as a selectable card with icon, game name, chapter and three counters. Build
 * creates the objects and must run before UpdateUI, which needs the counter row. For each save,
 * SetGameSave only stores the data and UpdateUI then writes it into the labels. The card is a tab,
 * so selection and its events come from TabButton, and AIOSaveTransferMergePopup reads the chosen
 * save through GameSave.
 */
using Corvelle.Engine;
using GameSaveTransfer = Corvelle.SavesManager.Profile.GameSaveTransfer;

namespace Corvelle;

/// <summary>The card of a save. The reader selects one of two saves of the same game.</summary>
internal sealed class AIOGameSaveItem : TabButton
{
    private const string OwnIcon = "Main/Assets/GamesStoreIcon/game_icon_main";
    private const float Width = 724, Height = 464, IconSize = 200;

    internal readonly Label _gameNameLabel = new() { Style = Theme.SectionTitle };
    internal readonly Label _progressionLabel = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };
    internal readonly Picture _thumbnail = new();
    internal readonly Label _secretScenesLabel = Number();
    internal readonly Label _vlyLabel = Number();
    internal readonly Label _energyLabel = Number();
    internal SceneObject _infos = null!;

    /// <summary>
    /// Null until SetGameSave is called, and also for the local card when the game wasn't read in
    /// this app. UpdateUI then leaves the card as it is.
    /// </summary>
    private GameSaveTransfer? _gameSave;

    /// <summary>Whether this is the save that was already in this app.</summary>
    private bool _local;

    public GameSaveTransfer? GameSave => _gameSave;

    public void SetGameSave(GameSaveTransfer? gameSave, bool local) => (_gameSave, _local) = (gameSave, local);

    public void UpdateUI()
    {
        if (_gameSave is not { } save)
            return;
        if (Progression.Instance.GetGame(save.id) is not { } game)
        {
            Log.Error($"Game has not been found for id : {save.id}");
            return;
        }
        // The local save gets this app's own icon, the other one the icon of its game.
        if (_local)
            _thumbnail.Expect(static show => Artwork.Load(OwnIcon, show));
        else
            _thumbnail.Expect(game.GetAsyncGameIconSprite);
        // The row disappears only if all three values are 0. With 0, 2 and 0 it stays, and the
        // last counter reads "+0".
        _infos.Active = (save.secret_scenes, save.vly, save.bonus_energy) != (0, 0, 0);
        _secretScenesLabel.Text = $"{save.secret_scenes}/{game.GetAllSecretScenes().Count}";
        _vlyLabel.Text = $"{save.vly}/{game.VelamyStories.Count}";
        _energyLabel.Text = $"+{save.bonus_energy}";
        // Name and chapter are written there, so that a change of language can renew them without
        // the rest.
        OnLocalizeEventHandler();
    }

    public SceneObject Build(string name)
    {
        var ground = Theme.Background(Theme.CardCorner, Theme.Saltlight.Key);
        var ring = OuterEffect.Ring(Theme.CardCorner);
        var line = Theme.LineUnder(Theme.Saltlight);
        _image = ground;
        _spriteBehaviour = SpriteBehaviour.Colorize;
        _colorOn = Theme.Saltlight.KeyUnderPointer;
        _colorOff = Theme.Saltlight.Key;
        // Hiding the card doesn't deactivate its object; the popup sets the local card's
        // Owner.Active itself.
        _deactivateObjectByDefaultOnHide = false;
        // Anchor and pivot are both (0, 0), so the position below counts from the card's corner.
        // The line is visible only while the card is selected.
        line.Rect.Anchor = default;
        line.Rect.Pivot = default;
        line.Active = false;
        (line.Rect.AnchoredPosition, line.Rect.SizeDelta) = (new(48, 0), new(96, 6));
        OnSelectEvent += _ => line.Active = true;
        OnDeselectEvent += _ => line.Active = false;
        var button = new Button { Clicked = Choose };
        _infos = Theme.Row("Infos", Theme.GroupGap,
            Counter(IconName.Key, _secretScenesLabel, "SEASON_SECRET_SCENES"),
            Counter(IconName.Diamond, _vlyLabel, "SEASON_BONUS_STORIES"),
            Counter(IconName.Energy, _energyLabel, "ENERGIE"));
        var words = Theme.Column("Words", Theme.TinyGap, Theme.Text(_gameNameLabel, "Title"), Theme.Text(_progressionLabel, "Place"))
            .Arranged(alignment: new(0, 0.5f));
        var light = Theme.Background(Theme.CardCorner, Color.Clear);
        light.CatchesPointer = ground.CatchesPointer = false;
        // The words start at 48 + 200 + GroupGap and are 476 - 2 * GroupGap wide, so they end one
        // GroupGap before the card's edge at 724. A change of Width or IconSize keeps that
        // distance.
        return new SceneObject(name)
        {
            Components = { new HitArea(), ground, light, ring, new RowLight(button) { Light = light, Ring = ring }, button, this },
            Children =
            {
                Theme.Framed("Icon", _thumbnail, Theme.GroupGap).At(48, 48, IconSize, IconSize),
                words.At(48 + IconSize + Theme.GroupGap, 48, Width - IconSize - 48 - 2 * Theme.GroupGap, IconSize),
                _infos.At(48, 48 + IconSize + Theme.SectionGap, Width - 2 * 48, 110),
                line,
            },
        }.Sized(Width, Height);
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_gameSave is not { } save)
            return;
        _progressionLabel.Text = SavesManager.GetChapterString(save.chapter, save.season, save.season_chapter);
        // The game is looked up again, since this can also run without UpdateUI's check; an
        // unknown game gives an empty name.
        _gameNameLabel.Text = Progression.Instance.GetGame(save.id)?.DisplayName ?? "";
    }

    private static Label Number() => new() { Style = Theme.SectionTitle with { MaxLines = 1 } };

    private static SceneObject Counter(IconName icon, Label number, string key) => Theme.Column(key, 0,
        Theme.Row("Count", 12, Theme.Image(icon, 40, Theme.Saltlight.Accent).Sized(40), Theme.Text(number, "Number")),
        Theme.Text("", Theme.Small).Localized(key));

    /// <summary>Selects the save if the card was pressed by keyboard. With the pointer, it is selected as soon as the press begins.</summary>
    private void Choose()
    {
        // The sound is played on each click, even if the pointer has already selected the card.
        PlaySoundOneShot(InterfaceSounds.Tab);
        if (!IsSelected)
            SelectTab(displayWindow: true);
    }
}
