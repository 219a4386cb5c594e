using Corvelle.Engine;

namespace Corvelle;

/// <summary>A row in the explorer's list: a layer of a figure with its toggle, or the name of a group of layers.</summary>
internal sealed class UI_DebugMenuCharacterExplorerLayerItem : VantorUI
{
    private readonly Label _label = new();

    /// <summary>Null in the row of a group.</summary>
    private readonly Toggle? _toggle;

    private Action<UI_DebugMenuCharacterExplorerLayerItem>? _onClickAction;

    private UI_DebugMenuCharacterExplorerLayerItem(Toggle? toggle) => _toggle = toggle;

    public CharacterInstance Character { get; private set; } = null!;

    public string LayerName { get; private set; } = "";

    public string LabelName => _label.Text;

    /// <summary>Writing another value acts like a press.</summary>
    public bool ToggleOn { get => _toggle is { IsOn: true }; set => _toggle?.IsOn = value; }

    public static SceneObject Template()
    {
        var toggle = new Toggle();
        var item = new UI_DebugMenuCharacterExplorerLayerItem(toggle);
        toggle.Changed = _ => item.UI_Click();
        return item.Row(Theme.Toggle("Tick", toggle)).With(new Tappable(() => toggle.IsOn = !toggle.IsOn) { IsCard = true }, new HitArea());
    }

    public static SceneObject FilterNameTemplate()
    {
        var item = new UI_DebugMenuCharacterExplorerLayerItem(null);
        var row = item.Row();
        item._label.Font = Theme.Bold;
        return row;
    }

    public void Init(CharacterInstance character, string labelName, string layerName, Action<UI_DebugMenuCharacterExplorerLayerItem>? onClickAction)
    {
        (Character, LayerName, _onClickAction) = (character, layerName, onClickAction);
        Owner.Name = _label.Text = labelName;
    }

    public void UI_Click() => _onClickAction?.Invoke(this);

    private SceneObject Row(params SceneObject[] content) => DebugParts.Row(_label, content).With(this);
}
