namespace Kr;

public static partial class KrQualitySettings
{
    private static int uiScaleFactor, uiSafeFrameSize;

    /// <summary>Steps from 0 to 10 by which the player enlarges the interface.</summary>
    public static int UIScaleFactor
    {
        get => uiScaleFactor;
        set
        {
            uiScaleFactor = value;
            KrPlayerPrefs.SetInt(UI_SCALING_KEY, value);
        }
    }

    /// <summary>Steps by which the interface keeps away from the screen's edge.</summary>
    public static int UISafeFrameSize
    {
        get => uiSafeFrameSize;
        set
        {
            uiSafeFrameSize = value;
            KrPlayerPrefs.SetInt(UI_SAFEFRAME_SIZE_KEY, value);
        }
    }
}
