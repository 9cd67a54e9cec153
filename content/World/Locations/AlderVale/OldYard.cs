/*
 * Fills in CompanyYard for a parcel of 100 m by 70 m that has a site; its visitors come from the
 * list that PruittsMachines puts on show.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<OldYard>]

namespace Kr.Content.World.Places;

/// <summary>The Old Yard, where every company begins.</summary>
internal sealed class OldYard : CompanyYard
{
    public override string Id => "HomebaseEVO1";

    public override Oblong Area => new(-730, -600, -630, -530);

    public override Side Front => Side.South;

    public override string[] Nearby => ["Sound/places/cow"];

    protected override bool HasSite => true;

    protected override KrMachine.MachineID[] Visitors => ShowPieces.AlderVale;
}
