using Corvelle.Engine;

namespace Corvelle;

/// <summary>A part of the library. Its texts are updated when the language changes, and its pictures unloaded with the scene that showed them.</summary>
internal abstract class AbstractGraphItem
{
    private static readonly PerRun<List<AbstractGraphItem>> _all = new(static () => []);

    protected string _machineName = "";
    protected string _displayName = "";
    protected string _displayDescription = "";
    private bool _localizationNeedReload = true;

    /// <summary>All registered items. Each is notified of new scenes and languages.</summary>
    public static IReadOnlyList<AbstractGraphItem> AllGraphItems => _all.Value;

    /// <summary>Identifier to which other data and the paths of pictures refer, unlike the translated display name.</summary>
    public virtual string MachineName => _machineName;

    public virtual string RootMachineName => _machineName;

    public virtual bool IsReleased => false;

    public virtual string DisplayName
    {
        get
        {
            ReloadTexts();
            return _displayName;
        }
    }

    public virtual string DisplayDescription
    {
        get
        {
            ReloadTexts();
            return _displayDescription;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public virtual float ProgressionPercent => 0;

    public NotificationsHandler NotificationsHandler { get; } = new();

    public virtual void RegisterEvents() => _all.Value.Add(this);

    public virtual void UnregisterEvents() => _all.Value.Remove(this);

    public virtual void OnActiveSceneChanged() => UnloadAssets();

    /// <summary>Call when the language changes. The texts are looked up again when they are next read.</summary>
    public void OnLocalize() => _localizationNeedReload = true;

    public virtual void ReloadLocalization() { }

    public virtual int GetAssetsInMemoryCount(bool includeChildren) => 0;

    public virtual void UnloadAssets() { }

    /// <summary>Removes all data of the current reader.</summary>
    public virtual void Reset() { }

    protected void ReloadTexts()
    {
        if (!_localizationNeedReload)
            return;
        ReloadLocalization();
        _localizationNeedReload = false;
    }
}
