using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Kr.Engine;

public enum DeviceKind { Unknown, Handheld, Console, Desktop }

/// <summary>Facts about the computer, as shown in reports.</summary>
public static class Device
{
    public static DeviceKind Kind => OperatingSystem.IsAndroid() || OperatingSystem.IsIOS() ? DeviceKind.Handheld : DeviceKind.Desktop;

    public static string System => RuntimeInformation.OSDescription;

    public static string Model { get; } = ReadLine("/sys/devices/virtual/dmi/id/product_name", "") is { Length: > 0 } name ? name : Environment.MachineName;

    public static string Processor { get; } = ReadProcessor();

    public static int ProcessorCount => Environment.ProcessorCount;

    /// <summary>Main memory in MB.</summary>
    public static int Memory { get; } = SDL_GetSystemRAM();

    /// <summary>Known once there is a window.</summary>
    public static string GraphicsName { get; internal set; } = "";

    public static string GraphicsVendor { get; internal set; } = "";

    public static string GraphicsVersion { get; internal set; } = "";

    private static string ReadProcessor()
    {
        string line = ReadLine("/proc/cpuinfo", "model name");
        return line.Length > 0 ? line[(line.IndexOf(':') + 1)..].Trim()
            : Environment.GetEnvironmentVariable("PROCESSOR_IDENTIFIER") ?? RuntimeInformation.ProcessArchitecture.ToString();
    }

    private static string ReadLine(string path, string start)
    {
        try { return File.ReadLines(path).FirstOrDefault(l => l.StartsWith(start, StringComparison.Ordinal)) ?? ""; }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return ""; }
    }
}
