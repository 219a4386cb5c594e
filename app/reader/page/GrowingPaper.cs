using Corvelle.Engine;

namespace Corvelle;

/// <summary>Makes a panel as high as its text needs. Its lower edge stays where it is.</summary>
internal sealed class GrowingPaper : Component
{
    public required Label Words { get; init; }

    /// <summary>The minimal height.</summary>
    public required float Least { get; init; }

    /// <summary>The padding above and below the text, added up.</summary>
    public required float Around { get; init; }

    /// <summary>The height of what is shown below the text at present, such as an input field.</summary>
    public required Func<float> Below { get; init; }

    protected override void OnAfterFrame()
    {
        float height = Math.Max(Least, Words.PreferredHeight(Words.Rect.Width) + Around + Below());
        if (Rect.Height != height)
            Rect.Height = height;
    }
}
