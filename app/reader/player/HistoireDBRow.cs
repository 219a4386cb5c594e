using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The kind of a line, for tracking and the <see cref="Autobot"/>. The reading screen uses <see cref="DialogueController.DialogueType"/>.</summary>
internal enum DialogueType { Unknown, Dialogue, PreChoice, Choice, Input, Viral, Time, Cutscene, SecretScene }

internal enum ScreenType { Unknown, Normal, SecretScene }

/// <summary>One row of a story: its text or answer, and all pictures, figures, effects and sounds that are on the stage with it.</summary>
internal sealed class HistoireDBRow
{
    private const int Slots = 4;

    /// <summary>The columns of backgrounds, foregrounds, figures and sounds; they are parsed when the stage asks for them.</summary>
    private readonly Json _columns;
    private Dictionary<string, object?> _dictionaryLogs = [];

    public HistoireDBRow(Json json)
    {
        _columns = json;
        _CHAPITRE = json["chapitre"].AsInteger();
        _SCENE = json["scene"].AsInteger();
        _PHRASE = json["phrase"].AsInteger();
        _KEY = KeyOf(_CHAPITRE, _SCENE, _PHRASE);
        _NEXT = json["next"].AsText();
        _MAINCHARACTER = json["mc"].AsText();
        _TEXT = _TEXT_BASE = json["text"].AsText();
        _PNJ = _PNJ_BASE = json["pnj"].AsText();
        _VAR = json["var"].AsText();
        _TYPES = [.. json["type"].AsText().Split(';', StringSplitOptions.RemoveEmptyEntries)];
        if (_NEXT.Contains(','))
            _TYPES.Add("pre-choice");
        _INFLUENCE = json["influence"].AsInteger();
        _INFLUENCECONDITION = json["influencecondition"].AsText();
        _VIBRATIONTEL = json["vibrationtel"].AsFlag();
        _VIBRATIONIMAGE = json["vibrationimage"].AsFlag();
        _IMAGEGAIN = json["imagegain"].AsText();
        _LOOKS = json["looks"].AsText();
        _PNJSPEAKING = ReadSpeakers(json["pnjspeaking"].AsText().Trim());
        _FX = json["fx"].AsText();
        _CAMERA_ZOOM = TextOrNothing(json["camerazoom"]);
        _CAMERA_TRANSLATE = TextOrNothing(json["cameratranslate"]);
        _QTE = TextOrNothing(json["qte"]);
        _SECRET_SCENE_BOUGHT = json["sb"] is { Kind: JsonKind.Number, Number: 1 };
    }

    /// <summary>Its key in the <see cref="HistoireDB"/>.</summary>
    public string _KEY { get; }

    public int _CHAPITRE { get; }

    public int _SCENE { get; }

    public int _PHRASE { get; }

    /// <summary>The next phrase, as the server writes it. When the time to choose runs out, or a secret scene is opened, it is replaced.</summary>
    public string _NEXT { get; set; }

    /// <summary>JSON of a heroine who replaces the usual one for this line only.</summary>
    public string _MAINCHARACTER { get; }

    /// <summary>The text as shown, with the names that the reader has typed.</summary>
    public string _TEXT { get; set; }

    public string _TEXT_BASE { get; }

    /// <summary>The speaker's name as shown; empty for narration.</summary>
    public string _PNJ { get; set; }

    public string _PNJ_BASE { get; }

    /// <summary>The variable, like "$boat", for which the reader types a name here.</summary>
    public string _VAR { get; }

    public List<string> _TYPES { get; }

    /// <summary>What this answer adds to the score that opens a secret scene.</summary>
    public int _INFLUENCE { get; }

    public string _INFLUENCECONDITION { get; }

    /// <summary>The phone vibrates.</summary>
    public bool _VIBRATIONTEL { get; }

    /// <summary>The stage shakes.</summary>
    public bool _VIBRATIONIMAGE { get; }

    /// <summary>The picture that the reader wins here.</summary>
    public string _IMAGEGAIN { get; }

    public string _LOOKS { get; }

    /// <summary>The slots of the speaking figures. When null, they are found by the speaker's name.</summary>
    public int[]? _PNJSPEAKING { get; }

    public string _FX { get; }

    public string _CAMERA_ZOOM { get; }

    public string _CAMERA_TRANSLATE { get; }

    public string _QTE { get; }

    public bool _SECRET_SCENE_BOUGHT { get; set; }

