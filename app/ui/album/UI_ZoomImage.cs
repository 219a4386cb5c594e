/*
 * Shows one sprite so large that it covers the whole window, inside a scroll view. Open stores the
 * callback and the sprite and calls Show; OnAfterFrame then sizes the picture, and a tap or key
 * ends in Leave. In the home scene, Show lets the orientation follow the device and Hide puts the
 * saved one back.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture that fills the window. The parts that don't fit can be dragged into view; a tap closes it.</summary>
internal sealed class UI_ZoomImage : VantorUI, ISingleton<UI_ZoomImage>
{
    internal readonly Picture _image = new() { CatchesPointer = false };

    private readonly ScrollView _view;
    private ScreenOrientation _bakedOrientation;
    /// <summary>
    /// Sprite and view size of the last layout; OnAfterFrame does its work again only when one of
    /// them differs.
    /// </summary>
    private (Sprite? Sprite, Vector2 View) _placed;
    private Action? _tapped;

    private UI_ZoomImage() => _view = new() { Content = new("Picture") { Components = { _image } }, Horizontal = true };

    public static UI_ZoomImage? Instance => Services.Find<UI_ZoomImage>();

    /// <summary>The safe area whose orientation is unlocked while a picture is shown; null outside of the home scene.</summary>
    private static SafeArea? AreaToFree => SceneService.GetCurrentSceneType() == SceneType.HOME ? SafeArea.MainSafeArea : null;

    public static SceneObject Template()
    {
        var zoom = new UI_ZoomImage { _deactivateObjectByDefaultOnHide = false, _registerBackButtonOnShowHide = true, _useCurrentNavigationFrame = true };
        var view = new SceneObject("View")
        {
            Components = { new Mask(), new HitArea(), zoom._view, new Tappable(zoom.Leave), new PressedBy(Key.Enter, Key.Space) },
            Children = { zoom._view.Content },
        }.Filling();
        return Cover.BuildScreen(zoom, ZOrder.Zoom, Theme.Palette.Background, view);
    }

    public void SetSprite(Sprite? sprite) => _image.Sprite = sprite;

    /// <param name="tapped">Called after the tap that closes the picture.</param>
    public void Open(Sprite? sprite, Action? tapped = null)
    {
        _tapped = tapped;
        SetSprite(sprite);
        Show();
    }

    public override void Show()
    {
        // The right side is evaluated first, so the old orientation is saved before it is
        // replaced. A repeated Show must not save Automatic over it.
        if (!IsShown && AreaToFree is { } area)
            (_bakedOrientation, area.SimulatedOrientation) = (area.SimulatedOrientation, ScreenOrientation.Automatic);
        base.Show();
    }

    public override void Hide()
    {
        // Read before base.Hide; if the page isn't shown, there is no orientation of its own to
        // undo.
        if (IsShown && AreaToFree is { } area)
            area.SimulatedOrientation = _bakedOrientation;
        base.Hide();
    }

    protected override void OnAfterFrame()
    {
        var now = (_image.Sprite, View: Rect.Size);
        if (now == _placed || now.Sprite is not { } sprite)
            return;
        _placed = now;
        // The larger ratio fills both directions. A view of 1000 by 2000 and a sprite of 1600 by
        // 1000 give 0.625 and 2, so the picture becomes 3200 by 2000 and is dragged sideways.
        var size = sprite.Size * Math.Max(now.View.X / sprite.Size.X, now.View.Y / sprite.Size.Y);
        _image.Owner.At(0, 0, size.X, size.Y);
        _view.NormalizedPosition = new(0.5f);
    }

    private void Leave()
    {
        // Closed first, so that the callback already finds the picture hidden.
        Hide();
        _tapped?.Invoke();
    }
}
