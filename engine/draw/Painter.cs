/*
 * Turns the trees of the scenes into a flat display list and paints the areas where it differs
 * from the last one. Paint, Hit and PaintScreen first call Update if IsTouched is set; it settles
 * the layout, collects the entries, compares the lists to get the damage and raises the epoch.
 * Collecting gathers stage graphics in _onStage and canvases in _sheets, which ShowStage and
 * TakeSheets sort, move into the list and empty. PaintPart and PaintStage use the same two work
 * lists but fill a display list of their own, so both must be empty again after each collection.
 */
using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Paints the loaded scenes. Only areas that have changed are painted again.</summary>
internal sealed class Painter
{
    /// <summary>
    /// Counted in display lists, not in frames or seconds: while nothing changes, the epoch stands
    /// still and nothing is freed.
    /// </summary>
    private const int EpochsToKeepUnseen = 600;

    private readonly DisplayList _list = new();
    private readonly Damage _damage = new();
    private readonly Plates _plates;
    private readonly List<Baked> _baked = [];
    private readonly List<Sheet> _sheets = [];
    /// <summary>
    /// Emptied entry lists of earlier sheets, which AddSheet hands out again.
    /// </summary>
    private readonly List<List<DisplayList.Entry>> _spare = [];
    private readonly List<OnStage> _onStage = [];
    /// <summary>
    /// Starts at 1, so that a ChangedAt of 0, its default, is older than any list.
    /// </summary>
    private long _epoch = 1;
    private bool _isNewPicture = true;
    private bool _isPainted;                     // false while _damage has areas of an updated list that Paint hasn't painted yet
    private int _turn;

    public Painter() => _plates = new(_list);

    /// <summary>The number of display lists created so far. Objects store it to mark when they last changed.</summary>
    public static long Epoch => Host.Current.Painter._epoch;

    /// <summary>True while a separate picture is painted, such as a snapshot. Caches for the window must not change then.</summary>
    public bool PaintsApart { get; private set; }

    /// <summary>The background colour.</summary>
    public Color Ground { get; set; } = Color.Black;

    /// <summary>True if something visible has changed since the last display list.</summary>
    public bool IsTouched { get; set; } = true;

    public void Track(Baked baked) => _baked.Add(baked);

    public void Forget(Baked baked) => _baked.Remove(baked);

    /// <summary>Makes the next <see cref="Paint"/> paint everything, because the target is a new picture.</summary>
    public void Reset()
    {
        // IsTouched is set as well, because the entries hold pixel positions that depend on the
        // screen size.
        _isNewPicture = true;
        IsTouched = true;
    }

    /// <summary>Paints the areas that have changed, and returns them.</summary>
    public IReadOnlyList<SKRectI> Paint(SKCanvas canvas, int width, int height)
    {
        Services.Get<ScaledPictures>().Tidy();
        // There are three cases. After a change, Update works out the damage. Without one, damage
        // that was painted last time is dropped. But if Hit or PaintScreen has updated the list
        // since the last Paint, its damage is still unpainted and must be kept.
        if (IsTouched)
            Update();
        else if (_isPainted)
            _damage.Clear();
        _isPainted = true;
        var whole = new SKRectI(0, 0, width, height);
        if (_isNewPicture)
            _damage.Add(whole);
        _isNewPicture = false;
        // Former bounds may reach beyond a picture that has become smaller.
        _damage.Limit(whole);
        _plates.Update(_damage, whole.Size, Ground);
        foreach (var area in _damage.Areas)
            _list.Paint(canvas, area, Ground, _plates);
        // This is the live list, not a copy: the caller must be done with it before the next
        // Update or Paint changes it.
        return _damage.Areas;
    }

    /// <summary>Returns the next number for <see cref="Canvas.Turn"/>.</summary>
    public int NextTurn() => ++_turn;

    /// <summary>The topmost graphic that catches the pointer at this position, or null; in pixels from the lower left corner.</summary>
    public Graphic? Hit(Vector2 position)
    {
        // Brings the list up to date, so that the hit fits the present positions. The damage found
        // here waits for the next Paint.
        if (IsTouched)
            Update();
        // The list counts y from the top: with a height of 1080, a y of 1000 becomes 80.
        return _list.Hit(new(position.X, Host.Current.ScreenSize.Y - position.Y));
    }

    /// <summary>
    /// Paints the whole list, not just the damage, and leaves the damage for the next Paint.
    /// </summary>
    public Texture PaintScreen()
    {
        if (IsTouched)
            Update();
        var size = Host.Current.ScreenSize;
        return PaintApart("screen", _list, (int)size.X, (int)size.Y, Ground);
    }

