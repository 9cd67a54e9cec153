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

    private static readonly int[] meetingLayers = new int[32];

    static Physics() => RestoreSettings();

    public static Vector3 Gravity { get; set; }

    /// <summary>What <see cref="TriggerQuery.Default"/> means.</summary>
    public static bool QueriesHitTriggers { get; set; }

    /// <summary>The layers that collide with this one, as a mask.</summary>
    public static int LayersMeeting(int layer) => meetingLayers[layer];

    public static bool DoLayersCollide(int a, int b) => (meetingLayers[a] >> b & 1) != 0;

    public static void SetLayersCollide(int a, int b, bool collide)
    {
        if (DoLayersCollide(a, b) == collide) return;
        meetingLayers[a] ^= 1 << b;
        if (a != b) meetingLayers[b] ^= 1 << a;
        foreach (Body body in bodies) body.ForgetContacts();
    }

    /// <summary>Lets two colliders pass through each other, or not any more.</summary>
    public static void Ignore(Collider a, Collider b, bool ignore = true)
    {
        a.Ignored.Set(b, ignore);
        b.Ignored.Set(a, ignore);
        a.ForgetContacts();
    }

    /// <summary>Lets all colliders of two bodies pass through each other, or not any more.</summary>
    public static void Ignore(Body a, Body b, bool ignore = true)
    {
        a.Ignored.Set(b, ignore);
        b.Ignored.Set(a, ignore);
        a.ForgetContacts();
    }

    private static void RestoreSettings()
    {
        Gravity = new(0, -9.81f, 0);
        QueriesHitTriggers = true;
        Array.Fill(meetingLayers, AllLayers);
    }
}
