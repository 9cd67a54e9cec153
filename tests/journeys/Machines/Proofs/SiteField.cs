using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>The yard's field, where machines show their work.</summary>
internal static class SiteField
{
    private const double Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    /// <summary>Metres from its western edge to the lane on which machines work, northwards.</summary>
    private const float Lane = 24;

    /// <summary>
    /// Metres from the lane to ground that no blade was tried on. The ridge beside the lane turns a grader aside and lifts a dozer's teeth.
    /// </summary>
    public const float Untouched = -8;

    private static Vector3 Corner => Yard.Middle + new Vector3(Yard.Field.West, 0, Yard.Field.South);

    /// <summary>Cubic metres of all its ground.</summary>
    public static double Volume =>
        KrTerrainManager.terrainGridIds.Sum(static id => KrTerrainManager.terrainGrid[id]!.TopTerrain.GetHeightData()
            .Sum(static h => (double)h))
        * Texel;

    /// <summary>Puts a machine so many metres into the field, on the lane or beside it, and waits until it rests.</summary>
    public static void Put(KrMachine machine, float north, Action<float> rest, float aside = 0)
    {
        machine.SetObject(On(aside, north) + new Vector3(0, 0.1f, 0), Quaternion.Identity,
            SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset,
            ResetObjectType.ResetDrive);
        rest(2);
    }

    /// <summary>A place on the lane or beside it.</summary>
    public static Vector3 On(float aside, float north) => Corner + new Vector3(Lane + aside, 0, north);

    /// <summary>Metres of ground above the field's level at a place.</summary>
    public static float HeightAt(Vector3 place) => KrTerrainManager.GetTerrainHeightAtPosition(place) - Corner.Y;

    public static bool Is(Vector3 place, TerrainDataState state) => (KrTerrainManager.GetStateAtWorldPosition(place) & state) == state;
}
