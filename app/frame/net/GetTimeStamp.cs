using Corvelle.Engine;

namespace Corvelle;

/// <summary>The game server's time, in Unix seconds.</summary>
internal sealed class GetTimeStamp
{
    private const int Failed = 0;
    private const int Unreadable = -1;

    private int _lastServerTime;

    public delegate void CallbackEventHandler(int t);

    private static GetTimeStamp Instance => Services.Get<GetTimeStamp>();

    /// <summary>Time in the last response; 0 before the first response.</summary>
    public static int GetLastServerTime() => Instance._lastServerTime;

    /// <param name="c">Receives the time; 0 if there is no response, -1 if the response contains no time.</param>
    public static void GetServerTime(CallbackEventHandler c) => GetWWWCrypt.POST(
        ConfigSettings.GetURLFor(ConfigSettings.URL.TIMESTAMP),
        [],
        answer =>
        {
            if (answer["time"].Int is { } time)
                Instance._lastServerTime = time;
            c(answer["time"].Int ?? Unreadable);
        },
        () => c(Failed));
}
