/*
 * Scenes of work and surroundings that are measured and marked by sound: loading a truck, driving
 * on tracks, rain, a street and a crowd. Each scene first sets up its machine and place, then
 * calls BeginHere and wraps its stretches in LoudnessOf. The town scenes share GoTo, which freezes
 * the machine and puts it at the market; from there it is moved by setting its pose or position,
 * not by driving.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.TrafficSystem;
using Kr.VisualFx;

namespace Journeys;

// What surrounds the player: rain, streets, people. And machines that need another one beside them.
public sealed partial class RecordsTheWork
{
    private static readonly Vector2 market = new(-300, -330), mainStreet = new(-395, -393);

    /// <summary>The bed is empty at first, and fuller with each bucket.</summary>
    private void LoadATruck()
    {
        const int Buckets = 4;
        // The truck is seated first because its bed is fetched through Machine, which means the
        // excavator after the second Sit. It stands 8.9 m beside the excavator.
        Sit(KrMachine.MachineID.Velk_A40_ArticulatedTruck, new(72.4f, 0.1f, 10.2f), heading: 0);
        KrBulkCargoComponent bed = Machine.GetInChildren<KrBulkCargoComponent>()!;
        Machine.DeactivateMachine();
        Sit(KrMachine.MachineID.Ostrin_E49_Excavator, new(63.5f, 0.1f, 10), heading: 0);
        Tap(KeyCode.Tab);
        Until(static () => Machine.currentMachineState == KrMachineState.Function1, "the excavator works");
        KrGrainEmitter soil = Machine.GetInChildren<KrUnloadComponent>()!.componentParticleSystem!;
        bool hasFallen = false;
        // The driver advances the game through this callback, so the emitter is looked at after
        // each of its steps. Only the change from not emitting to emitting sets a mark, one for
        // each fall of soil.
        var driver = new ExcavatorDriver(Machine, () =>
        {
            Step();
            if (soil.emits && !hasFallen) Mark("soil is seen to leave the bucket");
            hasFallen = soil.emits;
        });
        KrDiggingComponent bucket = Machine.GetInChildren<KrDiggingComponent>()!;
        BeginHere();
        for (int i = 0; i < Buckets; i++)
        {
            Mark("the bucket digs");
            // Gives -12, 0, 12 and again -12 for the four buckets, so neighbouring ones dig at
            // different spots.
            driver.Swing((i % 3 - 1) * 12);
            driver.Reach(8.3f, 1.5f, -85);
            driver.Reach(6.4f, 0.95f, -110);
            driver.Reach(5.8f, 1.3f, -165, 3);
            // The bucket is lifted to 5.9 before the arm swings round to the truck.
            driver.Reach(8, 5.9f, -148);
            driver.Swing(88);
            // Both are read before tipping, which changes the fill; the time is where the search
            // for the pouring sound starts.
            float before = bed.FillState, tips = Now;
            LoudnessOf("the bucket tips", () =>
            {
                driver.Reach(8.3f, 6, -15, 4);
                Until(() => bucket.FillState == 0, "the bucket is empty");
            });
            MarkStart("pour_", tips, $"soil falls into the truck's bed, {before:0%} full");
        }
    }

    private void DriveOnTracks()
    {
        Sit(KrMachine.MachineID.Ostrin_E49_Excavator, new(20, 0.1f, 0), heading: 0);
        // Tab is tapped only if needed, since it changes the state and would take a driving
        // machine out of Drive.
        if (Machine.currentMachineState != KrMachineState.Drive) Tap(KeyCode.Tab);
        BeginHere();
        LoudnessOf("an excavator idles", () => Pass(3));
        LoudnessOf("it drives", () => Hold(KeyCode.W, 6));
        Pass(1);
        // Q stays down for the whole time that C is held, and is released before driving back.
        Press(KeyCode.Q);
        LoudnessOf("turns on the spot", () => Hold(KeyCode.C, 5));
        Release(KeyCode.Q);
        Pass(1);
        LoudnessOf("drives back", () => Hold(KeyCode.S, 5));
        Pass(2);
    }

    private void SitInTheRain()
    {
        const int HeavyRain = 3;
        KrVisualFxSystem.Instance.StartAtmosphereSequence(HeavyRain, 0.45f);
        Sit(KrMachine.MachineID.Ostrin_E49_Excavator, new(63.5f, 0.1f, 10), heading: 0);
        Pass(4);
        BeginHere();
        LoudnessOf("rain, an excavator idles", () => Pass(10));
        // First throws if the machine's present state offers no view from inside.
        KrCameraTarget seat = KrCameraManager.GetCameraTargets(Machine.currentMachineState)
            .First(static view => view is KrCameraTargetInterieur);
        KrCameraManager.SetCameraTarget(seat, clearCurrentSelected: true);
        LoudnessOf("the same in its cab", () => Pass(12));
        Machine.DeactivateMachine();
        LoudnessOf("outside again, the engine is off", () => Pass(12));
    }

    /// <summary>A truck goes down a street of the old town, between houses and past people and cars.</summary>
    private void DriveThroughAStreet()
    {
        GoTo(market);
        Layout layout = Layout.Shared;
        List<Vector3> way = layout.Network.Route(market, mainStreet);
        BeginHere();
        LoudnessOf("a truck goes through a street", () => Carry(way, 7));
        Machine.DeactivateMachine();
        LoudnessOf("it stands there, the engine off", () => Pass(25));
        Console.WriteLine($"walls: {SoundListener.Walls}, likeness of the ears: {LikenessOfEars(20):0.00}");
    }

    private void StandInACrowd()
    {
        GoTo(market);
        Machine.DeactivateMachine();
        // Only the position changes here; the rotation stays as GoTo set it.
        Machine.MainTransform!.Position = FindMostPeople();
        Pass(3);
        BeginHere();
        int most = 0;
        LoudnessOf("people in a street", () =>
        {
            for (int i = 0; i < 40; i++)
            {
                Pass(1);
                // The peak of 40 samples, one after each Pass(1), so the check passes if anybody
                // was close at a single one.
                most = Math.Max(most, KrAgentManager.ActiveSpawner!.InCloseRangeCount);
            }
        });
        Console.WriteLine($"{most} people, likeness of the ears: {LikenessOfEars(30):0.00}");
        Check(most > 0, "people are about");
    }

    private static Vector3 FindMostPeople()
    {
        const float Near = 30;
        Vector3[] people = [.. Scenes.FindAll<KrAgent>().Select(static agent => agent.Transform.Position)];
        // Picks the person with the most others within 30 m, counting themselves. Everyone is
        // compared with everyone, so the cost grows with the square of the crowd, and MaxBy throws
        // if there is nobody.
        return people.MaxBy(one => people.Count(other => Vector3.Distance(one, other) < Near));
    }

    private void GoTo(Vector2 place)
    {
        HearTheFirstMission();
        KrQualitySettings.ChangeQuality(KrQualitySettings.KrGraphicSettings.High);
        Machine.ActivateFreezeState(true);
        // Placed 0.3 above the ground's height at that point, the same gap that Carry keeps above
        // the way.
        Machine.MainTransform!.SetPose(place.At(Layout.Shared.Ground.HeightAt(place) + 0.3f), Quaternion.Identity);
        Pass(15);
        Until(static () => !KrAdministration.GameLoading, "the town is there", 60);
    }

    /// <summary>Along a way at so many metres a second.</summary>
    private void Carry(List<Vector3> way, float pace)
    {
        // Stops four points before the end because the body reads three points ahead: with 10
        // points the last index is 5, which reads up to 8. A way of four points or fewer isn't
        // travelled at all.
        for (float along = 0; along < (way.Count - 4) * RoadDriver.Spacing; along += pace * FrameLength)
        {
            int index = (int)(along / RoadDriver.Spacing);
            // The remainder is the share between two points: 2.5 spacings along gives index 2 and
            // the middle between points 2 and 3.
            Vector3 here = Vector3.Lerp(way[index], way[index + 1], along / RoadDriver.Spacing - index);
            Vector3 ahead = way[index + 3] - way[index];
            // Looking three points ahead smooths the turns. If that point is within 0.1 m there is
            // no usable direction, and the machine keeps its pose for this step.
            if (ahead.LengthSquared() > 0.01f) Machine.MainTransform!.SetPose(here + new Vector3(0, 0.3f, 0), Turn.Look(ahead));
            Step();
        }
    }
}
