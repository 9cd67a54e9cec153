using System.Collections;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>Runs the months in which the company earns and pays, and knows what everything costs.</summary>
public partial class KrEconomyManager : KrManager<KrEconomyManager>
{
    /// <summary>Seconds of a month, as the player chooses.</summary>
    public const float ECO_CYCLE_FAST = 2700;
    public const float ECO_CYCLE_MEDIUM = 3600;
    public const float ECO_CYCLE_SLOW = 5400;

    /// <summary>Less than this counts as a month that has not begun.</summary>
    private const float JustBegun = 0.001f;

    /// <summary>Seconds before the end to which a developer can jump.</summary>
    private const float LastSeconds = 5;

    /// <summary>Seconds between two updates of the month's progress on the HUD, also while the game is paused.</summary>
    public float cycleProgressUpdateInterval = 5;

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
        KrEvents.LiveValuesChanged += OnLiveValuesChanged;
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        cycleRunning = false;
        cargoUpdateTimer = 0;
        OnLiveValuesChanged(new KrEventArgs());
        yield return null;
    }

    public override IEnumerator Stop()
    {
        cycleRunning = false;
        UnregisterFromUpdateEvent(OnUpdate);
        yield return null;
    }

    protected override void OnDestroy()
    {
        KrEvents.GamePaused -= OnGamePaused;
        KrEvents.LiveValuesChanged -= OnLiveValuesChanged;
    }

    /// <summary>For a new company.</summary>
    public void StartVeryFirstCycle()
    {
        CycleLength = NewCycleLength;
        StartFirstCycle(CycleLength, 0, 0, 0);
    }

    /// <summary>Goes on where the saved game stopped. Lengths that no player can choose are forgotten.</summary>
    public void StartFirstCycle(float savedCycleDuration, float savedNewCycleDuration, float savedEcoCylceTime, uint savedEcoCycleCount)
    {
        CurrentCycleCount = savedEcoCycleCount;
        CurrentCycleTime = savedEcoCylceTime;
        CycleLength = savedCycleDuration < ECO_CYCLE_FAST ? ECO_CYCLE_MEDIUM : savedCycleDuration;
        NewCycleLength = savedNewCycleDuration < ECO_CYCLE_FAST ? 0 : savedNewCycleDuration;
        cycleRunning = true;
        CalculateCargoPriceChanges();
        RegisterForUpdateEvent(OnUpdate);
        if (savedEcoCylceTime < JustBegun) BeginMonth();
        UpdateHUDProgressIndicator();
    }

    public void StartNewCycle()
    {
        if (NewCycleLength != 0)
        {
            CycleLength = NewCycleLength;
            NewCycleLength = 0;
        }
        else if (CycleLength < ECO_CYCLE_FAST) CycleLength = ECO_CYCLE_MEDIUM;
        cycleRunning = true;
        CurrentCycleTime = 0;
        Log.Info("New eco cycle has started. Length: " + CycleLength);
        BeginMonth();
        UpdateHUDProgressIndicator();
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

    [Unused] public void PauseCycle(bool pause) => cycleRunning = !pause;

    private void OnGamePaused(KrGamePausedArgs args) => cycleRunning = !args.gamePaused;

    /// <summary>Jumps to the last seconds of the month.</summary>
    public void DebugEndCycle()
    {
        CurrentCycleTime = CycleLength - LastSeconds;
        UpdateHUDProgressIndicator();
    }

    /// <summary>The same, with another length for the next month.</summary>
    public void DebugCycleTime(float time)
    {
        NewCycleLength = time;
        DebugEndCycle();
    }

    public void UpdateHUDProgressIndicator()
    {
        cycleProgressUpdateTime = 0;
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.UpdateEconomyProgress(CycleProgress);
    }

    /// <summary>
    /// Time stands still during the first tutorials, and while the player drives for pleasure, unless that would let him keep a rented
    /// machine for nothing.
    /// </summary>
    private static bool StandsStill => (KrMissionManager.isStartTutorialActive || KrMissionManager.isStartTutorial2Active
            || KrMachineManager.CurrentMachineData is { machineClass: KrMachine.MachineClass.Civil })
        && !KrMachineManager.Instance.ActiveMachineData.Any(static machine => machine.machineExistence == KrMachineExistence.Rented);

    private void OnUpdate()
    {
        if (StandsStill) return;
        if (cycleRunning)
        {
            CurrentCycleTime += Clock.Delta;
            cargoUpdateTimer += Clock.Delta;
        }
        cycleProgressUpdateTime += Clock.UnscaledDelta;
        if (cycleProgressUpdateTime >= cycleProgressUpdateInterval) UpdateHUDProgressIndicator();
        if (cargoUpdateTimer >= cargoUpdateIntervalLength)
        {
            CalculateCargoPriceChanges();
            cargoUpdateTimer = 0;
        }
        if (CurrentCycleTime < CycleLength) return;
        CurrentCycleTime = 0;
        EndCycle();
    }
}
