using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Builds the canvas and the page that samples of screens have in common.</summary>
internal static class Screens
{
    public static SceneObject Root(params SceneObject[] screens) => AppScenes.Root("UI_AiO", Theme.Saltlight.Background, screens);

    /// <summary>A page with some text and buttons, as the background for other screens.</summary>
    public static SceneObject Page(params SceneObject[] buttons)
    {
        var row = Theme.Row("Buttons", Theme.CardGap, buttons);
        return new SceneObject("Page")
        {
            Children =
            {
                Theme.Text("The Lantern Keeper", Theme.StoryName).At(Theme.Margin, 140, 1200, 120),
                Theme.Text("The keeper is gone and the storm is not. Somebody has to sit up with the lamp, and tonight that is you.",
                    Theme.Body with { Color = Theme.SecondaryTextColor }).At(Theme.Margin, 300, 860, 100),
                row.At(Theme.Margin, 460, 2016, 88),
            },
        }.Filling();
    }
}
