using Corvelle.Engine;

namespace Corvelle;

/// <summary>A closed gift that waits for a tap.</summary>
internal sealed class AIORewardOpenGiftPage : VantorUI
{
    internal SceneObject? _tapToContinueObject;

    /// <summary>Shows or hides the hint that a tap opens the gift.</summary>
    public void AskForTap(bool asks) => _tapToContinueObject?.Active = asks;

    public void Continue() => AIORewardDisplay.Instance?.UI_GiftPageContinue();
}
