namespace Corvelle;

/// <summary>One file of the content network, as the manifests announce it.</summary>
internal interface IContentHandler
{
    public ContentManager.ContentType GetContentType();

    public bool IsReadyToLoad();

    /// <param name="fromResource">Ready from the copy that is built in, not from the downloaded file.</param>
    /// <param name="needToCheckHash">The downloaded file has to be checked before its first use. Only a good check takes this back.</param>
    public void SetReadyToLoad(bool ready, bool fromResource, bool needToCheckHash);

    public bool IsInMemory();

    /// <summary>Its content path, in the manifest's letter case.</summary>
    public string GetName();

    /// <summary>The version that was announced.</summary>
    public string? GetHash();

    /// <summary>The digest of the file.</summary>
    public string? GetRealHash();

    public void SetHash(string? hash);

    public void SetRealHash(string? hash);

    public bool HaveRealHash();

    public void Dispose();
}
