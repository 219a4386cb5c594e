using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The design system of the app: every colour, text style, gap, corner radius and easing. Lengths are canvas units.
/// Theme.Parts.cs builds the controls that all screens share.
/// </summary>
internal static partial class Theme
{
    public static readonly Palette Saltlight = new(
        Background: Color.Hex("#0A1322"), Paper: Color.Hex("#142036"), Lift: Color.Hex("#1B2A45"),
        Key: Color.Hex("#2B3D5E"), KeyUnderPointer: Color.Hex("#3B5078"), KeyPressed: Color.Hex("#223150"), Main: Color.Hex("#1E5F74"),
        Accent: Color.Hex("#FFC46B"), AccentDeep: Color.Hex("#F2A044"), OnAccent: Color.Hex("#1B1204"),
        Field: Color.Hex("#0D1729"), Evening: Color.Hex("#96908C"));

    public static readonly Palette FarOrbit = new(
        Background: Color.Hex("#100C22"), Paper: Color.Hex("#1D1838"), Lift: Color.Hex("#282150"),
        Key: Color.Hex("#3A3168"), KeyUnderPointer: Color.Hex("#4D4285"), KeyPressed: Color.Hex("#2E2756"), Main: Color.Hex("#5A459C"),
        Accent: Color.Hex("#8FE6D8"), AccentDeep: Color.Hex("#55BFB4"), OnAccent: Color.Hex("#08201E"),
        Field: Color.Hex("#140F2A"), Evening: Color.Hex("#8C88A8"));

    /// <summary>Normal text, and the focus ring around the control that is selected by keyboard.</summary>
    public static readonly Color Ink = Color.Hex("#F7EEDD");

    /// <summary>Secondary text.</summary>
    public static readonly Color SecondaryTextColor = Color.Hex("#B8C2D3");

    /// <summary>Placeholder hints, and tabs that aren't selected.</summary>
    public static readonly Color HintColor = Color.Hex("#9DA9BE");

    /// <summary>Warnings: the last seconds of a countdown, no energy left, errors. Also the pins on new things.</summary>
    public static readonly Color WarningColor = Color.Hex("#FF7A59");

    /// <summary>Energy and diamonds within a text, mostly their icons.</summary>
    public const string FlameInText = "#FFC46B", DiamondInText = "#9FD6E8";

    /// <summary>The icon beside the number of a chapter that hides a picture.</summary>
    public const string SignInText = "#658395";

    /// <summary>The version that is running, in the list of all versions.</summary>
    public const string CurrentVersion = "#E9A21F";

    public static readonly Color Diamonds = Color.Hex("#9FD6E8");

    /// <summary>Disabled controls: text, background, and the text of tabs.</summary>
    public static readonly Color Off = Color.Hex("#66748E"), OffGround = Color.Hex("#172338"), OffTab = Color.Hex("#55617A");

    /// <summary>Lies over everything behind a popup.</summary>
    public static readonly Color Dim = Color.Hex("#060A14CC");

    /// <summary>Notes such as "This is only a test", in panels that stand in for a real service.</summary>
    public static readonly Color TestInk = Color.Hex("#FFD999");

    /// <summary>Secret scenes are read on a bright background: the colours of its text, gradient and glow.</summary>
    public static readonly Color SecretInk = Color.Hex("#471E2D"),
        SecretPaperTop = Color.Hex("#FFF4DF"),
        SecretPaperFoot = Color.Hex("#F3D9B1"),
        SecretGlow = Color.Hex("#FFDFA8");

    /// <summary>Background of a secret scene that the reader has earned, and of one that she hasn't.</summary>
    public static readonly Color SecretEarned = Color.Hex("#FAD4DE"), SecretMissed = Color.Hex("#F5ECEF");

    /// <summary>Darkens the edges around a secret scene.</summary>
    public static readonly Color Wine = Color.Hex("#240816");

    /// <summary>Buttons in secret scenes.</summary>
    public static readonly Palette Secret = Saltlight with
    {
        Key = SecretInk.WithAlpha(0.12f),
        KeyUnderPointer = SecretInk.WithAlpha(0.2f),
        KeyPressed = SecretInk.WithAlpha(0.28f),
        Main = SecretInk,
        Words = SecretInk,
        OnMain = Color.Hex("#FFE6BD"),
    };

    /// <summary>Background of the text on a banner that doesn't use the colour of a universe.</summary>
    public static readonly Color Announcement = Color.Hex("#B53A66");

    /// <summary>Tint of a character on stage who isn't speaking.</summary>
    public static readonly Color Listening = new(0.7f, 0.7f, 0.7f);

    /// <summary>The flame of the lamp on the splash screen.</summary>
    public static readonly Color Flame = Color.Hex("#FF9A42"), FlameHeart = Color.Hex("#FFE0A0"), Fire = Color.Hex("#FF8E38");

    /// <summary>Particles and light over the stage.</summary>
    public static readonly Color Dust = Color.Hex("#FFE3B0"),
        Rays = Color.Hex("#FFE7BE"),
        Rain = Color.Hex("#CFE3EE"),
        Fog = Color.Hex("#B9C7D2"),
        Motes = Color.Hex("#FFD9A0");

    /// <summary>For testers: how many points an answer takes or gives.</summary>
    public const string Loss = "#ff6f52", Gain = "#80ff52", Even = "#FFFFFF";

    /// <summary>For testers: background of the frame rate display, when the rate is good, low or very low.</summary>
    public static readonly Color Fluent = new(1, 1, 1, 0.02f), Halting = new(1, 0.5f, 0.3f, 0.1f), Stuck = new(1, 0.2f, 0.2f, 0.3f);

    /// <summary>For testers: a name in the story for which there is no asset, and a similar name that exists.</summary>
    public const string Missing = "#ff0000", Suggested = "#00ff00";

