using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

/// <summary>
/// Somebody has left his digger's bucket anywhere. He does only what he is told, fills it, empties it and begins the next load.
/// </summary>
public sealed class DigsFromAnywhereTests : EarthFixture
{
    /// <summary>Seconds for which a hint must be due to be shown, that he needs to let go of a key, and between two looks.</summary>
    private const float Moment = 0.5f, Late = 0.4f, Look = 0.1f;

    /// <summary>Where the middle of the hole is, before what the arm swings about, as a share of its reach.</summary>
    private const float Away = 0.75f;

    private static readonly KrMachine.MachineID[] excavators =
        [Kobbin_E05_CompactExcavator, Ostrin_E49_Excavator, Dunmar_E34_Excavator, BR_E56_Excavator];

    private readonly List<string> told = [];
    private KrMachine digger = null!;

    /// <param name="Swing">Degrees by which the arm points to the right of the hole.</param>
    /// <param name="Stick">How far it is out.</param>
    /// <param name="Curl">How far the bucket is open.</param>
    /// <param name="Lies">The boom has been lowered until the bucket lies on the ground.</param>
    /// <param name="Load">In the bucket.</param>
    /// <param name="Aside">Metres by which the digger stands beside its usual place.</param>
    public readonly record struct Pose(
        KrMachine.MachineID Id, float Swing, float Stick, float Curl, bool Lies, float Load, float Aside, bool HasTruck);

    public static TheoryData<Pose> Poses
    {
        get
        {
            var poses = new TheoryData<Pose>();
            int i = 0;
            foreach (float swing in (float[])[0, 25, -60, 130, -110])
                foreach (float stick in (float[])[0.03f, 0.5f, 0.97f])
                    foreach (float curl in (float[])[0.02f, 0.5f, 1])
                        foreach (bool lies in (bool[])[false, true])
                        {
                            float load = curl < 0.1f && i % 5 == 4 ? 0.5f : 0, aside = (i % 3 - 1) * 0.4f;
                            poses.Add(new(excavators[i++ % excavators.Length], swing, stick, curl, lies, load, aside, HasTruck: false));
                        }
            foreach (float swing in (float[])[0, 25, -50, 75])
                foreach (float stick in (float[])[0.05f, 0.5f, 0.95f])
                    foreach (bool lies in (bool[])[false, true])
                    {
                        float curl = lies ? 0.8f : 0.05f, aside = (i++ % 3 - 1) * 0.2f;
                        poses.Add(new(Ostrin_B43_Backhoe, swing, stick, curl, lies, Load: 0, aside, HasTruck: true));
                    }
            return poses;
        }
    }

    [Theory, MemberData(nameof(Poses))]
    public void Who_does_as_told_fills_empties_and_goes_on(Pose pose)
    {
        const float MostSeconds = 45, Full = 0.6f, Empty = 0.08f, Begun = 0.2f;
        HintGuide coach = pose.HasTruck ? StandBesideTruck(pose) : StandBeforeHole(pose);
        KrConditionDigging task = pose.HasTruck ? Mark(digger.GetPosition() - 5.1f * Vector3.UnitZ, 1.2f) : MarkAhead(pose);
        Leave(task);
        Take(pose);
        foreach (string goal in (string[])["full", "empty", "in the ground again"])
            for (double begun = Clock.Now; !IsReached(goal); Obey(coach, task))
                Assert.True(Clock.Now < begun + MostSeconds, $"the bucket isn't {goal} after {string.Join(", ", told)}");

        bool IsReached(string goal) => goal switch
        {
            "full" => Arm.Load >= Full,
            "empty" => Arm.Load <= Empty,
            _ => Arm.Load >= Begun,
        };
    }

    /// <summary>
    /// A pit that is narrower than a bite is long gave small loads, and in the end he bit where nothing was left: he dug for ten minutes.
    /// </summary>
    /// <param name="away">Share of the arm's reach at which the pit's middle lies.</param>
    /// <param name="aside">Metres by which the digger stands beside that.</param>
    /// <param name="late">Seconds that he needs to let go of a key.</param>
    [Theory, InlineData(0.65f, 0, 0.4f), InlineData(0.75f, 0, 0.4f), InlineData(0.7f, 2, 0.4f), InlineData(0.7f, 0, 0.25f),
        InlineData(0.75f, 3, 0.25f), InlineData(0.65f, 1, 0.6f)]
    public void Across_a_narrow_pit_buckets_are_full_as_well(float away, float aside, float late)
    {
        const float MostSeconds = 180, Done = 0.55f, HalfLength = 4.5f, HalfWidth = 0.8f, Deep = 0.9f;
        DiggingCoach coach = StandBeforeHole(new(BR_E56_Excavator, 0, 0, 0, Lies: false, 0, aside, HasTruck: false));
        Vector3 middle = (Arm.Axis + away * Arm.Reach * Vector3.UnitZ) with { X = 112.5f, Y = Site };
        KrConditionDigging task = Mark(middle, 1);
        task.markerPoints = [.. task.markerPoints.Select(static corner => corner * new Vector3(HalfLength, 0, HalfWidth))];
        KrTerrain ground = Leave(task, Deep);
        for (double begun = Clock.Now; ground.DiggingProgress < Done; Obey(coach, task, late))
            Assert.True(Clock.Now < begun + MostSeconds, $"{ground.DiggingProgress:0%} is dug after {string.Join(", ", told)}");
    }

