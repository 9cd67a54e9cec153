using System.Collections;

namespace Kr;

/// <summary>Tells whether a place is free.</summary>
public partial class KrPositionManager : KrManager<KrPositionManager>
{
    [Flags]
    public enum SweepTestParams
    {
        Undefined = 0,
        None = 1,
        BlockTestAreaIfFree = 2,
        IncorporateCenterOffset = 4,
        Invert = 8,
        DespawnNPCVehicles = 16,
        BackToTheWall = 32,
    }

    public override IEnumerator Init()
    {
        yield return null;
    }

    /// <summary>Something that never moves stands in the area. The test begins <paramref name="startHeight"/> above the place.</summary>
    public bool CheckAllStaticObjects(Vector3 position, Quaternion rotation, Vector3 areaSize, Vector3 areaCenter,
        float startHeight, float sweepDistance, SweepTestParams testParams, KrLayer blockLayer = KrLayer.Default) =>
        throw new NotImplementedException();
}
