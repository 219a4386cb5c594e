using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>What a newcomer sees first: the flame leaps up, a line types itself, a still glow stays.</summary>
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
