/*
 * Stops the autopilot at obstacles and draws a mark where it drives to. UpdateComponent calls
 * CheckObstruction last, so that its full brake replaces the pedals just chosen, and
 * FixedUpdateComponent passes them on. The look depends on inFront and distanceSqr, which
 * UpdateComponent sets before it.
 */
namespace Kr.MachineSystem;

// What stands in the way, and the mark on the ground.
public partial class KrMachineAutoPilot
{
    private const float SecondsBetweenChecks = 1;

    private float boxCastTimer;
    private bool obstructionDetected;

    /// <summary>
    /// Once a second a box as wide as the machine looks ahead, or back. What it finds stops the machine until the next look.
    /// </summary>
    private void CheckObstruction()
    {
        boxCastTimer += Clock.Delta;
        if (boxCastTimer >= SecondsBetweenChecks)
        {
            boxCastTimer = 0;
            bool isBlocked = IsWayBlocked();
            // Honks only when the way becomes blocked, not at each look that finds it still
            // blocked.
            if (isBlocked && !obstructionDetected) machine.Honk();
            obstructionDetected = isBlocked;
        }
        if (obstructionDetected)
        {
            targetThrottle = 0;
            targetBrake = 1;
        }
    }

    private bool IsWayBlocked()
    {
        if (!machine.machineTrigger) return false;
        KrBounds box = new(machine.machineTrigger);
        float side = inFront ? 1 : -1, height = 0.6f * box.size.Y;
        Transform main = machine.MainTransform!;
        // The box is centred 0.25 m beyond the machine's end and spans 0.3 to 0.9 of its height:
        // 0.9 to 2.7 m for one 3 m high.
        Vector3 start = main.ToWorldPoint(new(0, height, box.center.Z + side * (0.5f * box.size.Z + 0.25f)));
        // Looks less far near the target: 3 m from 3 m on, about 1.73 m between 1 and 3 m, else 1
        // m.
        float distance = distanceSqr >= 9 ? 3 : distanceSqr > 1 ? MathF.Sqrt(3) : 1;
        return Physics.BoxCast(start, new Vector3(box.size.X, height, 0.2f) / 2, main.Forward * side, out _, main.Rotation, distance,
            KrLayerManager.SolidDynamicObjects, TriggerQuery.Ignore);
    }

    public override void LateUpdateComponent()
    {
        Mesh? mesh = KrCargoManager.targetIndicatorMesh;
        Material? material = KrCargoManager.hookIndicatorMaterial;
        if (!showTargetIndicator || !mesh || !material) return;
        if (!Physics.Raycast(targetPosition + raycastOffset, -Vector3.UnitY, out RayHit hit, 50, KrLayerManager.SolidObjects,
            TriggerQuery.Ignore))
            return;
        Draw.Mesh(mesh, Matrix4x4.CreateScale(indicatorSize) * Matrix4x4.CreateTranslation(hit.Point + new Vector3(0, 0.1f, 0)), material);
    }
}
