namespace Corvelle;

internal static class ReadableTime
{
    /// <summary>Formats a duration as hours, minutes and seconds, or as days if it is at least one day long.</summary>
    /// <param name="addSup">Marks days as "more than".</param>
    public static string SecondesToReadableTime(double sec, bool addSup)
    {
        var left = TimeSpan.FromSeconds(Math.Max(0, Math.Floor(sec)));
        return left.Days == 0
            ? left.ToString(@"hh\:mm\:ss")
            : $"{(addSup ? ">" : "")}{left.Days} {i18n.Translate("JOUR_S")}";
    }
}
