using Corvelle.Engine;

namespace Corvelle;

/// <summary>The ad units of one kind. They are created one after the other, and kept until the app ends.</summary>
/// <param name="standard">Id of the app's default unit.</param>
internal sealed class AdUnits(string standard, Func<string, UnitIdManager> make)
{
    private readonly Dictionary<string, UnitIdManager> _units = [];
    private readonly Queue<string> _unitIdsToAdd = [];
    private bool _isSettingUp;

    public string Standard => standard;

    /// <param name="unitId">Null for the default unit.</param>
    /// <returns>Null if the unit wasn't prepared.</returns>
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
