using Corvelle.Engine;

namespace Corvelle;

/// <summary>A part of the library. Its texts follow the reader's language, its pictures go with the scene that showed them.</summary>
internal abstract class AbstractGraphItem
{
    private static readonly PerRun<List<AbstractGraphItem>> _all = new(static () => []);

    protected string _machineName = "";
    protected string _displayName = "";
    protected string _displayDescription = "";
    private bool _localizationNeedReload = true;

    /// <summary>Everything that hears of new scenes and languages, in the order in which it was made.</summary>
    public static IReadOnlyList<AbstractGraphItem> AllGraphItems => _all.Value;

    /// <summary>Stable, unlike what the reader sees: other data and the paths of pictures refer to it.</summary>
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

    /// <summary>The texts are in another language now; they are looked up when somebody reads them.</summary>
    public void OnLocalize() => _localizationNeedReload = true;

    public virtual void ReloadLocalization() { }

    public virtual int GetAssetsInMemoryCount(bool includeChildren) => 0;

    public virtual void UnloadAssets() { }

    /// <summary>Back to what it was before anything was known of the reader.</summary>
    public virtual void Reset() { }

    protected void ReloadTexts()
    {
        if (!_localizationNeedReload)
            return;
        ReloadLocalization();
        _localizationNeedReload = false;
    }
}
