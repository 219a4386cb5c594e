/*
 * Fills a side story from the server's graph and from the reader's progress, and derives one
 * status from both. Each of the two entry points reads the raw values first and ends in
 * UpdateData, which sets the status and notifies listeners. With IsHostBook, the progress data is
 * laid over an offer read before; otherwise it is read as a complete offer that replaces the
 * earlier values. What a purchase does is kept apart, in Shared.Instance, for all stories
 * together.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Merges the data about a side story from its server and the reader's save.</summary>
internal partial class SideStory
{
    private const int Done = 100;
    private const int Seen = 1;

    public override void SetServerGraphJson(Json json)
    {
        ReadOffer(json);
        if (IsHostBook)
            ReadEnergies(json);
        UpdateData();
    }

    public override void SetConnectProgressionJson(Json json)
    {
        base.SetConnectProgressionJson(json);
        if (IsHostBook)
        {
            _isReleased = true;
            _paymentType = ReadPayment(json["p"]);
            ReadProgress(json["pg"]);
            // Keeps the chapter number already known if none is sent, whereas ReadOffer falls back
            // to 0.
            _unlockChapter = json["ch"].Int ?? json["c"].Int ?? _unlockChapter;
            // A chapter that is already known stays. FindChapter uses _unlockChapter, so the
            // number must be read before.
            Chapter ??= FindChapter(json);
            ReadScene(json);
            ReadEnergies(json);
        }
        else
            ReadOffer(json);
        UpdateData();
    }

    /// <summary>Reads what a purchase does, by default from the app's common settings.</summary>
    public static void UpdateUnlockBehaviours(Json? json = null)
    {
        // Without an argument it asks for the app's settings and calls itself with them, so the
        // behaviours may not be set yet when this call returns.
        if (json == null)
        {
            VantorComponent.GetConfigRootJSONNode(node => UpdateUnlockBehaviours(node));
            return;
        }
        var behaviours = json["sidestories"];
        // Without this section the earlier behaviours stay in force.
        if (!behaviours.HasValue)
            return;
        Shared.Instance.UnitBehaviour = ReadBehaviour(behaviours, "unit_payment_behaviour");
        Shared.Instance.PackBehaviour = ReadBehaviour(behaviours, "pack_payment_behaviour");
    }

    private static SideStoryBehaviour ReadBehaviour(Json node, string key)
    {
        string text = node[key].Text ?? "";
        if (Enum.TryParse(text, ignoreCase: true, out SideStoryBehaviour behaviour))
            return behaviour;
        Log.Warning($"Could not parse {key} field to a SideStoryBehaviour type. Value was '{text}'");
        return SideStoryBehaviour.UNLOCK;
    }

    /// <summary>The server leaves the value out once the story is bought.</summary>
    private static PaymentType ReadPayment(Json value) => value.Text switch
    {
        null or "" => PaymentType.Paid,
        "free" => PaymentType.Free,
        _ => PaymentType.Payable,
    };

    private void ReadOffer(Json json)
    {
        _isReleased = true;
        // The hash is replaced, and its flag cleared, only if a new one is sent.
        if (json["cdn"].HasValue)
            (CDNHash, IsCDNHashSet) = (json["cdn"].Text, false);
        // The absolute time "x2" wins over "xp", which counts seconds from now. With neither, the
        // date is DateTime.MinValue and thus already past.
        ExpirationDate = json["x2"].Long is { } date ? DateParser.DateTimeFromUnixTimestamp(date)
            : json["xp"].Int is { } seconds ? Clock.UtcNow.AddSeconds(seconds)
            : DateTime.MinValue;
        _paymentType = ReadPayment(json["p"]);
        _unlockChapter = json["ch"].Int ?? json["c"].Int ?? 0;
        // The order matters: the chapter needs _unlockChapter, and ReadScene needs the chapter.
        Chapter = FindChapter(json);
        ReadScene(json);
        ReadProgress(json["pg"]);
    }

    /// <summary>The chapter in which it is found. Its number counts within the season if one is given, otherwise within the game.</summary>
    private Chapter? FindChapter(Json json)
    {
        if (_unlockChapter < 1)
            return null;
        if (!IsHostBook || json["bk"].Int is not (> 0 and var bookId))
            return BookGame.GetChapter(_unlockChapter);
        // In a season with a chapter zero, number 1 means relative id 0; in others it stays 1. A
        // book that is no season gives null.
        return BookGame.GetBook(bookId) is Season season
            ? season.GetChapterFromRelativeId(season.HasChapterZero ? _unlockChapter - 1 : _unlockChapter)
            : null;
    }

    private void ReadScene(Json json)
    {
        SceneIdToUnlock = json["sc"].Int ?? 0;
        // The story has to be found only if both the chapter and a scene are known; otherwise it
        // is available without a search.
        _toUnlock = Chapter != null && SceneIdToUnlock > 0;
    }

    /// <summary>Uses the last number of the lists.</summary>
    private void ReadProgress(Json progress) => _progress = progress.Items.SelectMany(part => part.Items).LastOrDefault()?.Int ?? 0;

    private void ReadEnergies(Json json)
    {
        Energy = NumberOr(Unknown, json["energie"]);
        BonusEnergy = NumberOr(0, json["energie_bonus"]);
        // "nrj_d" is consulted only if "energie" gave no value.
        if (Energy == Unknown)
            Energy = NumberOr(Unknown, json["nrj_d"]);
    }

    /// <summary>Derives the status from payment, discovery and progress.</summary>
    private void UpdateData()
    {
        // Discovery goes before progress: a bought story still to be found is Locked_paid even at
        // 40. Once found, 0 is Available_paid, 40 is In_progress and 100 is Completed.
        _progressionType = (IsPurchased, _toUnlock, _progress) switch
        {
            (false, true, _) => ProgressionType.Locked,
            (false, false, _) => ProgressionType.Available_not_paid,
            (true, true, _) => ProgressionType.Locked_paid,
            (true, false, 0) => ProgressionType.Available_paid,
            (true, false, Done) => ProgressionType.Completed,
            _ => ProgressionType.In_progress,
        };
        // Only ever switched on here; a later status does not switch it off.
        if (_progressionType == ProgressionType.Available_paid)
            DoNeedInputTokenFromPlayer = true;
        OnLocalize();
        // Comes last, so that listeners read the new status.
        InvokeOnStateChange();
    }
}
