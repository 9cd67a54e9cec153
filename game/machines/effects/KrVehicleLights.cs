namespace Kr.MachineSystem;

/// <summary>Groups of lamps on a vehicle.</summary>
[Flags]
public enum KrVehicleLights
{
    None = 0,
    MainLights = 1,
    BrakeLights = 2,
    BackupLights = 4,
    FullBeam = 8,
    IndicatorLeft = 16,
    IndicatorRight = 32,
    RotatingLight = 64,
    Special1 = 128,
    Special2 = 256,
}
