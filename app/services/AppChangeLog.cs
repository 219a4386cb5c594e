using System.Globalization;

namespace Corvelle;

/// <summary>The release notes of all versions up to the current one.</summary>
internal sealed class AppChangeLog : VantorObject
{
    private List<ChangeLogItem> _changeLogItems = [];

    public AppChangeLog() => RegisterOnLocalizeEvent();

    /// <summary>Newest first.</summary>
    public IReadOnlyList<ChangeLogItem> GetAllChangeLogs()
    {
        if (_changeLogItems.Count == 0)
            _changeLogItems = Read(VantorLocalization.Instance.GetChangeLogs(), ConfigSettings.Settings.bundleVersion);
        return _changeLogItems;
    }

    public ChangeLogItem? GetLastChangeLog() => GetAllChangeLogs().FirstOrDefault();

    /// <param name="notes">By version: title and description, separated by "&lt;split&gt;".</param>
    public static List<ChangeLogItem> Read(IReadOnlyDictionary<string, string> notes, string bundleVersion)
    {
        string current = string.Join('.', bundleVersion.Split('.').Take(2));
        int minor = AppVersion.Read(bundleVersion).Minor;
        var items = notes
            .Where(note => note.Key.Split('.') is [_, var field, ..] && int.TryParse(field, CultureInfo.InvariantCulture, out int number) && number <= minor)
            .Select(note => (Version: note.Key, Parts: note.Value.CorvelleSplit() ?? []))
            .Select(note => new ChangeLogItem(note.Version, current, note.Parts.ElementAtOrDefault(0) ?? "", note.Parts.ElementAtOrDefault(1) ?? ""))
            .OrderByDescending(static item => item.BundleVersionInt)
            .ToList();
        if (!notes.Keys.Any(version => version.StartsWith(current, StringComparison.Ordinal)))
            items.Insert(0, new(bundleVersion, current, "", i18n.Translate("AIO_CHANGELOG_NOCHANGELOG")));
        return items;
    }

    protected override void OnLocalizeEventHandler() => _changeLogItems = [];

    /// <param name="appVersion">"1.3" or "1.3.5".</param>
    /// <param name="currentBundleVersion">Version of the running app, such as "1.3".</param>
    internal sealed record ChangeLogItem(string appVersion, string currentBundleVersion, string displayTitle, string displayDescription)
    {
        /// <summary>The version without its dots, by which the list is sorted. So 1.9.3 counts as newer than 1.10.</summary>
        public int BundleVersionInt => int.TryParse(appVersion.ReplaceAll('.', ""), CultureInfo.InvariantCulture, out int number) ? number : 0;
    }
}
