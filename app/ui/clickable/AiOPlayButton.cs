namespace Corvelle;

/// <summary>The button that opens a story.</summary>
internal sealed class AiOPlayButton : AiOClickableObject;
