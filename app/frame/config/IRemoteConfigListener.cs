namespace Corvelle;

internal interface IRemoteConfigListener
{
    /// <param name="updatedKeys">The loaded keys, each with a checksum of its value, so that a listener can skip a value that it already uses.</param>
    public void OnRemoteConfigUpdate(SortedDictionary<string, long> updatedKeys);
}
