/*
 * Repaints a rectangle of one tile's light map in two halves joined by a job. BakeLightMap gathers
 * the meshes and lamps near the rectangle into a PaintingJob and queues it. Execute paints the
 * whole tile into a buffer of its own, and UpdateLightMap then copies only the rectangle into the
 * tile's layer of the shared KrLightmapArray. IsBusy spans the time from queueing to that
 * callback; the caller has to look at it before handing in another job.
 */
using System.Diagnostics;
using Kr;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.GridSystem;
using Kr.Threading;

namespace Kr.VisualFx;

/// <summary>
/// Paints part of a tile's light map anew from what stands there now. The main thread only lists the things; another one paints them.
/// </summary>
internal sealed class KrRuntimeLightMapBakeExecutor
{
    /// <summary>Metres round the changed area within which things throw shadows or light into it.</summary>
    private const float LIGHT_CONE_OFFSET = 24;

    /// <summary>Whatever bears one of these in its name marks a place and stands there for nobody but the player.</summary>
    private static readonly string[] marks = ["CraneArea", "Trigger", "noShadow"];

    private readonly record struct Caster(Mesh Mesh, Matrix4x4 Place, float Density);

    /// <summary>
    /// Keeps its own tile, area and resolution, because the caller empties and reuses the
    /// KrRuntimeLightMapBakeJob as soon as BakeLightMap returns. Both lists are filled before the
    /// job is queued.
    /// </summary>
    private sealed class PaintingJob(Int2 tile, Rect area, int resolution, Action<KrJob> callback) : KrJob(tile, callback)
    {
        public readonly Int2 Tile = tile;
        public readonly Rect Area = area;
        public readonly int Resolution = resolution;
        public readonly List<Caster> Casters = [];
        public readonly List<KrStreetLampData> Lamps = [];

        /// <summary>What is painted and who asked for it, for whoever looks for faults.</summary>
        public string Description = "";

        public byte[] Texels { get; private set; } = [];

        public double Seconds { get; private set; }

        public override void Execute()
        {
            const float Size = KrGridManager.TILE_SIZE;
            long start = Stopwatch.GetTimestamp();
            // Four bytes a texel for the full tile, even if the area is small: at 512 that is 512
            // * 512 * 4 = 1,048,576 bytes.
            Texels = new byte[Resolution * Resolution * 4];
            using var picture = new KrGroundLight(Resolution, new Vector2(Tile.x, Tile.y) * Size, Size);
            foreach (Caster caster in Casters) picture.Stand(caster.Mesh, caster.Place, caster.Density);
            foreach (KrStreetLampData lamp in Lamps)
                picture.Shine(lamp.posRot.position, lamp.intensityScale * lamp.intensityScale, lamp.rangeScale);
            picture.Write(Texels);
            Seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        }
    }

    public bool IsBusy { get; private set; }

    /// <summary>Does nothing for a tile without a light map: when it comes, it is asked for again.</summary>
    public void BakeLightMap(KrRuntimeLightMapBakeJob job, Func<Rect, IEnumerable<KrStreetLampData>> lampsIn)
    {
        if (!KrVisualFxSystem.lightMapArray.LightMapLoaded(job.tileCoord)) return;
        var painting = new PaintingJob(job.tileCoord, job.topViewRect, KrVisualFxSystem.LightmapRuntimeResolution, UpdateLightMap);
        Rect around = Grown(job.topViewRect, LIGHT_CONE_OFFSET);
        CollectData(painting, around, job.mission);
        painting.Lamps.AddRange(lampsIn(around));
        // Has to be built now, since the caller clears the triggers and the mission right after
        // this call. Left empty, it keeps UpdateLightMap from logging.
        if (KrAdministration.DevelopmentBuild) painting.Description = Describe(job, painting.Casters.Count);
        // Set before queueing, so that it cannot overwrite the false from a callback that comes at
        // once.
        IsBusy = true;
        KrThreading.QueueJob(painting);
    }

    private static string Describe(KrRuntimeLightMapBakeJob job, int things)
    {
        string mission = job.mission ? job.mission!.metaData.missionID : "None";
        return $"Baked Tile ({job.tileCoord.x}/{job.tileCoord.y}) with {things} nodes, Mission '{mission}'. Bounds {job.topViewRect}\n"
            + $"[{job.bakeTriggers}]";
    }

