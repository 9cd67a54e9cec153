namespace Kr.MachineSystem;

// The ground that the machine covers, alone or with what it tows.
public abstract partial class KrMachine
{
    /// <summary>Ground corners of the trigger box in its own frame; found at the set-up unless the template has them.</summary>
    public Vector3[] machineBounds = [];

    public Vector3[] MachineBounds => machineBounds;

    /// <summary>Middle of the whole footprint, with the towed machine.</summary>
    public Vector3 CenterOffset => OnGround(GetMachineTriggerBounds(combineWithCoupledMachine: true, backToTheWall: false).center);

    /// <summary>From the machine's origin to the rear end of the whole footprint.</summary>
    public Vector3 BackToTheWallOffset => OnGround(GetMachineTriggerBounds(combineWithCoupledMachine: true, backToTheWall: true).center);

    private static Vector3 OnGround(Vector3 point) => point with { Y = 0 };

    private void SetupMachineBounds()
    {
        KrBounds box = TriggerBox;
        Vector3 half = box.size / 2;
        machineBounds =
        [
            box.center + new Vector3(half.X, 0, half.Z),
            box.center + new Vector3(-half.X, 0, half.Z),
            box.center + new Vector3(-half.X, 0, -half.Z),
            box.center + new Vector3(half.X, 0, -half.Z),
        ];
    }

    /// <summary>Metres from front to rear.</summary>
    public float Length => TriggerBox.size.Z;

    private KrBounds TriggerBox => machineTrigger ? new KrBounds(machineTrigger) : KrBounds.cachedIdentity;

    /// <summary>
    /// The footprint in the machine's frame. With its back to the wall, the centre's z is not the middle but what placement adds
    /// to put the rear end there.
    /// </summary>
    public KrBounds GetMachineTriggerBounds(bool combineWithCoupledMachine, bool backToTheWall)
    {
        KrBounds box = TriggerBox;
        float front = box.center.Z + box.size.Z / 2;
        if (!combineWithCoupledMachine || !HasConnectedPassiveCoupling)
            return backToTheWall ? box with { center = box.center with { Z = box.size.Z / 2 - box.center.Z } } : box;

        KrMachineCoupling towed = connectedPassiveCoupling!;
        KrBounds other = towed.machine.TriggerBox;
        float overlap = towed.TriggerOverlap() + (towed.ConnectedCoupling ? towed.ConnectedCoupling.TriggerOverlap() : 0);
        float length = box.size.Z + other.size.Z - overlap;
        return new KrBounds(
            new Vector3(MathF.Max(box.size.X, other.size.X), MathF.Max(box.size.Y, other.size.Y), length),
            new Vector3(0, box.center.Y / 2, backToTheWall ? length - front : front - length / 2));
    }
}
