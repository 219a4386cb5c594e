namespace Corvelle.Samples;

/// <summary>Follows a link into the app.</summary>
internal sealed class DeeplinkTest : SingleTest
{
    internal string _deeplink = "goto?dest=chap;book=128";

    public override void LaunchTest() => DPGotoManager.Instance.DeepLinkReceived(_deeplink);
}
