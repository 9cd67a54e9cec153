using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>Looks on while ground is pushed about, rolled or torn up, with whichever machine the player has for it.</summary>
internal static class GroundCoach
{
    /// <summary>Metres from the work at which a machine has arrived.</summary>
    private const float ARRIVED = 16;

    /// <summary>So many times more of the marked ground lies before the blade than behind it when the next push is worth while.</summary>
    private const float MOSTLY_AHEAD = 2;

    /// <summary>Km/h at which a machine has got away from what held it.</summary>
    private const float GOT_AWAY = 2;

    /// <summary>The shares of the work up to which a sign stands over it, and from which on a machine may stand on what is left.</summary>
    private const float BEGUN = 0.1f, SCATTERED = 0.6f;

    /// <summary>The share of the work from which on little is left.</summary>
    public const float LITTLE_LEFT = 0.85f;

    /// <param name="push">What to do once the blade is down.</param>
    public static Act Pushing(Vector2 place, KrText push = KrText.Hint_push) => Coaches.Coach(
    [
        new(KrText.Hint_blade, static _ => !When.PlayersPart<KrFlattenComponent>()),
        .. WithBlade(place, push),
    ]);

    /// <summary>For who already sits in a machine with a blade.</summary>
    public static KrMissionHint[] WithBlade(Vector2 place, KrText push = KrText.Hint_push)
    {
        var next = new NextPush();
        Func<KrMissionCondition, bool> isThrough = When.From(HasPushedThrough, StandsBeforeMarks), isFar = When.PlayerFar(place, ARRIVED);
        return
        [
            ShowMarks(new(KrText.Hint_nextPush, When.All(When.Not(isFar), IsHeldByThing(goesBack: false)))),
            ShowMarks(new(KrText.Hint_nextPush, When.All(When.Not(IsHeldByThing(goesBack: true)),
                task => isThrough(task) || !isFar(task) && next.Find(task) == NextPush.Way.Back))),
            Arrive(place),
            ShowMarks(new(KrText.Hint_turnToMarks, task => next.Find(task) is NextPush.Way.Left or NextPush.Way.Right)
            {
                Detail = _ => KeysToTurn(next.Found == NextPush.Way.Right ? 1 : -1),
            }),
            new(KrText.Push_teethUp, static _ => When.PlayersPart<KrRipComponent>() is var ripper && ripper && ripper.IsRipping),
            new(KrText.Hint_lowerBlade, static _ => When.PlayersPart<KrFlattenComponent>()!.IsRaised)
            {
                Control = InputElement.Thumbstick_Right,
            },
            InTheWay,
            Rest,
            new(push, static task => task.Progress < BEGUN) { Goal = task => When.OnSite(task, place) },
            new(push, static _ => true),
        ];

        // They lie behind him or beside him, where he may not see them.
        KrMissionHint ShowMarks(KrMissionHint hint) => hint with { Goal = task => When.OnSite(task, place), IsAim = true };
    }

    /// <summary>Only tracks turn where they stand.</summary>
    private static string KeysToTurn(int side)
    {
        string turn = Coaches.Key(Word.TurnKey(side));
        bool hasTracks = KrMachineManager.CurrentMachine is var machine && machine && machine.driveType == KrMachineDriveType.Track;
        return hasTracks ? turn : $"{Coaches.Key("Accelerate")} {turn}";
    }

    public static Act Rolling(Vector2 place) =>
        Working<KrRollingComponent>(place, KrText.Hint_roller, KrText.Hint_drum, static drum => drum.IsEnabled, KrText.Hint_roll);

    public static Act Ripping(Vector2 place) =>
        Working<KrRipComponent>(place, KrText.Hint_ripper, KrText.Hint_teeth, static teeth => teeth.IsRipping, KrText.Hint_rip);

    private static Act Working<T>(Vector2 place, KrText machine, KrText begin, Func<T, bool> hasBegun, KrText goOn)
        where T : KrMachineComponent =>
        Coaches.Coach(
            new(machine, static _ => !When.PlayersPart<T>()),
            Arrive(place),
            new(begin, _ => !hasBegun(When.PlayersPart<T>()!)),
            InTheWay,
            Rest,
            new(goOn, static _ => true));

    /// <summary>Where it is left is marked on the ground.</summary>
    public static KrMissionHint Rest => new(KrText.Hint_rest, static task => task.Progress >= LITTLE_LEFT);

    /// <summary>Nobody can level, roll or tear up the ground below a machine that he has left there.</summary>
    private static KrMissionHint InTheWay => new(KrText.Hint_onMarks,
        static task => task.Progress >= SCATTERED && FindInTheWay(task) is not null)
    {
        Detail = static task => FindInTheWay(task) is { } machine ? KrTextManager.GetTranslation(machine.machineID) : "",
    };

    private static KrMachine.MachineData? FindInTheWay(KrMissionCondition task)
    {
        if (task is not KrConditionTerrainBase { markerPoints: { Count: > 2 } marks }) return null;
        return KrMachineManager.Instance.ActiveMachineData.Find(machine => machine.IsInstantiated
            && machine != KrMachineManager.CurrentMachineData && machine.machineInstance is var found && found
            && ArmReach.DistanceTo(marks, task.Transform.ToLocalPoint(found.GetPosition()).OnMap()) == 0);
    }

    private static KrMissionHint Arrive(Vector2 place) =>
        new(KrText.Hint_toHole, When.PlayerFar(place, ARRIVED)) { Goal = task => When.OnSite(task, place) };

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
