using Corvelle.Engine;

namespace Corvelle;

/// <summary>A panel that grows upwards with its text.</summary>
internal sealed class GrowingPaper : Component
{
    public required Label Words { get; init; }

    /// <summary>The height that it always has.</summary>
    public required float Least { get; init; }

    /// <summary>What lies above and below the text.</summary>
    public required float Around { get; init; }

    /// <summary>Room for what stands under the text at present.</summary>
    public required Func<float> Below { get; init; }

    protected override void OnAfterFrame()
    {
        float height = Math.Max(Least, Words.PreferredHeight(Words.Rect.Width) + Around + Below());
        if (Rect.Height != height)
            Rect.Height = height;
    }
}
