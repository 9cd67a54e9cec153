/*
 * While enabled, writes the device's tilt to one axis of the virtual input on each update. Init
 * and Stop reach SetEnabled through SetActive, and it registers the axis before the first write
 * and zeroes it before unregistering.
 */
namespace Kr;

/// <summary>Pushes an axis by tilting the device, for players who have chosen to steer like that.</summary>
public class KrTiltInput : KrBehaviour
{
    public enum KrTiltAxis { ForwardAxis = 0, SidewayAxis = 1 }

    /// <summary>Name of the axis that tilting pushes.</summary>
    public string axisName = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL;

    public KrTiltAxis tiltAround = KrTiltAxis.SidewayAxis;

    public override void Init()
    {
        if (KrGameSettings.IsSteeredByTilting) SetActive(true, routeEnabled: true);
    }

    public void Stop()
    {
        if (KrGameSettings.IsSteeredByTilting) SetActive(false, routeEnabled: true);
    }

    public void SetActive(bool active, bool routeEnabled)
    {
        Object.SetActive(active);
        // Without routeEnabled only the object is switched, and the axis stays registered or not,
        // as it was.
        if (routeEnabled) SetEnabled(active);
    }

    public void SetEnabled(bool enable)
    {
        if (enable)
        {
            Enabled = true;
            KrInputManager.VirtualInput.RegisterAxis(axisName);
            RegisterForUpdate(KrInputManager.Instance);
            Reset();
            return;
        }
        // Must run before Enabled turns false, because Reset writes its 0 only while that is true.
        Reset();
        KrInputManager.VirtualInput.UnregisterAxis(axisName);
        UnregisterFromUpdate();
        Enabled = false;
    }

    public void Reset()
    {
        if (Enabled) KrInputManager.VirtualInput.SetAxis(axisName, 0);
    }

    public override void OnUpdate()
    {
        // With no offset and 42 degrees as full tilt, a pull of 0.5 gives 28.6 / 42, about 0.68.
        if (Enabled) KrInputManager.VirtualInput.SetAxis(axisName, KrInputManager.CalcAxisValue(tiltAround));
    }
}
