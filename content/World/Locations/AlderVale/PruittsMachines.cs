/*
 * Fills in MachineDealer for a parcel of 72.5 m by 70 m; OldYard takes its visitors from the same
 * list as the machines on show, so a change to it reaches both.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<PruittsMachines>]

namespace Kr.Content.World.Places;

/// <summary>Pruitt's Machines, which everybody knows from the first day.</summary>
internal sealed class PruittsMachines : MachineDealer
{
    public override string Id => "VehicleTraderEVO1";

    public override Oblong Area => new(-600, -712.5f, -527.5f, -642.5f);

    public override Side Front => Side.West;

    public override string[] Nearby => ["Sound/places/whistle"];

    protected override string Firm => "PRUITT MACHINES";

    protected override KrMachine.MachineID[] OnShow => ShowPieces.AlderVale;
}
