/*
 * Tells the fork lift component which free cargo enters or leaves the space before the forks.
 * InitComponent sets the layer and attaches a KrOnTrigger relay, whose enter and exit calls are
 * filtered here before they are passed on; disconnecting the component removes the relay.
 */
using Kr.KrPhysics;

namespace Kr.MachineSystem;

/// <summary>The space before the forks in which cargo can be taken.</summary>
public sealed class KrForkLiftTrigger : KrMachineComponent, IKrOnTrigger
{
    public KrCargoForkLiftComponent? forkLiftComponent;

    public KrPhysicsCallback TriggerCallback => KrPhysicsCallback.Enter | KrPhysicsCallback.Exit;

    public KrOnTrigger? TriggerComponent { get; set; }

    public SceneObject TargetSceneObject => Object;

    public override void InitComponent()
    {
        Object.Layer = (int)KrLayer.ForkLiftTrigger;
        HandleTriggerComponent(true);
    }

    public override void OnComponentDisconnected() => HandleTriggerComponent(false);

    /// <summary>
    /// Acts only where TriggerComponent differs from what is asked, so a relay that is present
    /// isn't added again and an absent one isn't removed.
    /// </summary>
    public void HandleTriggerComponent(bool activate)
    {
        if (activate && !TriggerComponent) KrOnTrigger.AddTriggerComponent(this);
        else if (!activate && TriggerComponent) TriggerComponent.RemoveTriggerComponent();
    }

    public void KrOnTriggerEnter(Collider other)
    {
        KrCargoObject? cargo = FreeCargoOf(other);
        if (forkLiftComponent && cargo) forkLiftComponent.SetTriggeredCargo(cargo);
    }

    public void KrOnTriggerExit(Collider other)
    {
        KrCargoObject? cargo = FreeCargoOf(other);
        if (forkLiftComponent && cargo) forkLiftComponent.RemoveTriggeredCargo(cargo);
    }

    /// <summary>The relay passes on no stays.</summary>
    public void KrOnTriggerStay(Collider other) => throw new NotImplementedException();

    /// <summary>
    /// Null while the machine is missing or inactive, and for cargo that is hooked, forked or tied
    /// down. Entering and leaving both pass this test.
    /// </summary>
    private KrCargoObject? FreeCargoOf(Collider other)
    {
        if (!machine || !machine.IsActive || !other) return null;
        KrCargoObject? cargo = other.Object.GetInParents<KrCargoObject>();
        return cargo && cargo.IsFree ? cargo : null;
    }
}
