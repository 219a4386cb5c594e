using Corvelle.Engine;

namespace Corvelle;

/// <summary>What readers ask, in the language of this one. A question opens its answer, and with it the way to whatever helps further.</summary>
internal sealed partial class UI_Support : VantorUI, ISingleton<UI_Support>
{
    internal string[] questions = [];
    internal string[] reponses = [];
    internal string[] actions = [];

    /// <summary>The questions read since the scene began, in their order.</summary>
    internal readonly List<string> _pagesViewed = [];

    private readonly Dictionary<string, Json> _faqNodes = [];

    /// <summary>The question whose answer is open.</summary>
    private SceneObject? _asked;

    public static UI_Support? Instance => Services.Find<UI_Support>();

    public override void Show()
    {
        if (IsShown)                             // it is the way back from an answer
            return;
        TrackNavigationEvent("Settings", "Support", "");
        StartRoutine(nameof(Open), Open());
    }

    public override void Hide()
    {
        if (!IsShown)
            return;
        _panelReponse.Hide();
        (questions, reponses, actions) = ([], [], []);
        SendFAQTrackingData();
        base.Hide();
        Selection.Current = UI_MenuButton.Instance?.Owner;
    }

    /// <summary>The game server is asked once in each language.</summary>
    /// <returns>None when it gave no answer: the reader has been told.</returns>
    public async Coroutine<Json?> RequestFAQOnServer()
    {
        string language = i18n.GetInstance().GetCurrentAppLanguage();
        if (_faqNodes.TryGetValue(language, out var known))
            return known;
        var answer = await GetWWWCrypt.Ask(ConfigSettings.URL.FAQ, new() { ["lg"] = language });
        if (Json.Parse(answer?["faq"].Text, "getfaq") is { HasValue: true } questions)
            return _faqNodes[language] = questions;
        UI_Alert.StaticDisplay(null, ServerKeeper.Explain());
        return null;
    }

    public void OpenReponse(int repId)
    {
        _pagesViewed.Add(questions[repId]);
        (_textQuestion.Text, _textReponse.Text) = (questions[repId], reponses[repId]);
        string action = actions[repId];
        _siCela.Active = _contactUsBtn.Active = action is "fb" or "email";
        _fbLiaisonBtn.Active = action is "fb" or "fbonly";
        _fbPageBtn.Active = action == "fbpage";
        _shopBtn.Active = action == "banque" && UI_Shop.Instance != null;
        _panelReponse.Show();
        (_asked, Selection.Current) = (_supportPopupGrid.Children[repId], _closeAnswerBtn);     // keys mustn't reach the questions behind
    }

    public void CloseResponse() => _panelReponse.Hide();

    public void Clear()
    {
        foreach (var question in _supportPopupGrid.Children.ToArray())
            question.Destroy();
    }

    public void SendFAQTrackingData() => TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.FAQ_PAGE_OPEN,
        new() { ["pagesViewed"] = Json.List([.. _pagesViewed.Select(static question => (Json)question)]) }, trackCurrentProgress: true, trackCurrentBookAndSeason: true);

    /// <summary>Earlier, the panel would shrink while it fades.</summary>
    public override void OnExitViewport()
    {
        base.OnExitViewport();
        if (!IsShown)
            Clear();
    }

    private async Coroutine Open()
    {
        using var cover = LoadingManager.Instance.Cover();
        if (await RequestFAQOnServer() is { } faq)
            Populate(faq);
    }

    private void Populate(Json faq)
    {
        questions = [.. faq.Items.Select(static item => item["q"].Text ?? "")];
        reponses = [.. faq.Items.Select(static item => item["r"].Text ?? "")];
        actions = [.. faq.Items.Select(static item => item["act"].Text ?? "none")];
        Clear();
        var buttons = questions.Select(SupportViewReponse.Template).ToList();
        _supportPopupGrid.Children.AddRange(buttons.Count > 0 ? buttons : [Theme.Empty("SUPPORT_EMPTY", Theme.Button("Ask", ContactUs.ShowContact).Localized("CONTACT_US"))]);
        for (int i = 0; i < buttons.Count; i++)
        {
            var links = buttons[i].Get<Button>()!.Links;
            links.Up = buttons.ElementAtOrDefault(i - 1) ?? _closeBtn;
            links.Down = buttons.ElementAtOrDefault(i + 1);
        }
        _closeBtn.Get<Button>()!.Links.Down = Selection.Current = buttons.FirstOrDefault(_closeBtn);
        base.Show();
    }
}
