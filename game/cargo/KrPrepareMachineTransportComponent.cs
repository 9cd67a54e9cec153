/*
 * Moves a machine's parts between their working and folded positions and shows or hides what
 * belongs to work. Retract holds the direction of the next PrepareTransport, which checks for
 * obstacles, sends the parts off, switches the visuals and then flips it. Resetting, restoring and
 * SetToTransportPosition set Retract directly, without those checks. On all these paths the
 * visuals are shown when Retract ends up true and hidden when it ends up false, and a change here
 * must keep the two together.
 */
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

/// <summary>Folds a machine's parts so that it can travel on a low loader, and unfolds them.</summary>
public class KrPrepareMachineTransportComponent : KrMachineComponent, IKrContextMenuPart
{
    /// <summary>
    /// Tells which end of its travel a part takes when folded: state 1 for Positive, state 0 for
    /// Negative.
    /// </summary>
    public enum Direction { Positive = 0, Negative = 1 }

    public readonly record struct MovemenComponentDirection(KrMovementComponent component, Direction direction);

    public List<MovemenComponentDirection> movComps = [];

    /// <summary>Parts that keep their angle to the world only while the machine works.</summary>
    [Unused] public List<KrMovementComponent> mCompsGlobalLimit = [];

    /// <summary>The box that the folded machine needs.</summary>
    [Unused] public Vector3 sweeptestSize;
    [Unused] public Vector3 sweeptestCenter;

    /// <summary>What is seen only while the machine can work.</summary>
    public MeshRenderer[] toggleMeshRenderer = [];
    public KrRopeComponent[] toggleRopes = [];

    /// <summary>Colliders that are solid unless the machine rides on a deck.</summary>
    [Unused] public Collider[] toggleColliderMachineTransport = [];

    private KrDrillingComponent? drillingComponent;
    private KrHookComponent? hookComponent;
    private KrHookTrigger? hookTrigger;
    private KrDrillingPipeConnecterComponent? pipeConnecterComponent;
    private KrDrillingPipeIndicatorComponent? pipeIndicatorComponent;

    /// <summary>Whether the next call folds the machine; otherwise it unfolds it.</summary>
    public bool Retract { get; private set; } = true;

    public override void InitComponent()
    {
        // The machine may lack any of these, so each is tested before use. Inactive objects are
        // searched too, or a part that is switched off at this moment would stay unknown.
        drillingComponent = machine.GetInChildren<KrDrillingComponent>(includeInactive: true);
        hookComponent = machine.GetInChildren<KrHookComponent>(includeInactive: true);
        hookTrigger = machine.GetInChildren<KrHookTrigger>(includeInactive: true);
        pipeConnecterComponent = machine.GetInChildren<KrDrillingPipeConnecterComponent>(includeInactive: true);
        pipeIndicatorComponent = machine.GetInChildren<KrDrillingPipeIndicatorComponent>(includeInactive: true);
    }

    /// <summary>
    /// A drill in the ground, cargo on the hook or cargo in the pipe connecter forbids the change,
    /// in both directions. A component that the machine lacks forbids nothing. The player gets no
    /// message; the two cargo cases are only logged.
    /// </summary>
    public bool CanPrepareTransport()
    {
        if (drillingComponent && drillingComponent.IsInTerrain) return false;
        if (hookComponent && hookComponent.HasConnectedCargo)
        {
            Log.Info("hookComponent.HasConnectedCargo");
            return false;
        }
        if (!pipeConnecterComponent || !pipeConnecterComponent.HasConnectedCargo) return true;
        Log.Info("pipeConnecterComponent.HasConnectedCargo");
        return false;
    }

    [Unused] public bool CheckClearArea() => true;

    public void PrepareTransport()
    {
        if (!CanPrepareTransport()) return;
        // While Retract is true, Positive parts go to 1 and Negative ones to 0; while it is false,
        // Positive parts go to 0 and Negative ones to 1.
        foreach ((KrMovementComponent part, Direction direction) in movComps)
            part.MoveToState(Retract == (direction == Direction.Positive) ? 1 : 0);
        // Must come before the flip: folding starts with Retract true, so the visuals get false.
        ToggleVisuals(!Retract);
        // Flips at once, without waiting for the parts to arrive, so another call during the
        // movement sends them back.
        Retract = !Retract;
    }

    /// <summary>Shows what belongs to work, or hides it.</summary>
    public void ToggleVisuals(bool value)
    {
        foreach (MeshRenderer renderer in toggleMeshRenderer) renderer.Enabled = value;
        foreach (KrRopeComponent rope in toggleRopes) rope.isActive_Override = value;
        if (hookTrigger) hookTrigger.SetActiveOverride(value);
        if (hookComponent) hookComponent.showIndicator = value;
        if (pipeConnecterComponent) pipeConnecterComponent.showIndicator = value;
        if (pipeIndicatorComponent) pipeIndicatorComponent.showIndicator = value;
        // Only showing puts the swing back to its target's pose; hiding leaves it as it hangs.
        if (value) StraightenSwing();
        SetUseGlobalLimits(value);
    }

    private void StraightenSwing()
    {
        KrSwingComponent? swing = machine.GetInChildren<KrSwingComponent>(includeInactive: true);
        if (swing) swing.Transform.SetPose(swing.target.Position, swing.target.Rotation);
    }

    public void SetUseGlobalLimits(bool value)
    {
        foreach (KrMovementComponent part in mCompsGlobalLimit) part.useGlobalLimits = value;
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        Retract = true;
        foreach ((KrMovementComponent part, _) in movComps) part.SetState(0);
        ToggleVisuals(true);
        SetUseGlobalLimits(true);
    }

    public override void SetToTransportPosition()
    {
        Retract = false;
        ToggleVisuals(false);
    }

    public override void OnTransportModeChanged(bool enable)
    {
        foreach (Collider collider in toggleColliderMachineTransport) collider.Enabled = !enable;
    }

    public override void OnStore()
    {
        // The record holds the opposite of Retract: a folded machine has Retract false and is
        // stored as isRetracted true.
        componentData = new KrPrepareMachineTransportComponentPerstistence { isRetracted = !Retract };
        base.OnStore();
    }

    public override void OnRestore()
    {
        base.OnRestore();
        // Without a record of this type, Retract and the visuals stay as they are, and only the
        // swing is straightened.
        if (componentData is KrPrepareMachineTransportComponentPerstistence record)
        {
            Retract = !record.isRetracted;
            ToggleVisuals(Retract);
        }
        StraightenSwing();
    }

    // Folding the machine for its transport, in the machine's menu.

    public void OfferToDriver(KrMachineContextMenu menu)
    {
        if (machineState != machine.currentMachineState) return;
        KrSprite icon = Retract ? KrSprite.x64_Inputs_Drilling_Rig_Transport_Down : KrSprite.x64_Inputs_Drilling_Rig_Transport_Up;
        menu.Offer(menu.Entry(2, icon, KrText.toggleExtension,
            () => Retract ? Function.Machine_DisableTransportState : Function.Machine_EnableTransportState,
            ContextMenuItemPrepareTransport));
    }

    public void ContextMenuItemPrepareTransport() => PrepareTransport();
}
