using System.Numerics;
using System.Runtime.InteropServices;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Tells whether the player's digger comes to the marked ground from where it stands.</summary>
internal static class ArmReach
{
    /// <summary>How much of an arm's length comes to the ground: it begins high up, and is never quite straight.</summary>
    private const float SHARE = 0.8f;

    /// <summary>The arm doesn't even come to the nearest side of what is to be dug.</summary>
    public static bool IsTooShort(KrMissionCondition task)
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!machine || machine!.MachineType == KrMachineType.Stationary) return false;
        KrDiggingComponent? bucket = FindBucket(machine);
        if (!bucket || task is not KrConditionTerrainBase { markerPoints: { Count: > 2 } marks }) return false;
        Vector3 place = task.Transform.ToLocalPoint(machine.GetPosition());
        return DistanceTo(marks, place.OnMap()) > SHARE * LengthOfArm(bucket!, machine);
    }

    /// <summary>The machine stands still while its arm works.</summary>
    public static bool StandsToWork => KrMachineManager.CurrentMachine is var machine && machine
        && machine.currentMachineState == KrMachineState.Function1 && FindBucket(machine) is var bucket && bucket && !bucket.isFrontLoader;

    /// <summary>A backhoe has two: that on its arm counts.</summary>
    private static KrDiggingComponent? FindBucket(KrMachine machine)
    {
        KrDiggingComponent? found = null;
        foreach (KrMachineComponent part in machine.machineComponents)
            if (part is KrDiggingComponent bucket && (!found || found!.isFrontLoader)) found = bucket;
        return found;
    }

    /// <summary>Metres from joint to joint, however the arm is folded.</summary>
    private static float LengthOfArm(KrDiggingComponent bucket, KrMachine machine)
    {
        float length = 0;
        for (Transform joint = bucket.Transform; joint != machine.MainTransform && joint.Parent is { } next; joint = next)
            length += Vector3.Distance(joint.Position, next.Position);
        return length;
    }

    /// <summary>Metres to the nearest side of an area, none inside.</summary>
    private static float DistanceTo(List<Vector3> marks, Vector2 place)
    {
        if (KrMath.PointInPolygon(CollectionsMarshal.AsSpan(marks), new(place.X, 0, place.Y))) return 0;
        float nearest = float.MaxValue;
        for (int i = 0; i < marks.Count; i++)
        {
            Vector2 from = marks[i].OnMap();
            Vector2 side = marks[(i + 1) % marks.Count].OnMap() - from;
            float along = Math.Clamp(Vector2.Dot(place - from, side) / side.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector2.Distance(place, from + along * side));
        }
        return nearest;
    }
}
