using Corvelle.Engine;

namespace Corvelle;

/// <summary>The lamp icon that is the placeholder of a picture. It pulses until the picture is loaded, for ten seconds at most.</summary>
internal sealed class PicturePlaceholder : Component
{
    private const double MaxSeconds = 10, Round = 1.8, Step = 0.05;

    public required Picture Picture { get; init; }

    protected override void OnActivate() => StartRoutine(nameof(Shimmer), Shimmer());

    private async Coroutine Shimmer()
    {
        var mark = Owner.Get<Icon>()!;
        for (double time = 0; time < MaxSeconds && Enabled && Picture.Sprite == null; time += Step)
        {
            mark.Color = mark.Color.WithAlpha((float)(0.75 + 0.25 * Math.Cos(time / Round * Math.Tau)));
            await Wait.Seconds(Step);
        }
        mark.Color = mark.Color.WithAlpha(1);
    }
}
