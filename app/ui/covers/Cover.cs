using Corvelle.Engine;

namespace Corvelle;

/// <summary>Builds full-screen covers, which fade in and out and block the pointer while they are visible.</summary>
internal static class Cover
{
    /// <param name="isOpen">True if the cover is visible from the first frame on.</param>
    public static SceneObject Build(VantorUI screen, int order, Color ground, bool isOpen, params SceneObject[] content)
    {
        var cover = new SceneObject(screen.GetType().Name)
        {
            Components =
            {
                new Canvas { Order = order, OverridesOrder = true, Enabled = isOpen }, new HitTester(), new CanvasGroup { Alpha = isOpen ? 1 : 0 },
                new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, new Picture { Color = ground }, screen,
            },
        }.Filling();
        cover.Children.AddRange(content);
        return cover;
    }

    /// <summary>Builds a screen that the reader opens and closes. Nothing behind it can be pressed until it has faded out completely.</summary>
    public static SceneObject BuildScreen(VantorUI screen, int order, Color ground, params SceneObject[] content)
    {
        var cover = Build(screen, order, ground, isOpen: false, [.. content, PopupInputBlocker.Template(screen)]);
        cover.Get<TweenUICanvasGroupAlpha>()!._handleInteractableStatus = false;
        return cover;
    }

    /// <summary>Gives the loading covers the colours of the story that is about to open.</summary>
    public static void SetPalette(Palette colors)
    {
        foreach (var cover in new VantorUI?[] { AIOLoading.Instance, AIOLoadingGame.Instance, UI_BlackScreen.Instance })
        {
            if (cover == null)
                continue;
            cover.Owner.Get<Picture>()!.Color = colors.Background;
            foreach (var light in cover.Owner.GetBelow<TweenUIRotate>(inactive: true))
                light.Owner.Get<Picture>()!.Sprite = Shapes.Orbit(colors);
            foreach (var lamp in cover.Owner.GetBelow<Icon>(inactive: true))
                lamp.Color = colors.Accent;
        }
    }

    /// <summary>The sign for loading: the lamp icon, and a light that circles it.</summary>
    public static SceneObject Spinner()
    {
        var light = new SceneObject("Light")
        {
            Components = { new Picture { Sprite = Shapes.Orbit(Theme.Palette), CatchesPointer = false }, new TweenUIRotate { _speed = -0.8f } },
        };
        light.Rect.SizeDelta = new(176, 176);
        var lamp = Theme.Image(IconName.Lamp, 64, Theme.Palette.Accent);
        lamp.Rect.SizeDelta = new(64, 64);
        return new SceneObject("Loader") { Children = { light, lamp } };
    }
}
