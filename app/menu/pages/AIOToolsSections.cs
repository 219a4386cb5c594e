using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Builds pages from layouts. An entry of a layout is "template", "template-key" or "template-key$index";
/// the key leads to the section's parameters in the definitions that all pages share.
/// </summary>
internal static class AIOToolsSections
{
    private static readonly Loaded<Json> _definitions = ConfigFilesService.Keep("sections");

    /// <summary>The parameters of all sections, by key; empty until they are loaded.</summary>
    public static Json SectionsDefinitionJSON => _definitions.Value ?? Json.None;

    public static async Coroutine<Json> LoadSectionDefinitionsJson() => await _definitions ?? Json.None;

    /// <summary>The default parameters for all sections of a type.</summary>
    public static Json LoadSectionDefaultDefinitionJson(string key) => SectionsDefinitionJSON.GetValueOrDefaultForBuildVersion("default")[key];

    /// <summary>Returns a member, or its variant for this version of the app if there is one.</summary>
    public static Json GetJSONNodeBasedOnID(string key, Json? jsonRoot = null) =>
        (jsonRoot is { HasValue: true } ? jsonRoot : SectionsDefinitionJSON).GetValueOrDefaultForBuildVersion(key);

    /// <summary>The released universes that the section's parameters list; all of them if there is no such list.</summary>
    public static List<Universe> GetReleasedUniverses(Json parameters)
    {
        var all = Progression.Instance.GetAllUniverses() ?? [];
        var chosen = GetJSONNodeBasedOnID("filter_default", parameters);
        var universes = chosen.HasValue
            ? chosen.Items.Select(name => all.FirstOrDefault(universe => universe.MachineName == name.Text)).OfType<Universe>()
            : all;
        return [.. universes.Where(static universe => universe.IsReleased)];
    }

    public static void GetNodeNameAndParameter(string input, out string name, out string? parameter)
    {
        string[] parts = input.Split('-');
        name = parts[0];
        parameter = parts.ElementAtOrDefault(1);
    }

    /// <param name="parameterName">The member that names the template, for entries that hold their own parameters.</param>
    /// <param name="definitionNode">Parameters of further sections. They are added to <see cref="SectionsDefinitionJSON"/> permanently.</param>
    /// <returns>Null if there is no section of the name in the entry.</returns>
    public static AIOAbstractSection? InstantiateSection(
        Json node, SceneObject parentContent, int id, string? parameterName = null, Json? definitionNode = null)
    {
        string text = node.Text ?? "";
        string? parameter = null;
        string name;
        if (string.IsNullOrEmpty(parameterName))
            GetNodeNameAndParameter(text, out name, out parameter);
        else
            name = node[parameterName].Text ?? "";
        if (name == "" || ConfigSettings.Settings.aioSectionsLinker.GetSection(name) is not { } template)
        {
            Log.Warning($"No section for entry {id}: there is no template \"{name}\"", node.ToString());
            return null;
        }
        var instance = template.Make();
        parentContent.Children.Add(instance);
        if (instance.Get<AIOAbstractSection>() is not { } section)
            return null;
        foreach (var (key, definition) in definitionNode?.Members ?? [])
            SectionsDefinitionJSON[key] = definition;
        instance.Name = parameter ?? text;
        section.ID = id;
        SetParameters(section, node, parameter);
        section.UpdateUI();
        return section;
    }

    /// <summary>Builds a whole layout at once.</summary>
    public static List<AIOAbstractSection> InstantiateSectionsHierarchy(
        Json array, SceneObject parentContent, string? parameterName = null, Json? definitionNode = null) =>
        [.. array.Items.Select((node, id) => InstantiateSection(node, parentContent, id, parameterName, definitionNode)).OfType<AIOAbstractSection>()];

    /// <summary>Builds a layout over several frames.</summary>
    /// <param name="step">The number of entries to build in each frame.</param>
    /// <param name="callbackStep">Called after each of these frames with the sections that are built so far.</param>
    public static Coroutine AsyncInstantiateSectionsHierarchy(Json array, SceneObject parentContent, string? parameterName, Json? definitionNode,
        int step, Action<List<AIOAbstractSection>>? callbackStep, Action<List<AIOAbstractSection>>? callbackEnd) =>
        Run(SectionBuild.Begin(parentContent), array, parentContent, parameterName, definitionNode, step, callbackStep, callbackEnd);

    /// <summary>Finds the layout by its key, and builds it over several frames, even if the object that started this is deactivated.</summary>
    /// <param name="jsonRoot">The document that contains the layout; null for <see cref="SectionsDefinitionJSON"/>.</param>
    public static async Coroutine AsyncInstantiateSectionsHierarchy(string key, Json? jsonRoot, SceneObject parentContent, Json? definitionNode,
        int step, Action<List<AIOAbstractSection>>? callbackStep, Action<List<AIOAbstractSection>>? callbackEnd)
    {
        var build = SectionBuild.Begin(parentContent);
        await LoadSectionDefinitionsJson();
        if (build.IsOver)
            return;
        var layout = GetJSONNodeBasedOnID(key, jsonRoot);
        if (layout.Kind == JsonKind.None)
            Log.Error($"Node : {key} was not found in Json : ", jsonRoot?.Text ?? "");
        else if (layout.Kind != JsonKind.List)
            Log.Error("JSON not an Array", $"Node : {layout.Text} is not a JSONArray");
        else
            VantorRoutineHost.Start(Run(build, layout, parentContent, null, definitionNode, step, callbackStep, callbackEnd));
    }

    private static async Coroutine Run(SectionBuild build, Json array, SceneObject parentContent, string? parameterName, Json? definitionNode,
        int step, Action<List<AIOAbstractSection>>? callbackStep, Action<List<AIOAbstractSection>>? callbackEnd)
    {
        step = Math.Max(1, step);
        for (int i = 0; i < array.Count; i++)
        {
            if (InstantiateSection(array[i], parentContent, i, parameterName, definitionNode) is { } section)
            {
                if (i == 0)
                    section.OnEnterViewport();
                build.Sections.Add(section);
            }
            if ((i + 1) % step != 0)
                continue;
            await Wait.EndOfFrame;
            if (build.IsOver)
                return;
            callbackStep?.Invoke(build.Sections);
        }
        await Wait.EndOfFrame;
        if (build.IsOver)
            return;
        build.Finish();
        callbackEnd?.Invoke(build.Sections);
    }

    private static void SetParameters(AIOAbstractSection section, Json node, string? parameter)
    {
        string name = section.Owner.Name;
        var definition = GetJSONNodeBasedOnID(name);
        if (parameter != null)
            section.SetJSONSectionParameters(parameter, definition.HasValue ? definition : GetJSONNodeBasedOnID(parameter.Split('$')[0]));
        else if (definition.HasValue)
            section.SetJSONSectionParameters(null, definition);
        else
            section.SetJSONSectionParameters(node.Text, node);
    }
}
