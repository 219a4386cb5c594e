using System.Globalization;
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Sends requests to the game server. Forms and responses are signed with a digest that includes a secret key, which only app and server have.
/// A response with a wrong digest is treated like no response.
/// </summary>
internal static class GetWWWCrypt
{
    /// <summary>Source of all log entries about requests and responses.</summary>
    public const string Source = "WWWCrypt";

    private const string RequestError = "[REQUEST ERROR]";
    private const string Token = "_token";
    private const int LongAnswer = 409_600;
    private const int LoggedLetters = 80_960;

    private const double TimeoutSeconds = 20;

    public delegate void CallbackEventHandler(Json post);

    public delegate void CallbackEventErrorHandler();

    /// <summary>Sends a form, after adding the fields that every request needs. Exactly one of the callbacks is called.</summary>
    /// <param name="addAdditionnalParam">Also adds the book that the request is about.</param>
    /// <param name="book">The book to add; null for the current book.</param>
    /// <returns>Null if there is no network; the error callback has already been called then.</returns>
    public static Routine? POST(string? url, RequestForm post, CallbackEventHandler? callback,
        CallbackEventErrorHandler? callbackError = null, bool addAdditionnalParam = true, AbstractBook? book = null)
    {
        var settings = ConfigSettings.Settings;
        if (!Network.Instance.CanReach(settings.host))
        {
            callbackError?.Invoke();
            return null;
        }
        if (addAdditionnalParam)
            AddBook(post, settings, book ?? Progression.Instance.CurrentBook);
        post["platform"] = "android";
        post["version"] = settings.bundleVersion;
        return VantorRoutineHost.Start(Exchange(settings.host + url, post, callback, callbackError));
    }

    /// <summary>
    /// Sends a form and waits for the response. Returns null if there is none, or
    /// its digest is wrong. The request continues even if the caller is stopped.
    /// </summary>
    public static async Coroutine<Json?> Ask(ConfigSettings.URL action, RequestForm form, bool addAdditionnalParam = true, AbstractBook? book = null)
    {
        Json? answer = null;
        await Wait.For(POST(ConfigSettings.GetURLFor(action), form, result => answer = result, null, addAdditionnalParam, book));
        return answer;
    }

    /// <summary>
    /// For a request that was sent at this time and has just failed: true if the
    /// server didn't respond in time. An immediate retry would probably take as long.
    /// </summary>
    public static bool WasSilentSince(double seconds) => Clock.Seconds - seconds > TimeoutSeconds / 2;

