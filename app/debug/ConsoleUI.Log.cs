using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the log, filtered by level and source, with the newest entry last.</summary>
internal sealed partial class ConsoleUI
{
    private const string AllTypes = "ALL";

    /// <summary>Limits how often the text is updated, because the layout of a full log takes 45 ms.</summary>
    private const double SecondsBetweenRefreshes = 0.2;

    /// <summary>A zero-width space. Inserted after each "&lt;" of a log entry, it keeps the text from being parsed as a tag.</summary>
    private const string NoTag = "\u200B";

    internal readonly Label _logLines = new();
    internal readonly Toggle _toggleDebug = new(), _toggleWarning = new(), _toggleError = new();
    internal Dropdown _typeDropdown = null!;
    internal AIOVerticalScrollRect _logScroll = null!;
    private readonly StringBuilder _builder = new();
    private readonly Dictionary<LogLevel, bool> _consoleLogActivateForLevel = [];
    private List<LogInfos> _shown = [];
    private double _nextRefresh;
    private bool _isRefreshDue;
    private bool _isNewestWanted;

    private void LogUpdate(LogInfos? newLog) => RequestRefresh();

    private void ShowNewest()
    {
        _isNewestWanted = true;
        RequestRefresh();
    }

    private void RequestRefresh()
    {
        if (_isRefreshDue || !_consoleLogUI.ActiveInTree)
            return;
        _isRefreshDue = true;
        StartRoutine(Refresh());
    }

    private async Coroutine Refresh()
    {
        await Wait.Frame;
        await Wait.Until(() => Host.Current.Time >= _nextRefresh);
        _isRefreshDue = false;
        if (!_consoleLogUI.ActiveInTree)
            return;
        _nextRefresh = Host.Current.Time + SecondsBetweenRefreshes;
        var entries = LogManager.Instance.GetLogs().Where(PassesFilters).ToList();
        bool isAtEnd = _isNewestWanted || _logScroll.verticalNormalizedPosition == 0;
        // A full log drops its oldest entries. If the reader has scrolled up, the same lines have to stay in view.
        float place = isAtEnd ? 0 : _logScroll.verticalUnitPosition - HeightOf(_shown.TakeWhile(entry => entry != entries.FirstOrDefault()));
        _shown = entries;
        _isNewestWanted = false;
        _logLines.Text = TextOf(entries);
        _logScroll.content.Owner.Get<UISizeLayout>()!.UpdateSize();
        if (isAtEnd)
            _logScroll.verticalNormalizedPosition = 0;
        else
            _logScroll.SetVerticalPosition(place);
    }

    private bool PassesFilters(LogInfos entry)
    {
        if (!_typeDropdown.Options.Contains(entry.type))
            _typeDropdown.Add(entry.type);
        if (!_consoleLogActivateForLevel.TryGetValue(entry.level, out bool isOn))
            _consoleLogActivateForLevel[entry.level] = isOn = true;
        string source = _typeDropdown.Options[Math.Max(0, _typeDropdown.Selected)];
        return isOn && (string.IsNullOrWhiteSpace(source) || source == AllTypes || source == entry.type);
    }

    /// <summary>Formats the entries. Tags in them are shown as text, because an unclosed one would change all entries after it.</summary>
    private string TextOf(IEnumerable<LogInfos> entries)
    {
        foreach (var entry in entries)
        {
            var plain = entry.infos == Help ? entry : entry with { infos = Plain(entry.infos), details = Plain(entry.details ?? "") };
            LogFormatAsset.Instance.AppendLogTextWithColors(_builder, plain, DisplayType.UI);
        }
        return TakeText();
    }

    private static string Plain(string text) => text.Replace("<", $"<{NoTag}");

    private float HeightOf(IEnumerable<LogInfos> entries)
    {
        // The dot is needed because an empty last line doesn't count for the height.
        using var block = new TextBlock { Style = _logLines.Style, Text = $"{TextOf(entries)}." };
        return block.PreferredHeight(_logLines.Rect.Width) - _logLines.LineSpacing;
    }

    private string TakeText()
    {
        string text = _builder.ToString();
        _builder.Clear();
        return text;
    }

    private void Filter(LogLevel level, bool isOn)
    {
        _consoleLogActivateForLevel[level] = isOn;
        ShowNewest();
    }
}
