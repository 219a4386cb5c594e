namespace Corvelle;

/// <summary>A page inside the one that tells about a bonus story. The back key leads from each to the one before.</summary>
internal sealed class AIOUnlockVelamySubPage : AIOAbstractPage;
