using Kr.MachineSystem;

namespace Kr.VisualFx;

/// <summary>A region in which the wind carries something past the player.</summary>
public sealed class KrGlobalParticleArea : KrBehaviour
{
    /// <summary>Distances to the middle are measured from this height.</summary>
    private const float Height = 42;

    public GlobalParticleAreaEffect effectType;

    /// <summary>How much of it there is, from 0 to 1.</summary>
    public float emissionFactor = 0.5f;

    /// <summary>It grows less towards the rim.</summary>
    [Unused] public bool useDistanceFalloff;

    public List<Vector3> areaBounds = [];

    private Vector3[] boundsArray = [];
    private Vector3 center;
    private float maxDistance;

    /// <summary>A copy of the corners.</summary>
    [Unused] public Vector3[] GetBounds() => [.. areaBounds];

    public void Initialize()
    {
        boundsArray = [.. areaBounds.Select(static corner => corner with { Y = Height })];
        center = default;
        foreach (Vector3 corner in boundsArray) center += corner / boundsArray.Length;
        maxDistance = boundsArray.Length > 0 ? boundsArray.Max(corner => Vector3.Distance(corner, center)) : 0;
    }

    public bool InBounds(Vector3 position) => KrMath.PointInPolygon(boundsArray, position);

    /// <summary>How much there is of it where the player's machine is now.</summary>
    public float UpdateAction()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!machine || !InBounds(machine.GetPositionBuffered())) return 0;
        float distance = Vector3.Distance(machine.GetPositionBuffered(), center);
        return useDistanceFalloff ? emissionFactor * KrMath.InverseLerp(maxDistance, 0, distance) : emissionFactor;
    }
}
