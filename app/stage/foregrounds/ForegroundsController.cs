/*
 * Replaces the foregrounds of one line with those of the next in two steps. LoadForegrounds reuses
 * instances whose key is already in the slots and creates the others. Launch then destroys the
 * leaving ones and starts the rest, so it has to follow the load.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The foregrounds of the stage: up to four pictures or small scenes in front of the figures.</summary>
internal sealed class ForegroundsController : VantorComponent, ISingleton<ForegroundsController>
{
    private readonly StageSlots<ForegroundInstance> _slots = new();

    public static ForegroundsController Instance => GetOrCreateInScene<ForegroundsController>();

    public bool isAllLoaded => _slots.All.All(static foreground => foreground.IsLoaded);

    public void LoadForegrounds(IReadOnlyList<SceneryParameters>? parameters)
    {
        _slots.BeginLoad();
        // Null counts as an empty list, so the load still begins and ends.
        foreach (var slot in parameters ?? [])
        {
            if (slot.IsEmpty)
                continue;
            string key = BackgroundsController.KeyOf(slot);
            if (_slots.Get(key) is { } known)
            {
                // Only the record changes here; fade and movement follow when Launch reads it.
                known.SceneryParameters = slot;
                _slots.Keep(key, known);
            }
            else if (ForegroundInstance.Create(slot.AssetName.ToLowerInvariant(), slot, Owner) is { } created)
                _slots.Add(key, created);
        }
        _slots.EndLoad(newFirst: true);
    }

    public void Launch()
    {
        foreach (var leaving in _slots.TakeLeaving())
            leaving.Destroy();
        foreach (var foreground in _slots.All)
            foreground.Launch();
    }

    public ForegroundInstance? GetInstance(string key) => _slots.Get(key);
}
