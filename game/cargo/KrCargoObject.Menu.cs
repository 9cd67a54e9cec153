/*
 * Builds the context menu of a piece and carries out what the player picks. MakeContextItems
 * creates the entries once, and GetContextItems then chooses among them by the piece's present
 * state and greys out those that can't be used now. The entries act through the hook, cargo area
 * or frame that holds or contains cargo, or through KrCargoManager when the piece is to leave the
 * world. Labels and actions look up their target afresh on each call, since the holder can change
 * in between.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr;

// What the player can do with a piece, as a ring of buttons around it.
public sealed partial class KrCargoObject
{
    private const float MessageDuration = 2;

    /// <summary>
    /// The same list is cleared and filled again by each call of GetContextItems, so a caller that
    /// keeps it sees it change.
    /// </summary>
    private readonly List<Item> contextItems = [];
    private Collider[] contextColliders = [];
    private Item contextItemReset = null!;
    private Item contextItemHookRankInfo = null!;
    private Item? contextItemConcretePouring;
    private Item contextItemDestroy = null!;
    private Item contextItemConnectHook = null!;
    private Item contextItemStore = null!;
    private Item contextItemCargoAreaMobile = null!;

    public int Priority => 11;

    public bool IsActive => true;

    public Vector3 Position => currentPosition;

    public Collider[] ContextColliders => contextColliders;

    public KrUIContextMenu.ContextMenuType MenuType => KrUIContextMenu.ContextMenuType.Cargo;

    public string MenuName => KrTextManager.GetTranslation(data.id);

    public bool IsSelected { get; set; }

    /// <summary>Only missions bring it, and they need it.</summary>
    private bool IsMissionCargo => cargoRef.data.isMissionObject;

    private bool CanBeStored => !IsMissionCargo || KrMissionManager.IsStorableMissionCargo(cargoID);

    /// <summary>
    /// FindConcreteParts has to run first: without a pouring component at this moment, the piece
    /// gets no entry for pouring.
    /// </summary>
    private void MakeContextItems()
    {
        contextItemReset = New(0, KrSprite.x50_Icons_ResetCargo, KrText.resetCargo, () => Function.Cargo_Reset, ResetObject);
        contextItemHookRankInfo = New(1, KrSprite.x50_Icons_HookRankInfo, KrText.Undefined, () => Function.Cargo_HookInfo,
            ShowHookRankInfo);
        contextItemHookRankInfo.getTooltip = GetRankText;
        if (HasConcretePouring)
            contextItemConcretePouring = New(2, KrSprite.x50_Icons_ConcretePump, KrText.toggleConcretePouring, PouringFunction,
                ToggleConcretePouring);
        contextItemDestroy = New(3, KrSprite.x50_Icons_Destroy, KrText.destroyCargo, () => Function.Cargo_Destroy, AskToThrowAway);
        contextItemConnectHook = New(6, KrSprite.x50_Icons_ConnectCargo, KrText.toggleCargoConnection, HookFunction, ToggleHookConnection);
        contextItemStore = New(7, KrSprite.x50_Icons_StoreCargo, KrText.storeCargo, () => Function.Cargo_Store, StoreCargo);
        // Shares slot 2 with the pouring entry. GetContextItems offers only one of the two at a
        // time.
        contextItemCargoAreaMobile = New(2, KrSprite.x50_Icons_Fixate, KrText.toggleCargoFixation, FixationFunction,
            ContextMenuItemFixateCargos);
    }

    /// <summary>
    /// Tooltip and function are passed as delegates, so the text is translated and the state is
    /// read when they are asked for, not when the entry is made.
    /// </summary>
    private Item New(int slot, KrSprite icon, KrText tooltip, Func<Function> function,
        Action action) => new(action, () => tooltip.Translate(), Function.None)
        {
            itemIndex = slot,
            spriteName = icon,
            getFunction = function,
            ContextMenu = this,
        };

    public List<Item> GetContextItems()
    {
        contextItems.Clear();
        bool isLoose = cargoRef.IsFree && !IsFixated;
        // A piece that is held or tied down shows the hint to let go first, and its rotation is
        // not even checked. Only a loose piece can show the hint that it is upright already.
        Offer(contextItemReset, isLoose && CanBeReset(onlyCheckRotation: true), isLoose ? KrText.ring_upright : KrText.ring_letGoFirst);
        Offer(contextItemHookRankInfo);
        Offer(contextItemDestroy, !IsMissionCargo, KrText.cargo_ofMission);
        Offer(contextItemStore, CanBeStored, KrText.cargo_ofMission);
        Offer(contextItemConnectHook, GetHookComponent(), KrText.ring_hookAway);
        // A hooked bucket that can pour gets the pouring entry. Otherwise the entry for tying down
        // appears if the piece is on a mobile cargo area or is itself a frame, so a frame on a
        // hook still has it.
        if (contextItemConcretePouring is not null && IsHooked) Offer(contextItemConcretePouring);
        else if (owningLoadingComponent is KrCargoAreaMobile || CargoFrame) Offer(contextItemCargoAreaMobile);
        return contextItems;
    }

    private void Offer(Item item, bool isEnabled = true, KrText obstacle = KrText.Undefined)
    {
        // A disabled entry stays in the ring and carries the obstacle as its explanation.
        item.Enable(isEnabled, obstacle);
        contextItems.Add(item);
    }

    public void FireEvent(Function function) => KrEvents.ContextMenu.Fire(null, new KrContextMenuArgs(cargoID, function));

    /// <summary>The hook that holds the piece, or the one that could take it.</summary>
    public KrHookComponent? GetHookComponent()
    {
        // The holder comes before the hook whose trigger the piece is in. Both are also tested for
        // being alive, because a destroyed component can still be referenced.
        if (owningLoadingComponent is KrHookComponent holder && holder) return holder;
        return triggeredLoadingComponent is KrHookComponent above && above ? above : null;
    }

    private Function PouringFunction() =>
        ConcretePouringComponent!.IsPouring ? Function.Cargo_DisabledConcretePouring : Function.Cargo_EnableConcretePouring;

    private Function HookFunction()
    {
        KrHookComponent? hook = GetHookComponent();
        if (!hook) return Function.None;
        // What counts is whether the hook carries anything, not whether it carries this piece.
        return hook.ConnectedCargo ? Function.Cargo_Disconnect : Function.Cargo_Connect;
    }

    private Function FixationFunction()
    {
        bool isFixated;
        // The cargo area comes before the frame, in the same order as in
        // ContextMenuItemFixateCargos, so that the label fits what a click will do. Keep both in
        // step.
        if (owningLoadingComponent is KrCargoAreaMobile area) isFixated = area.CargosFixated;
        else if (CargoFrame) isFixated = CargoFrame.CargosFixated;
        else return Function.None;
        return isFixated ? Function.Cargo_ReleaseCargo : Function.Cargo_FixateCargo;
    }

    /// <summary>What a machine needs to carry the piece.</summary>
    private string GetRankText() => KrText.cargoRequirements.Translate(
        KrText.KrMachineCategory_Hook.Translate(), KrText.KrMachineCategory_TransportGoods.Translate(),
        KrTextManager.GetTranslation(CargoRank));

    private void ShowHookRankInfo() => KrUIWindowController.ShowMessageWindow(GetRankText(), MessageDuration);

    /// <summary>The entry is easily hit instead of its neighbour, and nothing brings the piece back.</summary>
    private void AskToThrowAway() => KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(
        KrText.destroyCargo.Translate(), KrText.destroyCargo_text.Translate(MenuName), () =>
        {
            if (this && !IsMissionCargo) DestroyObject(); // a mission may count it by now
        }, null, KrText.destroyCargo.Translate(), KrText.cancel.Translate()) { useSecureConfirm = true });

    private void DestroyObject()
    {
        ForceDisconnect();
        KrCargoManager.Instance.DestroyCargoObject(CargoUID);
    }

    private void StoreCargo()
    {
        // The manager refuses to store a piece that isn't free, so its holder must let go first.
        // If it refuses for another reason, the piece stays in the world, but disconnected.
        ForceDisconnect();
        KrCargoManager.Instance.StoreCargo(CargoUID);
    }

    /// <summary>Ties down all that is on the truck, or what lies in a rack that stands elsewhere.</summary>
    private void ContextMenuItemFixateCargos()
    {
        if (owningLoadingComponent is KrCargoAreaMobile area) area.FixateCargosToggle();
        else if (CargoFrame) CargoFrame.FixateCargosToggle();
    }

    private void ToggleConcretePouring()
    {
        if (ConcretePouringComponent) ConcretePouringComponent.TogglePouring();
    }

    private void ToggleHookConnection()
    {
        // The hook is looked up again at the click, and nothing happens if it has gone since the
        // menu was opened.
        KrHookComponent? hook = GetHookComponent();
        if (hook) hook.ToggleCargoConnection();
    }
}