    public static void AddDeviceInfo(RequestForm form)
    {
        var screen = Host.Current.ScreenSize;
        form.Add("lg", i18n.GetInstance().GetCurrentAppLanguage());
        form.Add("new_list", "1");
        form.Add("device", Device.Instance.Model);
        form.Add("os", Device.Instance.System);
        form.Add("resolution", $"{screen.X}x{screen.Y}");
        form.Add("deviceId", UniqueId.GetUniqueId());
        form.Add("timezone", DateParser.GetTimeZoneInHoursOffset().ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Says which accounts the reader has signed in with.</summary>
    public static void AddNetwork(RequestForm form, bool addFB, bool addApple)
    {
        void Add(INetworkAccountManager linker, string key)
        {
            if (!linker.IsLogged())
                return;
            form[key] = linker.GetUserId();
            if (linker.GetUserAccessToken() is { Length: > 0 } token)
                form[key + Token] = token;
        }
        if (addApple)
            Add(AppleSignInManager.Instance, "appleid");
        if (addFB)
            Add(FBLinker.Instance, "fbid");
    }

    /// <summary>The digest of a form, or of a response's top-level members. The content of nested objects isn't included.</summary>
    public static string GetCheckSum(IEnumerable<KeyValuePair<string, string>> pairs)
    {
        var text = new StringBuilder();
        foreach (var (key, value) in pairs)
        {
            if (key is not ("chk" or "checksum"))
                text.Append(key).Append('=').Append(value).Append('&');
        }
        return MD5.Md5Sum(text.Append(ConfigSettings.Settings.CryptoKey).ToString());
    }

    public static string GetCheckSum(Json answer) =>
        GetCheckSum(answer.Members.Select(member => KeyValuePair.Create(member.Key, TextOf(member.Value))));

    private static void AddBook(RequestForm post, ConfigSettingsAsset settings, AbstractBook? book)
    {
        if (!settings.aioBuild)
        {
            post["gid"] = VantorStaticDatas.GetBookIdFromName($"{settings.appName}_1").ToString(CultureInfo.InvariantCulture);
            post["chaterCompat"] = "1";
        }
        else if (book is { IsAIOBook: true })
            post.TryAdd("bk", book.ID.ToString(CultureInfo.InvariantCulture));
    }

    private static async Coroutine Exchange(string address, RequestForm post, CallbackEventHandler? callback, CallbackEventErrorHandler? callbackError)
    {
        var body = BuildFormFromDict(post);
        using var request = HttpCall.Post(address, [.. body, new("chk", GetCheckSum(body))], TimeSpan.FromSeconds(TimeoutSeconds));
        Log.Debug("[LOADING REQUEST]", $"{address}\n{WithoutSecrets(post).ToLogConsole()}", source: Source);
        await Wait.Until(() => request.IsDone);

        if (request.Text.Length > LongAnswer)
        {
            Log.Warning($"RETURN WWW {LongAnswer} {request.Text.Length}", source: Source);
            await Wait.Frame;
        }
        if (request.Failed)
            Log.Error($"{RequestError} WWW Error", $"{address} : {request.Error}", source: Source);
        else if (Read(request) is { } answer)
        {
            if (post.GetValueOrDefault("id") is not { } reader || SavesManager.Instance.IsPlayed(reader))     // otherwise the response is about another player
                AnswerNotice.Instance.Tell(answer, address);
            callback?.Invoke(answer);
            return;
        }
        callbackError?.Invoke();
    }

    /// <summary>The response; null if its digest is wrong.</summary>
    private static Json? Read(HttpCall request)
    {
        string address = request.Address;
        Log.Debug("[REQUEST LOADED]", address, source: Source);
        Log.Debug("[REQUEST CONTENT]", request.Text[..Math.Min(request.Text.Length, LoggedLetters)], source: Source);
        var answer = Json.Parse(request.Text, address);
        string expected = GetCheckSum(answer);
        string given = answer["chk"].Text ?? "";
        Log.Debug($"[REQUEST CHECKSUM]{expected}", given, source: Source);
        if (given == expected)
            return answer;
        Log.Error($"{RequestError} Checksum not valid", address, source: Source);
        Log.Error($"{RequestError} Checksum value calculated", expected, source: Source);
        Log.Error($"{RequestError} Checksum value server", given, source: Source);
        return null;
    }

    /// <summary>The entries that have a value; the others are neither sent nor signed.</summary>
    private static List<KeyValuePair<string, string>> BuildFormFromDict(RequestForm post)
    {
        var body = new List<KeyValuePair<string, string>>();
        foreach (var (key, value) in post)
        {
            if (value == null)
                Log.Error($"BuildFormFromDict : Error param null : {key} / ", source: Source);
            else
                body.Add(new(key, value));
        }
        return body;
    }

    private static IEnumerable<KeyValuePair<string, string?>> WithoutSecrets(RequestForm post) =>
        post.Select(entry => entry.Key.EndsWith(Token, StringComparison.Ordinal) ? new(entry.Key, "***") : entry);

    private static string TextOf(Json value) => value.Kind switch
    {
        JsonKind.Number => value.Number?.ToString("G15", CultureInfo.InvariantCulture) ?? "",
        JsonKind.Null => "null",
        _ => value.Text ?? "",
    };
}
