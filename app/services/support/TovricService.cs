/*
 * Creates the support desk from a template, places it under the first child of the UI root, and
 * follows it until it is gone. OpenTovric checks for obstacles and leaves the rest to routines:
 * ShowDesk waits for the country, fills the manager through Inform and shows the desk, while
 * TovricUILivingCheck tracks the opening and closing. They share _tovricManager, which is set from
 * the opening until the living check sees that the manager is gone.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens the support desk over the scene. The back key is disabled while it is open.</summary>
internal sealed class TovricService : VantorComponent
{
    public const string TemplatePath = "Tovric/TovricManagerTemplate";

    private readonly Template? _tovricManagerTemplate = Resources.Instance.Record<Template>(TemplatePath);
    private TovricManager? _tovricManager;

    public static TovricService Instance => GetOrCreateInScene<TovricService>();

    public static TovricSettingsAsset? Settings => Resources.Instance.Record<TovricSettingsAsset>(TovricSettingsAsset.Path);

    /// <summary>
    /// Without a settings asset the getter gives false and an assignment does nothing.
    /// </summary>
    public static bool Activated
    {
        get => Settings is { Activated: true };
        set => Settings?.Activated = value;
    }

    private static NavigationService Navigation => NavigationService.Instance;

    /// <returns>False if it can't be opened; the reason is logged.</returns>
    public bool OpenTovric()
    {
        // A second call while the desk is open succeeds without making another one.
        if (Alive(_tovricManager))
            return true;
        if (FindObstacle() is { } obstacle)
        {
            Log.Add(obstacle.Level, obstacle.Infos, obstacle.Details);
            return false;
        }
        // FindObstacle has ruled out a missing template, root and settings, which the
        // null-forgiving operators below rely on.
        var desk = _tovricManagerTemplate!.Make();
        if (desk.Get<TovricManager>() is not { } manager)
            return false;
        GetUIRoot()!.Children.Add(desk.Filling());
        _tovricManager = manager;
        StartRoutine(ShowDesk(manager, Settings!));
        return true;
    }

    public static SceneObject? GetUIRoot() => VantorUIRoot.FindRoot()?.Children.FirstOrDefault();

    /// <summary>Enables the back key again if the scene ends while the support desk is open.</summary>
    protected override void OnDestroy()
    {
        // The living check clears the field when the desk closes, so a value here means that the
        // check hasn't run to its end and the back key may still be disabled.
        if (_tovricManager != null)
            Navigation.IsBackEnable = true;
    }

    private static void Inform(TovricManager manager, TovricSettingsAsset settings, string country)
    {
        var build = ConfigSettings.Settings;
        string home = build.aioBuild ? "aio home page" : "standalone home page";
        manager.tovricUID = settings.Id;
        manager.environment = $"{settings.GameVersion}";
        manager.country = country;
        manager.language = i18n.GetInstance().GetCurrentAppLanguage().ToLowerInvariant();
        manager.payer = SupportFacts.IsPayer;
        manager.inGamePlayerID = SavesManager.Instance._currentSaveId;
        manager.misc = string.Join('\n',
            $"Facebook ID:{FBLinker.Instance.GetUserId()}",
            $"Bundle:{build.bundleID}",
            $"Build Version:{build.bundleVersion}",
            $"OS Version:{Device.Instance.System}",
            $"Current Game Played:{SupportFacts.Game ?? home}",
            $"Progression:{SupportFacts.Progress}");
    }

    private (LogLevel Level, string Infos, string Details)? FindObstacle()
    {
        // The first obstacle found is the one reported, and the settings must be known to exist
        // before their id and switch are read. A faulty setup is an error; a desk switched off by
        // the server or in the settings is only a warning.
        if (_tovricManagerTemplate == null)
            return (LogLevel.ERROR, "Cannot instantiate Tovric Manager", "there is no template linked to Tovric Service");
        if (Settings is not { } settings)
            return (LogLevel.ERROR, "Settings not found", "Make sure there is a settings asset attached to the script");
        if (settings.Id == "")
            return (LogLevel.ERROR, "Settings not found", "There is no ID set.");
        if (!ConfigSettings.Settings.praxonTovricEnabled)
            return (LogLevel.WARNING, "Tovric Not activated", "Tovric has been disabled from the server. Activate it if you want to use it.");
        if (!settings.Activated)
            return (LogLevel.WARNING, "Tovric Not activated", "If you want to activate it, tick to true Activate on the tovric settings asset");
        if (GetUIRoot() == null)
            return (LogLevel.ERROR, "Canvas not found", "The UI Root has not been found so the TovricManagerTemplate can't be instantiate in it");
        return null;
    }

    private async Coroutine ShowDesk(TovricManager manager, TovricSettingsAsset settings)
    {
        // Inform has to come before showTovric, since the ticket fields are read from the manager
        // while the desk is installed.
        Inform(manager, settings, await SupportFacts.FindCountry());
        StartRoutine(nameof(TovricUILivingCheck), TovricUILivingCheck(manager));
        manager.showTovric();
        Navigation.IsBackEnable = false;
    }

    private async Coroutine TovricUILivingCheck(TovricManager manager)
    {
        var parameters = new Json { ["pagesViewed"] = ContactUs.Desk };
        void Track(string name) => TrackingSpooler.Instance.TrackCustomEvent(name, parameters, trackCurrentProgress: true, trackCurrentBookAndSeason: true);
        Track(TrackingEvents.FAQ_PAGE_OPEN);
        double start = Clock.Seconds;
        // Waits for the manager's end, whatever causes it. The same Json then serves for the
        // closing event, with the whole seconds added: 12.9 seconds are sent as 12.
        await Wait.Until(() => !Alive(manager));
        _tovricManager = null;
        Navigation.IsBackEnable = true;
        parameters["duration2"] = (int)(Clock.Seconds - start);
        Track(TrackingEvents.FAQ_PAGE_CLOSE);
    }
}
