using Corvelle.Engine;

namespace Corvelle;

/// <summary>The backgrounds of the stage, up to four.</summary>
internal sealed class BackgroundsController : VantorComponent
{
    private readonly StageSlots<BackgroundInstance> _slots = new();

    /// <summary>No line names them any more, but another background is still fading in over them.</summary>
    private readonly List<BackgroundInstance> _covered = [];

    private StagePlace? _lastPlace;

    public static BackgroundsController Instance => GetOrCreateInScene<BackgroundsController>();

    /// <summary>Backgrounds blur behind figures and come nearer with them.</summary>
    public CharactersController? CharactersController { get; set; }

    public bool isAllLoaded => _slots.All.All(static background => background is { IsLoaded: true, IsPrepared: true });

    /// <summary>There is nothing to see.</summary>
    public bool IsBlack
    {
        get
        {
            var names = _slots.All.Select(static background => background.SceneryParameters.AssetName).ToList();
            return names.Count == 0 || names.Contains(BackgroundInstance.Black) || names.Count(static name => name == "empty") >= 4;
        }
    }

    /// <summary>The picture that lights the room; none on a black stage.</summary>
    public Sprite? Light { get; private set; }

    /// <summary>The place that is seen, or that is seen next; where there is only a colour, the last one, or else the one behind it.</summary>
    public StagePlace? Place => Front?.Place ?? _lastPlace ?? _slots.All.Select(static background => background.Place).FirstOrDefault(static place => place != null);

    public List<BackgroundInstance> ListBackgroundInstances => [.. _slots.All];

    /// <summary>What is seen, or fades in over it; none where that is black.</summary>
    private BackgroundInstance? Front =>
        _slots.All.OrderBy(static background => background.SceneryParameters.ReadFade().Word is "in").LastOrDefault() is { TemplateName: not BackgroundInstance.Black } front ? front : null;

    /// <summary>A stage of its own, for those who look through the pictures.</summary>
    public static BackgroundsController CreateInstance() => AddToScene(new BackgroundsController());

    /// <summary>The same picture in another place is another background.</summary>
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
