/*
 * Shows progress as a row of pictures, of which the first ProgressValue ones count as reached.
 * SetStepsNumber replaces the pictures with copies made from _templateItem, and both it and the
 * ProgressValue setter end in UpdateSprites, which gives each picture its sprite.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A row of small pictures, one for each step; those that are reached look different.</summary>
internal sealed class AIOStepProgressBar : VantorUI
{
    private const float StepSize = 16;

    internal required SceneObject _parentContent;

    /// <summary>Makes the object of one step, with its picture.</summary>
    internal Template? _templateItem;

    internal Sprite? _spriteOn;
    internal Sprite? _spriteOff;
    private readonly List<Picture> _stepsList = [];
    private int _progression;

    public int StepsCount => _stepsList.Count;

    public int ProgressValue
    {
        get => _progression;
        set
        {
            // The limit is the present number of steps, so SetStepsNumber must come first: with 5
            // steps a value of 7 becomes 5, but with no steps it becomes 0.
            _progression = Math.Clamp(value, 0, StepsCount);
            UpdateSprites();
        }
    }

    public static SceneObject Template()
    {
        var row = Theme.Row(nameof(AIOStepProgressBar), Theme.TinyGap);
        return row.With(new AIOStepProgressBar
        {
            _parentContent = row,
            _templateItem = new(static () => new SceneObject
            {
                Components = { new Picture { Shape = SpriteShape.Sliced, UnitsPerPixel = Shapes.UnitsPerPixel } },
            }.Sized(StepSize, StepSize)),
            _spriteOn = Shapes.Round(StepSize / 2, Theme.Saltlight.Accent),
            _spriteOff = Shapes.Edge(StepSize / 2, 2, Theme.Off),
        });
    }

    public void SetStepsNumber(int numberOfSteps)
    {
        _stepsList.DestroyAll();
        // Without a template no step is made.
        for (int i = 0; i < numberOfSteps && _templateItem != null; i++)
        {
            var step = _templateItem.Make();
            step.Name = $"step {i}";
            _parentContent.Children.Add(step);
            _stepsList.Add(step.Get<Picture>()!);
        }
        // New pictures have no progress of their own; they take their look from the _progression
        // set earlier.
        UpdateSprites();
    }

    private void UpdateSprites()
    {
        for (int i = 0; i < _stepsList.Count; i++)
        {
            var picture = _stepsList[i];
            // With a progression of 2, steps 0 and 1 get _spriteOn and the rest _spriteOff.
            picture.Sprite = i < _progression ? _spriteOn : _spriteOff;
            // A null sprite hides its step, so without _spriteOff just the reached steps are seen.
            picture.Owner.Active = picture.Sprite != null;
        }
    }
}
