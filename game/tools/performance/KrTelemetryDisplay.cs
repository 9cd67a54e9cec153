using System.Text;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>Shows what the wheels of the player's machine do, for whoever tunes how it drives.</summary>
public sealed class KrTelemetryDisplay : KrBehaviour
{
    /// <summary>Below the list of controls, where the HUD leaves room.</summary>
    private const float Top = 640, Width = 1250, Height = 236;

    private static KrTelemetryDisplay? instance;

    private readonly StringBuilder lines = new();
    private KrVehicleTelemetry telemetry = null!;
    private KrUIText text = null!;

    public static bool IsShown => instance && instance!.telemetry.showData;

    public static void Show(bool show)
    {
        if (!instance && show) instance = Create();
        if (!instance) return;
        instance!.telemetry.showData = show;
        instance.Object.SetActive(show);
    }

    public override void OnUpdate()
    {
        if (telemetry.enableHotKey && Buttons.WentDown(telemetry.hotKey)) Show(!telemetry.showData);
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!telemetry.showData || !machine || machine!.GetInChildren<KrVehicleBase>() is not { } vehicle || !vehicle) return;
        lines.Clear();
        foreach (KrWheelState wheel in vehicle.wheelState)
        {
            lines.Append(telemetry.GetWheelTelemetryStr(wheel));
            if (telemetry.showGizmos) telemetry.DoWheelGizmos(wheel);
        }
        text.Content = lines.ToString();
    }

    private static KrTelemetryDisplay Create()
    {
        SceneObject canvas = KrUIRootElement.NewCanvas("Telemetry", KrUILayer.Debug);
        var display = canvas.Add<KrTelemetryDisplay>();
        display.telemetry = canvas.Add<KrVehicleTelemetry>();
        display.telemetry.UpdateTextProperties();
        Kit kit = Kit.On(canvas);
        Area place = new(display.telemetry.screenPosition.X, Top, Width, Height);
        kit.Plate(place, Palette.Ground).IsPointerTarget = false;
        display.text = kit.Paragraph<KrUIText>(place.Inset(12, 8), "", Lettering.Small, Palette.Text);
        display.RegisterForUpdate(KrAdministration.Instance);
        return display;
    }
}
