using Corvelle.Engine;

namespace Corvelle;

/// <summary>A universe in the library. Pressing the selected one again opens its page.</summary>
internal sealed class AIOUniverseTabItem : AIOUniverseTabItemBase
{
    public static SceneObject Template() => new AIOUniverseTabItem().Build();

    public override void SelectTab(bool displayWindow)
    {
        if (!IsSelected)
            base.SelectTab(displayWindow);
        else if (_universe != null)
            AIOUniverseOverview.Instance?.Open(AIOUniverseOverview.For(_universe));
    }
}
