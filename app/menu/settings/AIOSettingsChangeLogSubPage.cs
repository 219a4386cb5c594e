/*
 * Lists the changes of each version and builds the entries when they are needed. _needReload links
 * the methods: Clear empties the list and sets it, LoadChangeLogs fills the list and resets it,
 * and Show loads when it is set. After a change of language a hidden page stays empty until the
 * next Show.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings page with the changes of each version. The list is built when it is first shown.</summary>
internal sealed class AIOSettingsChangeLogSubPage : AIOSettingsSubPage
{
    internal readonly Template _changelogTemplate = new(AIOChangeLog.Template);
    internal readonly SceneObject _contentParent = TextCard();

    public static SceneObject Template()
    {
        var page = new AIOSettingsChangeLogSubPage
        {
            _id = "changelog",
            _titleKey = "SETTINGS_CHANGELOG",
            _subtitleKey = "SETTINGS_CHANGELOG_DESC",
            _icon = IconName.News,
        };
        return Build(page, Card(page._contentParent));
    }

    public override void Show()
    {
        if (_needReload)
            LoadChangeLogs();
        base.Show();
    }

    public void Clear()
    {
        _needReload = true;
        // LINQ's Reverse copies the children before it returns the first, so Destroy may take
        // entries out of the list during the loop.
        foreach (var entry in _contentParent.Children.Reverse())
            entry.Destroy();
    }

    public void LoadChangeLogs()
    {
        Clear();
        foreach (var item in AppService.Instance.ChangeLog.GetAllChangeLogs())
            InstantiateChangeLogItem(item);
        // Reset last: if an entry fails, the flag that Clear has set remains and the next Show
        // starts over.
        _needReload = false;
    }

    public AIOChangeLog InstantiateChangeLogItem(AppChangeLog.ChangeLogItem item)
    {
        var changeLog = _changelogTemplate.MakeIn<AIOChangeLog>(_contentParent);
        changeLog.SetChangeLog(item);
        return changeLog;
    }

    protected override void OnLocalizeEventHandler()
    {
        Clear();
        if (IsShown)
            LoadChangeLogs();                    // the open page has to show the new language at once
    }
}
