namespace Corvelle;

/// <summary>One file of the content network, as the manifests announce it.</summary>
internal interface IContentHandler
{
    public ContentManager.ContentType GetContentType();

    public bool IsReadyToLoad();

    /// <param name="fromResource">Ready from the copy that is built in, not from the downloaded file.</param>
    /// <param name="needToCheckHash">Whether the downloaded file has to be verified before its first use. False doesn't cancel an earlier true.</param>
    public void SetReadyToLoad(bool ready, bool fromResource, bool needToCheckHash);

    public bool IsInMemory();

    /// <summary>The content path, in the manifest's letter case.</summary>
    public string GetName();

    /// <summary>The version of the file that the manifest contains.</summary>
    public string? GetHash();

    /// <summary>The digest of the file.</summary>
    public string? GetRealHash();

    public void SetHash(string? hash);

    public void SetRealHash(string? hash);

    public bool HaveRealHash();

    public void Dispose();
}
