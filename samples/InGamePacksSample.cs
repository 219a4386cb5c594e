using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The packs in the menu over a story: a row that is wider than the window. They appear one after another and disappear together.</summary>
internal sealed class InGamePacksSample : Sample
{
    public override SceneObject Build() =>
        Screens.Root(PauseCards.Strip(out _, tallWidth: static () => 1400), UI_InterfaceBackground.Template(), UI_Alert.Template());

    public override async Coroutine Play()
    {
        Bank.Instance.Init();
        await Wait.Until(static () => ShopModel.Instance.PacksOfCurrencyType(Currencies.CurrencyTypeEnum.Diamond).Count > 0);
        await Wait.Seconds(0.5);                  // the store needs a moment after the catalogue has arrived
        var layout = Json.List("ingameenergypacks", "ingamediamondpacks");
        var sections = AIOToolsSections.InstantiateSectionsHierarchy(layout, Scenes.Find("Cards")!);
        var starter = AIOStarterPackSection.Card().Get<AIOStarterPackSection>()!;
        Scenes.Find("Cards")!.Children.Insert(0, starter.Owner);
        foreach (var section in sections.Prepend(starter))
            section.Show();
        await Wait.Seconds(0.3);
        Check(CountShown(sections[0]) == 2, "after 0.3 seconds, only the first two packs have appeared");
        sections[0].Hide();
        await Wait.Seconds(0.8);
        Check(CountShown(sections[0]) == 0, "no more packs appear after the section was hidden");
        sections[0].Show();
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(1.2);
        await Picture("all");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(1);
        await Picture("tall");
    }

    private static int CountShown(AIOAbstractSection section) => section.Owner.GetBelow<AIOPackItem>().Count(static item => item.IsShown);
}
