using Corvelle.Engine;

namespace Corvelle;

/// <summary>The list of frequently asked questions. A question opens its answer, with a button for further help.</summary>
internal sealed partial class UI_Support : VantorUI, ISingleton<UI_Support>
{
    internal string[] questions = [];
    internal string[] reponses = [];
    internal string[] actions = [];

    /// <summary>The questions that were opened since the scene was loaded, in this order.</summary>
    internal readonly List<string> _pagesViewed = [];

    private readonly Dictionary<string, Json> _faqNodes = [];

    /// <summary>The question whose answer is open.</summary>
    private SceneObject? _asked;

    public static UI_Support? Instance => Services.Find<UI_Support>();

    public override void Show()
    {
        if (IsShown)                             // the list was open all the time, and only an answer over it has closed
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

    /// <summary>Returns the questions in the current language. They are requested from the game server once for each language.</summary>
    /// <returns>Null if the request has failed. The reader has seen a message then.</returns>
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
        _asked = _supportPopupGrid.Children[repId];
        Selection.Current = _closeAnswerBtn;     // otherwise keys would press the questions behind the answer
    }

    public void CloseResponse() => _panelReponse.Hide();

    public void Clear()
    {
        foreach (var question in _supportPopupGrid.Children.ToArray())
            question.Destroy();
    }

    public void SendFAQTrackingData() => TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.FAQ_PAGE_OPEN,
        new() { ["pagesViewed"] = Json.List([.. _pagesViewed.Select(static question => (Json)question)]) },
        trackCurrentProgress: true, trackCurrentBookAndSeason: true);

    /// <summary>Removes the questions when the panel has faded out. Before that, the panel would visibly shrink.</summary>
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
        _supportPopupGrid.Children.AddRange(buttons.Count > 0
            ? buttons
            : [Theme.Empty("SUPPORT_EMPTY", Theme.Button("Ask", ContactUs.ShowContact).Localized("CONTACT_US"))]);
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
