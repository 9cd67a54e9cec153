using Kr.Localization;
using static Kr.KrLayerManager;

namespace Kr.Content.Missions;

/// <summary>
/// Tells before a machine's legs are set out whether they will stand: nothing is in the way of their beams, and there is ground below.
/// </summary>
internal static class LegRoom
{
    /// <summary>Metres from a foot's middle to its sides, and from there up to the top of the beam that carries it.</summary>
    private const float FOOT = 0.2f, BEAM = 0.58f;

    /// <summary>The least upward part of the normal of ground that carries a foot.</summary>
    private const float STEEPEST = 0.7f;

    private static readonly int ground = Mask(KrLayer.Default, KrLayer.DigableGround, KrLayer.PavingGround);

    private static readonly List<RayHit> hits = [];

    /// <summary>All legs find firm ground from where the machine stands.</summary>
    public static bool IsUnder(KrMachine machine) => IsAt(machine, Here(machine));

    /// <summary>What to do about legs that wouldn't stand where the machine is.</summary>
    public static KrText WayOut(KrMachine machine) =>
        LegsOf(machine).Any(leg => IsBarred(machine, leg, Here(machine))) ? KrText.legBarred : KrText.legWithoutGround;

    private static IEnumerable<KrMovementComponent> LegsOf(KrMachine machine) =>
        machine.machineComponents.OfType<KrMovementComponent>().Where(static part => part.isStabilizer);

    private static KrPoint Here(KrMachine machine) => new(machine.MainTransform!);

    /// <summary>All legs would find firm ground if the machine stood there.</summary>
    public static bool IsAt(KrMachine machine, KrPoint place) => LegsOf(machine).All(leg => Stands(machine, leg, place));

    /// <summary>How a truck stands on its wheels in a place that is given on the map: that of its front axle.</summary>
    public static KrPoint OnWheels(KrMachine truck, KrPoint place)
    {
        const float Shortest = 2, ToRearAxles = 1.5f; // as a share of the way to its middle
        float behind = MathF.Max(Shortest, -truck.machineTrigger!.Center.Z * ToRearAxles);
        Vector3 front = OnGround(place.position);
        Vector3 rear = OnGround(place.LocalToWorld(-Vector3.UnitZ * behind));
        return new(front, Turn.Look(front - rear));
    }

    private static Vector3 OnGround(Vector3 place)
    {
        const float Above = 1.5f;
        Vector3 from = place + Vector3.UnitY * Above;
        return Physics.Raycast(from, -Vector3.UnitY, out RayHit hit, 2 * Above, ground, TriggerQuery.Ignore) ? hit.Point : place;
    }

    private static bool Stands(KrMachine machine, KrMovementComponent leg, KrPoint place)
    {
        Vector3 up = Vector3.Transform(Vector3.UnitY, place.rotation), end = place.LocalToWorld(leg.stabilizerPosition);
        return !IsBarred(machine, leg, place)
            && Physics.Raycast(end, -up, out RayHit hit, leg.highLimit - leg.lowLimit, ground, TriggerQuery.Ignore)
            && hit.Normal.Y > STEEPEST;
    }

    /// <summary>Something other than the machine itself stands where a foot and its beam come out.</summary>
    private static bool IsBarred(KrMachine machine, KrMovementComponent leg, KrPoint place)
    {
        Vector3 foot = leg.stabilizerPosition, folded = machine.MainTransform!.ToLocalPoint(leg.Transform.Position);
        Vector3 middle = Vector3.UnitY * BEAM / 2;
        Vector3 from = place.LocalToWorld(folded with { Y = foot.Y } + middle), to = place.LocalToWorld(foot + middle);
        return Meets(machine, from, to, new(FOOT, BEAM / 2, FOOT), place.rotation);
    }

    /// <summary>Nothing else stands where the machine itself would.</summary>
    public static bool IsFree(KrMachine machine, KrPoint place)
    {
        const float OverKerbs = 0.6f, Thin = 0.1f;
        BoxCollider body = machine.machineTrigger!;
        Vector3 half = new(body.Size.X / 2, (body.Size.Y - OverKerbs) / 2, Thin), middle = body.Center + Vector3.UnitY * OverKerbs / 2;
        Vector3 nose = Vector3.UnitZ * body.Size.Z / 2;
        return !Meets(machine, place.LocalToWorld(middle - nose), place.LocalToWorld(middle + nose), half, place.rotation);
    }

    private static bool Meets(KrMachine machine, Vector3 from, Vector3 to, Vector3 half, Quaternion rotation)
    {
        Physics.BoxCastAll(from, half, to - from, hits, rotation, Vector3.Distance(from, to), SolidObjects, TriggerQuery.Ignore);
        return hits.Exists(hit => hit.Collider.GetInParents<KrMachine>() != machine);
    }
}
