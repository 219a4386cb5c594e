using Corvelle.Engine;

namespace Corvelle;

/// <summary>An ad that the reader can watch for a reward every few hours. The server defines the reward and the interval.</summary>
internal sealed class DailyAdsBonusController
{
    public const string NOTIFICATION_AVAILABLE_NAME = "adreward_available";

    private const string Place = AdsSetupContent.SETUP_RV_SHOP, Reminder = "localnotif_videoxhours", Sender = "Video_every_x_hours";
    private const int MAX_INIT_COUNT = 3;
    private const double BetweenTries = 10, BeforeVideo = 0.25;

    private string _currentSaveId = "";
    private Routine? _lastInitRoutine;
    private bool _isStartingVideo;

    public DailyAdsBonusController()
    {
        DoInitAsyncGetOnServer();
        SavesManager.Instance.onSwitchActiveProfile += OnSwitchActiveProfileEventHandler;
        AnswerNotice.Instance.Accepted += OnAnswer;
    }

    /// <summary>Raised when the loading status or the response has changed, also after a failed request.</summary>
    public event Action<DailyAdsBonusServerResponse>? OnGetResponseChanged;

    /// <summary>Raised when a claim was answered. Its reward, if any, is already credited.</summary>
    public event Action<DailyAdsBonusServerResponse>? OnClaimResponseChanged;

    public enum StatusCode { Unknown, Server_Get_In_Progress, Idle }

    public enum Availability { Not_Available, User_Can_Not_Claim, User_Can_Claim }

    public NotificationsHandler NotificationsHandler { get; } = new();

    public StatusCode LoadingStatus { get; private set; }

    /// <summary>Null until the first request has ended.</summary>
    public DailyAdsBonusServerResponse? LastResponse { get; private set; }

    public Availability AvailabilityState => LastResponse == null || IsLoading() || LoadingStatus != StatusCode.Idle ? Availability.Not_Available
        : LastResponse.IsAvailable ? Availability.User_Can_Claim
        : Availability.User_Can_Not_Claim;

    /// <summary>Whether no ad is available yet.</summary>
    public static bool IsLoading() => !AdsSetupController.Instance.IsRVAvailableNowOrSoon(Place);

    /// <summary>Requests the current state from the server.</summary>
    public void DoInitAsyncGetOnServer()
    {
        LoadingStatus = StatusCode.Unknown;
        _lastInitRoutine?.Stop();
        _lastInitRoutine = VantorRoutineHost.Start(InitAsyncGetOnServer());
    }

    public void LaunchProcessToPlayRewardedVideo()
    {
        if (!_isStartingVideo)
            VantorRoutineHost.Start(PlayVideo());
    }

    /// <summary>Call when the reader has seen the offer.</summary>
    public void ReadAllNotifications() => NotificationsHandler.ClearNotifications(notifyListeners: true);

    public void TriggerAvailableNotification() => NotificationsHandler.AddNotification(new Notification(NOTIFICATION_AVAILABLE_NAME));

    private static Coroutine<Json?> Ask(ConfigSettings.URL action, string saveId, string? transaction = null)
    {
        var form = new RequestForm { ["id"] = saveId };
        if (transaction != null)
            form["tid"] = transaction;
        return GetWWWCrypt.Ask(action, form);
    }

    private async Coroutine InitAsyncGetOnServer()
    {
        await Wait.Until(static () => !IsLoading());
        await Wait.Until(static () => SavesManager.Instance.GetCurrentActiveProfile() != null);
        for (int tries = 0; tries < MAX_INIT_COUNT; tries++)
        {
            _currentSaveId = SavesManager.Instance._currentSaveId;
            LoadingStatus = StatusCode.Server_Get_In_Progress;
            var answer = await Ask(ConfigSettings.URL.VIDEO_EVERY_X_HOURS_GET, _currentSaveId);
            LoadingStatus = answer == null ? StatusCode.Unknown : StatusCode.Idle;
            var response = SetServerResponse(answer);
            if (AvailabilityState == Availability.User_Can_Claim)
                TriggerAvailableNotification();
            else
                ReadAllNotifications();          // a notification may be left from the previous reader
            OnGetResponseChanged?.Invoke(response);
            if (answer != null)
                return;
            await Wait.Seconds(BetweenTries);
        }
    }

