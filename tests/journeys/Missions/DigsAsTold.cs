using System.Numerics;
using System.Text.RegularExpressions;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// Somebody who has never dug does what the hints say, and nothing else: the first hole gets dug, and its earth goes into the truck. So it
/// does when he has driven too near at first, and so does the school's sandpit.
/// </summary>
public sealed partial class DigsAsTold : MissionJourney
{
    private const string WellPlaced = "WellPlaced", TooNear = "TooNear", Sandpit = "EVOI_GameStart_25x25_02";

    private const float MostMinutes = 12, Moment = 0.25f, Clear = 0.8f, SecondsToTheHole = 2, SeatTurns = 8;

    private static readonly Vector2 school = new(-487.5f, -787.5f);

    private static readonly Dictionary<string, KeyCode> keys = new()
    {
        ["LeftUp"] = KeyCode.W, ["LeftDown"] = KeyCode.S, ["LeftLeft"] = KeyCode.A, ["LeftRight"] = KeyCode.D,
        ["RightUp"] = KeyCode.UpArrow, ["RightDown"] = KeyCode.DownArrow, ["RightLeft"] = KeyCode.LeftArrow,
        ["RightRight"] = KeyCode.RightArrow, ["State"] = KeyCode.Tab, ["Brake"] = KeyCode.S, ["Accelerate"] = KeyCode.W,
    };

    [GeneratedRegex(@"control_(\w+)")]
    private static partial Regex Keys { get; }

    private static KrConditionDigging? Hole => Task<KrConditionDigging>();

    public override IEnumerable<string> Cases => [WellPlaced, TooNear, Sandpit];

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        if (Case == Sandpit) GoToTheSandpit();
        else GoToTheWalnutHole();
        Until(static () => Hole, "the hole can be dug", 60);
        if (Case == TooNear) Hold(KeyCode.W, SecondsToTheHole);
        for (double end = Played + MostMinutes * 60; Hole; )
        {
            Check(Played < end, $"the hole is dug in {MostMinutes} minutes, not {Hole!.Progress:0%} of it");
            Obey(Scenes.FindAll<KrActionCoach>().Where(static coach => coach.ParentCondition == Hole)
                .SelectMany(static coach => coach.hints).First(static hint => hint.IsDue(Hole!)));
        }
        KrMachine truck = KrMachineManager.Instance.GetMachine(DROVIK_VS_D31_DumperCrane)!;
        float load = truck.GetInChildren<KrBulkCargoComponent>()!.FillState;
        Check(load > 0.05f, $"the earth is on the truck, not {load:0%} of a load");
    }

    private void GoToTheWalnutHole()
    {
        TakeTheSeat();
        Until(static () => KrMissionManager.IsMissionActive, "the first mission begins by itself", 60);
        HearOut("Hedda");
    }

    private void GoToTheSandpit()
    {
        BeginAfter(1, [KrMissionManager.START_TUTORIAL_ID], Sandpit);
        AwaitWork(Sandpit, 0);
        SkipPart(static () => IsAt(Sandpit, 0), "the dealer");
        DismissWindows(2);
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        Drive(static () => !Task<KrConditionMachineTrigger>(), 300, school);
    }

    private void Obey(KrMissionHint hint)
    {
        KeyCode[] named = [.. Keys.Matches(hint.Text.Translate()).Select(static match => keys[match.Groups[1].Value])];
        if (hint.Goal is { } goal) DigAt(goal(Hole!));
        else if (named.Length == 0) Pass(Moment);
        else if (named[0] == KeyCode.Tab)
        {
            Tap(KeyCode.Tab);
            Pass(SeatTurns);
        }
        else if (named.Length == 1) Hold(named[0], Moment);
        else
        {
            Lift(Hole!.Transform.Position.Y + Clear); // else the game says that
            Hold(IsLeft(hint) ? named[0] : named[1], Moment);
        }
    }

    /// <summary>Brings the bucket up, to the side and beyond the place, and draws it through the ground there.</summary>
    private void DigAt(Vector3 place)
    {
        const float Aside = 0.2f, Beyond = 0.4f, LongestReach = 2;
        Lift(place.Y + Clear);
        Vector3 way = Vector3.Normalize((place - Axis) with { Y = 0 });
        for (int i = 0; i < 20 && AsideOf(way) is var aside && MathF.Abs(aside) > Aside; i++)
            Hold(aside < 0 ? KeyCode.A : KeyCode.D, Moment / 3);
        for (float t = 0; t < LongestReach && Vector3.Dot(Bucket.Position - place, way) < Beyond; t += Moment) Hold(KeyCode.W, Moment);
        for (float t = 0; t < LongestReach && Bucket.Position.Y > place.Y + Beyond; t += Moment) Hold(KeyCode.DownArrow, Moment);
        Hold(KeyCode.S, 1);
    }

    private void Lift(float height)
    {
        const float Longest = 3;
        for (float t = 0; t < Longest && Bucket.Position.Y < height; t += Moment) Hold(KeyCode.UpArrow, Moment);
    }

    /// <summary>Metres of the bucket to the left of a way that has length 1; of any other, only the sign counts.</summary>
    private static float AsideOf(Vector3 way) => Vector3.Cross((Bucket.Position - Axis) with { Y = 0 }, way).Y;

    /// <summary>A backhoe has two.</summary>
    private static Transform Bucket => KrMachineManager.CurrentMachine!.machineComponents.OfType<KrDiggingComponent>()
        .OrderBy(static bucket => bucket.isFrontLoader).First().Transform;

    /// <summary>What the arm swings about.</summary>
    private static Vector3 Axis => KrMachineManager.CurrentMachine!.machineComponents.OfType<KrMovementComponent>()
        .First(static part => part.Swings).Transform.Position;

    /// <summary>Where to swing is plain to see.</summary>
    private static bool IsLeft(KrMissionHint hint)
    {
        Vector3 place = hint.Text == KrText.Hint_swingOver ? KrMachineManager.Instance.GetMachine(DROVIK_VS_D31_DumperCrane)!.GetPosition()
            : Hole!.Transform.ToWorldPoint(Hole.markerPoints.Aggregate(static (sum, corner) => sum + corner) / Hole.markerPoints.Count);
        return AsideOf(place - Axis) < 0;
    }
}
