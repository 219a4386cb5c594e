/*
 * Holds the parameters of an effect and writes them back in the notation of a story line.
 * Differences lists the values that aren't at their defaults, and both HasParameters and ToString
 * rest on it. A speed of 2 and a position of (1.5, 0) give "(speed=2,position=1.5|0)".
 */
using System.Globalization;
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

internal abstract partial class FXInstance
{
    /// <summary>The values that an effect uses.</summary>
    internal sealed class FXParameters
    {
        public float speed = 1;
        /// <summary>
        /// Null means that the line sets no opacity, so even an opacity of 1 is written out.
        /// </summary>
        public float? opacity;
        public float time = 1;
        public float density = 1;
        public string? layer;
        public Color color = Color.White;
        public Vector2 position;

        /// <summary>Whether any value differs from the default.</summary>
        public bool HasParameters => Differences().Any();

        /// <summary>The parameters as a line would contain them; empty if all have their default values.</summary>
        public override string ToString() => HasParameters ? $"({string.Join(',', Differences())})" : "";

        private IEnumerable<string> Differences()
        {
            if (speed != 1)
                yield return Write("speed", speed);
            if (density != 1)
                yield return Write("density", density);
            if (time != 1)
                yield return Write("time", time);
            if (!string.IsNullOrEmpty(layer))
                yield return $"layer={layer}";
            if (color != Color.White)
                yield return $"color={color.ToHex(addHashtag: true)}";
            // The coordinates are separated by "|", because a comma would start the next
            // parameter.
            if (position != Vector2.Zero)
                yield return string.Create(CultureInfo.InvariantCulture, $"position={position.X}|{position.Y}");
            if (opacity is { } alpha)
                yield return Write("opacity", alpha);
        }

        /// <summary>
        /// The invariant culture keeps the decimal point. A decimal comma would split the value in
        /// two when the list is read.
        /// </summary>
        private static string Write(string key, float value) => string.Create(CultureInfo.InvariantCulture, $"{key}={value}");
    }
}
