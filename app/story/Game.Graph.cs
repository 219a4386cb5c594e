/*
 * Fills the seasons, side stories and secret scenes in three passes. The constructor calls
 * SetStaticGraphJson, which creates them; SetServerGraphJson then sets the counts of chapters, and
 * SetConnectProgressionJson the reader's progress. Seasons are matched by their position in
 * _seasonsList and side stories by their Index; those not found are created. In the later two
 * passes the season block and the side stories are caught and logged separately, so a bad season
 * block still lets the side stories be read.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Merges the data about a game from the app, the server and the reader's save.</summary>
internal sealed partial class Game
{
    /// <summary>
    /// Marks a number that is missing in the JSON, and the book id of a season or story created
    /// without one.
    /// </summary>
    private const int None = -1;
    private const string NoData = "Cannot create Game Data : the json object is null";

    /// <summary>The JSON member with the seasons. The names of side stories are a letter and the story's index.</summary>
    private const string SeasonsKey = "s0";

    public override void SetStaticGraphJson(Json json)
    {
        Require(json, NoData);
        // The seasons must come first: AddSecretScene looks up its chapter in them, and
        // AddSideStory leaves a story out if there are none.
        SetStaticGraphSeasons(json["seasons"]);
        SetStaticGraphSecretScenes(json["images"]);
        SetStaticGraphSideStories(json["sidestory"]);
    }

    public override void SetServerGraphJson(Json json)
    {
        Require(json, NoData);
        if (json[SeasonsKey] is { HasValue: true } seasons)
            Guard(() => SetServerGraphSeason(seasons));
        SetServerGraphSideStories(json);
    }

    /// <param name="json">If it is a string, it contains the names of the pictures that were won.</param>
    public override void SetConnectProgressionJson(Json json)
    {
        Require(json, NoData);
        base.SetConnectProgressionJson(json);
        if (json[SeasonsKey] is { HasValue: true } seasons)
            Guard(() => SetConnectProgressionSeasons(seasons));
        // A text "a,b" gives the names "a" and "b", without trimming; without a text nothing is
        // unlocked.
        SetConnectProgressionSecretScenes(json.Text?.Split(',') ?? []);
        SetConnectProgressionSideStories(json);
        VantorRoutineHost.Start(StartNotificationsStatus());
    }

    /// <summary>
    /// Refuses a story whose Index is already in its own list. The lists are checked separately, so
    /// a permanent story 3 and an event story 3 can coexist; GetSideStory(3) then returns the
    /// permanent one.
    /// </summary>
    public void AddSideStory(SideStory? sideStory)
    {
        if (sideStory == null)
            return;
        var list = sideStory.IsEventStory ? _extraEventStories : _velamyStories;
        if (list.Exists(known => known.Index == sideStory.Index))
            return;
        if (!sideStory.IsEventStory)
            NotificationsHandler.AddHandler(sideStory.NotificationsHandler);
        list.Add(sideStory);
    }

    /// <summary>Adds a season that exists on the server but not in the app's own data.</summary>
    public Season AddNewSeason(int bookId)
    {
        // The number is the position counted from 1: after two known seasons, the new one is
        // number 3.
        var season = new Season(_seasonsList.Count + 1, null, 0, this, bookId);
        _seasonsList.Add(season);
        return season;
    }

    protected override void ApplyConnect(ConnectAnswer answer)
    {
        if (answer.OtherId is { } jid)
            SavesManager.Instance.GetCurrentActiveProfile()?.SetGameInfos(this, jid);
        base.ApplyConnect(answer);
        SetConnectProgressionSecretScenes(answer.Pictures);
    }

    private void SetStaticGraphSeasons(Json seasons)
    {
        // A repeated call must not append the seasons again, as the later passes address them by
        // position.
        if (_seasonsList.Count > 0)
            return;
        foreach (var season in seasons.Items)
            Add(new Season(season, this));
    }

    private void SetStaticGraphSecretScenes(Json images)
    {
        foreach (var image in images.Items)
            AddSecretScene(image);
    }

    private void SetStaticGraphSideStories(Json stories)
    {
        foreach (var story in stories.Items)
            AddSideStory(story);
    }

    private void Add(Season season)
    {
        NotificationsHandler.AddHandler(season.NotificationsHandler);
        _seasonsList.Add(season);
    }

    /// <summary>
    /// Uses season and relative number if both are given, otherwise the absolute number. "s" counts
    /// from 1 but GetChapter from 0, so "s" 2 with "ch" 3 becomes GetChapter(1, 3). If that pair
    /// finds nothing, "chapitre" is not tried.
    /// </summary>
    private void AddSecretScene(Json image)
    {
        int absolute = image["chapitre"].Int ?? None, relative = image["ch"].Int ?? None, season = image["s"].Int ?? None;
        var chapter = relative != None && season != None ? GetChapter(season - 1, relative)
            : absolute != None ? GetChapter(absolute)
            : null;
        if (image["name"].Text is { } name && chapter != null)
            chapter.AddSecretScene(name).DisplayableInCollection = image["display"].Flag ?? true;
        else
            Log.Warning($"Chapter not found to create SecretScene game: {MachineName} s:{season} ch: {relative}");
    }

    private void AddSideStory(Json entry)
    {
        if (entry["aio"].Flag == true && !ConfigSettings.Settings.aioBuild)
            return;
        int index = entry["storyId"].Int ?? None, number = entry["s"].Int ?? 1;
        bool isEvent = entry["event"].Kind != JsonKind.None;
        // The check for an empty list protects the fallback to _seasonsList[0] below.
        if (number < 1 || _seasonsList.Count == 0)
        {
            Log.Warning($"The side story {index} of {MachineName} belongs to no season and is left out.");
            return;
        }
        // Checked before Create, so that no second object is built for a story that is already in
        // the list.
        if ((isEvent ? _extraEventStories : _velamyStories).Exists(known => known.Index == index))
            return;
        // A number beyond the list falls back to the first season: with two seasons, "s" 5 gives
        // season 1.
        var season = _seasonsList.ElementAtOrDefault(number - 1) ?? _seasonsList[0];
        var story = SideStory.Create(season, entry["bookId"].Int ?? None, index, isEvent);
        story.MainCharacter.DeserializeJSON(entry);
        AddSideStory(story);
    }

    private void SetServerGraphSeason(Json seasons)
    {
        if (seasons["cdn"].HasValue)
            (CDNHash, IsCDNHashSet) = (seasons["cdn"].Text, false);
        var counts = ReadCounts(seasons["sl"]) ?? throw new FormatException("\"sl\" is missing.");
        // Sets progress to a single 0 per season: "sl" [12, 8] gives [[0], [0]]. Both lists have
        // the same length, so no count can be missing in SetSeasons.
        SetSeasons(counts.ConvertAll(_ => new List<int> { 0 }), counts);
    }

    private void SetConnectProgressionSeasons(Json seasons)
    {
        var counts = ReadCounts(seasons["sl"]);
        // ToList reads the numbers at once, so an invalid one throws before a season is changed.
        var progress = seasons["pg"].HasValue ? seasons["pg"].Items.Select(ReadNumbers).ToList() : null;
        if (progress == null && counts == null)
            throw new FormatException("\"pg\" and \"sl\" are missing.");
        progress ??= [];
        // Pads the progress to the number of counts: "pg" [[4]] with "sl" [12, 8] becomes [[4],
        // [0]]. Without "sl" the comparison with null is false, and the count [1] below allows for
        // one season.
        while (progress.Count < counts?.Count)
            progress.Add([0]);
        SetSeasons(progress, counts ?? [1]);

        foreach (var (season, last) in _seasonsList.Zip(seasons["lc"].Items))
        {
            int chapter = last["ch"].Int ?? 1;
            // With a chapter zero the number is lowered by 1, but not below 0: "ch" 3 becomes 2,
            // and 0 stays 0.
            season.SetLastChapterPlayed(season.HasChapterZero ? Math.Max(chapter - 1, 0) : chapter, last["ts"].Long ?? None);
        }
    }

    /// <summary>Updates the seasons by their index in the list, and adds new ones.</summary>
    private void SetSeasons(List<List<int>> progress, List<int> counts)
    {
        // A new season is appended exactly at position i, so index and list stay in step. If a
        // count is missing, the seasons before it keep their new values.
        for (int i = 0; i < progress.Count; i++)
        {
            if (i >= counts.Count)
                throw new FormatException($"Season {i + 1} has no count of chapters.");
            if (i < _seasonsList.Count)
                _seasonsList[i].SetProgression(progress[i], counts[i]);
            else
                Add(new Season(i + 1, progress[i], counts[i], this, None));
        }
    }

    private void SetConnectProgressionSecretScenes(string[] names)
    {
        foreach (string name in names)
        {
            foreach (var chapter in AllChapters.Where(chapter => chapter.GetSecretScene(name) != null))
                chapter.SetSecretSceneStatus(name, unlocked: true, notify: false);
        }
    }

    private void SetServerGraphSideStories(Json json) => SetSideStories(json, static (story, node) => story.SetServerGraphJson(node));

    private void SetConnectProgressionSideStories(Json json) => SetSideStories(json, static (story, node) => story.SetConnectProgressionJson(node));

    /// <summary>
    /// Takes members named by one character and an index from 1: "x3" is story 3, while "s0" and
    /// "x0" are skipped. An exception ends the loop and is logged, and the caller goes on.
    /// </summary>
    private void SetSideStories(Json json, Action<SideStory, Json> merge)
    {
        try
        {
            foreach (var (key, node) in json.Members)
            {
                if (key == SeasonsKey || key.Length < 2 || !int.TryParse(key.AsSpan(1), CultureInfo.InvariantCulture, out int index) || index < 1)
                    continue;
                if (!node.HasValue)
                {
                    Log.Error("Error while parsing side stories", $"sideStoryJsonNode is null for index {index}");
                    continue;
                }
                var story = GetSideStory(index);
                bool isNew = story == null;
                story ??= SideStory.Create(this, None, index, node["xp"].HasValue || node["x2"].HasValue);
                // Merged before it is added, so a new story whose data throws doesn't get into the
                // lists.
                merge(story, node);
                if (isNew)
                    AddSideStory(story);
            }
        }
        catch (Exception exception)
        {
            Log.Error("Error while parsing side stories", $"{exception.Message}\n{exception.StackTrace} \n json : {json}");
        }
    }

    /// <summary>Adds the "new" marks, a few in each frame, as there may be many games.</summary>
    private async Coroutine StartNotificationsStatus()
    {
        const int atOnce = 4;
        foreach (var list in new[] { _velamyStories, _extraEventStories })
        {
            // The random pause of 10 to 79 milliseconds spreads the work of games that start
            // together.
            await Wait.Seconds(Random.Shared.Next(10, 80) / 1000.0);
            // Indexed instead of foreach, as stories may be added while the loop waits. With 10
            // stories it waits after the 4th and the 8th.
            for (int i = 0; i < list.Count; i++)
            {
                list[i].StartNotificationStatus();
                if (i % atOnce == atOnce - 1)
                    await Wait.Frame;
            }
        }
    }

    /// <summary>
    /// Null means that the list is missing, which the callers treat differently from an empty one.
    /// </summary>
    private static List<int>? ReadCounts(Json list) => list.HasValue ? ReadNumbers(list) : null;

    private static List<int> ReadNumbers(Json list) =>
        [.. list.Items.Select(item => item.Int ?? throw new FormatException($"\"{item}\" is no number."))];

    /// <summary>Logs an exception, so that one invalid part doesn't prevent the others from being read.</summary>
    private void Guard(Action merge)
    {
        try
        {
            // What was changed before an exception stays changed.
            merge();
        }
        catch (Exception exception)
        {
            Log.Error($"Json result couldn't be parsed on game : {MachineName}", exception.Message);
        }
    }
}