    /// <param name="answer">Null if the request failed.</param>
    private DailyAdsBonusServerResponse SetServerResponse(Json? answer)
    {
        LastResponse?.TimerCountdown.OnTimerFinishedEvent -= OnTimerFinished;
        LastResponse?.StopRefreshCountdownRoutine();
        var response = LastResponse = new DailyAdsBonusServerResponse();
        if (answer != null)
            response.DeserializeJSON(answer);
        response.TimerCountdown.OnTimerFinishedEvent += OnTimerFinished;
        int seconds = response.ErrorMessage == null ? (int)response.TimerCountdown.Duration : 0;
        VantorRoutineHost.Start(DeviceLocalNotification.LocalScheduleWithAutoCancellingFromPrefs(
            seconds > 0, Reminder, seconds, i18n.Translate("VIDEO_DISPO"), NotificationServices.Channel.APP, true, ""));
        return response;
    }

    private void OnTimerFinished()
    {
        if (LoadingStatus == StatusCode.Idle)
            DoInitAsyncGetOnServer();
    }

    private void OnSwitchActiveProfileEventHandler()
    {
        if (SavesManager.Instance._currentSaveId != _currentSaveId)
            DoInitAsyncGetOnServer();
    }

    /// <summary>After a failed request, tries again as soon as the reader has connected to the server.</summary>
    private void OnAnswer(Json answer, string address)
    {
        if (_lastInitRoutine is not { IsRunning: true } && LoadingStatus == StatusCode.Unknown && ConfigSettings.IsURLOf(ConfigSettings.URL.CONNECT, address))
            DoInitAsyncGetOnServer();
    }

    private async Coroutine PlayVideo()
    {
        _isStartingVideo = true;
        await Wait.Seconds(BeforeVideo);
        _isStartingVideo = false;
        ConfigSettings.Settings.dailyRewardAvailable = false;
        AIOShopPage.Instance?.DisableIntersitialDisplay();       // otherwise a second ad would be shown when the reader leaves the shop
        AIOMenuShop.Instance?.DisableIntersitialDisplay();
        TrackingSpooler.Instance.TrackRVAd(Place, Sender, (int)(LastResponse?.Reward?.Amount ?? 0), OnVideoWatchedCallbackHandler);
    }

    private void OnVideoWatchedCallbackHandler(bool isEarned)
    {
        if (isEarned)
            VantorRoutineHost.Start(ClaimOnServerRoutine());
        else
            Log.Warning("Reward Ad Display", "user cancel video.");
    }

    /// <summary>Claims the reward. The request is repeated until the server answers, because the reader has watched the ad already.</summary>
    private async Coroutine ClaimOnServerRoutine()
    {
        _lastInitRoutine?.Stop();
        LoadingStatus = StatusCode.Server_Get_In_Progress;
        OnGetResponseChanged?.Invoke(LastResponse!);
        string saveId = SavesManager.Instance._currentSaveId, transaction = $"{Guid.NewGuid():N}";
        Json? answer;
        while ((answer = await Ask(ConfigSettings.URL.VIDEO_EVERY_X_HOURS, saveId, transaction)) == null)
            await Wait.Seconds(BetweenTries);
        LoadingStatus = StatusCode.Idle;
        if (saveId != SavesManager.Instance._currentSaveId)
        {
            DoInitAsyncGetOnServer();            // the reader has changed meanwhile
            return;
        }
        ReadAllNotifications();
        var response = SetServerResponse(answer);
        if (response is { ErrorMessage: null, Reward: { } reward })
            RewardsManager.ConsumeReward(reward, false);
        else
            DoInitAsyncGetOnServer();            // a refusal doesn't contain the time until the next ad
        OnClaimResponseChanged?.Invoke(response);
    }
}
