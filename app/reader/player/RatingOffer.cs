using Corvelle.Engine;

namespace Corvelle;

/// <summary>Asks for a rating when a reader has gone on reading for a while after a secret scene. It waits for a pause in the story.</summary>
internal sealed class RatingOffer
{
    private const int StepsBeforeIt = 100;

    private bool _isArmed;
    private int _steps;

    /// <summary>A secret scene was opened.</summary>
    public void Arm() => _isArmed = true;

    public void Reset() => (_isArmed, _steps) = (false, 0);

    /// <summary>With each step, before its new line. It ends when the reader has answered.</summary>
    /// <param name="isNewScene">The last line has ended a scene.</param>
    public async Coroutine DetectRaterAndLaunchUI(bool isNewScene)
    {
        if (!_isArmed || ++_steps < StepsBeforeIt || !isNewScene)
            return;
        _isArmed = false;
        DeviceRater.Instance.ShowRaterIfNeeded();
        await Wait.Until(static () => Scenes.First<ReviewPanel>() == null);
    }
}
