/*
 * Kinds of location: LocationsLike picks the dictionary by them, and RegisterLocation refuses
 * Undefined.
 */
namespace Kr;

public enum KrLocationType
{
    Homebase = 0,
    GravelPlant = 1,
    BuildingMerchant = 2,
    VehicleTrader = 3,
    MissionLocation = 4,
    Custom = 5,
    SteelFactory = 6,
    Bank = 7,
    SpeedTrap = 8,
    CraneArea = 9,
    TutorialArea = 10,
    CheckPoint = 11,
    Undefined = 99,
}
