using Corvelle.Engine;

namespace Corvelle;

/// <summary>A closed gift that waits for a tap.</summary>
internal sealed class AIORewardOpenGiftPage : VantorUI
{
    internal SceneObject? _tapToContinueObject;

    /// <summary>Says that a tap opens it.</summary>
    public void AskForTap(bool asks) => _tapToContinueObject?.Active = asks;

    public void Continue() => AIORewardDisplay.Instance?.UI_GiftPageContinue();
}
