using Corvelle.Engine;

namespace Corvelle;

internal static class UniqueId
{
    /// <summary>Names this installation, also after its preferences are gone.</summary>
    public static string GetUniqueId() => ConfigSettings.Settings.CustomID ?? Device.Instance.Id;
}
