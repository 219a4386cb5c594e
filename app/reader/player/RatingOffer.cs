namespace Corvelle;

/// <summary>Asks for a rating when a reader has gone on reading for a while after a secret scene.</summary>
internal sealed class RatingOffer
{
    private const int StepsBeforeIt = 100;

    private bool _isArmed;
    private int _steps;

    /// <summary>A secret scene was opened.</summary>
    public void Arm() => _isArmed = true;

    public void Reset() => (_isArmed, _steps) = (false, 0);

    /// <summary>At the end of each step. A question that the story asks comes first.</summary>
    public void DetectRaterAndLaunchUI()
    {
        if (!_isArmed || ++_steps < StepsBeforeIt || DialogueController.Instance.TypeDialogue is DialogueController.DialogueType.Choice or DialogueController.DialogueType.Input)
            return;
        DeviceRater.Instance.ShowRaterIfNeeded();
        _isArmed = false;
    }
}
