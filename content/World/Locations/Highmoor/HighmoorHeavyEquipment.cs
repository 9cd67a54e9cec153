/*
 * Places a machine dealer of 70 by 72.5 m, with its front to the south; its base classes do the
 * rest.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<HighmoorHeavyEquipment>]

namespace Kr.Content.World.Places;

/// <summary>Highmoor Heavy Equipment.</summary>
internal sealed class HighmoorHeavyEquipment : MachineDealer
{
    public override string Id => "VehicleTraderEVO3";

    public override Oblong Area => new(-290, 875, -220, 947.5f);

    public override Side Front => Side.South;

    public override string[] Nearby => ["Sound/places/train"];

    /// <summary>A tall house stands on its left.</summary>
    public override Film Film => FilmOf(-12, side: 1);

    protected override string Firm => "HIGHMOOR HEAVY EQUIPMENT";

    /// <summary>
    /// Must not be empty: the base class picks later machines modulo its length.
    /// </summary>
    protected override KrMachine.MachineID[] OnShow => ShowPieces.Highmoor;
}
