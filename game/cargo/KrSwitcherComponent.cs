using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

/// <summary>Turns a truck's body from one for loose material into one for cargo. Only one of the two works at a time.</summary>
public class KrSwitcherComponent : KrMachineComponent, IKrContextMenuPart
{
    private const int RefusalMessageID = -23;

    /// <summary>
    /// Parts that show how the body is used: out for cargo that may be loaded, in for the rest. The first tells when they are there.
    /// </summary>
    public KrMovementComponent[] visualizer = [];

    /// <summary>Must be retracted up to a state before the body can change.</summary>
    public KrMovementComponent? blocker;
    public float blockerUnlockState = 0.05f;

    /// <summary>Parts that stand still while the body is used for cargo, and for loose material.</summary>
    public KrMovementComponent[] blockedByCargo = [];
    [Unused] public KrMovementComponent[] blockedByBulk = [];

    public KrCargoAreaMobile cargoComponent = null!;
    public KrBulkCargoComponent bulkComponent = null!;
    [Unused] public bool startsInCargo;
    public KrText contextMenuText = KrText.toggleBedCover;

    private bool followsFixation;

    /// <summary>The driver changed his mind while the body was changing: it changes back afterwards.</summary>
    private bool isSwitchDue;

    private const int DriversPlace = 3;
    private const int PlaceFromOutside = 4;

    public bool IsAnimating { get; private set; }

    public bool IsCargoState { get; private set; }

    private bool IsBlocked => blocker && blocker.state > blockerUnlockState;

    private static bool IsMenuOpen => KrUIManager.ActiveMenu;

    public override void InitComponent()
    {
        IsCargoState = startsInCargo;
        DeactivateComponents();
        ActivateComponents();
        IsAnimating = false;
        BlockMovement();
    }

    public override void UpdateComponent()
    {
        bool isOpen = machine.IsDriving && IsCargoState && !cargoComponent.CargosFixated;
        if (isOpen) KrUIWindowController.ShowMessageWindow(KrText.fixateDumperWhileDriving, 2, RefusalMessageID, true);
        machine.ClampSpeedSetActive(isOpen, this);
    }

    /// <summary>The lever that raises the bed raises the crane, too: somebody pulls it while the legs still move.</summary>
    public override void FixedUpdateComponent()
    {
        if (blocker && machine.StabilizersMoving) blocker.blockPositiveInput = true;
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        UpdateVisualState(null, instant: true);
        isSwitchDue = false;
        if (IsAnimating) OnAnimationFinished(); // otherwise neither body would work
    }

