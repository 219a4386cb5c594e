namespace Corvelle.Samples;

/// <summary>Takes what any answer of the game server may carry: news, a new version, a cleared cache.</summary>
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
