using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.Mission;

/// <summary>
/// The player has to drill a deep hole and line it with pipes, in four steps: set the first pipe, drill it into the ground, set the second
/// one on it, and drill on to the bottom.
/// </summary>
public sealed partial class KrConditionDrilling : KrConditionDeliverObjectsBase, IKrPiledGround
{
    public const float drillingDepthPipe1 = 3, drillingDepthPipe2 = 6; // metres to which each pipe takes the hole
    public const float PIPE_DEPTH = 3; // metres by which a pipe is pressed down

    private const float Dug = 0.98f, Pressed = 0.97f; // shares at which the first step is done: of the hole, and of the pipe's way
    private const float AtBottom = 0.965f; // share of both at which the last step is done

    /// <summary>What the last step shows at most until it is done, and from where on that holds.</summary>
    private const float Almost = 0.96f, TooMuch = 0.97f;

    /// <summary>Before the player is told what comes next, also when a message stands there first.</summary>
    private const float SecondsBeforeTelling = 2, SecondsOfMessage = 7;

    /// <summary>From the hole to the pose in which a pipe is received, and from there to that of the long pipe below it.</summary>
    private static readonly Vector3 pipePositionOffset = new(0, 1.622f, 0.5601625f), combinedPipeOffeset = new(0, 1.5732f, 0);

    /// <summary>Pipes lie in their own space, and stand in the hole.</summary>
    private static readonly Quaternion pipeRotationOffset = Turn.Euler(-90, 0, 0);

    /// <summary>The spot of the hole at the level of the ground, in this object's space.</summary>
    public Vector3 pipePosition;
    [Unused] public List<KrTerrainConditionFraction> terrainFractions = [];

    /// <summary>Told of each step that is done, and when the player skips the task.</summary>
    public Action? firstPipeSetCallback, firstHoleDrilledCallback, secondPipeSetCallback, secondHoleHoleDrilledCallback,
        conditionSkippedCallback;

    private float startHeight, startPipeHeight;
    private bool firstPipeSet, firstHoleDrilled, pipesReplaced, finishedSecondDrillingMessageShown;
    private KrCargoObject? firstPipe, combinedPipe;
    private float diggingProgress, pipePositionProgress;

    public override bool PlayFulfillSound => true;

    public override Type MetaDataType => typeof(KrConditionDrillingMetaData);

    public override List<KrMachine.MachineData.FunctionCategory> GetRequieredFunctions() => [];

    /// <summary>1 to 4.</summary>
    public int Step => !firstPipeSet ? 1 : !firstHoleDrilled ? 2 : !pipesReplaced ? 3 : 4;

    public Vector3 Spot => Transform.ToWorldPoint(pipePosition);

    private KrPoint PlaceForPipe =>
        new(Transform.ToWorldPoint(pipePosition + pipePositionOffset), Transform.Rotation * pipeRotationOffset);

    /// <summary>Lessons have their own words.</summary>
    private bool HasWords => Mission.metaData.missionType != KrMissionType.Tutorial;

