/*
 * Rounds the local offset from UTC to whole hours: 5.75 gives 6.
 */
using Corvelle.Engine;

namespace Corvelle;

internal static class DateParser
{
    public static int GetTimeZoneInHoursOffset() => (int)Math.Round((Clock.LocalNow - Clock.UtcNow).TotalHours);
}
