/*
 * Gives MixingWorks the data of a gravel plant in a pit, on a parcel of 150 m by 120 m. The
 * assembly attribute lets AllPlaces create it, and the middle of Area decides its stage there.
 * Bins, Tip and Dress count in metres of the parcel, not of the world.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<AlderPit>]

namespace Kr.Content.World.Places;

/// <summary>Alder Pit, cut into its hill.</summary>
internal sealed class AlderPit : MixingWorks
{
    public override string Id => "GravelPlantEVO1";

    public override Oblong Area => new(-395, -970, -245, -850);

    public override Side Front => Side.North;

    public override string[] Nearby => ["Sound/places/steam"];

    public override bool IsPit => true;

    protected override string Firm => "ALDER PIT";

    protected override Vector2 Bins => new(-30, 56);

    public override Vector3? Tip => new(22, 0.06f, 14);

    /// <summary>
    /// A row takes its count, first place and step: the nine poplars stand from 5 m to 49 m deep.
    /// ShowPieces.AlderVale must have a second entry.
    /// </summary>
    protected override void Dress(Dresser d) =>
        DressWorks(d).Stands(55, 14).Stands(55, 44).Put("FuelTank", 33, 4).Put("LightMast", 8.5f, 45, 120)
            .Put("Tyres", 12, 42).Put("Pallets", 6, 48)
            .Put("Lookout", -35, 5.5f, 180).Put("PitPicnic", -51, 7.3f, 180).Row(["Poplar"], 9, (-71.5f, 5), (0, 5.5f))
            .Row(Stock.Cars, 3, (41, 4), (2.9f, 0), 90).Put("SandHeap", 46, 92, 0, 1.7f).Put("Conveyor", 46, 92, -20)
            .Put(ShowPieces.NameOf(ShowPieces.AlderVale[1]), 29, 82, 25)
            .Put("GravelHeap", -62, 104, 50, 1.2f)
            .Put("StoreBays", -65, 44, -90).Put("GravelHeap", -64, 18, 0, 0.9f).Row(["Boulder"], 4, (-70, 2), (6.5f, 0.1f));
}
