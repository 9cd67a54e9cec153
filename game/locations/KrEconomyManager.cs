using System.Collections;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Kr;

/// <summary>Runs the months in which the company earns and pays, and knows what everything costs.</summary>
public partial class KrEconomyManager : KrManager<KrEconomyManager>
{
    /// <summary>Seconds of a month, as the player chooses.</summary>
    public const float ECO_CYCLE_FAST = 2700, ECO_CYCLE_MEDIUM = 3600, ECO_CYCLE_SLOW = 5400;

    /// <summary>Seconds between two updates of the month's progress on the HUD.</summary>
    private const float ProgressInterval = 5;

    private bool cycleRunning;
    private float cycleProgressUpdateTime;

    public float CurrentCycleTime { get; private set; }

    /// <summary>The first month is 1.</summary>
    public uint CurrentCycleCount { get; private set; }

    public float CycleLength { get; private set; } = ECO_CYCLE_MEDIUM;

    /// <summary>From the next month on; 0 when it stays.</summary>
    public float NewCycleLength { get; private set; }

    /// <summary>0 to 1.</summary>
    public float CycleProgress { get => CurrentCycleTime / CycleLength; set => CurrentCycleTime = CycleLength * Math.Clamp(value, 0, 1); }

    public override IEnumerator Init()
    {
        KrEvents.GamePaused += OnGamePaused;
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        cycleRunning = false;
        yield return null;
    }

    public override IEnumerator Stop()
    {
        cycleRunning = false;
        UnregisterFromUpdateEvent(OnUpdate);
        yield return null;
    }

    protected override void OnDestroy() => KrEvents.GamePaused -= OnGamePaused;

    /// <summary>For a new company.</summary>
    public void StartVeryFirstCycle() => StartFirstCycle(NewCycleLength, 0, 0, 0);

    /// <summary>Goes on where the saved game stopped. Lengths that no player can choose are forgotten.</summary>
    public void StartFirstCycle(float savedCycleDuration, float savedNewCycleDuration, float savedEcoCylceTime, uint savedEcoCycleCount)
    {
        CurrentCycleCount = savedEcoCycleCount;
        CurrentCycleTime = savedEcoCylceTime;
        CycleLength = savedCycleDuration < ECO_CYCLE_FAST ? ECO_CYCLE_MEDIUM : savedCycleDuration;
        NewCycleLength = savedNewCycleDuration < ECO_CYCLE_FAST ? 0 : savedNewCycleDuration;
        cycleRunning = true;
        RegisterForUpdateEvent(OnUpdate);
        if (savedEcoCylceTime < 0.001f) BeginMonth();
        UpdateHUDProgressIndicator();
    }

    public void StartNewCycle()
    {
        if (NewCycleLength != 0)
        {
            CycleLength = NewCycleLength;
            NewCycleLength = 0;
        }
        cycleRunning = true;
        CurrentCycleTime = 0;
        Log.Info("New eco cycle has started. Length: " + CycleLength);
        BeginMonth();
    }

    private void BeginMonth()
    {
        CurrentCycleCount++;
        KrProfileManager.ActiveProfile.Data.OnEcoCycleStart();
    }

    public void EndCycle()
    {
        Log.Info("Eco cycle has ended");
        KrEvents.EcoCycleEnded.Fire(this, new KrEventArgs());
        KrProfileManager.ActiveProfile.Data.OnEcoCycleEnd();
        StartNewCycle();
    }

    /// <summary>Counts from the next month on.</summary>
    public void SetCycleDuration(KrGameSettings.KrEconomyDuration duration) => NewCycleLength = duration switch
    {
        KrGameSettings.KrEconomyDuration.Faster => ECO_CYCLE_FAST,
        KrGameSettings.KrEconomyDuration.Slower => ECO_CYCLE_SLOW,
        _ => ECO_CYCLE_MEDIUM,
    };

    public void PauseCycle(bool pause) => cycleRunning = !pause;

    private void OnGamePaused(KrGamePausedArgs args) => cycleRunning = !args.gamePaused;

    private void UpdateHUDProgressIndicator()
    {
        cycleProgressUpdateTime = 0;
        if (UI.KrUIHUDController.Instance) UI.KrUIHUDController.Instance.UpdateEconomyProgress(CycleProgress);
    }

    /// <summary>Time stands still during the first tutorials, and while the player drives for pleasure.</summary>
    private void OnUpdate()
    {
        if (!cycleRunning || KrMissionManager.isStartTutorialActive || KrMissionManager.isStartTutorial2Active) return;
        if (KrMachineManager.CurrentMachineData is { machineClass: KrMachine.MachineClass.Civil }) return;
        CurrentCycleTime += Clock.Delta;
        cycleProgressUpdateTime += Clock.Delta;
        if (cycleProgressUpdateTime >= ProgressInterval) UpdateHUDProgressIndicator();
        if (CurrentCycleTime < CycleLength) return;
        CurrentCycleTime = 0;
        EndCycle();
    }
}
