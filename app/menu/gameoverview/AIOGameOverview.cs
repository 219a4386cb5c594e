using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page of one season.</summary>
internal sealed class AIOGameOverview : AIOAbstractPage
{
    private readonly Label _title = new() { Style = Look.StoryName };
    private readonly AIOBookSelector _selector;
    private readonly SceneObject _content;

    private AIOGameOverview()
    {
        var selector = AIOBookSelector.Template();
        _selector = selector.Get<AIOBookSelector>()!;
        _content = Look.Column("Header", Look.Between, Look.Words(_title, "Title"), selector).Filling(Look.Margin, Look.Margin, 160);
    }

    public static AIOGameOverview? Instance => Services.Find<AIOGameOverview>();

    public static SceneObject Template()
    {
        var page = new AIOGameOverview();
        return Build(page, nameof(AIOGameOverview), page._content);
    }

    /// <param name="parameters">"season"; "navFrame": it appears only if that frame is still the current one when it is built; perhaps "page": "vly" or "chapters".</param>
    public override void Show(UIParameters? parameters)
    {
        _uiParameters = parameters;
        StartRoutine(nameof(ShowDelayed), ShowDelayed());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Services.Remove(this);
    }

    private IEnumerator<Wait> ShowDelayed()
    {
        if (Parameters.GetData<Season>("season") is not { } season)
            yield break;
        _title.Text = season.Game.DisplayName;
        _selector.SetBook(season);
        yield return Wait.Frame;
        if (Parameters.GetData<string>("navFrame") == NavigationService.Instance.CurrentFrame?.Name)
            Show();
    }
}