    /// <summary>
    /// Paints one object with its children on a transparent ground. Alpha, masks and hit testers
    /// above the object have no effect, since the walk starts with a fresh state.
    /// </summary>
    public Texture PaintPart(SceneObject item, float scale)
    {
        Layout.Settle();
        var list = new DisplayList();
        var size = item.Rect.PlainSize;
        // Rounded up so that no edge is lost: 10.25 units at scale 2 need 21 pixels. An empty box
        // still gives one pixel.
        int width = Math.Max(1, (int)MathF.Ceiling(size.X * scale)), height = Math.Max(1, (int)MathF.Ceiling(size.Y * scale));
        // Undoes the object's own placement, so that its upper left corner lands at the picture's
        // origin wherever it stands in the scene.
        _ = Matrix3x2.Invert(item.Rect.BoxToParent(size), out var parentToBox);
        AddSheet(0, item, new State(parentToBox * Matrix3x2.CreateScale(scale), 1, new Clip(new SKRect(0, 0, width, height)), true, false));
        TakeSheets(list.Entries);
        return PaintApart(item.Name, list, width, height, Color.Clear);
    }

    /// <summary>
    /// Leaves out roots with a canvas, so only the stage is seen.
    /// </summary>
    public Texture PaintStage(Camera camera, int width, int height)
    {
        var list = new DisplayList();
        foreach (var root in Scenes.Roots())
        {
            if (root.Get<Canvas>() == null)
                CollectStage(root, Matrix3x2.Identity, 0, 1);
        }
        ShowStage(camera, Vector2.Zero, new(width, height), list.Entries);
        return PaintApart("stage", list, width, height, Ground);
    }

    private Texture PaintApart(string name, DisplayList list, int width, int height, Color ground)
    {
        PaintsApart = true;
        try
        {
            return Texture.Paint(name, width, height, canvas => list.Paint(canvas, new SKRectI(0, 0, width, height), ground));
        }
        finally
        {
            // Reset even if painting throws, or the caches for the window would stay locked.
            PaintsApart = false;
        }
    }

    private void Update()
    {
        Layout.Settle();
        // Unpainted areas are kept, so that two updates before one Paint add up their damage.
        if (_isPainted)
            _damage.Clear();
        _isPainted = false;
        // Cleared after the layout, whose changes the new list will contain, but before
        // collecting, so that a change reported meanwhile leads to another list.
        IsTouched = false;
        _list.Begin();
        Collect();
        _list.Compare(_damage);
        FreeUnseen();
        // Raised last, because Compare marks changed graphics with the epoch of the list being
        // made.
        _epoch++;
    }

    private void Collect()
    {
        var screen = Host.Current.ScreenSize;
        var window = new SKRect(0, 0, screen.X, screen.Y);
        // Canvas positions count y upwards from the lower left corner, pixels downwards: at a
        // height of 1080, y = 100 becomes 980.
        var toPixels = new Matrix3x2(1, 0, 0, -1, 0, screen.Y);
        foreach (var root in Scenes.Roots())
        {
            if (root.Get<Canvas>() is { } canvas)
                AddSheet(canvas.Order, root, new State(toPixels, 1, new Clip(window), true, false));
            else
                CollectStage(root, Matrix3x2.Identity, 0, 1);
        }
        // The stage goes into the list before the sheets, so it lies behind all canvases.
        if (_onStage.Count > 0 && Camera.Main is { } camera)
        {
            var (corner, size) = Camera.View();
            ShowStage(camera, corner, size, _list.Entries);
        }
        // Needed when there is no main camera: ShowStage hasn't run then, and the items would turn
        // up again in the next list.
        _onStage.Clear();
        TakeSheets(_list.Entries);
    }

    /// <summary>Collects the graphics of all sheets (canvases that are sorted by their order) and adds them to a list, lowest first.</summary>
    private void TakeSheets(List<DisplayList.Entry> into)
    {
        // This loop may add further sheets, for nested canvases that override their order.
        for (int i = 0; i < _sheets.Count; i++)
            Walk(_sheets[i].Root, _sheets[i].State, _sheets[i].Entries, isSheet: true);
        // With equal order, the later turn lies on top. The number is unique and settles ties,
        // because Sort doesn't keep the order of equal items.
        _sheets.Sort(static (a, b) => (a.Order, a.State.Turn, a.Number).CompareTo((b.Order, b.State.Turn, b.Number)));
        foreach (var sheet in _sheets)
        {
            into.AddRange(sheet.Entries);
            sheet.Entries.Clear();
            _spare.Add(sheet.Entries);
        }
        _sheets.Clear();
    }

    private void AddSheet(int order, SceneObject root, in State state)
    {
        List<DisplayList.Entry> entries = [];
        if (_spare.Count > 0)
        {
            entries = _spare[^1];
            _spare.RemoveAt(_spare.Count - 1);
        }
        _sheets.Add(new(order, _sheets.Count, root, state, entries));
    }

