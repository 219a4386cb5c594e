using Corvelle.Engine;

namespace Corvelle;

/// <summary>News from the game server.</summary>
internal sealed class UI_Actus : VantorComponent
{
    public static UI_Actus? Instance => Services.Find<UI_Actus>();

    public string Text { get; set; } = "";

    protected override void OnCreate() => Services.Set(this);

    protected override void OnDestroy() => Services.Remove(this);
}
