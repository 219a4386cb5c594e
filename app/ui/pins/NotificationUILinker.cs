using Corvelle.Engine;

namespace Corvelle;

/// <summary>The sign for something new, and how it moves.</summary>
internal readonly record struct NotificationUILinker(SceneObject? _pin, TweenUIBase? _tweener = null)
{
    public void Play()
    {
        Switch(true);
        _tweener?.PlayForward();
    }

    public void Stop()
    {
        Switch(false);
        if (_tweener is { Progression: not TweenUIBase.ProgressionType.Origin })
            _tweener.StopTweener();
    }

    private void Switch(bool on)
    {
        if (_pin == null)
            return;
        _pin.Active = on;
        foreach (var mask in _pin.GetBelow<Mask>(inactive: true))
            mask.Enabled = on;
    }
}

/// <summary>Which sign stands for the notifications of a name.</summary>
internal sealed record NotificationIndexLinker(string _nameNotification, NotificationUILinker _uiLinker);
