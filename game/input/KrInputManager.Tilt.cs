namespace Kr;

// Steering by tilting the device.
public partial class KrInputManager
{
    private const float DegreesPerRadian = 57.29578f;

    public KrTiltInput? tiltInput;

    /// <summary>How fast a machine's wheels follow the tilt, and how little of it counts as none.</summary>
    public float tiltSteerLerpFactor = 2, steerDeadZone = 0.15f;

    /// <summary>Degrees added to what is measured.</summary>
    [Unused] public float forwardCenterAngleOffset, sidewaysCenterAngleOffset;

    /// <summary>Degrees of full deflection before the player's sensitivity counts.</summary>
    public float forwardFullTiltAngle = 42, sidewaysFullTiltAngle = 42;

    public bool useFilteredSensorData = true;

    private readonly KrLowPassFilter filterX = new(), filterZ = new();

    public float ForwardFullTiltAngle => forwardFullTiltAngle - Sensitivity;

    public float SidewaysFullTiltAngle => sidewaysFullTiltAngle - Sensitivity;

    private static float Sensitivity => 2 * KrGameSettings.DataInstance.steeringSensitivity;

    /// <summary>How far the device is tilted, -1 to 1.</summary>
    public static float CalcAxisValue(KrTiltInput.KrTiltAxis axis)
    {
        KrInputManager input = Instance;
        bool isSideways = axis == KrTiltInput.KrTiltAxis.SidewayAxis;
        float pull = (input.useFilteredSensorData, isSideways) switch
        {
            (true, true) => input.filterX.filteredValue,
            (true, false) => input.filterZ.filteredValue,
            (false, true) => Acceleration.X,
            (false, false) => Acceleration.Z,
        };
        float angle = pull * DegreesPerRadian + (isSideways ? input.sidewaysCenterAngleOffset : input.forwardCenterAngleOffset);
        float full = isSideways ? input.SidewaysFullTiltAngle : input.ForwardFullTiltAngle;
        return Math.Clamp(angle / full, -1, 1);
    }
}
