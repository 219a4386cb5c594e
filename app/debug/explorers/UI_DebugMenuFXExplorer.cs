/*
 * Turns the stage's running effects into an editable expression and sends the edited text back to
 * the effects controller. The field is refreshed when the page is shown and at each new screen of
 * the story while it stays shown.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page that shows the current effects of the stage as a story would write them, and plays others that are typed in.</summary>
internal sealed class UI_DebugMenuFXExplorer : UI_SelectionWindow
{
    internal readonly TextField _input = new();

    private IReadOnlyDictionary<string, FXInstance> _dict = new Dictionary<string, FXInstance>();

    public SceneObject Content()
    {
        _input.Submitted = _ => OnValidateInputField();
        return Theme.Column("Effects", Theme.CardGap,
            Theme.TextField("Expression", _input, FXController.GetDefaultExpression()), Theme.Button("Play effects", OnValidateInputField, ButtonKind.Main));
    }

    public override void Show()
    {
        UpdateData();
        base.Show();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        HistoireGoogleFU.GetInstance()?.OnNewScreenEvent += OnNewScreenEventHandler;
        // The story object outlives this page's interest in it, so the handler is removed when the
        // page is destroyed.
        WhenDestroyed(() => HistoireGoogleFU.GetInstance()?.OnNewScreenEvent -= OnNewScreenEventHandler);
    }

    private void OnNewScreenEventHandler()
    {
        // A hidden page can skip this, because Show reads the effects again.
        if (IsShown)
            UpdateData();
    }

    private void OnValidateInputField() => FXController.Instance.LoadEffects(_input.Text);

    private void UpdateData()
    {
        _dict = FXController.Instance.FXInstances;
        _input.Text = GenerateExpression();
    }

    /// <summary>
    /// Joins name and parameters of each effect without a space and separates the effects by ";".
    /// Without effects the field becomes empty.
    /// </summary>
    private string GenerateExpression() => string.Join(';', _dict.Values.Select(static effect => $"{effect.Owner.Name}{effect.Parameters}"));
}
