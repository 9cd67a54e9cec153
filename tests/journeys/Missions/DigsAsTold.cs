using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// Somebody who has never dug does what the hints say, and nothing else: the first hole gets dug, and its earth goes into the truck. So it
/// does when he has driven too near or too far at first, and so do the school's sandpit and the hole of the digging lesson, with the
/// smallest excavator as with a backhoe. Some let go of a key later than others, and some hold it as long as they please. With a large
/// excavator and no truck he fills his first bucket in one go, and digs a whole pit.
/// </summary>
public sealed class DigsAsTold : MissionJourney
{
    private const string WellPlaced = "WellPlaced", TooNear = "TooNear", TooFar = "TooFar", CoarseHands = "CoarseHands",
        Sandpit = "EVOI_GameStart_25x25_02", LongPit = "LongPit", LongPitFromItsEnd = "LongPitFromItsEnd",
        TramDepot = "EVOIII_Industrial_75x50_01";

    private const float MostMinutes = 6, SecondsOfDriving = 2;

    private static readonly KrMachine.MachineID[] lessons = [Kobbin_E05_CompactExcavator, Ostrin_B43_Backhoe];

    private const float Moment = 0.25f, SeatTurns = 8, Longest = 5;

    /// <summary>Seconds that he needs to see that a hint has gone.</summary>
    private const float Quick = 0.25f, Slow = 0.5f;

    /// <summary>Seconds for which he holds a key that moves something "a little".</summary>
    private const float Little = 0.4f;

    /// <summary>Seconds for which coarse hands hold a key, whatever they are told meanwhile: at least, and up to so many more.</summary>
    private const float ShortestHold = 0.3f, LongerHold = 1.5f;

    /// <summary>The hole, and after that the last load.</summary>
    private static KrMissionCondition? Work =>
        Task<KrConditionDigging>() is var hole && hole ? hole : Task<KrConditionMachineFill>();

    public override IEnumerable<string> Cases =>
    [
        WellPlaced, TooNear, Sandpit, TooFar, CoarseHands, LongPit, LongPitFromItsEnd,
        .. lessons.Select(static machine => machine.ToString()),
    ];

    private readonly HashSet<string> pictures = [];

    private readonly Random random = new(7);

    /// <summary>The machine with which the lesson is taken.</summary>
    private KrMachine.MachineID? Learned => Enum.TryParse(Case, out KrMachine.MachineID machine) ? machine : null;

