using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// A lamp in the dark: every colour, text style, gap, corner and easing of the app. Lengths are canvas units.
/// The parts that all screens are made of stand in Look.Parts.cs.
/// </summary>
internal static partial class Theme
{
    public static readonly Palette Saltlight = new(
        Background: Color.Hex("#0A1322"), Paper: Color.Hex("#142036"), Lift: Color.Hex("#1B2A45"),
        Key: Color.Hex("#2B3D5E"), KeyUnderPointer: Color.Hex("#3B5078"), KeyPressed: Color.Hex("#223150"), Main: Color.Hex("#1E5F74"),
        Accent: Color.Hex("#FFC46B"), AccentDeep: Color.Hex("#F2A044"), OnAccent: Color.Hex("#1B1204"), Field: Color.Hex("#0D1729"), Evening: Color.Hex("#96908C"));

    public static readonly Palette FarOrbit = new(
        Background: Color.Hex("#100C22"), Paper: Color.Hex("#1D1838"), Lift: Color.Hex("#282150"),
        Key: Color.Hex("#3A3168"), KeyUnderPointer: Color.Hex("#4D4285"), KeyPressed: Color.Hex("#2E2756"), Main: Color.Hex("#5A459C"),
        Accent: Color.Hex("#8FE6D8"), AccentDeep: Color.Hex("#55BFB4"), OnAccent: Color.Hex("#08201E"), Field: Color.Hex("#140F2A"), Evening: Color.Hex("#8C88A8"));

    /// <summary>Words, and the ring around what the keys have reached.</summary>
    public static readonly Color Ink = Color.Hex("#F7EEDD");

    /// <summary>Second lines.</summary>
    public static readonly Color SecondaryTextColor = Color.Hex("#B8C2D3");

    /// <summary>Hints and resting tabs.</summary>
    public static readonly Color HintColor = Color.Hex("#9DA9BE");

    /// <summary>Last seconds, no energy, errors, new things.</summary>
    public static readonly Color WarningColor = Color.Hex("#FF7A59");

    /// <summary>The icons of both currencies within a text: everywhere the same.</summary>
    public const string FlameInText = "#FFC46B", DiamondInText = "#9FD6E8";

    /// <summary>Beside the number of a chapter that hides a picture.</summary>
    public const string SignInText = "#658395";

    /// <summary>The running version in the list of all.</summary>
    public const string CurrentVersion = "#E9A21F";

    public static readonly Color Diamonds = Color.Hex("#9FD6E8");

    /// <summary>Words on what is disabled, and their ground.</summary>
    public static readonly Color Off = Color.Hex("#66748E"), OffGround = Color.Hex("#172338"), OffTab = Color.Hex("#55617A");

    /// <summary>Lies over everything behind a popup.</summary>
    public static readonly Color Dim = Color.Hex("#060A14CC");

    /// <summary>Says that something is only a test.</summary>
    public static readonly Color TestInk = Color.Hex("#FFD999");

    /// <summary>Secret scenes are read on bright paper.</summary>
    public static readonly Color SecretInk = Color.Hex("#471E2D"), SecretPaperTop = Color.Hex("#FFF4DF"), SecretPaperFoot = Color.Hex("#F3D9B1"), SecretGlow = Color.Hex("#FFDFA8");

    /// <summary>The ground of a secret scene that the reader has earned, and of one that she hasn't.</summary>
    public static readonly Color SecretEarned = Color.Hex("#FAD4DE"), SecretMissed = Color.Hex("#F5ECEF");

    /// <summary>Darkens the edges around a secret scene.</summary>
    public static readonly Color Wine = Color.Hex("#240816");

    /// <summary>Buttons on that paper.</summary>
    public static readonly Palette Secret = Saltlight with
    {
        Key = SecretInk.WithAlpha(0.12f),
        KeyUnderPointer = SecretInk.WithAlpha(0.2f),
        KeyPressed = SecretInk.WithAlpha(0.28f),
        Main = SecretInk,
        Words = SecretInk,
        OnMain = Color.Hex("#FFE6BD"),
    };

    /// <summary>The ground of what a banner announces, when no universe lends it its own.</summary>
    public static readonly Color Announcement = Color.Hex("#B53A66");

    /// <summary>Over a figure that listens.</summary>
    public static readonly Color Listening = new(0.7f, 0.7f, 0.7f);

    /// <summary>The lamp that burns at the start.</summary>
    public static readonly Color Flame = Color.Hex("#FF9A42"), FlameHeart = Color.Hex("#FFE0A0"), Fire = Color.Hex("#FF8E38");

