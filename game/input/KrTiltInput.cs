using static Kr.KrGameSettings;

namespace Kr;

/// <summary>Pushes an axis by tilting the device, for players who have chosen to steer like that.</summary>
public class KrTiltInput : KrBehaviour
{
    public enum KrTiltAxis { ForwardAxis = 0, SidewayAxis = 1 }

    /// <summary>Name of the axis that tilting pushes.</summary>
    public string axisName = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL;

    public KrTiltAxis tiltAround = KrTiltAxis.SidewayAxis;

    private static bool IsChosen => DataInstance.steeringModel == KrSteeringModel.Tilt;

    public override void Init()
    {
        if (IsChosen) SetActive(true, routeEnabled: true);
    }

    public void Stop()
    {
        if (IsChosen) SetActive(false, routeEnabled: true);
    }

    public void SetActive(bool active, bool routeEnabled)
    {
        Object.SetActive(active);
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
        // A company may come from a tablet to a computer that can't feel how it is held: there the wheel and the keys steer.
        bool canTilt = KrInputManager.Acceleration != Vector3.Zero;
        if (Enabled && canTilt) KrInputManager.VirtualInput.SetAxis(axisName, KrInputManager.CalcAxisValue(tiltAround));
    }
}
