using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The part of the layers' names by which they are sorted when they are browsed.</summary>
internal enum DisplayLayerSortingOrder { Character, Expression, Outfit }

/// <summary>Shows a figure's expression, and whether it is speaking: the speaker is a little larger, the others are darker.</summary>
internal abstract class CharacterInstanceDisplay : VantorComponent
{
    private const float WaitTime = 0.01f;

    internal float _displayStateTransitionScale = 1.02f;
    internal float _displayStateTransitionTime = 0.3f;

    /// <summary>The sprites that become darker while others speak; may be null until an expression was shown.</summary>
    protected IReadOnlyList<StageSprite>? _currentLayerRenderers;

    /// <summary>The colour that was reached last.</summary>
    protected Color _currentColor = Color.White;

    private CharacterSpeakingState _speakingState = CharacterSpeakingState.NOT_SPEAKING;

    public CharacterInstance? CharacterInstance { get; set; }

    public SceneryParameters SceneryParameters => CharacterInstance!.SceneryParameters;

    private Color TargetColor => _speakingState == CharacterSpeakingState.NOT_SPEAKING ? Theme.Listening : Color.White;

    private float TargetScale => _speakingState == CharacterSpeakingState.SPEAKING ? _displayStateTransitionScale : 1;

    public abstract void Init();

    public abstract void ShowLayer(string expression);

    public abstract void HideAllLayers();

    /// <returns>Null if the figure's layers can't be browsed.</returns>
    public virtual List<string>? GetLayersSorted(DisplayLayerSortingOrder sortingOrder) => null;

    public virtual void NextLayer(DisplayLayerSortingOrder sortingOrder) { }

    public virtual void PreviousLayer(DisplayLayerSortingOrder sortingOrder) { }

    public void SetSpeakingState(CharacterSpeakingState state)
    {
        _speakingState = state;
        StartRoutine(nameof(TweenScale), TweenScale());
        StartRoutine(nameof(TweenColor), TweenColor());
    }

    /// <summary>The expression that replaces a missing one.</summary>
    protected static string CalmOf(string expression) => $"{expression.Split('_')[0]}_calm";

    /// <summary>Reports that the figure doesn't have the expression of a line.</summary>
    protected void ReportMissing(string expression)
    {
        Log.Error($"Layers not found on char {Owner.Name}", expression, source: GetType().Name);
        RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset(expression, MissingAssetType.CHARACTER);
    }

    protected virtual void UpdateSortingOrder() { }

    protected void SetColor(Color color)
    {
        foreach (var renderer in _currentLayerRenderers ?? [])
            renderer.Color = color;
    }

    private async Coroutine TweenScale()
    {
        await Wait.Seconds(WaitTime);
        var (start, target) = (Rect.Scale, new Vector2(TargetScale));
        if (start != target)
            await Tween.Value(start, target, _displayStateTransitionTime, scale => Rect.Scale = scale, Ease.Linear);
        Rect.Scale = target;
    }

    private async Coroutine TweenColor()
    {
        if (_currentLayerRenderers == null)
            return;
        await Wait.Seconds(WaitTime);
        var (start, target) = (_currentColor, TargetColor);
        if (start != target)
            await Tween.Value(0, 1, _displayStateTransitionTime, part => SetColor(Color.Lerp(start, target, part)), Ease.Linear);
        SetColor(target);
        _currentColor = target;
    }
}
