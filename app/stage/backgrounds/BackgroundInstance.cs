using System.Drawing;
using System.Numerics;
using Corvelle.Engine;
using Color = Corvelle.Engine.Color;

namespace Corvelle;

/// <summary>One background: a sharp picture, and in front of it a blurred version, which is visible while figures are on the stage.</summary>
internal sealed class BackgroundInstance : VantorComponent
{
    public const string Black = "noir", White = "blanc";

    /// <summary>Pictures of secret scenes are scaled to this width.</summary>
    private const int SECRETSCENE_REFERENCE_WIDTH = 2048;
    private const float PlainColorScale = 64;
    private const float SideMargin = 0.2f;
    private const int OrdersBehind = 10;
    private const float BlurTime = 0.5f;
    private const float NearerWithFigures = 0.05f;
    private const float ZoomTime = 0.2f;

    private CrossOver _source;
    private SpriteController _rootSpriteController = null!;
    private SpriteController? _normal;
    private SpriteController? _blurred;
    private RectangleF _cameraBounds;

    /// <summary>Whether a missing picture was reported. It is searched for again with each line, but reported only once.</summary>
    private bool _isReported;

    public BackgroundsController? Controller { get; set; }

    public SceneryParameters SceneryParameters { get; set; }

    public string TemplateName => _source.Name;

    /// <summary>The game that the picture belongs to; null if the line names none.</summary>
    public string? Game => _source.Game;

    /// <summary>The universe that the picture belongs to; null if the line names neither it nor a game.</summary>
    public string? Universe => _source.Universe;

    public bool IsBlurOn { get; private set; }

    /// <summary>Whether loading has ended. Pictures that don't exist may be missing.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>Its pictures can be shown without delay.</summary>
    public bool IsPrepared => _blurred is null or { IsPrepared: true } && _normal is null or { IsPrepared: true };

    /// <summary>Whether it is fading in. Until it has, the backgrounds behind it are still visible.</summary>
    public bool IsFadingIn => _normal is { IsFadingIn: true };

    /// <summary>The sharp picture; null until it is loaded.</summary>
    public Sprite? Picture => SpriteOf(_normal);

    /// <summary>Its pictures, for pages that show the current place; null for a plain colour.</summary>
    public StagePlace? Place =>
        TemplateName is not (Black or White) && Picture is { } picture ? new(TemplateName, picture, SpriteOf(_blurred) ?? picture) : null;

    public static SceneObject SharpTemplate() => PictureTemplate(scale: 1);

    /// <summary>Scaled by 4, because blurred pictures are stored at a quarter of the size.</summary>
    public static SceneObject BlurredTemplate() => PictureTemplate(scale: 4);

    public static SceneObject WonPictureTemplate() => new() { Children = { PictureTemplate(scale: 1) } };

    /// <param name="key">Name of the picture, "?" and the number of its slot.</param>
    public static BackgroundInstance Create(string key, in SceneryParameters record, SceneObject parent)
    {
        key = key.Trim();
        var instance = new BackgroundInstance { SceneryParameters = record, _source = CrossOver.Read(key.Split('?')[0]) };
        parent.Children.Add(new SceneObject(key) { Components = { instance } });
        return instance;
    }

    /// <summary>Loads the pictures that are still missing.</summary>
    public void Load() => StartRoutine(nameof(Load), LoadRoutine());

    public void Launch()
    {
        UpdateImage();
        StartZoom();
        UpdateZ();
        StartTranslate();
        ConstraintPositionToViewport();
    }

    public void Destroy() => Owner.Destroy();

    public void UpdateImage()
    {
        var (word, time) = SceneryParameters.ReadFade();
        if (_blurred != null && Controller?.CharactersController is { } figures)
        {
            IsBlurOn = figures.HasCharactersOnScreen;
            if (IsBlurOn && _blurred.Alpha < 1)
                _blurred.FadeIn(word == "in" ? time : BlurTime);
            else if (!IsBlurOn && _blurred.Alpha > 0)
                _blurred.FadeOut(word == "out" ? time : BlurTime);
        }
        if (word == "out")
            _normal?.FadeOut(time);
        else
            _normal?.FadeIn(word == "in" ? time : 0);
    }

