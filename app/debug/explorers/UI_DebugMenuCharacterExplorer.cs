/*
 * Loads one figure into a stage controller of its own, lists its layers and shows what is ticked.
 * Opening deactivates the story's controller, loads the figure, builds the rows and then shows the
 * panel; closing destroys the figure and activates the story's controller again. Clicks, arrows
 * and tabs first refresh the fields for the current figure through LoadCharacterInstance. Legacy
 * figures show one layer at a time, while for PSD figures the ticked rows are composed into a name
 * that the display then shows.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Shows a single figure on the stage and the list of its layers. If the layers are complete pictures, one of them is selected.
/// Otherwise several can be ticked, and the explorer shows the name by which a story would use this combination.
/// </summary>
internal sealed partial class UI_DebugMenuCharacterExplorer : VantorUI, ISingleton<UI_DebugMenuCharacterExplorer>
{
    /// <summary>Prefix of a layer's name in the list, repeated for each group that contains the layer.</summary>
    private const string Inside = "--- ";

    /// <summary>
    /// Layers with this in their name are left out of the composed name and aren't ticked along
    /// with a plain layer such as "salt".
    /// </summary>
    private const string Except = "-except";

    internal required VantorUI _debugMenuMainWindow;

    private readonly List<UI_DebugMenuCharacterExplorerLayerItem> _uiItemList = [];

    /// <summary>In the order in which they were ticked.</summary>
    private readonly List<UI_DebugMenuCharacterExplorerLayerItem> _psdItemSelected = [];

    private ZoomParameters.ZoomMode _zoomMode = ZoomParameters.ZoomMode.DEZOOM;
    private DisplayLayerSortingOrder _displayLayerSortingOrder;
    private CharactersController? _charactersController;
    /// <summary>
    /// The parameters of the last opening, kept unchanged so that UpdateExplorer can repeat it and
    /// ApplyZoom can start from the name without an added suffix.
    /// </summary>
    private IReadOnlyList<SceneryParameters> _param = [];
    private UI_DebugMenuCharacterExplorerLayerItem? _uiItemSelected;
    private CharacterInstance? _characterInstance;
    /// <summary>
    /// This and the PSD field are casts of the same display component, renewed by
    /// LoadCharacterInstance. Null means that the figure is of another kind, and the code branches
    /// on that.
    /// </summary>
    private CharacterInstanceDisplayLegacy? _displayLegacy;
    private CharacterInstanceDisplayPSD? _displayPSD;

    public UI_DebugMenuCharacterExplorer()
    {
        _deactivateObjectByDefaultOnHide = false;
        _registerBackButtonOnShowHide = _useCurrentNavigationFrame = true;
        Parameters.SetCustomHideAction(CloseExplorer);
    }

    public static UI_DebugMenuCharacterExplorer? Instance => Services.Find<UI_DebugMenuCharacterExplorer>();

    public void OpenExplorer(IReadOnlyList<SceneryParameters> parameters) => StartRoutine(nameof(OpenExplorerRoutine), OpenExplorerRoutine(parameters));

    /// <summary>
    /// While the explorer is shown, this keeps the loaded figure and renews only the rows, the name
    /// and the zoom. Before the first opening there is nothing to repeat.
    /// </summary>
    public void UpdateExplorer()
    {
        if (_param.Count > 0)
            OpenExplorer(_param);
    }

    /// <summary>
    /// Undoes OpenExplorerRoutine: the explorer's own controller goes and the story's becomes
    /// active again. It is also the custom hide action, so hiding by that way cleans up too.
    /// </summary>
    public void CloseExplorer()
    {
        Hide();
        RemoveFigure();
        CharactersController.Instance.Owner.Active = true;
    }

    /// <summary>
    /// Hides the menu and the dialogue, which Hide shows again; the two overrides must stay in
    /// step.
    /// </summary>
    public override void Show()
    {
        _debugMenuMainWindow.Hide();
        UI_Dialogue.Instance?.Hide();
        base.Show();
        // With key control the focus has to move into the panel, as the menu that held it is now
        // hidden.
        if (Selection.IsByKeys)
            Selection.Current = _zoomTabsWidget.CurrentButtonSelected?.Owner;
    }

    public override void Hide()
    {
        _debugMenuMainWindow.Show();
        UI_Dialogue.Instance?.Show();
        base.Hide();
    }

    public void UI_NextLayer() => Step(static (display, order) => display.NextLayer(order));

    public void UI_PreviousLayer() => Step(static (display, order) => display.PreviousLayer(order));

    protected override void OnFirstFrame()
    {
        // Both handlers are attached before the first tab is selected, so that an event from that
        // selection isn't missed.
        _zoomTabsWidget.OnButtonSelectEvent += OnZoomTabSelectEvent;
        _zoomTabsWidget.SelectButton(ZoomParameters.GetSuffix(_zoomMode));
        _displayLayersTabsWidget.OnButtonSelectEvent += OnDisplayLayerFilterTabSelectEvent;
        _displayLayersTabsWidget.SelectButton($"{_displayLayerSortingOrder}");
    }

    private async Coroutine OpenExplorerRoutine(IReadOnlyList<SceneryParameters> parameters)
    {
        _param = parameters;
        // An explorer that is already shown skips the loading and keeps its figure.
        if (!IsShown)
        {
            RemoveFigure();                      // an earlier call may still be loading its figure
            CharactersController.Instance.Owner.Active = false;
            // A separate controller keeps the explored figure apart from the story's figures,
            // which are only deactivated and can return unchanged by the loading.
            _charactersController = CharactersController.CreateInstance();
            PlaceFigure();
            await _charactersController.LoadCharacters(parameters);
            GetCurrentCharacterExplored()?.Enter();
            UI_NextLayer();
        }
        // The rows come first, because this also empties the ticked layers from which
        // UpdateMainViewGUI composes the name of a PSD figure.
        InitLayerTree();
        UpdateMainViewGUI();
        ApplyZoom();
        Show();
    }

    /// <summary>Places the figure in the middle of the part of the stage that the panel doesn't cover.</summary>
    private void PlaceFigure() => _charactersController?.Rect.LocalPosition = new(OrientationLayout.IsTall ? 0 : -3.4f, 0);

    private void RemoveFigure()
    {
        // The controller may already be gone. Setting the field to null makes
        // GetCurrentCharacterExplored return null, which stops the methods that need a figure.
        if (Alive(_charactersController))
            _charactersController.Owner.Destroy();
        _charactersController = null;
    }

    private CharacterInstance? GetCurrentCharacterExplored() => _charactersController?.ListCharactersInstances.FirstOrDefault();

    /// <summary>
    /// Renews the figure and its display fields and puts the figure at the centre of its parent.
    /// Returns false if no figure is loaded; callers must then stop, since they use the fields
    /// without a null check.
    /// </summary>
    private bool LoadCharacterInstance()
    {
        _characterInstance = GetCurrentCharacterExplored();
        _displayLegacy = _characterInstance?.DisplayComponent as CharacterInstanceDisplayLegacy;
        _displayPSD = _characterInstance?.DisplayComponent as CharacterInstanceDisplayPSD;
        _characterInstance?.Rect.LocalPosition = Vector2.Zero;
        return _characterInstance != null;
    }

    private void OnZoomTabSelectEvent(TabButton tab)
    {
        _zoomMode = tab.ID switch
        {
            "dezoom" => ZoomParameters.ZoomMode.DEZOOM,
            "normal" => ZoomParameters.ZoomMode.NORMAL,
            "medium" => ZoomParameters.ZoomMode.MEDIUM_SHOT,
            "zoom" => ZoomParameters.ZoomMode.ZOOM,
            "closeup" => ZoomParameters.ZoomMode.CLOSE_UP_SHOT,
            _ => _zoomMode,
        };
        ApplyZoom();
    }

    private void ApplyZoom()
    {
        if (_param is not [var slot, ..] || GetCurrentCharacterExplored() is not { } character)
            return;
        // The new name is the asset name, "_" and the suffix of the zoom. It starts from the
        // untouched entry in _param, so repeated zooming doesn't pile up suffixes.
        character.SceneryParameters = slot with { name = $"{slot.AssetName}_{ZoomParameters.GetSuffix(_zoomMode)}" };
        character.StartRoutine(nameof(character.UpdateZoom), character.UpdateZoom());
    }

    private void OnDisplayLayerFilterTabSelectEvent(TabButton tab)
    {
        // An id that isn't a sorting order keeps the present one; the rows are rebuilt in either
        // case.
        if (Enum.TryParse(tab.ID, out DisplayLayerSortingOrder order))
            _displayLayerSortingOrder = order;
        InitLayerTree();
    }

    /// <summary>
    /// Rebuilds all rows for the current figure. The lists and the selection are emptied as well,
    /// because they refer to rows that have just been destroyed.
    /// </summary>
    private void InitLayerTree()
    {
        foreach (var item in _parentLayerItems.Children)
            item.Destroy();
        _uiItemList.Clear();
        _psdItemSelected.Clear();
        _uiItemSelected = null;
        if (!LoadCharacterInstance())
            return;
        _legacyControls.Active = _displayLegacy != null;
        if (_displayLegacy is { } legacy)
            InitTreeLegacyItem(legacy.GetLayersSorted(_displayLayerSortingOrder));
        else if (_displayPSD?.PSD is { } hierarchy)
            InitTreePSDItem(hierarchy.ItemsList, depth: 0);
    }

    /// <summary>
    /// Adds the layers in the given order, with a heading wherever the name part chosen by the
    /// sorting order changes. If that part has index 1, "mara_happy_a", "mara_happy_b" and
    /// "mara_sad_a" get the headings "happy" and "sad". Equal parts must be neighbours, or their
    /// heading is repeated. A name with too few parts gets no heading.
    /// </summary>
    private void InitTreeLegacyItem(List<string> layers)
    {
        string header = "";
        foreach (string layer in layers)
        {
            if (_displayLayerSortingOrder != DisplayLayerSortingOrder.Character
                && layer.Split('_').ElementAtOrDefault((int)_displayLayerSortingOrder) is { } group && group != header)
            {
                AddItem(UI_DebugMenuCharacterExplorerLayerItem.FilterNameTemplate(), group, group, null);
                header = group;
            }
            _uiItemList.Add(AddItem(UI_DebugMenuCharacterExplorerLayerItem.Template(), layer, layer, OnClickOnLayerItemLegacy));
        }
        // Needs the finished rows, since it looks the shown layer up among them.
        TickShownLayer();
    }

    /// <summary>
    /// Walks the hierarchy depth first, so each group's heading stands directly above its content.
    /// Headings aren't put in _uiItemList, so FindRelated can't return them.
    /// </summary>
    private void InitTreePSDItem(IReadOnlyList<CharacterInstanceDisplayPSD.PSDItem> items, int depth)
    {
        foreach (var item in items)
        {
            string name = item.Name!;
            if (item is CharacterInstanceDisplayPSD.PSDGroup group)
            {
                AddItem(UI_DebugMenuCharacterExplorerLayerItem.FilterNameTemplate(), name, name, null);
                InitTreePSDItem(group.Children, depth + 1);
                continue;
            }
            string label = depth == 0 ? name : string.Concat(Enumerable.Repeat(Inside, depth)) + name.Replace("@", "");
            _uiItemList.Add(AddItem(UI_DebugMenuCharacterExplorerLayerItem.Template(), label, name, OnClickOnLayerItemPSD));
        }
    }

    private UI_DebugMenuCharacterExplorerLayerItem AddItem(SceneObject row, string label, string layer, Action<UI_DebugMenuCharacterExplorerLayerItem>? clicked)
    {
        var item = row.Get<UI_DebugMenuCharacterExplorerLayerItem>()!;
        item.Init(_characterInstance!, label, layer, clicked);
        _parentLayerItems.Children.Add(row);
        return item;
    }

    /// <summary>
    /// Runs for presses and also when code changes ToggleOn. Unticking only forgets the row; the
    /// figure keeps showing its layer.
    /// </summary>
    private void OnClickOnLayerItemLegacy(UI_DebugMenuCharacterExplorerLayerItem item)
    {
        if (!item.ToggleOn)
        {
            _uiItemSelected = null;
            return;
        }
        item.Character.DisplayComponent.HideAllLayers();
        item.Character.DisplayComponent.ShowLayer(item.LayerName);
        UpdateMainViewGUI();
        // This calls the method again for the old row, which sets _uiItemSelected to null. The new
        // row must therefore be stored afterwards.
        _uiItemSelected?.ToggleOn = false;
        _uiItemSelected = item;
    }

    private void OnClickOnLayerItemPSD(UI_DebugMenuCharacterExplorerLayerItem item)
    {
        if (item.LabelName.Contains(Inside))
        {
            // Recorded before the related layers, because changing them calls this method for each of them.
            if (item.ToggleOn)
                _psdItemSelected.Add(item);
            else
                _psdItemSelected.Remove(item);
            // Each changed row comes back into OnClickOnLayerItemPSD and changes its own related
            // rows. This ends because writing the value that a toggle already has triggers
            // nothing.
            foreach (var other in FindRelated(item))
                other.ToggleOn = item.ToggleOn;
        }
        UpdateMainViewGUI();
    }

    /// <summary>Finds the layers to tick with this one: for "salt" all like "mouth-salt", for "mouth-salt" the first other one with "salt".</summary>
    private List<UI_DebugMenuCharacterExplorerLayerItem> FindRelated(UI_DebugMenuCharacterExplorerLayerItem item)
    {
        var others = _uiItemList.Where(other => other != item);
        string layer = item.LayerName;
        if (!layer.Contains('-') || layer.Contains(Except) || layer.Contains('@'))
            return [.. others.Where(other => other.LabelName.Contains($"-{layer.Replace("@", "")}") && !other.LayerName.Contains(Except))];
        // Each part after the first looks for one row, so "mouth-salt" searches only for "salt". A
        // part without a match is dropped.
        return [.. layer.Split('-').Skip(1)
            .Select(part => others.FirstOrDefault(other => other.LabelName.Contains(part)))
            .OfType<UI_DebugMenuCharacterExplorerLayerItem>()];
    }

    /// <summary>
    /// For a legacy figure this only reads the name of the shown layer. For a PSD figure it
    /// composes the name and makes the display show it, so the figure must be one of these two
    /// kinds.
    /// </summary>
    private void UpdateMainViewGUI()
    {
        if (!LoadCharacterInstance())
            return;
        if (_displayLegacy != null)
        {
            _layerLabel.Text = _displayLegacy.CurrentLayer?.Name ?? "";
            return;
        }
        _layerLabel.Text = ComposeExpression();
        _displayPSD!.HideAllLayers();
        _displayPSD.ShowLayer(_layerLabel.Text);
    }

    /// <summary>Returns the name by which a story would show the ticked layers, such as "mara_happy".</summary>
    private string ComposeExpression()
    {
        // A name with "-" gives its second part, but one with "@" is used whole without that sign.
        // With the asset name "mara_" and the ticked layers "mouth-salt" and "salt", the words are
        // "salt" twice, and Distinct leaves "mara_salt".
        var words = _psdItemSelected.Select(static item => item.LayerName).Where(static layer => !layer.Contains(Except))
            .Select(static layer => layer.Contains('-') && !layer.Contains('@') ? layer.Split('-')[1] : layer.Replace("@", ""));
        // The name ends in "_" if its part for the zoom is empty.
        return string.Join('_', _characterInstance!.SceneryParameters.AssetName.Split('_', StringSplitOptions.RemoveEmptyEntries).Concat(words).Distinct());
    }

    /// <summary>
    /// Lets the display move to another layer, then brings the ticks and the name in line with it.
    /// Without a figure nothing happens.
    /// </summary>
    private void Step(Action<CharacterInstanceDisplay, DisplayLayerSortingOrder> step)
    {
        if (!LoadCharacterInstance())
            return;
        step(_characterInstance!.DisplayComponent, _displayLayerSortingOrder);
        TickShownLayer();
        UpdateMainViewGUI();
    }

    /// <summary>
    /// Ticking a row that was off runs OnClickOnLayerItemLegacy, which also unticks the row
    /// selected before. PSD figures have no legacy layer and are skipped.
    /// </summary>
    private void TickShownLayer()
    {
        if (_displayLegacy?.CurrentLayer is { } layer)
            _uiItemList.Find(item => item.LayerName == layer.Name)?.ToggleOn = true;
    }
}
