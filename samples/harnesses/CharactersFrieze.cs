/*
 * Collects figures under one scene object that Create adds to the survivors of Scenes.
 * AddCharacter moves a figure there and remembers its CharacterInstance.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Figures side by side, far away from the stage.</summary>
internal sealed class CharactersFrieze : VantorComponent
{
    internal static readonly float generalXOffset = -35000;

    internal string _expression = "char_casual*_sourire";
    internal List<CharacterInstance> _listCharacters = [];
    internal float xOffset = 5;

    public static CharactersFrieze Create()
    {
        var frieze = new CharactersFrieze();
        Scenes.Instance.Survivors.Add(new SceneObject("EDITOR : CharactersFrieze")
        {
            Components = { frieze },
            Rect = { LocalPosition = new(generalXOffset, 0) },
        });
        return frieze;
    }

    public void AddCharacter(SceneObject? character)
    {
        if (character == null)
        {
            PlatformLog.Error(nameof(CharactersFrieze), "The character object is null");
            return;
        }
        character.MoveTo(Owner);
        // Local to the frieze, so the figure leaves its old position and lands at the frieze's
        // own.
        character.Rect.LocalPosition = default;
        // An object without a CharacterInstance is moved too, but not listed. Adding a figure
        // twice lists it once.
        if (character.Get<CharacterInstance>() is { } instance && !_listCharacters.Contains(instance))
            _listCharacters.Add(instance);
    }
}
