namespace Corvelle.Engine;

/// <summary>Takes pictures of the window, of single objects or of the stage.</summary>
public static class Snapshot
{
    /// <summary>The window as a reader sees it now.</summary>
    public static Texture Screen() => Host.Current.Painter.PaintScreen();

    /// <summary>An object of a screen and all below it, on a transparent ground.</summary>
    /// <param name="scale">Pixels per canvas unit.</param>
    public static Texture Of(SceneObject item, float scale = 1) => Host.Current.Painter.PaintPart(item, scale);

    /// <summary>The stage as a camera sees it, without the screens in front.</summary>
    public static Texture Of(Camera camera, int width, int height) => Host.Current.Painter.PaintStage(camera, width, height);
}
