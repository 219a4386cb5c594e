using Corvelle.Engine;

namespace Corvelle;

/// <summary>A card that explains something when the reader meets it for the first time.</summary>
internal sealed class UI_AdvancedTutorials : VantorUI
{
    public static UI_AdvancedTutorials? Instance => Services.Find<UI_AdvancedTutorials>();

    /// <summary>Ends when the reader has closed the card, or at once when she has seen it before.</summary>
    public IEnumerator<Wait> DisplayTutorialINotAlreadySeen(string key, float waitDurationInSec)
    {
        string seen = VantorPrefs.PLAYER_TUTO_SEEN + key;
        if (MyPrefs.GetInt(seen) != 0)
            yield break;
        if (waitDurationInSec > 0)
            yield return Wait.Seconds(waitDurationInSec);
        MyPrefs.SetInt(seen, 1);
        Show();
        yield return Wait.Until(() => !IsShown);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
