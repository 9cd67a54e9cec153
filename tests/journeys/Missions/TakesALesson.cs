using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>Lessons on the training ground, begun as a test drive at the dealer's and played by keys to their end.</summary>
public sealed partial class TakesALesson : MissionJourney
{
    private const string Dealer = "VehicleTraderEVO1";

    private readonly Dictionary<string, (KrMachine.MachineID Machine, Action Work)> lessons;

    public TakesALesson() => lessons = new()
    {
        ["Excavator"] = (Kobbin_E05_CompactExcavator, DigUpTheCone),
        ["BigExcavator"] = (Ostrin_E49_Excavator, DigUpTheCone),
        ["Backhoe"] = (Ostrin_B43_Backhoe, DigUpTheCone),
        ["Loader"] = (TREVA_W32_CompactWheelLoader, () => new ScoopsAsTold().WorkIn(this)),
        ["Dozer"] = (TREVA_Z20_Dozer, PushTheHill),
        ["Grader"] = (TREVA_G85_MotorGrader, ShaveTheGreen),
        ["TruckCrane"] = (Ostrin_T66_FlatbedTruck, SetThePallets),
        ["TowerCrane"] = (BR_S10_TowerCrane, PourFromAbove),
        ["Mixer"] = (Ostrin_T66_Mixer_8x6, FillTheBoot),
        ["Newcomer"] = (Undefined, FindYourFeet),
        ["Contrary"] = (Undefined, FindYourFeetTheWrongWay),
        ["Maintenance"] = (Undefined, LookAfterMachines),
        ["Tractor"] = (DROVIK_VX_Tractor, CarryTheDozer),
        ["Road"] = (Pelgar_K20_ColdPlaner, () => new RebuildsARoad().WorkIn(this)),
        ["Drill"] = (BR_ZE28_RotaryDrill, () => new LearnsToDrill().WorkIn(this)),
    };

    /// <summary>Two of them have each kind of work on the ground's surface.</summary>
    public override bool IsLong => Case is not "Dozer" and not "Grader";

    public override IEnumerable<string> Cases => lessons.Keys;

    private static KrMachine Machine => KrMachineManager.CurrentMachine!;

    /// <summary>Degrees of the way that leads so far to the right of away from the street.</summary>
    private static float Heading(float turn) => Mission!.Transform.Euler.Y + turn;

    protected override void Play()
    {
        Settle();
        int money = Company.PlayerMoney;
        TryOut(lessons[Case].Machine);
        PlayToTheEnd();
        int paid = Company.PlayerMoney - money;
        Check(paid >= 2000, $"the lesson is paid, not {paid}");
    }

    /// <summary>From the first words to the last.</summary>
    private void PlayToTheEnd()
    {
        string id = Mission!.metaData.missionID;
        int money = Company.PlayerMoney;
        HearOut("1 begins");
        Pass(2);
        double begun = Clock.Now;
        lessons[Case].Work();
        Until(static () => KrUIManager.ActiveWindow || !Mission, "the lesson is done", 20);
        DismissWindows();
        Check(!Mission, "the lesson has ended");
        Check(Company.HasFinishedMission(id), "the company remembers the lesson");
        Console.WriteLine($"{Case}: {(Clock.Now - begun) / 60:0.0} minutes, paid {Company.PlayerMoney - money}");
        See("9 ended");
    }

    /// <summary>Of a lesson that is about no machine.</summary>
    private string IdForEverybody => Case == "Maintenance" ? KrMissionManager.VEHICLE_MAINTENANCE_ID : "Tutorial_25x25_FreshStart_01";

    /// <summary>A company that has done its first missions.</summary>
    private void Settle()
    {
        FoundCompany(5, FirstFour);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        PictureSettings.Apply(PictureLevel.Medium);
    }

    /// <summary>At the dealer's, and as the owner of the machine from the list of lessons.</summary>
    private void TryOut(KrMachine.MachineID machine)
    {
        if (machine == Undefined)
        {
            if (Case == "Maintenance") LeaveHome();
            Check(KrMissionManager.StartMission(IdForEverybody), "the lesson begins");
            AwaitMission();
            return;
        }
        KrMachine.MachineData data = KrMachineManager.Instance.GetMachineData(machine);
        if (data.machineExistence != KrMachineExistence.None)
        {
            BeginLesson(machine);
            return;
        }
        KrUIManager.ShowLocationMenu(KrLocationManager.Instance.GetLocation(Dealer)!);
        Arrive(KrUIScreen.ScreenType.VehicleTrader);
        Pass(1);
        TryOutAtTheDealer(machine);
    }

    private void TryOutAtTheDealer(KrMachine.MachineID machine)
    {
        ChooseMachine(machine);
        See("0 dealer");
        ClickOn("Try out");
        Pass(0.8f);
        See("0 try out");
        Tap(KeyCode.Return);
        AwaitMission();
        KrMissionMetaData lesson = Mission!.metaData;
        Check(lesson.selectedMachine == machine || lesson.tutorialMachine == machine, $"the lesson is about {machine}");
    }

    /// <summary>Holds the key of a stick until the part that is asked for has moved far enough.</summary>
    private void MovePart(KeyCode key)
    {
        KrConditionMovementComponentState asked = Task<KrConditionMovementComponentState>()!;
        Press(key);
        Until(() => Task<KrConditionMovementComponentState>() != asked, $"{key} moves the part that is asked for", 15);
        Release(key);
        Pass(0.6f);
    }
}
