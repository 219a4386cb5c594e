using Corvelle.Engine;

namespace Corvelle;

/// <summary>The pictures of a place of the story, for pages that show it as their background.</summary>
/// <param name="Blurred">The sharp picture if there is no blurred one.</param>
internal sealed record StagePlace(string Name, Sprite Picture, Sprite Blurred);
