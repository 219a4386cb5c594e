namespace Corvelle;

internal interface IRemoteConfigListener
{
    /// <param name="updatedKeys">A digest of each value, to tell whether it is the one in use.</param>
    public void OnRemoteConfigUpdate(SortedDictionary<string, long> updatedKeys);
}
