using Corvelle.Engine;

namespace Corvelle;

/// <summary>A closed gift that waits for a tap.</summary>
internal sealed class AIORewardOpenGiftPage : VantorUI
{
    internal SceneObject? _tapToContinueObject;

    public override void Show()
    {
        base.Show();
        if (_tapToContinueObject != null)
            _tapToContinueObject.Active = true;
    }

    public void Continue()
    {
        if (_tapToContinueObject != null)
            _tapToContinueObject.Active = false;
        AIORewardDisplay.Instance?.UI_GiftPageContinue();
    }
}
