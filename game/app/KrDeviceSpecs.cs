/*
 * Gathers what Device, Display and LaunchOptions tell into static read-only fields, and derives
 * from them the size in inches, the safe area and the flags for phones, wide screens and low
 * memory. Static fields are initialised from top to bottom, so a derived field must stand below
 * those it reads; moved above them, it would silently work with zeros. GetString puts the values
 * into one text, which KrAdministration logs during its Init.
 */
using System.Text;

namespace Kr;

/// <summary>The device that the game runs on: its kind, screen and memory. Read once, at the first use.</summary>
public static class KrDeviceSpecs
{
    private const float maxPhoneScreenSize = 7, Wide = 1.6f;
    /// <summary>
    /// In megabytes, the first amount that no longer counts as low: 1536 is low, 1537 is not.
    /// </summary>
    private const int LowMemory = 1537;

    public static readonly DeviceKind deviceType = Device.Kind;
    public static readonly string operatingSystem = Device.System;
    public static readonly int screenWidth = Display.Width, screenHeight = Display.Height;
    public static readonly float screenDPI = Display.Dpi;

    /// <summary>The length of the screen's diagonal, in inches.</summary>
    public static readonly float screenSizeInch = GetSizeInInches(screenWidth, screenHeight, screenDPI);

    /// <summary>The part of the screen that no notch covers, in pixels.</summary>
    public static readonly Area safeArea = GetSafeArea();
    public static readonly bool isPhone = screenSizeInch <= maxPhoneScreenSize;
    /// <summary>
    /// The cast keeps the fraction, since whole numbers would make 1920 / 1080 just 1. That screen
    /// has 1.78 and is wide, 1024 x 768 has 1.33 and is not; a screen held upright stays below 1.
    /// </summary>
    public static readonly bool isWideScreen = (float)screenWidth / screenHeight >= Wide;
    public static readonly string deviceModel = Device.Model;

    /// <summary>The memory of the device, in megabytes.</summary>
    public static readonly int systemMemorySize = Device.Memory;
    public static readonly int processorCount = Device.ProcessorCount;
    public static readonly string processorType = Device.Processor;
    /// <summary>
    /// KrAutoQuality sends this name to its service or looks for parts of it in its table of slow
    /// cards, so a changed text can change the quality that is picked.
    /// </summary>
    public static readonly string graphicsDeviceName = Device.GraphicsName, graphicsDeviceVendor = Device.GraphicsVendor,
        graphicsDeviceVersion = Device.GraphicsVersion;

    /// <summary>Memory of the graphics card in megabytes; 0 where the driver doesn't tell.</summary>
    public static readonly int graphicsMemorySize = Device.GraphicsMemory;
    /// <summary>
    /// Must stay below systemMemorySize: read too early, that would be 0, and every device would
    /// count as low on memory.
    /// </summary>
    public static readonly bool isLowMemoryDevice = CheckIfLowMemory();

    /// <summary>What runs the game's code.</summary>
    public static readonly string scriptingBackend = GetScriptingBackend();

    public static string GetScriptingBackend() => System.Runtime.InteropServices.RuntimeInformation.FrameworkDescription;

    /// <summary>
    /// The launch option can only add to the test: it makes a device with plenty of memory count as
    /// low, but can't lift one that is below the limit.
    /// </summary>
    public static bool CheckIfLowMemory() => LaunchOptions.Current.HasLowMemory || systemMemorySize < LowMemory;

    /// <summary>
    /// Pythagoras in pixels, divided by the pixels per inch: 1920 x 1080 at 320 dpi has a diagonal
    /// of 2202.9 pixels, which gives 6.88 inches and so a phone. A dpi of 0 gives infinity, which
    /// is no phone.
    /// </summary>
    internal static float GetSizeInInches(int width, int height, float dpi) =>
        MathF.Round(MathF.Sqrt(width * width + height * height) / dpi, 2);

