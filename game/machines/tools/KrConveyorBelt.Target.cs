namespace Kr.MachineSystem;

// The mark on the ground where the material lands.
public sealed partial class KrConveyorBelt
{
    private const float MARK_HEIGHT = 0.1f, FARTHEST_GROUND = 50;

    /// <summary>What is straight below it gets the mark.</summary>
    public Transform? target;
    public bool showTargetIndicator;

    /// <summary>From where the ground is looked for, seen from the target.</summary>
    public Vector3 raycastOffset = new(0, 15, 0);
    public float indicatorSize = 1;

    private void ShowTarget()
    {
        Vector3 from = target!.Position + raycastOffset;
        if (Physics.Raycast(from, -Vector3.UnitY, out RayHit hit, FARTHEST_GROUND, KrLayerManager.SolidObjects, TriggerQuery.Ignore))
            KrGroundIndicator.Show(hit.Point + new Vector3(0, MARK_HEIGHT, 0), indicatorSize);
    }
}
