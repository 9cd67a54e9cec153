using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Roads;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Journeys;

/// <summary>
/// The lesson on road works, played by keys and mouse: the old asphalt is milled off, hot asphalt laid and rolled. The game is left and
/// taken up again with half a lane paved, and what can't work is tried, too.
/// </summary>
public sealed class RebuildsARoad : Journey
{
    private const string Lesson = "Tutorial_50x25_RoadWorks_01";

    /// <summary>Metres before and behind the lane's middle between which the machines work.</summary>
    private const float Reach = 15;

    private readonly List<string> told = [];
    private KrMachine machine = null!;
    private KrRoadPaveComponent tool = null!;

    /// <summary>Where the road lies, also when nothing is left to be done.</summary>
    private Matrix4x4 lane;

    protected override bool IsInOpenWorld => true;

    private static KrConditionRoadWorks? Task =>
        KrMissionManager.CurrentMission is { } mission && mission.ActiveSubmission is { } part
            ? part.ActiveConditions.OfType<KrConditionRoadWorks>().FirstOrDefault() : null;

    private static KrRoadParent Road => Task!.Road!;

    private static float Progress => Task is { } task && task && task.Road is { } road && road ? road.State : 1;

    protected override void Play()
    {
        TakeTheSeat();
        PictureSettings.Apply(PictureLevel.Medium);
        BeginTheLesson();
        Work();
        float works = KrAchievementManager.GetAchievementValue(KrAchievements.CompleteRoadworksMissions);
        Check(works == 1, $"one road has been rebuilt, not {works}");
    }

    /// <summary>Does what the lesson asks for, which has begun in a longer journey.</summary>
    internal void WorkIn(Journey longer)
    {
        Join(longer);
        Work();
    }

    private void Work()
    {
        KrUIWindowController.Requested += Note;
        Mill();
        Pave();
        Roll();
        See("9 done");
        DismissWindows();
        Until(() => !KrMissionManager.CurrentMission || KrMissionManager.CurrentMission.metaData.missionID != Lesson, "the lesson ends",
            30);
        KrUIWindowController.Requested -= Note;
    }

    private void Note(KrUIWindowData window)
    {
        if (window is KrUIMessageWindow.KrUIMessageWindowData message) told.Add(message.messageText);
    }

    private void CheckTold(KrText text)
    {
        Check(told.Contains(text.Translate()), $"the player reads \"{text.Translate()}\", not {string.Join(" / ", told)}");
        told.Clear();
    }

