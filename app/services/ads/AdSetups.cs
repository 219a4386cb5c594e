using Corvelle.Engine;

namespace Corvelle;

/// <summary>The limits for one kind of ads, in total and for each place. Both have to allow an ad.</summary>
/// <param name="prefix">Identifies this kind in the preferences.</param>
internal sealed class AdSetups(string prefix, AdsComponent component)
{
    private static readonly string[] _ownMembers = ["activate", "delayMinInMinutes", "intervalInMinutes", "maxByDay", "maxByInterval", "maxBySession"];

    private readonly OrderedDictionary<string, AdSetup> _setups = new() { [AdsSetupContent.SETUP_BASE] = new() };

    private AdSetup Base => _setups[AdsSetupContent.SETUP_BASE];

    /// <summary>Reads the configuration. Known places keep the counts of this run.</summary>
    public void Load(Json section)
    {
        Set(AdsSetupContent.SETUP_BASE, section);
        var places = section.Members.Where(static member => !_ownMembers.Contains(member.Key) && !AdSetup.IsUnitId(member.Key)).ToDictionary();
        foreach (string gone in _setups.Keys.Where(name => name != AdsSetupContent.SETUP_BASE && !places.ContainsKey(name)).ToArray())
            _setups.Remove(gone);
        foreach (var (name, place) in places)
            Set(name, place);
        foreach (var (name, setup) in _setups)
            setup.LoadUserStatus(prefix + name);
    }

    public bool IsActivated(string type) => _setups.TryGetValue(type, out var setup) && setup.activate;

    /// <summary>Whether an ad for this place is loaded.</summary>
    public bool IsMediatorReady(string type) => component.IsAvailable(GetUnitId(type));

    public bool IsAvailableNowOrSoon(string type) =>
        IsMediatorReady(type) && Base.IsAvailableNowOrSoon && _setups.TryGetValue(type, out var setup) && setup.IsAvailableNowOrSoon;

    /// <returns>Null if the place is unknown, or if no unit is configured.</returns>
    public string? GetUnitId(string type) => _setups.TryGetValue(type, out var setup) ? setup.unitId ?? Base.unitId : null;

    /// <summary>Seconds until the next ad is allowed at this place.</summary>
    public double SecUntilNextOne(string type) =>
        Math.Max(Base.SecUntilNextOne(), _setups.TryGetValue(type, out var setup) ? setup.SecUntilNextOne() : 0);

    /// <summary>Whether an ad may be shown now. If not, the reason is logged.</summary>
    public bool Allows(string type)
    {
        if (!IsAvailableNowOrSoon(type))
            Refuse(type, $"activated: {IsActivated(type)}, loaded: {IsMediatorReady(type)}");
        else if (SecUntilNextOne(type) is not 0 and var wait)
            Refuse(type, $"{wait:0} s to wait");
        else
            return true;
        return false;
    }

    public void ConsumeAds(string type)
    {
        Base.ConsumeAds(prefix + AdsSetupContent.SETUP_BASE);
        if (_setups.TryGetValue(type, out var setup))
            setup.ConsumeAds(prefix + type);
    }

    private void Refuse(string type, string details) => Log.Debug($"No ad {prefix}{type}", details, source: nameof(AdsSetupController));

    private void Set(string name, Json node)
    {
        if (!_setups.TryGetValue(name, out var setup))
            _setups[name] = setup = new();
        setup.SetSetupValue(node);
        if (!string.IsNullOrWhiteSpace(setup.unitId))
            component.PrepareForExtraUnitId(setup.unitId);
    }
}
