/*
 * Saves notifications to a binary file and reads them back, so that they outlast the process.
 * Write and Read share one layout: a version byte, the number of entries, then the fields of each
 * entry without names or separators. A change to the order or type of a field must therefore be
 * made in both, with a higher Version.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Stores notifications in a file for the next start. Numbers are little-endian, texts are preceded by their length.</summary>
internal sealed class PendingNotificationStore(string file)
{
    private const byte Version = 1;

    public void Write(IEnumerable<LocalNotification> notifications)
    {
        // Entries without a delivery time are dropped before counting, because the count must
        // match the entries that follow and the loop reads DeliveryTime without a check.
        LocalNotification[] timed = [.. notifications.Where(static notification => notification.DeliveryTime != null)];
        using var content = new MemoryStream();
        using var writer = new BinaryWriter(content);
        writer.Write(Version);
        writer.Write(timed.Length);
        foreach (var notification in timed)
        {
            Write(writer, notification.Id);
            writer.Write(notification.Title);
            writer.Write(notification.Body);
            writer.Write(notification.Subtitle);
            writer.Write(notification.Group);
            writer.Write(notification.Data);
            Write(writer, notification.BadgeNumber);
            writer.Write(notification.DeliveryTime!.Value.Ticks);
        }
        // The bytes are collected in memory first, so an exception while an entry is being encoded
        // leaves the existing file untouched.
        AtomicFile.Write(file, content.ToArray());
    }

    /// <summary>Returns an empty list if the file is missing or damaged.</summary>
    public List<LocalNotification> Read()
    {
        if (!File.Exists(file))
            return [];
        try
        {
            using var reader = new BinaryReader(File.OpenRead(file));
            byte version = reader.ReadByte();
            int count = reader.ReadInt32();
            // Version 0 is accepted, too: its entries have no Data field, so hasData is false and
            // Data becomes empty. A higher version has an unknown layout and ends in the catch
            // below, as does a negative count.
            if (version > Version || count < 0)
                throw new FormatException($"version {version} with {count} entries");
            var notifications = new List<LocalNotification>();
            for (int i = 0; i < count; i++)
                notifications.Add(Read(reader, hasData: version > 0));
            return notifications;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or FormatException or ArgumentException)
        {
            Log.Warning($"{Path.GetFileName(file)} can't be read: there are no reminders in it", exception.Message);
            return [];
        }
    }

    /// <summary>
    /// Initializers run from top to bottom, so their order is the order of reading and must stay
    /// that of Write. Ticks carry no time zone, which is why the kind is set to Local again.
    /// </summary>
    private static LocalNotification Read(BinaryReader reader, bool hasData) => new()
    {
        Id = ReadNumber(reader),
        Title = reader.ReadString(),
        Body = reader.ReadString(),
        Subtitle = reader.ReadString(),
        Group = reader.ReadString(),
        Data = hasData ? reader.ReadString() : "",
        BadgeNumber = ReadNumber(reader),
        DeliveryTime = new DateTime(reader.ReadInt64(), DateTimeKind.Local),
    };

    private static int? ReadNumber(BinaryReader reader) => reader.ReadBoolean() ? reader.ReadInt32() : null;

    /// <summary>
    /// Writes a flag and, only if there is a number, its four bytes: null takes one byte, 7 takes
    /// five. ReadNumber relies on the flag to know whether to read on.
    /// </summary>
    private static void Write(BinaryWriter writer, int? number)
    {
        writer.Write(number != null);
        if (number is { } value)
            writer.Write(value);
    }
}
