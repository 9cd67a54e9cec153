/*
 * Passes the device's new orientation to receivers of DeviceOrientationChanged.
 */
namespace Kr.Events;

public sealed class KrDeviceOrientationChangedArgs(DeviceOrientation orientation) : KrEventArgs
{
    [KrEventParameter(0)] public DeviceOrientation orientation = orientation;
}
