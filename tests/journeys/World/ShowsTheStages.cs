/*
 * Puts one tractor on a street in each of three stages and pictures each spot by day and by night.
 * Play first goes through the seat and the first mission, then spawns the tractor and sits in it.
 * After that the same machine is moved from street to street.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;

namespace Journeys;

/// <summary>Each stage as the driver sees it, by day and by night.</summary>
public sealed class ShowsTheStages : Journey
{
    private static readonly (string Stage, Vector2 From, Vector2 To)[] streets =
    [
        ("Alder Vale", new(-394, -392.6f), new(-330, -382)),
        ("Brackwater", new(700, 212), new(800, 212)),
        ("Highmoor", new(-533, 568), new(-541, 700)),
    ];

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        Parcel home = Layout.Shared["HomebaseEVO1"];
        Spawn(KrMachine.MachineID.DROVIK_VX_Tractor, home.Stands[0].At(home.Level + 0.1f));
        KrMachine machine = SitIn(KrMachine.MachineID.DROVIK_VX_Tractor);
        PictureSettings.Apply(QualityOr(PictureLevel.Medium));
        KrQualitySettings.StreetLamps = true;
        foreach (var (stage, from, to) in streets)
        {
            var (road, foot) = Layout.Shared.Network.Nearest(from);
            // A road's line may run either way, so the sign compares it with the wanted view. In
            // Brackwater that is (100, 0): a line running towards -x gives -1, which flips both
            // the side of the road and the heading.
            float way = MathF.Sign(Vector2.Dot(road.Line.Ahead(foot.Along), to - from));
            Vector3 place = road.PlaceAt(foot.Along, way * 1.7f, 0.1f);
            machine.SetObject(place, Turn.Look(road.Line.Ahead(foot.Along).At(0) * way), SetObjectParams.None, ResetObjectType.SetPosition);
            Pass(4);
            foreach (var (name, hour) in new[] { ("day", 0.42f), ("night", 0.9f) })
            {
                KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
                Pass(2);
                Picture($"{stage} by {name}");
            }
        }
    }
}
