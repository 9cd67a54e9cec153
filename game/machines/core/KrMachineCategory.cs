/*
 * Each use has its own bit, so one value can combine several: Hook | Blade is 2 + 16 = 18.
 */
namespace Kr.MachineSystem;

/// <summary>What a machine can be used for.</summary>
[Flags]
public enum KrMachineCategory
{
    /// <summary>
    /// Occupies a bit itself, so a default value of 0 does not equal None.
    /// </summary>
    None = 1 << 0,
    Hook = 1 << 1,
    TransportGoods = 1 << 2,
    Excavator = 1 << 3,
    Blade = 1 << 4,
    FrontLoader = 1 << 5,
    Paving = 1 << 6,
    TransportSoil = 1 << 7,
    TransportAsphalt = 1 << 8,
    TransportConcrete = 1 << 9,
    CompactingSoil = 1 << 10,
    CompactingAsphalt = 1 << 11,
    PourConcrete = 1 << 12,
    Milling = 1 << 13,
    Ripping = 1 << 14,
    Coupling = 1 << 15,
    TransportVehicle = 1 << 16,
    ForkLift = 1 << 17,
    RotaryDrill = 1 << 18,
}
