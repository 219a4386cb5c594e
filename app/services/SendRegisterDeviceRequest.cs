/*
 * Registers the device with the server from the first frame on, unless the same description was
 * already accepted. Register waits for a save and a connection, then compares a signature of the
 * device with the one in the preferences. The new signature is stored only after the server has
 * answered, so a failed registration is tried again at the next start.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Sends the data of this device to the game server whenever they have changed.</summary>
internal sealed class SendRegisterDeviceRequest : VantorComponent
{
    private const double SecondsBetweenLooks = 1, SecondsBetweenTries = 10;

    internal int _numberMaxOfRetries = 3;
    private int _numberOfRetries;

    protected override void OnFirstFrame() => StartRoutine(Register());

    private static RequestForm DescribeDevice()
    {
        var screen = Host.Current.ScreenSize;
        return new()
        {
            ["device"] = Device.Instance.Model,
            ["deviceId"] = UniqueId.GetUniqueId(),
            ["os"] = Device.Instance.System,
            ["resolution"] = $"{screen.X}x{screen.Y}",
        };
    }

    private async Coroutine Register()
    {
        // The save id is part of the request, so both it and the connection are awaited, without a
        // time limit.
        while (SavesManager.Instance._currentSaveId == "" || !Network.Instance.CanReach(ConfigSettings.Settings.host))
            await Wait.Seconds(SecondsBetweenLooks);
        var device = DescribeDevice();
        // Built before the save id is added, so a change of save alone doesn't cause a new
        // registration.
        string signature = string.Concat(device.Values.Select(static value => $"{value},"));
        string? known = MyPrefs.GetString(VantorPrefs.DEVICE_REGISTER_PARAMETERS, null);
        if (known == signature)
            return;
        if (known != null)
            Log.Debug("Player prefs not matching", $"{known} : {signature}");
        Log.Debug("Device will be registered on server");
        device["id"] = SavesManager.Instance._currentSaveId;
        if (await GetWWWCrypt.Ask(ConfigSettings.URL.REGISTER_DEVICE, device) != null)
        {
            Log.Debug("Device has been registered", signature);
            MyPrefs.SetString(VantorPrefs.DEVICE_REGISTER_PARAMETERS, signature);
            return;
        }
        Log.Error("An error occured when trying to register device");
        // With a limit of 3, up to four requests are sent: the first one and three retries.
        if (_numberOfRetries == _numberMaxOfRetries)
            return;
        Log.Warning($"Retry to register, retry: {++_numberOfRetries}");
        await Wait.Seconds(SecondsBetweenTries);
        // Starts from the top, so the connection is awaited and the device described again.
        await Register();
    }
}
