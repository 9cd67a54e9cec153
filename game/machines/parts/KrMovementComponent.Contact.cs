using Kr.Debugging;
using Kr.KrPhysics;

namespace Kr.MachineSystem;

// What the part touches keeps it, and the parts that carry it, from pushing on.
public partial class KrMovementComponent : IKrOnCollision
{
    private const float DotRegion = 0.3f, SteepestGround = 0.7f;

    /// <summary>Something has touched the part since its last step.</summary>
    protected bool isColliding;

    public bool IsColliding => isColliding || IsOnGround;

    /// <summary>Where the part itself, and not one that it carries, has been touched since its last step.</summary>
    public ContactPoint? Touch { get; private set; }

    public KrPhysicsCallback CollisionCallback => KrPhysicsCallback.Stay;

    public KrOnCollision? CollisionComponent { get; set; }

    public SceneObject TargetSceneObject => Object;

    public void HandleCollisionComponent(bool activate)
    {
        if (activate && !CollisionComponent) KrOnCollision.AddCollisionComponent(this);
        if (!activate && CollisionComponent) CollisionComponent.RemoveCollisionComponent();
    }

    public void KrOnCollisionEnter(Collision collision) { }

    public void KrOnCollisionExit(Collision collision) { }

    public void KrOnCollisionStay(Collision collision)
    {
        if (collision.Points.Length == 0 || IsHookedCargo(collision.Body)) return;
        ContactPoint touch = collision.Points[0];
        Touch = touch;
        if (KrDebugDraw.IsShown && showCollisions) DrawTouch(touch);
        if (legInChain is not null) machine.NoteTouchOfLeg(collision.Collider, touch);
        CheckCollisionNormal(touch.Point, touch.Normal, touch.Normal);
    }

    private static void DrawTouch(ContactPoint touch)
    {
        var red = new Color(1, 0, 0);
        KrDebugDraw.Sphere(touch.Point, 0.2f, red);
        KrDebugDraw.Line(touch.Point, touch.Point + touch.Normal, red);
    }

    private static bool IsHookedCargo(Body? body) => body && body.Get<KrCargoObject>() is { IsHooked: true };

    /// <summary>
    /// Bars the direction in which the part would push further against what it touches, and asks the parts above the same. The normal
    /// points into the part.
    /// </summary>
    /// <param name="testNormal">The normal as the part that was touched would feel it if it were this one.</param>
    /// <param name="dotRegion">A touch that points less along the part's way than this does not count.</param>
    public void CheckCollisionNormal(Vector3 position, Vector3 testNormal, Vector3 originalNormal, bool blockImmediately = false,
        float dotRegion = DotRegion)
    {
        isColliding = true;
        if (ignoreBlocking || !HasJoint) return;
        Vector3 normal = useCustomBlockingRotation ? TurnedNormal(testNormal) : testNormal;
        float along = Vector3.Dot(normal, !Turns ? jointRightAxis : reachesBehind ? Vector3.Normalize(WayOf(position)) : jointUpAxis);
        bool isInRegion = MathF.Abs(along) > dotRegion;
        bool isOpposite = Vector3.Dot(originalNormal, normal) <= -SteepestGround;
        bool barsPositive = isInRegion && along > 0 == isOpposite, barsNegative = isInRegion && !barsPositive;

        bool isGround = Outrigger is not null && (barsPositive || useUpVectorForStabilizing && normal.Y > SteepestGround);
        if (isGround) Outrigger!.Touch();
        if (isGround && Outrigger!.IsReleased) return; // it comes off the ground, however steep that is
        if (!isStabilizer && barsPositive) blockPositiveInput = true;
        if (!IsOnGround) BlockOutriggers(isGround || barsPositive, barsNegative);
        if (barsNegative) blockNegativeInput = true;
        if (blockImmediately && (blockPositiveInput || blockNegativeInput)) Stop();
        if (IsOnGround || !parent) return;

        Vector3 passedOn = Turns && isInRegion && !ignoreCollisionRotation
            ? Vector3.Transform(testNormal, parent.Transform.Rotation * Quaternion.Inverse(Transform.Rotation))
            : Vector3.Normalize(testNormal);
        parent.CheckCollisionNormal(position, passedOn, originalNormal);
    }

    /// <summary>Metres by which a place on the part, or on one that it carries, moves for each radian that the part extends.</summary>
    public Vector3 WayOf(Vector3 place) => Vector3.Cross(jointRightAxis, place - Transform.Position);

    private Vector3 TurnedNormal(Vector3 normal) =>
        Vector3.Transform(normal, Transform.Rotation * Turn.Euler(customBlockingRotation) * Quaternion.Inverse(Transform.Rotation));

    /// <summary>An outrigger that has hit something on its way stops all of them.</summary>
    private void BlockOutriggers(bool barsPositive, bool barsNegative)
    {
        if (legInChain is null) return;
        if (barsPositive && autoPositiveInput) blockPositiveInput = true;
        else if (barsNegative && autoNegativeInput) blockNegativeInput = true;
        else return;
        legInChain.Block();
    }
}
