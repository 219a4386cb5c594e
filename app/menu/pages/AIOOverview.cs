using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Base of the pages about one item of the library, such as a season. They are built
/// while hidden, and appear only if the reader hasn't left by then.
/// </summary>
internal abstract class AIOOverview : AIOAbstractPage
{
    private Routine? _opening;
    private Routine? _building;

    private bool IsInItsFrame => Parameters.GetData<string>("navFrame") is { Length: > 0 } frame && frame == NavigationService.Instance.CurrentFrame?.Name;

    /// <summary>Opens the page from anywhere in the menus, behind a loading cover.</summary>
    /// <param name="parameters">What to show: the same parameters as for the page's own <see cref="VantorUI.Show(UIParameters)"/>.</param>
    public void Open(UIParameters parameters) => _opening = StartRoutine(nameof(Open), Cover(parameters));

    /// <summary>Like <see cref="Open"/>, but without a cover. Ends when the page is shown and those below are hidden, or when the reader has left.</summary>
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

    /// <summary>Adds the page to the navigation history at once, although it appears only after it was built.</summary>
    public override void Show()
    {
        if (IsInItsFrame)
            NavigationService.Instance.AddHistory(this, Parameters);
        _building = StartRoutine(nameof(ShowDelayed), ShowDelayed());
    }

    /// <summary>Also cancels the opening of the page if that is still running.</summary>
    public override void Hide()
    {
        _needReload |= _opening is { IsRunning: true };          // then the page may be updated only in part
        StopRoutine(nameof(Open));
        StopRoutine(nameof(ShowDelayed));
        base.Hide();
    }

    /// <summary>Rebuilds what has changed, then calls <see cref="Appear"/>.</summary>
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
            await Wait.Seconds(Theme.ArriveTime); // waits for the cover to fade in, otherwise the reader would see the page change
        await Arrive(parameters);
    }
}
