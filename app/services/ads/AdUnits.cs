using Corvelle.Engine;

namespace Corvelle;

/// <summary>The ad units of one kind. They are asked for one after the other, and stay for the rest of the run.</summary>
/// <param name="standard">The app's usual one.</param>
internal sealed class AdUnits(string standard, Func<string, UnitIdManager> make)
{
    private readonly Dictionary<string, UnitIdManager> _units = [];
    private readonly Queue<string> _unitIdsToAdd = [];
    private bool _isSettingUp;

    public string Standard => standard;

    /// <param name="unitId">None for the usual one.</param>
    /// <returns>None for a unit that nobody has prepared.</returns>
    public UnitIdManager? Find(string? unitId) => _units.GetValueOrDefault(string.IsNullOrWhiteSpace(unitId) ? standard : unitId);

    public void Prepare(string unitId)
    {
        if (_units.ContainsKey(unitId) || _unitIdsToAdd.Contains(unitId))
            return;
        _unitIdsToAdd.Enqueue(unitId);
        VantorRoutineHost.Start(SetUp());
    }

    public void ForgetPersonalised()
    {
        foreach (var unit in _units.Values)
            unit.ForgetPersonalised();
    }

    private async Coroutine SetUp()
    {
        if (_isSettingUp)
            return;
        _isSettingUp = true;
        while (_unitIdsToAdd.TryDequeue(out string? unitId))
            await (_units[unitId] = make(unitId)).RequestIn(0);
        _isSettingUp = false;
    }
}
