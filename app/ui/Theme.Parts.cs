using Corvelle.Engine;

namespace Corvelle;

internal static partial class Theme
{
    /// <summary>A text that lets the pointer through.</summary>
    public static SceneObject Text(string text, TextStyle style, string name = "Text") => Text(new Label { Text = text, Style = style }, name);

    public static SceneObject Text(Label label, string name = "Text")
    {
        label.CatchesPointer = false;
        return new SceneObject(name) { Components = { label } };
    }

    /// <summary>Gives the first label at or below an object a translated text, which follows changes of the language.</summary>
    public static SceneObject Localized(this SceneObject item, string key)
    {
        var label = item.GetBelow<Label>(inactive: true).First();
        label.Owner.Components.Add(new LocalizationProcessScript { _localizationKey = key });
        return item;
    }

    public static SceneObject Image(IconName icon, float size = 40, Color? color = null) =>
        new("Icon") { Components = { new Icon { Name = icon, Size = size, Color = color ?? Ink } } };

    /// <summary>A small point beside words.</summary>
    public static SceneObject Dot(Color color) => new SceneObject("Dot") { Components = { Background(8, color) } }.Sized(16, 16);

    /// <summary>Shows the lamp icon as a placeholder until the picture is loaded and fades in.</summary>
    public static SceneObject PictureWithPlaceholder(Picture picture, float mark = 72)
    {
        picture.Color = Color.White.WithAlpha(0);
        picture.CatchesPointer = false;
        var lamp = Image(IconName.Lamp, mark, Palette.Key).Filling().With(new PicturePlaceholder { Picture = picture });
        return new SceneObject("Art") { Children = { lamp, new SceneObject("Picture") { Components = { picture } }.Filling() } }.Filling();
    }

    /// <summary>Like <see cref="PictureWithPlaceholder"/>, with round corners.</summary>
    public static SceneObject Framed(string name, Picture picture, float corner = CardCorner, float mark = 72) => new(name)
    {
        Components = { new Mask { Corner = corner } },
        Children =
        {
            new SceneObject("Paper") { Components = { new Picture { Color = Palette.Paper, CatchesPointer = false } } }.Filling(),
            PictureWithPlaceholder(picture, mark),
        },
    };

    /// <summary>Shown instead of an empty list: a text about what will be there, and optionally a button.</summary>
    public static SceneObject Empty(string key, SceneObject? button = null)
    {
        var text = Text("", Body with { Color = SecondaryTextColor, Alignment = Centered }).Localized(key);
        var empty = Column("Empty", CardGap, Image(IconName.Lamp, 96, Palette.Key), text);
        if (button != null)
            empty.Children.Add(Buttons(button));
        return empty;
    }

    /// <summary>Arranges its children side by side.</summary>
    public static SceneObject Row(string name, float spacing, params SceneObject[] children) => Group(name, Flow.Row, spacing, children);

    /// <summary>Arranges its children one below the other, each as wide as the column.</summary>
    public static SceneObject Column(string name, float spacing, params SceneObject[] children) => Group(name, Flow.Column, spacing, children);

    public static Picture Background(float corner, Color color) => new()
    {
        Sprite = Shapes.Round(corner),
        Shape = SpriteShape.Sliced,
        UnitsPerPixel = Shapes.UnitsPerPixel,
        Color = color,
    };

    public static Picture PanelBackground(float corner = PanelCorner) => new()
    {
        Sprite = Shapes.Panel(Palette, corner),
        Shape = SpriteShape.Sliced,
        UnitsPerPixel = Shapes.UnitsPerPixel,
        Color = Color.White.WithAlpha(0.95f),
    };

    /// <summary>A column on a panel, as high as what it holds.</summary>
    public static SceneObject Panel(params SceneObject[] children) =>
        Column("Panel", GroupGap, children).Arranged(padding: new(SectionGap)).With(OuterEffect.Shadow(PanelCorner), PanelBackground());

    /// <param name="words">The label to use, for a text that is set later. Without it the button shows its name.</param>
    public static SceneObject Button(
        string name, Action? clicked = null, ButtonKind kind = ButtonKind.Plain, IconName? icon = null, Label? words = null, Palette? palette = null)
    {
        palette ??= Palette;
        words ??= new Label { Text = name };
        words.Style = kind == ButtonKind.Primary ? ButtonWords with { Font = Bold } : ButtonWords;
        var content = new List<SceneObject>();
        if (icon is { } picture)
            content.Add(Image(picture).Sized(40));
        var text = Text(words).With(new LayoutElement { FlexibleWidth = 0 });
        content.Add(text);
        return Pressable(name, clicked, kind, palette, CardCorner, new(40, 0), content).Rise(ButtonHeight);
    }

