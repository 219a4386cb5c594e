using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page of one thing of the library, such as a season. It is built while it is hidden; who goes elsewhere meanwhile stays there.</summary>
internal abstract class AIOOverview : AIOAbstractPage
{
    private Routine? _opening;
    private Routine? _building;

    private bool IsInItsFrame => Parameters.GetData<string>("navFrame") is { Length: > 0 } frame && frame == NavigationService.Instance.CurrentFrame?.Name;

    /// <summary>Leads there from wherever the reader is, under a cover.</summary>
    /// <param name="parameters">What to show, as the page's own <see cref="VantorUI.Show(UIParameters)"/> has it.</param>
    public void Open(UIParameters parameters) => _opening = StartRoutine(nameof(Open), Cover(parameters));

    /// <summary>The same without a cover. Ends when the page is there and what it covers has gone, or when the reader wants something else.</summary>
    public async Coroutine Arrive(UIParameters parameters)
    {
        var navigation = NavigationService.Instance;
        var frame = navigation.CurrentFrame;
        bool IsWanted() => navigation.CurrentFrame == frame && _uiParameters == parameters;
        parameters.Add("navFrame", frame?.Name);
        Show(parameters);
        await Wait.Until(() => !IsWanted() || _building is not { IsRunning: true });
        if (!IsWanted() || !IsShown)
            return;
        foreach (var page in new AIOAbstractPage?[] { AIOLibrary.Instance, AIOGameOverview.Instance, AIOUniverseOverview.Instance })
        {
            if (page is { IsShown: true } && page != this)
                page.Hide();
        }
    }

    /// <summary>From now on the way back leads from here, however long it takes to appear.</summary>
    public override void Show()
    {
        if (IsInItsFrame)
            NavigationService.Instance.AddHistory(this, Parameters);
        _building = StartRoutine(nameof(ShowDelayed), ShowDelayed());
    }

    /// <summary>Who leaves doesn't want to see what is on its way here.</summary>
    public override void Hide()
    {
        _needReload |= _opening is { IsRunning: true };          // its tabs may show already what was chosen
        StopRoutine(nameof(Open));
        StopRoutine(nameof(ShowDelayed));
        base.Hide();
    }

    /// <summary>Builds what has changed, and lets the page appear.</summary>
    protected abstract Coroutine ShowDelayed();

    protected void Appear()
    {
        if (IsInItsFrame)
            base.Show();
    }

    private async Coroutine Cover(UIParameters parameters)
    {
        LoadingManager.Instance.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
        using var cover = LoadingManager.Instance.Cover();
        if (IsShown)
            await Wait.Seconds(Theme.ArriveTime); // else one would see it change
        await Arrive(parameters);
    }
}