    /// <summary>What flies over the stage.</summary>
    public static readonly Color Dust = Color.Hex("#FFE3B0"), Rays = Color.Hex("#FFE7BE"), Rain = Color.Hex("#CFE3EE"), Fog = Color.Hex("#B9C7D2"), Motes = Color.Hex("#FFD9A0");

    /// <summary>What an answer counts, for those who test a story.</summary>
    public const string Loss = "#ff6f52", Gain = "#80ff52", Even = "#FFFFFF";

    /// <summary>Behind the frame rate, which they watch.</summary>
    public static readonly Color Fluent = new(1, 1, 1, 0.02f), Halting = new(1, 0.5f, 0.3f, 0.1f), Stuck = new(1, 0.2f, 0.2f, 0.3f);

    /// <summary>What their story names and nobody finds, and what may have been meant.</summary>
    public const string Missing = "#ff0000", Suggested = "#00ff00";

    /// <summary>The three numbers that tell them where a line stands.</summary>
    public const string ChapterNumber = "#f7d797", SceneNumber = "#f7ea97", PhraseNumber = "#e9fc90";

    public static readonly Font Narrow = new("Roboto Condensed", 700), Regular = new("Roboto"), Medium = new("Roboto", 500), Bold = new("Roboto", 700);

    public static readonly TextAlignment Centered = new(VerticalAlignment.Midline, HorizontalAlignment.Center);

    private static readonly TextAlignment _line = new(VerticalAlignment.Midline, HorizontalAlignment.Left);

    public static readonly TextStyle StoryName = Title(112, 108), PageTitle = Title(72, 76), SectionTitle = Title(44, 52), CardTitle = Title(36, 44);

    /// <summary>The first words that a reader sees: on her first visit, and at the home of the app with one game.</summary>
    public static readonly TextStyle Greeting = Title(136, 132), GameName = Title(148, 152) with { MinSize = 80 };

    /// <summary>The name of a season under that of its story.</summary>
    public static readonly TextStyle Subtitle = SectionTitle with { Font = new("Roboto Condensed"), MaxLines = 1, Wrap = false };

    /// <summary>What a figure says, and what is told or thought.</summary>
    public static readonly TextStyle Said = new() { Font = Bold, Size = 46, LineSpacing = 66, FillsLines = true }, Told = Said with { Font = Medium };

    /// <summary>The same in a tall window.</summary>
    public static readonly TextStyle SaidTall = Said with { AutoSize = true, MaxSize = 64, MinSize = 40, LineSpacing = 96 }, ToldTall = SaidTall with { Font = Medium };

    public static readonly TextStyle Body = new() { Font = Regular, Size = 32, LineSpacing = 46, Color = Ink };

    /// <summary>Below such a greeting.</summary>
    public static readonly TextStyle Lead = Body with { Size = 38, LineSpacing = 54 };

    /// <summary>What a popup says.</summary>
    public static readonly TextStyle Question = Lead with { Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Center) };

    /// <summary>One line, in the middle of its height.</summary>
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

    /// <summary>Seconds of the motions that a hand causes.</summary>
    public const float PointerTime = 0.12f, PressTime = 0.06f, ReleaseTime = 0.14f;

    /// <summary>Seconds in which pages, popups, pictures and selected lines arrive.</summary>
    public const float ArriveTime = 0.2f;

    /// <summary>How far a page or popup rises as it arrives.</summary>
    public const float ArriveRise = 16;

    /// <summary>The colours of the scene: a story is read in those of its universe, all else is in Saltlight's.</summary>
    public static Palette Palette
    {
        get => Services.Get<PaletteState>().Palette;
        set => Services.Get<PaletteState>().Palette = value;
    }

    /// <summary>The colours of a universe: chosen one by one, or made of the two that it has in the library. Outside of one the app has Saltlight's.</summary>
    public static Palette Of(string? universe) => universe switch
    {
        null or "saltlight" => Saltlight,
        "farorbit" => FarOrbit,
        _ => Services.Get<PaletteState>().Find(universe),
    };

    /// <summary>So many lines at most: a longer text gets smaller before it is cut.</summary>
    public static TextStyle InLines(this TextStyle style, int lines) =>
        style with { MaxLines = lines, AutoSize = true, MaxSize = style.Size, MinSize = 0.7f * style.Size };

    /// <summary>Things come to rest softly: progress for a time from 0 to 1.</summary>
    public static float Ease(float time) => 1 - MathF.Pow(1 - Math.Clamp(time, 0, 1), 3);

    // Two lines, then smaller, then "…".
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
