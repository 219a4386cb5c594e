/*
 * Copies the width-to-height ratio of a picture's sprite to the fitter on the same object.
 * UpdateAspectRatioFitter runs on each launch and whenever the picture raises Changed, to which
 * OnCreate subscribes and from which OnDestroy unsubscribes. If there is a sprite, Rest switches
 * this script and the fitter off shortly afterwards.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Keeps the proportions of whatever sprite a picture has at the moment.</summary>
internal sealed class AspectRatioFitterUpdaterProcessScript : UIProcessScript
{
    private const float RatioWithoutSprite = 1000;

    internal Picture? _graphic;
    internal bool _setNativeSize;
    internal bool _resetPivot;
    private AspectFitter? _aspectRatioFitter;

    public Picture? Image => _graphic;

    public bool SetNativeSize => _setNativeSize;

    public AspectFitter? AspectRatioFitter => _aspectRatioFitter ??= Owner.Get<AspectFitter>();

    public override void LaunchProcess() => UpdateAspectRatioFitter();

    public void UpdateAspectRatioFitter()
    {
        if (_graphic == null || AspectRatioFitter is not { } fitter)
            return;
        // Rest switched this script off after the previous update.
        Enabled = true;
        fitter.Ratio = GetTextureRatio(_graphic.Sprite);
        fitter.Enabled = true;
        if (_resetPivot)
            Rect.Pivot = new(0.5f);
        if (_graphic.Sprite == null)
            return;
        fitter.Enabled = false;                  // disabling the fitter first applies the new ratio; later layouts needn't do so again
        StartRoutine(Rest(fitter));
    }

    protected override void OnCreate()
    {
        AspectRatioFitter?.Enabled = true;
        if (_graphic == null)
            return;
        _graphic.Changed += UpdateAspectRatioFitter;
        if (_setNativeSize)
            _graphic.UseNativeSize();
    }

    protected override void OnDestroy() => _graphic?.Changed -= UpdateAspectRatioFitter;

    /// <summary>
    /// A sprite of 200 x 100 gives 2. Without a sprite there is no size to divide.
    /// </summary>
    private static float GetTextureRatio(Sprite? sprite) => sprite == null ? RatioWithoutSprite : sprite.Size.X / sprite.Size.Y;

    private async Coroutine Rest(AspectFitter fitter)
    {
        // Waits from 0.01 to just under 0.1 seconds: a random 0.5 gives 0.055.
        await Wait.Seconds(0.01 + Random.Shared.NextDouble() * 0.09);
        Enabled = false;
        fitter.Enabled = false;
    }
}
