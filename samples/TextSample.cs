/*
 * Places labels with difficult texts on one page, each with a thin outline that shows whether the
 * text keeps to its frame. Show and Frame turn positions counted from the top left into objects
 * under the root, and all of these texts are fixed. Only _typed changes: Play reveals its text
 * letter by letter, as speech is shown while it is being typed.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Texts with all tags, scripts, sizes and alignments that are difficult to lay out, each in its own frame.</summary>
internal sealed class TextSample : Sample
{
    private const string Spoken = "You came! I thought <b>the sea</b> had kept you. Sit by the <color=#ffc46b>lamp</color>, and don’t touch the salt on the door.";

    private static readonly TextStyle _body = new() { Size = 32, LineSpacing = 46, Color = Color.Hex("#F7EEDD") };
    /// <summary>
    /// The size may shrink from 72 to 50 to fit the text into two lines. The three titles below
    /// share a frame of 500 by 152, which is two lines of 76, and get longer from one to the next.
    /// </summary>
    private static readonly TextStyle _title = new()
    {
        Font = new("Roboto Condensed", 700),
        AutoSize = true,
        MaxSize = 72,
        MinSize = 50,
        LineSpacing = 76,
        MaxLines = 2,
    };

    private readonly Label _typed = new() { Style = _body with { Font = new("Roboto", 700), Size = 46, LineSpacing = 66 } };

    public override SceneObject Build()
    {
        Fonts.Instance.Icons = new IconSheet(Path.Combine(AppContext.BaseDirectory, "resources", "icons.svg"), 48);
        var root = new SceneObject("Texts") { Components = { new Canvas(), new CanvasScaler { Reference = new(2208, 1242) } } };
        root.Children.Add(Frame(_typed, 96, 60, 1472, 140));
        // Some tags here overlap instead of being nested: b closes before the colour that was
        // opened inside it, so the end of a tag must not end the others.
        Show(96, 240, 900, 330, "<size=60><font=ROBOTOCONDENSED-BOLD SDF><align=center><uppercase>Première étape</uppercase></align></size></font>\n\n"
            + "<sprite index=0><indent=64>A long paragraph wraps to its indent and not to the icon before it.</indent>\n\n"
            + "<sprite index=0 color=#a3d5f4><indent=64><b><color=#d45b84>Bold and pink,</b> only pink,</color> plain.</indent>\n\n");
        Show(96, 590, 900, 60, "<voffset=0.08em><size=85%><alpha=#AA><s> 4,99 € </s></size></voffset><alpha=#FF><color=#fdcb65> 2,99 €</color>   -40<size=40%><voffset=0.5em>%</voffset></size>   120 <sprite index=11>  7 <sprite index=10>");
        Show(96, 670, 900, 150, "1 < 2 <h2>x — « Vraiment ? » — Это что-то новое: объявление о погоде на среду, 5:03\u202FPM, Łódź, Žižkov, ñandú, Straße.");
        Show(96, 840, 900, 150, "Justified lines end at the same place, but for the last one. Donaudampfschifffahrtsgesellschaftskapitänsmützenabzeichen!",
            _body with { Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Justified) });
        Show(1060, 240, 500, 152, "The Lantern Keeper", _title);
        Show(1060, 410, 500, 152, "The Lantern Keeper of the Northern Sea Wall", _title);
        Show(1060, 580, 500, 152, "The Lantern Keeper of the Northern Sea and of everything that ever was", _title);
        foreach (var vertical in Enum.GetValues<VerticalAlignment>())
        {
            foreach (var horizontal in new[] { HorizontalAlignment.Left, HorizontalAlignment.Center, HorizontalAlignment.Right })
                Show(1060 + 350 * (int)horizontal, 760 + 90 * (int)vertical, 330, 80, $"{vertical} {horizontal}",
                    _body with { Alignment = new(vertical, horizontal) });
        }
        return root;

        void Show(float x, float y, float width, float height, string text, TextStyle? style = null) =>
            root.Children.Add(Frame(new Label { Text = text, Style = style ?? _body }, x, y, width, height));
    }

    public override async Coroutine Play()
    {
        for (int length = 0; length <= Spoken.Length; length++)
        {
            string said = Spoken[..length];
            if (said.LastIndexOf('<') > said.LastIndexOf('>'))
                continue;    // inside a tag
            // The part that isn't said yet stays in the label with a colour of alpha 00. It keeps
            // its room, so words don't jump to another line while they are being typed.
            _typed.Text = $"{said}<color=#FFFFFF00>{Spoken[length..]}</color>";
            await Wait.Frame;
            // The first 60 characters end just before the tag of the lamp's colour. At 61 to 75
            // the step would be skipped as lying inside the tag, and no picture taken.
            if (length == 60)
                await Picture("typing");
        }
        await Picture("typed");
    }

    /// <summary>
    /// Anchor and pivot are the top left corner, and y grows upwards, so a distance of 60 from the
    /// top becomes -60.
    /// </summary>
    private static SceneObject Frame(Label label, float x, float y, float width, float height)
    {
        var frame = new SceneObject { Components = { new Edge(), label } };
        frame.Rect.Anchor = new(0, 1);
        frame.Rect.Pivot = new(0, 1);
        frame.Rect.AnchoredPosition = new(x, -y);
        frame.Rect.SizeDelta = new(width, height);
        return frame;
    }

    private sealed class Edge : Graphic
    {
        protected internal override void Draw(in DrawContext context)
        {
            using var paint = new SkiaSharp.SKPaint { Color = Color.White.WithAlpha(0.15f), IsStroke = true };
            context.Canvas.DrawRect(0, 0, context.Size.X, context.Size.Y, paint);
        }
    }
}
