using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The background of chapter titles and scene transitions: the current place of the story, dimmed. Opaque also without a picture.</summary>
internal sealed class StoryPlace : Component
{
    /// <summary>Seconds for dimming or brightening.</summary>
    public const float Breath = 0.8f;

    private const float Dim = 0.35f, PictureRatio = 16 / 9f;

    /// <summary>Width of the picture relative to a landscape window. With text it is wider, which moves the picture's light beside the text.</summary>
    private const float Overhang = 1.25f, OnStage = 2304 / 1960f;

    private readonly Picture _picture = new() { Color = Color.Black.WithAlpha(0), CatchesPointer = false };
    private readonly Picture _glow = new() { Sprite = SoftShapes.Glow, IsAdditive = true, Color = Color.Clear, CatchesPointer = false };
    private Vector2? _light;
    private Vector2 _size;
    private float _brightness = Dim;
    private bool _hasWords;

    public static SceneObject Template(out StoryPlace place, bool hasWords = true)
    {
        place = new StoryPlace { _hasWords = hasWords };
        return new SceneObject("Place")
        {
            Components = { new Picture { Color = Theme.Palette.Background, CatchesPointer = false }, place },
            Children =
            {
                new SceneObject("Picture") { Components = { place._picture } },
                new SceneObject("Light") { Components = { place._glow } },
                new SceneObject("Corner") { Components = { new CornerShade { Enabled = hasWords } } }.Filling(),
            },
        }.Filling();
    }

    /// <summary>Shows the background that is on the stage.</summary>
    public void TakeFromStage(bool fades)
    {
        if (Services.Find<BackgroundsController>()?.Place is not { } place || place.Picture.Texture == _picture.Sprite?.Texture)
            return;
        _light = LightOf(place.Name);
        if (fades && _picture.Sprite != null)
            _picture.FadeTo(place.Picture, Breath);
        else
            _picture.Sprite = place.Picture;
        _size = default;
    }

    /// <summary>Brightens the picture.</summary>
    public void TurnUp() => Turn(_brightness, 1, shine: 0);

    /// <summary>Dims the picture. Only its source of light, if it has one, stays bright.</summary>
    public void TurnDown() => Turn(1, Dim, _light == null ? 0 : 0.5f);

    protected override void OnAfterFrame()
    {
        if (Rect.Size == _size)
            return;
        _size = Rect.Size;
        bool isTall = _size.Y > _size.X;
        float width = Math.Max(_size.X * (isTall ? 1 : _hasWords ? Overhang : OnStage), _size.Y * PictureRatio), height = width / PictureRatio;
        var light = _light ?? new(0.5f);
        float left = isTall ? Math.Clamp(_size.X / 2 - light.X * width, _size.X - width, 0) : _hasWords ? 0 : (_size.X - width) / 2;
        float top = (height - _size.Y) / -2;
        _picture.Owner.At(left, top, width, height);
        const float reach = 600;
        _glow.Owner.At(left + light.X * width - reach / 2, top + light.Y * height - reach / 2, reach, reach);
    }

    /// <summary>The position of a picture's source of light, relative to its size, from the upper left corner; null if it has none.</summary>
    private static Vector2? LightOf(string place)
    {
        var at = Json.Parse(Resources.Instance.Text("files/lights"), "The lights of the places")[place];
        return at.HasValue ? new((float)(at[0].Number ?? 0.5), (float)(at[1].Number ?? 0.5)) : null;
    }

    private void Turn(float from, float to, float shine)
    {
        float alpha = from == 1 ? 1 : _picture.Color.A;
        var glow = _glow.Color;
        Glide.Play(this, "turn", Breath, time =>
        {
            _brightness = float.Lerp(from, to, time);
            _picture.Color = new Color(_brightness, _brightness, _brightness, _picture.Sprite == null ? 0 : float.Lerp(alpha, 1, time));
            _glow.Color = Color.Lerp(glow, Theme.Palette.Accent.WithAlpha(shine), time);
        });
    }

    /// <summary>Darkens the lower left corner behind the text.</summary>
    private sealed class CornerShade : Graphic
    {
        private const float Width = 1500, Height = 980, Deepest = 0.95f;

        public CornerShade()
        {
            Color = Theme.Palette.Background;
            CatchesPointer = false;
        }

        protected override void Draw(in DrawContext context)
        {
            float whole = Color.A * context.Alpha;
            using var shader = SKShader.CreateRadialGradient(
                default, 1,
                [Color.WithAlpha(Deepest * whole), Color.WithAlpha(0.95f * Deepest * whole), Color.WithAlpha(0.5f * Deepest * whole), Color.WithAlpha(0)],
                [0, 0.35f, 0.66f, 1], SKShaderTileMode.Clamp,
                SKMatrix.CreateScaleTranslation(Width, Height, 0, context.Size.Y));
            using var paint = new SKPaint { Shader = shader };
            context.Canvas.DrawRect(0, context.Size.Y - Height, Width, Height, paint);
        }
    }
}
