using Kr.UI;

namespace Kr;

// The interface and the window know their own size; here it is only remembered.
public static partial class KrQualitySettings
{
    private static int DefaultUIScaleFactor => KrDeviceSpecs.isPhone ? 5 : 0;

    /// <summary>Steps by which the player enlarges the interface.</summary>
    public static int UIScaleFactor { get => KrUICanvasScaler.UIScaleFactor; set => interfaceSize.Choose(value); }

    /// <summary>Steps by which the interface keeps away from the screen's edge.</summary>
    [Unused] public static int UISafeFrameSize { get => KrUISafeFrameArea.UISafeFrameSize; set => safeFrame.Choose(value); }

    /// <summary>Without a window frame, over the whole screen.</summary>
    public static bool FullScreen { get => Display.IsFullScreen; set => fullScreen.Choose(value); }

    /// <summary>For the key that does it anywhere. The settings follow if they are open.</summary>
    public static void ToggleFullScreen()
    {
        FullScreen = !FullScreen;
        KrUIMenu? menu = KrUIManager.ActiveMenu;
        if (menu && menu.CurrentScreen is KrUICompanyScreenSettings settings) settings.RefreshScreen(immediate: true);
    }
}
