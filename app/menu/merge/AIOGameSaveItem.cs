using Corvelle.Engine;
using GameSaveTransfer = Corvelle.SavesManager.Profile.GameSaveTransfer;

namespace Corvelle;

/// <summary>One of two saves of a game, to choose from.</summary>
internal sealed class AIOGameSaveItem : TabButton
{
    private const string OwnIcon = "Main/Assets/GamesStoreIcon/game_icon_main";
    private const float Width = 724, Height = 464, IconSize = 200;

    internal readonly Label _gameNameLabel = new() { Style = Look.SectionTitle };
    internal readonly Label _progressionLabel = new() { Style = Look.Body with { Color = Look.Soft } };
    internal readonly Picture _thumbnail = new();
    internal readonly Label _secretScenesLabel = Number();
    internal readonly Label _vlyLabel = Number();
    internal readonly Label _energyLabel = Number();
    internal SceneObject _infos = null!;

    private GameSaveTransfer? _gameSave;

    /// <summary>The one that is here already.</summary>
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
        if (_local)
            _thumbnail.Expect(static show => Artwork.Load(OwnIcon, show));
        else
            _thumbnail.Expect(game.GetAsyncGameIconSprite);
        _infos.Active = (save.secret_scenes, save.vly, save.bonus_energy) != (0, 0, 0);
        _secretScenesLabel.Text = $"{save.secret_scenes}/{game.GetAllSecretScenes().Count}";
        _vlyLabel.Text = $"{save.vly}/{game.VelamyStories.Count}";
        _energyLabel.Text = $"+{save.bonus_energy}";
        OnLocalizeEventHandler();
    }

    public SceneObject Build(string name)
    {
        var (ground, ring, line) = (Look.Ground(Look.CardCorner, Look.Saltlight.Key), Surround.Ring(Look.CardCorner), Look.LineUnder(Look.Saltlight));
        (_image, _spriteBehaviour, _colorOn, _colorOff) = (ground, SpriteBehaviour.Colorize, Look.Saltlight.KeyUnderPointer, Look.Saltlight.Key);
        _deactivateObjectByDefaultOnHide = false;
        (line.Rect.Anchor, line.Rect.Pivot, line.Active) = (default, default, false);
        (line.Rect.AnchoredPosition, line.Rect.SizeDelta) = (new(48, 0), new(96, 6));
        OnSelectEvent += _ => line.Active = true;
        OnDeselectEvent += _ => line.Active = false;
        var button = new Button { Clicked = Choose };
        _infos = Look.Row("Infos", Look.Groups,
            Counter(IconName.Key, _secretScenesLabel, "SEASON_SECRET_SCENES"), Counter(IconName.Diamond, _vlyLabel, "SEASON_BONUS_STORIES"), Counter(IconName.Energy, _energyLabel, "ENERGIE"));
        var words = Look.Column("Words", Look.Hair, Look.Words(_gameNameLabel, "Title"), Look.Words(_progressionLabel, "Place")).Arranged(alignment: new(0, 0.5f));
        var light = Look.Ground(Look.CardCorner, Color.Clear);
        light.CatchesPointer = ground.CatchesPointer = false;
        return new SceneObject(name)
        {
            Components = { new HitArea(), ground, light, ring, new RowLight(button) { Light = light, Ring = ring }, button, this },
            Children =
            {
                Look.Framed("Icon", _thumbnail, Look.Groups).At(48, 48, IconSize, IconSize),
                words.At(48 + IconSize + Look.Groups, 48, Width - IconSize - 48 - 2 * Look.Groups, IconSize),
                _infos.At(48, 48 + IconSize + Look.Sections, Width - 2 * 48, 110),
                line,
            },
        }.Sized(Width, Height);
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_gameSave is not { } save)
            return;
        _progressionLabel.Text = SavesManager.GetChapterString(save.chapter, save.season, save.season_chapter);
        _gameNameLabel.Text = Progression.Instance.GetGame(save.id)?.DisplayName ?? "";
    }

    private static Label Number() => new() { Style = Look.SectionTitle with { MaxLines = 1 } };

    private static SceneObject Counter(IconName icon, Label number, string key) => Look.Column(key, 0,
        Look.Row("Count", 12, Look.Image(icon, 40, Look.Saltlight.Accent).Sized(40), Look.Words(number, "Number")), Look.Text("", Look.Small).Saying(key));

    /// <summary>The pointer has chosen it on its way down; keys choose it here.</summary>
    private void Choose()
    {
        PlaySoundOneShot(InterfaceSounds.Tab);
        if (!IsSelected)
            SelectTab(displayWindow: true);
    }
}
