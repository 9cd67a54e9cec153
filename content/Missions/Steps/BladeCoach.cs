using Kr.Localization;
using Kr.Mission;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Looks on while earth is pushed to where it belongs.</summary>
/// <param name="push">What to do once the blade is down.</param>
internal sealed class BladeCoach(Vector2 place, KrText push = KrText.Hint_push) : GroundCoach(place)
{
    /// <summary>So many times more of the marked ground lies before the blade than behind it when the next push is worth while.</summary>
    private const float MOSTLY_AHEAD = 2;

    /// <summary>Km/h at which a machine has got away from what held it.</summary>
    private const float GOT_AWAY = 2;

    /// <summary>The share of the work up to which a sign stands over it.</summary>
    private const float BEGUN = 0.1f;

    private readonly NextPush next = new();
    private readonly Situation isThrough = When.From(HasPushedThrough, StandsBeforeMarks);
    private readonly Situation isHeldAhead = IsHeldByThing(goesBack: false), isHeldBehind = IsHeldByThing(goesBack: true);

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (When.PlayersPart<KrFlattenComponent>() is not { } blade || !blade) return KrText.Hint_blade;
        bool isFar = IsFar(task);
        if (!isFar && isHeldAhead(task)) return BackUp(task);
        bool canBackUp = !isHeldBehind(task);
        if (canBackUp && isThrough(task)) return BackUp(task);
        if (isFar) return Arrive(task);
        NextPush.Way way = next.Find(task);
        if (canBackUp && way == NextPush.Way.Back) return BackUp(task);
        if (way is NextPush.Way.Left or NextPush.Way.Right)
            return ShowMarks(task, new(KrText.Hint_turnToMarks) { Keys = KeysToTurn(way == NextPush.Way.Right ? 1 : -1) });
        if (When.PlayersPart<KrRipComponent>() is var ripper && ripper && ripper.IsRipping) return KrText.Push_teethUp;
        if (blade.IsRaised) return KrText.Hint_lowerBlade;
        return ShowRest(task) ?? (task.Progress < BEGUN ? Word.To(PlaceOf(task), push) : push);
    }

    private Word BackUp(KrMissionCondition task) => ShowMarks(task, KrText.Hint_nextPush);

    /// <summary>They lie behind him or beside him, where he may not see them.</summary>
    private Word ShowMarks(KrMissionCondition task, Word word) => word with { Goal = PlaceOf(task), IsAim = true };

    /// <summary>Only tracks turn where they stand.</summary>
    private static string[] KeysToTurn(int side)
    {
        bool hasTracks = KrMachineManager.CurrentMachine is var machine && machine && machine.driveType == KrMachineDriveType.Track;
        return hasTracks ? [Word.TurnKey(side)] : ["Accelerate", Word.TurnKey(side)];
    }

    /// <summary>The blade has just left the marked ground, and would push nothing more of it.</summary>
    private static bool HasPushedThrough(KrMissionCondition task) => FindMarksAhead(task) is var (_, farthest) && farthest < 0;

    /// <summary>Something stands there, and the machine tells its driver to get away from it: nobody else sends him on.</summary>
    private static Func<KrMissionCondition, bool> IsHeldByThing(bool goesBack) => When.From(
        _ => KrMachineManager.CurrentMachine is var machine && machine && machine.IsInReverse == goesBack
            && machine.machineController is var tracks && tracks && tracks.IsStuck && tracks.IsBarred,
        static _ => KrMachineManager.CurrentMachine is var machine && machine && machine.AbsCurrentSpeed > GOT_AWAY);

    private static bool StandsBeforeMarks(KrMissionCondition task) => FindMarksAhead(task) is not var (nearest, farthest)
        || farthest > -nearest * MOSTLY_AHEAD;

    /// <summary>
    /// Metres from the blade to the nearest and to the farthest corner of the marked ground, negative behind it. None from elsewhere.
    /// </summary>
    private static (float Nearest, float Farthest)? FindMarksAhead(KrMissionCondition task)
    {
        if (task is not KrConditionTerrainBase { markerPoints: { Count: > 2 } marks }) return null;
        if (When.PlayersPart<KrFlattenComponent>() is not { } blade || !blade) return null;
        if (ArmReach.DistanceTo(marks, task.Transform.ToLocalPoint(blade.Transform.Position).OnMap()) > ARRIVED) return null;
        Vector3 ahead = blade.machine.MainTransform!.Forward;
        float nearest = float.MaxValue, farthest = float.MinValue;
        foreach (Vector3 mark in marks)
        {
            float way = Vector3.Dot(task.Transform.ToWorldPoint(mark) - blade.Transform.Position, ahead);
            nearest = MathF.Min(nearest, way);
            farthest = MathF.Max(farthest, way);
        }
        return (nearest, farthest);
    }
}
