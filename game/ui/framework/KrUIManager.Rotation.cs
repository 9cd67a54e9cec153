using System.Collections;

namespace Kr.UI;

// Notices when the screen is turned: on a desktop, when the window becomes higher than wide or the other way round.
public partial class KrUIManager
{
    /// <summary>Seconds between two looks, also while the game is paused.</summary>
    public float deviceRotationUpdateCheckInterval = 1;

    private DeviceOrientation currentDeviceOrientation = DeviceOrientation.LandscapeLeft;
    private Routine? checkForDeviceRotation;

    private static DeviceOrientation Orientation =>
        Display.Width >= Display.Height ? DeviceOrientation.LandscapeLeft : DeviceOrientation.Portrait;

    private void WatchRotation()
    {
        if (checkForDeviceRotation is not { IsRunning: true }) checkForDeviceRotation = StartRoutine(CheckForDeviceRotation());
    }

    private IEnumerator CheckForDeviceRotation()
    {
        while (true)
        {
            yield return Wait.RealSeconds(deviceRotationUpdateCheckInterval);
            if (Orientation == currentDeviceOrientation) continue;
            currentDeviceOrientation = Orientation;
            KrEvents.DeviceOrientationChanged.Fire(this, new(currentDeviceOrientation));
        }
    }
}
