using Corvelle.Engine;

namespace Corvelle;

/// <summary>Tells at the home that the game server is closed, or soon will be.</summary>
internal sealed class MaintenanceWidget : VantorUI
{
    public enum MaintenanceStatus { None, Planned, In_Progress, In_Progress_Dated }

    public static MaintenanceWidget? Instance => Services.Find<MaintenanceWidget>();

    public MaintenanceStatus Status { get; internal set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
