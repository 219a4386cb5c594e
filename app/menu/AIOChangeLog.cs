/*
 * Shows one change log entry as a title line above a bulleted description. Template builds the
 * part with empty labels; SetChangeLog then hands it an entry, and UpdateUI turns that entry into
 * the markup of both labels.
 */
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An entry of the change log: what was new in one version of the app.</summary>
internal sealed class AIOChangeLog : VantorUI
{
    internal readonly Label _titleLabel = new() { Style = Theme.CardTitle };
    internal readonly Label _descriptionLabel = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };
    private AppChangeLog.ChangeLogItem? _changeLog;

    protected override bool IsPart => true;

    public static SceneObject Template() => new AIOChangeLog().Build();

    public void SetChangeLog(AppChangeLog.ChangeLogItem changeLog)
    {
        _changeLog = changeLog;
        Owner.Name = changeLog.appVersion;
        UpdateUI();
    }

    public void UpdateUI()
    {
        // Until SetChangeLog has run there is no entry, and the labels stay as they are.
        if (_changeLog is not { } entry)
            return;
        // The version is coloured if it begins with the bundle version: with "2.4" as bundle
        // version, "2.4.1" is coloured and "2.3.9" is not.
        string version = entry.appVersion.StartsWith(entry.currentBundleVersion, StringComparison.Ordinal)
            ? $"<color={Theme.CurrentVersion}>{entry.appVersion}</color>"
            : entry.appVersion;
        _titleLabel.Text = $"{version} <i><size=80%>{entry.displayTitle}</i></size>";
        var text = new StringBuilder("<line-indent=-50>");
        // Blank lines are dropped, and a bullet is only added where the line lacks one: " New"
        // becomes "* New", while "* New" stays.
        foreach (string line in entry.displayDescription.StringToList().Select(static line => line.Trim()).Where(static line => line != ""))
            text.Append(line.StartsWith('*') ? "" : "* ").Append(line).Append('\n');
        _descriptionLabel.Text = text.ToString().FormatIconsMarkup();
    }

    private SceneObject Build()
    {
        // Compensates the negative line indent of the text.
        var words = Theme.Column("Words", 0, Theme.Text(_descriptionLabel)).Arranged(padding: new(50, 0, 0, 0));
        return Theme.Column("ChangeLog", Theme.TinyGap, Theme.Text(_titleLabel, "Title"), words).With(this);
    }
}
