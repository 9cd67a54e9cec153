using Kr.Debugging;
using Kr.KrPhysics;
using Kr.TrafficSystem;

namespace Kr.MachineSystem;

/// <summary>
/// Makes a machine move over the ground: engine, gears, wheels and brakes around the machine's main body. The driver's parts write
/// their wishes into <see cref="data"/> before each physics step, and everybody reads there what the machine does.
/// </summary>
public abstract class KrVehicleBase : KrMachineComponent, IKrOnCollision
{
    /// <summary>A frame can bring more than one physics step.</summary>
    private const int StepsOfForceBrake = 3;

    public readonly KrVehicleData data = new();

    /// <summary>Where the main body's weight sits.</summary>
    [Unused] public Transform? centerOfMass;

    /// <summary>The vehicle brakes gently while it is too fast.</summary>
    public bool smoothBrake;

    /// <summary>A tool works in the ground and holds the machine back.</summary>
    public bool hasCounterForce;

    /// <summary>
    /// How hard the tool holds the vehicle back, up to 1, which stops it; null takes <see cref="counterForceBrakeFactor"/>.
    /// </summary>
    public float? customCounterForce;

    /// <summary>How hard this vehicle is held back by a tool in full ground.</summary>
    public float counterForceBrakeFactor = 0.3f;

    /// <summary>What each wheel does. Of a tracked machine the first half is the left track.</summary>
    public KrWheelState[] wheelState = [];

    private int forceBrakeLeft;

    private readonly KrStandstill standstill = new();

    /// <summary>The vehicle has pulled for some seconds, and is still where it was.</summary>
    public bool IsStuck => standstill.IsStuck;

    /// <summary>What holds it is a wall, a fence or a post, and not the ground.</summary>
    public bool IsBarred => standstill.IsBarred;

    /// <summary>What it has touched last.</summary>
    public Collider? Obstacle => standstill.Obstacle;

    /// <summary>Where it has touched that.</summary>
    public Vector3 PlaceOfObstacle => standstill.PlaceOfTouch;

    /// <summary>It pushes against a trailer with a deck, and so doesn't stand before its ramps.</summary>
    public bool MissesRamps => IsBarred && Obstacle && Obstacle.GetInParents<KrMachine>() is { HasTransportArea: true };

    /// <summary>A kerb or a floor is touched from above, and not run into.</summary>
    private const float Upright = 0.5f;

    private const float ImpactInterval = 0.2f, LeastImpact = 0.6f, DragFading = 10;

    private readonly List<KrBehaviour> otherBodies = [];
    private Vector3 impactPositions, impactVelocities;
    private int impacts, hardness;
    private float sinceImpact;

    /// <summary>Of the body at the beginning of the step, before a blow could change it.</summary>
    private Vector3 velocity;

    /// <summary>Metres per second by which the hardest of the blows has changed that.</summary>
    private float changeOfSpeed;

    /// <summary>Shows where the body scrapes, while the debug menu shows the drawings of parts.</summary>
    public bool showContactGizmos = true;

    /// <summary>Brakes fully. Whoever wants it asks anew in each frame; the vehicle drops it soon after.</summary>
    public bool forceBrake { get => forceBrakeLeft > 0; set => forceBrakeLeft = value ? StepsOfForceBrake : 0; }

    public float CounterForceBrakeFactor => counterForceBrakeFactor;

    /// <summary>Degrees; 0 for a vehicle that does not steer by its wheels.</summary>
    public virtual float MaxSteerAngle => 0;

    /// <summary>Metres per second along the vehicle, negative backwards.</summary>
    public float Speed { get; private set; }

    /// <summary>The vehicle stands and its brakes hold it there.</summary>
    public bool IsHeld { get; protected set; }

    protected Body Body => cachedRigidbody!;

    /// <summary>Weight of the main body in kN.</summary>
    protected float Weight => Body.Mass * -Physics.Gravity.Y;

    /// <summary>Share of full braking with which tools in the ground hold the vehicle back.</summary>
    protected float CounterForce => hasCounterForce ? Math.Clamp(customCounterForce ?? counterForceBrakeFactor, 0, 1) : 0;

    public override void InitComponent()
    {
        SetMainComponent();
        if (!hasRigidbody) return;
        if (centerOfMass is not null) Body.CenterOfMass = Transform.ToLocalPoint(centerOfMass.Position);
        Body.MaxAngularVelocity = 14;
        Body.MaxDepenetrationVelocity = 8;
    }

