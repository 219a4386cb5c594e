using Corvelle.Engine;

namespace Corvelle;

/// <summary>The pin that is shown when there is something new, and its animation.</summary>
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

/// <summary>The pin to show for the notifications with a given name.</summary>
internal sealed record NotificationIndexLinker(string _nameNotification, NotificationUILinker _uiLinker);
