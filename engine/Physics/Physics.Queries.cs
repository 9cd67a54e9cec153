using System.Numerics;

namespace Kr.Engine;

// Queries see everything that was created, moved or destroyed before them. Bit n of a mask stands for layer n.
// Directions need not have length 1. A ray that starts inside a shape does not hit it. Lists are emptied first.
public static partial class Physics
{
    /// <summary>Nearest hit of a ray.</summary>
    public static bool Raycast(Vector3 origin, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) => throw new NotImplementedException();

    public static bool Raycast(Ray ray, out RayHit hit, float distance = float.PositiveInfinity,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) => Raycast(ray.Origin, ray.Direction, out hit, distance, mask, triggers);

    /// <summary>All hits, the nearest first.</summary>
    public static int RaycastAll(Vector3 origin, Vector3 direction, List<RayHit> hits, float distance = float.PositiveInfinity,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) => throw new NotImplementedException();

    /// <summary>The nearest hits, as many as the buffer holds.</summary>
    public static int RaycastAll(Vector3 origin, Vector3 direction, Span<RayHit> hits, float distance = float.PositiveInfinity,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) => throw new NotImplementedException();

    /// <summary>Whether something lies between two points.</summary>
    public static bool Linecast(Vector3 from, Vector3 to, out RayHit hit,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) => throw new NotImplementedException();

    public static bool CheckSphere(Vector3 center, float radius,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) => throw new NotImplementedException();

    public static int OverlapSphere(Vector3 center, float radius, List<Collider> found,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) => throw new NotImplementedException();

    public static bool CheckBox(Vector3 center, Vector3 halfSize, Quaternion rotation,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) => throw new NotImplementedException();

    public static int OverlapBox(Vector3 center, Vector3 halfSize, Quaternion rotation, List<Collider> found,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) => throw new NotImplementedException();

    /// <summary>The nearest thing that a turned box meets on its way. What it stands in at the start is hit at distance 0.</summary>
    public static bool BoxCast(Vector3 center, Vector3 halfSize, Vector3 direction, out RayHit hit, Quaternion rotation,
        float distance = float.PositiveInfinity, int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) =>
        throw new NotImplementedException();

    public static int BoxCastAll(Vector3 center, Vector3 halfSize, Vector3 direction, List<RayHit> hits, Quaternion rotation,
        float distance = float.PositiveInfinity, int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) =>
        throw new NotImplementedException();
}