    /// <summary>
    /// isSheet is true only for the root of a sheet. Without it, a canvas that overrides its order
    /// would add itself as a new sheet without end.
    /// </summary>
    private void Walk(SceneObject at, in State above, List<DisplayList.Entry> into, bool isSheet = false)
    {
        if (!at.ActiveInTree || at.IsDestroyed)
            return;
        var state = above;
        Baked? baked = null;
        foreach (var component in at.Components)
        {
            switch (component)
            {
                case Canvas canvas:
                    if (!canvas.Enabled)
                        return;
                    if (canvas.OverridesOrder && !isSheet)
                    {
                        // A canvas that overrides its order isn't clipped by the masks above it.
                        var screen = Host.Current.ScreenSize;
                        // A nested canvas never counts as earlier than the one around it: with
                        // turns 7 outside and 3 inside it gets 7, and its higher number puts it on
                        // top.
                        int turn = Math.Max(above.Turn, canvas.Turn);
                        // Passes on the state from above, not the one changed so far, because the
                        // sheet's own walk goes through these components again and would apply a
                        // group's alpha twice.
                        AddSheet(canvas.Order, at, above with { Clip = new Clip(new SKRect(0, 0, screen.X, screen.Y)), Turn = turn });
                        return;
                    }
                    break;
                case HitTester tester:
                    // The nearest tester decides: a disabled one switches hits off below it, even
                    // under an enabled one.
                    state = state with { IsTested = tester.Enabled };
                    break;
                case CanvasGroup { Enabled: true } group:
                    // Alphas multiply, so two nested groups of 0.5 give 0.25. Once a group lets
                    // the pointer through, no group below can catch it again.
                    state = state with { Alpha = state.Alpha * group.Alpha, CatchesPointer = state.CatchesPointer && group.CatchesPointer };
                    break;
                case Baked { Enabled: true } found:
                    baked = found;
                    break;
            }
        }
        if (baked != null)
            AddBaked(baked, state, into);
        else
            WalkInside(at, state, into);
    }

    /// <summary>The object's own graphics, then its children, cut by its mask.</summary>
    private void WalkInside(SceneObject at, State state, List<DisplayList.Entry> into)
    {
        foreach (var component in at.Components)
        {
            // Particles are the only stage graphics drawn on canvases. A Baked is left out because
            // AddBaked lists it itself.
            if (component is Graphic { Enabled: true } and not Baked and (not StageGraphic or Particles))
                Add((Graphic)component, state, into);
        }
        if (at.Children.Count == 0)
            return;
        // The mask cuts only the children; the object's own graphics were added above with the
        // uncut clip.
        if (at.Get<Mask>() is { Enabled: true } mask)
        {
            state = state with { Clip = Cut(mask, state) };
            if (state.Clip.Pixels.IsEmpty)
                return;
        }
        var inside = state with { ToPixels = at.Rect.ToParent * state.ToPixels };
        foreach (var child in at.Children)
            Walk(child, inside, into);
    }

    private static void Add(Graphic graphic, in State state, List<DisplayList.Entry> into)
    {
        Vector2 size;
        Matrix3x2 toPixels;
        SKRect outline;
        try
        {
            (size, var toParent) = graphic.Box();
            toPixels = toParent * state.ToPixels;
            outline = Outline(toPixels, size, graphic.Bleed);
        }
        catch (Exception exception)
        {
            // Disables just this graphic, and the rest of the list is still built.
            graphic.Fail(exception);
            return;
        }
        outline.Inflate(2, 2);                   // pictures are moved to whole pixels
        // Rounds outwards, so that pixels covered in part count: 10.2 to 20.6 becomes 10 to 21. An
        // entry with empty bounds is still listed but not painted.
        var bounds = SKRectI.Ceiling(SKRect.Intersect(outline, state.Clip.Pixels), true);
        into.Add(new(graphic, toPixels, size, state.Alpha, state.Clip, bounds, graphic.LookVersion, state.IsTested && state.CatchesPointer,
            IsCut: !state.Clip.Pixels.Contains(outline)));
    }

    private void AddBaked(Baked baked, in State state, List<DisplayList.Entry> into)
    {
        var (size, toParent) = baked.Box();
        var toPixels = toParent * state.ToPixels;
        float scale = new Vector2(toPixels.M11, toPixels.M12).Length();
        if (SKRect.Intersect(Outline(toPixels, size, baked.Bleed), state.Clip.Pixels).IsEmpty || scale == 0)
            return;
        // Null means that the contents needn't be collected, and the picture is listed as it is.
        if (baked.BeginPicture(size, scale) is { } inside)
        {
            // Transforms positions relative to the parent's pivot into the picture.
            _ = Matrix3x2.Invert(baked.Rect.BoxToParent(size), out var parentToBox);
            // Starts with alpha 1 and the clip of the whole picture, because the outer alpha and
            // masks are applied when the finished picture is drawn; used here too, the alpha would
            // count twice.
            WalkInside(baked.Owner, new State(parentToBox * baked.BoxToPicture, 1, new Clip(baked.Whole), true, state.IsTested), inside);
            if (baked.PaintPicture())
                baked.Version++;
        }
        Add(baked, state, into);
    }

