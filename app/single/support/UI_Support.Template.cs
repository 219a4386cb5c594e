using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_Support
{
    private const float Width = 1000;

    internal readonly SceneObject _supportPopupGrid = Look.Column("Questions", Look.Tight);
    internal readonly VantorUI _panelReponse = Panel(new VantorUI());
    internal readonly Label _textQuestion = new() { Style = Look.SectionTitle };
    internal readonly Label _textReponse = new() { Style = Look.Body with { Color = Look.Soft } };

    /// <summary>Leads from the answer to the support.</summary>
    internal readonly SceneObject _siCela = Look.Text("", Look.Note).Saying("SUPPORT_STILL_OPEN");
    internal readonly SceneObject _contactUsBtn = ContactUs.Template();
    internal readonly SceneObject _fbLiaisonBtn = ConnectFacebookButton.Template(isLinker: true, ButtonKind.Lit);
    internal SceneObject _fbPageBtn = null!, _shopBtn = null!, _closeBtn = null!, _closeAnswerBtn = null!;

    public static SceneObject Template() => Panel(new UI_Support { _closeMenuOnShow = true }).Build();

    private static T Panel<T>(T screen) where T : VantorUI
    {
        screen._displayInterfaceBackground = screen._registerBackButtonOnShowHide = screen._useCurrentNavigationFrame = true;
        screen.IsHeard = true;
        return screen;
    }

    /// <summary>A title with the way out beside it, and below it what scrolls in a low window.</summary>
    private static SceneObject Stage(VantorUI screen, int order, SceneObject title, SceneObject close, params SceneObject[] content)
    {
        title.Components.Add(new LayoutElement { FlexibleWidth = 1 });
        var head = Look.Row("Head", Look.Between, title, close).Arranged(widths: ChildSize.Fit);
        var panel = Popup.Panel(null, head, Popup.Scrolling("List", content[0])).Sized(width: Width);
        panel.Children.AddRange(content[1..]);
        return Popup.FitHeight(Popup.Stage(screen, panel, order), panel);
    }

    private SceneObject Build()
    {
        var page = new OpenUrlBtn { url = "https://corvelle.example/readers", url_fr = "https://corvelle.example/lecteurs" };
        _fbPageBtn = Look.Button("Page", page.Open, ButtonKind.Lit).Saying("SUPPORT_PAGE").With(page);
        _shopBtn = Look.Button("Shop", OpenShop, ButtonKind.Lit).Saying("TAB_SHOP");
        _closeBtn = Look.IconButton("CloseBtn", IconName.Close, Hide);
        _closeAnswerBtn = Look.IconButton("CloseAnswer", IconName.Close, CloseResponse);
        _panelReponse.OnHideEvent += _ => Selection.Current = _asked;
        var further = Look.Column("Further", Look.Between, _fbLiaisonBtn, _fbPageBtn, _shopBtn, _siCela, _contactUsBtn);
        var stage = Stage(this, Order.Popups, Look.Text("", Look.SectionTitle).Saying("SUPPORT_HELLO"), _closeBtn, _supportPopupGrid);
        stage.Children.Add(Stage(_panelReponse, Order.Questions, Look.Words(_textQuestion, "Question"), _closeAnswerBtn, Look.Column("Answer", 0, Look.Words(_textReponse)), further));
        return stage;
    }

    private void OpenShop()
    {
        Hide();
        UINavigationHelper.OpenMainShop(Currencies.CurrencyTypeEnum.Energy);
    }
}
