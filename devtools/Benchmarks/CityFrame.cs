using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.TrafficSystem;
using Kr.UI;
using Kr.VisualFx;

namespace Groundwork.Benchmarks;

/// <summary>
/// The heaviest frame of an ordinary evening: a site in Highmoor in the rain, with its mission, full traffic, and ten machines of which an
/// excavator and a loader work. Only the game's part of it, without drawing.
/// </summary>
internal sealed class CityFrame : Benchmark
{
    private const string Contract = "EVOIII_Residential_50x25_01";

    private const float Dusk = 0.765f;

    private const int Rain = 3;

    /// <summary>Frames after which the excavator's keys change.</summary>
    private const int Stroke = 90;

    private static readonly KrMachine.MachineID[] fleet =
    [
        KrMachine.MachineID.Ostrin_E49_Excavator, KrMachine.MachineID.Velk_A40_ArticulatedTruck, KrMachine.MachineID.Quist_C11_Compactor,
        KrMachine.MachineID.DROVIK_VX_Tractor, KrMachine.MachineID.Ostrin_B43_Backhoe, KrMachine.MachineID.Ostrin_T66_Mixer_8x6,
        KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, KrMachine.MachineID.KR_SemiTrailer_LowLoader,
        KrMachine.MachineID.Kobbin_E05_CompactExcavator, KrMachine.MachineID.Ostrin_T66_FlatbedTruck,
    ];

    /// <summary>What the excavator does by turns, and the loader all the time.</summary>
    private static readonly KeyCode[] strokes = [KeyCode.DownArrow, KeyCode.Q, KeyCode.UpArrow, KeyCode.A, KeyCode.R, KeyCode.D];

    private KrMachine other = null!;
    private int frame;

    public override string Name => "city";

    public override bool IsAlone => true;

    /// <summary>The compiler improves so many methods that the first thousands of frames take up to twice as long.</summary>
    public override int Samples => 10000;

    public override void SetUp()
    {
        AllScenes.PlaysOnTestTrack = false;
        Folders.Persistent = Path.Combine(Folders.Temporary, "Benchmark of the city");
        if (Directory.Exists(Folders.Persistent)) Directory.Delete(Folders.Persistent, recursive: true);
        Game.Begin();
        Build();
    }

    /// <summary>Founds a company and brings it there. The first scene has begun.</summary>
    public void Build()
    {
        Await(static () => KrUIManager.OpenScreen == KrUIScreen.ScreenType.StartProfileSelection);
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrProfile company = KrProfileManager.ActiveProfile;
        company.profileName = "Benchmark";
        company.Data.Level = 20;
        company.PlayerUnlockedEVOStage = company.PlayerUnlockedEvoStageBarriers = KrEVOStage.EVO3;
        for (int i = 1; i <= 4; i++) company.IncreaseFinishedMission($"EVOI_GameStart_25x25_0{i}", 300, isTutorial: false);
        KrAdministration.Instance.LoadGameSceneAsync();
        Await(static () => KrAdministration.GameStarted && !KrAdministration.GameLoading);
        KrQualitySettings.ChooseLevel(KrQualitySettings.KrGraphicSettings.High);
        KrMissionManager.StartMission(Contract);
        Await(static () => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading);
        Gather(KrMissionManager.CurrentMission!.site!.Transform);
        Await(static () => IsBusy); // in the rain nobody would come any more
        KrVisualFxSystem.Instance.SetDaytime(Dusk, instant: true);
        KrVisualFxSystem.Instance.animateDayTime = true; // the mission holds the hour, and the weather with it
        KrVisualFxSystem.Instance.StartAtmosphereSequence(Rain, 0.5f);
        int framesLeft = 600;
        Await(() => --framesLeft < 0 && !KrUIManager.ActiveWindow); // somebody may still have a word to say
        Console.Error.WriteLine($"{KrTrafficSystemManager.Instance.Vehicles.Count} cars, {People} people, "
            + $"{KrMachineManager.Instance.AllMachineData.Count(static data => data.machineInstance)} machines, "
            + $"mission {KrMissionManager.IsMissionActive}, running {KrAdministration.GameRunning}, "
            + $"window {KrUIManager.ActiveWindow}, rain {KrVisualFxSystem.Instance.rain.roadWettness:0.00}");
    }

    private static int People => KrAgentManager.ActiveSpawner is { } streets ? streets.GetAgentCount() : 0;

    private static bool IsBusy => KrTrafficSystemManager.Instance.Vehicles.Count >= KrTrafficSystemManager.MaxVehicles && People > 30;

    /// <summary>Two machines work before the site, the others stand in two rows on it.</summary>
    private void Gather(Transform site)
    {
        for (int i = 0; i < fleet.Length; i++)
        {
            Vector3 place = site.ToWorldPoint(new(i % 4 * 6 - 9, 0.5f, i / 4 * 9 - 9));
            KrMachineManager.Instance.machineHandler.SpawnMachine(fleet[i], place, site.Rotation, KrMachineExistence.Purchased, null, true);
        }
        KrMachine excavator = KrMachineManager.Instance.GetMachine(fleet[0])!;
        other = KrMachineManager.Instance.GetMachine(fleet[1])!;
        KrMachineManager.Instance.SwitchMachineInstant(excavator);
        Await(() => KrMachineManager.CurrentMachine == excavator && excavator.IsStarted && !KrAdministration.GameLoading);
        excavator.SetMachineState(KrMachineState.Function1);
        other.ActivateMachine();
        foreach (KrMachineComponent input in other.machineComponents.Where(static part => part is KrMachineInput)) input.Enabled = false;
    }

    /// <summary>Plays until something is so, and agrees with whatever talks meanwhile.</summary>
    private static void Await(Func<bool> condition)
    {
        const int Blink = 20;
        double end = Clock.RealNow + 180;
        for (int i = 0; !condition(); i++)
        {
            if (Clock.RealNow > end) throw new TimeoutException("The game did not get that far.");
            if (KrUIManager.ActiveWindow && i % Blink == 0) Buttons.Press(KeyCode.Return);
            Frame(1f / 60);
            Buttons.Release(KeyCode.Return);
            Thread.Sleep(1);
        }
    }

    protected override void Run()
    {
        Work();
        Frame(1f / 60);
    }

    /// <summary>Moves the hands of both drivers.</summary>
    public void Work()
    {
        if (frame % Stroke == 0)
        {
            Buttons.Release(strokes[(frame / Stroke + strokes.Length - 1) % strokes.Length]);
            Buttons.Press(strokes[frame / Stroke % strokes.Length]);
        }
        frame++;
        KrVehicleData data = other.machineController!.data;
        data.SetGear(frame / (Stroke * 2) % 2 == 0 ? KrVehicleData.GearDrive : KrVehicleData.GearReverse);
        data.SetPedals(1, other.machineController.Speed < 3 ? 0.6f : 0, 0);
    }

    public override double Measure()
    {
        double start = ThreadTime.Milliseconds;
        Run();
        return ThreadTime.Milliseconds - start;
    }
}