    /// <summary>Buttons side by side, all of the same width. A single button that was given a width is centred.</summary>
    public static SceneObject Buttons(params SceneObject[] buttons)
    {
        var row = Row("Buttons", CardGap, buttons).Arranged(widths: ChildSize.Fit, alignment: new(0.5f));
        foreach (var button in buttons)
            button.Get<LayoutElement>()!.PreferredWidth ??= 0;     // ignores the length of the text: all buttons share the row equally
        return row;
    }

    /// <summary>A square button with nothing but an icon.</summary>
    public static SceneObject IconButton(string name, IconName icon, Action? clicked = null, ButtonKind kind = ButtonKind.Plain, float size = 72) =>
        Pressable(name, clicked, kind, Palette, FieldCorner, default, [Image(icon).Sized(40)]).Sized(size, size);

    /// <summary>An icon button with a dark background, for use on top of a picture.</summary>
    public static SceneObject IconButtonOnPicture(string name, IconName icon, Action? clicked = null, float size = 72)
    {
        var ground = Background(FieldCorner, Palette.Background.WithAlpha(0.72f));
        ground.CatchesPointer = false;
        return IconButton(name, icon, clicked, ButtonKind.Words, size).With(ground);
    }

    /// <summary>A picture card that can be pressed. Its children are clipped to its round corners.</summary>
    /// <param name="light">Colour of the glow below the card.</param>
    public static SceneObject Card(string name, Action? clicked, Color light, params SceneObject[] children)
    {
        var ring = OuterEffect.Ring(CardCorner);
        var cast = new CardGlow { Color = light };
        var dark = new Picture { Color = Color.Clear, CatchesPointer = false };
        // The background is clipped together with the picture; clipped by itself it would show as a thin line around it.
        var paper = new SceneObject("Paper") { Components = { new Picture { Color = Palette.Paper } } }.Filling();
        var inside = new SceneObject("Inside") { Components = { new Mask { Corner = CardCorner } }, Children = { paper } }.Filling();
        inside.Children.AddRange(children);
        inside.Children.Add(new SceneObject("Dark") { Components = { dark } }.Filling());
        var face = new SceneObject("Face")
        {
            Components = { cast },
            Children = { inside, new SceneObject("Ring") { Components = { ring } }.Filling() },
        }.Filling();
        var button = new Button { Clicked = WithSound(InterfaceSounds.Press, clicked) };
        return new SceneObject(name)
        {
            // Baked, that is cached as one picture, because lists move many cards at once.
            Components =
            {
                new Baked { Room = CardGlow.Room },
                new HitArea(),
                new CardFace(button) { Face = face, Light = cast, Dark = dark, Ring = ring },
                button,
            },
            Children = { face },
        };
    }

    public static SceneObject Toggle(string name, Toggle toggle, Palette? palette = null)
    {
        palette ??= Palette;
        var track = Background(ToggleFace.Height / 2, palette.KeyUnderPointer);    // not palette.Key, which may be the colour behind the toggle
        var ring = OuterEffect.Ring(ToggleFace.Height / 2);
        var light = OuterEffect.Glow(palette.Accent, 23, 30);
        var ground = Background(23, SecondaryTextColor);
        var lit = new Picture { Sprite = Shapes.Lit(palette, 23, 48), Shape = SpriteShape.Sliced, UnitsPerPixel = Shapes.UnitsPerPixel };
        ground.CatchesPointer = lit.CatchesPointer = false;
        var knob = new SceneObject("Knob") { Components = { light, ground, lit } };
        ToggleFace.Place(knob);
        var group = new CanvasGroup();
        var face = new ToggleFace(toggle, palette)
        {
            Track = track,
            KnobPlace = knob,
            KnobGround = ground,
            KnobLight = lit,
            Light = light,
            Group = group,
            Ring = ring,
        };
        return new SceneObject(name) { Components = { track, ring, group, face, toggle }, Children = { knob } }.Sized(ToggleFace.Width, ToggleFace.Height);
    }