    public static Area GetSafeArea()
    {
        (Vector2 corner, Vector2 size) = Display.SafeArea;
        // Turns the vertical axis over, so that y counts from the opposite edge: on a screen 1080
        // high, a corner at 60 with a height of 1000 becomes 1080 - 60 - 1000 = 20.
        return ClampSafeArea(new Area(corner.X, screenHeight - corner.Y - size.Y, size.X, size.Y), screenWidth, screenHeight);
    }

    /// <summary>Some systems tell of an area that is larger than the screen.</summary>
    internal static Area ClampSafeArea(Area told, int width, int height)
    {
        float x = told.X, y = told.Y, w = told.Width, h = told.Height;
        string wide = $"&& KrDeviceSpecs.screenWidth =  {width}!", high = $"&& KrDeviceSpecs.screenHeight =  {height}!";
        // The corner comes before the size, because the last two tests add the corrected corner to
        // the corrected size. Each message is put together before its call, and so tells the value
        // as it was before that correction.
        Correct(ref x, x < 0, 0, $"is set to negative values (SafeArea.x = {x}!");
        Correct(ref y, y < 0, 0, $"is set to negative values (SafeArea.y = {y}!");
        Correct(ref w, w > width, width, $"width is set to larger value than its actual screen size (SafeArea.width = {w} {wide}");
        Correct(ref h, h > height, height, $"height is set to larger value than its actual screen size (SafeArea.height = {h} {high}");
        // Catches an area that is not too wide but begins too far in: on a screen 1000 wide, x =
        // 50 and w = 1000 pass the test above but end at 1050, so w shrinks to 950 and the corner
        // stays.
        Correct(ref w, x + w > width, width - x,
            $"width and Offset are set to larger value than the actual screen size (SafeArea.x = {x} + SafeArea.width = {w} {wide}");
        Correct(ref h, y + h > height, height - y,
            $"height and Offset are set to larger value than the actual screen size (SafeArea.y = {y} + SafeArea.height = {h} {high}");
        return new(x, y, w, h);
    }

    private static void Correct(ref float value, bool isWrong, float right, string warning)
    {
        if (!isWrong) return;
        Log.Warning("WARNING: SafeFrame " + warning);
        value = right;
    }

    /// <summary>The device in words, for reports.</summary>
    public static string GetString(bool withColor) => new StringBuilder()
        .AppendLine(withColor ? "<color=#FFCC00FF>System Specs</color>" : "System Specs")
        .AppendLine($"DeviceType: DeviceType: {deviceType}")
        .AppendLine($"DeviceModel: {deviceModel}")
        .AppendLine($"OperatingSystem: {operatingSystem}")
        .AppendLine($"SystemMemory: {systemMemorySize}")
        .AppendLine($"ProcessorType: {processorType}")
        .AppendLine($"CPU Cores: {processorCount}")
        .AppendLine($"Gfx-DeviceName: {graphicsDeviceName}")
        .AppendLine($"Gfx-DeviceVendor: {graphicsDeviceVendor}")
        .AppendLine($"Gfx-DeviceVersion: {graphicsDeviceVersion}")
        .AppendLine($"Gfx-Memory: {graphicsMemorySize}")
        .AppendLine($"Supports Instancing: {true}") // the picture can't be drawn without
        .AppendLine($"Scripting Backend: {scriptingBackend}")
        .AppendLine($"Low Memory Device: {isLowMemoryDevice}")
        .AppendLine($"Is Phone: {isPhone}")
        .AppendLine($"Is WideScreen: {isWideScreen}")
        .AppendLine($"SafeArea: {safeArea}")
        .AppendLine()
        .AppendLine($"InstallerName: {Path.GetFileName(Environment.ProcessPath)}")
        .AppendLine($"InstallerMode: {(KrAdministration.DevelopmentBuild ? "DeveloperBuild" : "Store")}")
        .AppendLine($"Build GUID: {typeof(KrDeviceSpecs).Module.ModuleVersionId}")
        .ToString();
}
