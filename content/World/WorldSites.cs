using Kr.Mission;
using Kr.TrafficSystem;
using Kr.Content.World.Traffic;

namespace Kr.Content.World;

/// <summary>Tells the game's rules of the construction sites: where they lie, what is built on them, and which opens others.</summary>
internal static class WorldSites
{
    private const float CargoMargin = 1.5f; // metres from both edges to the room for delivered cargo, in the front left corner
    private const float CargoLength = 12; // metres of that room along the street
    private const float CargoDepth = 4; // and away from it

    public static void Set(KrConstructionSiteManager manager)
    {
        manager.build = Build;
        Task.Run(static () => RoadLanes.Shared); // the sites ask for it a moment later
    }

    private static void Build(SceneObject parent)
    {
        foreach (Parcel parcel in Layout.Shared.Parcels)
            if (parcel.Plan is SitePlan plan) Build(parent, parcel, plan);
    }

    private static void Build(SceneObject parent, Parcel parcel, SitePlan plan)
    {
        var place = new SceneObject(plan.Id, parent);
        Vector2 middle = parcel.Area.Middle;
        place.Transform.SetPose(middle.At(parcel.Level), Turn.Euler(0, parcel.Turn, 0));
        place.Add<KrConstructionSite>(site =>
        {
            site.siteID = plan.Id;
            site.buildingType = plan.Type;
            site.evoStage = WorldPlaces.StageOf(parcel);
            site.xLength = (int)MathF.Round(parcel.Width);
            site.zLength = (int)MathF.Round(parcel.Depth);
            site.hasTerrains = !plan.IsHard;
            site.tileCoordinates = middle.At(parcel.Level).GetTilePosition();
            site.additionalTileCoordinates = OtherTilesIn(site.ExtendedTopViewLightBakingBounds, site.tileCoordinates);
            site.machineJumpPoints = [.. WorldPlaces.JumpPoints(parcel)];
            site.cargoSpawnAreas = [new() { bounds = CargoArea(parcel) }];
            site.enableTrafficBlockerInPreState = plan.BlocksTraffic;
            site.unlockConstructionSites = plan.Opens;
            site.sitesWithin = [.. Layout.Shared.Parcels.Where(other => other.Within == parcel).Select(static other => other.Plan.Id)];
            site.disableOnUnlock = plan.GoesWhenDone;
            site.preStateWhenLocked = !plan.IsHiddenWhileLocked;
            site.blockMapPreStateWhenLocked = parcel.Within?.Plan is SitePlan; // the map already shows the site that it lies on
            if (plan.IsOnRoad) BlockRoad(site, parcel);
            bool isLocked = Array.Exists(Plan.Sites, other => other.Opens.Contains(plan.Id));
            if (isLocked) site.state = KrConstructionSiteState.Locked;
        });
    }

    /// <summary>A house near the border of its tile throws its shadow into the next one.</summary>
    private static List<Int2> OtherTilesIn(Rect light, Int2 own)
    {
        Int2 first = new Vector3(light.X, 0, light.Y).GetTilePosition();
        Int2 last = new Vector3(light.X + light.Width, 0, light.Y + light.Height).GetTilePosition();
        var others = new List<Int2>();
        for (int x = first.x; x <= last.x; x++)
            for (int y = first.y; y <= last.y; y++)
                if (new Int2(x, y) != own) others.Add(new(x, y));
        return others;
    }

    /// <summary>While somebody builds on the road, no car drives there and nobody walks.</summary>
    private static void BlockRoad(KrConstructionSite site, Parcel parcel)
    {
        const float Margin = 3, Height = 3;
        site.blockerNodeIDs = RoadLanes.Shared.NodesIn(parcel.Area.Grown(Margin));
        var barrier = new SceneObject("Barrier", site.Object) { Layer = (int)KrLayer.SweepTest }; // in nobody's way
        barrier.SetActive(false);
        BoxCollider box = barrier.Add<BoxCollider>(made =>
        {
            made.IsTrigger = true;
            made.Center = new(0, Height / 2, 0);
            made.Size = new(parcel.Width, Height, parcel.Depth);
        });
        site.trafficBlocker = [barrier.Add<KrTrafficBlocker>(made => made.collider = box)];
    }

    private static Vector3[] CargoArea(Parcel parcel)
    {
        float left = CargoMargin - parcel.Width / 2;
        float near = CargoMargin;
        return
        [
            parcel.At(left, near).At(parcel.Level), parcel.At(left, near + CargoDepth).At(parcel.Level),
            parcel.At(left + CargoLength, near + CargoDepth).At(parcel.Level), parcel.At(left + CargoLength, near).At(parcel.Level),
        ];
    }
}
