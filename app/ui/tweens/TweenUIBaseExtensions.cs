/*
 * Starts the tweens of an array in one direction, in array order, through one shared loop.
 */
namespace Corvelle;

internal static class TweenUIBaseExtensions
{
    /// <summary>Leaves out tweens on inactive objects.</summary>
    public static void PlayAllTweenersForward(this TweenUIBase?[]? array) => Play(array, static tweener => tweener.PlayForward());

    /// <inheritdoc cref="PlayAllTweenersForward"/>
    public static void PlayAllTweenersReverse(this TweenUIBase?[]? array) => Play(array, static tweener => tweener.PlayReverse());

    private static void Play(TweenUIBase?[]? array, Action<TweenUIBase> play)
    {
        foreach (var tweener in array ?? [])
        {
            // The pattern also rejects null entries, and a null array counts as empty, so neither
            // needs a check by the caller.
            if (tweener is { Owner.ActiveInTree: true })
                play(tweener);
        }
    }
}
