using Corvelle.Engine;

namespace Corvelle;

/// <summary>A story with its seasons. Read as one book, it is a book itself.</summary>
internal sealed class Game : AbstractBook
{
    public required Universe universe { get; init; }

    public override int ID => 0;

    public override bool IsAIOBook => false;

    public override Game BookGame => this;

    /// <summary>The picture above the game's pages; none while the story graph names none.</summary>
    public void GetAsyncBackgroundHeaderSprite(Action<Sprite?> callback) => callback(null);
}
