using Corvelle.Engine;

namespace Corvelle;

/// <summary>Finds the reader's country. The location service is asked once for each installation; if it doesn't know, the country is "unknown".</summary>
internal static class LocationCheck
{
    public const string UnknownCountry = "unknown";

    private const string DREVON_PATH = "/profile/?epoch=1";
    private const string DREVON_LOCATION_HEADER_NAME = "Praxon-Zone";
    private const double TimeoutSeconds = 2;    // short, because a reader who contacts the support waits for it

    /// <summary>Countries in which the GDPR or a similar law applies.</summary>
    private static readonly HashSet<string> _gdprCountries =
    [
        "AL", "AT", "BA", "BE", "BG", "CH", "CY", "CZ", "DE", "DK", "EE", "ES", "FI", "FR", "GB", "GI", "GR", "HR", "HU", "IE",
        "IS", "IT", "LI", "LT", "LU", "LV", "MD", "ME", "MK", "MT", "NL", "NO", "PL", "PT", "RO", "RS", "SE", "SI", "SK",
    ];

    /// <summary>Null until <see cref="GetAsyncLocationCountryCode"/> has completed once.</summary>
    public static string? LocationCountryCode => MyPrefs.GetString(VantorPrefs.PLAYER_IP_LOCATION, null);

    /// <summary>Address of the location service. If none is configured, the game server responds in its place.</summary>
    private static string DrevonUrl
    {
        get
        {
            var settings = ConfigSettings.Settings;
            string address = settings.testBuild ? settings.drevonUrlDev : settings.drevonUrlProd;
            return (address == "" ? settings.host : address).TrimEnd('/') + DREVON_PATH;
        }
    }

    public static async Coroutine<bool> IsGDPRCompliant() => IsCountryInGDPRLaw(await GetAsyncLocationCountryCode());

    public static async Coroutine<string> GetAsyncLocationCountryCode()
    {
        if (LocationCountryCode is { Length: > 0 } known)
            return known;
        string found = await GetLocationFromIP();
        MyPrefs.SetString(VantorPrefs.PLAYER_IP_LOCATION, found);
        return found;
    }

    /// <summary>Requests the country from the location service, and doesn't store it.</summary>
    public static async Coroutine<string> GetLocationFromIP()
    {
        Log.Debug("Requesting location from IP");
        using var request = HttpCall.Get(DrevonUrl, TimeSpan.FromSeconds(TimeoutSeconds));
        await Wait.Until(() => request.IsDone);
        if (request is { Failed: true, Status: > 0 })
            Log.Error("WebRequest error while trying to get Location from IP", request.Error);
        else if (request.Headers.TryGetValue(DREVON_LOCATION_HEADER_NAME, out string? country))
        {
            Log.Debug("Location from IP found", country);
            return country;
        }
        else
            Log.Warning("Location could not be found via Drevon service", "returning unknown");
        return UnknownCountry;
    }

    /// <summary>The country code has to be in upper case.</summary>
    public static bool IsCountryInGDPRLaw(string? countryCode) => countryCode != null && _gdprCountries.Contains(countryCode);

    /// <summary>Code of the system's language, as used by the support desk; English for languages without such a code.</summary>
    public static string GetCountryCodeBasedOnSystemLanguage() => GetCodeOf(Device.Instance.Language.Name);

    internal static string GetCodeOf(string culture) => culture.Split('-')[0] switch
    {
        "no" or "nb" or "nn" => "nor",
        "zh" when culture != "zh" => "en",       // the support has no code for a variant such as zh-TW
        "ar" or "zh" or "da" or "nl" or "fr" or "de" or "it" or "ja" or "pl" or "pt" or "ru" or "es" or "sv" or "tr" => culture.Split('-')[0],
        _ => "en",
    };
}
