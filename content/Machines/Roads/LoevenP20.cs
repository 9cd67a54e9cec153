/*
 * Sets the catalogue row and the measures from which Paver builds a machine for 6.2 m.
 */
using Kr.Content.Machines;

[assembly: Machine<LoevenP20>]

namespace Kr.Content.Machines;

/// <summary>Lays both lanes of a street at once.</summary>
internal sealed class LoevenP20 : Paver
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Loeven_P20_AsphaltPaver, KrMachine.ManufacturerID.Rimstad, "P20")
    {
        Stage = KrEVOStage.EVO3,
        Level = 19,
        Price = 560_000,
        Tonnes = 22,
        Jobs = [Job(KrMachineCategory.Paving, KrMachineCategoryRank.Rank3)],
    };

    /// <summary>
    /// Half of the lane is 6.2 / 1.28 / 2 = 2.42, which is 1.29 beyond a closed wing: it slides
    /// 0.80, and an end piece adds 0.49.
    /// </summary>
    protected override Make Design { get; } = new("LOEVEN", "P20", Paints.QuistGreen, Paints.QuistCream, Size: 1.28, Paves: 6.2,
        HasPane: true);
}
