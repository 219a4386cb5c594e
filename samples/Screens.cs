using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>What the samples of screens have around them.</summary>
internal static class Screens
{
    public static SceneObject Root(params SceneObject[] screens) => AppScenes.Root("UI_AiO", Look.Saltlight.Night, screens);

    /// <summary>Some page for others to lie over.</summary>
    public static SceneObject Page(params SceneObject[] buttons)
    {
        var row = Look.Row("Buttons", Look.Between, buttons);
        return new SceneObject("Page")
        {
            Children =
            {
                Look.Text("The Lantern Keeper", Look.StoryName).At(Look.Margin, 140, 1200, 120),
                Look.Text("The keeper is gone and the storm is not. Somebody has to sit up with the lamp, and tonight that is you.", Look.Body with { Color = Look.Soft }).At(Look.Margin, 300, 860, 100),
                row.At(Look.Margin, 460, 2016, 88),
            },
        }.Filling();
    }
}
