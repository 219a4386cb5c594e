namespace Corvelle.Samples;

/// <summary>Gives the library other books than the game server has.</summary>
internal sealed class SetServerGraphTest : JsonTest
{
    internal string _serverGraphJson = "";

    public override void LaunchTest() => Launch(_serverGraphJson, Progression.Instance.SetServerGraphJson);
}
