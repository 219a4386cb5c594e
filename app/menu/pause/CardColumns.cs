/*
 * Places the active cards from top to bottom and then from left to right, and gives the owner the
 * width they need. OnAfterFrame compares the cards with the last arrangement and moves them only
 * after a change.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Arranges cards in columns of two. Inactive cards leave no gap.</summary>
internal sealed class CardColumns(PackCard.Form form) : Component
{
    private const int InColumn = 2;

    private (int Pattern, SceneObject? Last) _arranged;

    public static SceneObject Template(string name, PackCard.Form form, params SceneObject[] cards)
    {
        var columns = new SceneObject(name) { Components = { new CardColumns(form) } };
        columns.Children.AddRange(cards);
        return columns;
    }

    protected override void OnAfterFrame()
    {
        // The leading 1 makes the number of cards count too: on, off, on gives 13, a single hidden
        // card 2, and no card 1.
        int pattern = 1;
        foreach (var card in Owner.Children)
            pattern = 2 * pattern + (card.Active ? 1 : 0);
        var now = (pattern, Owner.Children.LastOrDefault());
        if (now == _arranged)
            return;
        _arranged = now;
        int count = 0;
        foreach (var card in Owner.Children.Where(static card => card.Active))
        {
            card.At(count / InColumn * (form.Width + Theme.CardGap), count % InColumn * (form.Height + Theme.CardGap), form.Width, form.Height);
            count++;
        }
        // Rounds up: 3 cards give 4 / 2 = 2 columns.
        int columns = (count + InColumn - 1) / InColumn;
        Owner.Sized(columns * (form.Width + Theme.CardGap) - Theme.CardGap, PauseCards.Height);
    }
}
