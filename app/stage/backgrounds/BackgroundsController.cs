using Corvelle.Engine;

namespace Corvelle;

/// <summary>The backgrounds of the stage, up to four.</summary>
internal sealed class BackgroundsController : VantorComponent
{
    private readonly StageSlots<BackgroundInstance> _slots = new();

    /// <summary>Backgrounds that the current line doesn't contain any more. They are kept while another one is fading in over them.</summary>
    private readonly List<BackgroundInstance> _covered = [];

    private StagePlace? _lastPlace;

    public static BackgroundsController Instance => GetOrCreateInScene<BackgroundsController>();

    /// <summary>Backgrounds are blurred behind these figures, and zoom in together with them.</summary>
    public CharactersController? CharactersController { get; set; }

    public bool isAllLoaded => _slots.All.All(static background => background is { IsLoaded: true, IsPrepared: true });

    /// <summary>Whether the stage is empty or black.</summary>
    public bool IsBlack
    {
        get
        {
            var names = _slots.All.Select(static background => background.SceneryParameters.AssetName).ToList();
            return names.Count == 0 || names.Contains(BackgroundInstance.Black) || names.Count(static name => name == "empty") >= 4;
        }
    }

    /// <summary>The picture whose colours shine into the space around the stage; null while the stage is black.</summary>
    public Sprite? Light { get; private set; }

    /// <summary>The place that is visible or fading in. If that is a plain colour, the previous place, or else any other one on the stage.</summary>
    public StagePlace? Place =>
        Front?.Place ?? _lastPlace ?? _slots.All.Select(static background => background.Place).FirstOrDefault(static place => place != null);

    public List<BackgroundInstance> ListBackgroundInstances => [.. _slots.All];

    /// <summary>The background that is fading in, or else the last one; null if it is black.</summary>
    private BackgroundInstance? Front =>
        _slots.All.OrderBy(static background => background.SceneryParameters.ReadFade().Word is "in")
            .LastOrDefault() is { TemplateName: not BackgroundInstance.Black } front ? front : null;

    /// <summary>Creates a separate instance, for debug tools that browse the pictures.</summary>
    public static BackgroundsController CreateInstance() => AddToScene(new BackgroundsController());

    /// <summary>The key contains the slot, because the same picture in another slot is a separate background.</summary>
    public static string KeyOf(in SceneryParameters parameters) => $"{parameters.AssetName.ToLowerInvariant()}?{parameters.id}";

    public void LoadBackgrounds(IReadOnlyList<SceneryParameters>? parameters)
    {
        _slots.BeginLoad();
        foreach (var slot in parameters ?? [])
        {
            if (slot.IsEmpty)
                continue;
            string key = KeyOf(slot);
            if (_slots.Get(key) is { } known)
            {
                known.SceneryParameters = slot;
                _slots.Keep(key, known);
                known.Load();
            }
            else
            {
                var created = BackgroundInstance.Create(key, slot, Owner);
                created.Controller = this;
                _slots.Add(key, created);
                created.Load();
            }
        }
        _slots.EndLoad();
    }

    public void Launch()
    {
        _covered.AddRange(_slots.TakeLeaving());
        if (_slots.All.Any(static background => background.IsFadingIn))
        {
            foreach (var covered in _covered)
                covered.StepBack();
            StartRoutine(nameof(DestroyCovered), DestroyCoveredLater());
        }
        else
            DestroyCovered();
        foreach (var background in _slots.All)
            background.Launch();
        (Light, _lastPlace) = (Front?.Picture, Place);
    }

    public BackgroundInstance? GetInstance(string key) => _slots.Get(key);

    protected override void OnCreate()
    {
        if (Services.Find<BackgroundsController>() == null)
            Services.Set(this);
    }

    private async Coroutine DestroyCoveredLater()
    {
        await Wait.Until(() => !_slots.All.Any(static background => background.IsFadingIn));
        DestroyCovered();
    }

    private void DestroyCovered()
    {
        foreach (var covered in _covered)
            covered.Destroy();
        _covered.Clear();
    }
}
