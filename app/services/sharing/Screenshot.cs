/*
 * Captures the screen without some of its objects, or takes a given picture, writes it as a PNG
 * and opens the share panel with it. ShareImage and the Execute methods lead to DoSharing, which
 * counts the share and starts Share. That routine sets screenInProgress and starts WriteAndShare,
 * which does the work while Share waits out a fixed time. Both show the hidden objects again in a
 * finally block.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shares a screenshot or a picture. The file is named after the day, so there is only one a day.</summary>
internal sealed class Screenshot : VantorComponent, ISingleton<Screenshot>
{
    /// <summary>Index in <see cref="ToHide"/> of the first object that is hidden; the ones before it stay visible.</summary>
    private const int FirstToHide = 2;
    private const double TimeToWrite = 0.5;

    internal double secondsBetweenScreen = 2;

    /// <summary>Objects that are hidden while the screen is captured.</summary>
    internal SceneObject?[] ToHide = [];

    public static Screenshot? Instance => Services.Find<Screenshot>();

    public static string SharedUrl => $"{ConfigSettings.Settings.shareHost}/?ap={Config.LowerCaseAppName}_sharing";

    public static string DefaultSharedText => i18n.Translate("TEXTE_PARTAGE")
        .Replace("$userid", SavesManager.Instance._currentSaveId, StringComparison.Ordinal).Replace("$urlgame", SharedUrl, StringComparison.Ordinal);

    public bool screenInProgress { get; private set; }

    /// <summary>
    /// Date has its time cut off, so "H_mm" gives "0_00" at any hour and the name changes only at
    /// midnight. Spaces become underscores, also those in the app's name.
    /// </summary>
    private static string FileName =>
        $"{ConfigSettings.Settings.appName}-{Clock.LocalNow.Date.ToString("yyyy_MM_dd_H_mm", CultureInfo.InvariantCulture)}.png".Replace(' ', '_');

    public void ShareImage(Picture imgToShare) => DoSharing("", imgToShare.Sprite);

    /// <param name="texte">If empty, the default text is used.</param>
    public void Execute(string texte) => DoSharing(texte, null);

    public void ExecuteNoViralPic(string texte) => DoSharing(texte, null);

    public void HideGO()
    {
        SetActive(ToHide.Skip(FirstToHide), false);
        UI_Earlybird.Instance?.EnterScreenShotMode();
    }

    /// <summary>
    /// Activates the whole array, while HideGO skips the first two: with five entries, HideGO hides
    /// 2 to 4 and this shows 0 to 4. Calling it twice does no harm to the entries, which matters
    /// because both routines call it.
    /// </summary>
    public void ShowAfterHideGO()
    {
        SetActive(ToHide, true);
        UI_Earlybird.Instance?.ExitScreenShotMode();
    }

    private static void SetActive(IEnumerable<SceneObject?> items, bool isActive)
    {
        foreach (var item in items)
            item?.Active = isActive;
    }

    private void DoSharing(string text, Sprite? image)
    {
        Log.Debug("execute screen");
        // A call during a running share is ignored and doesn't count towards the achievement
        // either.
        if (screenInProgress)
            return;
        MyGPGS.Instance.ProgressScreenshot();
        StartRoutine(Share(text == "" ? DefaultSharedText : text, image));
    }

    private async Coroutine Share(string text, Sprite? image)
    {
        screenInProgress = true;
        try
        {
            await Wait.EndOfFrame;
            StartRoutine(WriteAndShare(text, image));
            // WriteAndShare isn't awaited, so further shares are refused for this time, however
            // long the writing takes.
            await Wait.Seconds(secondsBetweenScreen);
        }
        finally
        {
            ShowAfterHideGO();
            screenInProgress = false;
        }
    }

    private async Coroutine WriteAndShare(string text, Sprite? image)
    {
        string file = DataFolder.Instance.PathOf(FileName);
        HideGO();
        try
        {
            // The objects were hidden just now, but the current frame was drawn with them. Only at
            // the end of the next frame does the screen show the picture without them.
            await Wait.Frame;
            await Wait.EndOfFrame;
            var screen = image == null ? Snapshot.Screen() : null;
            // Null while the file is being written, then whether it succeeded. The wait below ends
            // on either result, and a failure shows an alert instead of the share panel.
            bool? isWritten = null;
            MainThread.Run(() => AtomicFile.Write(file, (image?.Cut() ?? screen!).ToPng()), written => isWritten = written);
            await Wait.Until(() => isWritten != null);
            if (isWritten == false)
            {
                UI_Alert.StaticDisplay(null, i18n.Translate("ERROR_OCCURED_DEVICE"));
                return;
            }
            await Wait.Seconds(TimeToWrite);
            SharePanel.Open(text, text, file);
        }
        finally
        {
            ShowAfterHideGO();
        }
    }
}
