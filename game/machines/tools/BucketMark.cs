using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

/// <summary>The mark below a digger's bucket tells by its colour what lies there. It is yellow by itself.</summary>
internal static class BucketMark
{
    /// <summary>Metres from the middle of a truck's bed within which a load that doesn't fall into it is meant for it.</summary>
    private const float BesideBed = 5;

    private static readonly Color takesLoad = new(0.2f, 1.2f, 1), besideMarks = new(1, 0.25f, 0.25f), isDug = new(1, 1, 1, 0.5f);

    /// <summary>
    /// With a load it is green over a bed that takes it, and red where it will miss that. Without one it is red beside the ground that a
    /// mission wants to be dug, and faint where enough has been dug.
    /// </summary>
    public static Color? TintAt(Vector3 place, bool hasLoad)
    {
        const float Crumbs = 0.05f; // metres
        if (KrTerrainManager.GetDynamicTerrainAtWolrdPosition(place)) return hasLoad ? takesLoad : null;
        if (hasLoad) return KrTerrainManager.IsBedNear(place, BesideBed) ? besideMarks : null;
        if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(place, out KrTerrain? cell)) return null;
        if (cell.IsToBeDug(place) is not { } isMarked) return null;
        if (!isMarked) return besideMarks;
        return cell.HeightLeftAt(place) > Crumbs ? null : isDug;
    }
}
