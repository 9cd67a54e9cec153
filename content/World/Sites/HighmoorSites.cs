using static Kr.Content.World.Side;
using static Kr.Mission.KrBuildingType;

namespace Kr.Content.World.Sites;

/// <summary>Where missions are built in Highmoor.</summary>
internal sealed class HighmoorSites : SiteList
{
    public override SitePlan[] Sites =>
    [
        // Gaps in city blocks.
        new("EVO3_Residential_001", StandardHouseResidential, new(-500, 500, -450, 525), South),
        new("EVO3_Residential_002", StandardHouseResidential, new(-750, 750, -700, 775), South),
        new("EVO3_Residential_003", StandardHouseResidential, new(-275, 450, -225, 475), North),

        // The business quarter, part of the skyline.
        new("EVO3_HighRise_001", HighRise, new(-500, 750, -450, 800), South),
        new("EVO3_HighRise_002", HighRise, new(-625, 800, -575, 850), North),

        // The boulevard.
        new("EVO3_Roadworks_001", RoadRefurbishment, new(-550, 900, -525, 1000), West, IsOnRoad: true, IsHard: true),

        // A shopping street in the old town.
        new("EVO3_Roadworks_002", RoadWorks, new(-750, 475, -700, 500), South, IsOnRoad: true),

        // Waste ground among tenements.
        new("EVO3_Land_001", LandDevelopment, new(-875, 800, -825, 850), North),

        // Forecourt of the children's hospital.
        new("EVO3_Rooftop_001", Special, new(-375, 575, -350, 600), North, Cover.Paving, IsHard: true),

        // Edge of town, by the railway.
        new("EVO3_Industrial_001", IndustrialFacility, new(-75, 700, -25, 775), West, Cover.Gravel),

        // The old goods yard at the head of the boulevard.
        new("EVO4_Gatekeeper", Gatekeeper, new(-600, 1050, -475, 1175), South),
    ];
}
