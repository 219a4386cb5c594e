using Corvelle.Engine;

namespace Corvelle;

/// <summary>Invites the reader of one game to the app with all of them.</summary>
internal sealed class UI_PopupStoriesIncentive : VantorUI
{
    public static UI_PopupStoriesIncentive? Instance => Services.Find<UI_PopupStoriesIncentive>();

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
