using Corvelle.Engine;

namespace Corvelle;

/// <summary>Tells of each answer that the game server has signed, before who asked sees it.</summary>
internal sealed class AnswerNotice
{
    /// <summary>The answer, and the address it comes from.</summary>
    public event Action<Json, string>? Accepted;

    public static AnswerNotice Instance => Services.Get<AnswerNotice>();

    public void Tell(Json answer, string address) => Accepted?.Invoke(answer, address);
}
