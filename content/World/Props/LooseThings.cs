using Kr.Persistence;
using Kr.Pooling.DynamicObject;

namespace Kr.Content.World;

/// <summary>What machines knock over: a template for each loose item of the stock.</summary>
internal static class LooseThings
{
    /// <summary>Metres at which they are drawn coarsely, and not at all.</summary>
    private const float FarDistance = 32, EndDistance = 153;

    private static readonly Item[] all = [.. Stock.All.Where(static item => item.GivesWay)];

    public static void Register()
    {
        foreach (Item item in all) Resources.Register(PathOf(item), () => Build(item));
        Resources.Register<KrDynamicObjectPoolData>(KrDynamicObjectPool.POOL_DATA_PATH, static () => new()
        {
            ids = [.. Enumerable.Range(0, all.Length)],
            paths = Array.ConvertAll(all, PathOf),
        });
    }

    public static KrDynamicObjectNodeData.ObjectData Place(Thing thing) => new()
    {
        objectId = Array.IndexOf(all, thing.Item),
        position = thing.At,
        rotation = thing.Turn,
        scale = thing.Size,
    };

    /// <summary>One that belongs to what stands on a site.</summary>
    /// <param name="site">Where that stands, and how it is turned.</param>
    public static KrDynamicObjectNodeData.ObjectData Place(LooseThing thing, Matrix4x4 site) => new()
    {
        objectId = Array.FindIndex(all, item => item.Name == thing.Name),
        position = Vector3.Transform(thing.At, site),
        rotation = Turn.Look(Vector3.TransformNormal(thing.Along, site)),
        scale = new(1, 1, thing.Stretch),
    };

    /// <summary>Puts one up for good, where no tiles bring them.</summary>
    public static void Put(SceneObject parent, string name, Vector3 at, float yaw)
    {
        SceneObject thing = Build(Array.Find(all, item => item.Name == name)!);
        thing.Transform.SetParent(parent.Transform);
        KrDynamicObjectScript loose = thing.Get<KrDynamicObjectScript>()!;
        loose.Spawn(new() { position = at, rotation = Quaternion.Identity });
        loose.objectCollided += static pushed => { if (pushed.despawnTimer < 0) pushed.Object.Destroy(); };
        thing.Transform.SetLocalPose(at, Turn.Euler(0, yaw, 0));
    }

    private static string PathOf(Item item) => $"LooseThings/{item.Name}";

    private static SceneObject Build(Item item)
    {
        var root = new SceneObject(item.Name);
        // The arm of a lamp reaches over the road, high above those who pass below it.
        Bounds size = item is { Role: Role.Post, Look.Boxes: [var post] } ? new(post.Middle, post.Size) : item.Look.Near.Bounds;
        root.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = item.Look.Near;
            renderer.FarMesh = item.Look.Far;
            renderer.FarDistance = FarDistance;
            renderer.EndDistance = EndDistance;
            renderer.Material = Models.Material;
        });
        root.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Center = size.Center;
            box.Size = Vector3.Max(size.Size, new(0.1f));
        });
        root.Add<KrDynamicObjectScript>(thing =>
        {
            thing.isPost = item.Role == Role.Post;
            thing.damage = item.Damage;
        });
        return root;
    }
}
