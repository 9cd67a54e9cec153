/*
 * Creates the canvas of the vehicle hall on its own layer and lets the hall be closed. Closing
 * goes through a flag in KrAdministration and not through the canvas, while the calls for fading
 * and controller input leave everything as it is.
 */
namespace Kr.UI;

/// <summary>The hall in which a machine is looked at from all sides.</summary>
public partial class KrUIVehicleHallController : KrUIRootElement
{
    public static KrUIVehicleHallController Create() => NewCanvas("Vehicle hall", KrUILayer.VehicleHall).Add<KrUIVehicleHallController>();

    /// <summary>
    /// Only clears the flag; the canvas itself isn't touched here.
    /// </summary>
    public void CloseVehicleHall() => KrAdministration.VehicleHallActive = false;

    public void FadeCanvas(bool show, bool instant) { }

    public void OnControllerConfirmButton(KrInputManager.ButtonState state) { }

    public void OnControllerBackButton() { }

    public void OnControllerHelpButton() { }

    public void OnControllerStartButton() { }

    public void OnControllerFilterButton() { }

    public void OnControllerLeftBumper(KrInputManager.ButtonState state) { }

    public void OnControllerRightBumper(KrInputManager.ButtonState state) { }

    public void OnControllerRightStick(float x, float y) { }

    public void InputModeChanged(bool controllerActive) { }
}
