namespace Kr.MachineSystem;

/// <summary>
/// Makes a machine move over the ground: engine, gears, wheels and brakes around the machine's main body. The driver's parts write
/// their wishes into <see cref="data"/> before each physics step, and everybody reads there what the machine does.
/// </summary>
public abstract partial class KrVehicleBase : KrMachineComponent
{
    public readonly KrVehicleData data = new();

    /// <summary>Where the main body's weight sits.</summary>
    public Transform? centerOfMass;

    /// <summary>Brakes fully. Whoever wants it asks anew in each frame; the vehicle drops it after a physics step.</summary>
    public bool forceBrake;

    /// <summary>Brakes gently, as long as the machine is too fast.</summary>
    public bool smoothBrake;

    /// <summary>A tool works in the ground and holds the machine back.</summary>
    public bool hasCounterForce;

    /// <summary>How much, if the tool says so; else the vehicle's own measure.</summary>
    public float? customCounterForce;

    /// <summary>How hard this vehicle is held back by a tool in full ground.</summary>
    public float counterForceBrakeFactor;

    /// <summary>What each wheel does. Of a tracked machine the first half is the left track.</summary>
    public KrWheelState[] wheelState = [];

    public float CounterForceBrakeFactor => counterForceBrakeFactor;

    /// <summary>Degrees; 0 for a vehicle that does not steer by its wheels.</summary>
    public virtual float MaxSteerAngle => 0;

    /// <summary>Sum of the last blows against the body, in its own space. Zero length without any.</summary>
    public Vector3 localImpactPosition { get; protected set; }

    public Vector3 localImpactVelocity { get; protected set; }

    public bool isHardImpact { get; protected set; }

    /// <summary>Where and how fast the body scrapes over the ground now, in its own space.</summary>
    public Vector3 localDragPosition { get; protected set; }

    public Vector3 localDragVelocity { get; protected set; }

    public bool isHardDrag { get; protected set; }

    /// <summary>The body has been hit; the values above tell how.</summary>
    public Action? OnImpact { get; set; }

    public override void InitComponent() => SetMainComponent();
}
