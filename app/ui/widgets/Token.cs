namespace Corvelle;

internal enum ReplaceToken { None, Max_Energy, Current_Game, Daily_Energy }

/// <summary>A placeholder in a text, and the value that replaces it, such as the maximum energy.</summary>
internal readonly record struct Token(string key, ReplaceToken replaceTokenStyle)
{
    /// <summary>A text of the app with its tokens filled in.</summary>
    public static string Translate(string textKey, Token[] tokens) => tokens.Aggregate(i18n.Translate(textKey), static (text, token) => token.Execute(text));

    public string Execute(string inputText)
    {
        if (string.IsNullOrEmpty(key) || !inputText.Contains(key, StringComparison.Ordinal))
            return inputText;
        string? value = replaceTokenStyle switch
        {
            ReplaceToken.Max_Energy => $"{Energie.GetInstance()?.MaxEnergy}",
            ReplaceToken.Daily_Energy => $"{Energie.GetInstance()?.GameEnergy}",
            ReplaceToken.Current_Game => Progression.Instance.CurrentBook?.BookGame?.DisplayName,
            _ => null,
        };
        return string.IsNullOrEmpty(value) ? inputText : inputText.Replace(key, value, StringComparison.Ordinal);
    }
}
