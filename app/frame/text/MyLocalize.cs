using Corvelle.Engine;

namespace Corvelle;

/// <summary>Keeps the label beside it in the reader's language.</summary>
internal sealed class MyLocalize : VantorComponent
{
    /// <summary>Empty: what the label says at first is the key.</summary>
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
