using static Kr.Content.World.Side;
using static Kr.Mission.KrBuildingType;

namespace Kr.Content.World.Sites;

/// <summary>Where missions are built in Alder Vale, and the gorge that leads out of it.</summary>
internal sealed class AlderValeSites : SiteList
{
    public override SitePlan[] Sites =>
    [
        // Hedda's orchard at the edge of the village. The game opens here.
        new("EVO1_Start_001", Special, new(-700, -425, -675, -400), South)
        {
            Before = Grounds.Orchard,
            During = Grounds.Orchard,
        },

        // Beside the school, between the dealer and the gravel pit.
        new("EVO1_Start_002", Special, new(-500, -800, -475, -775), North),

        // At the doors of the yard's workshop, which itself stands outside.
        new("EVO1_Homebase_001", Homebase_EVOI, new(-725, -575, -700, -550), South, Cover.Gravel)
        {
            Before = Grounds.ShutYard,
            During = Grounds.OpenYard,
        },

        // On the training ground; the second is a private strip of road.
        new("EVO1_Tutorial_001", Tutorial, new(-50, -925, 25, -875), North, Cover.Soil),
        new("EVO1_Tutorial_002", Tutorial, new(25, -925, 50, -875), West, Cover.Asphalt, IsHard: true),

        // Village green, farm meadow, and the land behind the church.
        new("EVO1_Land_001", LandDevelopment, new(-400, -600, -375, -575), North),
        new("EVO1_Land_002", LandDevelopment, new(-925, -725, -900, -700), South),
        new("EVO1_Land_003", LandDevelopment, new(-300, -250, -275, -225), South),

        // Gaps between the town's houses, and two meadows on Mill Lane.
        new("EVO1_Residential_001", StandardHouseResidential, new(-300, -525, -275, -500), North),
        new("EVO1_Residential_002", StandardHouseResidential, new(-200, -550, -175, -525), South),
        new("EVO1_Residential_003", StandardHouseResidential, new(-650, -325, -625, -300), South),
        new("EVO1_Residential_004", StandardHouseResidential, new(-700, -375, -675, -350), North),

        // Mill Lane, where a ditch crosses it.
        new("EVO1_Roadworks_001", RoadWorks, new(-600, -350, -550, -325), South, IsOnRoad: true)
        {
            Opens = ["EVO1_Residential_003", "EVO1_Residential_004"],
            Before = MillDitch.Open,
        },

        // The market square.
        new("EVO1_Fair_001", Event, new(-300, -375, -250, -350), South, Cover.Paving, IsHard: true),

        // A farmyard among fields.
        new("EVO1_Industrial_001", IndustrialFacility, new(-825, -775, -775, -750), North, Cover.Gravel)
        {
            Before = CowBarn.WetYard,
            During = CowBarn.Tractor,
        },

        // On the town side of the heath, and at its highest point.
        new("EVO1_Heath_001", LandDevelopment, new(-175, -800, -125, -775), North),
        new("EVO1_Heath_002", Special, new(125, -1025, 175, -975), North),

        // The gorge on the only road to the river port, buried by the landslide.
        new("EVO2_Gatekeeper", Gatekeeper, new(150, 50, 200, 100), South, IsOnRoad: true)
        {
            BlocksTraffic = true,
            Before = static f => Landslide.Fresh(f, 50),
            During = static f => Landslide.Cleared(f, 50),
        },
    ];
}
