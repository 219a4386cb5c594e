/*
 * Works out which part of a screen the notch leaves free, for a simulated phone or for the real
 * screen. GetDevice picks the measurements, then GetRectForScreenEditor turns them to the
 * orientation and scales them to the screen. With Default both rectangles are equal, so the result
 * covers the whole screen in either orientation.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

internal enum SimulatedDeviceSafeArea { NONE, IPHONE_X, IPHONE_XR }

/// <summary>A phone with a notch, to see how a screen looks on it. Held upright, in its own pixels.</summary>
internal readonly record struct SafeAreaDevicesInfos(SimulatedDeviceSafeArea modelType, PixelRect deviceScreenRect, PixelRect safeAreaScreenRect)
{
    public static SafeAreaDevicesInfos IPhoneX { get; } = new(SimulatedDeviceSafeArea.IPHONE_X, new(0, 0, 1125, 2436), new(40, 120, 1025, 2200));

    public static SafeAreaDevicesInfos IPhoneXR { get; } = new(SimulatedDeviceSafeArea.IPHONE_XR, new(0, 0, 828, 1792), new(42, 88, 786, 1616));

    /// <summary>The real screen, without a notch.</summary>
    public static SafeAreaDevicesInfos Default
    {
        get
        {
            var screen = new PixelRect(0, 0, Host.Current.ScreenSize.X, Host.Current.ScreenSize.Y);
            return new(SimulatedDeviceSafeArea.NONE, screen, screen);
        }
    }

    /// <summary>
    /// NONE and undefined values give the real screen.
    /// </summary>
    public static SafeAreaDevicesInfos GetDevice(SimulatedDeviceSafeArea deviceType) => deviceType switch
    {
        SimulatedDeviceSafeArea.IPHONE_XR => IPhoneXR,
        SimulatedDeviceSafeArea.IPHONE_X => IPhoneX,
        _ => Default,
    };

    /// <summary>The safe area for a screen of this size and orientation.</summary>
    public PixelRect GetRectForScreenEditor(Vector2 screenSize, ScreenOrientation screenOrientation)
    {
        var (device, safe) = (deviceScreenRect, safeAreaScreenRect);
        // Lying down, width and height swap and Y turns into X, counted from the opposite end for
        // LandscapeRight. IPhoneX starts at X 120 for LandscapeLeft, but at 2436 - (2200 + 120) =
        // 116 for LandscapeRight.
        var area = screenOrientation switch
        {
            ScreenOrientation.LandscapeRight => new(device.Height - (safe.Height + safe.Y), device.Width - (safe.Width + safe.X), safe.Height, safe.Width),
            ScreenOrientation.LandscapeLeft => new(safe.Y, safe.X, safe.Height, safe.Width),
            _ => safe,
        };
        bool isLying = ScreenTurn.IsLandscape(screenOrientation);
        // Each axis has its own scale, so other proportions stretch the area. A lying IPhoneX
        // shown 1218 wide has scale.X 0.5.
        var scale = screenSize / (isLying ? new Vector2(device.Height, device.Width) : new(device.Width, device.Height));
        return new(scale.X * area.X, scale.Y * area.Y, scale.X * area.Width, scale.Y * area.Height);
    }
}
