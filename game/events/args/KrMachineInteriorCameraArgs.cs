/*
 * Reports the interior camera's state; the parameter numbers run opposite to the constructor's
 * order.
 */
namespace Kr.Events;

public sealed class KrMachineInteriorCameraArgs(bool activated, bool isOpenVehicle) : KrEventArgs
{
    [KrEventParameter(0)] public bool isOpenVehicle = isOpenVehicle;
    [KrEventParameter(1)] public bool activated = activated;

    public bool IsOpenVehicle => isOpenVehicle;

    public bool Activated => activated;
}
