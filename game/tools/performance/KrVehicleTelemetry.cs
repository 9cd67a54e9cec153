/*
 * Turns the state of a vehicle's wheels into aligned rows of text and into coloured lines at the
 * points of contact. The component starts disabled and its methods are called from outside, once
 * per wheel: GetWheelTelemetryStr for the row, DoWheelGizmos for the lines. Both read the wheel's
 * forces with X as sideways and Y as forwards, and scale them by 1000 from kilonewtons to newtons.
 * The public switches choose which lines are drawn and how their length is scaled.
 */
using System.Globalization;
using System.Text;
using Kr.Debugging;

namespace Kr.MachineSystem;

/// <summary>
/// What the wheels of a vehicle do, in lines of text and as lines in the world. Switched off on machines: a display uses it.
/// </summary>
public sealed class KrVehicleTelemetry : KrMachineComponent
{
    private const float Gravity = 9.807f, NewtonsPerKilonewton = 1000;
    private const float AxisLength = 0.5f, CrossSize = 0.1f, LogScale = 0.1f, ForceScale = 0.001f, SlipScale = 0.1f;

    /// <summary>
    /// Both formats take the same array of 14 values, so the indices must agree with the order in
    /// GetWheelTelemetryStr. Mark {12} stands right behind the turns, out of numerical order.
    /// </summary>
    private const string OnGround = "{0,-12}{1,4:0.}{12}|{2,5:0.0} |{3,5:0.00} |{4,6:0.} | Td:{5,6:0.} Tb:{6,6:0.} Tr:{7,6:0.} "
        + "| Fx:{8,6:0.} Fy:{9,6:0.} | Sx:{10,5:0.00} Sy:{11,5:0.00} Sc:{13,5:0.00}\n";

    /// <summary>
    /// Leaves out the labels of force and slip but keeps their widths, so the columns line up with
    /// rows of wheels on the ground.
    /// </summary>
    private const string InTheAir = "{0,-12}{1,4:0.} |{2,5:0.0} |{3,5:0.00} |{4,6:0.} | Td:{5,6:0.} Tb:{6,6:0.} Tr:{7,6:0.} "
        + "|    {8,6:0.}    {9,6:0.} |    {10,5:0.00}    {11,5:0.00}\n";

    private static readonly Color amber = new(1, 0.75f, 0), purple = new(0.7f, 0.3f, 1), green = new(0.4f, 0.9f, 0.5f), cyan = new(0, 1, 1);
    private static readonly CompositeFormat onGround = CompositeFormat.Parse(OnGround), inTheAir = CompositeFormat.Parse(InTheAir);

    public bool showData;
    [Unused] public bool contactDepthAsSuspension;
    [Unused] public bool showLoadInKg;
    public Vector2 screenPosition = new(8, 8);
    public bool enableHotKey = true;
    public KeyCode hotKey = KeyCode.B;
    [Unused] public Font? font;
    public bool showGizmos = true;
    public bool showLocalFrame = true;
    public bool showContactPoints = true;
    public bool showTireSlip = true;
    public bool showTireForces = true;
    [Unused] public bool showSurfaceForces;
    public bool useLogScale = true;
    [Unused] public bool gizmosAtPhysicPositions;
    [Unused] public float fuelConsumptionCorrection = 3.6f;
    [Unused] public float fuelDensity = 0.745f;

    public KrVehicleTelemetry() => SetInitialValues();

    /// <summary>Text sizes of the lines and of what stands above them.</summary>
    public (Font? Font, int Size, Color Color) m_smallStyle { get; private set; }

    public (Font? Font, int Size, Color Color) m_bigStyle { get; private set; }

    public void SetInitialValues()
    {
        componentOrder = 2000;
        machineState = KrMachineState.Drive;
        Enabled = false;
    }

    /// <summary>
    /// The styles copy the font, so this must be called again after the font changes.
    /// </summary>
    public void UpdateTextProperties()
    {
        m_smallStyle = (font, 10, Color.White);
        m_bigStyle = (font, 20, Color.White);
    }

    /// <summary>
    /// Gears below -1 show their number: -2 gives "R2", while -1 is a plain "R".
    /// </summary>
    public static string GetGearStr(int gear) => gear switch
    {
        > 0 => gear.ToString(CultureInfo.InvariantCulture),
        0 => "N",
        -1 => "R",
        _ => string.Create(CultureInfo.InvariantCulture, $"R{-gear}"),
    };

