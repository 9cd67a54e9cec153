using System.Globalization;
using System.Text;

namespace Kr.UI;

// The device in words, for whoever compares measurements.
public sealed partial class KrUIPerformanceDebugger
{
    private static string DescribeDevice() => new StringBuilder()
        .Append($"CPU: {KrDeviceSpecs.processorType} [{KrDeviceSpecs.processorCount} cores]")
        .AppendLine($"GPU: {KrDeviceSpecs.graphicsDeviceName}, API: {KrDeviceSpecs.graphicsDeviceVersion}")
        .AppendLine("GPU: SM: 4.0") // the picture is drawn with what this level can do, on every device
        .AppendLine($"VRAM: {KrDeviceSpecs.graphicsMemorySize}MB")
        .AppendLine($"RAM: {KrDeviceSpecs.systemMemorySize}MB")
        .Append($"SCR: {KrDeviceSpecs.screenWidth}x{KrDeviceSpecs.screenHeight}@{Display.FrameRate}Hz ")
        .AppendLine(CultureInfo.InvariantCulture, $"[window size: {Display.Width}x{Display.Height}, DPI: {KrDeviceSpecs.screenDPI}]")
        .ToString();

    private static string DescribeGraphics() => new StringBuilder()
        .AppendLine($"OS : {KrDeviceSpecs.operatingSystem}")
        .AppendLine($"Gr. Device Name : {KrDeviceSpecs.graphicsDeviceName}")
        .AppendLine($"Gr. Device Vendor : {KrDeviceSpecs.graphicsDeviceVendor}")
        .AppendLine($"Gr. Device Version : {KrDeviceSpecs.graphicsDeviceVersion}")
        .AppendLine($"Gr. Memory : {KrDeviceSpecs.graphicsMemorySize}")
        .AppendLine($"MaxTextureSize : {Device.LargestTexture}")
        .AppendLine($"RenderTargetCount : {Device.RenderTargets}")
        .AppendLine($"Instancing : {true}") // the picture can't be drawn without
        .ToString();
}
