namespace Kr.MachineSystem;

/// <summary>
/// Stands on a blade, bucket or fork, which has a body of its own: what holds it there holds the whole vehicle. What it carries or pushes
/// along is in nobody's way.
/// </summary>
internal sealed class KrToolTouch : KrBehaviour, ICollisionStay
{
    public KrStandstill? standstill;
    public KrMachine? machine;

    public void OnCollisionStay(Collision collision)
    {
        KrMachine? touched = collision.Collider.GetInParents<KrMachine>();
        bool isLoose = !touched && collision.Body is var body && body && !body.IsKinematic;
        if (isLoose || touched && touched == machine) return;
        foreach (ContactPoint touch in collision.Points) standstill!.Touch(collision.Collider, touch);
    }
}
