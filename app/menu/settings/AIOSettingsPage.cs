/*
 * Holds the settings together: the shared picture, the header, and the pages. Template builds the
 * six linked pages first, then a main page whose rows link to them, and finally the root that
 * contains them. Show opens the root and then its main page; a sub page shown while the root is
 * hidden opens the root first. Once a sub page knows the root, its Show reports to
 * SetHeaderWithPage, so header and picture follow the open page.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The root page of the settings, which can be opened over any other page. It contains picture and header, and shows one of its pages.</summary>
internal sealed class AIOSettingsPage : AIOSettingsSubPage, ISingleton<AIOSettingsPage>
{
    internal readonly AIOSettingsPageHeader _header = new();

    /// <summary>The page that is shown first.</summary>
    internal required AIOSettingsSubPage _mainPage;

    private readonly Picture _picture = new() { CatchesPointer = false };
    private readonly Shade _edge = new() { Deepest = 1, Color = Theme.Saltlight.Background };
    private readonly SceneObject _desk = new("Desk");

    public static AIOSettingsPage? Instance => Services.Find<AIOSettingsPage>();

    public static SceneObject Template()
    {
        var saves = AIOSettingsAccountsSubPage.Template();
        var options = AIOSettingsGameSettingsSubPage.Template();
        var help = AIOSettingsSupportSubPage.Template();
        var news = AIOSettingsChangeLogSubPage.Template();
        var credits = AIOSettingsCreditsSubPage.Template();
        var privacy = AIOSettingsLegalSubPage.Template();
        // The row takes its name, icon and title from the page, so the page has to exist before
        // its row.
        SceneObject Row(SceneObject page) => AIOSettingsSubPageButton.Template(new() { _pageLinked = page.Get<AIOSettingsSubPage>() });
        var language = LanguageField.Template(LanguageSource.App);
        var main = Build(
            new AIOSettingsSubPage
            {
                _id = "main",
                _titleKey = "TAB_SETTINGS",
                _subtitleKey = "SETTINGS_DESC",
                _icon = IconName.Options,
                _addNavigationHistory = false,
            },
            Card(
                Row(saves), Row(options), AIOSettingsSubPageButton.Template(IconName.Globe, "SETTINGS_LANGUAGE", language),
                Row(help), Row(news), Row(credits), Row(privacy), ConnectGameNetworkButton.Template()));
        return new AIOSettingsPage
        {
            _id = "settings",
            _titleKey = "TAB_SETTINGS",
            _subtitleKey = "SETTINGS_DESC",
            _icon = IconName.Options,
            _addNavigationHistory = false,
            _mainPage = main.Get<AIOSettingsSubPage>()!,
        }.Build(main, saves, options, help, news, credits, privacy);
    }

    public override void Show()
    {
        NavigationService.Instance.SelectFrame(NavigationService.SETTINGS_FRAME, hidePrevious: true);
        TrackNavigationEvent("Settings", "Settings Home", "");
        // Comes before ShowDefaultPage, because a sub page calls Show here as long as IsShown is
        // false, which would start this method again.
        base.Show();
        ShowDefaultPage();
    }

    public void ShowDefaultPage()
    {
        CloseOpenPage();
        ShowFirst(_mainPage);
    }

    public void SetHeaderWithPage(AIOSettingsSubPage page)
    {
        _header.SetSubPage(page);
        // Hides the picture together with its shades, which are children of _desk.
        _desk.Active = !page._isWide;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _picture.Expect(static show => Artwork.Load("desk", show));
    }

    protected override void Arrange()
    {
        base.Arrange();
        // In landscape the desk covers 44 to 100 percent of the width, with its left half shaded
        // towards the rows. In portrait it is the lower half of the page, with the shade over its
        // upper 80 percent.
        bool isWide = SafeArea.IsLandscape;
        // The picture is beside the rows or, in portrait, below them.
        (_desk.Rect.AnchorMin, _desk.Rect.AnchorMax) = isWide ? (new Vector2(0.44f, 0), Vector2.One) : (Vector2.Zero, new Vector2(1, 0.5f));
        (_edge.Rect.AnchorMin, _edge.Rect.AnchorMax) = isWide ? (Vector2.Zero, new Vector2(0.5f, 1)) : (new Vector2(0, 0.2f), Vector2.One);
        _edge.From = isWide ? FillSide.Left : FillSide.Top;
    }

    private SceneObject Build(params SceneObject[] pages)
    {
        var sky = new SceneObject("Sky") { Components = { new Shade { From = FillSide.Top, Color = Theme.Saltlight.Background } } }.Filling();
        // Filling stretches the shade over the desk; raising the lower anchor leaves it the top 40
        // percent.
        sky.Rect.AnchorMin = new(0, 0.6f);
        _desk.Components.Add(new Mask());
        _desk.Children.AddRange(
        [
            new SceneObject("Picture") { Components = { _picture, new CropToFit(_picture) { Side = 0.42f } } }.Filling(),
            new SceneObject("Edge") { Components = { _edge } }.Filling(),
            sky,
        ]);
        // Passing a name selects the inherited Build without cards, so this page keeps the Ground
        // that sub pages drop. The desk comes first to lie behind the pages, the header last to
        // lie above them.
        return Build(this, nameof(AIOSettingsPage), [_desk, .. pages, _header.Build()]);
    }
}