    private PlayersDigger Arm => PlayersDigger.Find(digger)!;

    private DiggingCoach StandBeforeHole(Pose pose)
    {
        digger = Work(pose.Id, new(112.5f + pose.Aside, Site, 112));
        digger.SetMachineState(KrMachineState.Function1);
        Seconds(1);
        return new(Vector2.Zero);
    }

    private KrConditionDigging MarkAhead(Pose pose)
    {
        Vector3 middle = Arm.Axis + Away * Arm.Reach * Vector3.UnitZ;
        return Mark(middle with { X = 112.5f, Y = Site }, half: pose.Id == Kobbin_E05_CompactExcavator ? 0.9f : 1.6f);
    }

    private LoadingCoach StandBesideTruck(Pose pose)
    {
        Vector3 stand = new(112.5f, Site, 112.7f);
        KrMachine truck = Work(DROVIK_VS_D31_DumperCrane, stand + new Vector3(3.9f, 0, -0.4f));
        digger = Work(pose.Id, stand + pose.Aside * Vector3.UnitX);
        KrMachineManager.Instance.GetMachineData(pose.Id).machineInstance = digger;
        KrMachineManager.Instance.GetMachineData(DROVIK_VS_D31_DumperCrane).machineInstance = truck;
        digger.SetMachineState(KrMachineState.Function1);
        Seconds(8);
        return new(pose.Id, Vector2.Zero, DROVIK_VS_D31_DumperCrane);
    }

    /// <summary>So many metres of earth are to be dug there.</summary>
    private static KrTerrain Leave(KrConditionDigging task, float deep = 1)
    {
        const int Width = 128;
        Vector3 middle = task.Transform.Position, half = task.markerPoints[2];
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(middle, out KrTerrain? cell));
        cell.SetPlanarMinHeight(-deep, recalculateCondition: false);
        Vector3 first = middle - half - new Vector3(100, 0, 100);
        int column = (int)(first.X / Texel), row = (int)(first.Z / Texel);
        int columns = (int)(2 * half.X / Texel), rows = (int)(2 * half.Z / Texel);
        int[] earth = [.. from z in Enumerable.Range(row, rows) from x in Enumerable.Range(column, columns) select z * Width + x];
        cell.SetConditionIndices(earth, TerrainConditionType.HEIGHTS_DOWN, TerrainDataState.NONE, GroundType.NONE, showIndicator: false,
            restoredProgress: 0);
        return cell.TopTerrain;
    }

    private void Take(Pose pose)
    {
        const float Near = 0.05f;
        Arm.Boom.MoveToState(0.9f);
        Seconds(4);
        Arm.Stick.MoveToState(pose.Stick);
        Arm.Bucket.movementComponent!.MoveToState(pose.Curl);
        KrMovementComponent house = Arm.Swing!;
        Vector3 hole = digger.GetPosition() + (pose.HasTruck ? -10 : 10) * Vector3.UnitZ;
        for (int i = 0; i < 60 && Left() is var left && MathF.Abs(left) > Near; i++)
        {
            Push(house.inputAxis, house.flipInput ? -MathF.Sign(left) : MathF.Sign(left));
            Seconds(Look);
            if (house.HasLimits && house.state is < 0.01f or > 0.99f) break;
        }
        Push(house.inputAxis, 0);
        Seconds(3);
        Arm.Bucket.FillState = pose.Load;
        if (pose.Load > 0)
            Arm.Bucket.ContainedMaterial = KrTerrainManager.staticToCargoTypeMapping[GroundType.SOIL];
        if (!pose.Lies) return;
        Push(Arm.Boom.inputAxis, Arm.Boom.flipInput ? 1 : -1);
        Seconds(3);
        Push(Arm.Boom.inputAxis, 0);

        float Left() => float.DegreesToRadians(pose.Swing) - Arm.AsideOf(hole);
    }

    /// <summary>Holds the key that is shown until a moment after something else is due.</summary>
    private void Obey(HintGuide coach, KrMissionCondition task, float late = Late)
    {
        Word? word = coach.Decide(task);
        for (float shown = 0; shown < Moment; shown += Look)
            if (!Says(word, Wait())) return;
        Assert.True(word is not null, $"he is told nothing after {string.Join(", ", told)}");
        string[] keys = [.. word.Value.Text.Controls, .. word.Value.Keys];
        told.Add($"{word.Value.Text} ({Arm.Load:0%})");
        KrMovementComponent? part = digger.machineComponents.OfType<KrMovementComponent>().FirstOrDefault(
            part => part.IsStateActive && (Names(part, extends: true) || Names(part, extends: false)));
        if (part) Push(part.inputAxis, Names(part, extends: true) != part.flipInput ? 1 : -1);
        for (int i = 0; i < 50 && Says(word, Wait()); i++) { }
        for (float since = 0; since < late; since += Look) Wait();
        if (part) Push(part.inputAxis, 0);

        bool Names(KrMovementComponent part, bool extends) => keys.Contains(part.ControlFor(extends));

        Word? Wait()
        {
            Seconds(Look);
            return coach.Decide(task);
        }

        static bool Says(Word? one, Word? other) => one?.Text == other?.Text && one?.Detail == other?.Detail;
    }
}
