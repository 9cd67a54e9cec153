/*
 * Fills in MachineDealer for a parcel of 70 m by 72.5 m; the machines on show are also the
 * visitors of CoopersWharf, so both change with the one list.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<HarbourPlantHire>]

namespace Kr.Content.World.Places;

/// <summary>Harbour Plant Hire.</summary>
internal sealed class HarbourPlantHire : MachineDealer
{
    public override string Id => "VehicleTraderEVO2";

    public override Oblong Area => new(775, 87.5f, 845, 160);

    public override Side Front => Side.South;

    public override string[] Nearby => ["Sound/places/gull"];

    protected override string Firm => "HARBOUR PLANT HIRE";

    protected override KrMachine.MachineID[] OnShow => ShowPieces.Brackwater;
}
