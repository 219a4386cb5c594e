using System.Globalization;
using System.Reflection;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A harness with a field for each of its settings and a button for each thing it does.</summary>
internal static class HarnessPanel
{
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
        foreach (var operation in type.GetMethods(Own).Where(static method => method is { IsPublic: true, IsSpecialName: false } && method.ReturnType == typeof(void) && method.GetParameters() is []))
            buttons.Children.Add(Theme.Button($"{type.Name}.{operation.Name}", answer.Await + Does(harness, operation), words: new Label { Text = operation.Name }));
        panel.Children.AddRange([buttons, Theme.Text(answer.Line, "Answer").With(answer)]);
        return panel;
    }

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

    /// <summary>Lists are written "a, b" and numbers with a name "a=1, b=2". What can't be read is as if it weren't there.</summary>
    private static object Read(string text, Type type)
    {
        string[] items = text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        return type == typeof(int) ? ReadNumber(text)
            : type == typeof(List<string>) ? items.ToList()
            : type == typeof(List<PrefsItem>) ? items.Select(static item => item.Split('=')).Where(static item => item.Length == 2).Select(static item => new PrefsItem(item[0], ReadNumber(item[1]))).ToList()
            : text;
    }

    private static int ReadNumber(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : 0;

    private static string Write(object? value) => value switch
    {
        List<string> names => string.Join(", ", names),
        List<PrefsItem> items => string.Join(", ", items.Select(static item => $"{item.key}={item.value}")),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    /// <summary>Many buttons only write into the log: its last line about a harness, or just after a press there.</summary>
    private sealed class Answer(string harness) : VantorComponent
    {
        private const double SecondsAfterPress = 1;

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
            // What the engine says for a class begins with its name.
            bool isMeant = entry?.type == harness || entry?.infos.StartsWith($"{harness}:", StringComparison.Ordinal) == true;
            if (entry != null && (isMeant || Host.Current.Time - _pressedAt < SecondsAfterPress))
                Line.Text = $"{entry.infos} {entry.details}";
        }
    }
}
