using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the reader does, for those who make the app better. There is no tracker in this build: the log alone hears of it.</summary>
internal sealed class TrackingSpooler
{
    public static TrackingSpooler Instance => Services.Get<TrackingSpooler>();

    /// <param name="eventParameters">None for an event that says all by its name.</param>
    /// <param name="book">The book that it is about, when that isn't the current one.</param>
    public void TrackCustomEvent(string eventName, Dictionary<string, object?>? eventParameters = null,
        bool trackCurrentEnergy = false, bool trackCurrentProgress = false, bool trackCurrentBookAndSeason = false,
        AbstractBook? book = null)
    {
        var parameters = new Dictionary<string, object?>(eventParameters ?? []);
        if (trackCurrentEnergy)
            parameters["energy"] = Energie._instance?.MaxEnergy;
        if (trackCurrentProgress)
            parameters["chapter"] = Progression.Instance.CurrentChapterAbsoluteId;
        if (trackCurrentBookAndSeason)
            parameters.TryAdd("book", (book ?? Progression.Instance.CurrentBook)?.ID);
        LogManager.Instance.Log(nameof(TrackingSpooler), LogLevel.DEBUG, eventName, parameters.ToLogConsole(rtl: false));
    }

    /// <param name="name">The story that it is about.</param>
    public void TrackNavigationEvent(string category, string pageName, string? name, AbstractBook? book) => TrackCustomEvent("navigation", new()
    {
        ["tab"] = category,
        ["page"] = pageName,
        ["stories"] = name,
        ["book"] = name,
        ["book_id"] = book?.ID.ToString() ?? "null",
    });

    public void TrackConsentPopupDisplay(bool fromSettingsMenu) =>
        TrackCustomEvent("game.consentpopup_display", new() { ["source"] = fromSettingsMenu ? "Settings_Page" : "Homepage" });
}
