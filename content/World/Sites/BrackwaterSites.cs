using static Kr.Content.World.Side;
using static Kr.Mission.KrBuildingType;

namespace Kr.Content.World.Sites;

/// <summary>Where missions are built in Brackwater, and on the causeway that leads out of it.</summary>
internal sealed class BrackwaterSites : SiteList
{
    public override SitePlan[] Sites =>
    [
        // Ropewalk, the harbour street that caved in.
        new("EVO2_Roadworks_008", RoadWorks, new(675, 300, 725, 325), South, IsOnRoad: true)
        {
            BlocksTraffic = true,
            Before = Washouts.Sunken,
        },

        // The dock road.
        new("EVO2_Roadworks_001", RoadRefurbishment, new(800, -25, 875, 0), South, IsOnRoad: true, IsHard: true)
        {
            During = static f => Grounds.LitRoad(f, 75),
        },

        // Harbour estate, and the mill on the waterfront.
        new("EVO2_Industrial_001", IndustrialFacility, new(625, 0, 675, 25), South, Cover.Gravel),
        new("EVO2_Industrial_002", IndustrialFacility, new(800, -300, 850, -275), North, Cover.Gravel),
        new("EVO2_Industrial_003", IndustrialFacility, new(900, -200, 925, -175), East, Cover.Gravel),

        // Rubble of the old gasworks, and the two plots into which it is divided.
        new("EVO2_Land_001", LandDevelopment, new(1000, 425, 1050, 450), South)
        {
            Opens = ["EVO2_Residential_002", "EVO2_Residential_003"],
            GoesWhenDone = true,
        },
        new("EVO2_Residential_002", StandardHouseResidential, new(1000, 425, 1025, 450), South)
        {
            IsHiddenWhileLocked = true,
            Before = HarvestGarden.Supper,
        },
        new("EVO2_Residential_003", StandardHouseResidential, new(1025, 425, 1050, 450), South)
        {
            IsHiddenWhileLocked = true,
            Before = HarvestGarden.Field,
        },

        // A gap in a brick terrace.
        new("EVO2_Residential_001", StandardHouseResidential, new(825, 325, 850, 350), South),

        // Its rear edge is the wall of the quay.
        new("EVO2_Quay_001", Special, new(900, -150, 925, -100), East, Cover.Gravel),

        // The causeway: at its end, at its breach, and at the dry spillway.
        new("EVO3_Gatekeeper_003_01", Gatekeeper, new(250, 625, 275, 650), South) { Opens = ["EVO3_Gatekeeper_003_02"] },
        new("EVO3_Gatekeeper_003_02", Gatekeeper, new(175, 600, 225, 625), South, IsOnRoad: true)
        {
            BlocksTraffic = true,
            Before = Washouts.Breach,
            Opens = ["EVO3_Gatekeeper_003_03"],
        },
        new("EVO3_Gatekeeper_003_03", Gatekeeper, new(100, 600, 150, 625), South, IsOnRoad: true)
        {
            BlocksTraffic = true,
            Before = Washouts.Gone,
        },
    ];
}
