/*
 * Gives the figures by which ArticulatedTruck makes this machine: a catalogue row and a design.
 */
using Kr.Content.Machines;

[assembly: Machine<VelkA40>]

namespace Kr.Content.Machines;

/// <summary>A dump truck that goes where no road is.</summary>
internal sealed class VelkA40 : ArticulatedTruck
{
    /// <summary>
    /// The 31 tonnes are the sum of the three bodies in VelkA40ArticulatedTruck: 9.5 + 16 + 5.5.
    /// </summary>
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Velk_A40_ArticulatedTruck, KrMachine.ManufacturerID.Velk, "A40")
    {
        Stage = KrEVOStage.EVO2,
        Level = 10,
        Price = 380_000,
        Tonnes = 31,
        Jobs = [Job(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank3)],
        OnTestTrack = 7,
    };

    protected override Make Design { get; } = new("VELK", "A40", Paints.VelkOrange, Paints.VelkGrey, Body: Paints.VelkOrange, Size: 1.09,
        Bed: 25, TopSpeed: 57);
}
