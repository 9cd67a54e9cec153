/*
 * Shows the measures behind the layout next to the editor for the focus colours. InitScreen builds
 * the texts and the chooser. FillScreen writes the stored measures once and registers for updates,
 * after which OnUpdate keeps rewriting the second column with the live safe area. CloseScreen ends
 * the updates and detaches the chooser's gamepad handlers.
 */
using System.Globalization;
using System.Text;

namespace Kr.UI;

/// <summary>Shows what the interface's layout depends on, as stored and as it is now, and the colours of the focus frames.</summary>
public sealed class KrUIDebugScreenUITest : KrUIDebugScreen
{
    private const float InfoWidth = 430;

    public KrUIDebugMenuColorChoser colorChoser = null!;
    public KrUIText displayInfo01 = null!, displayInfo02 = null!, cameraInfo01 = null!;

    private readonly StringBuilder text = new();

    /// <summary>
    /// The cuts eat up the page in order: two columns from the left, a strip of 40 from the top of
    /// what remains, and the rest for the chooser. Init must follow Build, as it makes the colour
    /// fields in the row that Build set aside.
    /// </summary>
    public override void InitScreen()
    {
        Kit kit = Kit.On(Object);
        Area place = PagePlace;
        displayInfo01 = Info(kit, place.CutLeft(InfoWidth, 24));
        displayInfo02 = Info(kit, place.CutLeft(InfoWidth, 24));
        cameraInfo01 = Info(kit, place.CutTop(40, 16));
        colorChoser = KrUIDebugMenuColorChoser.Build(kit, place);
        colorChoser.Init();
    }

    private static KrUIText Info(Kit kit, Area at) => kit.Paragraph<KrUIText>(at, "", Lettering.Small, Palette.Text);

    public override void FillScreen()
    {
        colorChoser.UpdateFields();
        SetDisplayInfo(displayInfo01, live: false);
        SetCameraInfos(cameraInfo01);
        // Paired with UnregisterFromUpdate in CloseScreen.
        RegisterForUpdate(KrUIManager.Instance);
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        SetDisplayInfo(displayInfo02, live: true);
    }

    public override void CloseScreen()
    {
        base.CloseScreen();
        // Without this the colour field selected last would go on answering A and X after the page
        // is closed.
        colorChoser.ClearListeners();
        UnregisterFromUpdate();
    }

    /// <summary>The first press of back closes the colour editor.</summary>
    public override bool HandleControllerBackButton() => colorChoser.colorSetter.Object.ActiveInHierarchy;

    /// <summary>
    /// Both columns share one StringBuilder, hence the Clear at the start. Only the safe frame
    /// differs between them: live asks GetSafeArea anew, otherwise the stored safeArea is shown. A
    /// display as wide as it is high counts as landscape.
    /// </summary>
    private void SetDisplayInfo(KrUIText info, bool live)
    {
        text.Clear();
        string orientation = Display.Width >= Display.Height ? "Landscape" : "Portrait";
        Add("Screen Orientation", orientation);
        Add("Input Device Orientation", orientation);
        if (live) Add("Safe Frame (updated)", Write(KrDeviceSpecs.GetSafeArea()));
        else Add("Safe Frame", Write(KrDeviceSpecs.safeArea));
        Add("KrAndroidSafeArea.SafeArea", Write(KrAndroidSafeArea.GetSafeArea(KrDeviceSpecs.screenWidth, KrDeviceSpecs.screenHeight)));
        Add("Device Spec (Width)", KrDeviceSpecs.screenWidth.ToString(CultureInfo.InvariantCulture));
        Add("Device Spec (Height)", KrDeviceSpecs.screenHeight.ToString(CultureInfo.InvariantCulture));
        Add("Device Spec (DPI)", KrDeviceSpecs.screenDPI.ToString(CultureInfo.InvariantCulture));
        Add("Device Spec (SizeInch)", KrDeviceSpecs.screenSizeInch.ToString(CultureInfo.InvariantCulture));
        info.Content = text.ToString();
    }

    private void Add(string name, string value) => text.Append(name).Append(": ").Append(value).Append("\n\n");

    private static string Write(Area area) => string.Create(CultureInfo.InvariantCulture,
        $"(x:{area.X:F2}, y:{area.Y:F2}, width:{area.Width:F2}, height:{area.Height:F2})");

    /// <summary>
    /// The number after "NPC" is the near clip plane of the camera.
    /// </summary>
    private static void SetCameraInfos(KrUIText info) =>
        info.Content = "NPC: " + KrCameraManager.Instance.NearClipPlane.ToString(CultureInfo.InvariantCulture);
}