    /// <summary>For testers: the three numbers that identify a line of the story.</summary>
    public const string ChapterNumber = "#f7d797", SceneNumber = "#f7ea97", PhraseNumber = "#e9fc90";

    public static readonly Font Narrow = new("Roboto Condensed", 700), Regular = new("Roboto"), Medium = new("Roboto", 500), Bold = new("Roboto", 700);

    public static readonly TextAlignment Centered = new(VerticalAlignment.Midline, HorizontalAlignment.Center);

    private static readonly TextAlignment _line = new(VerticalAlignment.Midline, HorizontalAlignment.Left);

    public static readonly TextStyle StoryName = Title(112, 108), PageTitle = Title(72, 76), SectionTitle = Title(44, 52), CardTitle = Title(36, 44);

    /// <summary>The large title of the first visit, and the game's name on the home screen of the single-story app.</summary>
    public static readonly TextStyle Greeting = Title(136, 132), GameName = Title(148, 152) with { MinSize = 80 };

    /// <summary>The name of a season under that of its story.</summary>
    public static readonly TextStyle Subtitle = SectionTitle with { Font = new("Roboto Condensed"), MaxLines = 1, Wrap = false };

    /// <summary>Lines of the story: <see cref="Said"/> is spoken by a character, <see cref="Told"/> is narrated or thought.</summary>
    public static readonly TextStyle Said = new() { Font = Bold, Size = 46, LineSpacing = 66, FillsLines = true }, Told = Said with { Font = Medium };

    /// <summary><see cref="Said"/> in a portrait window.</summary>
    public static readonly TextStyle SaidTall = Said with { AutoSize = true, MaxSize = 64, MinSize = 40, LineSpacing = 96 };

    public static readonly TextStyle Body = new() { Font = Regular, Size = 32, LineSpacing = 46, Color = Ink };

    /// <summary>Introduction below a <see cref="Greeting"/>.</summary>
    public static readonly TextStyle Lead = Body with { Size = 38, LineSpacing = 54 };

    /// <summary>The text of a popup.</summary>
    public static readonly TextStyle Question = Lead with { Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Center) };

    /// <summary>One centred line, which shrinks when there isn't enough room.</summary>
    public static readonly TextStyle ButtonWords = new()
    {
        Font = Medium,
        Color = Ink,
        Alignment = Centered,
        AutoSize = true,
        MaxSize = 32,
        MinSize = 22,
        MaxLines = 1,
        Wrap = false,
    };

    /// <summary>On small buttons and chips.</summary>
    public static readonly TextStyle SmallButtonWords = ButtonWords with { MaxSize = 28 };

    public static readonly TextStyle Note = new() { Font = Medium, Size = 28, LineSpacing = 38, Color = SecondaryTextColor, Alignment = _line };

    public static readonly TextStyle Small = Note with { Size = 25, LineSpacing = 34 };

    // Gaps: inside a group, between cards, between groups, between sections, and the edge of a page.
    public const float TinyGap = 8, SmallGap = 16, CardGap = 24, GroupGap = 40, SectionGap = 64, Margin = 96, MarginTall = 56;

    public const float ChipCorner = 12, FieldCorner = 16, CardCorner = 20, PanelCorner = 32;

    public const float ButtonHeight = 88, SmallHeight = 64;

    /// <summary>Seconds that a control takes to change its look when the pointer enters it, presses it and releases it.</summary>
    public const float PointerTime = 0.12f, PressTime = 0.06f, ReleaseTime = 0.14f;

    /// <summary>Seconds that pages, popups and pictures take to appear, and the line of the selected tab to move.</summary>
    public const float ArriveTime = 0.2f;

    /// <summary>How far a page or popup rises as it arrives.</summary>
    public const float ArriveRise = 16;

    /// <summary>The palette of the current scene: that of the universe while a story is read, otherwise <see cref="Saltlight"/>.</summary>
    public static Palette Palette
    {
        get => Services.Get<PaletteState>().Palette;
        set => Services.Get<PaletteState>().Palette = value;
    }

    /// <summary>The palette of a universe: defined here, or derived from its two colours in the library. Null gives <see cref="Saltlight"/>.</summary>
    public static Palette Of(string? universe) => universe switch
    {
        null or "saltlight" => Saltlight,
        "farorbit" => FarOrbit,
        _ => Services.Get<PaletteState>().Find(universe),
    };

    /// <summary>Limits a text to a number of lines: a longer text first shrinks, and is then cut off.</summary>
    public static TextStyle InLines(this TextStyle style, int lines) =>
        style with { MaxLines = lines, AutoSize = true, MaxSize = style.Size, MinSize = 0.7f * style.Size };

    /// <summary>The standard ease-out curve: progress for a time from 0 to 1.</summary>
    public static float Ease(float time) => 1 - MathF.Pow(1 - Math.Clamp(time, 0, 1), 3);

    // A long title wraps to two lines, then shrinks, and then ends with "…".
    private static TextStyle Title(float size, float line) => new()
    {
        Font = Narrow,
        Size = size,
        LineSpacing = line,
        Color = Ink,
        AutoSize = true,
        MaxSize = size,
        MinSize = size * 0.7f,
        MaxLines = 2,
    };

    private sealed class PaletteState
    {
        private readonly HashSet<string> _unknown = [];

        public Palette Palette { get; set; } = Saltlight;

        public Palette Find(string universe)
        {
            if (Progression.Instance.GetUniverse(universe) is { MainColor.A: > 0 } known)
                return Palette.From(known.MainColor, known.TextColor);
            if (_unknown.Add(universe))
                Log.Warning($"The library has no colours for the universe \"{universe}\"; those of Saltlight are used.", nameof(Theme));
            return Saltlight;
        }
    }
}