    public override void FixedUpdateComponent()
    {
        if (!hasRigidbody || Body.IsKinematic) return;
        velocity = Body.Velocity;
        Speed = Vector3.Dot(velocity, Vector3.Transform(Vector3.UnitZ, Body.Rotation));
        foreach (KrWheelState wheel in wheelState)
        {
            wheel.Read(Body);
            if (wheel.wheelCol.IsAtStop) standstill.Touch(wheel.wheelCol.ContactPoint);
        }
        DoUpdateBlocks();
        NoticeStandstill(standstill);
        DoUpdateData();
        ProcessImpacts();
        if (forceBrakeLeft > 0) forceBrakeLeft--;
    }

    /// <summary>Sets what engine, steering and brakes do in the coming step.</summary>
    protected virtual void DoUpdateBlocks() { }

    /// <summary>Tells how far the vehicle should come with what its driver asks of it now.</summary>
    private protected virtual void NoticeStandstill(KrStandstill standstill) { }

    /// <summary>Tells the others what the vehicle does.</summary>
    protected virtual void DoUpdateData() => data[KrVehicleChannel.Speed] = (int)(Speed * 1000);

    public override void UpdateComponent()
    {
        foreach (KrWheelState wheel in wheelState) wheel.Show();
        FadeDrag();
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        ClearImpacts();
        foreach (KrWheelState wheel in wheelState) wheel.wheelCol.AngularVelocity = 0;
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        ClearImpacts();
        bool works = (machineState & newState) != 0;
        HandleCollisionComponent(works);
        ListenToOtherBodies(works);
        if (works) return;
        foreach (KrWheelState wheel in wheelState) wheel.Rest();
    }

    /// <summary>On a deck the wheels hang in the machine's own frame and touch nothing.</summary>
    public override void OnTransportModeChanged(bool enable)
    {
        foreach (KrWheelState wheel in wheelState) wheel.wheelCol.Enabled = !enable;
    }

    // Impacts on the body and scraping over the ground, for sounds and effects.

    /// <summary>Mean place of the last impacts, in the body's own space; zero when there were none.</summary>
    public Vector3 localImpactPosition { get; protected set; }

    public Vector3 localImpactVelocity { get; protected set; }

    public bool isHardImpact { get; protected set; }

    /// <summary>Where and how fast the body scrapes over the ground now, in its own space.</summary>
    public Vector3 localDragPosition { get; protected set; }

    public Vector3 localDragVelocity { get; protected set; }

    public bool isHardDrag { get; protected set; }

    /// <summary>The body has been hit; the values above tell how.</summary>
    public Action? OnImpact { get; set; }

    KrPhysicsCallback IKrOnCollision.CollisionCallback => KrPhysicsCallback.Enter | KrPhysicsCallback.Stay;

    KrOnCollision? IKrOnCollision.CollisionComponent { get; set; }

    SceneObject IKrOnCollision.TargetSceneObject => Object;

    public void HandleCollisionComponent(bool activate)
    {
        KrOnCollision? relay = ((IKrOnCollision)this).CollisionComponent;
        if (activate && !relay) KrOnCollision.AddCollisionComponent(this);
        else if (!activate && relay) relay.RemoveCollisionComponent();
    }

    /// <summary>An articulated machine may hit with its front, a loader with its bucket.</summary>
    private void ListenToOtherBodies(bool listens)
    {
        foreach (KrBehaviour listener in otherBodies) listener.Destroy();
        otherBodies.Clear();
        if (!listens) return;
        foreach (Body body in machine.Object.GetAllInChildren<Body>())
        {
            if (body == cachedRigidbody || body.IsKinematic) continue;
            KrOnCollisionN relay = body.Object.Add<KrOnCollisionN>();
            relay.masterComponent = this;
            otherBodies.Add(relay);
            KrToolTouch touch = body.Object.Add<KrToolTouch>();
            touch.standstill = standstill;
            touch.machine = machine;
            otherBodies.Add(touch);
        }
    }

