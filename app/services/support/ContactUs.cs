/*
 * Leads a reader to the support and reports the contact to tracking. ShowContact picks the way
 * from the configuration: the support desk, a mail that OpenLegacyMailComposer fills with facts
 * about the save, app and device, or a web address whose placeholders FillAndOpen replaces. Mail
 * and web page end in Open, so what goes into their addresses must be escaped before that.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens the support: a mail, a web page or the support desk, depending on the server's configuration.</summary>
internal sealed class ContactUs : VantorComponent, ISingleton<ContactUs>
{
    public const string Mail = "mail", Desk = "tovric";

    /// <summary>A button that opens the support.</summary>
    public static SceneObject Template()
    {
        var contact = new ContactUs();
        return Theme.Button(nameof(ContactUs), contact.OnClick).Localized("CONTACT_US").With(contact);
    }

    public static void ShowContact()
    {
        // Without a setting the desk is tried. "mail" opens the mail, "tovric" the desk, and any
        // other text is taken as a web address. If OpenTovric returns false, the mail is opened
        // instead, so the reader still gets a way to write.
        string way = ConfigSettings.Settings.tovric ?? Desk;
        if (way is not (Mail or Desk))
            OpenCustomURL(way);
        else if (way == Mail || !TovricService.Instance.OpenTovric())
            OpenLegacyMailComposer();
        SendCustomerServiceTrackingData();
    }

    public void OnClick() => ShowContact();

    /// <summary>Opens a mail with space for the question, followed by the data that the support needs.</summary>
    public static void OpenLegacyMailComposer()
    {
        var (settings, device) = (ConfigSettings.Settings, Device.Instance);
        // A fact whose value is null gets no line in the mail, as with the "FB" id of a reader who
        // isn't logged in there. Names are put into the address unescaped, so they must consist of
        // characters that are valid in it.
        var facts = new List<(string Name, string? Value)>
        {
            ("Id", SavesManager.Instance._currentSaveId),
            ("FB", FBLinker.Instance.IsLogged() ? FBLinker.Instance.GetUserId() : null),
            ("Apple", AppleSignInManager.Instance.IsLogged() ? AppleSignInManager.Instance.GetUserId() : null),
            ("Game", SupportFacts.Game),
            ("Bundle", $"{settings.bundleID} / {settings.bundleVersion}"),
            ("OS", device.System),
            ("Device", device.Model),
            ("H", HistoireGoogleFU.GetInstance() == null ? null : SupportFacts.Progress),
            ("Lang", i18n.GetInstance().GetCurrentAppLanguage()),
        };
        // A line break that is already escaped. It must not pass through Escape, which would turn
        // it into "%250a" and show it as text. A fact such as Lang with the value "fr" becomes
        // "Lang%20:%20fr%0a".
        const string Line = "%0a";
        string body = $"{Line}{Line}{Line}-----{Line}"
            + string.Concat(facts.Where(static fact => fact.Value != null).Select(static fact => $"{fact.Name}%20:%20{Escape(fact.Value!)}{Line}"));
        Open($"mailto:{settings.supportEmail}?subject={Escape(i18n.Translate("SUPPORT_TITLE"))}&body={body}");
    }

    /// <param name="url">May contain placeholders such as "${lang}".</param>
    public static void OpenCustomURL(string url) => VantorRoutineHost.Start(FillAndOpen(url));

    public static void SendCustomerServiceTrackingData() => TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.CUSTOMER_SERVICE, new()
    {
        ["totalPurchases"] = MyPrefs.GetInt(VantorPrefs.IAP_TOTAL_PURCHASES),
        ["story"] = Progression.GetCurrentStory(),
        ["sessionsCount"] = VantorPlatformMain.Instance?.GetNumberOfLaunch() ?? 1,
    }, trackCurrentProgress: true, trackCurrentBookAndSeason: true);

    // Slashes needn't be escaped after the "?", and keep a position like "1/2/3" readable.
    private static string Escape(string value) => Uri.EscapeDataString(value).Replace("%2F", "/", StringComparison.Ordinal);

    /// <summary>
    /// A routine, because finding the country has to be awaited; ShowContact therefore goes on to
    /// tracking without waiting for the page to open.
    /// </summary>
    private static async Coroutine FillAndOpen(string url)
    {
        var device = Device.Instance;
        var values = new Dictionary<string, string?>
        {
            ["country"] = await SupportFacts.FindCountry(),
            ["lang"] = LocationCheck.GetCountryCodeBasedOnSystemLanguage(),
            ["trevikId"] = "",
            ["payer"] = $"{SupportFacts.IsPayer}",
            ["gameId"] = SavesManager.Instance._currentSaveId,
            ["gamePlayedId"] = SupportFacts.Game,
            ["fbId"] = FBLinker.Instance.GetUserId(),
            ["bundleId"] = ConfigSettings.Settings.bundleID,
            ["progress"] = SupportFacts.Progress,
            ["platform"] = SupportFacts.Platform,
            ["osVersion"] = device.System,
            ["device"] = device.Model,
            ["model"] = device.Model,
        };
        // The tripled braces produce a literal pair around the name, so "lang" looks for
        // "${lang}". A null value empties its placeholder, and names that aren't in the table stay
        // in the address. Escaping also encodes "$" and braces, so an inserted value can't be
        // mistaken for a later placeholder.
        foreach (var (gap, value) in values)
            url = url.Replace($"${{{gap}}}", Escape(value ?? ""), StringComparison.Ordinal);
        Open(url);
    }

    private static void Open(string address)
    {
        Log.Debug(address, source: "ContactUS");
        UrlOpener.Instance.Open(address);
    }
}
