using System.Numerics;

namespace Kr.Engine;

/// <summary>Whether a query meets triggers.</summary>
public enum TriggerQuery { Default = 0, Ignore = 1, Hit = 2 }

public struct RayHit
{
    public Collider Collider;
    public Vector3 Point, Normal;
    public float Distance;

    /// <summary>The body that was hit, if the collider has one.</summary>
    public readonly Body? Body => Collider.Body;
}

/// <summary>The physics of all scenes: settings, which layers collide, and questions about what is where.</summary>
public static partial class Physics
{
    public const int AllLayers = -1;

    public static Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>What <see cref="TriggerQuery.Default"/> means.</summary>
    public static bool QueriesHitTriggers { get; set; } = true;

    public static bool DoLayersCollide(int a, int b) => throw new NotImplementedException();

    public static void SetLayersCollide(int a, int b, bool collide) => throw new NotImplementedException();

    /// <summary>Lets two colliders pass through each other, or not any more.</summary>
    public static void Ignore(Collider a, Collider b, bool ignore = true) => throw new NotImplementedException();

    /// <summary>The same for all colliders of two bodies.</summary>
    public static void Ignore(Body a, Body b, bool ignore = true) => throw new NotImplementedException();
}
