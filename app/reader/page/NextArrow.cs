/*
 * Slides the arrow in and fades it in, but only if Show finds it hidden, so that repeated calls
 * don't restart the motion.
 */
namespace Corvelle;

/// <summary>The arrow that slides in when a line is complete.</summary>
internal sealed class NextArrow : VantorUI
{
    private const float Way = 16;

    internal required Icon _icon;

    public override void Show()
    {
        bool wasShown = IsShown;
        base.Show();
        if (wasShown)
            return;
        var color = _icon.Color;
        Glide.Play(this, "slide", Theme.ArriveTime, time =>
        {
            // Runs from -16 at time 0 to 0 at time 1.
            _icon.Rect.AnchoredPosition = new(Way * (time - 1), 0);
            _icon.Color = _icon.Color.WithAlpha(color.A * time);
        });
    }
}
