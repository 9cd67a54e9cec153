namespace Kr;

/// <summary>How finely the world is drawn: in the screen's own width or in that of a coarser level. The interface stays sharp.</summary>
public sealed class KrCameraResolution
{
    private const int LowestBelowDefault = 3;

    /// <summary>Levels from coarse to fine.</summary>
    public ResolutionLevel[] res =
    [
        new("480", 480), new("640", 640), new("800", 800), new("960", 960), new("1120", 1120), new("HD", 1280), new("HD+", 1600),
        new("Full HD", 1920), new("WQHD", 2560), new("QHD+", 3200), new("4K", 3840), new("5K", 5120),
    ];

    private int defaultIndex = -1, currentIndex;

    public readonly record struct ResolutionLevel(string name, int width);

    [Unused] public bool CanBeReduced => currentIndex >= 1 && currentIndex > defaultIndex - LowestBelowDefault;

    [Unused] public bool CanBeIncreased => currentIndex < defaultIndex;

    /// <summary>Finds the level of this screen; nothing is changed yet.</summary>
    public void Init()
    {
        if (defaultIndex == -1) currentIndex = FindDefaultValues();
    }

    /// <summary>The widest level that fits the screen.</summary>
    public int FindDefaultValues() =>
        defaultIndex = Math.Max(0, Array.FindLastIndex(res, static level => level.width <= KrDeviceSpecs.screenWidth));

    public void Increase() => ApplyResolution(currentIndex + 1);

    public void Decrease() => ApplyResolution(currentIndex - 1);

    /// <summary>Each step below the finest setting is one level.</summary>
    public void SetResolution(KrQualitySettings.KrResolutionSettings _setting)
    {
        Init();
        ApplyResolution(defaultIndex - (int)_setting);
    }

    private void ApplyResolution(int level)
    {
        if (res.Length == 0) return;
        currentIndex = Math.Clamp(level, 0, res.Length - 1);
        float share = currentIndex == defaultIndex ? 1 : (float)res[currentIndex].width / KrDeviceSpecs.screenWidth;
        if (share == PictureSettings.Resolution) return;
        PictureSettings.Resolution = share;
        int width = (int)MathF.Round(KrDeviceSpecs.screenWidth * share), height = (int)MathF.Round(KrDeviceSpecs.screenHeight * share);
        Log.Info($"New Resolution: {res[currentIndex].name}({width}x{height})");
    }
}
