namespace Corvelle.Samples;

/// <summary>Handles the values that any response of the game server may contain: news, a new version, an order to clear the cache.</summary>
internal sealed class SetWWWCommonRequestTest : JsonTest
{
    internal string _requestJson = "";

    public override void LaunchTest() => Launch(_requestJson, static answer =>
    {
        AnswerValues.ParseValuesOnRequestJSON(answer, "");
        if (CacheHandler.Instance.IsReadyToClearCache)
            CacheHandler.Instance.ClearCache();
    });
}
