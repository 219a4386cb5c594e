using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Samples;

/// <summary>What the samples of the toolkit's controls look like: the controls themselves bring behaviour only.</summary>
internal static class Parts
{
    public static readonly Color Night = Color.Hex("#0A1322"), Paper = Color.Hex("#142036"), Lift = Color.Hex("#1B2A45"), Key = Color.Hex("#2B3D5E"),
        Accent = Color.Hex("#FFC46B"), Ink = Color.Hex("#F7EEDD"), Soft = Color.Hex("#B8C2D3"), Quiet = Color.Hex("#9DA9BE"), Ember = Color.Hex("#FF7A59"), Off = Color.Hex("#66748E");

    public static readonly TextStyle Body = new() { Size = 32, Color = Ink, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) };

    public static readonly TextStyle Note = new() { Size = 28, Color = Soft, Font = new("Roboto", 500) };

    public static readonly ControlColors KeyColors = new(Key, Color.Hex("#3B5078"), Color.Hex("#223150"), Key, Color.Hex("#172338"));

    private static readonly ControlColors _litColors = new(Color.White, Color.White, Color.Hex("#DBDBDB"), Color.White, Color.Hex("#172338"));

    private static readonly Sprite _round = Round(20), _lit = Drawn(88, 21, DrawLit);

    public static SceneObject Page(string name, params SceneObject[] children)
    {
        var page = new SceneObject(name) { Components = { new Canvas(), new CanvasScaler(), new HitTester(), new Picture { Color = Night } } };
        page.Children.AddRange(children);
        page.Children.Add(new SceneObject("Ring") { Components = { new Canvas { OverridesOrder = true, Order = 1000 }, new FocusRing() } });
        return page;
    }

    /// <summary>Places an object by the distance of its upper left corner from its parent's.</summary>
    public static SceneObject At(this SceneObject item, float x, float y, float width, float height)
    {
        item.Rect.Anchor = new(0, 1);
        item.Rect.Pivot = new(0, 1);
        item.Rect.AnchoredPosition = new(x, -y);
        item.Rect.SizeDelta = new(width, height);
        return item;
    }

    public static SceneObject Text(string text, TextStyle? style = null) =>
        new("Text") { Components = { new Label { Text = text, Style = style ?? Note, CatchesPointer = false } } };

    /// <summary>A white rectangle with round corners, to be sliced and tinted.</summary>
    public static Sprite Round(float corner, float edge = 0) => Drawn((int)corner * 2 + 4, corner + 1, (canvas, size) =>
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true, IsStroke = edge > 0, StrokeWidth = edge };
        var box = new SKRect(edge / 2, edge / 2, size - edge / 2, size - edge / 2);
        canvas.DrawRoundRect(box, corner - edge / 2, corner - edge / 2, paint);
    });

    public static Picture Face(float corner, Color color) => new() { Sprite = Round(corner), Shape = SpriteShape.Sliced, Color = color, CatchesPointer = false };

    /// <summary>A plain button, or the lit one. Its face rises to the pointer and sinks when it is pressed.</summary>
    public static SceneObject Button(string text, Action? clicked = null, bool isLit = false)
    {
        var ground = Face(20, Key);
        var words = new Label { Text = text, CatchesPointer = false, Style = Body with { Font = new("Roboto", isLit ? 700 : 500), Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Center) } };
        var halo = new Picture { Sprite = SoftShapes.Shadow(20, 56), Shape = SpriteShape.Sliced, IsLight = true, CatchesPointer = false, Enabled = isLit };
        var light = new SceneObject("Light") { Components = { halo } };
        var face = new SceneObject("Face") { Components = { ground, words } };
        var button = new Button { Clicked = clicked, Target = ground, Colors = isLit ? _litColors : KeyColors };
        light.Rect.Fill(-56, -56, -56, -56);
        face.Rect.Fill();
        button.LookChanged = () =>
        {
            bool isOff = button.State == ControlState.Disabled;
            face.Rect.AnchoredPosition = new(0, button.State switch { ControlState.Pointer => 4, ControlState.Pressed => -4, _ => 0 });
            halo.Color = Accent.WithAlpha(button.State switch { ControlState.Pointer => 0.9f, ControlState.Pressed or ControlState.Disabled => 0, _ => 0.45f });
            ground.Sprite = isLit && !isOff ? _lit : _round;
            words.Color = isOff ? Off : isLit ? Color.Hex("#1B1204") : Ink;
        };
        return new SceneObject(text) { Components = { new Picture { Color = Color.Clear }, button }, Children = { light, face } };
    }

    private static void DrawLit(SKCanvas canvas, int size)
    {
        using var shader = SKShader.CreateLinearGradient(new(0, 0), new(0, size),
            [Color.Lerp(Accent, Color.White, 0.5f), Accent, Color.Hex("#F2A044")], [0, 0.46f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawRoundRect(new SKRect(0, 0, size, size), 20, 20, paint);
    }

    private static Sprite Drawn(int size, float borders, Action<SKCanvas, int> draw) =>
        new(Texture.Paint("part", size, size, canvas => draw(canvas, size))) { Borders = new(borders) };

    /// <summary>Shows where the keys are.</summary>
    private sealed class FocusRing : Component
    {
        private readonly Picture _ring = new() { Sprite = Round(26, 5), Shape = SpriteShape.Sliced, Color = Ink, CatchesPointer = false };

        protected override void OnCreate() => Owner.Components.Add(_ring);

        protected override void OnAfterFrame()
        {
            var target = Selection.IsByKeys ? Selection.Current : null;
            _ring.Enabled = target != null;
            if (target == null)
                return;
            Rect.WorldPosition = target.Rect.WorldCenter;
            Rect.SizeDelta = target.Rect.Size + new Vector2(22);
        }
    }
}
