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
        .AppendLine("NPotSupport : Full") // this and the rest come with OpenGL 3.3, on which the game runs; it has no numbers of devices
        .AppendLine($"RenderTargetCount : {Device.RenderTargets}")
        .AppendLine($"3D Textures : {true}")
        .AppendLine($"ComputeShader : {false}")
        .AppendLine($"ImageEffects : {true}")
        .AppendLine($"Instancing : {true}")
        .AppendLine($"RenderToCubemap : {true}")
        .AppendLine($"Shadows : {true}")
        .AppendLine($"SparseTextures : {false}")
        .ToString();
}