    private bool HasSlowHands => Case is TooNear or Sandpit || Learned == Kobbin_E05_CompactExcavator;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        if (Case is LongPit or LongPitFromItsEnd)
        {
            GoToTheLongPit();
            FillTheFirstBucket();
            DigToTheEnd(); // from his third load on he was told no lever any more
            return;
        }
        if (Learned is { } machine) LearnTheJoints(machine);
        else if (Case is Sandpit or TooFar or CoarseHands) GoToTheSandpit();
        else GoToTheWalnutHole();
        Until(static () => Task<KrConditionDigging>(), "the hole can be dug", 60);
        if (Case is TooNear or TooFar) Hold(KeyCode.W, SecondsOfDriving);
        DigToTheEnd();
        if (Learned is null) CheckTheTruck();
    }

    private void GoToTheLongPit()
    {
        BeginAfter(20, [], TramDepot, () => GiveMachines(BR_E56_Excavator));
        AwaitWork(TramDepot, 0);
        SitIn(BR_E56_Excavator);
        Company.AdjustPlayerMoney(1_000_000); // nobody asks whether he wants to pay for the way
        SendToSite();
        if (Case == LongPitFromItsEnd)
            KrMachineManager.CurrentMachine!.SetObject(OnSite(-6.5f, -16), Mission!.Transform.Rotation * Turn.Euler(0, -65, 0),
                SetObjectParams.ResetStore, ResetObjectType.SetPosition);
    }

    /// <summary>
    /// The bucket was so far curled that it came to lie on its back, and he was told to lift it again with the first handful in it.
    /// </summary>
    private void FillTheFirstBucket()
    {
        const float MostSeconds = 60, OneBucket = 0.1f;
        for (double end = Played + MostSeconds; Work!.Progress < OneBucket;)
        {
            Check(Played < end, $"the first bucket is full after {MostSeconds} seconds, with {Work.Progress:0%} of the pit");
            Check(!Says(Words, KrText.Hint_liftToOpen), "the bucket doesn't come to lie on its back");
            Obey();
        }
    }

    private void DigToTheEnd()
    {
        double begun = Played;
        while (Work)
        {
            Check(Played < begun + MostMinutes * 60, $"the hole is dug in {MostMinutes} minutes, not {Work!.Progress:0%} of it");
            LookAtTheWork();
            Obey();
        }
        Console.WriteLine($"{Case}: {(Played - begun) / 60:0.0} minutes");
    }

    /// <summary>The bucket over the truck, and the marks on what is left.</summary>
    private void LookAtTheWork()
    {
        string? seen = Says(Words, KrText.Hint_open) ? "tips" : Work!.Progress > 0.7f ? "rest" : null;
        if (seen is null || !pictures.Add(seen)) return;
        See($"{Case} {seen}");
        Vector3 bucket = Camera.Main!.WorldToView(KrCameraManager.Instance.CurrentTarget!.tool!.Position);
        Vector2 place = new Vector2(bucket.X, bucket.Y) * Display.Size;
        Check(new Rect(0, 0, Display.Width, Display.Height).Contains(place) && !KrUIHUDController.Covers(place),
            $"the bucket is in the picture and behind no panel, not at {bucket}");
    }

    private static void CheckTheTruck()
    {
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
        BeginAfter(1, [KrMissionManager.START_TUTORIAL_ID], Sandpit, static () => Check(
            KrMachineManager.Instance.RentVehicle(Ostrin_B43_Backhoe, KrLocationManager.GetHomebaseID(KrEVOStage.EVO1)), "it is rented"));
        AwaitWork(Sandpit, 0);
        SkipPart(static () => IsAt(Sandpit, 0), "the dealer");
        DismissWindows(2);
        ChangeTo(Ostrin_B43_Backhoe, "B43");
        Drive(static () => !Task<KrConditionMachineTrigger>(), 300, DigsTheSandpit.School);
        if (Case == Sandpit) HoldTheBrake();
    }

    /// <summary>
    /// He brakes on arrival, and hasn't let go when the backhoe stands beside the pit. It backed away from there, and its arm no longer
    /// came to the truck.
    /// </summary>
    private void HoldTheBrake()
    {
        const float Late = 0.5f, MostMoved = 0.3f, OnSite = 12; // seconds and metres
        Press(KeyCode.S);
        KrMachine truck = KrMachineManager.Instance.GetMachine(DROVIK_VS_D31_DumperCrane)!;
        Until(() => KrUtil.Distance2d(truck.GetPosition(), DigsTheSandpit.School.At(0)) < OnSite, "the truck has come", 60);
        Vector3 stand = KrMachineManager.CurrentMachine!.GetPosition();
        Until(static () => Task<KrConditionDigging>() && !KrUIWindowController.IsBlack, "the hole can be dug", 60);
        Pass(Late);
        Release(KeyCode.S);
        float moved = KrUtil.Distance2d(stand, KrMachineManager.CurrentMachine!.GetPosition());
        Check(moved < MostMoved, $"the backhoe stays where it was put, and isn't {moved:0.0} m away");
    }

    private void LearnTheJoints(KrMachine.MachineID machine)
    {
        TakeLesson(machine);
        SwitchTo(KrMachineState.Function1);
        Until(static () => Task<KrConditionMovementComponentState>(), "the joints are next", 20);
        while (Task<KrConditionMovementComponentState>() is var joint && joint)
            Hold(TakesALesson.KeyOf(joint!), Moment);
    }

    // What he does with his hands.

    private void Obey()
    {
        string words = Words;
        KeyCode[] named = [.. ControlsIn(words).Select(ControlIcons.KeyFor)];
        if (named.Length == 0) Pass(Moment);
        else if (named[0] == KeyCode.Tab)
        {
            Tap(KeyCode.Tab);
            Pass(SeatTurns);
        }
        else if (IsLittle)
        {
            Hold(named[0], Little);
            Pass(2 * Moment);
        }
        else if (Case == CoarseHands) Hold(named[0], ShortestHold + LongerHold * random.NextSingle());
        else HoldWhile(words, named[0]); // of two, either does
    }

    private static bool IsLittle => Says(Words, KrText.Hint_swingABit) || Says(Words, KrText.Hint_tiltABit);

    /// <summary>Lets go a moment after he is told something else.</summary>
    private void HoldWhile(string words, KeyCode key)
    {
        Press(key);
        for (float t = 0; t < Longest && Work && Words == words; t += Moment / 4) Pass(Moment / 4);
        Pass(HasSlowHands ? Slow : Quick);
        Release(key);
        Pass(Moment);
    }
}