    public DialogueType TypeDialogue => _TYPES.Select(KindOf).FirstOrDefault(static kind => kind != DialogueType.Unknown, DialogueType.Dialogue);

    public ScreenType TypeScreen => _TYPES.Exists(static type => type.Contains("in_secretscene") || type.Contains("out_secretscene"))
        ? ScreenType.SecretScene
        : ScreenType.Normal;

    public static string KeyOf(int chapter, int scene, int phrase) => string.Create(CultureInfo.InvariantCulture, $"PHRASE_{chapter}_{scene}_{phrase}");

    public bool TypeStartWith(string startTxt) => GetTypeStartingWith(startTxt) != null;

    public string? GetTypeStartingWith(string startTxt) => _TYPES.Find(type => type.StartsWith(startTxt, StringComparison.Ordinal));

    public List<SceneryParameters> GetBackgroundsParameters() =>
        [.. GetSlots("bg").Select(slot => slot with { zoomExpression = slot.id == 0 ? null : _columns[$"bg{slot.id}zoom"].AsText() })];

    public List<SceneryParameters> GetForegroundsParameters() => GetSlots("fg");

    public List<SceneryParameters> GetCharactersParameters() => GetSlots("pnj");

    /// <summary>Sounds in the first and third slot loop, those in the others play once.</summary>
    public List<SceneryParameters> GetSoundsParameters() =>
    [
        .. from slot in Enumerable.Range(1, Slots)
           let sound = _columns[$"sound{slot}"].AsText()
           where sound != ""
           select new SceneryParameters(slot, null, soundName: sound, soundLoop: slot % 2 == 1, soundVolume: GetVolume(slot)),
    ];

    /// <summary>For debugging; empty outside test builds.</summary>
    public Dictionary<string, object?> ToStringDictionary()
    {
        if (ConfigSettings.Settings.testBuild)
        {
            _dictionaryLogs = new()
            {
                ["KEY"] = _KEY,
                ["CHAPITRE"] = _CHAPITRE,
                ["SCENE"] = _SCENE,
                ["PHRASE"] = _PHRASE,
                ["NEXT"] = _NEXT,
                ["TEXT"] = _TEXT,
                ["TEXT_BASE"] = _TEXT_BASE,
                ["PNJ_BASE"] = _PNJ_BASE,
                ["VAR"] = _VAR,
                ["TYPE"] = string.Join(';', _TYPES),
                ["INFLUENCE"] = _INFLUENCE,
                ["INFLUCENCECONDITION"] = _INFLUENCECONDITION,
                ["PNJ1IMG"] = _columns["pnj1img"].AsText(),
                ["PNJ1TRANSLATION"] = _columns["pnj1translation"].AsText(),
                ["PNJ1X"] = _columns["pnj1x"].AsReal(),
                ["PNJ1Y"] = _columns["pnj1y"].AsReal(),
                ["PNJ1FADE"] = _columns["pnj1fade"].AsText(),
                ["FX"] = _FX,
            };
        }
        return _dictionaryLogs;
    }

    private DialogueType KindOf(string type) => type switch
    {
        "viral" => DialogueType.Viral,
        "time" => DialogueType.Time,
        _ when _VAR != "" => DialogueType.Input,
        _ when type.StartsWith("cutscene", StringComparison.Ordinal) => DialogueType.Cutscene,
        "choix" => DialogueType.Choice,
        "pre-choice" => DialogueType.PreChoice,
        _ => DialogueType.Unknown,
    };

    private List<SceneryParameters> GetSlots(string kind)
    {
        var slots = new List<SceneryParameters>(Slots);
        for (int id = 1; id <= Slots; id++)
        {
            string column = $"{kind}{id}", image = _columns[$"{column}img"].AsText();
            slots.Add(image == "" ? SceneryParameters.Empty : new(
                id, image.ToLowerInvariant(), _columns[$"{column}x"].AsReal(), _columns[$"{column}y"].AsReal(),
                _columns[$"{column}fade"].AsText(), _columns[$"{column}translation"].AsText()));
        }
        return slots;
    }

    private float GetVolume(int slot) => _columns[$"sound{slot}volume"] is { HasValue: true, Text: not "" } volume ? volume.AsReal() : 1;

    private static string TextOrNothing(Json value) => value.HasValue ? value.AsText() : "";

    private static int[]? ReadSpeakers(string list) =>
        list == "" ? null : [.. list.Split(',').Select(static slot => int.TryParse(slot, CultureInfo.InvariantCulture, out int number) ? number : 0)];
}
