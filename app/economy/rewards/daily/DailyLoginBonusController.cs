using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The daily gift. Its level rises with each day in a row on which the reader claims it. The server counts the levels without limit; the app
/// has as many as are configured, and repeats the last one. A reader who has missed a day can buy her series back on the next day.
/// </summary>
internal sealed class DailyLoginBonusController
{
    public const string NOTIFICATION_AVAILABLE_NAME = "dailyloginbonus_claim";

    private const double BeforeNextTry = 60, BeforePoll = 2, BetweenPolls = 5;

    private readonly List<DailyLoginBonusLevelItem> _items = [];
    private int _previousServerLevel;
    private int _currentServerLevel;
    private Timer? _timer;
    private Routine? _waitForPurchaseRoutine;
    /// <summary>Id of a claim that wasn't answered. It is sent again with the next try, so that the gift isn't given twice.</summary>
    private string? _transaction;

    /// <summary>Raised when any of the values may have changed.</summary>
    public event Callback? OnChangeEvent;

    /// <summary>Raised when a claim has ended. Its reward, if any, is already credited.</summary>
    public event Action<DailyLoginClaimServerResponse>? OnResponseChanged;

    public NotificationsHandler NotificationsHandler { get; } = new();

    /// <summary>Whether today's gift can be claimed.</summary>
    public bool IsAvailable { get; private set; }

    /// <summary>Whether a claim was sent and isn't answered yet.</summary>
    public bool IsClaiming { get; private set; }

    public int PreviousLevel => ToClient(_previousServerLevel);

    /// <summary>Index of the reader's level; -1 until the levels are loaded.</summary>
    public int CurrentLevel => ToClient(_currentServerLevel);

    /// <summary>The level at which a series continues after it was bought back.</summary>
    public int SavingLevel => ToClient(SavingServerLevel);

    /// <summary>Whether the reader has missed a day and can still buy her series back.</summary>
    public bool UserCanLooseSeries => CurrentLevel < PreviousLevel;

    public IReadOnlyList<DailyLoginBonusLevelItem> LevelItems => _items;

    public DailyLoginBonusLevelItem? CurrentLevelItem => _items.ElementAtOrDefault(CurrentLevel);

    /// <summary>Tomorrow's gift, if today's was claimed. The last level is repeated.</summary>
    public DailyLoginBonusLevelItem? NextLevelItem => _items.ElementAtOrDefault(ToClient(_currentServerLevel + 1));

    public string TimerDisplayCountdown => _timer?.DisplayCountdown ?? "";

    public bool ConfigLoaded => _items.Count > 0;

    private Loaded<Json> Config => field ??= ConfigFilesService.Keep("dailyloginbonus", DeserializeConfigJSON);

    private int SavingServerLevel => _previousServerLevel + 1;

    /// <summary>Reads the state from "dlb" in a server answer, a string that contains JSON.</summary>
    public void DeserializeConnectJSON(Json answer)
    {
        if (answer["dlb"].HasValue)
            AsyncLoadConfig(() => Apply(Json.Parse(answer["dlb"].Text, "The daily gift")));
        else
            OnChangeEvent?.Invoke();
    }

    /// <param name="callback">Called when the levels are loaded, at once if they already are. Also called if loading fails; the next call tries again.</param>
    public void AsyncLoadConfig(Action callback) => Config.Tell(_ => callback());

    public void DeserializeConfigJSON(Json json)
    {
        Config.Value = json;
        _items.Clear();
        foreach (var node in json["items"].Items)
        {
            var item = new DailyLoginBonusLevelItem(_items.Count);
            if (item.DeserializeJSON(node))
                _items.Add(item);
            else
                Log.Error("could not deserialize the day item", node.ToString());
        }
    }

    /// <summary>Requests the new state, because a new day has begun.</summary>
    public void OnTimerFinishedEvent() => VantorRoutineHost.Start(Refresh());

    public void AsyncClaimServerSide()
    {
        if (!IsClaiming)
            VantorRoutineHost.Start(Claim());
    }

    /// <summary>Call when the reader doesn't want to buy her series back.</summary>
    public void AsyncSavingClear() => VantorRoutineHost.Start(ClearSaving());

    /// <summary>Call when the reader buys her series back. Polls the server until the series continues, in case the answer to the purchase is lost.</summary>
    public void UserHasRequestedSaving()
    {
        _waitForPurchaseRoutine?.Stop();
        _waitForPurchaseRoutine = VantorRoutineHost.Start(ReloadGetWaitingForSavingPurchase());
    }

    /// <summary>Call when the purchase of a series got no answer: asks the server whether it has succeeded.</summary>
    /// <returns>The answer that the purchase would have got; null if this request fails, too.</returns>
    public async Coroutine<Json?> AskWhetherSaved()
    {
        var answer = await Ask(ConfigSettings.URL.DAILYLOGINBONUS_GET, CurrentLevel);
        answer?["ok"] = _currentServerLevel == SavingServerLevel ? "1" : "0";        // the answer has updated both levels
        return answer;
    }

    public void PurchaseSavingSuccess()
    {
        _waitForPurchaseRoutine?.Stop();
        TrackSaving(1);
        _currentServerLevel = SavingServerLevel;
        OnChangeEvent?.Invoke();
    }

    public void PurchaseSavingFailed()
    {
        _waitForPurchaseRoutine?.Stop();
        OnChangeEvent?.Invoke();
    }

