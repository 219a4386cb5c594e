/*
 * Shows what each sample of Sample.All builds and plays its own steps through.
 */
using Corvelle.Samples;

namespace Corvelle.Tests;

public sealed class SampleTests : AppTest
{
    [TestCaseSource(typeof(Sample), nameof(Sample.All))]
    public void Plays_through(object sample)
    {
        var played = (Sample)sample;
        Show(played.Build());
        Host.Play(played.Play());
    }
}
