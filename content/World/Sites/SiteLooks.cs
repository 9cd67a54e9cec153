using Kr.Content.Missions;
using Kr.Content.World.Buildings;
using Kr.Mission;
using Kr.Persistence;
using Kr.VisualFx;
using static Kr.Persistence.KrSceneNodeObject;

namespace Kr.Content.World.Sites;

/// <summary>
/// Gives the game what stands on each site before and during its missions, and what each mission leaves behind. All of it is made when the
/// site comes into reach.
/// </summary>
internal static class SiteLooks
{
    /// <summary>What any mission leaves on a small site if it has nothing of its own.</summary>
    private const string DefaultResult = "Mission_Default_25x25";

    /// <summary>
    /// The missions that open a border. What they leave behind is an open road, also where the player never took them on.
    /// </summary>
    private static readonly string[] openRoads =
        ["EVOI_Gatekeeper_50x50_01", "EVOII_Gatekeeper_25x25_01", "EVOII_Gatekeeper_50x25_01", "EVOII_Gatekeeper_50x25_02"];

    /// <summary>Metres from the edge at which the coarse mesh takes over.</summary>
    private const float Reach = 55;

    /// <summary>Degrees: the kit's front looks along the site's x axis; the street lies towards -z.</summary>
    public const float TOWARDS_STREET = 90;

    internal static readonly Quaternion TowardsStreet = Turn.Euler(0, TOWARDS_STREET, 0);

    /// <summary>Makes all looks known by their paths, and gives their names.</summary>
    public static string[] Register()
    {
        var names = new List<string>();
        foreach (SitePlan site in Plan.Sites)
        {
            Add(NodeDataType.ConstructionSite, site.Id + "_Pre",
                () => Make(site.Id, site.Before ?? UsualBefore(site), Layout.Shared[site.Id]));
            Add(NodeDataType.ConstructionSite, site.Id + "_Construction",
                () => Make(site.Id, site.During ?? UsualDuring(site), Layout.Shared[site.Id]));
        }
        Add(NodeDataType.FinalState, DefaultResult, static () => Make(DefaultResult, Grounds.Green, site: null));
        foreach (MissionPlan mission in AllMissions.Plans)
            if (mission.Result is { } result)
                Add(NodeDataType.FinalState, "Mission_" + mission.Id, () => Make(mission.Id, result, site: null));
        foreach (string mission in openRoads)
            if (!names.Contains("Mission_" + mission))
                Add(NodeDataType.FinalState, "Mission_" + mission, () => Make(mission, static _ => { }, site: null));
        return [.. names];

        void Add(NodeDataType type, string name, Func<KrSceneNodeObject> make)
        {
            names.Add(name);
            Resources.Register($"{type}/{name}", make);
        }
    }

    internal static Action<Form> UsualBefore(SitePlan site)
    {
        Parcel parcel = Layout.Shared[site.Id];
        if (site.IsOnRoad) return site.BlocksTraffic ? f => Grounds.RoadClosed(f, parcel.Width, isWorkedOn: false) : static _ => { };
        if (site.IsHard || site.Type == KrBuildingType.Tutorial) return static _ => { };
        return f =>
        {
            Grounds.Fallow(f, parcel.Width, parcel.Depth, site.Id.GetPersistentHashCode());
            f.At((2 - parcel.Width / 2, 0, parcel.Depth / 2 - 1), () => RoadThings.SiteBoard(f));
        };
    }

    private static Action<Form> UsualDuring(SitePlan site)
    {
        Parcel parcel = Layout.Shared[site.Id];
        if (site.IsOnRoad)
        {
            double kerb = Math.Max(parcel.Road.SectionAt(parcel.Access.Along).Half, Grounds.WIDEST_STREET);
            return f => Grounds.RoadClosed(f, parcel.Width, isWorkedOn: true, kerb);
        }
        if (site.IsHard || site.Type == KrBuildingType.Tutorial) return static _ => { };
        return f => Grounds.AtWork(f, parcel.Width, parcel.Depth);
    }

    /// <summary>Results are made round the origin: the game puts them on the site where they were built.</summary>
    private static KrSceneNodeObject Make(string name, Action<Form> build, Parcel? site)
    {
        var look = new Structure(name, build);
        Quaternion turn = site is null ? TowardsStreet : Turn.Euler(0, site.Turn, 0) * TowardsStreet;
        Matrix4x4 stand = Matrix4x4.CreateFromQuaternion(turn);
        stand.Translation = site is null ? Vector3.Zero : site.Area.Middle.At(site.Level);
        var data = new KrSceneNodeObject
        {
            datatype = site is null ? NodeDataType.FinalState : NodeDataType.ConstructionSite,
            scenery = [],
            dynamicCollider = [],
            streetLamps = [],
        };
        if (look.LooseThings.Length > 0)
            data.dynamicObjectNode = new() { data = Array.ConvertAll(look.LooseThings, thing => LooseThings.Place(thing, stand)) };
        if (look.Near.Indices.Length == 0) return data;
        data.scenery.Add(new KrSceneryData
        {
            mesh = look.Near,
            farMesh = look.Far,
            farDistance = Reach + look.Near.Bounds.Size.Length() / 2,
            position = stand.Translation,
            rotation = turn,
            scale = Vector3.One,
            tint = Color.White,
            people = look.People,
            moving = look.Moving,
        });
        foreach (SolidBox box in look.Boxes)
            data.dynamicCollider.Add(new()
            {
                position = Vector3.Transform(box.Middle, stand),
                rotation = turn * Turn.Look(box.Along),
                scale = Vector3.One,
                colliderSize = box.Size,
            });
        foreach (KrStreetLampData lamp in look.Lit)
        {
            lamp.posRot = new(Vector3.Transform(lamp.posRot.position, stand), turn * lamp.posRot.rotation);
            data.streetLamps.Add(lamp);
        }
        return data;
    }
}
