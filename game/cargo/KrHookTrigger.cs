namespace Kr.MachineSystem;

/// <summary>The space below a hook in which cargo can be taken.</summary>
public sealed class KrHookTrigger : KrMachineComponent, ITriggerEnter, ITriggerExit
{
    private const string CargoAreaTag = "CargoAreaMobile";

    public KrHookComponent? hook;
    public bool isActive = true;

    public override void InitComponent() => Object.Layer = (int)KrLayer.HookTrigger;

    public void SetActiveOverride(bool active) => isActive = active;

    public void OnTriggerEnter(Collider other)
    {
        if (!isActive || !hook || !machine || !machine.IsActive || other.Object.Tag == CargoAreaTag) return;
        KrCargoObject? cargo = FreeCargoOf(other);
        if (cargo) hook.SetTriggeredCargo(cargo);
    }

    public void OnTriggerExit(Collider other)
    {
        KrCargoObject? cargo = FreeCargoOf(other);
        if (hook && cargo) hook.RemovedTriggeredCargo(cargo);
    }

    private static KrCargoObject? FreeCargoOf(Collider other)
    {
        KrCargoObjectTrigger? mark = other.Object.Get<KrCargoObjectTrigger>();
        return mark && mark.cargoObject && mark.cargoObject.IsFree ? mark.cargoObject : null;
    }
}
