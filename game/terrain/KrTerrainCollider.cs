namespace Kr.Scene.Terrain;

/// <summary>The solid surface of a cell or of a load. It follows the ground, one of all in each physics step.</summary>
public sealed class KrTerrainCollider : KrBehaviour
{
    /// <summary>Colliders that wait for their turn.</summary>
    public static readonly KrRandomAccessQueue<KrTerrainCollider> collidersToUpdate = new();

    /// <summary>The template that cells and beds use unless they bring their own.</summary>
    public static readonly Template Standard = new("Terrain collider", static () =>
    {
        var root = new SceneObject("Terrain collider") { Layer = (int)KrLayer.DigableGround };
        root.Add<KrTerrainCollider>();
        return root;
    });

    private static float[] heights = [];

    public KrTerrain? terrain;

    /// <summary>Set when machines can stand on the surface.</summary>
    public bool colliderLoaded;

    private Collider? coll;
    private Mesh? mesh;

    public Collider? Coll => coll;

    public static KrTerrainCollider CreateInstance(Template template, SceneObject parent) =>
        template.Create(parent: parent).Get<KrTerrainCollider>()
        ?? throw new InvalidOperationException($"{template.Path} has no KrTerrainCollider.");

    public void InitCollider(KrTerrain terrain)
    {
        this.terrain = terrain;
        if (terrain.isVehicleTerrain)
        {
            Transform.SetLocalPose(new(0, 0.1f, 0), Quaternion.Identity);
            mesh = KrTerrainMesh.Create(terrain.MinPosition, terrain.MaxPosition, terrain.TERRAIN_TEXTURE_SIZE);
            coll = Object.Add<MeshCollider>(c => c.Mesh = mesh);
            IgnoreDumperCollider();
            return;
        }
        Transform.Position = terrain.MinPosition;
        coll = Object.Add<GroundCollider>(c => c.Size = terrain.TERRAIN_SIZE.X);
    }

    /// <summary>The load does not push its own machine.</summary>
    public void IgnoreDumperCollider()
    {
        if (GetInParents<Body>(true) is not { } body || !coll) return;
        SceneObject ownMachine = body.Object.Parent ? body.Object.Parent : body.Object;
        foreach (BoxCollider box in ownMachine.GetAllInChildren<BoxCollider>()) Physics.Ignore(coll, box);
    }

    /// <summary>Takes over the present shape of the ground: the same one that is drawn.</summary>
    public void UpdateCollider()
    {
        if (!terrain || !coll) return;
        int count = terrain.encodedColorArray.Length;
        if (heights.Length < count) heights = new float[count];
        Span<float> ground = heights.AsSpan(0, count);
        terrain.TopTerrain.CopyHeights(ground);
        if (coll is GroundCollider cell) cell.SetHeights(ground);
        else
        {
            for (int i = 0; i < count; i++) mesh!.Vertices[i].Y = ground[i];
            ((MeshCollider)coll).Mesh = mesh;
        }
        colliderLoaded = true;
    }
}
