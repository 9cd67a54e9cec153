using System.Text;

namespace Kr;

/// <summary>The device that the game runs on: its kind, screen and memory. Read once, at the first use.</summary>
public static class KrDeviceSpecs
{
    private const float maxPhoneScreenSize = 7, WIDE = 1.6f;
    private const int LOW_MEMORY = 1537;

    public static readonly DeviceKind deviceType = Device.Kind;
    public static readonly string operatingSystem = Device.System;
    public static readonly int screenWidth = Display.Width, screenHeight = Display.Height;
    public static readonly float screenDPI = Display.Dpi;

    /// <summary>The length of the screen's diagonal, in inches.</summary>
    public static readonly float screenSizeInch = GetSizeInInches(screenWidth, screenHeight, screenDPI);

    /// <summary>The part of the screen that no notch covers, in pixels.</summary>
    public static readonly Area safeArea = GetSafeArea();
    public static readonly bool isPhone = screenSizeInch <= maxPhoneScreenSize;
    public static readonly bool isWideScreen = (float)screenWidth / screenHeight >= WIDE;
    public static readonly string deviceModel = Device.Model;

    /// <summary>The memory of the device, in megabytes.</summary>
    public static readonly int systemMemorySize = Device.Memory;
    public static readonly int processorCount = Device.ProcessorCount;
    public static readonly string processorType = Device.Processor;
    public static readonly string graphicsDeviceName = Device.GraphicsName, graphicsDeviceVendor = Device.GraphicsVendor,
        graphicsDeviceVersion = Device.GraphicsVersion;
    public static readonly bool isLowMemoryDevice = CheckIfLowMemory();

    public static bool CheckIfLowMemory() => LaunchOptions.Current.HasLowMemory || systemMemorySize < LOW_MEMORY;

    internal static float GetSizeInInches(int width, int height, float dpi) =>
        MathF.Round(MathF.Sqrt(width * width + height * height) / dpi, 2);

    public static Area GetSafeArea()
    {
        (Vector2 corner, Vector2 size) = Display.SafeArea;
        return ClampSafeArea(new Area(corner.X, screenHeight - corner.Y - size.Y, size.X, size.Y), screenWidth, screenHeight);
    }

    /// <summary>Some systems tell of an area that is larger than the screen.</summary>
    internal static Area ClampSafeArea(Area told, int width, int height)
    {
        float x = Math.Max(told.X, 0), y = Math.Max(told.Y, 0);
        var area = new Area(x, y, Math.Min(told.Width, width - x), Math.Min(told.Height, height - y));
        if (area != told) Log.Warning($"WARNING: SafeFrame {told} is set to larger values than the actual screen size {width} x {height}!");
        return area;
    }

    /// <summary>The device in words, for reports.</summary>
    public static string GetString(bool withColor) => new StringBuilder()
        .AppendLine(withColor ? "<color=#FFCC00FF>System Specs</color>" : "System Specs")
        .AppendLine($"DeviceType: {deviceType}")
        .AppendLine($"DeviceModel: {deviceModel}")
        .AppendLine($"OperatingSystem: {operatingSystem}")
        .AppendLine($"SystemMemory: {systemMemorySize}")
        .AppendLine($"ProcessorType: {processorType}")
        .AppendLine($"CPU Cores: {processorCount}")
        .AppendLine($"Gfx-DeviceName: {graphicsDeviceName}")
        .AppendLine($"Gfx-DeviceVendor: {graphicsDeviceVendor}")
        .AppendLine($"Gfx-DeviceVersion: {graphicsDeviceVersion}")
        .AppendLine($"Low Memory Device: {isLowMemoryDevice}")
        .AppendLine($"Is Phone: {isPhone}")
        .AppendLine($"Is WideScreen: {isWideScreen}")
        .AppendLine($"SafeArea: {safeArea}")
        .ToString();
}
