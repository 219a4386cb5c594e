/*
 * Calculates the size and position of each cover from the released, displayable seasons of a
 * universe. SetUniverse stores them and Arrange sizes the strip; Place then puts a cover at its
 * season's index. Place and Arrange share InRow and CoverSize, so the grid and the space reserved
 * for it agree.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Arranges the covers of all games of a universe: in one strip, or in rows of two in portrait.</summary>
internal sealed class CoverStrip : VantorComponent
{
    public const float Height = 476;

    private const int MostInView = 4, InTallRow = 2;

    private readonly SceneObject _covers = new("Covers");
    private readonly LayoutGroup _row = new();
    private List<Season> _seasons = [];

    /// <summary>The parent of the games' lists, see <see cref="AIOAllStories.Covers"/>.</summary>
    public SceneObject Covers => _covers;

    /// <summary>
    /// At least 1, because Place and Arrange divide by it even without seasons.
    /// </summary>
    private static int InRow(int count) => SafeArea.IsLandscape ? Math.Max(count, 1) : InTallRow;

    public static SceneObject Template()
    {
        var strip = new CoverStrip();
        var row = new SceneObject("Row") { Components = { strip._row }, Children = { strip._covers } };
        return new SceneObject("Games") { Components = { strip }, Children = { AIOHorizontalScrollRect.Template("Strip", row) } };
    }

    public void SetUniverse(Universe universe)
    {
        _seasons = [.. universe.GetAllGames().SelectMany(static game => game.Seasons).Where(static season => season.IsReleased && season.IsDisplayableInUI)];
        Arrange();
    }

    /// <returns>The size of the cover.</returns>
    public Vector2 Place(SceneObject cover, Season season)
    {
        // A season that isn't in the list has index -1 and is placed first.
        int index = Math.Max(0, _seasons.IndexOf(season)), inRow = InRow(_seasons.Count);
        var size = CoverSize;
        // In portrait, index 3 gives column 1 (3 % 2) and row 1 (3 / 2), the right cover of the
        // second row.
        cover.At(index % inRow * (size.X + Theme.CardGap), index / inRow * (size.Y + Theme.CardGap), size.X, size.Y);
        return size;
    }

    protected override void OnCreate() => Arrange();

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    private Vector2 CoverSize
    {
        get
        {
            // In landscape a single cover is as wide as if there were two, and nine are sized so
            // that four fit; the rest is reached by scrolling.
            int inView = SafeArea.IsLandscape ? Math.Clamp(_seasons.Count, 2, MostInView) : InTallRow;
            float whole = Rect.Width - 2 * PageMargins.Side;
            return new(MathF.Floor((whole - (inView - 1) * Theme.CardGap) / inView), Height);
        }
    }

    private void Arrange()
    {
        // Rounds up: five seasons in rows of two need (5 + 1) / 2 = 3 rows.
        int inRow = InRow(_seasons.Count), rows = Math.Max(1, (_seasons.Count + inRow - 1) / inRow);
        // Contains the gap after each cover, so one gap is subtracted from each total below.
        var step = CoverSize + new Vector2(Theme.CardGap);
        _row.Padding = new(PageMargins.Side, 0);
        _covers.Sized(inRow * step.X - Theme.CardGap, rows * step.Y - Theme.CardGap);
        Owner.Sized(height: rows * step.Y - Theme.CardGap);
    }
}
