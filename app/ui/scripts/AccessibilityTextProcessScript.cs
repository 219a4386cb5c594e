using Corvelle.Engine;

namespace Corvelle;

/// <summary>Takes the largest size and the line spacing of a label from the configuration.</summary>
internal sealed class AccessibilityTextProcessScript : UIProcessScript
{
    internal string _key = "";
    internal Label? _textLabel;

    public override void LaunchProcess()
    {
        if (_key == "" || (_textLabel ??= Owner.Get<Label>()) is not { } label)
            return;
        if (Accessibility.Instance.GetInt($"{_key}_maxsize") is > 0 and var size)
            label.MaxSize = size;
        if (Accessibility.Instance.GetInt($"{_key}_interline") is not -1 and var spacing)
            label.LineSpacing = spacing;
    }
}
