using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Pages side by side, of which one is in view. They are turned by dragging, by arrows or by code. Points below show which one is in view.</summary>
internal sealed class AIOSlideShow : VantorUI
{
    private const float SecondsToGlide = 0.3f;

    internal List<VantorUI> _listItems = [];

    /// <summary>The object to which the pages are added.</summary>
    internal SceneObject? _content;

    /// <summary>State of the pages that aren't in view. It has to be SHOWN if the pages can be dragged.</summary>
    internal DisplayStateAttribute _displayStateOnNotFocused;

    internal ScrollView? _scrollRect;
    internal PageSnapper? _horizontalScrollSnap;
    internal Arrows _arrows;

    /// <summary>Makes the mark ("point") of a page. The active item is placed on the point of the page in view.</summary>
    internal Template? _pointSelectorTemplate;
    internal SceneObject? _pointSelectorActiveItem;
    internal SceneObject? _pointSelectorParentContent;

    private readonly List<SceneObject> _pointSelectorList = [];
    private MotionPlayer? _pointSelectorAnimation;
    private bool _optimizationOn;
    private SceneObject? _reached;

    /// <summary>Raised when the last remaining page has been removed.</summary>
    public event Action? Emptied;

    public SceneObject Content => _content ?? Owner;

    public bool IsEmpty => _listItems.Count == 0;

    /// <summary>The page in view.</summary>
    public int Index { get; private set; }

    protected override bool IsPart => true;

    private int Last => _listItems.Count - 1;

    /// <summary>A slide show whose pages can be dragged, with arrows and points on top of them.</summary>
    /// <param name="hasArrows">Otherwise the pages are turned only by dragging and by code.</param>
    public static SceneObject Template(string name, bool hasArrows = true)
    {
        var pages = new SceneObject("Pages");
        var view = new ScrollView { Content = pages, Horizontal = true, Vertical = false };
        var snapper = new PageSnapper { View = view };
        var window = new SceneObject("View")
        {
            Components = { new Mask { Corner = Theme.CardCorner }, new HitArea(), view, snapper },
            Children = { pages },
        }.Filling();
        var points = Theme.Row("Points", Theme.CardGap).Arranged(alignment: new(0.5f));
        var mark = Theme.LineUnder(Theme.Palette);
        mark.Active = false;
        mark.Rect.SizeDelta = new(30, 6);
        var below = new SceneObject("Below") { Children = { points.Filling(), mark } };
        below.Rect.AnchorMin = default;
        below.Rect.AnchorMax = new(1, 0);
        below.Rect.SizeDelta = new(0, 6);
        below.Rect.AnchoredPosition = new(0, Theme.GroupGap);
        var (previous, next) = (Arrow("Previous", 0), Arrow("Next", 1));
        var show = new AIOSlideShow
        {
            _content = pages,
            _scrollRect = view,
            _horizontalScrollSnap = snapper,
            _arrows = hasArrows ? new(previous.Get<AiOClickableObject>(), next.Get<AiOClickableObject>()) : default,
            _pointSelectorTemplate = new Template(
                static () => new SceneObject { Components = { Theme.Background(3, Theme.Ink.WithAlpha(0.4f)) } }.Sized(20, 6)),
            _pointSelectorActiveItem = mark,
            _pointSelectorParentContent = points,
        };
        return new SceneObject(name) { Components = { show }, Children = { window, below, previous, next } };
    }

    /// <summary>Adds a page. Call <see cref="UpdateUI"/> afterwards.</summary>
    /// <param name="index">The page is added at the end if there is no such place.</param>
    public void AddItem(VantorUI? item, int index)
    {
        if (item == null || _listItems.Contains(item))
            return;
        _listItems.Insert(index < 0 || index > _listItems.Count ? _listItems.Count : index, item);
    }

    public void RemoveItem(VantorUI? item, bool destroyItem)
    {
        int place = FindIndex(item);
        if (place < 0)
            return;
        _listItems.RemoveAt(place);
        if (destroyItem)
        {
            item!.Owner.Active = false;
            item.Owner.Destroy();
        }
        if (Index < place)
        {
            UpdateArrows();
            UpdatePoints();
        }
        else
        {
            Index = Within(Index - 1);
            UpdateUI();
        }
        // Closes the gap that the page has left.
        _horizontalScrollSnap?.StartPage = Index;
        _horizontalScrollSnap?.Arrange();
        if (IsEmpty)
            Emptied?.Invoke();
    }

