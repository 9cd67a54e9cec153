namespace Kr.Mission;

/// <summary>The kinds of building projects. The values are stored in saved games.</summary>
public enum KrBuildingType
{
    Undefined = 0,
    LandDevelopment = 1,
    StandardHouseResidential = 2,
    HighRise = 6,
    RoadWorks = 7,
    Gatekeeper = 9,
    Special = 10,
    Tutorial = 11,
    Event = 12,
    IndustrialFacility = 13,
    RoadRefurbishment = 14,
    Homebase_EVOI = 15,
}
