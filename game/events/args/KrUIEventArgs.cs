/*
 * Says through a single enum value what happened in the user interface, for receivers of UIEvent.
 */
namespace Kr.Events;

public sealed class KrUIEventArgs(KrUIEventArgs.KrUIEventType eventType) : KrEventArgs
{
    /// <summary>
    /// The numbers are written out, so a new name in between doesn't shift the others. An unset
    /// value is 0 and thus Map_Open, not None.
    /// </summary>
    public enum KrUIEventType
    {
        None = -1,
        Map_Open = 0,
        Map_Close = 1,
        CompanyMenu_Open = 2,
        CompanyMenu_Close = 3,
        HUD_Enable = 4,
        HUD_Disable = 5,
        ConstructionSight_Activate = 6,
        LocationSelection_Open = 7,
        VehicleSelection_Open = 8,
        CameraSelection_Open = 9,
        CompanyMenu_Motorpool = 10,
        VehicleDealer_Open = 11,
        VehicleDealer_Close = 12,
        VehicleHall_Open = 13,
        VehicleHall_Close = 14,
        BuildingMerchant_Open = 15,
        BuildingMerchant_Close = 16,
        SteelFactory_Open = 17,
        SteelFactory_Close = 18,
        ProfileMenu_Open = 19,
        MissionObjective = 20,
    }

    [KrEventParameter(0)] public KrUIEventType eventType = eventType;
}
