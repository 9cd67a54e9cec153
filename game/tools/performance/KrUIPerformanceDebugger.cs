/*
 * Keeps frame rate and memory figures and turns them into rich text for the HUD. Two endless
 * coroutines feed it: one counts pictures over about a second and passes the rate to UpdateFPS,
 * the other takes a new memory reading. Both clear isWritten to mark the text as stale. RefreshGUI
 * may then be called in each frame, as it composes the text only when that flag is clear and sets
 * it again afterwards.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace Kr.UI;

/// <summary>Measures frame rate and memory, and writes them on the HUD.</summary>
public sealed class KrUIPerformanceDebugger
{
    private const int SecondsKept = 60;

    /// <summary>The text is shown and kept current.</summary>
    public static bool active = true;

    [Unused] public bool showDeviceInfos;

    /// <summary>Shows also what the graphics device can do.</summary>
    [Unused] public bool showAdvancedInfos;
    [Unused] public Action<KrFPSLevel>? onFPSLevelChange;

    private readonly StringBuilder text = new(512);
    /// <summary>
    /// Both descriptions are composed once, when the object is made, and reused in each text.
    /// </summary>
    private readonly string deviceInfos = DescribeDevice();
    private readonly string advancedInfos = DescribeGraphics();
    /// <summary>
    /// A struct that is changed in place: were this field readonly, the assignments in UpdateFPS
    /// would not compile.
    /// </summary>
    private KrFPS fpsData = new(warningLevel: 25, criticalLevel: 15, SecondsKept);
    private KrMemory memoryData = KrMemory.Now();
    private bool isWritten;

    /// <summary>
    /// Hands out a copy of the numbers, but the copy shares its samples array with the field.
    /// </summary>
    public KrFPS FpsData => fpsData;

    public IEnumerator UpdateFPSCounter()
    {
        while (true)
        {
            double start = Clock.UnscaledNow;
            int pictures = Display.Pictures;
            yield return Wait.Seconds(1);
            // Divides by the time that really passed, since the wait can overrun: 61 pictures in
            // 1.02 s give 59.8, cut to 59.
            UpdateFPS((int)((Display.Pictures - pictures) / (Clock.UnscaledNow - start)));
        }
    }

    public IEnumerator UpdateMemoryCounter()
    {
        while (true)
        {
            // Read before the wait, so a figure from the coroutine's first step is there at once.
            memoryData = KrMemory.Now();
            isWritten = false;
            yield return Wait.Seconds(1);
        }
    }

    internal void UpdateFPS(int measured)
    {
        fpsData.current = measured;
        fpsData.last = measured;
        // A second without pictures leaves the level, minimum and maximum as they were, yet it
        // still enters the samples as 0.
        if (measured != 0)
        {
            // The critical limit is inclusive and the warning limit is not: with 15 and 25, a rate
            // of 15 is critical, 16 to 24 a warning, and 25 normal.
            KrFPSLevel level = measured <= fpsData.criticalLevel ? KrFPSLevel.Critical
                : measured < fpsData.warningLevel ? KrFPSLevel.Warning
                : KrFPSLevel.Normal;
            // Listeners hear only of changes, and the new level is stored before they are called.
            if (level != fpsData.level)
            {
                fpsData.level = level;
                onFPSLevelChange?.Invoke(level);
            }
            if (fpsData.last < fpsData.min) fpsData.min = fpsData.last;
            else if (fpsData.last > fpsData.max) fpsData.max = fpsData.last;
        }
        // Whole milliseconds, cut off: 60 gives 16. Zero is caught first because the integer
        // division would throw.
        fpsData.milliSeconds = measured == 0 ? 0 : 1000 / measured;
        // The index wraps, so with 60 slots the 61st sample overwrites the first.
        fpsData.samples[fpsData.currentSample++ % fpsData.samples.Length] = fpsData.last;
        fpsData.averange = GetAverangeFromSamples();
        isWritten = false;
    }

    /// <summary>
    /// The cast to float keeps the fraction for rounding: a sum of 1790 over 60 slots is 29.83 and
    /// gives 30, where integer division would give 29.
    /// </summary>
    public int GetAverangeFromSamples() => (int)MathF.Round((float)fpsData.samples.Sum() / fpsData.samples.Length);

    /// <summary>Called in each frame; the text changes once a second.</summary>
    public void RefreshGUI()
    {
        // While the text is off or the HUD is missing the flag stays clear, so the latest figures
        // are written as soon as both are there.
        if (!active || isWritten || !KrUIHUDController.Instance) return;
        KrUIHUDController.Instance.labelPerformanceDebugger.Content = Write();
        isWritten = true;
    }

    private string Write()
    {
        text.Clear();
        IFormatProvider plain = CultureInfo.InvariantCulture;
        text.Append(plain, $"<b>FPS: {fpsData.current} [{fpsData.milliSeconds} ms] ");
        // The minimum starts at int.MaxValue so that any first rate is lower; until then 0 is
        // shown.
        text.Append(plain, $"(min: {(fpsData.min == int.MaxValue ? 0 : fpsData.min)} - max: {fpsData.max})</b>\n");
        text.Append(plain, $"<b>Objects: {memoryData.objectUsedSize} MB</b>\n");
        // The shift by 20 turns bytes into units of 1,048,576 bytes, so 268,435,456 reads as 256.
        // The usage is already a percentage.
        text.Append(plain, $"<b>Heap: {memoryData.heapUsage:#}% - ({memoryData.heapUsedSize >> 20}/{memoryData.heapSize >> 20} MB)</b>\n");
        text.Append(plain,
            $"<b>Memory: {memoryData.memoryUsage:#}% - ({memoryData.memoryUsedSize >> 20}/{memoryData.memorySize >> 20} MB)</b>\n");
        if (showDeviceInfos) text.Append(deviceInfos);
        if (showAdvancedInfos) text.Append(advancedInfos);
        return text.ToString();
    }

    // The device in words, for whoever compares measurements.

    private static string DescribeDevice() => new StringBuilder()
        .Append($"CPU: {KrDeviceSpecs.processorType} [{KrDeviceSpecs.processorCount} cores]")
        .AppendLine($"GPU: {KrDeviceSpecs.graphicsDeviceName}, API: {KrDeviceSpecs.graphicsDeviceVersion}")
        .AppendLine("GPU: SM: 4.0") // the picture is drawn with what this level can do, on every device
        .AppendLine($"VRAM: {KrDeviceSpecs.graphicsMemorySize}MB")
        .AppendLine($"RAM: {KrDeviceSpecs.systemMemorySize}MB")
        .Append($"SCR: {KrDeviceSpecs.screenWidth}x{KrDeviceSpecs.screenHeight}@{Display.FrameRate}Hz ")
        .AppendLine(CultureInfo.InvariantCulture, $"[window size: {Display.Width}x{Display.Height}, DPI: {KrDeviceSpecs.screenDPI}]")
        .ToString();

    /// <summary>
    /// Only the rows from KrDeviceSpecs and Device vary; the others are fixed text and read the
    /// same on every device.
    /// </summary>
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
