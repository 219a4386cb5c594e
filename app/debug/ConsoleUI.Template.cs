/*
 * Creates the objects of the console and connects its controls to the methods that react to them.
 * GoToState calls Build at the first opening, while the root is still inactive, and from then on
 * only switches the password prompt and the log view on or off. BuildLog sets _logScroll and,
 * through BuildSources, _typeDropdown; both are null before that, so refreshing, filtering and key
 * handling depend on Build having run.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class ConsoleUI
{
    /// <summary>
    /// Shared by the field and its list, so that both have the same width.
    /// </summary>
    private const float SourcesWidth = 400;

    /// <summary>Builds the console on its own canvas in front of everything else, where it stays until the app quits.</summary>
    private void Build()
    {
        _consoleRootUI.With(new Canvas { Order = ZOrder.Device, OverridesOrder = true }, new HitTester(), new Picture { Color = Theme.Saltlight.Background });
        _consoleRootUI.Children.AddRange([BuildPassword().Filling(), BuildLog().Filling(Theme.GroupGap, Theme.GroupGap, Theme.GroupGap, Theme.GroupGap)]);
        // GoToState builds only while the root has no scene, and KeepKeys acts only while this
        // sheet is on top.
        DeviceSheet.Open(_consoleRootUI.Filling());
        Host.Current.Resized += ShowNewest;      // the lines wrap differently, so the end of the log has moved
        // Otherwise a resize would still call ShowNewest on the destroyed component.
        WhenDestroyed(() => Host.Current.Resized -= ShowNewest);
    }

    /// <summary>
    /// Cancelling and a wrong password both lead to State.IDLE, which closes the console. GoToState
    /// empties the field at each of these changes, so no typed password remains in it.
    /// </summary>
    private SceneObject BuildPassword()
    {
        _passwordInput.Submitted = _ => ValidatePassword();
        _passwordInput.Cancelled = WrongPassword;
        var panel = Theme.Panel(
            Theme.TextField("PasswordField", _passwordInput, "Password", Theme.Saltlight),
            Theme.Buttons(
                Theme.Button("Cancel", WrongPassword, palette: Theme.Saltlight),
                Theme.Button("Open", ValidatePassword, ButtonKind.Primary, palette: Theme.Saltlight)))
                .Sized(width: 800);
        _consolePasswordUI.Components.Add(new LayoutGroup { Alignment = new(0.5f) });
        _consolePasswordUI.Children.Add(panel);
        return _consolePasswordUI;
    }

    private SceneObject BuildLog()
    {
        _commandInput.Submitted = _ => DoCommand();
        // The first cancel closes an open source list, the next one the console. KeepKeys leaves
        // Escape alone while the list is open, so it doesn't close the console first.
        _commandInput.Cancelled = () =>
        {
            if (_typeDropdown.IsOpen)
                _typeDropdown.Close();
            else
                Close();
        };
        _logLines.Style = Theme.Note with { Font = Theme.Regular, Alignment = default };
        // The entries ask for no height of their own and get what the two rows of fixed height
        // leave, however long the log is.
        var lines = AIOVerticalScrollRect.Template("Entries", Theme.Column("Lines", 0, Theme.Text(_logLines)))
            .With(new LayoutElement { PreferredHeight = 0, FlexibleHeight = 1 });
        _logScroll = lines.Get<AIOVerticalScrollRect>()!;

        var colors = LogFormatAsset.Instance;
        var levels = Theme.Row("Levels", Theme.CardGap,
            Level("Debug", _toggleDebug, LogLevel.DEBUG, colors.debugColor), Level("Warning", _toggleWarning, LogLevel.WARNING, colors.warningColor),
            Level("Error", _toggleError, LogLevel.ERROR, colors.errorColor), BuildSources());
        var commands = Theme.Row("Commands", Theme.SmallGap,
            Theme.TextField("Command", _commandInput, "/help", Theme.Saltlight),
            Theme.Button("Ids", DisplayIds, palette: Theme.Saltlight).Sized(width: 160),
            Theme.Button("Close", Close, palette: Theme.Saltlight).Sized(width: 200))
                .Arranged(widths: ChildSize.Fit);
        _consoleLogUI.Components.Add(new LayoutGroup { Flow = Flow.Column, Spacing = Theme.CardGap, Widths = ChildSize.Fit, Heights = ChildSize.Fit });
        _consoleLogUI.Children.AddRange([levels.Sized(height: Theme.ButtonHeight), lines, commands.Sized(height: Theme.ButtonHeight)]);
        return _consoleLogUI;
    }

    /// <summary>
    /// The toggle starts switched on to agree with PassesFilters, which counts a level as on until
    /// Filter has stored something else for it. A change goes to Filter, which also scrolls to the
    /// newest entry.
    /// </summary>
    private SceneObject Level(string name, Toggle toggle, LogLevel level, Color color)
    {
        toggle.SetQuietly(true);
        toggle.Changed = isOn => Filter(level, isOn);
        return Theme.Row(name, Theme.SmallGap, Theme.Toggle($"{name}Toggle", toggle, Theme.Saltlight), Theme.Text(name, Theme.Note with { Color = color }));
    }

    /// <summary>
    /// The list starts with AllTypes alone. PassesFilters adds a source when a refresh meets the
    /// first entry of that type.
    /// </summary>
    private SceneObject BuildSources()
    {
        var items = Theme.Column("Sources", 0);
        // The open list covers the log lines, which come later in the tree, so it has a canvas
        // with its own order.
        var list = new SceneObject("List")
        {
            Components =
            {
                new Canvas { Order = ZOrder.Device, OverridesOrder = true },
                OuterEffect.Shadow(Theme.CardCorner),
                Theme.Background(Theme.CardCorner, Theme.Saltlight.Lift),
            },
            Children = { AIOVerticalScrollRect.Template("Names", items).Filling(Theme.SmallGap, Theme.SmallGap, Theme.SmallGap, Theme.SmallGap) },
        };
        var caption = new Label { Style = Theme.Note with { MaxLines = 1 } };
        var ground = Theme.Background(Theme.FieldCorner, Theme.Saltlight.Key);
        _typeDropdown = new Dropdown
        {
            Caption = caption,
            List = list,
            Items = items,
            Item = Source,
            Target = ground,
            Colors = Colors(Theme.Saltlight.Key),
            Changed = _ => ShowNewest(),
        };
        // Has to be added first: PassesFilters reads a negative selection as index 0, which must
        // stand for all sources. With a real source there, an unselected dropdown would hide the
        // entries of the others.
        _typeDropdown.Add(AllTypes);
        var arrow = Theme.Image(IconName.Down, 32, Theme.SecondaryTextColor);
        arrow.Rect.Anchor = new(1, 0.5f);
        arrow.Rect.AnchoredPosition = new(-36, 0);
        arrow.Rect.SizeDelta = new(32);
        return new SceneObject("Source")
        {
            Components = { ground, _typeDropdown },
            Children =
            {
                Theme.Text(caption).Filling(left: Theme.CardGap, right: Theme.SectionGap),
                arrow,
                list.At(0, Theme.SmallHeight + Theme.TinyGap, SourcesWidth, 720),
            },
        }.Sized(SourcesWidth, Theme.SmallHeight);
    }

    /// <summary>
    /// Makes the row for one name in the list. Its resting colour is that of the list's background,
    /// so a row stands out only when it is used; the selected one is marked by its text colour.
    /// </summary>
    private static SceneObject Source(string name, bool isSelected)
    {
        var ground = Theme.Background(Theme.ChipCorner, Theme.Saltlight.Lift);
        var words = Theme.Text(name, Theme.Note with { Color = isSelected ? Theme.Saltlight.Accent : Theme.Ink, MaxLines = 1 }).Filling(left: Theme.SmallGap);
        return new SceneObject(name) { Components = { ground, new Button { Target = ground, Colors = Colors(Theme.Saltlight.Lift) } }, Children = { words } }
            .Sized(height: Theme.SmallHeight);
    }

    /// <summary>
    /// Callers pass the colour that they also gave to the control's background, Key for the field
    /// and Lift for a row, so that both agree at rest.
    /// </summary>
    private static ControlColors Colors(Color rest) =>
        new(rest, Theme.Saltlight.KeyUnderPointer, Theme.Saltlight.KeyPressed, Theme.Saltlight.KeyUnderPointer, rest);
}
