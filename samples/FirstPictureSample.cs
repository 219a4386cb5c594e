using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>What a newcomer sees first, from the dark to the glow that stays.</summary>
internal sealed class FirstPictureSample : Sample
{
    public override SceneObject Build() => FirstPicture.Template();

    public override IEnumerator<Wait> Steps()
    {
        yield return Wait.Seconds(1);
        yield return Picture("lit");
        yield return Wait.Seconds(9);
        yield return Picture("rest");
    }
}
