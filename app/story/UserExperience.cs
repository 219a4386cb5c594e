using Corvelle.Engine;

namespace Corvelle;

/// <summary>Whether the reader is still being shown around.</summary>
internal sealed class UserExperience
{
    public enum Mode { Normal, FTUE }

    public static UserExperience Instance => Services.Get<UserExperience>();

    public Mode CurrentMode { get; set; }
}