    public void StartZoom()
    {
        bool isNearer = Controller?.CharactersController is { HasCharactersZoomedOnScreen: true };
        if (string.IsNullOrEmpty(SceneryParameters.zoomExpression))
        {
            float target = isNearer ? 1 + NearerWithFigures : 1;
            _rootSpriteController.Zoom(new(target), !isNearer && _rootSpriteController.ZoomValue == 1 ? 0 : ZoomTime);
            return;
        }
        string[] parts = SceneryParameters.zoomExpression.Split('|');
        if (parts[0] == "")
            return;
        float scale = MathAndConversions.FloatParse(parts[0]);
        if (scale != 0)
            scale = MathF.CopySign(Math.Max(1, Math.Abs(scale)), scale);
        float time = parts.Length > 1 ? MathAndConversions.FloatParse(parts[1]) : 0;
        if (isNearer)
        {
            scale += MathF.CopySign(NearerWithFigures, scale);
            time = time == 0 ? ZoomTime : time;
        }
        _rootSpriteController.Zoom(new(scale, Math.Abs(scale)), time);
    }

    /// <summary>A picture that fades in is in front of the others, one that fades out behind them. Otherwise higher slots are in front.</summary>
    public void UpdateZ()
    {
        Rect.Z = 10 - SceneryParameters.id;
        string fade = SceneryParameters.fadeExpression ?? "";
        int order = fade.Contains("out") ? -1 : fade.Contains("in") ? 2 : 0;
        _normal?.SortingOrder = order;
        _blurred?.SortingOrder = order + 1;
    }

    /// <summary>Moves it behind all current backgrounds. Each call moves it farther back.</summary>
    public void StepBack()
    {
        _normal?.SortingOrder -= OrdersBehind;
        _blurred?.SortingOrder -= OrdersBehind;
    }

    public void StartTranslate() => _rootSpriteController.StartTranslation(SceneryParameters);

    /// <summary>Corrects the position so that the picture always covers the whole view.</summary>
    public void ConstraintPositionToViewport()
    {
        var (min, max) = _rootSpriteController.Bounds;
        if (min == max)
            return;
        var room = Vector2.Abs((max - min) / 2 - new Vector2(_cameraBounds.Width, _cameraBounds.Height) / 2);
        var parent = Owner.Parent!.Rect.WorldPosition;
        float scale = _rootSpriteController.ZoomValue;
        var low = new Vector2(-(room.X + (parent.X - SideMargin) * scale), -(room.Y - parent.Y * scale));
        var high = new Vector2(room.X - (parent.X + SideMargin) * scale, room.Y - parent.Y * scale);
        Rect.LocalPosition = Vector2.Min(Vector2.Max(Rect.LocalPosition, low), high);    // if the picture is too small for both limits, the upper one is used
    }

    public async Coroutine<SpriteController?> LoadNormal()
    {
        if (_normal == null)
        {
            await EnsureCDNConfigForCrossOver();
            _normal = AddPicture("background", await TextureContentHandler.Find($"bg/{TemplateName}", Game, Universe), 0);
            if (_normal == null
                && Progression.Instance is { CurrentGame: not null, CurrentChapter: { } chapter }
                && chapter.GetSecretScene(TemplateName) is { } scene)
                _normal = AddPicture("secretscene", await scene.GetSprite(), 0);
            if (_normal == null)
                _normal = await AddSecretScenePicture("bg", 0);
            if (_normal == null && !_isReported)
            {
                _isReported = true;
                RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset($"bg/{TemplateName}", MissingAssetType.BACKGROUND);
            }
        }
        return _normal;
    }

