using Corvelle.Engine;

namespace Corvelle;

/// <summary>A place of the story as it lies behind a page.</summary>
/// <param name="Blurred">The sharp picture where there is no other.</param>
internal sealed record StagePlace(string Name, Sprite Picture, Sprite Blurred);
