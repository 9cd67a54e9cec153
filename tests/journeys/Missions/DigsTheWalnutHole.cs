using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A new company's first mission, played with the player's own controls: the hole is dug, the game left and taken up again in the middle,
/// the earth loaded, the truck driven home, and the work paid.
/// </summary>
public sealed class DigsTheWalnutHole : Journey
{
    private static readonly Vector2[] gates = [new(-746.5f, -466), new(-763.5f, -540), new(-735, -613.5f)];

    private ExcavatorDriver driver = null!;
    private KrDiggingComponent bucket = null!;

    protected override bool IsInOpenWorld => true;

    private static KrMission? Mission => KrMissionManager.CurrentMission;

    private static KrConditionDigging? Hole => Task<KrConditionDigging>();

    protected override void Play()
    {
        TakeTheSeat();
        PictureSettings.Apply(PictureLevel.Medium);
        Until(() => KrMissionManager.IsMissionActive, "the first mission begins by itself", 60);
        int money = KrProfileManager.ActiveProfile.PlayerMoney;
        Pass(2);
        Picture("1 flight");
        HearOut("2 Hedda");
        Until(() => Hole, "the hole can be dug");
        Pass(1);
        See("3 begins");

        TakeTheControls();
        Bite(0);
        Load();
        Check(Hole!.Progress > 0.1f, $"a bucket counts: {Hole.Progress:0.00}");
        LeaveAndComeBack();
        TakeTheControls();
        for (int bite = 1; Hole; bite++)
        {
            Check(bite < 12, $"the hole is dug after 12 buckets, not {Hole.Progress:0.00}");
            Bite(bite);
            if (Hole) Load();
        }
        Pass(1.5f);
        Picture("7 done");
        HearOut("8 good hole");
        DriveHome();
        HearOut("12 yard");
        Until(() => !Mission || Mission.metaData.missionID != KrMissionManager.START_TUTORIAL_ID, "the mission has ended", 20);
        Pass(1);
        Picture("13 ended");
        int paid = KrProfileManager.ActiveProfile.PlayerMoney - money;
        Console.WriteLine($"paid {paid}, level {KrProfileManager.ActiveProfile.PlayerLevel}");
        Check(paid >= 6000, $"the work is paid, not {paid}");
        Check(KrProfileManager.ActiveProfile.HasFinishedMission(KrMissionManager.START_TUTORIAL_ID), "the company remembers the mission");
        Check(KrProfileManager.ActiveProfile.PlayerLevel == 1, "the company has its first level");
        for (int i = 0; i < 6 && !Mission; i++)
        {
            Tap(KeyCode.Escape);
            Pass(1);
        }
        Until(() => Mission && KrMissionManager.IsMissionActive, "the second mission follows", 20);
        Pass(3);
        Picture("14 next");
        Console.WriteLine($"next {Mission!.metaData.missionID}");
    }

    /// <summary>The mission waits for such a task now.</summary>
    private static T? Task<T>() where T : KrMissionCondition
    {
        KrSubmission? part = Mission ? Mission.ActiveSubmission : null;
        return part ? part.ActiveConditions.OfType<T>().FirstOrDefault() : null;
    }

    /// <summary>Clicks through a dialogue.</summary>
    private void HearOut(string name)
    {
        Until(() => KrUIManager.ActiveWindow is KrUIDialogueWindow, "somebody talks", 20);
        Pass(0.6f);
        See(name);
        for (int i = 0; KrUIManager.ActiveWindow is KrUIDialogueWindow talk; i++)
        {
            Check(i < 10, "the talk ends");
            Click(Middle(talk.buttonConfirm.Object.ActiveSelf ? talk.buttonConfirm : talk.buttonNextItem));
            Pass(0.6f);
        }
    }

    private void TakeTheControls()
    {
        KrMachine excavator = KrMachineManager.CurrentMachine!;
        Check(excavator.data.machineID == KrMachine.MachineID.Kobbin_E05_CompactExcavator, "the player sits in the excavator");
        if (excavator.currentMachineState != KrMachineState.Function1) Tap(KeyCode.Tab);
        Until(() => excavator.currentMachineState == KrMachineState.Function1, "the excavator works", 10);
        bucket = excavator.GetInChildren<KrDiggingComponent>()!;
        driver = new ExcavatorDriver(excavator, Step);
    }

