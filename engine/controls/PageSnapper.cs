using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Turns the active children of a scroll view's content into pages, side by side, each as large as the view. It always comes to rest on one.</summary>
public sealed class PageSnapper : Component
{
    private const float Flick = 400;             // canvas units per second; faster drags turn the page, however short they are

    private Vector2 _pageSize;
    private int _told;
    private int _dragStart;
    private bool _wasDragged;

    public required ScrollView View { get; init; }

    /// <summary>The index of the page that is shown or being scrolled to.</summary>
    public int Page { get; private set; }

    public int PageCount => Pages.Count();

    public SceneObject? PageObject => Pages.ElementAtOrDefault(Page);

    /// <summary>The page to show after the next <see cref="Arrange"/>, once.</summary>
    public int? StartPage { get; set; }

    /// <summary>Called when scrolling has ended at another page, by drag or by code.</summary>
    public Action<int>? PageChanged { get; set; }

    private IEnumerable<SceneObject> Pages => View.Content.Children.Where(static child => child.Active);

    /// <summary>Collects and arranges the pages. Called automatically on activation and when the size of the view changes.</summary>
    public void Arrange()
    {
        _pageSize = View.Content.Parent!.Rect.Size;
        var content = View.Content.Rect;
        content.Pivot = Vector2.UnitY;
        content.Anchor = Vector2.UnitY;
        int count = 0;
        foreach (var page in Pages)
        {
            page.Rect.Anchor = Vector2.UnitY;
            page.Rect.SizeDelta = _pageSize;
            page.Rect.AnchoredPosition = new Vector2(count++ * _pageSize.X, -_pageSize.Y) + page.Rect.Pivot * _pageSize;
        }
        content.SizeDelta = new(count * _pageSize.X, _pageSize.Y);
        content.AnchoredPosition = Vector2.Zero;
        GoTo(StartPage ?? Page, atOnce: true);
        StartPage = null;
    }

    /// <summary>Shows a page, the nearest there is to this number.</summary>
    public void GoTo(int page, bool atOnce = false)
    {
        Page = Math.Clamp(page, 0, Math.Max(0, PageCount - 1));
        var place = new Vector2(Page * _pageSize.X, 0);
        View.GlideTo(place);
        if (!atOnce)
            return;
        View.Stop();
        View.Scrolled = place;
        Tell();
    }

    protected override void OnActivate() => Arrange();

    protected override void OnFrame()
    {
        if (View.IsDragged && !_wasDragged)
            _dragStart = Page;
        if (!View.IsDragged && _wasDragged)
            GoTo(PageAfterDrag());
        _wasDragged = View.IsDragged;
        if (!View.IsDragged && View.Velocity == Vector2.Zero)
            Tell();
    }

    protected override void OnAfterFrame()
    {
        if (View.Content.Parent!.Rect.Size != _pageSize)
            Arrange();
    }

    private int PageAfterDrag()
    {
        float speed = View.Velocity.X;
        if (Math.Abs(speed) > Flick)
            return _dragStart + Math.Sign(speed);
        return (int)MathF.Round(View.Scrolled.X / Math.Max(1, _pageSize.X));
    }

    private void Tell()
    {
        if (_told == Page)
            return;
        _told = Page;
        PageChanged?.Invoke(Page);
    }
}
