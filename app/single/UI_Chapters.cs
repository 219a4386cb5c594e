using Corvelle.Engine;

namespace Corvelle;

/// <summary>The chapters of the one game, and its bonus stories.</summary>
internal sealed class UI_Chapters : VantorUI
{
    public static UI_Chapters? Instance => Services.Find<UI_Chapters>();

    /// <summary>Shows the bonus stories instead of the chapters.</summary>
    public void SelectTabSideStory() { }

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }
}