    /// <summary>The player looks at the first of the machines in the dealer's hall, and wants to know it.</summary>
    private void BeginTheLesson()
    {
        HearTheFirstMission();
        KrMissionManager.CurrentMission!.AbortMission(isReturnToHomescreen: false, null);
        Until(() => !KrMissionManager.CurrentMission && !KrAdministration.GameLoading, "the first mission waits", 20);
        DismissWindows();
        KrUIManager.ShowLocationMenu(KrLocationManager.Instance.GetLocation("VehicleTraderEVO1")!);
        Arrive(KrUIScreen.ScreenType.VehicleTrader);
        ChooseMachine(KrMachine.MachineID.Pelgar_K20_ColdPlaner);
        See("0 trader");
        ClickOn("Try out");
        Pass(0.6f);
        ClickAccept();
        Until(() => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the lesson has begun", 30);
    }

    private void Mill()
    {
        Take(KrMachine.MachineID.Pelgar_K20_ColdPlaner);
        Look("1 old road", new(-9, 5, -9));
        Use(Function.Machine_ActivateMilling);
        for (int pass = 0; Progress < 0.9f; pass++)
        {
            Check(pass < 4, $"the road is milled after four passes, not {Progress:0.00}");
            DriveAlong(SideOf(pass), pass == 0 ? "2 mills" : null);
        }
    }

    private void Pave()
    {
        Take(KrMachine.MachineID.Pelgar_F60_AsphaltPaver);
        Look("3 bed", new(-3, 4, -7));
        Use(Function.Machine_ExtendPrerequisiteComponents);
        Until(() => tool.PrerequisitesComplied, "the screed is wide");
        KrBulkCargoComponent hopper = machine.GetInChildren<KrBulkCargoComponent>()!;
        float before = hopper.FillState;
        Use(Function.Machine_ActivatePaving);
        TryWhatCannotWork(hopper);
        for (int pass = 0; Progress < 0.9f; pass++)
        {
            Check(pass < 4, $"the road is paved after four passes, not {Progress:0.00}");
            DriveAlong(0, pass == 0 ? "4 paves" : null, pass == 0 ? () => LeaveAndComeBack(before) : null);
        }
    }

    /// <summary>Beside the road, and backwards.</summary>
    private void TryWhatCannotWork(KrBulkCargoComponent hopper)
    {
        double full = hopper.CurrentFillAmount;
        Hold(KeyCode.W, 2.5f);
        CheckTold(KrText.roadworks_noRoad);
        Hold(KeyCode.S, 4);
        CheckTold(KrText.noRoadworksWhileBackwards);
        Check(!tool.PavingActive && hopper.CurrentFillAmount == full, "the paver has stopped, and no asphalt is lost");
        Use(Function.Machine_ActivatePaving);
    }

    private void LeaveAndComeBack(float before)
    {
        float laid = Road.CubicVolume * Road.State;
        float used = before - machine.GetInChildren<KrBulkCargoComponent>()!.FillState;
        CheckNear(laid, used, laid * 0.01f, "what the hopper lost, to what lies on the road");
        float progress = Progress;
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        AwaitCompanies();
        TakeTheSeat();
        Until(() => Task, "the lesson goes on");
        CheckNear(progress, Progress, 0.001f, "progress after coming back");
        Look("5 comes back", new(-6, 5, -8));
        Take(KrMachine.MachineID.Pelgar_F60_AsphaltPaver);
        Use(Function.Machine_ActivatePaving);
    }

    private void Roll()
    {
        Take(KrMachine.MachineID.Pelgar_R14_AsphaltCompactor);
        Look("6 hot road", new(-6, 4, -7));
        Use(Function.Machine_ActivateAshpaltCompacting);
        for (int pass = 0; Progress < 0.9f; pass++)
        {
            Check(pass < 6, $"the road is rolled after six passes, not {Progress:0.00}");
            DriveAlong(SideOf(pass), pass == 0 ? "7 rolls" : null);
        }
        Look("8 new road", new(-6, 4, -7));
    }

    private void Take(KrMachine.MachineID id)
    {
        Until(() => KrMachineManager.CurrentMachine && KrMachineManager.CurrentMachine!.data.machineID == id, $"the player sits in {id}",
            20);
        machine = KrMachineManager.CurrentMachine!;
        tool = machine.GetInChildren<KrRoadPaveComponent>()!;
        AwaitWork();
        Until(() => machine.IsStarted, "its engine runs");
    }

    /// <summary>Chooses an entry of the machine's menu by the keys that steer.</summary>
    private void Use(Function function) => RingMenu.Choose(function, Step);

    /// <summary>Works from one end of the lane to the other, so many metres beside its middle, and drives back.</summary>
    private void DriveAlong(float aside, string? picture, Action? halfway = null)
    {
        var driver = new LaneDriver(machine, Step, Road.Transform);
        driver.Go(0, aside, () => Progress < 1);
        if (picture is not null) Look(picture, new(-6.5f, 4, -5));
        if (halfway is not null)
        {
            halfway();
            driver = new LaneDriver(machine, Step, Road.Transform);
        }
        if (Task) driver.Go(Reach, aside, static () => Task && Progress < 0.99f);
        if (!Task) return;
        if (tool.PavingActive && !tool.allowReverseWorking) Use(tool.StopEntry());
        driver.Go(-Reach, aside, static () => Task);
        if (!tool.PavingActive) Use(tool.StartEntry());
    }

    /// <summary>Left and right in turn, each time nearer to the edge: a narrow strip may have been left there.</summary>
    private static float SideOf(int pass) => (pass % 2 == 0 ? -1 : 1) * (0.6f + 0.05f * pass);

    private void Look(string name, Vector3 from)
    {
        if (Task) lane = Road.Transform.LocalToWorld;
        KrUIManager.ShowHUD(false);
        Camera.Main!.Transform.Position = Vector3.Transform(from, lane);
        Camera.Main.Transform.LookAt(lane.Translation);
        Picture(name);
        KrUIManager.ShowHUD(true);
    }

    /// <summary>Clicks through what is said before the work begins.</summary>
    private void AwaitWork()
    {
        double end = Clock.UnscaledNow + 60;
        for (; !Task || KrUIManager.ActiveWindow; Pass(0.5f))
        {
            Check(Clock.UnscaledNow < end, "the work can begin");
            if (KrUIManager.ActiveWindow) Tap(KeyCode.Return);
        }
        Pass(1);
    }
}
