using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page of an event's stories. No menu has one yet.</summary>
internal sealed class AIOExtraEventOverview : AIOAbstractPage
{
    public static AIOExtraEventOverview? Instance => Services.Find<AIOExtraEventOverview>();
}
