namespace Kr.MachineSystem;

/// <summary>The space below a hook in which cargo can be taken.</summary>
public sealed class KrHookTrigger : KrMachineComponent, ITriggerEnter, ITriggerExit
{
    private const string CargoAreaTag = "CargoAreaMobile";

    public KrHookComponent? hook;
    public bool isActive = true;

    /// <summary>Pieces below the hook. The hook can mark only one of them at a time.</summary>
    private readonly List<KrCargoObject> below = [];

    /// <summary>A piece is below the hook, but strapped to what carries it.</summary>
    internal bool IsOverStrapped => below.Exists(static piece => piece && piece.IsFixated);

    public override void InitComponent() => Object.Layer = (int)KrLayer.HookTrigger;

    public void SetActiveOverride(bool active) => isActive = active;

    /// <summary>
    /// Where pieces stand close together, the hook comes to the next while it still has the one before. What it has just let go it can take
    /// again at once.
    /// </summary>
    public override void UpdateComponent()
    {
        if (isActive && hook && below.Count > 0 && !hook.HasConnectedCargo && !hook.HasMarked) MarkNext(hook);
    }

    private void MarkNext(KrHookComponent free)
    {
        for (int i = below.Count - 1; i >= 0; i--)
        {
            if (!below[i]) below.RemoveAt(i);
            else if (below[i].IsFree && free.SuitsRank(below[i]) && free.SetTriggeredCargo(below[i])) return;
        }
    }

    public void OnTriggerEnter(Collider other)
    {
        if (!isActive || !hook || !machine || other.Object.Tag == CargoAreaTag) return;
        KrCargoObject? cargo = CargoOf(other);
        if (!cargo) return;
        below.AddIfNotContained(cargo); // also while nobody sits in the crane: who comes back can take it
        if (machine.IsActive && cargo.IsFree) hook.SetTriggeredCargo(cargo);
    }

    public void OnTriggerExit(Collider other)
    {
        KrCargoObject? cargo = CargoOf(other);
        if (!cargo) return;
        below.Remove(cargo);
        if (hook && cargo.IsFree) hook.RemovedTriggeredCargo(cargo);
    }

    private static KrCargoObject? CargoOf(Collider other)
    {
        KrCargoObjectTrigger? mark = other.Object.Get<KrCargoObjectTrigger>();
        return mark ? mark.cargoObject : null;
    }
}