    /// <summary>
    /// Each text has 13 characters, as the brackets take the place of spaces, so what follows
    /// doesn't shift when the mode changes. An unknown mode marks nothing.
    /// </summary>
    public static string GetGearModeStr(int gearMode) => gearMode switch
    {
        0 => "[M]P R N D L ",
        1 => " M[P]R N D L ",
        2 => " M P[R]N D L ",
        3 => " M P R[N]D L ",
        4 => " M P R N[D]L ",
        5 => " M P R N D[L]",
        _ => " M P R N D L ",
    };

    public string GetWheelTelemetryStr(KrWheelState wheel)
    {
        Wheel it = wheel.wheelCol;
        string name = it.Object ? it.Object.Name : "?";
        // From radians per second to turns per minute: 10 rad/s gives about 95.
        float turns = it.AngularVelocity * 30 / MathF.PI;
        // Newtons, or kilograms when divided by gravity: a load of 4.9035 gives 4903.5 N or 500
        // kg.
        float load = it.Load * NewtonsPerKilonewton / (showLoadInKg ? Gravity : 1);
        // The torque of the forward tyre force about the axle, which is force times radius.
        float reaction = it.TyreForce.Y * it.Radius * NewtonsPerKilonewton;
        object[] values =
        [
            name, turns, it.SteerAngle, it.Compression, it.IsGrounded ? load : "", it.DriveTorque * NewtonsPerKilonewton,
            it.BrakeTorque * NewtonsPerKilonewton, reaction, "", "", "", "", it.AngularVelocity == 0 ? "·" : " ", wheel.combinedTireSlip,
        ];
        if (!it.IsGrounded) return string.Format(CultureInfo.InvariantCulture, inTheAir, values);
        values[8] = it.TyreForce.X * NewtonsPerKilonewton;
        values[9] = it.TyreForce.Y * NewtonsPerKilonewton;
        values[10] = it.Slip.X;
        values[11] = it.Slip.Y;
        return string.Format(CultureInfo.InvariantCulture, onGround, values);
    }

    public void DoWheelGizmos(KrWheelState wheel)
    {
        Wheel it = wheel.wheelCol;
        if (!it.IsGrounded) return;
        Vector3 contact = it.ContactPoint;
        // The steering turn is applied first, in the wheel's own frame, and the wheel's rotation
        // after it; swapped, a tilted wheel would steer about the world's axis.
        Quaternion steered = it.Transform.Rotation * Turn.Euler(0, it.SteerAngle, 0);
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, steered);
        Vector3 sideways = Vector3.Transform(Vector3.UnitX, steered);
        if (showContactPoints) Cross(contact);
        if (showLocalFrame)
        {
            KrDebugDraw.Line(contact, contact + it.ContactNormal * AxisLength, new(0, 1, 0));
            KrDebugDraw.Line(contact, contact + forward * AxisLength, new(0, 0, 1));
            KrDebugDraw.Line(contact, contact + sideways * AxisLength, new(1, 0, 0));
        }
        Vector3 force = (forward * it.TyreForce.Y + sideways * it.TyreForce.X) * NewtonsPerKilonewton;
        // The force on the ground is the tyre force reversed, hence the minus.
        if (showSurfaceForces) KrDebugDraw.Line(contact, contact - Scaled(force, ForceScale), purple);
        if (showTireForces) KrDebugDraw.Line(contact, contact + Scaled(force, ForceScale), green);
        if (showTireSlip) KrDebugDraw.Line(contact, contact + Scaled(forward * it.Slip.Y + sideways * it.Slip.X, SlipScale), cyan);
    }

    private static void Cross(Vector3 middle)
    {
        // Half the size on either side of the middle makes each arm 0.1 long.
        foreach (Vector3 arm in (ReadOnlySpan<Vector3>)[Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ])
            KrDebugDraw.Line(middle - arm * CrossSize / 2, middle + arm * CrossSize / 2, amber);
    }

    /// <summary>
    /// On the logarithmic scale the scale argument plays no part: a force of 3000 gives ln(3001) ×
    /// 0.1, about 0.8, where the linear scale of 0.001 would draw 3. Direction is kept in both
    /// cases.
    /// </summary>
    private Vector3 Scaled(Vector3 value, float scale)
    {
        float length = value.Length();
        if (!useLogScale) return value * scale;
        // A vector of almost no length has no usable direction, and dividing by zero would give
        // NaN.
        return length < 1e-4f ? Vector3.Zero : value / length * MathF.Log(1 + length) * LogScale;
    }
}
