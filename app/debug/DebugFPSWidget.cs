/*
 * Samples the frame rate twice a second and shows it on a coloured badge. The first frame starts
 * Follow as a routine, which runs Measure while _enabled is set and idles while it isn't. A press
 * only flips that flag, and the loops notice it at their next check.
 */
using System.Globalization;
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the current frame rate on a background that turns red when the rate is low. A press pauses or resumes the display.</summary>
internal sealed class DebugFPSWidget : VantorUI
{
    /// <summary>
    /// Below 30 the badge gets _extremeColor, from 30 to 49 _warningColor and from 50 to 89
    /// _goodColor. A reading of 90 or more, or a negative one, is skipped, and the last text and
    /// colour stay.
    /// </summary>
    private const int Fewest = 30, Enough = 50, Most = 90;

    internal Picture? _backgroundImage;
    internal Label? _fpsLabel;
    internal Color _goodColor = Theme.Fluent;
    internal Color _warningColor = Theme.Halting;
    internal Color _extremeColor = Theme.Stuck;

    private readonly StringBuilder _builder = new();
    private Routine? _routine;
    private int _fps;
    private bool _enabled = true;

    public static SceneObject Template()
    {
        var badge = new DebugFPSWidget
        {
            _backgroundImage = Theme.Background(Theme.ChipCorner, Color.Clear),
            _fpsLabel = new Label { Style = Theme.ButtonWords },
        };
        return new SceneObject("FrameRate")
        {
            Components = { badge._backgroundImage, new Tappable(badge.UI_Toggle) { IsCard = true }, badge },
            Children = { Theme.Text(badge._fpsLabel).Filling() },
        }.Sized(96, Theme.SmallHeight);
    }

    public void UI_Toggle() => _enabled = !_enabled;

    protected override void OnFirstFrame() => _routine ??= VantorRoutineHost.Start(Follow());

    protected override void OnDestroy()
    {
        VantorRoutineHost.Stop(_routine);
        _routine = null;
        base.OnDestroy();
    }

    private async Coroutine Follow()
    {
        if (_fpsLabel is not { } label)
            return;
        while (true)
        {
            // While paused, the flag is read once a second, so resuming can lag by about that
            // long.
            if (_enabled)
                await Measure(label);
            else
                await Wait.Seconds(1);
        }
    }

    private async Coroutine Measure(Label label)
    {
        // Pausing ends the loop and so disposes the watch; resuming takes a new one.
        using var watch = Performance.Instance.Watch();
        while (_enabled)
        {
            _fps = Performance.Instance.CurrentFPS;
            if (_fps is >= 0 and < Most)
            {
                label.Text = _builder.Clear().Append(CultureInfo.InvariantCulture, $"{_fps}").ToString();
                _backgroundImage?.Color = _fps < Fewest ? _extremeColor : _fps < Enough ? _warningColor : _goodColor;
            }
            await Wait.Seconds(0.5);
        }
    }
}
