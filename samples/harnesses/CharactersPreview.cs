/*
 * Holds one figure and the name of its expression, on a scene object that Create adds to the
 * survivors of Scenes. It takes its horizontal position from CharactersFrieze, so changing that
 * offset moves both.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>One figure with an expression, far away from the stage.</summary>
internal sealed class CharactersPreview : VantorComponent
{
    internal CharacterInstanceDisplayLegacy? _legacy;
    internal CharacterInstance? _psd;
    internal string _expression = "";

    public string Expression => _expression;

    public static CharactersPreview Create()
    {
        var preview = new CharactersPreview();
        Scenes.Instance.Survivors.Add(new SceneObject("EDITOR : CharactersPreview")
        {
            Components = { preview },
            Rect = { LocalPosition = new(CharactersFrieze.generalXOffset, 0) },
        });
        return preview;
    }
}
