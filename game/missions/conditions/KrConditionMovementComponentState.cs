/*
 * Checks whether a movable part of a machine has a state between minState and maxState.
 * InitCondition settles which machine and part are meant, and FindPart looks them up and keeps
 * them in machine and movementComponent, on which the other methods rely. CheckCondition tries
 * FindPart again while nothing is kept, compares the state and switches the arrows; Release
 * switches them off. DoDescriptionAction highlights the part in its present and its wanted
 * position. The nested record carries what the description needs without the condition itself.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.VisualFx;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The player has to move a part of a machine, such as a boom, into a range of its way. Arrows show the direction.</summary>
public sealed class KrConditionMovementComponentState : KrMissionCondition
{
    public KrMissionMachinePart part = new();

    /// <summary>Of several machines, the one that met the last condition is meant, and not the one that the player has chosen.</summary>
    [Unused] public bool useLastTriggeredMachine;

    /// <summary>The part is an outrigger, to be extended or brought in.</summary>
    [Unused] public bool isStabilizer;
    /// <summary>
    /// Chooses the wording only. Whether the outrigger is where it should be is decided by minState
    /// and maxState, so the range has to agree with this.
    /// </summary>
    public bool extendStabilizer = true;

    /// <summary>The range, 0 and 1 being the ends of the way.</summary>
    public float minState;
    public float maxState = 1;

    /// <summary>For the authors of missions only.</summary>
    [Unused] public float skipValue;

    private KrMovementComponent? movementComponent;
    private KrMachine? machine;

    public override Type MetaDataType => typeof(KrConditionMovementComponentStateMetaData);

    public override bool RequiresMachinesForSkipping => true;

    protected override KrText HeaderText => HeaderOf(isStabilizer);

    protected override KrText DescriptionText => DescriptionOf(isStabilizer, extendStabilizer);

    public override List<KrMachine.MachineID> GetRequieredMachineIDs() => part.RequiredMachines;

    private static KrText HeaderOf(bool isStabilizer) =>
        isStabilizer ? KrText.ConditionMovementComponentState_h1 : KrText.ConditionMovementComponentState_h2;

    private static KrText DescriptionOf(bool isStabilizer, bool extendStabilizer) =>
        !isStabilizer ? KrText.moveMarkedComponents : extendStabilizer ? KrText.extendOutriggersOf : KrText.bringInOutriggersOf;

    /// <summary>
    /// The part's own machine comes first, then the mission's choice, then the one in the mission's
    /// metadata. Each step is taken only while the ID is still undefined.
    /// </summary>
    public override string GetSpecificDescription()
    {
        KrMachine.MachineID id = part.machineID;
        if (id == KrMachine.MachineID.Undefined) id = ChosenMachine;
        if (id == KrMachine.MachineID.Undefined) id = Mission.metaData.selectedMachine;
        return DescriptionText.Translate(KrMissionMachineText.NameOf(id));
    }

    public override void ShowDescription() => ShowDescriptionWindow(DoDescriptionAction);

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        var record = (KrConditionMovementComponentStateMetaData)metaData;
        // Copied so that the record can describe the task by itself. A field added to the record
        // needs a line here and one in Fields.
        record.machineID = part.machineID;
        record.isStabilizer = isStabilizer;
        record.extendStabilizer = extendStabilizer;
    }

    private KrMachine.MachineID ChosenMachine => useLastTriggeredMachine ? Mission.lastTriggeredMachine : Mission.selectedMachine;

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        // The first fault that applies is reported, and the order matters: only after FindPart has
        // run does machine tell a missing machine from a component of another kind. A fault just
        // gives false here, and CheckCondition goes on looking.
        string? fault = !part.Choose(ChosenMachine) ? $"Could not find machine {ChosenMachine} ."
            : part.machineID == KrMachine.MachineID.Undefined ? "Undefined Machine IDs can't be handled!"
            : part.componentID < 0 ? "No component id defined!"
            : FindPart() ? null
            : !machine ? $"Could not find machine {part.machineID}."
            : $"Component with id {part.componentID} is not a MovementComponent!";
        if (fault is not null) Log.Error(DebugHeader + fault);
        return fault is null && IsInRange;
    }

    /// <summary>
    /// Both ends count: with 0.4 and 0.6, a state of 0.4 is in range. FindPart must have succeeded
    /// before this is read.
    /// </summary>
    private bool IsInRange => movementComponent!.state >= minState && movementComponent.state <= maxState;

    /// <summary>A machine may come into the world later.</summary>
    private bool FindPart()
    {
        if (movementComponent) return true;
        // A negative ID has to be stopped before the cast to uint, which could turn -1 into
        // 4294967295.
        if (part.machineID == KrMachine.MachineID.Undefined || part.componentID < 0) return false;
        machine = KrMachineManager.Instance.GetMachine(part.machineID);
        movementComponent = machine ? machine.GetMachineComponent((uint)part.componentID) as KrMovementComponent : null;
        return movementComponent;
    }

    public override float CheckCondition()
    {
        if (!FindPart()) return 0;
        if (machine!.IsActive && !isStabilizer)
        {
            // Both arrows are set each time, so that one that no longer applies goes out. With a
            // range of 0.4 to 0.6, a state of 0.3 lights the positive one, and 0.5 lights neither.
            ShowDirection(positive: true, movementComponent!.state < minState);
            ShowDirection(positive: false, movementComponent.state > maxState);
        }
        return IsInRange ? 1 : 0;
    }

    private void ShowDirection(bool positive, bool show)
    {
        bool isShown = positive ? movementComponent!.positiveDirectionIndicatorActive : movementComponent!.negativeDirectionIndicatorActive;
        if (isShown != show) movementComponent.DirectionIndicator(positive, show);
    }

    /// <summary>
    /// The next FindPart looks everything up anew. The arrows aren't touched here, and Release can
    /// switch them off only while movementComponent is set.
    /// </summary>
    public override void OnResetCondition()
    {
        movementComponent = null;
        machine = null;
    }

    protected override void Release()
    {
        if (!movementComponent) return;
        ShowDirection(positive: true, show: false);
        ShowDirection(positive: false, show: false);
    }

    /// <summary>Shows the part as it is, and as it should be.</summary>
    public override void DoDescriptionAction()
    {
        if (!FindPart() || !machine!.IsActive || !KrVisualFxSystem.Instance) return;
        KrVisualFxSystem effects = KrVisualFxSystem.Instance;
        bool isAnyShown = false;
        if (movementComponent!.HighlightMesh is { } mesh && mesh && mesh.Mesh)
        {
            effects.RegisterComponentHighlightMesh(mesh, KrHighlightControl.HighlightColor.Red);
            // The middle of the range stands for the goal: 0.4 and 0.6 give 0.5.
            movementComponent.StateToPosition((minState + maxState) / 2, out Vector3 position, out Quaternion rotation);
            // The rotation is applied first and the translation second; the other way round, the
            // position itself would be turned about the origin.
            Matrix4x4 at = Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);
            effects.RegisterComponentHighlightMesh(mesh.Mesh, at, KrHighlightControl.HighlightColor.Green);
            isAnyShown = true;
        }
        // Connected outriggers are shown only as they are, without a green counterpart. For other
        // parts the loop runs over an empty list.
        foreach (KrMovementComponent leg in isStabilizer ? movementComponent.connectedStabilizers : [])
        {
            if (!leg || leg.HighlightMesh is not { } shape || !shape) continue;
            effects.RegisterComponentHighlightMesh(shape, KrHighlightControl.HighlightColor.Red);
            isAnyShown = true;
        }
        if (isAnyShown) effects.ActivateComponentHighlighting();
    }

    public sealed class KrConditionMovementComponentStateMetaData : KrMissionConditionMetaData
    {
        public KrMachine.MachineID machineID;
        public bool isStabilizer;
        public bool extendStabilizer;

        public override string GetSpecificDescription()
        {
            // Without mission metadata an undefined ID goes on to NameOf as it is.
            KrMachine.MachineID meant = machineID == KrMachine.MachineID.Undefined && missionMetaData is { } mission
                ? mission.selectedMachine : machineID;
            return DescriptionOf(isStabilizer, extendStabilizer).Translate(KrMissionMachineText.NameOf(meant));
        }

        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref machineID);
            fields.Of(ref isStabilizer);
            fields.Of(ref extendStabilizer);
            base.Fields(fields);
        }
    }
}