    public static SceneObject TextField(string name, TextField field, string hint = "", Palette? palette = null)
    {
        palette ??= Palette;
        field.Label.Style = Body with { LineSpacing = 0, Alignment = _line };
        field.Placeholder.Style = field.Label.Style with { Color = HintColor };
        field.Placeholder.Text = hint;
        field.Placeholder.Owner.Rect.Fill(left: TinyGap);        // clear of the caret
        field.CaretColor = palette.Accent;
        field.SelectionColor = palette.Accent.WithAlpha(0.3f);
        field.TextArea.Rect.Fill(left: 28, right: 28);
        var ground = Background(FieldCorner, palette.Field);
        var edge = new Picture { Shape = SpriteShape.Sliced, UnitsPerPixel = Shapes.UnitsPerPixel, CatchesPointer = false };
        var line = LineUnder(palette);
        line.Rect.AnchorMin = default;
        line.Rect.AnchorMax = new(1, 0);
        line.Rect.SizeDelta = new(-56, 6);
        line.Rect.AnchoredPosition = new(0, 3);
        var group = new CanvasGroup();
        var face = new FieldFace(field, palette) { Ground = ground, Edge = edge, Line = line, Group = group };
        return new SceneObject(name) { Components = { ground, edge, group, face, field }, Children = { field.TextArea, line } }.Sized(height: ButtonHeight);
    }

    /// <summary>The short glowing line that marks the selected one of several items.</summary>
    public static SceneObject LineUnder(Palette palette)
    {
        var line = Background(3, LitColor(palette));
        line.CatchesPointer = false;
        return new SceneObject("Line") { Components = { OuterEffect.Glow(palette.Accent, 3, 16), line } };
    }

    /// <summary>Gives buttons and lit lines below an object the colours of another universe.</summary>
    public static void Repaint(SceneObject root, Palette palette)
    {
        foreach (var face in root.GetBelow<ButtonFace>(inactive: true))
            face.Palette = palette;
        foreach (var line in root.GetBelow<TabLine>(inactive: true))
        {
            line.Line.Get<OuterEffect>()!.Color = palette.Accent;
            line.Line.Get<Picture>()!.Color = LitColor(palette);
        }
    }

    /// <summary>Shows an amount, such as the reader's energy: an icon and a number.</summary>
    public static SceneObject Counter(IconName icon, Label number)
    {
        number.Style = ButtonWords with { AutoSize = false };
        return Row(icon.ToString(), 12, Image(icon, 36, Color.White), Text(number, "Number"));
    }

    private static Color LitColor(Palette palette) => Color.Lerp(palette.Accent, Color.White, 0.35f);

    private static Action WithSound(SoundClip? sound, Action? clicked) => () =>
    {
        VantorUI.PlaySoundOneShot(sound);
        clicked?.Invoke();
    };

    /// <summary>At least this high in layout groups.</summary>
    private static SceneObject Rise(this SceneObject item, float height) => item.With(new LayoutElement { MinHeight = height, FlexibleHeight = 0 });

    private static SceneObject Pressable(
        string name, Action? clicked, ButtonKind kind, Palette palette, float corner, Padding padding, List<SceneObject> content)
    {
        var (ground, ring) = (Background(corner, palette.Key), OuterEffect.Ring(corner));
        ground.CatchesPointer = false;
        ring.Color = palette.Words ?? Ink;
        var light = kind == ButtonKind.Primary ? OuterEffect.Glow(palette.Accent, corner) : null;
        var shine = kind == ButtonKind.Primary
            ? new Picture
            {
                Sprite = Shapes.Lit(palette, corner),
                Shape = SpriteShape.Sliced,
                UnitsPerPixel = Shapes.UnitsPerPixel,
                IsAdditive = true,
                CatchesPointer = false,
            }
            : null;
        var group = new LayoutGroup { Spacing = SmallGap, Padding = padding, Alignment = new(0.5f), Widths = ChildSize.Fit, Heights = ChildSize.Fit };
        var face = new SceneObject("Face");
        if (light != null)
            face.Components.Add(light);
        face.Components.Add(ground);
        if (shine != null)
            face.Components.Add(shine);
        face.With(ring, group);
        face.Children.AddRange(content);
        var button = new Button { Clicked = WithSound(InterfaceSounds.Press, clicked) };
        var graphics = content.Select(item => (Graphic?)item.Get<Label>() ?? item.Get<Icon>()!).ToList();
        return new SceneObject(name)
        {
            Components =
            {
                new HitArea(),
                new LayoutGroup { Widths = ChildSize.Fit, Heights = ChildSize.Fit },
                new ButtonFace(button, kind, palette)
                {
                    Face = face,
                    Ground = ground,
                    Light = light,
                    Shine = shine,
                    Words = graphics,
                    Corner = corner,
                    Ring = ring,
                },
                button,
            },
            Children = { face },
        };
    }

    private static SceneObject Group(string name, Flow flow, float spacing, SceneObject[] children)
    {
        var group = new LayoutGroup { Flow = flow, Spacing = spacing };
        if (flow == Flow.Column)
            group.Widths = ChildSize.Fit;
        else
            group.Alignment = new(0, 0.5f);
        var made = new SceneObject(name) { Components = { group } };
        made.Children.AddRange(children);
        return made;
    }
}
