using Corvelle.Engine;

namespace Corvelle;

/// <summary>Stands behind a tab whose own page isn't there yet.</summary>
internal sealed class AIOComingPage : AIOAbstractPage
{
    public static SceneObject Template(string name) =>
        Build(new AIOComingPage(), name, Look.Text("", Look.Body with { Color = Look.Quiet, Alignment = Look.Centered }).Saying("COMING_SOON").Filling());
}
