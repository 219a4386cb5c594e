using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class ConsoleUI
{
    private const float SourcesWidth = 400;

    /// <summary>On a sheet of its own over everything, for the rest of the run.</summary>
    private void Build()
    {
        _consoleRootUI.With(new Canvas { Order = Order.Device, OverridesOrder = true }, new HitTester(), new Picture { Color = Look.Saltlight.Night });
        _consoleRootUI.Children.AddRange([BuildPassword().Filling(), BuildLog().Filling(Look.Groups, Look.Groups, Look.Groups, Look.Groups)]);
        DeviceSheet.Open(_consoleRootUI.Filling());
        Host.Current.Resized += ShowNewest;      // other lines, another end
        WhenGone(() => Host.Current.Resized -= ShowNewest);
    }

    private SceneObject BuildPassword()
    {
        _passwordInput.Submitted = _ => ValidatePassword();
        _passwordInput.Cancelled = WrongPassword;
        var panel = Look.Panel(
            Look.TextField("PasswordField", _passwordInput, "Password", Look.Saltlight),
            Look.Buttons(Look.Button("Cancel", WrongPassword, palette: Look.Saltlight), Look.Button("Open", ValidatePassword, ButtonKind.Lit, palette: Look.Saltlight)))
                .Sized(width: 800);
        _consolePasswordUI.Components.Add(new LayoutGroup { Alignment = new(0.5f) });
        _consolePasswordUI.Children.Add(panel);
        return _consolePasswordUI;
    }

    private SceneObject BuildLog()
    {
        _commandInput.Submitted = _ => DoCommand();
        _commandInput.Cancelled = () =>
        {
            if (_typeDropdown.IsOpen)
                _typeDropdown.Close();
            else
                Close();
        };
        _logLines.Style = Look.Note with { Font = Look.Regular, Alignment = default };
        var lines = AIOVerticalScrollRect.Template("Entries", Look.Column("Lines", 0, Look.Words(_logLines)))
            .With(new LayoutElement { PreferredHeight = 0, FlexibleHeight = 1 });
        _logScroll = lines.Get<AIOVerticalScrollRect>()!;

        var colors = LogFormatAsset.Instance;
        var levels = Look.Row("Levels", Look.Between,
            Level("Debug", _toggleDebug, LogLevel.DEBUG, colors.debugColor), Level("Warning", _toggleWarning, LogLevel.WARNING, colors.warningColor),
            Level("Error", _toggleError, LogLevel.ERROR, colors.errorColor), BuildSources());
        var commands = Look.Row("Commands", Look.Tight,
            Look.TextField("Command", _commandInput, "/help", Look.Saltlight),
            Look.Button("Ids", DisplayIds, palette: Look.Saltlight).Sized(width: 160), Look.Button("Close", Close, palette: Look.Saltlight).Sized(width: 200))
                .Arranged(widths: ChildSize.Fit);
        _consoleLogUI.Components.Add(new LayoutGroup { Flow = Flow.Column, Spacing = Look.Between, Widths = ChildSize.Fit, Heights = ChildSize.Fit });
        _consoleLogUI.Children.AddRange([levels.Sized(height: Look.ButtonHeight), lines, commands.Sized(height: Look.ButtonHeight)]);
        return _consoleLogUI;
    }

    private SceneObject Level(string name, Toggle toggle, LogLevel level, Color color)
    {
        toggle.SetQuietly(true);
        toggle.Changed = isOn => Filter(level, isOn);
        return Look.Row(name, Look.Tight, Look.Toggle($"{name}Toggle", toggle, Look.Saltlight), Look.Text(name, Look.Note with { Color = color }));
    }

    private SceneObject BuildSources()
    {
        var items = Look.Column("Sources", 0);
        var list = new SceneObject("List")
        {
            Components = { new Canvas { Order = Order.Device, OverridesOrder = true }, Surround.Shadow(Look.CardCorner), Look.Ground(Look.CardCorner, Look.Saltlight.Lift) },
            Children = { AIOVerticalScrollRect.Template("Names", items).Filling(Look.Tight, Look.Tight, Look.Tight, Look.Tight) },
        };
        var caption = new Label { Style = Look.Note with { MaxLines = 1 } };
        var ground = Look.Ground(Look.FieldCorner, Look.Saltlight.Key);
        _typeDropdown = new Dropdown { Caption = caption, List = list, Items = items, Item = Source, Target = ground, Colors = Colors(Look.Saltlight.Key), Changed = _ => ShowNewest() };
        _typeDropdown.Add(AllTypes);
        var arrow = Look.Image(IconName.Down, 32, Look.Soft);
        (arrow.Rect.Anchor, arrow.Rect.AnchoredPosition, arrow.Rect.SizeDelta) = (new(1, 0.5f), new(-36, 0), new(32));
        return new SceneObject("Source")
        {
            Components = { ground, _typeDropdown },
            Children = { Look.Words(caption).Filling(left: Look.Between, right: Look.Sections), arrow, list.At(0, Look.SmallHeight + Look.Hair, SourcesWidth, 720) },
        }.Sized(SourcesWidth, Look.SmallHeight);
    }

    private static SceneObject Source(string name, bool isSelected)
    {
        var ground = Look.Ground(Look.ChipCorner, Look.Saltlight.Lift);
        var words = Look.Text(name, Look.Note with { Color = isSelected ? Look.Saltlight.Accent : Look.Ink, MaxLines = 1 }).Filling(left: Look.Tight);
        return new SceneObject(name) { Components = { ground, new Button { Target = ground, Colors = Colors(Look.Saltlight.Lift) } }, Children = { words } }
            .Sized(height: Look.SmallHeight);
    }

    private static ControlColors Colors(Color rest) =>
        new(rest, Look.Saltlight.KeyUnderPointer, Look.Saltlight.KeyPressed, Look.Saltlight.KeyUnderPointer, rest);
}
