namespace Corvelle;

/// <summary>A place to tap in time. Lines may name one; nothing plays it.</summary>
internal sealed record QTE(float _X, float _Y, float _DELAY, float _DURATION)
{
    public bool tapped { get; set; }

    /// <param name="text">"x,y,delay,duration".</param>
    public static QTE Parse(string text) => text.Split(',') is [var x, var y, var delay, var duration, ..]
        ? new(MathAndConversions.FloatParse(x), MathAndConversions.FloatParse(y), MathAndConversions.FloatParse(delay), MathAndConversions.FloatParse(duration))
        : throw new ArgumentException($"\"{text}\" has no x, y, delay and duration.");
}
