/*
 * Turns MixingWorks into a ground for lessons, with a location type of its own, by which AllPlaces
 * also sorts it within its stage. The house follows from Bins, and the chutes from the bins of
 * GravelPlants.Small.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<TrainingGround>]

namespace Kr.Content.World.Places;

/// <summary>Heath Training Ground, where lessons take place. Its small plant has three chutes.</summary>
internal sealed class TrainingGround : MixingWorks
{
    public override string Id => "TutorialArea";

    public override KrLocationType Type => KrLocationType.TutorialArea;

    public override Oblong Area => new(-75, -930, 55, -790);

    public override Side Front => Side.West;

    public override string[] Nearby => ["Sound/places/whistle", "Sound/places/engine_start"];

    protected override string Firm => "TRAINING GROUND";

    protected override Vector2 Bins => new(-38, 62);

    /// <summary>
    /// Moves with Bins: 22 m by 8 m round (-38, 62), thus from (-49, 58) to (-27, 66).
    /// </summary>
    public override Plot House => new(Bins.X - 11, Bins.Y - 4, Bins.X + 11, Bins.Y + 4);

    public override Plot? Goods => new(-12, 28, 8, 36);

    /// <summary>
    /// Each bin's name must be a label in Chute.All, where Chute.Of looks it up.
    /// </summary>
    public override IEnumerable<Chute> Chutes => GravelPlants.Small.Select(bin => Hang(Chute.Of(bin.Name), bin.X));

    public override Vector3? Tip => new(-2, 0.06f, 48);

    protected override void Dress(Dresser d) =>
        DressWorks(d).Fence().Stands(-26, 4).Stands(-54, 4).Put("Cabin", 23, 4, 90).Put("Toilet", 23, 9, 90)
            .Row(["Cone"], 8, (24, 12), (5, 0));
}
