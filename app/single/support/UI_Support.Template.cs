/*
 * Builds the object tree of the support screen: a panel with the questions and, above it, a second
 * panel with the answer. Template configures the screen and calls Build, which creates the
 * remaining buttons and has Stage lay out both panels in the same way. OpenReponse fills the
 * labels and switches the help buttons when a question is opened.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_Support
{
    private const float Width = 1000;

    internal readonly SceneObject _supportPopupGrid = Theme.Column("Questions", Theme.SmallGap);
    internal readonly VantorUI _panelReponse = Panel(new VantorUI());
    internal readonly Label _textQuestion = new() { Style = Theme.SectionTitle };
    internal readonly Label _textReponse = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };

    /// <summary>The text above the button that contacts the support team.</summary>
    internal readonly SceneObject _siCela = Theme.Text("", Theme.Note).Localized("SUPPORT_STILL_OPEN");
    internal readonly SceneObject _contactUsBtn = ContactUs.Template();
    internal readonly SceneObject _fbLiaisonBtn = ConnectFacebookButton.Template(isLinker: true, ButtonKind.Primary);
    /// <summary>
    /// The shop and close buttons call methods of this instance, which a field initializer can't
    /// refer to, so these fields are null until Build has run.
    /// </summary>
    internal SceneObject _fbPageBtn = null!, _shopBtn = null!, _closeBtn = null!, _closeAnswerBtn = null!;

    public static SceneObject Template() => Panel(new UI_Support { _closeMenuOnShow = true }).Build();

    private static T Panel<T>(T screen) where T : VantorUI
    {
        screen._displayInterfaceBackground = screen._registerBackButtonOnShowHide = screen._useCurrentNavigationFrame = true;
        screen.PlaysSounds = true;
        return screen;
    }

    /// <summary>Creates a panel with a title, a close button and content. The first part of the content scrolls if the window is too low.</summary>
    private static SceneObject Stage(VantorUI screen, int order, SceneObject title, SceneObject close, params SceneObject[] content)
    {
        // The title takes the spare width and so pushes the close button to the edge.
        title.Components.Add(new LayoutElement { FlexibleWidth = 1 });
        var head = Theme.Row("Head", Theme.CardGap, title, close).Arranged(widths: ChildSize.Fit);
        var panel = Popup.Panel(null, head, Popup.Scrolling("List", content[0])).Sized(width: Width);
        // The question list passes one part, so this range is empty; the answer passes two, and
        // its help buttons stay visible below the scrolling text.
        panel.Children.AddRange(content[1..]);
        return Popup.FitHeight(Popup.Stage(screen, panel, order), panel);
    }

    private SceneObject Build()
    {
        var page = new OpenUrlBtn { url = "https://corvelle.example/readers", url_fr = "https://corvelle.example/lecteurs" };
        _fbPageBtn = Theme.Button("Page", page.Open, ButtonKind.Primary).Localized("SUPPORT_PAGE").With(page);
        _shopBtn = Theme.Button("Shop", OpenShop, ButtonKind.Primary).Localized("TAB_SHOP");
        _closeBtn = Theme.IconButton("CloseBtn", IconName.Close, Hide);
        _closeAnswerBtn = Theme.IconButton("CloseAnswer", IconName.Close, CloseResponse);
        // The lambda reads _asked when the answer closes, so focus goes back to the question that
        // was opened last.
        _panelReponse.OnHideEvent += _ => Selection.Current = _asked;
        var further = Theme.Column("Further", Theme.CardGap, _fbLiaisonBtn, _fbPageBtn, _shopBtn, _siCela, _contactUsBtn);
        var stage = Stage(this, ZOrder.Popups, Theme.Text("", Theme.SectionTitle).Localized("SUPPORT_HELLO"), _closeBtn, _supportPopupGrid);
        stage.Children.Add(Stage(_panelReponse, ZOrder.Questions,
            Theme.Text(_textQuestion, "Question"), _closeAnswerBtn, Theme.Column("Answer", 0, Theme.Text(_textReponse)), further));
        return stage;
    }

    private void OpenShop()
    {
        Hide();
        UINavigationHelper.OpenMainShop(Currencies.CurrencyTypeEnum.Energy);
    }
}
