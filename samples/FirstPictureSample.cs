using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The first scene that a new reader sees: a flame that is lit, a line that appears letter by letter, and then a still glow.</summary>
internal sealed class FirstPictureSample : Sample
{
    public override SceneObject Build() => FirstPicture.Template();

    public override async Coroutine Play()
    {
        await Picture("dark");
        await Wait.Seconds(2.5);
        await Picture("burning");
        await Wait.Seconds(8);
        await Picture("still");
        Host.Current.SetScreenSize(540, 960);
        await Wait.Frame;
        await Picture("tall");
    }
}