    private static KrCargoManager Cargo => KrCargoManager.Instance;

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        if (restoreData is KrMissionConditionRestoreDataDrilling record) Take(record);
        if (!firstPipeSet)
        {
            AddTrigger(KrCargoManager.CARGOID_DRILLHEAD, PlaceForPipe.position);
            startHeight = KrTerrainManager.GetTerrainHeightAtPosition(Spot);
            if (HasWords) TellSoon(1, ShowDescription);
        }
        else if (pipesReplaced)
        {
            combinedPipe = FindCombinedPipe();
            if (HasWords) TellSoon(4, KrText.DrillingConditionProceedDrilling);
        }
        else
        {
            firstPipe = FindPipe(0);
            if (firstHoleDrilled) AddTrigger(KrCargoManager.CARGOID_DRILLPIPE, PlaceForPipe.position);
            else if (HasWords) TellSoon(2, KrText.DrillingConditionStartDrilling);
        }
        AddMarkers();
        return false;
    }

    /// <summary>Opens a slot for one pipe.</summary>
    public void AddTrigger(string cargoObjectID, Vector3 position)
    {
        var place = new SceneObject("Trigger 0", Object);
        place.Transform.SetPose(position, PlaceForPipe.rotation);
        var trigger = place.Add<KrConditionDeliverObjectsTrigger>();
        triggers.Add(trigger);
        trigger.Init(this, cargoObjectID, 0, Guid.NewGuid().ToString());
    }

    private KrCargoObject? FindPipe(int index) =>
        index < connectedCargoObjects.Count ? Cargo.GetCargoByUID(connectedCargoObjects[index])?.obj : null;

    private KrCargoObject? FindCombinedPipe() =>
        FindPipe(0) is { } pipe && pipe && pipe.cargoID == KrCargoManager.CARGOID_COMBINED_DRILLPIPE ? pipe : null;

    public override float CheckCondition()
    {
        if (pipesReplaced && !combinedPipe)
        {
            combinedPipe = FindCombinedPipe();
            return 0;
        }
        diggingProgress = pipePositionProgress = 0;
        float set = 1 - triggers.Count;
        if (set > 0)
        {
            if (!firstPipeSet) BeginFirstHole();
            if (firstHoleDrilled && !pipesReplaced) ReplacePipes();
            if (firstHoleDrilled) DrillOn();
            else if (DrillFirstHole()) set = 0;
        }
        return MathF.Max(Progress, ShareOfWork(set));
    }

    private float ShareOfWork(float set)
    {
        float share = (diggingProgress + set + pipePositionProgress) / 3 * 0.5f;
        if (!firstHoleDrilled) return MathF.Min(share, 0.5f);
        share += 0.5f;
        bool isDone = diggingProgress >= AtBottom && pipePositionProgress >= AtBottom;
        return isDone ? share >= TooMuch ? 1 : share : share >= 1 ? Almost : share;
    }

    private void BeginFirstHole()
    {
        firstPipeSetCallback?.Invoke();
        if (HasWords) TellSoon(2, KrText.DrillingConditionStartDrilling);
        firstPipe = FindPipe(0);
        if (firstPipe) startPipeHeight = firstPipe.Transform.Position.Y;
        firstPipeSet = true;
    }

    /// <summary>True in the frame in which the hole is deep enough for the second pipe.</summary>
    private bool DrillFirstHole()
    {
        if (!firstPipe) firstPipe = FindPipe(0);
        Measure(firstPipe, 0, drillingDepthPipe1);
        if (diggingProgress < Dug || pipePositionProgress < Pressed) return false;
        lastDiggingProgress = lastPipePositionProgress = 0;
        if (firstPipe && firstPipe.owningLoadingComponent.IsAlive())
        {
            firstPipe.ForceDisconnect();
            return false;
        }
        firstHoleDrilledCallback?.Invoke();
        AddTrigger(KrCargoManager.CARGOID_DRILLPIPE, PlaceForPipe.position);
        firstHoleDrilled = true;
        diggingProgress = pipePositionProgress = 0;
        if (!HasWords) return true;
        KrUIWindowController.CloseOverlayWindow();
        KrUIWindowController.ShowMessageWindow(KrText.DrillingConditionFirstDrillingFinished, 4);
        TellSoon(3, ShowDescription, SecondsOfMessage);
        return true;
    }

    private void DrillOn()
    {
        Measure(combinedPipe, drillingDepthPipe1, drillingDepthPipe2);
        if (diggingProgress < AtBottom || pipePositionProgress < AtBottom) return;
        diggingProgress = pipePositionProgress = 1;
        if (finishedSecondDrillingMessageShown) return;
        finishedSecondDrillingMessageShown = true;
        if (HasWords) KrUIWindowController.CloseOverlayWindow();
        secondHoleHoleDrilledCallback?.Invoke();
    }

    private void Measure(KrCargoObject? pipe, float from, float to)
    {
        if (pipe) pipePositionProgress = KrMath.InverseLerp(0, PIPE_DEPTH, startPipeHeight - pipe.Transform.Position.Y);
        diggingProgress = KrMath.InverseLerp(from, to, startHeight - KrTerrainManager.GetTerrainHeightAtPosition(Spot));
        ShowProgress();
    }

    public void DelayedAction(float seconds, Action action) => StartRoutine(DelayedAction_Internal(seconds, action));

    private static System.Collections.IEnumerator DelayedAction_Internal(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    private void TellSoon(int step, KrText words) => TellSoon(step, () => KrUIWindowController.ShowOverlayWindow(words));

    /// <summary>
    /// Whoever was quick needs no words any more. Whoever is led step by step has better ones, and his hands are at the levers: a window
    /// would take them off.
    /// </summary>
    private void TellSoon(int step, Action tell, float seconds = SecondsBeforeTelling) => DelayedAction(seconds, () =>
    {
        if (State == KrMissionConditionState.Active && Step == step && !KrActionCoach.LooksOnAt(this)) tell();
    });
}
