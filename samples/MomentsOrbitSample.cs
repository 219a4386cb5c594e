using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The screens of <see cref="MomentsSample"/> in the colours of another universe.</summary>
internal sealed class MomentsOrbitSample : MomentsSample
{
    protected override (string Universe, string Story) Book => ("farorbit", "vesper");

    protected override string Place => "vesper";

    protected override Json Gift => new() { ["diam"] = 1, ["ad"] = 1 };
}
