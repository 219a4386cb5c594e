using Corvelle.Engine;

namespace Corvelle;

/// <summary>Translates the label on the same object, also when the language changes.</summary>
internal sealed class MyLocalize : VantorComponent
{
    /// <summary>Translation key. If empty, the label's initial text is the key.</summary>
    internal string key = "";

    internal bool UpperCase;

    protected override void OnFirstFrame() => OnLocalizeEventHandler();

    protected override void OnLocalizeEventHandler()
    {
        if (Owner.Get<Label>() is not { } label)
            return;
        if (key == "")
            key = label.Text;
        if (key == "")
            return;
        string text = i18n.Translate(key);
        label.Text = UpperCase ? text.ToUpperInvariant() : text;
    }
}
