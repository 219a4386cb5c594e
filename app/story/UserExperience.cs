using Corvelle.Engine;

namespace Corvelle;

/// <summary>Whether this is the reader's first visit, during which she is guided.</summary>
internal sealed class UserExperience
{
    public enum Mode { Normal, FTUE }

    public static UserExperience Instance => Services.Get<UserExperience>();

    public Mode CurrentMode { get; set; }
}