    private static Clip Cut(Mask mask, in State state)
    {
        var size = mask.Rect.PlainSize;
        var toPixels = mask.Rect.BoxToParent(size) * state.ToPixels;
        var pixels = Outline(toPixels, size, 0);
        // The corner is in units and the clip in pixels: a corner of 8 at scale 1.5 gives 12.
        float radius = mask.Corner * new Vector2(toPixels.M11, toPixels.M12).Length();
        return state.Clip.And(pixels, radius);
    }

    private void CollectStage(SceneObject at, in Matrix3x2 above, float depth, float alpha)
    {
        if (!at.ActiveInTree || at.IsDestroyed)
            return;
        depth += at.Rect.Z;
        foreach (var component in at.Components)
        {
            switch (component)
            {
                case CanvasGroup { Enabled: true } group:
                    alpha *= group.Alpha;
                    break;
                case StageGraphic { Enabled: true } graphic:
                    // Larger depth sorts first and so lies behind: 3 gives a nearness of -3,
                    // before the -1 of depth 1. The running number keeps the tree's order for
                    // ties. A layer missing from Stage.Layers gets -1 and lies behind the others.
                    _onStage.Add(new(graphic, above, alpha, (Array.IndexOf(Stage.Layers, graphic.Layer), graphic.Order, -depth, _onStage.Count)));
                    break;
            }
        }
        if (at.Children.Count == 0)
            return;
        var toWorld = at.Rect.ToParent * above;
        foreach (var child in at.Children)
            CollectStage(child, toWorld, depth, alpha);
    }

    private void ShowStage(Camera camera, Vector2 corner, Vector2 size, List<DisplayList.Entry> into)
    {
        var clip = new Clip(SKRect.Create(corner.X, corner.Y, size.X, size.Y));
        var toPixels = camera.ToPixels(corner, size);
        _onStage.Sort(static (a, b) => a.Place.CompareTo(b.Place));
        // Both pointer flags are false, so Hit passes over everything on the stage.
        foreach (var item in _onStage)
            Add(item.Graphic, new State(item.ToWorld * toPixels, item.Alpha, clip, false, false), into);
        _onStage.Clear();
    }

    private void FreeUnseen()
    {
        foreach (var baked in _baked)
        {
            // In epoch 1000, a picture drawn in 399 is freed and one drawn in 400 is kept.
            if (_epoch - baked.DrawnAt > EpochsToKeepUnseen)
                baked.Free();
        }
    }

    /// <summary>The pixels that a box covers.</summary>
    private static SKRect Outline(in Matrix3x2 toPixels, Vector2 size, float bleed)
    {
        var a = Vector2.Transform(new(-bleed, -bleed), toPixels);
        var b = Vector2.Transform(new(size.X + bleed, size.Y + bleed), toPixels);
        var (low, high) = (Vector2.Min(a, b), Vector2.Max(a, b));
        // When turned, two opposite corners aren't enough: those of a square turned by 45 degrees
        // lie on one vertical line and would give a width of 0.
        if (toPixels is not { M12: 0, M21: 0 })
        {
            var c = Vector2.Transform(new(size.X + bleed, -bleed), toPixels);
            var d = Vector2.Transform(new(-bleed, size.Y + bleed), toPixels);
            (low, high) = (Vector2.Min(low, Vector2.Min(c, d)), Vector2.Max(high, Vector2.Max(c, d)));
        }
        return new(low.X, low.Y, high.X, high.Y);
    }

    /// <param name="ToPixels">Transforms positions relative to the parent's pivot into pixels, y downwards.</param>
    /// <param name="IsTested">A hit tester is on.</param>
    /// <param name="Turn">The <see cref="Canvas.Turn"/> of the canvas around it that overrides its order.</param>
    private readonly record struct State(Matrix3x2 ToPixels, float Alpha, Clip Clip, bool CatchesPointer, bool IsTested, int Turn = 0);

    private readonly record struct Sheet(int Order, int Number, SceneObject Root, State State, List<DisplayList.Entry> Entries);

    /// <param name="Place">The sort key for drawing: layer, order, nearness and position in the tree.</param>
    private readonly record struct OnStage(
        StageGraphic Graphic, Matrix3x2 ToWorld, float Alpha, (int Layer, int Order, float Nearness, int Number) Place);
}
