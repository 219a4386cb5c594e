namespace Corvelle;

/// <summary>The page that shows the door, before and after it has opened. The back key continues to the selection page.</summary>
internal sealed class AIOUnlockSecretSceneIntroductionPage : AIOAbstractPage;
