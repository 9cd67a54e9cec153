/*
 * Checks the footways that Markets.FindAll gives for the stalls of the shared world. Ends of ways
 * have to lie on both sides of a stall, and no point of a way may lie in a stall or another
 * obstacle. From turns places into the stall's own axes, so the same limits hold however a stall
 * is turned.
 */
using System.Numerics;
using Kr.Content.World;
using Kr.Content.World.Traffic;
using Kr.Engine;
using Kr.TrafficSystem;

namespace Content.Tests;

public sealed class MarketTests
{
    [Fact]
    public void Each_stall_is_kept_and_visited_and_nobody_walks_through_anything()
    {
        Thing[] stalls = [.. Layout.Shared.Lots.Things.All.Where(Markets.IsStall)];
        KrPath[] ways = [.. Markets.FindAll().SelectMany(static ways => ways)];
        Assert.NotEmpty(stalls);
        Assert.All(stalls, stall =>
        {
            Vector3[] ends = [.. ways.SelectMany(static way => new[] { way.points[0], way.points[^1] })];
            Vector3[] places = Array.ConvertAll(ends, place => From(stall, place));
            // X runs across the counter: one end lies up to 1 m on one side of the middle, another
            // 1 to 2.2 m on the other.
            Assert.Contains(places, static place => place.X is < 0 and > -1 && MathF.Abs(place.Z) < 2);
            Assert.Contains(places, static place => place.X is > 1 and < 2.2f && MathF.Abs(place.Z) < 2);
        });
        Assert.All(ways.SelectMany(static way => way.points), place =>
        {
            Assert.False(Obstacles.StandAt(place + Vector3.UnitY), $"something stands in the way at {place}");
            Assert.DoesNotContain(stalls, stall => From(stall, place) is { X: > -0.2f and < 1.2f, Z: > -1.9f and < 1.9f });
        });
    }

    [Fact]
    public void Customers_stand_beside_each_other()
    {
        const float Shoulders = 0.35f;
        Assert.All(Markets.FindAll(), static ways =>
        {
            Vector3[] places = [.. ways.SelectMany(static way => new[] { way.points[0], way.points[^1] })];
            // Compares a place only with those after it, so a pair is checked once and no place
            // meets itself.
            Assert.All(places.Index(), place => Assert.DoesNotContain(places[(place.Index + 1)..],
                other => Vector3.Distance(place.Item, other) < Shoulders));
        });
    }

    /// <summary>Metres ahead of a stall's middle, and aside.</summary>
    private static Vector3 From(Thing stall, Vector3 place) =>
        Vector3.Transform(place - stall.At, Quaternion.Inverse(stall.Turn));
}
