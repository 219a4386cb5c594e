/*
 * Shows a chapter's display name; it registers itself on creation and removes itself on
 * destruction, so Instance finds it only between the two.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The title of a chapter.</summary>
internal sealed class UI_NewChapter : VantorUI
{
    public static UI_NewChapter? Instance => Services.Find<UI_NewChapter>();

    internal required Label _label;

    public void SetChapter(Chapter chapter) => _label.Text = chapter.DisplayName;

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
