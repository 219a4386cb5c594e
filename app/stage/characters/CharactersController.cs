using Corvelle.Engine;

namespace Corvelle;

/// <summary>The figures on the stage, up to four, and which of them speaks.</summary>
internal sealed class CharactersController : VantorComponent
{
    private const string Device = "telephone", Unnamed = "first";

    private readonly StageSlots<CharacterInstance> _slots = new();

    public static CharactersController Instance => GetOrCreateInScene<CharactersController>();

    /// <summary>False until figures were loaded, and while others are being loaded.</summary>
    public bool isAllLoaded { get; private set; }

    public List<CharacterInstance> ListCharactersInstances => [.. _slots.All];

    public bool HasCharactersOnScreen => _slots.All.Any(static character => character.IsOnScreen);

    public bool HasCharactersZoomedOnScreen => _slots.All.Any(static character =>
        character is { IsOnScreen: true, SceneryParameters.ZoomParameters.Zoom: ZoomParameters.ZoomMode.ZOOM or ZoomParameters.ZoomMode.CLOSE_UP_SHOT });

    /// <summary>Creates a separate instance, for the debug page on which the figures can be browsed.</summary>
    public static CharactersController CreateInstance() => AddToScene(new CharactersController());

    public async Coroutine LoadCharacters(IReadOnlyList<SceneryParameters>? parameters)
    {
        isAllLoaded = false;
        _slots.BeginLoad();
        try
        {
            foreach (var slot in parameters ?? [])
            {
                if (!slot.IsEmpty)
                    await LoadCharacter(slot);
            }
        }
        finally
        {
            _slots.EndLoad();
            isAllLoaded = true;                  // also after an error, because the line waits for it
        }
    }

    /// <param name="characterSpeakingName">The speaker's name, as written in the line. The figure is found by it.</param>
    public async Coroutine LoadCharacters(IReadOnlyList<SceneryParameters>? parameters, string characterSpeakingName)
    {
        await LoadCharacters(parameters);
        HighlightCharacter(characterSpeakingName);
    }

    /// <param name="charactersSpeakingIndexes">Slot numbers of the speaking figures.</param>
    public async Coroutine LoadCharacters(IReadOnlyList<SceneryParameters>? parameters, IReadOnlyList<int> charactersSpeakingIndexes)
    {
        await LoadCharacters(parameters);
        HighlightCharacters(charactersSpeakingIndexes);
    }

    /// <summary>Removes all figures at once.</summary>
    public void Clear()
    {
        StartRoutine(LoadCharacters(null));
        Launch();
    }

    public void Launch()
    {
        foreach (var leaving in _slots.TakeLeaving())
        {
            Log.Debug("Destroying char", leaving.Owner.Name);
            leaving.Destroy();
        }
        foreach (var character in _slots.All)
            character.Launch();
    }

    protected override void OnCreate()
    {
        if (Services.Find<CharactersController>() == null)
            Services.Set(this);
    }

    private static string GetCharacterName(string fullname) => fullname.Split('_')[0];

    /// <summary>Converts a speaker's name to that of a figure: lower case, without accents, only up to "-". A name with a blank matches no figure.</summary>
    private static string ExtractCharacterSpeakingName(string rawInput)
    {
        string name = rawInput.RemoveDiacritics();
        if (name.Contains('-'))
            name = name.Split('-')[0];
        else if (name.Contains(' '))
            name = $"unknown : {name}";
        return name.ToLowerInvariant();
    }

    private async Coroutine LoadCharacter(SceneryParameters slot)
    {
        // The key doesn't contain the expression and the distance, because a figure can change these.
        string key = $"{GetCharacterName(slot.AssetName)}_{slot.id}".ToLowerInvariant();
        if (GetInstance(key) is { } known)
        {
            known.SceneryParameters = slot;
            _slots.Keep(key, known);
            known.Load();
            await known.Prepare();
            return;
        }
        if (await CharacterInstance.Create(key, slot, Owner) is not { } created)
            return;
        _slots.Add(key, created);
        created.Load();
    }

    private CharacterInstance? GetInstance(string nameChar) => _slots.Get(nameChar);

    private void HighlightCharacter(string rawName)
    {
        if (!ConfigSettings.Settings.useHighlightCharacters)
            return;
        string name = ExtractCharacterSpeakingName(rawName);
        bool isHeroine = name == (Progression.Instance.MainCharacter?.Name ?? MainCharacter.DEFAULT_NAME);
        int matched = 0;
        foreach (var character in _slots.All)
        {
            string asset = character.SceneryParameters.AssetName;
            var state = asset switch
            {
                _ when name == "" || asset.Contains(Device) || asset.Contains(Unnamed) => CharacterSpeakingState.IDLE,
                _ when asset.Contains(name) => CharacterSpeakingState.SPEAKING,
                _ when _slots.All.Count > 1 && !isHeroine => CharacterSpeakingState.NOT_SPEAKING,
                _ => CharacterSpeakingState.IDLE,
            };
            if (state == CharacterSpeakingState.SPEAKING)
                matched++;
            character.DisplayComponent.SetSpeakingState(state);
        }
        if (matched == 0 && name != "" && !isHeroine)
            ReportMissing(name);
    }

    /// <summary>Call when the speaker isn't on the stage. Reports that, and makes sure that no figure is darkened.</summary>
    private void ReportMissing(string name)
    {
        foreach (var character in _slots.All)
            character.DisplayComponent.SetSpeakingState(CharacterSpeakingState.IDLE);
        if (_slots.All is not [{ SceneryParameters.AssetName: var only }] || !only.Contains(Device))
            RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset($"{name} count: 0", MissingAssetType.SPEAKING_CHARACTER);
    }

    private void HighlightCharacters(IReadOnlyList<int> speaking)
    {
        if (!ConfigSettings.Settings.useHighlightCharacters || speaking is [0])
            return;
        foreach (var character in _slots.All)
        {
            var (slot, asset) = (character.SceneryParameters.id, character.SceneryParameters.AssetName);
            character.DisplayComponent.SetSpeakingState(
                speaking.Contains(slot) ? CharacterSpeakingState.SPEAKING
                : asset.Contains(Unnamed) ? CharacterSpeakingState.IDLE
                : CharacterSpeakingState.NOT_SPEAKING);
        }
    }
}
