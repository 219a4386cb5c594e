namespace Corvelle;

/// <summary>A quick-time event: a point that the reader has to tap in time. Lines can contain one, but the app doesn't play it.</summary>
internal sealed record QTE
{
    /// <param name="text">"x,y,delay,duration".</param>
    public QTE(string text)
    {
        if (text.Split(',') is not [var x, var y, var delay, var duration, ..])
            throw new ArgumentException($"\"{text}\" has no x, y, delay and duration.");
        (_X, _Y) = (MathAndConversions.FloatParse(x), MathAndConversions.FloatParse(y));
        (_DELAY, _DURATION) = (MathAndConversions.FloatParse(delay), MathAndConversions.FloatParse(duration));
    }

    public float _X { get; }

    public float _Y { get; }

    public float _DELAY { get; }

    public float _DURATION { get; }

    public bool tapped { get; set; }
}
