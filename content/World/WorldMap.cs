/*
 * Sets up the map camera and the map manager, and builds what the map shows on top of the land.
 * The Set methods only store settings and register builders under names; Build and BuildDummy run
 * when such a resource is asked for. Build puts together roads, water and one veil for each stage.
 * The road and river meshes are lazy and shared between openings, while the objects and materials
 * around them are made anew.
 */
using Kr.Content.Machines;
using Kr.Content.World.TestTrack;
using Kr.UI;

namespace Kr.Content.World;

/// <summary>
/// What the map shows besides the country itself: roads as broad bright lines, and mist over the parts that are still closed.
/// </summary>
internal static class WorldMap
{
    private const string Model = "WorldMap";

    /// <summary>Metres above the carriageway at which the edge and the middle of a line lie.</summary>
    private const float EdgeHeight = 0.7f, MiddleHeight = 1.1f;

    /// <summary>Metres along a road from one corner of its line to the next.</summary>
    private const float Step = 10;

    private static readonly Color32 edge = new(92, 88, 80), middle = new(196, 192, 182);

    /// <summary>Metres by which the map's colour of water lies above the real one.</summary>
    private const float WaterRise = 0.2f;

    /// <summary>
    /// Drawn at the first opening of the map, not at start-up, and kept from then on.
    /// </summary>
    private static readonly Lazy<Mesh> roads = new(DrawRoads), rivers = new(Distance.Water);

    public static void Set(KrCameraManager camera)
    {
        KrCameraManager.MapCamConfiguration map = camera.mapCamConfiguration;
        map.zoomMin = 180;
        map.zoomMax = 900;
        map.zoomSpeed = 900;
        map.zoomSpeedController = 350;
        map.farClipPlane = 3500;
        map.minControllerVelocity = 180;
        map.maxControllerVeloctiy = 900;
        // Needs zoomMin and zoomMax from above. The tilt grows evenly with the zoom: 60 at 180, 70
        // at 540, 80 at 900.
        map.tiltAngle = Curve.Linear(map.zoomMin, 60, map.zoomMax, 80);
        // The plane's second number is the negated height, so this one lies at 22 metres.
        map.groundPlane = new Plane(Vector3.UnitY, -22);
        Oblong near = Plan.Playable;
        Oblong high = Plan.Playable.Grown(-100); // the cross-hair must come to each place
        map.floorBoundsMin = new(near.West, 0, near.South);
        map.floorBoundsMax = new(near.East, 0, near.North);
        map.highBoundsMin = new(high.West, 0, high.South);
        map.highBoundsMax = new(high.East, 0, high.North);
    }

    /// <summary>
    /// Changes only the ground plane and the bounds; zoom, speeds and tilt keep what the
    /// configuration already holds. The bounds reach 150 metres from the yard's middle along all
    /// three axes, height included.
    /// </summary>
    public static void SetOnTestTrack(KrCameraManager camera)
    {
        const float Reach = 150;
        KrCameraManager.MapCamConfiguration map = camera.mapCamConfiguration;
        map.groundPlane = new Plane(Vector3.UnitY, -Yard.Middle.Y);
        map.floorBoundsMin = map.highBoundsMin = Yard.Middle - new Vector3(Reach);
        map.floorBoundsMax = map.highBoundsMax = Yard.Middle + new Vector3(Reach);
    }

    public static void Set(KrMapManager map)
    {
        map.resourcesPath = Model;
        map.constructionSiteMaterial = new Material("World", "map sites");
        map.barrierMaterial = new Material("Unlit", "map barriers");
        map.barrierMaterial.Values.Set("_Color", new Color(0.85f, 0.1f, 0.08f));
        // One point for each stage, in the order of Plan.Stages. Each stage therefore needs a
        // parcel named Homebase followed by its id.
        map.mapInfoPoints = [.. Plan.Stages.Select(static stage => CentreOf($"Homebase{stage.Id}"))];
        // The name must equal resourcesPath above, or the manager would ask for something that is
        // not registered.
        Resources.Register(Model, Build);
        foreach (MachineDefinition machine in AllMachines.Definitions)
            Resources.Register($"KrVehiclesMap/{machine.Id}_MapDummy", () => BuildDummy(machine.Id.ToString()));
        MapMeshes.Register();
    }

