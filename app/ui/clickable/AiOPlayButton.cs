namespace Corvelle;

/// <summary>The one that leads into a story.</summary>
internal sealed class AiOPlayButton : AiOClickableObject;
