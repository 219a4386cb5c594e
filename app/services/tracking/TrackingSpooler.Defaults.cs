/*
 * Writes the default parameters straight into an event's Json, one group for each flag the caller
 * sets. The book's name and id are added only if aioBuild is set: those of the caller's book if
 * there is one, otherwise of the one that FindBookBeingRead takes from the progression.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Parameters that are added to many events: the energies, the position in the story, and the book.</summary>
internal sealed partial class TrackingSpooler
{
    private const string NoBook = "null";

    /// <summary>The reader's position as a path.</summary>
    public static string GetProgressDetails()
    {
        var progression = Progression.Instance;
        // Missing parts stay empty but keep their slash: without universe, book and game, season 2
        // and chapter 5 give "///2/5/".
        return $"{progression.CurrentUniverse?.MachineName}/{progression.CurrentBook?.ID}/{progression.CurrentGame?.MachineName}/"
            + $"{progression.CurrentSeasonId}/{progression.CurrentChapterAbsoluteId}/";
    }

    private static void AddDefaultTrackingParametersInDict(
        Json parameters, bool trackCurrentEnergy, bool trackCurrentProgress, bool trackCurrentBookAndSeason, AbstractBook? book)
    {
        var progression = Progression.Instance;
        if (trackCurrentEnergy && Energie.GetInstance() is { } energy)
        {
            if (ConfigSettings.Settings.aioBuild)
                parameters["importedEnergy"] = Energie.AiOBonusEnergy;
            parameters["energyDaily"] = energy.GameEnergy;
            parameters["energyBonus"] = energy.GameBonusEnergy;
        }
        if (trackCurrentProgress)
        {
            parameters["progressChapter"] = progression.CurrentChapterAbsoluteId;
            parameters["progressScene"] = progression.ProgressionValues.sceneId;
            parameters["progressPhrase"] = progression.ProgressionValues.phraseId;
        }
        if (!trackCurrentBookAndSeason)
            return;
        // Without a book, or with one that isn't a Season, the current season's id is used.
        parameters["progressSeason"] = (book as Season)?.SeasonIndex ?? progression.CurrentSeasonId;
        if (ConfigSettings.Settings.aioBuild)
            AddBook(parameters, book ?? FindBookBeingRead(progression));
    }

    /// <summary>Doesn't replace what the event already contains about its book.</summary>
    private static void AddBook(Json parameters, AbstractBook? book)
    {
        // The two keys are checked apart, so an event that names only its book still gets a
        // book_id.
        if (parameters["book"].Kind == JsonKind.None)
            parameters["book"] = book?.BookGame.DisplayName ?? NoBook;
        if (parameters["book_id"].Kind == JsonKind.None)
            parameters["book_id"] = book == null ? NoBook : $"{book.ID}";
    }

    private static AbstractBook? FindBookBeingRead(Progression progression)
    {
        if (progression.CurrentGame is not { } game)
            return null;
        // A story number above 0 selects a side story; otherwise the current season is looked up.
        if (Progression.GetCurrentStory() is > 0 and var story)
            return game.GetSideStory(story);
        // Season ids start at 1, the list at 0. Id 0 gives index -1, for which ElementAtOrDefault
        // returns null, as it does past the end; AddBook then writes "null" where the event names
        // no book itself.
        var season = game.Seasons.ElementAtOrDefault(progression.CurrentSeasonId - 1);
        if (season == null)
            Log.Error("The default parameters of a tracking event name no book", $"{game.MachineName} has no season {progression.CurrentSeasonId}");
        return season;
    }
}