    private void Bite(int bite)
    {
        driver.Swing((bite % 3 - 1) * 13);
        float ground = Ground(3.6f);
        driver.Reach(4.6f, 0.8f + ground, -85, 6);
        driver.Reach(3.3f, 0.45f + ground, -110, 6);
        if (bite == 0) See("4 bites");
        driver.Reach(3, 0.7f + ground, -165, 3);
        driver.Reach(4.1f, 3, -150, 6);
        Console.WriteLine($"bite {bite}: bucket {bucket.FillState:0.00}, hole {(Hole ? Hole.Progress : 1):0.00}");
    }

    /// <summary>Height of the ground before the excavator, above that on which it stands.</summary>
    private float Ground(float forward)
    {
        Vector3 middle = KrMachineManager.CurrentMachine!.MainTransform!.Position;
        Vector3 way = (bucket.Transform.Position - middle) with { Y = 0 };
        return KrTerrainManager.GetTerrainHeightAtPosition(middle + Vector3.Normalize(way) * forward) - middle.Y;
    }

    private void Load()
    {
        driver.Swing(90);
        driver.Reach(3.9f, 2.9f, -100, 4);
        driver.Reach(3.9f, 2.9f, -20, 4);
        Until(() => bucket.FillState < 0.05f, "the bucket is empty", 10);
        if (wasShown) return;
        wasShown = true;
        See("5 loads");
        Above();
    }

    private bool wasShown;

    private void Above()
    {
        Vector3 hole = Hole!.Transform.ToWorldPoint(new(-1, 0, -0.4f));
        Camera.Main!.Transform.Position = hole + new Vector3(-5, 5, 6);
        Camera.Main.Transform.LookAt(hole);
        KrUIManager.ShowHUD(false);
        Picture("5 hole");
        KrUIManager.ShowHUD(true);
    }

    private void LeaveAndComeBack()
    {
        float progress = Hole!.Progress;
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        AwaitCompanies();
        TakeTheSeat();
        Until(() => Hole, "the mission goes on");
        Pass(1);
        See("6 goes on");
        CheckNear(progress, Hole!.Progress, 0.03f, "progress after coming back");
    }

    /// <summary>By the button to which the game points, and the list behind it.</summary>
    private KrMachine ChangeTo(KrMachine.MachineID id)
    {
        KrMachine machine = KrMachineManager.Instance.GetMachine(id)!;
        Pass(1);
        See("10 lesson");
        Tap(KeyCode.N);
        Pass(0.8f);
        See("10 machines");
        KrUIQuickSelectionItem[] rows = [.. Scenes.FindAll<KrUIQuickSelectionItem>().Where(static row => row.Object.ActiveInHierarchy)];
        Click(Middle(rows.First(row => row.labelName.Content.Contains("D31")).button));
        Until(() => KrMachineManager.CurrentMachine == machine && machine.IsStarted, "the player sits in the truck");
        return machine;
    }

    private void DriveHome()
    {
        HearOut("9 truck");
        KrMachine truck = ChangeTo(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane);
        Until(() => Task<KrConditionMachineTrigger>(), "the way home is shown");
        Pass(1);
        See("10 truck");
        ;
        Layout layout = Layout.Shared;
        Parcel home = layout["HomebaseEVO1"];
        List<Vector3> route = layout.Network.Route(truck.GetPosition().OnMap(), gates[0]);
        for (int i = 1; i < gates.Length; i++) route.AddRange(layout.Network.Route(gates[i - 1], gates[i]));
        route.AddRange(layout.Network.Route(gates[^1], home.At(0, 8)));
        var road = new RoadDriver(truck, Step, route);
        bool isShown = false;
        Until(() =>
        {
            road.Steer();
            isShown |= Vector2.Distance(truck.GetPosition().OnMap(), gates[1]) < 40 && Shown();
            return KrUIManager.ActiveWindow is KrUIDialogueWindow;
        }, "the truck is home", 240);
        road.LetGo();

        bool Shown()
        {
            if (!isShown) Picture("11 gate");
            return true;
        }
    }
}
