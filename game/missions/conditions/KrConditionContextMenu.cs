/*
 * Waits until the player has used a certain menu entry, and marks that entry in the menus
 * meanwhile. InitCondition registers the object as a menu validator unless the goal is already
 * met; the menu system then asks CheckContextMenuItemState how to show an item and reports its use
 * through ExecuteContextMenuItem. CheckCondition is met by that report, by the state of the world,
 * or by a machine that has reached storage. Release undoes the registration and the event
 * subscription. The remaining methods choose the message, point out the target and fill the saved
 * record.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;
using MenuState = Kr.UI.KrUIContextMenu.ContextMenuState;
using MenuType = Kr.UI.KrUIContextMenu.ContextMenuType;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The player has to use an entry of a menu in the world. The entry is shown.</summary>
public sealed class KrConditionContextMenu : KrMissionCondition, IKrContextMenuItemValidator
{
    public MenuType contextMenuType;
    public Function function;

    /// <summary>Whose menu: a machine's, a piece of cargo's, or a location's.</summary>
    public KrMissionMachineSelection selectionType;
    public KrMachine.MachineID machineID;
    public KrMachineCategory category = KrMachineCategory.None;
    public KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1;
    public string cargoID = "";
    public KrLocationType locationType;

    /// <summary>None for any.</summary>
    public KrEVOStage evoStage;

    /// <summary>The menu's other entries can't be used.</summary>
    [Unused] public bool disableOtherItems;
    [Unused] public bool disableHUD;

    /// <summary>The text stands in this object.</summary>
    public bool preTranslated = true;
    public string message = "";
    public bool useCustomID;
    public KrText customID;

    /// <summary>
    /// triggered latches a use of the entry until OnResetCondition. The other two note what
    /// InitCondition set up, so that Release undoes just that.
    /// </summary>
    private bool triggered, isValidator, isSubscribed;

    /// <summary>The player was asked whether to store it, and may have said no.</summary>
    private KrMachine.MachineID askedToStore;

    /// <summary>Things farther away are not shown.</summary>
    private const float Sight = 100;

    public override string InfoText => function == Function.None ? "NOT SETUPED" : function.ToString().Replace('_', '\n');

    public override bool RequiresMachinesForSkipping => true;

    protected override KrText HeaderText => KrText.ConditionContextMenu_h;

    /// <summary>
    /// Opening a location's menu is noticed through UI events, so this case needs a subscription
    /// besides the validator.
    /// </summary>
    private bool WaitsForLocationMenu => contextMenuType == MenuType.Location && function == Function.Location_OpenLocation;

    public override List<KrMachine.MachineID> GetRequieredMachineIDs() =>
        selectionType == KrMissionMachineSelection.MachineID && machineID != KrMachine.MachineID.Undefined ? [machineID] : [];

    /// <summary>
    /// When the goal is already met, nothing is registered and both flags stay false, so a later
    /// Release has nothing to undo.
    /// </summary>
    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        if (HoldsAlready()) return true;
        KrUIManager.RegisterContextMenuValidator(this, disableHUD);
        isValidator = true;
        if (WaitsForLocationMenu) KrEvents.UIEvent += OnUIEvent;
        isSubscribed = WaitsForLocationMenu;
        return false;
    }

    /// <summary>
    /// Looks at the world instead of the menu. It answers for leases, open location menus, lights
    /// and ripping; other functions give false and rely on a reported use.
    /// </summary>
    private bool HoldsAlready()
    {
        // A lease holds if the player's unlocked stage is the wanted one or a later one. With the
        // stage None this test is skipped, and the use of the entry counts instead.
        if (contextMenuType == MenuType.Location)
            return function == Function.Location_SignLease && evoStage != KrEVOStage.None
                && Persistence.KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage >= evoStage
                || WaitsForLocationMenu && IsLocationMenuOpen;
        // Only the machine the player is in is examined, and only if it matches the selection.
        if (contextMenuType != MenuType.Machine || KrMachineManager.CurrentMachine is not { } current || !IsMeant(current))
            return false;
        // The part itself has to exist: a machine without lights does not count as having them
        // off, nor one without a ripper as not ripping.
        return function switch
        {
            Function.Machine_EnableLights => current.LightsWrapper is { } lights && lights.HeadlightsEnabled,
            Function.Machine_DisabledLights => current.LightsWrapper is { } lights && !lights.HeadlightsEnabled,
            Function.Machine_DisableRipping => current.GetInChildren<KrRipComponent>() is var ripper && ripper && !ripper.IsRipping,
            _ => false,
        };
    }

    private bool IsLocationMenuOpen =>
        KrUIManager.ActiveMenu is KrUILocationMenu { IsOpen: true, currentLocation: { } location }
        && location.Equals(locationType, evoStage);

    /// <summary>
    /// The result is kept with |=, so closing the menu again does not undo it.
    /// </summary>
    private void OnUIEvent(KrUIEventArgs args) => triggered |= IsLocationMenuOpen;

    /// <summary>Some things can also be done by a key of their own, such as the lights.</summary>
    public override float CheckCondition() => triggered || HoldsAlready() || IsStored ? 1 : 0;

    /// <summary>
    /// Storing counts once the machine asked about appears among the stored ones. If the player
    /// says no, it does not appear there and the condition stays open.
    /// </summary>
    private bool IsStored => askedToStore != KrMachine.MachineID.Undefined
        && KrMachineManager.Instance.StoredMachineData.Exists(machine => machine.machineID == askedToStore);

    /// <summary>What asks the player first counts when it has happened.</summary>
    public void ExecuteContextMenuItem(Item item)
    {
        // Items that would not be highlighted are not the wanted ones, so their use is ignored.
        if (CheckContextMenuItemState(item) != MenuState.Highlighted) return;
        // A store request notes the machine only, and IsStored decides later. A lease for a
        // certain stage is not latched either, because HoldsAlready waits for the stage to be
        // unlocked; everything else counts at once.
        if (function == Function.Machine_StoreMachine && item.ContextMenu is KrMachineContextMenu menu)
            askedToStore = menu.machine.data.machineID;
        else triggered |= function != Function.Location_SignLease || evoStage == KrEVOStage.None;
    }

    public MenuState CheckContextMenuItemState(Item item)
    {
        // This has to come first: the other way may lie in a menu of another type or owner, which
        // the next test would answer with Enabled.
        if (IsOtherWay(item)) return MenuState.Highlighted;
        if (item.contextMenuType != contextMenuType || !IsMeant(item.ContextMenu)) return MenuState.Enabled;
        // Other entries are disabled only in the menu that is meant. Menus of other things keep
        // theirs usable.
        return item.Function == function ? MenuState.Highlighted : disableOtherItems ? MenuState.Disabled : MenuState.Enabled;
    }

    /// <summary>
    /// Some things can be done from the menu of either side: of the cargo or of the truck, of the truck or of its trailer.
    /// </summary>
    private bool IsOtherWay(Item item)
    {
        // The pair is the wanted function and the one offered. If Machine_FixateCargo is wanted
        // and a piece of cargo offers Cargo_FixateCargo, the first case applies and the entry is
        // highlighted if that cargo lies on the bed of a matching machine.
        switch (function, item.Function)
        {
            case (Function.Machine_FixateCargo, Function.Cargo_FixateCargo) or (Function.Machine_ReleaseCargo, Function.Cargo_ReleaseCargo):
                return item.ContextMenu is KrCargoObject { owningLoadingComponent: KrCargoAreaMobile bed } && bed && IsMeant(bed.machine);
            case (Function.Cargo_FixateCargo, Function.Machine_FixateCargo) or (Function.Cargo_ReleaseCargo, Function.Machine_ReleaseCargo):
                // Here the truck is accepted for its load: one piece with the wanted id on any of
                // its mobile beds is enough.
                return item.ContextMenu is KrMachineContextMenu truck
                    && truck.machine.machineComponents.OfType<KrCargoAreaMobile>()
                        .Any(bed => bed.cargoObjects.Exists(cargo => cargo && cargo.cargoID == cargoID));
            // Both sides offer the same function, so what is checked is whether the machine at the
            // other end is the one meant.
            case (Function.Machine_ConnectCoupling, Function.Machine_ConnectCoupling):
                return IsCoupledTo(CouplingOf(item), isJoined: false);
            case (Function.Machine_DisconnectCoupling, Function.Machine_DisconnectCoupling):
                return IsCoupledTo(CouplingOf(item), isJoined: true);
            default:
                return false;
        }
    }

    private static KrMachineCoupling? CouplingOf(Item item) =>
        item.ContextMenu is KrMachineContextMenu menu ? menu.machine.ConnectedPassiveCoupling : null;

    /// <summary>
    /// Before joining, the partner is the coupling in TriggeredCoupling; once joined, it is the one
    /// in ConnectedCoupling. Without a partner the answer is false.
    /// </summary>
    private bool IsCoupledTo(KrMachineCoupling? coupling, bool isJoined)
    {
        if (!coupling) return false;
        KrMachineCoupling? other = isJoined ? coupling.ConnectedCoupling : coupling.TriggeredCoupling;
        return other && IsMeant(other.machine);
    }

    private bool IsMeant(KrMachine machine) => CheckMachine(machine, selectionType, machineID, category, rank);

    /// <summary>
    /// Crane areas and collectables are not told apart, so any owner matches. Menu types not named
    /// here match nothing, which leaves their entries Enabled.
    /// </summary>
    private bool IsMeant(IKrContextMenu? owner) => contextMenuType switch
    {
        MenuType.Machine => owner is KrMachineContextMenu menu && IsMeant(menu.machine),
        MenuType.Cargo => owner is KrCargoObject cargo && cargo.cargoID == cargoID,
        MenuType.Location => owner is KrLocationContextMenu { Location: { } location } && location.Equals(locationType, evoStage),
        MenuType.CraneArea or MenuType.Collectable => true,
        _ => false,
    };

    /// <summary>Whoever skips it finds done what the entry would have done.</summary>
    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        bool isSkip = operation is KrMissionOperation.AbortCondition or KrMissionOperation.AbortSubmission;
        // Only an important condition has its effect made up for on a skip; otherwise the world
        // stays as it is.
        if (!isSkip || priority != KrMissionConditionPriority.Important) return;
        // Every piece with the id is reset, mission objects included. An empty id would name no
        // cargo, so it is ruled out first.
        if (function == Function.Cargo_Reset && cargoID.Length > 0)
            foreach (KrCargoManager.CargoRef cargo in KrCargoManager.Instance.GetCargosById(cargoID, excludeMissionObjects: false))
                if (cargo.obj) cargo.obj.ResetObject();
        // The stage is unlocked only if it lies beyond what the player already has.
        if (function == Function.Location_SignLease && evoStage > Persistence.KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage)
            KrLocationManager.Instance.UnlockEvoStage(evoStage);
    }

    /// <summary>
    /// Both traces of an earlier use go, so the entry has to be used again unless the world already
    /// meets the goal.
    /// </summary>
    public override void OnResetCondition()
    {
        triggered = false;
        askedToStore = KrMachine.MachineID.Undefined;
    }

    /// <summary>
    /// Each flag is cleared after its undo, so a second call does nothing. disableHUD is handed
    /// over as at registration and should keep its value in between.
    /// </summary>
    protected override void Release()
    {
        if (isSubscribed) KrEvents.UIEvent -= OnUIEvent;
        isSubscribed = false;
        if (isValidator) KrUIManager.UnregisterContextMenuValidator(this, disableHUD);
        isValidator = false;
    }

    public override Type MetaDataType => typeof(KrConditionContextMenuMetaData);

    private string DefaultMessageID => TranslationID + "_m";

    /// <summary>
    /// The order of choice is text in the object, custom key, default key. GetUsedLocaKeys follows
    /// the same order, so a change here has to be made there too.
    /// </summary>
    public string Message => preTranslated ? message : useCustomID ? customID.Translate() : KrTextManager.GetTranslation(DefaultMessageID);

    public override string GetSpecificDescription() => Message;

    public override void GetUsedLocaKeys(Dictionary<string, List<KrText>> map)
    {
        base.GetUsedLocaKeys(map);
        if (preTranslated) return;
        if (useCustomID) NoteText(map, customID);
        else NoteText(map, DefaultMessageID);
    }

    /// <summary>
    /// An empty message opens no window, and then the target is not pointed out from here either.
    /// </summary>
    public override void ShowDescription()
    {
        if (Message.Length > 0) ShowDescriptionWindow(DoDescriptionAction);
    }

    public override void DoDescriptionAction()
    {
        switch (contextMenuType)
        {
            case MenuType.Location: ShowLocation(); break;
            case MenuType.Cargo: ShowCargo(); break;
            case MenuType.Machine: ShowMachine(); break;
        }
    }

    private void ShowLocation()
    {
        // The centre decides whether the location is near enough; the camera looks at the menu,
        // and without one only the highlight appears.
        if (KrLocationManager.Instance.GetLocation(locationType, evoStage) is not { } location || !IsNear(location.center)) return;
        if (location.ContextMenu is { } menu && menu) KrCameraManager.Instance.LookAtPosition(menu.Position);
        location.HighlightLocation(KrHighlightControl.HighlightColor.Blue);
    }

    private void ShowCargo()
    {
        // Dropping pieces without a live object comes before the choice of the nearest, so obj is
        // set on the result. No pieces at all gives null.
        KrCargoManager.CargoRef? nearest = KrCargoManager.Instance.GetCargosById(cargoID, excludeMissionObjects: false)
            .Where(static cargo => cargo.obj)
            .MinBy(static cargo => Vector3.Distance(cargo.Position, KrCameraManager.CameraPositionBuffered));
        if (nearest is null || !IsNear(nearest.Position)) return;
        KrCameraManager.Instance.LookAtPosition(nearest.Position);
        nearest.obj!.HighlightCargo(KrHighlightControl.HighlightColor.Green, onlyRegister: false);
    }

    private void ShowMachine()
    {
        // Only a single matching machine with a live instance is shown; with two candidates the
        // player gets no hint.
        if (GetRelevantMachines(selectionType, machineID, category, rank) is not [{ IsInstantiated: true } only])
            return;
        KrMachine machine = only.machineInstance!;
        if (!IsNear(machine.GetPosition())) return;
        KrCameraManager.Instance.LookAtPosition(machine.GetPosition());
        KrVisualFxSystem.Instance.RegisterMachineForComponentHighlight(only.machineID, KrHighlightControl.HighlightColor.Yellow);
        KrVisualFxSystem.Instance.ActivateComponentHighlighting();
    }

    private static bool IsNear(Vector3 place) => Vector3.Distance(place, KrCameraManager.CameraPositionBuffered) <= Sight;

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        var record = (KrConditionContextMenuMetaData)metaData;
        record.preTranslated = preTranslated;
        // Stored whatever preTranslated says, since the record picks between key and text when it
        // is read.
        record.messageID = useCustomID ? customID.ToString() : DefaultMessageID;
        record.message = message;
    }

    public sealed class KrConditionContextMenuMetaData : KrMissionConditionMetaData
    {
        public bool preTranslated;
        public string messageID = "";
        public string message = "";

        public override string GetSpecificDescription() => preTranslated ? message : KrTextManager.GetTranslation(messageID);

        /// <summary>
        /// The order of these calls is the layout of the record, with the base fields last.
        /// </summary>
        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref preTranslated);
            fields.Of(ref messageID);
            fields.Of(ref message);
            base.Fields(fields);
        }
    }
}
