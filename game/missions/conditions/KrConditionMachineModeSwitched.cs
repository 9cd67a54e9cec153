/*
 * Waits until a machine that is meant changes to nextState, and then reports a progress of 1.
 * InitCondition either finds the goal already met or subscribes to the switch event and, if
 * wanted, registers as a validator of the context menu. From then on the event handler sets
 * triggered, and CheckCondition only reads it. Meanwhile CheckContextMenuItemState points the
 * player to the right menu entry. OnConditionFulfill calls Release, which undoes both
 * registrations; without it the static event would keep hold of this condition.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.FileSystem.KrBuiltinTypeSerializer;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using MenuState = Kr.UI.KrUIContextMenu.ContextMenuState;

namespace Kr.Mission;

/// <summary>The player has to change a machine from driving to working, or back.</summary>
public sealed class KrConditionMachineModeSwitched : KrMissionCondition, IKrContextMenuItemValidator
{
    /// <summary>Undefined for any machine.</summary>
    public KrMachine.MachineID machineID;
    /// <summary>
    /// InitCondition then overwrites machineID with the mission's selected machine, so the handlers
    /// need to look at machineID alone.
    /// </summary>
    public bool useSelectedMachine;

    /// <summary>Undefined for any state.</summary>
    public KrMachineState nextState;
    /// <summary>
    /// Undefined accepts a switch from any state. Any other value also means that a real switch has
    /// to happen: a machine that already stands in nextState isn't enough.
    /// </summary>
    [Unused] public KrMachineState previousState;

    /// <summary>The entry of the machine's menu that changes the state is shown, and the others can't be used.</summary>
    public bool highlightContextMenu = true;
    /// <summary>
    /// Matters only while highlightContextMenu is set, since otherwise no validator is registered.
    /// </summary>
    public bool disableOtherItems = true;
    [Unused] public bool disableHUD;

    /// <summary>
    /// The first flag holds the result until a reset. The other two record what InitCondition has
    /// registered, so that Release undoes exactly that.
    /// </summary>
    private bool triggered, isSubscribed, isValidator;

    public override string InfoText => nextState.ToString();

    public override Type MetaDataType => typeof(KrConditionMachineModeSwitchedMetaData);

    public override bool ShowExecuteOnSkipDropdown => true;

    public override bool RequiresMachinesForSkipping => true;

    protected override KrText HeaderText => KrText.ConditionMachineModeSwitched_h;

    protected override KrText DescriptionText => KrText.ConditionMachineModeSwitched_description;

    public override void ShowDescription() => ShowDescriptionWindow();

    public override string GetSpecificDescription() =>
        CreateDescription(useSelectedMachine ? Mission.selectedMachine : machineID, nextState);

    private static string CreateDescription(KrMachine.MachineID machine, KrMachineState state) =>
        KrText.ConditionMachineModeSwitched_description.Translate(KrTextManager.GetTranslation(state),
            KrMissionMachineText.NameOf(machine));

    /// <summary>
    /// The selected machine is left out here, because which one it is depends on the mission and
    /// not on the machineID set in this condition.
    /// </summary>
    public override List<KrMachine.MachineID> GetRequieredMachineIDs() =>
        machineID != KrMachine.MachineID.Undefined && !useSelectedMachine ? [machineID] : [];

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        var record = (KrConditionMachineModeSwitchedMetaData)metaData;
        record.machineID = machineID;
        record.nextState = nextState;
        record.previousState = previousState;
    }

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        if (useSelectedMachine) machineID = Mission.selectedMachine;
        // A current machine that is already in the wanted state fulfils the condition at once.
        // This returns before anything is registered, so Release then has nothing to undo.
        if (previousState == KrMachineState.Undefined && KrMachineManager.CurrentMachine is { } current && IsMeant(current)
            && (nextState == KrMachineState.Undefined || current.currentMachineState == nextState)) return true;
        if (highlightContextMenu) KrUIManager.RegisterContextMenuValidator(this, disableHUD);
        isValidator = highlightContextMenu;
        KrEvents.MachineModeSwitched += OnMachineModeSwitched;
        isSubscribed = true;
        return false;
    }

    private bool IsMeant(KrMachine machine) => machineID == KrMachine.MachineID.Undefined || machine.data.machineID == machineID;

    private void OnMachineModeSwitched(KrMachineModeSwitchedArgs args)
    {
        // The && binds first: a switch is ignored if the machine isn't meant, or if a previous
        // state is asked for and the machine comes from another one.
        if (!IsMeant(args.machine) || previousState != KrMachineState.Undefined && previousState != args.previousState) return;
        // The |= keeps a success: switching back before the next check doesn't take it away.
        triggered |= nextState == KrMachineState.Undefined || nextState == args.newState;
    }

    public override float CheckCondition() => triggered ? 1 : 0;

    public MenuState CheckContextMenuItemState(KrUIContextMenu.KrUIContextMenuItem item)
    {
        // Only Function1 and Drive have a matching menu entry below. For other goals, and in menus
        // that don't belong to a machine, the entries stay usable.
        if (item.contextMenuType != KrUIContextMenu.ContextMenuType.Machine
            || nextState is not (KrMachineState.Function1 or KrMachineState.Drive))
            return MenuState.Enabled;
        if (item.ContextMenu is not KrMachineContextMenu menu || !IsMeant(menu.machine)) return MenuState.Enabled;
        Function wanted = nextState == KrMachineState.Function1
            ? Function.Machine_SwitchToFunctionMode : Function.Machine_SwitchToDrivingMode;
        // With Drive as the goal, the entry for driving mode is highlighted and the rest of that
        // machine's menu is disabled, or left enabled if disableOtherItems is off.
        return item.Function == wanted ? MenuState.Highlighted : disableOtherItems ? MenuState.Disabled : MenuState.Enabled;
    }

    public void ExecuteContextMenuItem(KrUIContextMenu.KrUIContextMenuItem item) { }

    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        // Comes before the machine is switched below, so that this condition no longer hears a
        // change that it causes itself.
        Release();
        // Only a skipped condition goes on from here, and only if ExecuteOnSkip is set: the
        // machine is then switched on the player's behalf.
        if (operation is not (KrMissionOperation.AbortCondition or KrMissionOperation.AbortSubmission) || !ExecuteOnSkip) return;
        KrMachine.MachineID id = useSelectedMachine ? Mission.selectedMachine : machineID;
        // Undefined stands for any machine, so there is no particular one to switch and the state
        // is left alone.
        KrMachine? machine = id == KrMachine.MachineID.Undefined ? null : KrMachineManager.Instance.GetMachine(id);
        if (machine && machine.currentMachineState != nextState) machine.CycleThroughMachineStates();
    }

    public override void OnResetCondition() => triggered = false;

    /// <summary>
    /// The flags are cleared as each registration is undone, so a second call does nothing. The
    /// validator is removed with the current value of disableHUD, which therefore has to stay as it
    /// was at registration.
    /// </summary>
    protected override void Release()
    {
        if (isSubscribed) KrEvents.MachineModeSwitched -= OnMachineModeSwitched;
        isSubscribed = false;
        if (isValidator) KrUIManager.UnregisterContextMenuValidator(this, disableHUD);
        isValidator = false;
    }

    public sealed class KrConditionMachineModeSwitchedMetaData : KrMissionConditionMetaData
    {
        public KrMachine.MachineID machineID;
        public KrMachineState nextState;
        public KrMachineState previousState;

        public override string GetSpecificDescription() => CreateDescription(machineID, nextState);

        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref machineID);
            fields.Of(ref nextState);
            fields.Of(ref previousState);
            base.Fields(fields);
        }
    }
}
