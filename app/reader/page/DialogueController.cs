using Corvelle.Engine;

namespace Corvelle;

/// <summary>Describes the current screen: who speaks, of what kind the line is, and which answers there are.</summary>
internal sealed class DialogueController : VantorComponent, ISingleton<DialogueController>
{
    private readonly List<string> _phrasesList = [];

    /// <summary>The kind of a line, as the reading screen needs it. <see cref="HistoireDBRow"/> has kinds of its own.</summary>
    public enum DialogueType { Unknown, Captions, Main_Character_Speaking, Main_Character_Thoughts, Third_Character_Speaking, Choice, Input }

    /// <summary>One for each scene, created when it is first needed.</summary>
    public static DialogueController Instance => GetOrCreateInScene<DialogueController>();

    public static Color DefaultTextColor => Color.White;

    public static Color SecretSceneTextColor => ConfigSettings.Settings.aioBuild ? Theme.SecretInk : Color.White;

    /// <summary>Filled by the story player.</summary>
    public HistoireDB HistoireDB { get; set; } = new();

    public DialogueType TypeDialogue
    {
        get
        {
            var (row, phrases) = (HistoireDB.GetFirstRow(), GetPhrases());
            if (row == null)
                return DialogueType.Unknown;
            if (phrases.Count > 1 && !row.TypeStartWith("secret,"))
                return DialogueType.Choice;
            if (row._VAR != "")
                return DialogueType.Input;
            if (row._PNJ == "")
                return phrases[0].StartsWith('"') && phrases[0].EndsWith('"') ? DialogueType.Main_Character_Thoughts : DialogueType.Captions;
            return IsHeroine(row._PNJ) ? DialogueType.Main_Character_Speaking : DialogueType.Third_Character_Speaking;
        }
    }

    public bool IsMainCharacterDialogue => TypeDialogue is DialogueType.Main_Character_Speaking or DialogueType.Main_Character_Thoughts;

    public ScreenType TypeScreen => HistoireDB.GetFirstRow()?.TypeScreen ?? ScreenType.Normal;

    /// <summary>The texts of all rows. The list is reused by the next call.</summary>
    public List<string> GetPhrases()
    {
        _phrasesList.Clear();
        foreach (var row in HistoireDB.Rows.Values)
            _phrasesList.Add(ReplaceTokens(row._TEXT));
        return _phrasesList;
    }

    public string GetMainPhrase() => GetPhrases().FirstOrDefault("");

    public string? GetRawSpeakingCharacterName() => HistoireDB.GetFirstRow()?._PNJ;

    public string? GetSpeakingCharacterName() => GetRawSpeakingCharacterName() is { } name ? ReplaceTokens(name) : null;

    public static string ReplaceTokens(string input) => HistoireGoogleFU.ReplaceTokensInString(input);

    /// <summary>The first type of the line. For a choice with a timer it contains the seconds.</summary>
    public string GetMainType() => HistoireDB.GetFirstRow()?._TYPES.FirstOrDefault() ?? "";

    private static bool IsHeroine(string speaker)
    {
        var heroine = Progression.Instance.MainCharacter;
        string name = heroine?.Name ?? MainCharacter.DEFAULT_NAME;
        if (speaker.Contains(name, StringComparison.Ordinal))
            return true;
        if (name != MainCharacter.DEFAULT_NAME || SavesManager.Instance.GetCurrentActiveProfile() is not { } profile)
            return false;
        return speaker == (heroine?.TargetBook is { } book
            ? profile.GetToken(book, VantorPrefs.PLAYER_FIRSTNAME)
            : profile.GetToken(0, VantorPrefs.PLAYER_FIRSTNAME));
    }
}
