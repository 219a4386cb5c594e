using Corvelle.Engine;

namespace Corvelle;

/// <summary>Writes a value, such as the version of the app, into the label beside it each time that the screen is shown.</summary>
internal abstract class LabelProcessScript : UIProcessScript
{
    protected Label? _textLabel;

    public override void LaunchProcess() => OnLocalize();

    protected override void OnCreate() => _textLabel = Owner.Get<Label>();

    protected void OnLocalize() => _textLabel?.Text = GetText();

    protected abstract string GetText();
}
