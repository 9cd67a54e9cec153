/*
 * Fills in CompanyYard for a parcel of 70 m by 100 m, with an office of its own. The forecourt is
 * taken from CompanyHalls, so a change there reaches this yard; HarbourPlantHire shares its list
 * of machines.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<CoopersWharf>]

namespace Kr.Content.World.Places;

/// <summary>Cooper's Wharf, the company's yard by the harbour.</summary>
internal sealed class CoopersWharf : CompanyYard
{
    public override string Id => "HomebaseEVO2";

    public override Oblong Area => new(600, 175, 670, 275);

    public override Side Front => Side.West;

    public override string[] Nearby => ["Sound/places/gull", "Sound/places/ship_horn"];

    protected override string Office => "Cooperage";

    protected override Plot? Forecourt => CompanyHalls.Forecourt;

    protected override KrMachine.MachineID[] Visitors => ShowPieces.Brackwater;
}
