using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>What a newcomer sees first: the flame leaps up, a line types itself, a still glow stays.</summary>
internal sealed class FirstPictureSample : Sample
{
    public override SceneObject Build() => FirstPicture.Template();

    public override IEnumerator<Wait> Steps()
    {
        yield return Picture("dark");
        yield return Wait.Seconds(2.5);
        yield return Picture("burning");
        yield return Wait.Seconds(8);
        yield return Picture("still");
        Host.Current.SetScreenSize(540, 960);
        yield return Wait.Frame;
        yield return Picture("tall");
    }
}
