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

    /// <summary>0 until the server has told it.</summary>
    public static int GetLastServerTime() => Instance._lastServerTime;

    /// <param name="c">Gets the time; 0 without an answer, -1 when it says no time.</param>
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
