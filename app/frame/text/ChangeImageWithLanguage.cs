using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the picture that was made for the reader's language, where there is one.</summary>
internal sealed class ChangeImageWithLanguage : VantorComponent
{
    internal required Picture img;

    /// <summary>Language codes in upper case. The picture of each has the same index in <see cref="sprite_lg"/>.</summary>
    internal string[] lg = [];
    internal Sprite[] sprite_lg = [];

    protected override void OnFirstFrame()
    {
        string language = i18n.GetInstance().GetCurrentAppLanguage();
        int index = Array.IndexOf(lg, language);
        if (index < 0 || index >= sprite_lg.Length)
            return;
        Log.Warning($"LANG {language}");
        img.Sprite = sprite_lg[index];
        sprite_lg = [];
        Texture.FreeUnused();
    }
}