    private static void CollectData(PaintingJob painting, Rect around, KrMission? mission)
    {
        KrPoolManager pools = KrPoolManager.Instance;
        // The grown area can reach over the tile's edge, so the neighbours are searched too: i = 0
        // gives the offset (-1, -1), 4 the tile itself, 8 (1, 1).
        for (int i = 0; i < 9; i++)
        {
            Int2 tile = painting.Tile + new Int2(i % 3 - 1, i / 3 - 1);
            foreach (KrSceneryData thing in pools.SceneryPool.ThingsOf(tile))
            {
                if (!IsIn(around, thing.position, thing.mesh.Bounds)) continue;
                painting.Casters.Add(new(thing.farMesh, PlaceOf(thing), KrGroundLight.SOLID));
                foreach (KrCrowdData crowd in thing.people ?? [])
                    painting.Casters.Add(new(crowd.FarMesh, PlaceOf(thing), KrGroundLight.SOLID));
            }
            // Must follow the scenery: a tile without plants is left here, but its things still
            // count.
            if (KrPersistenceManager.Instance.LoadedDataOf(tile)?.VegetationNode is not { } plants) continue;
            foreach (KrVegetationNodeData.TreeInstance tree in plants.trees)
            {
                // M41 and M43 are the x and z of the tree's place; unlike scenery, its size does
                // not widen the area.
                if (!around.Contains(new(tree.matrix.M41, tree.matrix.M43))) continue;
                Mesh? mesh = pools.VegetationPool?.GetShadowMesh(tree.treeDataId);
                if (mesh) painting.Casters.Add(new(mesh, tree.matrix, KrGroundLight.LEAVES));
            }
        }
        if (mission) CollectObjects(painting, mission);
    }

    /// <summary>What the mission has put up stands there like everything else; cargo is carried away again.</summary>
    private static void CollectObjects(PaintingJob painting, KrMission mission)
    {
        // Takes the mission's renderers wherever they stand, without testing them against the
        // area.
        foreach (MeshRenderer renderer in mission.Object.GetAllInChildren<MeshRenderer>())
        {
            if (!renderer.Mesh || renderer.Object.GetInParents<KrCargoObject>()
                || renderer.Object.GetInParents<KrDiggingAreaMarker>()) continue;
            string name = renderer.Object.Name;
            if (!Array.Exists(marks, mark => name.Contains(mark, StringComparison.Ordinal)))
                painting.Casters.Add(new(renderer.Mesh, renderer.Transform.LocalToWorld, KrGroundLight.SOLID));
        }
    }

    /// <summary>Takes over the changed area; everything else stays as it was delivered.</summary>
    private void UpdateLightMap(KrJob finished)
    {
        // Comes before the early return, or a discarded picture would block all later jobs.
        IsBusy = false;
        var job = (PaintingJob)finished;
        if (job.Description.Length > 0) Log.Info($"{job.Description}\nBaking of ({job.Tile.x}/{job.Tile.y}) took {job.Seconds:0.000}s");
        KrLightmapArray maps = KrVisualFxSystem.lightMapArray;
        // Looked up only now, because the tile may have lost its layer or the quality may have
        // changed during painting. With another resolution the row offsets below would not fit.
        int layer = maps.GetTextureIndex(job.Tile);
        if (layer < 0 || job.Resolution != KrVisualFxSystem.LightmapRuntimeResolution) return;
        int west = TexelOf(job.Area.X, job.Tile.x), east = TexelOf(job.Area.X + job.Area.Width, job.Tile.x);
        int south = TexelOf(job.Area.Y, job.Tile.y), north = TexelOf(job.Area.Y + job.Area.Height, job.Tile.y);
        Span<byte> texels = maps.PixelsOf(layer);
        for (int row = south; row < north && west < east; row++)
        {
            // Both buffers hold the whole tile, so one offset serves both. With resolution 512,
            // row 2, west 128 and east 256, from is 4608 and length 512.
            int from = (row * job.Resolution + west) * 4, length = (east - west) * 4;
            job.Texels.AsSpan(from, length).CopyTo(texels[from..]);
        }
        // Called directly, because Apply only hands over a layer that AddLightmap has filled.
        maps.ApplyLayer(layer);

        // The share of the tile, cut to its edges: at 512, a quarter of the way in gives 128, and
        // anything beyond the east edge 512. An area wholly outside gives west = east, and nothing
        // is copied.
        int TexelOf(float metres, int tile) =>
            (int)(Math.Clamp(metres / KrGridManager.TILE_SIZE - tile, 0, 1) * job.Resolution);
    }

    /// <summary>
    /// Scale comes first and translation last; the other way round, the position would be scaled
    /// and turned as well.
    /// </summary>
    private static Matrix4x4 PlaceOf(in KrSceneryData thing) => Matrix4x4.CreateScale(thing.scale)
        * Matrix4x4.CreateFromQuaternion(thing.rotation) * Matrix4x4.CreateTranslation(thing.position);

    /// <summary>
    /// Half the diagonal of the footprint reaches its corners however the thing is turned: 6 by 8
    /// metres widens the area by 5.
    /// </summary>
    private static bool IsIn(Rect around, Vector3 place, Bounds bounds) =>
        Grown(around, new Vector2(bounds.Size.X, bounds.Size.Z).Length() / 2).Contains(new(place.X, place.Z));

    /// <summary>
    /// The corner moves out by metres, so the size grows by twice that: x 100 and width 20, grown
    /// by 24, become 76 and 68.
    /// </summary>
    private static Rect Grown(Rect rect, float metres) =>
        new(rect.X - metres, rect.Y - metres, rect.Width + 2 * metres, rect.Height + 2 * metres);
}
