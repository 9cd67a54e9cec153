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
        ["Loader"] = (TREVA_W32_CompactWheelLoader, MoveTheHeap),
        ["Dozer"] = (TREVA_Z20_Dozer, PushTheHill),
        ["Grader"] = (TREVA_G85_MotorGrader, ShaveTheGreen),
        ["TruckCrane"] = (Ostrin_T66_FlatbedTruck, SetThePallets),
        ["TowerCrane"] = (BR_S10_TowerCrane, PourFromAbove),
        ["Mixer"] = (Ostrin_T66_Mixer_8x6, FillTheBoot),
        ["Newcomer"] = (Undefined, FindYourFeet),
        ["Contrary"] = (Undefined, FindYourFeetTheWrongWay),
        ["Maintenance"] = (Undefined, LookAfterMachines),
        ["Tractor"] = (DROVIK_VX_Tractor, CarryTheDozer),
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
        var (machine, work) = lessons[Case];
        int money = Company.PlayerMoney;
        TryOut(machine);
        HearOut("1 begins");
        Pass(2);
        double begun = Clock.Now;
        work();
        Until(static () => KrUIManager.ActiveWindow || !Mission, "the lesson is done", 20);
        DismissWindows();
        Check(!Mission, "the lesson has ended");
        int paid = Company.PlayerMoney - money;
        Console.WriteLine($"{Case}: {(Clock.Now - begun) / 60:0.0} minutes, paid {paid}");
        Check(paid >= 2000, $"the lesson is paid, not {paid}");
        See("9 ended");
    }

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
            string id = Case == "Maintenance" ? KrMissionManager.VEHICLE_MAINTENANCE_ID : "Tutorial_25x25_FreshStart_01";
            Check(KrMissionManager.StartMission(id), "the lesson begins");
            AwaitMission();
            return;
        }
        KrMachine.MachineData data = KrMachineManager.Instance.GetMachineData(machine);
        if (data.machineExistence != KrMachineExistence.None)
        {
            Check(KrMissionManager.StartTutorial(machine, null), "the lesson begins");
            AwaitMission();
            return;
        }
        KrUIManager.ShowLocationMenu(KrLocationManager.Instance.GetLocation(Dealer)!);
        Arrive(KrUIScreen.ScreenType.VehicleTrader);
        Pass(1);
        ChooseMachine(machine);
        See("0 dealer");
        ClickOn("Try out");
        Pass(0.8f);
        See("0 try out");
        Tap(KeyCode.Return);
        AwaitMission();
        Check(Mission!.metaData.selectedMachine == machine, $"the lesson is about {machine}, not {Mission.metaData.selectedMachine}");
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
