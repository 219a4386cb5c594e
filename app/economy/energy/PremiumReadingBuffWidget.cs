using Corvelle.Engine;

namespace Corvelle;

/// <summary>What is read was bought, or is a story beside the book: no line costs anything.</summary>
internal sealed class PremiumReadingBuffWidget : ReadingBuffWidget
{
    protected override string TooltipKey => "AIO_ENERGY_FREE_FULL_DESC";

    public static SceneObject Template() => Build(IconName.Premium, static place => new PremiumReadingBuffWidget { _buttonTransform = place });

    protected override bool IsDue(Energie energy) => energy.SpendingType == Energie.EnergySpendingType.Premium || Progression.Instance.CurrentBook is SideStory;
}