    public async Coroutine<SpriteController?> LoadBlurred()
    {
        if (_blurred == null)
        {
            await EnsureCDNConfigForCrossOver();
            _blurred = AddPicture("backgroundBlur", await TextureContentHandler.Find($"bg_flou/{TemplateName}", Game, Universe), 1);
            if (_blurred == null)
                _blurred = await AddSecretScenePicture("bg_flou", 1);
        }
        return _blurred;
    }

    /// <summary>If the picture belongs to another game, waits until the list of that game's contents is loaded.</summary>
    public async Coroutine EnsureCDNConfigForCrossOver()
    {
        if (_source.FindOwner() is not { } owner)
            return;
        _source = _source with { Universe = owner.Universe.MachineName };
        await _source.EnsureCDNConfigForCrossOver();
    }

    public void OnReloadEvent() => Load();

    protected override void OnCreate()
    {
        _cameraBounds = Camera.Main?.OrthographicBounds() ?? default;
        _rootSpriteController = new SpriteController();
        Owner.Components.Add(_rootSpriteController);
        HistoireGoogleFU.GetInstance()?.OnReloadEvent += OnReloadEvent;
        WhenDestroyed(() => HistoireGoogleFU.GetInstance()?.OnReloadEvent -= OnReloadEvent);
    }

    protected override void OnAfterFrame() => ConstraintPositionToViewport();

    private static Sprite? SpriteOf(SpriteController? picture) => picture?.Owner.GetBelow<StageSprite>().FirstOrDefault()?.Sprite;

    private static SceneObject PictureTemplate(float scale) =>
        new("picture") { Components = { new StageSprite { Layer = LayerSorting.LayerBg } }, Rect = { Scale = new(scale) } };

    private async Coroutine LoadRoutine()
    {
        // In this type of story backgrounds are never blurred. Otherwise both pictures are decoded at the same time.
        bool isBlurred = Progression.Instance.GetCurrentSeason()?.Type != AbstractBook.BookType.LongRunner;
        var blurring = isBlurred ? StartRoutine(nameof(LoadBlurred), LoadBlurred()) : null;
        await LoadNormal();
        await Wait.For(blurring);
        await Wait.Until(() => IsPrepared);
        IsLoaded = true;
    }

    /// <summary>Adds the picture of the secret scene with this name. Its lowest quarter is cut off, as it contains a smaller picture.</summary>
    private async Coroutine<SpriteController?> AddSecretScenePicture(string folder, int order)
    {
        var sprite = await TextureContentHandler.Find($"gain/{TemplateName}", Game, Universe);
        if (sprite == null)
            Log.Error("Asset can't be found :", $"{folder}/{TemplateName} ({Game}, {Universe})");
        return AddPicture("secretscene", SecretScene.SecretSceneSprite.Cut(sprite?.Texture).mainSprite, order);
    }

    private SpriteController? AddPicture(string template, Sprite? sprite, int order)
    {
        if (sprite == null || Resources.Instance.Record<Template>(template)?.Make() is not { } picture)
            return null;
        var holder = picture.Get<StageSprite>() == null ? picture.Children[0] : picture;
        if (holder != picture)
            holder.Rect.Scale = new(SECRETSCENE_REFERENCE_WIDTH / sprite.Texture.Width);
        if (TemplateName is Black or White)
            picture.Rect.Scale = new(PlainColorScale);
        var shown = holder.Get<StageSprite>()!;
        shown.Sprite = sprite;
        // The colour stays on the sprite: the mood is shared with all other backgrounds.
        shown.Color = (TemplateName == Black ? Color.Black : Color.White).WithAlpha(0);
        shown.Order = order;
        if (ConfigSettings.Settings.useLooks)
            shown.Mood = LooksController.Instance.BackgroundMaterial.Mood;
        var controller = new SpriteController();
        picture.Components.Add(controller);
        Owner.Children.Add(picture);
        return controller;
    }
}
