using Kr.UI;

namespace Kr;

// The interface knows its own size; here it is only remembered.
public static partial class KrQualitySettings
{
    private const string FULL_SCREEN_KEY = "FullScreen", FAR_CLIP_PLANE_KEY = "FarClipPlane";

    private static int DefaultUIScaleFactor => KrDeviceSpecs.isPhone ? 5 : 0;

    /// <summary>Steps from 0 to 10 by which the player enlarges the interface.</summary>
    public static int UIScaleFactor
    {
        get => KrUICanvasScaler.UIScaleFactor;
        set
        {
            KrUICanvasScaler.UIScaleFactor = value;
            KrPlayerPrefs.SetInt(UI_SCALING_KEY, value);
        }
    }

    /// <summary>Steps by which the interface keeps away from the screen's edge.</summary>
    public static int UISafeFrameSize
    {
        get => KrUISafeFrameArea.UISafeFrameSize;
        set
        {
            KrUISafeFrameArea.UISafeFrameSize = value;
            KrPlayerPrefs.SetInt(UI_SAFEFRAME_SIZE_KEY, value);
        }
    }

    /// <summary>How far the player wants to see, whatever the quality level has for it; until another level is chosen.</summary>
    public static void ChooseFarClipPlane(int level)
    {
        FarClipPlane = level;
        KrPlayerPrefs.SetInt(FAR_CLIP_PLANE_KEY, level);
    }

    /// <summary>Without a window frame, over the whole screen.</summary>
    public static bool FullScreen
    {
        get => Display.IsFullScreen;
        set
        {
            Display.IsFullScreen = value;
            KrPlayerPrefs.SetInt(FULL_SCREEN_KEY, value ? 1 : 0);
        }
    }

    /// <summary>For the key that does it anywhere. The settings follow if they are open.</summary>
    public static void ToggleFullScreen()
    {
        FullScreen = !FullScreen;
        KrUIMenu? menu = KrUIManager.ActiveMenu;
        if (menu && menu.CurrentScreen is KrUICompanyScreenSettings settings) settings.RefreshScreen(immediate: true);
    }
}
