/*
 * Keeps the reader's data in plain fields and turns it into the Json of a support ticket.
 * TovricService fills the fields first and then calls showTovric, which adds a HelpshiftManager to
 * the same object. That component calls back: it has the desk's ids, the language and the device
 * filled in, and only then reads the result through getHelpshiftConfig. A field set after that
 * doesn't reach the ticket.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Passes the data about the reader to the support desk, by the field names of its tickets.</summary>
internal sealed class TovricManager : Component
{
    /// <summary>
    /// NoApp isn't empty, so HelpshiftManager doesn't take a desk without an app for one whose ids
    /// are still to be looked up.
    /// </summary>
    private const string NoApp = "N/A", English = "en";

    internal string TOVRIC_VERSION = "1";
    internal string environment = "";
    internal string tovricUID = "";
    internal string country = "";
    internal string language = "";
    internal bool payer;
    internal string inGamePlayerID = "";
    internal string trevikID = "";
    internal string misc = "";
    internal string version = "";
    internal string helpshiftId = "";
    internal string helpshiftIdIos = "";
    internal string helpshiftIdAndroid = "";
    internal string helpshiftApp = "";
    internal string helpshiftAppFullName = "";
    internal string platform = "";
    internal string osVersion = "";
    internal string device = "";
    internal string model = "";
    internal string fbId = "";
    internal string bundleId = "";
    internal string progression = "";

    private static readonly string[] _languages =
    [
        "ar", "cs", "da", "de", "en", "es", "fi", "fr", "hu", "id", "it", "ja", "ko", "nl", "no", "pl", "pt", "ru", "sv", "th", "tr", "vi", "zh-hant", "zh",
    ];

    /// <summary>The support desks of all our apps, by their support id.</summary>
    private static readonly Dictionary<string, (string Id, string Ios, string Android, string App, string Name)> _desks = new()
    {
        ["c0a5e11e00b04d1e9a7e57f0a11b0075"] = ("corvelle", NoApp, "corvelle_platform_desktop", "1-corvelle", "Corvelle"),
    };

    public void showTovric()
    {
        Trace("The desk opens");
        var desk = new HelpshiftManager();
        Owner.Components.Add(desk);
        desk.showHelpshift();
    }

    /// <summary>
    /// Copies the whole entry found under tovricUID, in the order of the tuple. An unknown id is
    /// logged and leaves the five fields as they were.
    /// </summary>
    public void updateHelpshiftParameters()
    {
        if (_desks.TryGetValue(tovricUID, out var desk))
            (helpshiftId, helpshiftIdIos, helpshiftIdAndroid, helpshiftApp, helpshiftAppFullName) = desk;
        else
            PlatformLog.Error(nameof(TovricManager), $"Invalid tovricUID ={tovricUID}");
    }

    public void updatelanguage()
    {
        // The match is exact and case-sensitive: "fr" stays, but "pt-br" or "FR" becomes "en".
        // Callers therefore have to pass the code in lower case, as TovricService does.
        if (!_languages.Contains(language))
            language = English;
    }

    public void updateDeviceData()
    {
        platform = SupportFacts.Platform;
        osVersion = Device.Instance.System;
        device = model = Device.Instance.Model;
    }

    public Json getHelpshiftConfig()
    {
        var fields = new Json();
        // Each row becomes an entry with a type and a value: for a payer, "iap" and "payer" both
        // get the type "checkbox" and the value true. Keys must be unique, as a later row would
        // replace an earlier one.
        foreach (var (key, type, value) in new (string, string, Json)[]
        {
            ("country", "singleline", country),
            ("user_language", "dropdown", language),
            ("trevikid", "singleline", trevikID),
            ("iap", "checkbox", payer),
            ("payer", "checkbox", payer),
            ("ingameid", "singleline", inGamePlayerID),
            ("fbid", "singleline", fbId),
            ("bundleid", "singleline", bundleId),
            ("game", "dropdown", helpshiftAppFullName),
            ("progression", "singleline", progression),
            ("platform", "singleline", platform),
            ("osversion", "singleline", osVersion),
            ("device", "singleline", device),
            ("model", "singleline", model),
            ("misc", "multiline", misc),
        })
            fields[key] = new Json { ["type"] = type, ["value"] = value };
        return new() { ["customIssueFields"] = fields };
    }

    internal static void Trace(string text) => PlatformLog.Info("[Tovric]", text);
}
