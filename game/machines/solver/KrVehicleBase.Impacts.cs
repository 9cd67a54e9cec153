using Kr.Debugging;
using Kr.KrPhysics;

namespace Kr.MachineSystem;

// Impacts on the body and scraping over the ground, for sounds and effects.
public abstract partial class KrVehicleBase : IKrOnCollision
{
    private const float ImpactInterval = 0.2f, LeastImpact = 0.6f, DragFading = 10;

    private Vector3 impactPositions, impactVelocities;
    private int impacts, hardness;
    private float sinceImpact;

    /// <summary>Mean place of the last impacts, in the body's own space; zero when there were none.</summary>
    public Vector3 localImpactPosition { get; protected set; }

    public Vector3 localImpactVelocity { get; protected set; }

    public bool isHardImpact { get; protected set; }

    /// <summary>Where and how fast the body scrapes over the ground now, in its own space.</summary>
    public Vector3 localDragPosition { get; protected set; }

    public Vector3 localDragVelocity { get; protected set; }

    public bool isHardDrag { get; protected set; }

    /// <summary>Shows where the body scrapes, while the debug menu shows the drawings of parts.</summary>
    public bool showContactGizmos = true;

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

    void IKrOnCollision.KrOnCollisionEnter(Collision collision)
    {
        if (collision.Points.IsEmpty) return;
        ContactPoint touch = collision.Points[0];
        float speed = Vector3.Dot(collision.RelativeVelocity, touch.Normal);
        if (MathF.Abs(speed) < LeastImpact) return;
        impacts++;
        impactPositions += Transform.ToLocalPoint(touch.Point);
        impactVelocities += Transform.ToLocalDirection(touch.Normal * speed);
        hardness += IsHard(collision.Collider) ? 1 : -1;
    }

    void IKrOnCollision.KrOnCollisionStay(Collision collision)
    {
        if (collision.Points.IsEmpty) return;
        ContactPoint touch = collision.Points[0];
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
        ForgetImpacts();
        OnImpact?.Invoke();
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
        sinceImpact = 0;
    }

    private void ClearImpacts()
    {
        ForgetImpacts();
        localImpactPosition = localImpactVelocity = localDragPosition = localDragVelocity = Vector3.Zero;
    }
}
