/*
 * Builds a small badge whose visibility follows the spending type of Energie. A subclass supplies
 * the icon through Build, the key of the tooltip text and the IsDue test. OnCreate subscribes to
 * changes of the spending type and sets the first state; each change leads back to CheckStatus,
 * which asks IsDue again.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An icon on the reading screen for one kind of energy. It is visible while reading takes that kind; a tap shows an explanation.</summary>
internal abstract class ReadingBuffWidget : VantorUI
{
    internal required SceneObject _buttonTransform;

    private Energie? _energy;

    protected abstract string TooltipKey { get; }

    protected abstract bool IsDue(Energie energy);

    /// <summary>
    /// Creates the inner object first, because the badge needs it as the anchor of its tooltip, and
    /// the button placed on it needs the badge as its click target.
    /// </summary>
    protected static SceneObject Build(IconName icon, Func<SceneObject, ReadingBuffWidget> make)
    {
        const float size = 80;
        var place = new SceneObject("Sign");
        var badge = make(place);
        var ground = Theme.Background(Theme.FieldCorner, Theme.Palette.Background.WithAlpha(0.72f));
        var ring = OuterEffect.Ring(Theme.FieldCorner);
        var button = new Button { Clicked = badge.UI_OnClick };
        button.LookChanged = () => ring.Enabled = button.IsSelected && Selection.IsByKeys;
        place.With(ground, ring, button);
        place.Children.Add(Theme.Image(icon, 44, Theme.Saltlight.Accent).Filling());
        return new SceneObject(badge.GetType().Name) { Components = { badge }, Children = { place.Filling() } }.Sized(size, size);
    }

    /// <summary>
    /// Without an Energie instance the badge is hidden.
    /// </summary>
    public void CheckStatus()
    {
        if (Energie.GetInstance() is { } energy && IsDue(energy))
            Show();
        else
            Hide();
    }

    public void UI_OnClick() => UI_Tooltip.Instance?.Show(new UI_Tooltip.ToolTipInfos(_buttonTransform, TooltipKey));

    public void OnEnergieSpendingTypeChangeEventHandler(Energie.EnergySpendingType from, Energie.EnergySpendingType to) => CheckStatus();

    protected override void OnCreate()
    {
        base.OnCreate();
        // Kept in a field so that the handler is later removed from the same instance it was added
        // to.
        _energy = Energie.GetInstance();
        _energy?.OnEnergySpendingTypeChangedEvent += OnEnergieSpendingTypeChangeEventHandler;
        WhenDestroyed(() => _energy?.OnEnergySpendingTypeChangedEvent -= OnEnergieSpendingTypeChangeEventHandler);
        CheckStatus();
    }
}
