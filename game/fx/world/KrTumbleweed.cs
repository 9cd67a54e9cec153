namespace Kr.VisualFx;

/// <summary>A ball of dry brush that rolls with the wind.</summary>
public sealed class KrTumbleweed : KrBehaviour
{
    private const float Weightless = 25;

    private Body cachedRB = null!;

    protected override void OnCreate()
    {
        cachedRB = Object.GetOrAdd<Body>();
        base.OnCreate();
    }

    /// <summary>Metres on the ground.</summary>
    public float DistanceToPosition(Vector3 position) => KrUtil.Distance2d(Transform.Position, position);

    public void SetObject(Vector3 position)
    {
        cachedRB.IsKinematic = true;
        Transform.Position = position;
        Object.SetActive(true);
        cachedRB.IsKinematic = false;
    }

    /// <summary>Hides it until it is placed again.</summary>
    public void Reset()
    {
        cachedRB.IsKinematic = true;
        Transform.ResetLocal();
        Object.SetActive(false);
    }

    public void ApplyWindforce(Vector3 direction, float force) =>
        cachedRB.AddForce(direction * (force * Weightless), ForceMode.Acceleration);

    public void InitialVelocity(Vector3 direction, float force) => cachedRB.Velocity = direction * force;
}
