namespace Kr.MachineSystem;

/// <summary>One half of the joint between a machine and what it tows.</summary>
public abstract partial class KrMachineCoupling : KrMachineComponent
{
    public enum KrCouplingPosition { Front = 0, Rear = 1 }

    /// <summary>The end of the machine at which it sits.</summary>
    public KrCouplingPosition couplingPosition;

    /// <summary>The other half, while both are joined.</summary>
    public KrMachineCoupling? ConnectedCoupling { get; protected set; }

    /// <summary>How far the coupling lies inside the machine's footprint, along its length.</summary>
    public float TriggerOverlap()
    {
        KrBounds box = machine.GetMachineTriggerBounds(combineWithCoupledMachine: false, backToTheWall: false);
        float place = machine.MainTransform!.ToLocalPoint(Transform.Position).Z - box.center.Z;
        return box.size.Z / 2 + (couplingPosition == KrCouplingPosition.Rear ? place : -place);
    }

    /// <summary>False when something speaks against it and the checks are not skipped.</summary>
    public abstract bool DisconnectCoupling(bool skipChecks);
}
