using Corvelle.Engine;

namespace Corvelle;

/// <summary>Asks for a rating some time after the reader has opened a secret scene, between two scenes.</summary>
internal sealed class RatingOffer
{
    private const int StepsBeforeIt = 100;

    private bool _isArmed;
    private int _steps;

    /// <summary>Call when a secret scene was opened: from then on steps are counted.</summary>
    public void Arm() => _isArmed = true;

    public void Reset() => (_isArmed, _steps) = (false, 0);

    /// <summary>Call at each step, before the new line is shown. Ends when the reader has answered.</summary>
    /// <param name="isNewScene">Whether the last line ended a scene.</param>
    public async Coroutine DetectRaterAndLaunchUI(bool isNewScene)
    {
        if (!_isArmed || ++_steps < StepsBeforeIt || !isNewScene)
            return;
        _isArmed = false;
        DeviceRater.Instance.ShowRaterIfNeeded();
        await Wait.Until(static () => Scenes.First<ReviewPanel>() == null);
    }
}
