using Corvelle.Engine;

namespace Corvelle;

/// <summary>The window that shows the log. It outlives scenes.</summary>
internal sealed class ConsoleUI : VantorComponent
{
    /// <summary>Made at its first use; none when the program is ending.</summary>
    public static ConsoleUI? Instance
    {
        get
        {
            if (Services.Find<ConsoleUI>() is { } living)
                return living;
            if (Host.Current.IsQuitting)
                return null;
            var template = Template();
            Services.Set(template.Get<ConsoleUI>()!);
            template.SurviveLoads();
            return Services.Find<ConsoleUI>();
        }
    }

    public static SceneObject Template() => new("Console") { Components = { new ConsoleUI() } };

    protected override void OnDestroy() => Services.Remove(this);
}
