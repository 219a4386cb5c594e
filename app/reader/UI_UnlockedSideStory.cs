/*
 * Holds the bonus story to announce and registers itself from creation to destruction, so that
 * other code can reach it through Instance.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Tells that a bonus story was found.</summary>
internal sealed class UI_UnlockedSideStory : VantorUI
{
    public static UI_UnlockedSideStory? Instance => Services.Find<UI_UnlockedSideStory>();

    public SideStory? SideStoryUnlocked { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