    public void SetItems(List<VantorUI> items)
    {
        _listItems = items;
        if (Index >= items.Count)
            Index = 0;
        UpdateUI();
    }

    public void GoToIndex(int index)
    {
        if (index >= 0 && index <= Last)
            Turn(index);
    }

    public void GoToIndex(VantorUI? item) => GoToIndex(FindIndex(item));

    public void GoPrevious()
    {
        if (Index > 0)
            Turn(Within(Index - 1));
    }

    public void GoNext()
    {
        if (Index < Last)
            Turn(Within(Index + 1));
    }

    public void ResetIndex()
    {
        if (Index != 0)
            Turn(0);
    }

    public void SetMaxItemsCountChosenRandomly(int count)
    {
        for (int extra = _listItems.Count - count; extra > 0; extra--)
            RemoveItem(_listItems[Random.Shared.Next(_listItems.Count)], destroyItem: true);
    }

    public void UpdateUI()
    {
        for (int i = 0; i < _listItems.Count; i++)
        {
            var item = _listItems[i];
            if (!Alive(item))
                continue;
            if (_displayStateOnNotFocused == DisplayStateAttribute.SHOWN)
                item.Show();
            else if (item.IsShown)
                item.Hide();
            if (i == Index && !item.IsShown)
                item.Show();
        }
        StartRoutine(nameof(RefreshSnap), RefreshSnap());
        UpdateArrows();
        UpdatePoints();
    }

    /// <returns>-1 for a page that isn't in the show.</returns>
    public int FindIndex(VantorUI? item) => item == null ? -1 : _listItems.IndexOf(item);

    protected override void OnCreate()
    {
        base.OnCreate();
        _pointSelectorAnimation = _pointSelectorActiveItem?.Get<MotionPlayer>();
        _horizontalScrollSnap?.PageChanged += OnPageChanged;
        WhenDestroyed(() => _horizontalScrollSnap?.PageChanged -= OnPageChanged);
        _arrows.previousArrow?.OnClickAction += GoPrevious;
        WhenDestroyed(() => _arrows.previousArrow?.OnClickAction -= GoPrevious);
        _arrows.nextArrow?.OnClickAction += GoNext;
        WhenDestroyed(() => _arrows.nextArrow?.OnClickAction -= GoNext);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        UpdateUI();
    }

    protected override void OnFrame()
    {
        FollowKeys();
        if (_scrollRect == null)
            return;
        bool isStill = _scrollRect.Velocity.X == 0;
        if (isStill == _optimizationOn)
            return;
        _optimizationOn = isStill;
        TellView(onlyCurrent: isStill);
    }

    protected override void OnAccessibilityChangeEventHandler()
    {
        base.OnAccessibilityChangeEventHandler();
        if (Index < _pointSelectorList.Count)
            MoveMark();
    }

    /// <param name="side">0 is the left one.</param>
    private static SceneObject Arrow(string name, float side)
    {
        var sign = Theme.Image(IconName.Right, 36).Filling();
        sign.Rect.Rotation = 180 * (1 - side);
        var ground = new SceneObject("Ground")
        {
            Components = { Theme.Background(36, Theme.Saltlight.Background.WithAlpha(0.6f)) },
            Children = { sign },
        }.Filling();
        var arrow = AiOClickableObject.Build(name, new AiOClickableObject(), 36, ground);
        arrow.Rect.Anchor = new(side, 0.5f);
        arrow.Rect.SizeDelta = new(72);
        arrow.Rect.AnchoredPosition = new((1 - 2 * side) * Theme.SectionGap, 0);
        arrow.Active = false;                    // until it is known whether there is a page on that side
        return arrow;
    }

    private static void Switch(VantorUI? arrow, bool on)
    {
        if (on)
            arrow?.Show();
        else
            arrow?.Hide();
    }

    /// <summary>Turns to the page that contains the control selected by keyboard.</summary>
    private void FollowKeys()
    {
        var reached = Selection.IsByKeys ? Selection.Current : null;
        if (reached == _reached)
            return;
        _reached = reached;
        if (reached?.GetAbove<AIOSlideShow>() == this && _listItems.FindIndex(page => IsOn(page, reached)) is >= 0 and var at && at != Index)
            Turn(at);
    }

