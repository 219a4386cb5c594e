using Corvelle.Engine;

namespace Corvelle;

/// <summary>A canvas above all others, for panels that belong to the device and not to the app. It survives a change of scenes.</summary>
internal sealed class DeviceSheet : Component
{
    private readonly CanvasScaler _scaler = new();

    public static void Open(SceneObject content)
    {
        var sheet = new DeviceSheet();
        var root = new SceneObject("Device")
        {
            Components = { new Canvas { Order = ZOrder.Device }, sheet._scaler, new HitTester(), new AccessibilityCanvasScalerProcessScript(), sheet },
            Children = { content },
        };
        root.SurviveLoads();
    }

    /// <summary>Whether no other panel covers this one, so that it should get the key presses.</summary>
    public static bool IsOnTop(SceneObject content)
    {
        var hit = Pointer.Find(Host.Current.ScreenSize / 2);
        while (hit != null && hit != content)
            hit = hit.Parent;
        return hit != null;
    }

    protected override void OnCreate()
    {
        Turn();
        Host.Current.Resized += Turn;
        WhenDestroyed(() => Host.Current.Resized -= Turn);
    }

    protected override void OnAfterFrame()
    {
        if (Owner.Children.Count == 0)
            Owner.Destroy();
    }

    private void Turn()
    {
        var (size, window) = (_scaler.Reference, Host.Current.ScreenSize);
        if (size.X > size.Y != window.X > window.Y)
            _scaler.Reference = new(size.Y, size.X);
    }
}
