namespace Corvelle;

/// <summary>The door, before and after it has opened. The back key leads on to what can be done there.</summary>
internal sealed class AIOUnlockSecretSceneIntroductionPage : AIOAbstractPage;
