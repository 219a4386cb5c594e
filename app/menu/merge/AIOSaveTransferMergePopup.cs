/*
 * Lets the reader choose between two saves and reports the result through a callback. Show stores
 * the callback and both saves, resets the popup with UpdateUI and then opens it. Selecting a card
 * raises the tabs widget's event, which reveals the confirm button; UI_ClickOnValidate answers
 * with the chosen save and calls Hide. Hide answers with null, which has an effect only if no
 * answer was given before.
 */
using Corvelle.Engine;
using GameSaveTransfer = Corvelle.SavesManager.Profile.GameSaveTransfer;

namespace Corvelle;

/// <summary>Asks the reader which save of a game to continue with: the one that another app has sent, or the one in this app.</summary>
internal sealed class AIOSaveTransferMergePopup : VantorUI, ISingleton<AIOSaveTransferMergePopup>
{
    private const float Width = 1600, ButtonWidth = 480;

    internal readonly AIOGameSaveItem _localGameSaveItem = new();
    internal readonly AIOGameSaveItem _distantGameSaveItem = new();
    internal readonly TabsWidget _tabsWidget = new() { _deactivateObjectByDefaultOnHide = false };
    internal readonly Label _questionLabel = new() { Style = Theme.PageTitle with { Alignment = Theme.Centered } };
    internal readonly Label _descriptionLabel = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor, Alignment = Theme.Centered } };
    internal readonly VantorUI _validateButton = new() { _deactivateObjectByDefaultOnHide = false };

    /// <summary>Called once each time that the popup was open: with the selected save, or with null if none was selected.</summary>
    private Action<GameSaveTransfer?>? _onCallback;

    public static AIOSaveTransferMergePopup? Instance => Services.Find<AIOSaveTransferMergePopup>();

    public static SceneObject Template() => new AIOSaveTransferMergePopup
    {
        _displayInterfaceBackground = true,
        _registerBackButtonOnShowHide = true,
        _useCurrentNavigationFrame = true,
        PlaysSounds = true,
    }.Build();

    /// <param name="localGameSave">Null if the game wasn't read in this app.</param>
    public void Show(GameSaveTransfer? localGameSave, GameSaveTransfer distantGameSave, Action<GameSaveTransfer?> callback)
    {
        _onCallback = callback;
        _localGameSaveItem.SetGameSave(localGameSave, local: true);
        _distantGameSaveItem.SetGameSave(distantGameSave, local: false);
        // The cards are reused, so the last selection is cleared before the popup appears.
        UpdateUI();
        Show();
        if (localGameSave == null)
            _distantGameSaveItem.Select(displayWindow: true);      // after Show, because a hidden item can't be selected
    }

    public override void Hide()
    {
        // The callback runs before the popup is hidden. After a confirmed choice it is already
        // cleared, and this does nothing.
        Answer(null);
        base.Hide();
    }

    public void UpdateUI()
    {
        _localGameSaveItem.UnselectTab(hideWindow: true);
        _distantGameSaveItem.UnselectTab(hideWindow: true);
        _validateButton.Owner.Active = false;
        bool isConflict = _localGameSaveItem.GameSave != null;
        // Without a local save there is nothing to compare, so its card and the question disappear
        // and only the incoming card remains.
        _localGameSaveItem.Owner.Active = _questionLabel.Owner.Active = isConflict;
        _localGameSaveItem.UpdateUI();
        _distantGameSaveItem.UpdateUI();
        OnLocalizeEventHandler();
    }

    public void OnButtonSelectEventHandler(TabButton button)
    {
        // Undoes the deactivation in UpdateUI; the button stays away until a card is selected.
        _validateButton.Owner.Active = true;
        _validateButton.Show();
    }

    public void UI_ClickOnValidate()
    {
        // The item must be the widget's current button and selected itself. Otherwise no save is
        // passed on, and Hide answers with null.
        if (_tabsWidget.CurrentButtonSelected is AIOGameSaveItem { IsSelected: true } chosen)
            Answer(chosen.GameSave);
        Hide();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _tabsWidget.OnButtonSelectEvent += OnButtonSelectEventHandler;
    }

    protected override void OnLocalizeEventHandler()
    {
        // There is no save before the first Show, but the texts may be localized by then.
        if (_distantGameSaveItem.GameSave is not { } save)
            return;
        // If the game isn't found, the name is null and Replace just removes "{X}".
        _descriptionLabel.Text = _localGameSaveItem.GameSave == null
            ? i18n.Translate("SAVE_TRANSFER_MERGE_NOCONFLICT_DESC")
            : i18n.Translate("SAVE_TRANSFER_MERGE_CONFLICT_DESC").Replace("{X}", Progression.Instance.GetGame(save.id)?.DisplayName);
    }

    private void Answer(GameSaveTransfer? save)
    {
        // The field is cleared before the call, so a callback that hides the popup isn't called a
        // second time, and one that opens it again doesn't lose the new callback.
        var callback = _onCallback;
        _onCallback = null;
        callback?.Invoke(save);
    }

    private SceneObject Build()
    {
        // The tabs widget sits on the row that contains both cards.
        var cards = Theme.Row("Saves", Theme.CardGap, _localGameSaveItem.Build("Local"), _distantGameSaveItem.Build("Incoming"))
            .Arranged(flow: Flow.Wrap, lineSpacing: Theme.CardGap, alignment: new(0.5f)).With(_tabsWidget);
        // Enter presses this button as well as a click.
        var validate = Theme.Button("Validate", UI_ClickOnValidate, ButtonKind.Primary).Localized("SAVE_TRANSFER_MERGE_BUTTON").Sized(width: ButtonWidth)
            .With(_validateButton, new PressedBy(Key.Enter));
        // Keeps the space of the button while that is hidden.
        var foot = Theme.Buttons(validate).Arranged(padding: new(0, 0, Theme.CardGap, 0))
            .With(new LayoutElement { MinHeight = Theme.ButtonHeight + Theme.CardGap });
        var words = Theme.Column("Words", Theme.TinyGap,
            Theme.Text(_questionLabel, "Question").Localized("SAVE_TRANSFER_MERGE_TITLE"),
            Theme.Text(_descriptionLabel, "Description"));
        return Popup.Stage(this, Popup.Panel(null, words, cards, foot).Sized(width: Width), ZOrder.Popups);
    }
}
