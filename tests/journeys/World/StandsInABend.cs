/*
 * Stands the player's machine in a lane at two bends in turn and watches the traffic there for a
 * while. At each bend Play fails if a car comes loose, if no car came near or if the player's
 * money changed. Between the bends the machine goes home, so that the queue behind it can
 * dissolve. The last bend also serves for the view out of a tree.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.TrafficSystem;

namespace Journeys;

/// <summary>
/// A small excavator stands in its lane in a bend of Vale Road. Cars stop and pass it, none runs into it, and its owner pays nothing. From
/// within the crown of a tree the player still sees his machine.
/// </summary>
public sealed class StandsInABend : Journey
{
    private const float Watching = 150;

    /// <summary>Metres above the foot of a tree where its leaves are thickest.</summary>
    private const float Crown = 4.5f;

    private static readonly Vector2[] bends = [new(-420, -389), new(-395, -393)];

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    private static IReadOnlyList<TrafficSystemVehicle> Cars => KrTrafficSystemManager.Instance.Vehicles;

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        KrQualitySettings.ChangeQuality(KrQualitySettings.KrGraphicSettings.High);
        // With violations switched off, the check of the money at the end would prove nothing.
        KrGameSettings.TrafficViolations = true;
        PictureSettings.Apply(PictureLevel.Medium);
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Vector3 home = machine.GetPosition();
        Quaternion standsAtHome = machine.MainTransform!.Rotation;
        foreach (Vector2 bend in bends)
        {
            // Whoever waits behind it in one bend would stand in the next.
            machine.SetObject(home, standsAtHome, SetObjectParams.None, ResetObjectType.SetPosition);
            var (road, foot) = Layout.Shared.Network.Nearest(bend);
            // The sign tells on which side of the road's line the bend point lies. A point 2 m to
            // the left gives -1: the machine then stands half a lane to the left and faces against
            // the line, as traffic on the right does.
            float side = Vector2.Dot(bend - foot.At, Line.Right(road.Line.Ahead(foot.Along))) < 0 ? -1 : 1;
            Vector3 place = road.PlaceAt(foot.Along, side * RoadKind.LaneWidth / 2, 0.2f);
            Quaternion turn = Turn.Look(road.Line.Ahead(foot.Along).At(0) * side);
            // A machine set down on top of a car would cause the very collision that is looked
            // for.
            Until(() => Cars.All(car => Vector3.Distance(car.Transform.Position, place) > 18), "the place is free", 60);
            machine.SetObject(place, turn, SetObjectParams.None, ResetObjectType.SetPosition);
            Pass(2);
            // Read after the machine has had time to settle, so that the drop onto the road
            // doesn't count as having been moved.
            Vector3 before = machine.GetPosition();
            int money = KrProfileManager.ActiveProfile.PlayerMoney;
            int came = 0;
            for (double end = Clock.UnscaledNow + Watching; Clock.UnscaledNow < end; Pass(0.25f))
            {
                // This keeps the most cars near at one time, not their total: counts of 2, 3 and 1
                // give 3.
                came = Math.Max(came, Cars.Count(car => Vector3.Distance(car.Transform.Position, before) < 12));
                TrafficSystemVehicle? hit = Cars.FirstOrDefault(static car => car.IsLoose);
                // The description is only put together when there is a hit, since it needs the
                // car.
                Check(!hit, hit ? Describe(hit, machine) : "");
            }
            // Picture and figures come before the last two checks, so they are there even when one
            // of these fails.
            Picture($"bend{Array.IndexOf(bends, bend)}");
            Console.WriteLine($"At {bend} up to {came} cars were near at once; the machine was moved by "
                + $"{Vector3.Distance(before, machine.GetPosition()):0.00} m");
            Check(came > 0, "cars came by");
            Check(KrProfileManager.ActiveProfile.PlayerMoney == money, "standing costs nothing");
        }
        LookThroughATree(machine.GetPosition());
    }

    private static string Describe(TrafficSystemVehicle hit, KrMachine machine)
    {
        Vector3 place = hit.Transform.Position;
        TrafficSystemVehicle other = Cars.Where(car => car != hit).MinBy(car => Vector3.Distance(car.Transform.Position, place))!;
        return $"a car has run into something at {place:0}, {machine.MainTransform!.ToLocalPoint(place):0.0} from the machine, "
            + $"{hit.Transform.ToLocalPoint(other.Transform.Position):0.0} from the next car";
    }

    private void LookThroughATree(Vector3 near)
    {
        // Only things listed for the machine's place on the map are searched, and of the trees
        // among them the nearest is taken.
        Thing tree = Layout.Shared.Lots.Things.At(near.OnMap()).ToArray().Where(static thing => thing.Item.Role == Role.Tree)
            .MinBy(thing => Vector3.Distance(thing.At, near));
        Transform eye = Camera.Main!.Transform;
        eye.Position = tree.At + new Vector3(0.8f, Crown, 0);
        eye.LookAt(near);
        Picture("crown");
    }
}
