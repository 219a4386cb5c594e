using Corvelle.Engine;

namespace Corvelle;

/// <summary>Tells that a bonus story was found, and what it costs.</summary>
internal sealed class AIOUnlockVelamy : VantorUI
{
    public static AIOUnlockVelamy? Instance => Services.Find<AIOUnlockVelamy>();

    public void ShowVelamy(SideStory sideStory)
    {
        if (!sideStory.IsEventStory)
            Show();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
