using Corvelle.Engine;

namespace Corvelle;

/// <summary>Raises an event for each signed response that isn't about another player, before the code that sent the request receives it.</summary>
internal sealed class AnswerNotice
{
    /// <summary>Raised with the response and the address of the request.</summary>
    public event Action<Json, string>? Accepted;

    public static AnswerNotice Instance => Services.Get<AnswerNotice>();

    public void Tell(Json answer, string address) => Accepted?.Invoke(answer, address);
}
