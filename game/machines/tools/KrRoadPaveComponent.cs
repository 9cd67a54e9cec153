using Kr.Localization;
using Kr.Mission;
using Kr.Roads;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>
/// What a road machine works with. It paves, mills or rolls the vertices of the <see cref="KrRoadParent"/> below its marks while it is
/// switched on.
/// </summary>
public partial class KrRoadPaveComponent : KrMachineComponent
{
    /// <summary>Seconds for which dust and belt go on when there is nothing more to do.</summary>
    private const float DustTail = 1, BeltTail = 1;

    /// <summary>Seconds after which the belt is stopped and emptied.</summary>
    private const float BeltStopDelay = 0.7f;

    private const float UnfoldedState = 0.95f;
    private const int CantCompactMessageID = 678;

    /// <summary>What the machine makes of the road.</summary>
    public KrRoadVertexState currentMode = KrRoadVertexState.Paved;

    /// <summary>Carries what was milled off.</summary>
    public KrConveyorBelt? conveyorBelt;

    /// <summary>The rubber below that. It runs during all of the work, also while nothing lies on it.</summary>
    public KrConveyorBeltFake? conveyorBeltFake;

    /// <summary>The object whose holder has the asphalt. Machines without one need none.</summary>
    public Transform? fillStateObject;

    /// <summary>Share of the hopper with which the work ends.</summary>
    public float fillStateThreshold = 0.1f;

    /// <summary>An empty hopper counts as full again.</summary>
    [Unused] public bool autoRefill;

    public bool allowReverseWorking;

    /// <summary>km/h at work.</summary>
    public float maxSpeedWhilePaving = 6;

    /// <summary>Parts that go down for the work and up after it.</summary>
    public KrMovementComponent[] autoToggleComponents = [];

    /// <summary>Parts that must be unfolded before the work can begin, and what is seen of each only then.</summary>
    public KrMovementComponent[] prerequisiteComponents = [];
    public SceneObject[] prerequisiteVisuals = [];

    public readonly KrComponentSoundDataHodler soundData = new();

    private IKrFillState? fillstateProvider;
    private bool hasFillState;
    private float soundTargetState;

    public KrMachineCategory MachineCategory => currentMode switch
    {
        KrRoadVertexState.Compacted => KrMachineCategory.CompactingAsphalt,
        KrRoadVertexState.Sand => KrMachineCategory.Milling,
        _ => KrMachineCategory.Paving,
    };

    public bool PavingActive { get; private set; }

    /// <summary>Only backing up has ended the work: with the next road ahead it begins again.</summary>
    public bool GoesOnAhead { get; private set; }

    public bool HasPrerequisiteComponents => prerequisiteComponents.Length > 0;

    public bool PrerequisitesComplied =>
        Array.TrueForAll(prerequisiteComponents, static part => part.state >= UnfoldedState && !part.IsAutoMoving);

    private bool IsOutOfAsphalt => hasFillState && fillstateProvider!.FillState < fillStateThreshold;

    public override void InitComponent()
    {
        if (conveyorBelt) conveyorBelt.SetFillStateProvider(this);
        fillstateProvider = fillStateObject is { } holder ? holder.Object.Get<IKrFillState>() : null;
        hasFillState = fillstateProvider.IsAlive();
        targetPolygon = new Vector2[paveMarker.Length];
        raycastHits = new bool[paveMarker.Length];
        halfTrack = pavingWidth * paveMarker.Max(static mark => mark.X);
        InitVisualGroup();
        ShowDust(false);
    }

    public override void UpdateComponent()
    {
        UpdatePaving();
        if (PavingActive && machine.SpeedLimit < maxSpeedWhilePaving) machine.SpeedLimit = maxSpeedWhilePaving;
    }

    public override void FixedUpdateComponent()
    {
        soundData.soundState = float.Lerp(soundData.soundState, soundTargetState, Clock.Step * 0.5f);
        soundData.ProcessAudio();
    }

    /// <summary>Begins or ends the work.</summary>
    /// <param name="skipAutoInput">Leaves the parts that belong to the work where they are.</param>
    /// <param name="reason">Told in place of the usual words.</param>
    public void TogglePaving(bool skipAutoInput, KrText? reason = null)
    {
        PavingActive = !PavingActive;
        GoesOnAhead = false;
        machine.SpeedLimit = PavingActive ? maxSpeedWhilePaving : 0;
        if (!PavingActive) StopBeltAndDust();
        if (!skipAutoInput) ToggleMovementComponents(PavingActive);
        Tell(reason is { } why ? why : PavingActive ? KrText.roadworksActivated
            : IsOutOfAsphalt ? KrText.roadworksDeactivatedFewAsphalt : KrText.rowadworksDeactivated);
    }

    private static void Tell(KrText text) => KrUIWindowController.ShowMessageWindow(text, 2);

    public void ToggleMovementComponents(bool pavingActive)
    {
        var way = pavingActive ? KrMovementComponent.AutoInputMovement.Extend : KrMovementComponent.AutoInputMovement.Retract;
        foreach (KrMovementComponent part in autoToggleComponents) part.ToggleAutoInput(way);
    }

    /// <summary>Unfolds what the work needs, or folds it up and ends the work.</summary>
    public void TogglePrerequisiteComponents()
    {
        if (PrerequisitesComplied)
        {
            SetVisualGroupActive(-1);
            foreach (KrMovementComponent part in prerequisiteComponents) part.ToggleAutoInput();
        }
        else
            for (int i = 0; i < prerequisiteComponents.Length; i++)
            {
                int unfolded = i;
                prerequisiteComponents[i].ToggleAutoInput(() => SetVisualGroupActive(unfolded));
            }
        GoesOnAhead = false;
        if (PavingActive) TogglePaving(false);
    }

    /// <summary>Shows what belongs to an unfolded part; a negative index hides all.</summary>
    public void SetVisualGroupActive(int index)
    {
        if (index < 0) ShowVisuals(false);
        else if (index < prerequisiteVisuals.Length) prerequisiteVisuals[index].SetActive(true);
    }

    public void InitVisualGroup() => ShowVisuals(PrerequisitesComplied);

    private void ShowVisuals(bool value)
    {
        foreach (SceneObject part in prerequisiteVisuals) part.SetActive(value);
    }

    /// <summary>Fills the hopper.</summary>
    [Unused]
    public void Refill()
    {
        if (hasFillState) fillstateProvider!.FillState = 1;
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (lastState == KrMachineState.Off && currentMode == KrRoadVertexState.Compacted && IsEarthToBeRolled)
            KrUIWindowController.ShowMessageWindow(KrText.cantCompactMachine, 3, CantCompactMessageID);
        if (newState != KrMachineState.Off) return;
        GoesOnAhead = false;
        StopBeltAndDust();
    }

    /// <summary>The mission wants its ground rolled, which takes another kind of roller.</summary>
    private static bool IsEarthToBeRolled => KrMissionManager.IsMissionActive
        && KrMissionManager.CurrentMission!.ActiveSubmission is { } part
        && part.ActiveConditions.Exists(static condition => condition is KrConditionCompacting);

    public override void ResetComponent(ResetObjectType setType)
    {
        if (PavingActive) TogglePaving(true);
        GoesOnAhead = false;
        InitVisualGroup();
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (PrerequisitesComplied) ShowVisuals(true);
    }
}
