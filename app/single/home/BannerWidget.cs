using Corvelle.Engine;

namespace Corvelle;

/// <summary>A background that shows places of the app's universe, one after the other.</summary>
internal sealed class BannerWidget : VantorUI
{
    private static readonly Dictionary<string, string[]> _backgrounds = new()
    {
        ["saltlight"] = ["bg/seanight", "bg/lamproom", "bg/pier", "bg/lowtide", "bg/desk"],
        ["farorbit"] = ["bg/vesper", "bg/ringway", "bg/garden", "bg/comethill"],
    };

    internal readonly Picture _backgroundImage = new() { CatchesPointer = false };

    /// <summary>Seconds for which a place is shown.</summary>
    internal float _changeBackgroundTimeThreshold = 10;

    /// <summary>Duration of the fade-out, and of the fade-in that follows, in seconds.</summary>
    internal float _fadeTime = 0.2f;

    /// <summary>Active while the screen around the banner is shown.</summary>
    internal TweenUIPosition? _tweenPosition;

    private string[] _listBackground = [];
    private VantorUI? _parentUI;
    private float _restingAlpha;

    /// <summary>Creates the banner. The pictures begin to change when it is shown.</summary>
    public static SceneObject Template(BannerWidget banner) => new(nameof(BannerWidget))
    {
        Active = false,
        Components = { banner._backgroundImage, new CropToFit(banner._backgroundImage) { Height = 0.5f }, banner },
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        _listBackground = _backgrounds.GetValueOrDefault(GetUniverseName(), []);
        _parentUI = Owner.Parent?.GetAbove<VantorUI>();
        _restingAlpha = _backgroundImage.Color.A;
        _backgroundImage.Enabled = _backgroundImage.Sprite != null;      // without a sprite, the picture would be a white area
    }

    protected override void OnActivate() => StartRoutine(nameof(ChangeBackgrounds), ChangeBackgrounds());

    protected override void OnFrame()
    {
        if (_tweenPosition != null && _parentUI != null)
            _tweenPosition.Owner.Active = _parentUI.IsShown;
    }

    private async Coroutine ChangeBackgrounds()
    {
        // The banner may have been deactivated during a fade.
        _backgroundImage.Color = _backgroundImage.Color.WithAlpha(_backgroundImage.Sprite == null ? 0 : _restingAlpha);
        while (Enabled && IsShown && _listBackground.Length > 0)
        {
            var next = await TextureContentHandler.GetResource(_listBackground[Random.Shared.Next(_listBackground.Length)]);
            if (next?.Texture != _backgroundImage.Sprite?.Texture)
            {
                await Fade(0);
                _backgroundImage.Sprite = next;
                _backgroundImage.Enabled = next != null;
                await Fade(_restingAlpha);
            }
            await Wait.Seconds(_changeBackgroundTimeThreshold);
        }
    }

    private async Coroutine Fade(float alpha)
    {
        var color = _backgroundImage.Color;
        for (float time = 0; time < 1 && color.A != alpha; time += Host.FrameLength / _fadeTime)
        {
            _backgroundImage.Color = color.WithAlpha(float.Lerp(color.A, alpha, time));
            await Wait.Frame;
        }
        _backgroundImage.Color = color.WithAlpha(alpha);
    }
}