    void IKrOnCollision.KrOnCollisionEnter(Collision collision)
    {
        if (collision.Points.IsEmpty) return;
        ContactPoint touch = HardestTouch(collision, out float speed);
        // An edge may be told as touched from the side, though the wall has stopped the vehicle.
        speed = MathF.Max(MathF.Abs(speed), MathF.Abs(Speed) - Body.Velocity.Length());
        if (speed < LeastImpact || collision.Collider.GetInParents<KrMachine>() == machine) return;
        impacts++;
        changeOfSpeed = MathF.Max(changeOfSpeed, Vector3.Distance(velocity, Body.Velocity));
        impactPositions += Transform.ToLocalPoint(touch.Point);
        impactVelocities += Transform.ToLocalDirection(touch.Normal * speed);
        hardness += IsHard(collision.Collider) ? 1 : -1;
        if (MathF.Abs(touch.Normal.Y) < Upright)
            KrTrafficFines.OnDamage(machine, MathF.Abs(Speed) * 3.6f, collision.Collider, touch.Point, MathF.Abs(speed));
    }

    /// <summary>Where a corner goes in, some of the points lie on a side that the machine only slides along.</summary>
    internal static ContactPoint HardestTouch(Collision collision, out float speed)
    {
        ContactPoint hardest = collision.Points[0];
        speed = 0;
        foreach (ContactPoint touch in collision.Points)
        {
            float against = Vector3.Dot(collision.RelativeVelocity, touch.Normal);
            if (MathF.Abs(against) <= MathF.Abs(speed)) continue;
            speed = against;
            hardest = touch;
        }
        return hardest;
    }

    void IKrOnCollision.KrOnCollisionStay(Collision collision)
    {
        if (collision.Points.IsEmpty) return;
        ContactPoint touch = collision.Points[0];
        if (IsHard(collision.Collider)) standstill.Touch(collision.Collider, touch);
        Vector3 velocity = -collision.RelativeVelocity;
        velocity -= touch.Normal * Vector3.Dot(velocity, touch.Normal);
        if (velocity.LengthSquared() <= localDragVelocity.LengthSquared()) return;
        localDragPosition = Transform.ToLocalPoint(touch.Point);
        localDragVelocity = Transform.ToLocalDirection(velocity);
        isHardDrag = IsHard(collision.Collider);
    }

    void IKrOnCollision.KrOnCollisionExit(Collision collision) { }

    private static bool IsHard(Collider ground) => ground.Object.Layer != (int)KrLayer.DigableGround;

    /// <summary>Several touches in a short time are one impact.</summary>
    private void ProcessImpacts()
    {
        sinceImpact += Clock.Step;
        if (sinceImpact < ImpactInterval) return;
        if (impacts == 0)
        {
            localImpactVelocity = Vector3.Zero;
            return;
        }
        localImpactPosition = impactPositions / impacts;
        localImpactVelocity = impactVelocities / impacts;
        isHardImpact = hardness >= 0;
        float change = changeOfSpeed;
        ForgetImpacts();
        OnImpact?.Invoke();
        JoltDriver(change);
    }

    /// <summary>Whoever sits in the machine feels a blow by as much as that changes its speed: a wall more than a car.</summary>
    /// <param name="change">Metres per second.</param>
    private void JoltDriver(float change)
    {
        const float Felt = 1.2f, Strength = 2, Strongest = 5, Seconds = 0.3f;
        if (change < Felt || !machine.IsActive || KrAdministration.CinematicActive || !KrCameraManager.Instance) return;
        KrCameraManager.Instance.ShakeCamera(MathF.Min(Strength * change, Strongest), Seconds);
    }

    private void FadeDrag()
    {
        if (KrDebugDraw.IsShown && showContactGizmos) DrawDrag();
        if (localDragVelocity != Vector3.Zero) localDragVelocity *= 1 - MathF.Min(1, DragFading * Clock.Delta);
    }

    /// <summary>An arrow where the body scrapes, red on hard ground.</summary>
    private void DrawDrag()
    {
        const float LeastSpeed = 0.1f;
        if (localDragVelocity.LengthSquared() < LeastSpeed * LeastSpeed) return;
        Vector3 at = Transform.ToWorldPoint(localDragPosition);
        KrDebugDraw.Arrow(at, at + Transform.ToWorldDirection(localDragVelocity), isHardDrag ? new(1, 0, 0) : new(1, 1, 0));
    }

    private void ForgetImpacts()
    {
        impactPositions = impactVelocities = Vector3.Zero;
        impacts = hardness = 0;
        sinceImpact = changeOfSpeed = 0;
    }

    private void ClearImpacts()
    {
        ForgetImpacts();
        localImpactPosition = localImpactVelocity = localDragPosition = localDragVelocity = Vector3.Zero;
    }
}
