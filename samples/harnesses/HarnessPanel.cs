/*
 * Turns a harness into a panel by reflection, so a new field or method in a harness needs no code
 * here. Build places the harness itself in the panel, then adds a row for each setting and a
 * button for each operation. Read and Write convert between a field's value and its text. Answer
 * listens to the log and shows what a press has caused.
 */
using System.Globalization;
using System.Reflection;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Builds a harness's panel: a text field for each internal field, a button for each public method without parameters, the latest log entry.</summary>
internal static class HarnessPanel
{
    /// <summary>
    /// DeclaredOnly leaves out inherited members, such as _launchTest of SingleTest. Without
    /// BindingFlags.Static, static members such as a Create method don't appear either.
    /// </summary>
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static SceneObject Build(VantorComponent harness)
    {
        var type = harness.GetType();
        var panel = Theme.Column(type.Name, Theme.SmallGap, Theme.Text(type.Name, Theme.SectionTitle));
        panel.Components.Add(harness);
        foreach (var setting in type.GetFields(Own).Where(static field => field.IsAssembly))
            panel.Children.Add(Setting(harness, setting));
        var answer = new Answer(type.Name);
        var buttons = Theme.Row("Operations", Theme.SmallGap);
        (buttons.Get<LayoutGroup>()!.Flow, buttons.Get<LayoutGroup>()!.Alignment) = (Flow.Wrap, new(0, 1));
        // IsSpecialName excludes property accessors, and the return type excludes coroutines. In
        // the button's combined action Await comes first, so the time of the press is set before
        // the operation writes its first log entry.
        foreach (var operation in type.GetMethods(Own)
            .Where(static method => method is { IsPublic: true, IsSpecialName: false } && method.ReturnType == typeof(void) && method.GetParameters() is []))
            buttons.Children.Add(Theme.Button($"{type.Name}.{operation.Name}", answer.Await + Does(harness, operation),
                words: new Label { Text = operation.Name }));
        panel.Children.AddRange([buttons, Theme.Text(answer.Line, "Answer").With(answer)]);
        return panel;
    }

    /// <summary>
    /// LaunchTest only sets the flag, and SingleTest.OnFrame then runs the test in a frame. Other
    /// operations run directly in the press.
    /// </summary>
    private static Action Does(VantorComponent harness, MethodInfo operation) => harness is SingleTest test && operation.Name == nameof(test.LaunchTest)
        ? () => test._launchTest = true
        : operation.CreateDelegate<Action>(harness);

    private static SceneObject Setting(VantorComponent harness, FieldInfo setting)
    {
        var field = new TextField { Changed = text => setting.SetValue(harness, Read(text, setting.FieldType)) };
        field.SetQuietly(Write(setting.GetValue(harness)));
        var name = Theme.Text(setting.Name, Parts.Body).Sized(width: 400);
        var row = Theme.Row(setting.Name, Theme.SmallGap, name, Theme.TextField($"{harness.GetType().Name}.{setting.Name}", field));
        row.Get<LayoutGroup>()!.Widths = ChildSize.Fit;
        return row;
    }

    /// <summary>Converts a text to a setting. Lists are written "a, b", preferences "a=1, b=2". Invalid items are left out, invalid numbers become 0.</summary>
    private static object Read(string text, Type type)
    {
        // "a, , b" gives two items. For preferences, "a=1, b, c=2=3" keeps only a, because the
        // other items don't split into exactly two parts.
        string[] items = text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        return type == typeof(int) ? ReadNumber(text)
            : type == typeof(List<string>) ? items.ToList()
            : type == typeof(List<PrefsItem>) ? items.Select(static item => item.Split('=')).Where(static item => item.Length == 2)
                .Select(static item => new PrefsItem(item[0], ReadNumber(item[1]))).ToList()
            : text;
    }

    /// <summary>
    /// A number outside the range of int, such as 3000000000, also gives 0.
    /// </summary>
    private static int ReadNumber(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>
    /// Writes the format that Read understands, so that an edited list starts from its current
    /// items.
    /// </summary>
    private static string Write(object? value) => value switch
    {
        List<string> names => string.Join(", ", names),
        List<PrefsItem> items => string.Join(", ", items.Select(static item => $"{item.key}={item.value}")),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    /// <summary>Shows the latest log entry of a harness, or any entry within a second after one of its buttons was pressed.</summary>
    private sealed class Answer(string harness) : VantorComponent
    {
        private const double SecondsAfterPress = 1;

        /// <summary>
        /// Before the first press the elapsed time is infinite, so foreign entries aren't shown.
        /// </summary>
        private double _pressedAt = double.NegativeInfinity;

        public Label Line { get; } = new() { Style = Theme.Note };

        public void Await() => _pressedAt = Host.Current.Time;

        protected override void OnCreate()
        {
            LogManager.Instance.OnLogUpdate += Tell;
            WhenDestroyed(() => LogManager.Instance.OnLogUpdate -= Tell);
        }

        private void Tell(LogInfos? entry)
        {
            // Log entries of the engine begin with the name of the class.
            bool isMeant = entry?.type == harness || entry?.infos.StartsWith($"{harness}:", StringComparison.Ordinal) == true;
            // After a press at 12.0, a foreign entry at 12.6 is shown, one at 13.0 isn't.
            if (entry != null && (isMeant || Host.Current.Time - _pressedAt < SecondsAfterPress))
                Line.Text = $"{entry.infos} {entry.details}";
        }
    }
}
