using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// One figure on the stage. The parent of its object is scaled by the figure's distance. The object itself has the position on the stage, and
/// becomes a little larger while the figure speaks.
/// </summary>
internal sealed class CharacterInstance : VantorComponent
{
    private const float ZoomTime = 0.2f;

    private static readonly Vector2 _outOfSight = new(5000);

    private readonly CanvasGroup _presence = new() { Alpha = 0 };
    private SceneryParameters _sceneryParameters;
    private ZoomParameters.ZoomMode _zoomMode;
    private SpriteController? _spriteController;

    /// <summary>Whether the current parameters are applied.</summary>
    private bool _init;
    private bool _hasEntered;

    public SceneryParameters SceneryParameters
    {
        get => _sceneryParameters;
        set
        {
            _sceneryParameters = value;
            _init = false;
        }
    }

    public CharacterInstanceDisplay DisplayComponent { get; private set; } = null!;

    public bool IsOnScreen => _sceneryParameters.Movement is { Seconds: not null } movement
        ? !movement.LeadsOut
        : Math.Abs(Rect.LocalPosition.X) < StageMovement.Edge;

    private ScreenRect Root => Owner.Parent!.Rect;

    /// <param name="name">Name of the figure, "_" and the number of its slot. Another universe and "/" may precede it.</param>
    /// <returns>Null if there is no such figure.</returns>
    public static async Coroutine<CharacterInstance?> Create(string name, SceneryParameters sceneryParameters, SceneObject parent)
    {
        string[] parts = name.Split('/');
        string objectName = parts[^1].Trim(), templateName = objectName.Split('_')[0].Trim();
        string universe = Progression.Instance.CurrentGame?.Universe.MachineName ?? "";
        string pathName = templateName;
        if (ConfigSettings.Settings.aioBuild)
        {
            if (parts.Length > 1 && Progression.Instance.GetUniverse(parts[0]) is { } other)
                universe = other.MachineName;
            pathName = $"{universe.ToLowerInvariant()}/{templateName}";
        }
        if (await CharacterContentManager.GetResource(templateName, $"CH/{pathName}", null, universe) is not { } made)
        {
            Log.Error("No figure was found; its place stays empty.", pathName);
            RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset($"CH/{templateName}", MissingAssetType.CHARACTER);
            return null;
        }
        if (made.Get<CharacterInstance>() is not { } instance)
        {
            Log.Error("CharacterInstance script could not be found", $"{objectName} : searching : {pathName}");
            made.Components.Add(instance = new CharacterInstance());
        }
        made.Name = objectName;
        made.Rect.LocalPosition = _outOfSight;
        instance.SceneryParameters = sceneryParameters;
        var root = new SceneObject($"{objectName}_root") { Components = { instance._presence }, Children = { made } };
        parent.Children.Add(root);
        instance.FaceTheMiddle();
        bool isReady = false;
        try
        {
            await instance.Prepare();
            isReady = true;
        }
        finally
        {
            if (!isReady)
                root.Destroy();                  // the routine was stopped, because another line is loaded
        }
        return instance;
    }

    public void Load() => _init = false;

    /// <summary>Ends when all expressions can be shown without delay.</summary>
    public async Coroutine Prepare()
    {
        var layers = Owner.GetBelow<StageSprite>(inactive: true).ToList();
        await Wait.Until(() => layers.Count(static layer => !layer.Prepare()) == 0);
    }

    /// <summary>Shows a new figure, already scaled for its distance. It fades in, unless the line moves it onto the stage.</summary>
    public void Enter()
    {
        if (_hasEntered)
            return;
        _hasEntered = true;
        var zoom = _sceneryParameters.ZoomParameters;
        (Root.Scale, Root.LocalPosition) = (new(zoom.ZoomScaleValue), new(Root.LocalPosition.X, zoom.ZoomYOffsetValue));
        Glide.Play(this, nameof(Enter), _sceneryParameters.Movement.Seconds == null ? Theme.ArriveTime : 0, part => _presence.Alpha = part);
    }

    public void Launch()
    {
        HistoireGoogleFU.GetInstance()?.OnReloadEvent -= OnReload;
        Animator().StopAllRoutinesRunning();
        UpdatePosition();
        FaceTheMiddle();
        DisplayComponent.HideAllLayers();
        Enter();
        StartRoutine(nameof(UpdateZoom), UpdateZoom());
        DisplayComponent.ShowLayer(_sceneryParameters.AssetName);
        Animator().StartTranslation(_sceneryParameters);
        HistoireGoogleFU.GetInstance()?.OnReloadEvent += OnReload;
        _init = true;
    }

    public void Destroy()
    {
        HistoireGoogleFU.GetInstance()?.OnReloadEvent -= OnReload;
        Owner.Parent?.Destroy();
    }

    /// <summary>Sets the position at which the figure's movement begins.</summary>
    public void UpdatePosition()
    {
        var here = Rect.LocalPosition;
        Rect.LocalPosition = _sceneryParameters.Movement.PlaceFor(here == _outOfSight ? _sceneryParameters.Slot : here, _sceneryParameters.Slot);
    }

    /// <summary>Animates the change to the distance that the line gives. The head stays at the same height.</summary>
    public async Coroutine UpdateZoom()
    {
        var zoom = _sceneryParameters.ZoomParameters;
        if (_init && _zoomMode == zoom.Zoom)
            return;
        var (startScale, endScale) = (Root.Scale, new Vector2(zoom.ZoomScaleValue));
        float startY = Root.LocalPosition.Y;
        var easing = CubicBezierCurve.EaseInOut;
        await Tween.Value(0, 1, ZoomTime, time =>
        {
            float part = easing.GetPoint(time).Y;
            Root.Scale = Vector2.Lerp(startScale, endScale, part);
            Root.LocalPosition = new(Root.LocalPosition.X, float.Lerp(startY, zoom.ZoomYOffsetValue, part));
        }, Ease.Linear);
        Root.Scale = endScale;
        Root.LocalPosition = new(Root.LocalPosition.X, zoom.ZoomYOffsetValue);
        _zoomMode = zoom.Zoom;
    }

    protected override void OnCreate()
    {
        DisplayComponent = Owner.Children is [{ } only] && only.Name.Contains("psd") ? new CharacterInstanceDisplayPSD() : new CharacterInstanceDisplayLegacy();
        DisplayComponent.CharacterInstance = this;
        Owner.Components.Add(DisplayComponent);
        DisplayComponent.Init();
        _spriteController = Owner.Get<SpriteController>();
    }

    /// <summary>The parent is scaled around the middle of the stage, which would move the figure sideways. This moves it back.</summary>
    protected override void OnAfterFrame()
    {
        if (_init)
            Root.LocalPosition = new(-Rect.LocalPosition.X * (Root.Scale.X - 1), Root.LocalPosition.Y);
    }

    /// <summary>
    /// Figures are drawn looking to the left, in light from there. On the left of the stage they are mirrored:
    /// two who talk look at each other, lit from between them.
    /// </summary>
    private void FaceTheMiddle()
    {
        foreach (var layers in Owner.Children)
        {
            float width = Math.Abs(layers.Rect.Scale.X);
            layers.Rect.Scale = layers.Rect.Scale with { X = _sceneryParameters.x < 0 ? -width : width };
        }
    }

    private SpriteController Animator()
    {
        if (_spriteController == null)
            Owner.Components.Add(_spriteController = new SpriteController());
        return _spriteController;
    }

    private void OnReload()
    {
        if (!Alive(this))
            return;
        UpdatePosition();
        _init = false;
    }
}
