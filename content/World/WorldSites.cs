using System.Numerics;
using Kr.Engine;
using Kr.Mission;

namespace Kr.Content.World;

/// <summary>Tells the game's rules of the construction sites: where they lie, what is built on them, and which opens others.</summary>
internal static class WorldSites
{
    private const int TILE = 150;

    /// <summary>What is built on a site, by its name.</summary>
    private static readonly (string Name, KrBuildingType Type)[] types =
    [
        ("EVO2_Roadworks_001", KrBuildingType.RoadRefurbishment), ("EVO3_Roadworks_001", KrBuildingType.RoadRefurbishment),
        ("Roadworks", KrBuildingType.RoadWorks), ("Residential", KrBuildingType.StandardHouseResidential),
        ("Industrial", KrBuildingType.IndustrialFacility), ("HighRise", KrBuildingType.HighRise), ("Gatekeeper", KrBuildingType.Gatekeeper),
        ("Tutorial", KrBuildingType.Tutorial), ("Homebase", KrBuildingType.Homebase_EVOI), ("Fair", KrBuildingType.Event),
        ("Land", KrBuildingType.LandDevelopment), ("Heath_001", KrBuildingType.LandDevelopment),
    ];

    /// <summary>Sites that open others when something has been built on them.</summary>
    private static readonly (string Site, string[] Opens)[] chains =
    [
        ("EVO1_Roadworks_001", ["EVO1_Residential_003", "EVO1_Residential_004"]),
        ("EVO2_Land_001", ["EVO2_Residential_002", "EVO2_Residential_003"]),
        ("EVO3_Gatekeeper_003_01", ["EVO3_Gatekeeper_003_02"]),
        ("EVO3_Gatekeeper_003_02", ["EVO3_Gatekeeper_003_03"]),
    ];

    private static readonly string[] blockTraffic =
        ["EVO2_Gatekeeper", "EVO2_Roadworks_008", "EVO3_Gatekeeper_003_02", "EVO3_Gatekeeper_003_03"];

    private static readonly string[] shaped = ["EVO2_Gatekeeper", "EVO2_Land_001", "EVO3_Gatekeeper_003_02", "EVO3_Gatekeeper_003_03"];

    public static void Set(KrConstructionSiteManager manager) => manager.build = Build;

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
            site.buildingType = TypeOf(plan.Id);
            site.evoStage = WorldPlaces.StageOf(parcel);
            site.xLength = (int)MathF.Round(parcel.Width);
            site.zLength = (int)MathF.Round(parcel.Depth);
            site.hasTerrains = !plan.IsHard;
            site.preSculpted = shaped.Contains(plan.Id);
            site.tileCoordinates = new((int)MathF.Floor(middle.X / TILE), (int)MathF.Floor(middle.Y / TILE));
            site.machineJumpPoints = [.. WorldPlaces.JumpPoints(parcel)];
            site.enableTrafficBlockerInPreState = blockTraffic.Contains(plan.Id);
            site.unlockConstructionSites = Array.Find(chains, chain => chain.Site == plan.Id).Opens ?? [];
            site.disableOnUnlock = plan.Id == "EVO2_Land_001";
            if (!Array.Exists(chains, chain => chain.Opens.Contains(plan.Id))) return;
            site.state = KrConstructionSiteState.Locked;
            site.preStateWhenLocked = !plan.Id.StartsWith("EVO2_Residential", StringComparison.Ordinal);
        });
    }

    private static KrBuildingType TypeOf(string id) =>
        types.Where(type => id.Contains(type.Name, StringComparison.Ordinal)).Select(static type => type.Type)
            .FirstOrDefault(KrBuildingType.Special);
}