    private static Vector3 CentreOf(string yard)
    {
        Parcel parcel = Layout.Shared[yard];
        return parcel.Area.Middle.At(parcel.Level);
    }

    /// <summary>Runs each time the map opens. What never changes is drawn once, like the roads.</summary>
    private static SceneObject Build()
    {
        var root = new SceneObject(Model);
        root.Add<MeshRenderer>(static part =>
        {
            part.Mesh = roads.Value;
            part.Material = new Material("Unlit", "map roads");
            part.Shadows = ShadowCasting.Off;
        });
        var water = new SceneObject("Water", root);
        water.Transform.LocalPosition = new(0, WaterRise, 0);
        water.Add<MeshRenderer>(static part =>
        {
            part.Mesh = rivers.Value;
            part.Material = new Material("Unlit", "map water") { Blend = Blend.Alpha };
            part.Tint = new Color(0.12f, 0.47f, 0.62f, 0.75f);
            part.Shadows = ShadowCasting.Off;
        });
        // Sheets and stages are matched by index, so both must keep the same order and the sheets
        // must not be fewer.
        for (int i = 0; i < Plan.Stages.Length; i++) Veil(root, Plan.Stages[i], MapMist.Sheets.Value[i]);
        return root;
    }

    /// <summary>The machine as it left the works, standing on the place of its main body.</summary>
    private static SceneObject BuildDummy(string machine)
    {
        var root = new SceneObject(machine);
        SceneObject? model = Models.Create(machine, root);
        // Without a model the dummy is an empty object under the machine's name, not null.
        if (!model) return root;
        Transform body = model.Get<ModelRig>()!.Parts[0].Transform;
        // Moving the model back by the body's offset brings the body to the root's origin: a body
        // at height 1.2 puts the model at -1.2. Part 0 has to be the main body for this.
        model.Transform.LocalPosition = -body.LocalPosition;
        return root;
    }

    private static void Veil(SceneObject parent, Stage stage, Mesh mist)
    {
        var veil = new SceneObject($"Veil {stage.Name}", parent);
        veil.Add<KrMapStageVeil>(v => v.stage = stage.Id);
        veil.Add<MeshRenderer>(part =>
        {
            part.Mesh = mist;
            // Without the depth test the mist also covers roads and hills that rise above its
            // sheet.
            part.Material = new Material("Unlit", "map veil") { Blend = Blend.Alpha, TestsDepth = false };
            part.Material.Values.Set("_Color", new Color(0.80f, 0.84f, 0.87f, 0.72f));
            part.Shadows = ShadowCasting.Off;
        });
    }

    /// <summary>
    /// Lays two strips along each road except drives: a dark one, and a narrower bright one 0.4
    /// metres higher, so that the dark one shows only as a border.
    /// </summary>
    private static Mesh DrawRoads()
    {
        var lines = new MapLines();
        foreach (Roadway road in Layout.Shared.Network.Roads)
        {
            if (road.Kind == RoadKind.Drive) continue;
            for (float from = 0; from < road.Line.Length; from += Step)
            {
                // The last piece ends with the road: 25 metres give pieces of 10, 10 and 5.
                float to = Math.Min(from + Step, road.Line.Length);
                // Firm roads are drawn broader than they are and loose ones narrower. For a half
                // width of 3 the bright strip reaches 3.75 or 2.1 from the middle, and the dark
                // one 1.6 more. The width is taken at the start of a piece and holds to its end.
                float wide = road.Kind.IsLoose ? 0.7f : 1.25f;
                Lay(lines, road, from, to, wide * road.SectionAt(from).Half + 1.6f, EdgeHeight, edge);
                Lay(lines, road, from, to, wide * road.SectionAt(from).Half, MiddleHeight, middle);
            }
        }
        return lines.Finish("map roads");
    }

    /// <summary>
    /// The corners go round the piece, out along one side and back along the other; another order
    /// would cross the quad or turn it over.
    /// </summary>
    private static void Lay(MapLines lines, Roadway road, float from, float to, float half, float up, Color32 color) =>
        lines.Quad(road.PlaceAt(from, -half, up), road.PlaceAt(to, -half, up), road.PlaceAt(to, half, up), road.PlaceAt(from, half, up),
            color);
}
