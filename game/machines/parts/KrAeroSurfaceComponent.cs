namespace Kr.MachineSystem;

/// <summary>Air that holds a fast machine back and presses it down.</summary>
public partial class KrAeroSurfaceComponent : KrMachineComponent
{
    private const float ForceScale = 0.002f;

    /// <summary>The machine's main body unless set.</summary>
    public Body? rb;
    public float dragCoefficient = 2, downforceCoefficient = 2, extraGravityCoefficient;

    /// <summary>kN in the last physics step.</summary>
    public Vector3 finalForce { get; private set; }

    public override void InitComponent()
    {
        if (!rb && machine.machineController) rb = machine.machineController.cachedRigidbody;
    }

    public override void FixedUpdateComponent()
    {
        if (!rb) return;
        Vector3 velocity = rb.Velocity;
        if (velocity.LengthSquared() < 0.01f && extraGravityCoefficient == 0) return; // a parked machine may fall asleep
        Vector3 drag = -dragCoefficient * velocity.Length() * velocity;
        Vector3 downforce = -downforceCoefficient * velocity.LengthSquared() * Transform.Up;
        finalForce = ForceScale * (drag + downforce) - extraGravityCoefficient * Vector3.UnitY;
        rb.AddForceAt(finalForce, Transform.Position);
    }
}
