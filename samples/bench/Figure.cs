using System.Globalization;

namespace Corvelle.Samples;

/// <summary>The results of one measurement that was repeated several times.</summary>
internal sealed record Figure(string Name, string Unit, IEnumerable<double> Measured)
{
    /// <summary>Name, median, 95th percentile and unit, separated by tabs.</summary>
    public override string ToString()
    {
        double[] sorted = [.. Measured.Order()];
        string At(double part) => sorted[(int)Math.Round(part * (sorted.Length - 1))].ToString("0.00", CultureInfo.InvariantCulture);
        return $"{Name}\t{At(0.5)}\t{At(0.95)}\t{Unit}";
    }
}