    /// <summary>Call when the reader has seen the gift.</summary>
    public void ReadAllNotifications() => NotificationsHandler.ClearNotifications(notifyListeners: true);

    public void TriggerAvailableNotification() => NotificationsHandler.AddNotification(new Notification(NOTIFICATION_AVAILABLE_NAME));

    public void SetAndTriggerServerResponse(DailyLoginClaimServerResponse response)
    {
        if (IsAvailable)
            TriggerAvailableNotification();
        OnResponseChanged?.Invoke(response);
    }

    private static void TellError() => UI_Alert.StaticDisplay(null, ServerKeeper.Explain());

    private static Coroutine<Json?> Ask(ConfigSettings.URL action, int level, string? transaction = null)
    {
        var form = new RequestForm { ["id"] = SavesManager.Instance._currentSaveId, ["lvl"] = level.ToString(CultureInfo.InvariantCulture) };
        if (transaction != null)
            form["tid"] = transaction;
        return GetWWWCrypt.Ask(action, form);
    }

    private int ToClient(int serverLevel) => Math.Min(Math.Max(serverLevel, 0), _items.Count - 1);

    private void Apply(Json state)
    {
        int level = state["cur"].Int ?? 0;
        if (level != _currentServerLevel)
            _transaction = null;                 // the next claim is for another gift
        _previousServerLevel = state["prev"].Int ?? 0;
        _currentServerLevel = level;
        IsAvailable = state["claim"].Int == 0;
        if (IsAvailable)
            TriggerAvailableNotification();
        else if (NotificationsHandler.GetNotificationsCount() > 0)
            ReadAllNotifications();              // the gift was claimed on another device, or the reader has changed
        if (state["next"].Int is > 0 and var seconds)
            Restart(seconds);
        OnChangeEvent?.Invoke();
    }

    private void Restart(double seconds)
    {
        if (_timer == null)
        {
            _timer = new Timer(seconds, loop: false);
            _timer.OnTimerFinishedEvent += OnTimerFinishedEvent;
        }
        _timer.Duration = seconds;
        _timer.ResetTimer();
        _timer.StartTimer();
    }

    /// <summary>Requests the state until the server answers. <see cref="AnswerValues"/> applies the state in every answer.</summary>
    private async Coroutine Refresh()
    {
        while (await Ask(ConfigSettings.URL.DAILYLOGINBONUS_GET, CurrentLevel) is not { } answer || !answer["dlb"].HasValue)
        {
            Log.Error("Daily Login Bonus Get could not be retrieved");
            IsAvailable = false;
            OnChangeEvent?.Invoke();
            await Wait.RealSeconds(BeforeNextTry);
        }
    }

    private async Coroutine Claim()
    {
        (IsClaiming, IsAvailable) = (true, false);
        OnChangeEvent?.Invoke();
        _transaction ??= $"{Guid.NewGuid():N}";
        var answer = await Ask(ConfigSettings.URL.DAILYLOGINBONUS_CLAIM, _currentServerLevel, _transaction);
        IsClaiming = false;
        var response = answer == null ? DailyLoginClaimServerResponse.Empty : Read(answer);
        if (response.IsValidated)
        {
            _transaction = null;
            ReadAllNotifications();
            RewardsManager.ConsumeReward(response.Reward, false);
            TrackReward(response.Reward);
            TrackClaim(response.Reward);
        }
        else
        {
            IsAvailable |= answer?["dlb"].HasValue != true;      // otherwise the answer has just set it
            TellError();
        }
        SetAndTriggerServerResponse(response);
        OnChangeEvent?.Invoke();
    }

    private static DailyLoginClaimServerResponse Read(Json answer)
    {
        var reward = new Reward();
        bool isRead = answer["reward"].HasValue && reward.DeserializeFromJSONNode(Json.Parse(answer["reward"].Text, "The reward of the daily gift"));
        return new(isRead && answer["ok"] is { Kind: JsonKind.Number, Number: 1 }, reward);
    }

    private async Coroutine ClearSaving()
    {
        if (await Ask(ConfigSettings.URL.DAILYLOGINBONUS_SAVING_CLEAR, _currentServerLevel) is not { } answer)
        {
            TellError();
            return;
        }
        _previousServerLevel = 0;
        TrackSaving(0);
        DeserializeConnectJSON(answer);
    }

    private async Coroutine ReloadGetWaitingForSavingPurchase()
    {
        int level = _currentServerLevel;
        await Wait.Seconds(BeforePoll);
        while (_currentServerLevel == level)     // any answer may change it
        {
            if (await Ask(ConfigSettings.URL.DAILYLOGINBONUS_GET, level) == null)
                Log.Error("Daily Login Bonus Get could not be retrieved");
            await Wait.Seconds(BetweenPolls);
        }
    }

    private void TrackClaim(Reward reward) => TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.DAILYLOGIN_CLAIM, new()
    {
        ["reward_type"] = $"{reward.CurrencyType}",
        ["reward_quantity"] = reward.Amount,
        ["reward_detail"] = "",
        ["level"] = CurrentLevel + 1,
    });

    private static void TrackReward(Reward reward) =>
        TrackingSpooler.Instance.TrackReward("DailyLoginBonus", "DLB", "Rewards", $"{reward.CurrencyType}", (int)reward.Amount, "");

    private void TrackSaving(int userInput) => TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.DAILYLOGIN_SAVING, new()
    {
        ["has_saved"] = userInput,
        ["previous_level"] = SavingLevel + 1,
    });
}
