/*
 * Shows one message over the window and runs the caller's action once its button is tapped.
 * StaticDisplay finds the alert registered by OnCreate and hands over to Display, and the button
 * built in Template calls Yes. Whether the canvas is enabled is the whole open or closed state.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>One message and an OK button. While it is open, further alerts are dropped.</summary>
internal sealed class UI_Alert : VantorComponent
{
    private static readonly TextStyle _text = new() { Size = 48, Alignment = new(VerticalAlignment.Middle, HorizontalAlignment.Center) };

    internal required Canvas _canvas;
    internal required Label _mainTextLabel;
    internal required Label _okLabel;
    private Action? _callback;

    public static UI_Alert? Instance => Services.Find<UI_Alert>();

    public bool IsShown => _canvas.Enabled;

    public static SceneObject Template()
    {
        // Starts disabled because IsShown reads this flag: if it were on, Display would drop the
        // first message.
        var canvas = new Canvas { Order = 8500, OverridesOrder = true, Enabled = false };
        var message = new Label { Style = _text };
        var ok = new Label { Style = _text with { Color = Color.Hex("#1B1204") } };
        // Created before the button, whose click handler is bound to this instance. The canvas and
        // labels it receives are the same objects that go into the tree below.
        var alert = new UI_Alert { _canvas = canvas, _mainTextLabel = message, _okLabel = ok };
        var button = new SceneObject("OK") { Components = { new Picture { Color = Color.Hex("#FFC46B") }, new Button { Clicked = alert.Yes }, ok } };
        button.Rect.AnchoredPosition = new(0, -150);
        button.Rect.SizeDelta = new(400, 110);
        var text = new SceneObject("Text") { Components = { message } };
        text.Rect.Fill(left: 150, right: 150, bottom: 200);
        var background = new SceneObject("Background") { Components = { new Picture { Color = Color.Hex("#0A1322") } } };
        background.Rect.Fill();
        var root = new SceneObject(nameof(UI_Alert)) { Components = { canvas, alert }, Children = { background, text, button } };
        root.Rect.Fill();
        return root;
    }

    /// <summary>Without an alert in the scene the callback runs at once.</summary>
    public static void StaticDisplay(Action? callback, string confirmText)
    {
        if (Instance is { } alert)
        {
            alert.Display(callback, confirmText);
            return;
        }
        LogManager.Instance.Log(nameof(UI_Alert), LogLevel.ERROR, "Trying to display UI_Alert but instance = null", "");
        callback?.Invoke();
    }

    public void Display(Action? callback, string confirmText)
    {
        // The callback of a dropped message is neither stored nor run, and the open message keeps
        // its own.
        if (IsShown)
            return;
        _callback = callback;
        _mainTextLabel.Text = confirmText;
        _okLabel.Text = i18n.GetInstance().getTranslation("OK");
        _canvas.Enabled = true;
    }

    public void Yes()
    {
        // Closed before the callback runs, so that the callback can display another alert. With
        // the canvas still enabled, Display would drop it.
        _canvas.Enabled = false;
        _callback?.Invoke();
    }

    protected override void OnCreate() => Services.Set(this);

    protected override void OnDestroy() => Services.Remove(this);
}
