namespace Corvelle;

/// <summary>A page within <see cref="AIOUnlockVelamy"/>. The back key leads to the previous page; on the first page it closes the announcement.</summary>
internal sealed class AIOUnlockVelamySubPage : AIOAbstractPage;
