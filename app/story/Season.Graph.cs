using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Merges the data about a season from the app, the server and the reader's save.
/// Progress of a chapter: 0 open, 1 to 99 in progress, 100 completed, above that replayed, -1 released but never opened, below that not released.
/// </summary>
internal sealed partial class Season
{
    private const int NeverOpened = -1;
    private const int NotOut = -2;
    private const string NoData = "Cannot create Game Data : the json object is null";

    public override void SetStaticGraphJson(Json json)
    {
        Require(json, NoData);
        SeasonIndex = json["id"].Int ?? 0;
        ID = json["bookid"].Int ?? -1;
        SetArtwork(json);
        MaxChaptersCountJSON = json["chapters"].Int ?? 0;
        HasPreviously = json["prev"].Flag ?? SeasonIndex > 1;
        HasTutorial = json["tuto"].Flag ?? SeasonIndex == 1;
        _forceDisplay = json["displayable"].Flag ?? false;
        MainCharacter.DeserializeJSON(json);
        RegisterToProgression();
        SetChapters([.. Enumerable.Repeat(NotOut, MaxChaptersCountJSON)]);
        SetBookTypeFromJson(json);
    }

    /// <summary>Chapters from the app's own data stay unreleased until the reader's progress is read, except the first if the server has no other.</summary>
    public override void SetServerGraphJson(Json json)
    {
        Require(json, NoData);
        if (json["cdn"].HasValue)
            (CDNHash, IsCDNHashSet) = (json["cdn"].Text, false);
        if (Type == BookType.Classic)
            SetBookTypeFromJson(json);
        int length = MaxChaptersCountServer;
        if (json["cc"].HasValue)
        {
            length = json["cc"].Int ?? 0;
            MaxChaptersCountServer = Math.Max(MaxChaptersCountServer, length);
        }
        else if (IsHostBook)
            MaxChaptersCountServer = 1;

        var progress = _chapters.ConvertAll(chapter => (int)(chapter.ProgressionPercent * 100));
        while (progress.Count < length)
            progress.Add(NeverOpened);
        if (MaxChaptersCountServer == 1)
            progress = [0, .. progress.Skip(1)];
        SetChapters(progress);
    }

    public override void SetConnectProgressionJson(Json json)
    {
        Require(json, NoData);
        base.SetConnectProgressionJson(json);
        SetProgression([.. json["pg"].Items.SelectMany(part => part.Items).Select(item => item.Int ?? 0)], json["cc"].Int ?? 0);
        foreach (var last in json["lc"].Items)
        {
            int chapter = last["ch"].Int ?? 1;   // a chapter zero is counted, too
            SetLastChapterPlayed(HasChapterZero ? Math.Max(chapter - 1, 0) : chapter, last["ts"].Long ?? NeverPlayed);
        }
        if (Type == BookType.MiniSeries)
            _purchased = !json["p_nrj"].HasValue;
        Energy = new[] { "nrj", "energie", "nrj_d" }.Select(key => NumberOr(Unknown, json[key])).FirstOrDefault(energy => energy != Unknown, Unknown);
        BonusEnergy = NumberOr(0, json["energie_bonus"]);
    }

    /// <param name="chapters">Progress of each chapter. If the list is shorter than the count, the remaining chapters were never opened.</param>
    public void SetProgression(List<int>? chapters, int chaptersCount)
    {
        MaxChaptersCountServer = chaptersCount;
        if (chapters != null)
            SetChapters([.. chapters, .. Enumerable.Repeat(NeverOpened, Math.Max(0, chaptersCount - chapters.Count))]);
    }

    public override void Reset()
    {
        base.Reset();
        foreach (var chapter in _chapters)
            chapter.Reset();
        _playableChaptersCache = [];
        _listVelamyStoriesCache = null;
        _allSecretScenesCache = null;
        _lastChapterPlayed = null;
        LastChapterPlayedTimeStamp = _readAt = 0;
    }

    /// <summary>Creates missing chapters, and renumbers all of them, as earlier seasons may have got new ones.</summary>
    private void SetChapters(List<int> progress)
    {
        int firstAbsolute = IsHostBook ? 1 : 1 + (Game.MaxChaptersPerSeasonList?.Take(SeasonIndex - 1).Sum() ?? 0);
        bool startsAtOne = SeasonIndex > 1 ? !HasPreviously : SeasonIndex == 1 && !HasTutorial;
        int firstRelative = startsAtOne ? 1 : 0;
        for (int i = 0; i < progress.Count; i++)
        {
            var chapter = GetChapterFromRelativeId(firstRelative + i);
            if (chapter == null)
            {
                chapter = new Chapter(this);
                NotificationsHandler.AddHandler(chapter.NotificationsHandler);
            }
            if (i < _chapters.Count)
                _chapters[i] = chapter;
            else
                _chapters.Add(chapter);
            chapter.Init(firstAbsolute + i, firstRelative + i, i, progress, HasTutorial, HasPreviously);
        }
    }
}
