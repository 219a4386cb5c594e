using Corvelle.Engine;

namespace Corvelle;

/// <summary>The place inside a chapter.</summary>
internal readonly record struct ProgressionValues(int sceneId, int phraseId, int phrase2Id);

/// <summary>Where the reader is.</summary>
internal sealed class Progression
{
    private int _currentStory;

    public static Progression Instance => Services.Get<Progression>();

    public AbstractBook? CurrentBook { get; private set; }

    public Universe? CurrentUniverse => CurrentBook?.BookGame?.universe;

    /// <summary>Counted over all seasons of the game, from 1.</summary>
    public int CurrentChapterAbsoluteId => 1;

    public ProgressionValues ProgressionValues { get; private set; }

    public static int GetCurrentStory() => Instance._currentStory;

    /// <param name="story">0 is the main story.</param>
    public static void SetCurrentStory(int story, bool reload)
    {
        Instance._currentStory = story;
        if (reload)
            HistoireGoogleFU.Instance?.Reload();
    }

    public void SetCurrentBook(AbstractBook? book)
    {
        CurrentBook = book;
        ProgressionValues = default;
    }

    public void SetCurrentProgressionValues(ProgressionValues progressionValues) => ProgressionValues = progressionValues;
}
