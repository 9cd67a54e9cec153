using Kr.Content.Missions;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;

namespace Kr.Content.World;

/// <summary>
/// How building sites look on the map: before any work on a light plot, and with what each mission leaves behind. All are made in the
/// background, so that the map need not wait for them.
/// </summary>
internal static class MapMeshes
{
    private const string Folder = "_MapMeshes/";

    /// <summary>Metres by which a plot lies above the ground, and leaves free of its border.</summary>
    private const float PlotHeight = 0.5f, PlotMargin = 1;

    private static readonly Finish sand = new(0xC8AC7E);

    private static readonly Lazy<Task<Dictionary<string, Mesh>>> made = new(static () => Task.Run(Make));

    public static void Register()
    {
        foreach (SitePlan site in Plan.Sites) Register(NameOf(site));
        foreach (MissionPlan mission in AllMissions.Plans)
            if (mission.Result is not null) Register(NameOf(mission));
        BehindTheMenu.Run(static () => _ = made.Value);
    }

    private static void Register(string name) => Resources.Register(Folder + name, () => made.Value.Result[name]);

    private static string NameOf(SitePlan site) => "Pre/" + site.Id;

    private static string NameOf(MissionPlan mission) => "Final/" + mission.Id;

    private static Dictionary<string, Mesh> Make()
    {
        Distance.Baked.Wait(); // the country itself comes first
        return KeptFile.Get("MapMeshes", Read, Write, Bake);
    }

    private static Dictionary<string, Mesh> Read(BinaryReader file)
    {
        var meshes = new Dictionary<string, Mesh>();
        for (int left = file.ReadInt32(); left > 0; left--)
        {
            string name = file.ReadString();
            meshes[name] = ModelFile.ReadMesh(file, name);
        }
        return meshes;
    }

    private static void Write(BinaryWriter file, Dictionary<string, Mesh> meshes)
    {
        file.Write(meshes.Count);
        foreach (var (name, mesh) in meshes)
        {
            file.Write(name);
            ModelFile.WriteMesh(file, mesh);
        }
    }

    private static Dictionary<string, Mesh> Bake()
    {
        var meshes = new Dictionary<string, Mesh>();
        foreach (SitePlan site in Plan.Sites) meshes[NameOf(site)] = Make(site);
        foreach (MissionPlan mission in AllMissions.Plans)
            if (mission.Result is { } result)
                meshes[NameOf(mission)] = Place(new Mesher(), mission.Id, result, SiteLooks.TowardsStreet).Finish(mission.Id);
        return meshes;
    }

    /// <summary>Lies round the origin, but turned as in the world.</summary>
    private static Mesh Make(SitePlan site)
    {
        var mesher = new Mesher();
        if (!site.IsOnRoad)
        {
            Vector2 half = site.Area.Size / 2 - new Vector2(PlotMargin);
            mesher.Quad(new(-half.X, PlotHeight, -half.Y), new(-half.X, PlotHeight, half.Y), new(half.X, PlotHeight, half.Y),
                new(half.X, PlotHeight, -half.Y), sand);
        }
        Quaternion turn = Turn.Euler(0, Layout.Shared[site.Id].Turn, 0) * SiteLooks.TowardsStreet;
        return Place(mesher, site.Id, site.Before ?? SiteLooks.UsualBefore(site), turn).Finish(site.Id);
    }

    private static Mesher Place(Mesher mesher, string name, Action<Form> build, Quaternion turn)
    {
        Mesh look = new Structure(name, build).Far;
        return look.Indices.Length == 0 ? mesher : mesher.Append(look, Matrix4x4.CreateFromQuaternion(turn), Vector3.One);
    }
}
