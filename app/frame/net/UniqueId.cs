using Corvelle.Engine;

namespace Corvelle;

internal static class UniqueId
{
    /// <summary>Id of this installation. It stays the same when the preferences are deleted.</summary>
    public static string GetUniqueId() => ConfigSettings.Settings.CustomID ?? Device.Instance.Id;
}