    /// <summary>An empty truck that drives off is a tipper again, and a flatbed when somebody begins to work with its crane.</summary>
    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (lastState == KrMachineState.Off) return;
        if (newState == KrMachineState.Off && IsAnimating)
        {
            UpdateVisualState(null, instant: true);
            OnAnimationFinished();
        }
        bool isOther = newState == KrMachineState.Drive && IsCargoState && !cargoComponent.InUse
            || newState == KrMachineState.Function1 && !IsCargoState && CanAutoLoad();
        isSwitchDue = isOther && IsAnimating;
        if (isOther) SwitchComponents(instant: false);
    }

    public void SwitchComponents(bool instant)
    {
        if (IsAnimating) return;
        if (IsBlocked)
        {
            blocker!.HighlightChain();
            KrUIWindowController.ShowMessageWindow(KrText.retractHighlightedComponents, 2, RefusalMessageID, true);
            return;
        }
        if (IsCargoState && cargoComponent.InUse)
        {
            if (cargoComponent.HasCargoObjects) cargoComponent.FixateCargosToggle();
            else KrUIWindowController.ShowMessageWindow(KrText.machineHasCargoLoaded, 2, RefusalMessageID);
            return;
        }
        if (!IsCargoState && bulkComponent.InUse)
        {
            KrUIWindowController.ShowMessageWindow(KrText.machineHasBulkCargoLoaded, 2, RefusalMessageID);
            return;
        }
        IsCargoState = !IsCargoState;
        DeactivateComponents();
        IsAnimating = true;
        if (visualizer.Length > 0) UpdateVisualState(OnAnimationFinished, instant || !machine.IsActive);
        else OnAnimationFinished();
    }

    /// <summary>Moves the parts that show the state of the body.</summary>
    public void UpdateVisualState(Action? completeCallback, bool instant)
    {
        float goal = IsCargoState && !cargoComponent.CargosFixated ? 1 : 0;
        bool isFirst = true;
        foreach (KrMovementComponent part in visualizer)
        {
            if (!part) continue;
            Action? callback = isFirst ? completeCallback : null;
            isFirst = false;
            if (instant)
            {
                part.moveToStateCallback = null;
                part.SetState(goal);
                callback?.Invoke();
            }
            else part.MoveToState(goal, callback);
        }
    }

    private void OnAnimationFinished()
    {
        ActivateComponents();
        BlockMovement();
        IsAnimating = false;
        if (!isSwitchDue) return;
        isSwitchDue = false;
        SwitchComponents(instant: false);
    }

    /// <summary>Parks what the body is not used for now.</summary>
    public void DeactivateComponents()
    {
        if (IsCargoState)
        {
            bulkComponent.machineState = KrMachineState.Off;
            ShowBulk(false);
            return;
        }
        cargoComponent.machineState = KrMachineState.Off;
        if (followsFixation) cargoComponent.OnCargoFixated -= OnCargoFixated;
        followsFixation = false;
    }

    public void ActivateComponents()
    {
        if (IsCargoState)
        {
            cargoComponent.machineState = KrMachineState.Active;
            if (!followsFixation) cargoComponent.OnCargoFixated += OnCargoFixated;
            followsFixation = true;
            return;
        }
        bulkComponent.machineState = KrMachineState.Active;
        ShowBulk(true);
        cargoComponent.RequestActivation = OnCargoRequestActivation;
    }

    private void ShowBulk(bool isShown)
    {
        if (bulkComponent.terrain) bulkComponent.terrain.Object.SetActive(isShown);
    }

    public void BlockMovement()
    {
        foreach (KrMovementComponent part in blockedByCargo) part.canMoveComponent = !IsCargoState;
        foreach (KrMovementComponent part in blockedByBulk) part.canMoveComponent = IsCargoState;
    }

    public void OnCargoFixated(bool isFixated) => UpdateVisualState(null, IsMenuOpen);

    /// <summary>Cargo hangs over the bed: may it be used?</summary>
    public bool OnCargoRequestActivation()
    {
        if (IsCargoState) return true;
        if (bulkComponent.InUse || IsBlocked) return false;
        SwitchComponents(IsMenuOpen);
        return true;
    }

    /// <summary>Cargo can be brought onto the truck without the player's help.</summary>
    public bool CanAutoLoad() => !bulkComponent.InUse && blocker && blocker.state < blockerUnlockState;

    [Unused]
    public void SwitchToCargo()
    {
        if (!IsCargoState && !bulkComponent.InUse && !IsBlocked) SwitchComponents(instant: false);
    }

    [Unused]
    public void SwitchToBulk()
    {
        if (IsCargoState && !cargoComponent.InUse) SwitchComponents(instant: false);
    }

    public override void OnStore()
    {
        componentData = new KrSwitcherPerstistence { isInCargoState = IsCargoState };
        base.OnStore();
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is KrSwitcherPerstistence record && record.isInCargoState != IsCargoState) SwitchComponents(instant: true);
    }

    // The change of the truck's body in the machine's menu, which also someone beside the truck can ask for.

    public int ContextMenuRank => 5;

    public void OfferToDriver(KrMachineContextMenu menu) => Offer(menu, DriversPlace);

    public void OfferFromOutside(KrMachineContextMenu menu) => Offer(menu, PlaceFromOutside);

    private void Offer(KrMachineContextMenu menu, int place)
    {
        KrSprite icon = IsCargoState ? KrSprite.x40_Icons_TransportSoil : KrSprite.x40_Icons_TransportGoods;
        menu.Offer(menu.Entry(place, icon, contextMenuText, NextBody, ContexMenuItemSwitcherInput));
    }

    private Function NextBody()
    {
        if (IsAnimating) return Function.None;
        return IsCargoState ? Function.Machine_SwitchToBulkMode : Function.Machine_SwitchToCargoMode;
    }

    public void ContexMenuItemSwitcherInput() => SwitchComponents(instant: false);
}
