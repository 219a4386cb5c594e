using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page of a universe.</summary>
internal sealed class AIOUniverseOverview : AIOAbstractPage
{
    public static AIOUniverseOverview? Instance => Services.Find<AIOUniverseOverview>();

    /// <summary>Goes there from the library.</summary>
    public static void Open(Universe? universe)
    {
        if (universe == null || Instance is not { } page)
            return;
        var parameters = new UIParameters();
        parameters.Add("universe", universe);
        parameters.Add("navFrame", NavigationService.Instance.CurrentFrame?.Name);
        page.Show(parameters);
        AIOLibrary.Instance?.Hide();
    }
}
