/*
 * A button whose icon mirrors whether Autobot is playing. A press starts or stops it directly,
 * while changes from elsewhere arrive through OnChangeStateEvent, and both ways end in
 * UpdateSprites.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A button that starts and stops the automatic reader.</summary>
internal sealed class UI_AutobotWidget : VantorUI, IPointerDown
{
    internal Sprite? _spriteOn;
    internal Sprite? _spriteOff;
    internal bool _hideOnStop;
    internal required Picture _image;
    /// <summary>
    /// Set in OnFirstFrame; presses and sprite updates rely on that having run.
    /// </summary>
    private Autobot _autobot = null!;

    public static SceneObject Template()
    {
        var widget = new UI_AutobotWidget
        {
            _image = new Picture { CatchesPointer = false },
            _spriteOn = Icon.Sprite(IconName.Pause, Theme.Ink),
            _spriteOff = Icon.Sprite(IconName.Play, Theme.Ink),
            _deactivateObjectByDefaultOnHide = false,
        };
        var icon = new SceneObject("Icon") { Components = { widget._image }, Rect = { SizeDelta = new(40) } };
        return new SceneObject("Autobot") { Components = { Theme.Background(Theme.FieldCorner, Theme.Palette.Key), widget }, Children = { icon } }
            .Sized(Theme.SmallHeight, Theme.SmallHeight);
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (_autobot.IsPlaying)
            _autobot.StopAutobot();
        else
            _autobot.PlayAutobot();
        UpdateSprites();
    }

    protected override void OnFirstFrame()
    {
        _autobot = Autobot.Instance;
        _autobot.OnChangeStateEvent += OnChangeState;
        // Otherwise the event would go on calling the widget after its destruction.
        WhenDestroyed(() => _autobot.OnChangeStateEvent -= OnChangeState);
        // The reader may be playing already, and no event would come to set the first icon.
        UpdateSprites();
    }

    private void OnChangeState(bool isPlaying)
    {
        // A start brings a hidden button back. A stop hides it only with _hideOnStop, which
        // Template leaves off.
        if (isPlaying && !IsShown)
            Show();
        else if (!isPlaying && _hideOnStop)
            Hide();
        UpdateSprites();
    }

    private void UpdateSprites() => _image.Sprite = _autobot.IsPlaying ? _spriteOn : _spriteOff;
}
