using System.Numerics;
using Kr;
using Kr.Content.World;

namespace Content.Tests;

/// <summary>What one would bump into in the open world.</summary>
internal static class Obstacles
{
    private static Layout World => Layout.Shared;

    /// <summary>Whether something solid is at a place, or right beside it.</summary>
    /// <param name="isFirm">Hedges, posts and young trees, which give way to a machine, don't count.</param>
    public static bool StandAt(Vector3 place, bool isFirm = false)
    {
        foreach (Vector2 near in new Vector2[] { new(0, 0), new(-90, 0), new(90, 0), new(0, -90), new(0, 90) })
            foreach (Thing thing in World.Lots.Things.At(place.OnMap() + near).ToArray())
                if (Counts(thing.Item, isFirm) && Vector3.Distance(thing.At, place) < 120 && Touches(thing, place)) return true;
        return false;
    }

    private static bool Counts(Item item, bool isFirm) =>
        isFirm ? item is { GivesWay: false, IsSlender: false } and not { Role: Role.Bush } : item.Role != Role.Loose;

    private static bool Touches(Thing thing, Vector3 place)
    {
        if (!Matrix4x4.Invert(thing.Matrix, out Matrix4x4 inwards)) return false;
        Vector3 local = Vector3.Transform(place, inwards);
        return Array.Exists(thing.Item.Look.Boxes, box =>
        {
            Vector3 inBox = Vector3.Transform(local - box.Middle, Quaternion.Inverse(Kr.Engine.Turn.Look(box.Along)));
            Vector3 beyond = Vector3.Abs(inBox) - box.Size / 2;
            return MathF.Max(beyond.X, MathF.Max(beyond.Y, beyond.Z)) < 0.3f;
        });
    }
}
