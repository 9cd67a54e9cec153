using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kr.Engine;

public enum DeviceKind { Unknown, Handheld, Console, Desktop }

/// <summary>Facts about the computer, as shown in reports.</summary>
public static class Device
{
    public static DeviceKind Kind => OperatingSystem.IsAndroid() || OperatingSystem.IsIOS() ? DeviceKind.Handheld : DeviceKind.Desktop;

    public static string System => RuntimeInformation.OSDescription;

    public static string Model { get; } = ReadLine("/sys/devices/virtual/dmi/id/product_name", "") is { Length: > 0 } name
        ? name
        : $"{RuntimeInformation.OSArchitecture} computer"; // its own name may be the player's

    public static string Processor { get; } = ReadProcessor();

    public static int ProcessorCount => Environment.ProcessorCount;

    /// <summary>Main memory in MB.</summary>
    public static int Memory { get; } = SDL_GetSystemRAM();

    /// <summary>Known once there is a window.</summary>
    public static string GraphicsName { get; internal set; } = "";

    public static string GraphicsVendor { get; internal set; } = "";

    public static string GraphicsVersion { get; internal set; } = "";

    /// <summary>Memory of the graphics card in MB; 0 where the driver doesn't tell.</summary>
    public static int GraphicsMemory { get; internal set; }

    public static bool IsOnNetwork => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Connected by a phone network alone, where many pay by the megabyte.</summary>
    public static bool IsOnMobileData => Desktop.Current.IsOnMobileData;

    /// <summary>Connected by cable or Wi-Fi.</summary>
    public static bool IsOnLocalNetwork => IsOnNetwork && !IsOnMobileData;

    /// <summary>The width and height in pixels up to which the graphics device takes a texture.</summary>
    public static int LargestTexture { get; internal set; }

    /// <summary>Pictures that can be drawn at the same time.</summary>
    public static int RenderTargets { get; internal set; }

    /// <summary>The first of the player's languages.</summary>
    public static unsafe SystemLanguage Language
    {
        get
        {
            int count;
            SDL_Locale** locales = SDL_GetPreferredLocales(&count);
            if (locales == null) return SystemLanguage.Unknown;
            try { return count > 0 ? LanguageOf(Marshal.PtrToStringUTF8((nint)locales[0]->language) ?? "") : SystemLanguage.Unknown; }
            finally { SDL_free((nint)locales); }
        }
    }

    private static SystemLanguage LanguageOf(string code) => code switch
    {
        "en" => SystemLanguage.English, "de" => SystemLanguage.German, "fr" => SystemLanguage.French, "it" => SystemLanguage.Italian,
        "es" => SystemLanguage.Spanish, "pt" => SystemLanguage.Portuguese, "nl" => SystemLanguage.Dutch, "ru" => SystemLanguage.Russian,
        "tr" => SystemLanguage.Turkish, "ja" => SystemLanguage.Japanese, "ko" => SystemLanguage.Korean, "zh" => SystemLanguage.Chinese,
        _ => SystemLanguage.Unknown,
    };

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
