/*
 * Draws a panel of text with the gear and one line per wheel of the current machine. Show creates
 * the single instance when it is first asked to appear, and from then on only switches it on and
 * off. In each update the vehicle's data goes through KrVehicleTelemetry, which formats the lines
 * and draws the forces in the world. The telemetry's showData flag is the one record of whether
 * the panel is shown.
 */
using System.Text;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>Shows what the wheels of the player's machine do, for whoever tunes how it drives.</summary>
public sealed class KrTelemetryDisplay : KrBehaviour
{
    /// <summary>Above the machine's name, where the HUD leaves room.</summary>
    private const float Bottom = 876, Width = 1250;

    private static KrTelemetryDisplay? instance;

    private readonly StringBuilder lines = new();
    private KrVehicleTelemetry telemetry = null!;
    private Image plate = null!;
    private KrUIText text = null!;
    /// <summary>
    /// Starts at 0, so the first vehicle with wheels makes OnUpdate call FitTo, which gives the
    /// plate and the text their first real size.
    /// </summary>
    private int shownWheels;

    public static bool IsShown => instance && instance!.telemetry.showData;

    public static void Show(bool show)
    {
        // Hiding a panel that was never made creates nothing.
        if (!instance && show) instance = Create();
        if (!instance) return;
        instance!.telemetry.showData = show;
        instance.Object.SetActive(show);
    }

    public override void OnUpdate()
    {
        if (telemetry.enableHotKey && Buttons.WentDown(telemetry.hotKey)) Show(!telemetry.showData);
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!telemetry.showData || !machine || machine!.GetInChildren<KrVehicleBase>() is not { } vehicle) return;
        lines.Clear();
        lines.Append(KrVehicleTelemetry.GetGearModeStr(vehicle.data[KrInputChannel.AutomaticGear])).Append(' ')
            .Append(KrVehicleTelemetry.GetGearStr(vehicle.data[KrVehicleChannel.Gear])).Append('\n');
        foreach (KrWheelState wheel in vehicle.wheelState)
        {
            lines.Append(telemetry.GetWheelTelemetryStr(wheel));
            if (telemetry.showGizmos) telemetry.DoWheelGizmos(wheel);
        }
        text.Content = lines.ToString();
        // The layout is redone only when the number of wheels changes, not in each frame.
        if (vehicle.wheelState.Length != shownWheels) FitTo(vehicle.wheelState.Length);
    }

    /// <summary>A line for the gear, and one for each wheel.</summary>
    private void FitTo(int wheels)
    {
        shownWheels = wheels;
        float height = (wheels + 1) * Lettering.Small.Line + 16;
        // The lower edge stays at Bottom and the panel grows upwards. Four wheels need five lines
        // plus 16, which is the inset of 8 above and below the text.
        var place = new Area(telemetry.screenPosition.X, Bottom - height, Width, height);
        plate.UiRect.Cover(place);
        text.UiRect.Cover(place.Inset(12, 8));
    }

    private static KrTelemetryDisplay Create()
    {
        SceneObject canvas = KrUIRootElement.NewCanvas("Telemetry", KrUILayer.World); // menus and windows lie over it
        var display = canvas.Add<KrTelemetryDisplay>();
        display.telemetry = canvas.Add<KrVehicleTelemetry>();
        display.telemetry.UpdateTextProperties();
        Kit kit = Kit.On(canvas);
        display.plate = kit.Plate(default, Palette.Ground);
        display.plate.IsPointerTarget = false;
        display.text = kit.Paragraph<KrUIText>(default, "", Lettering.Small, Palette.Text);
        // Comes last, because OnUpdate relies on the telemetry, plate and text set above.
        display.RegisterForUpdate(KrAdministration.Instance);
        return display;
    }
}
