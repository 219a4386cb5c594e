using Corvelle.Engine;

namespace Corvelle;

/// <summary>Catches the pointer in its rectangle. There is nothing to see.</summary>
internal sealed class HitArea : Graphic
{
    protected override void Draw(in DrawContext context) { }
}