    private static bool IsOn(VantorUI page, SceneObject? item)
    {
        while (item != null && item != page.Owner)
            item = item.Parent;
        return item != null;
    }

    private int Within(int index) => Math.Clamp(index, 0, Math.Max(0, Last));

    private void Turn(int index)
    {
        Index = index;
        UpdateUI();
        _horizontalScrollSnap?.Arrange();
        _horizontalScrollSnap?.GoTo(index);
    }

    private void OnPageChanged(int page)
    {
        Index = page;
        UpdateArrows();
        UpdatePoints();
        TellView(onlyCurrent: true);
    }

    private void TellView(bool onlyCurrent)
    {
        for (int i = 0; i < _listItems.Count; i++)
        {
            if (!onlyCurrent || i == Index)
                _listItems[i].OnEnterViewport();
            else
                _listItems[i].OnExitViewport();
        }
    }

    private void UpdateArrows()
    {
        Switch(_arrows.previousArrow, Index > 0);
        Switch(_arrows.nextArrow, Index < Last);
    }

    private void UpdatePoints()
    {
        _pointSelectorParentContent?.Parent?.Active = _listItems.Count > 1;      // a single page needs no points
        if (_pointSelectorTemplate != null)
            StartRoutine(nameof(UpdateSelectorPoints), UpdateSelectorPoints(_pointSelectorTemplate));
    }

    /// <summary>Position of the mark on the point of the page in view. Relative to the parent, because the slide show may be moving on the screen.</summary>
    private Vector2 PlaceOn(SceneObject mark)
    {
        var parent = mark.Parent!.Rect;
        return parent.FromWorld(_pointSelectorList[Index].Rect.WorldCenter) - parent.Pivot * parent.Size;
    }

    private void MoveMark() => StartRoutine(nameof(AnimatePointSelectorToActivePage), AnimatePointSelectorToActivePage());

    /// <summary>Arranges the pages at the end of the frame. While the pages are moving nothing is done, because they are arranged already.</summary>
    private async Coroutine RefreshSnap()
    {
        await Wait.EndOfFrame;
        if (_horizontalScrollSnap is not { } snap || snap.View.Velocity.X != 0)
            return;
        snap.Arrange();
        snap.ForceRefreshComponent(0);
    }

    private async Coroutine UpdateSelectorPoints(Template template)
    {
        if (_pointSelectorList.Count == _listItems.Count)
        {
            if (Index <= Last)
                MoveMark();
            return;
        }
        foreach (var point in _pointSelectorList)
            point.Destroy();
        _pointSelectorList.Clear();
        foreach (var item in _listItems)
        {
            var point = template.Make();
            point.Name = $"selector_{item.Owner.Name}";
            point.Active = true;
            _pointSelectorParentContent?.Children.Add(point);
            _pointSelectorList.Add(point);
        }
        await Wait.EndOfFrame;
        if (_pointSelectorActiveItem == null || Index >= _pointSelectorList.Count)
            return;
        _pointSelectorActiveItem.Active = true;
        _pointSelectorActiveItem.Rect.LocalPosition = PlaceOn(_pointSelectorActiveItem);
    }

    private async Coroutine AnimatePointSelectorToActivePage()
    {
        await Wait.EndOfFrame;
        if (_pointSelectorActiveItem is not { } mark || Index >= _pointSelectorList.Count)
            return;
        var (start, target) = (mark.Rect.LocalPosition, PlaceOn(mark));
        mark.Active = true;
        _pointSelectorAnimation?.Stop();
        _pointSelectorAnimation?.Play();
        if (start == target)
            return;
        await Tween.Value(0, 1, SecondsToGlide,
            time => mark.Rect.LocalPosition = Vector2.Lerp(start, target, Math.Clamp(CubicBezierCurve.EaseInOut.GetPoint(time).Y, 0, 1)),
            Ease.Linear);
        mark.Rect.LocalPosition = target;
    }

    internal readonly record struct Arrows(AiOClickableObject? previousArrow, AiOClickableObject? nextArrow);
}
