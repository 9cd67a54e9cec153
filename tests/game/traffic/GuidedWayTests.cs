using System.Numerics;
using Kr.TrafficSystem;

namespace Game.Tests;

public sealed class GuidedWayTests : IDisposable
{
    private static readonly Vector3 goal = new(100, 0, 100);

    private int found;

    /// <summary>Each way goes north first, and then east.</summary>
    public GuidedWayTests() => GuidedWay.Find = (from, to) =>
    {
        found++;
        return [from, new(from.X, 0, to.Z), to];
    };

    public void Dispose() => GuidedWay.Find = GuidedWay.Straight;

    [Fact]
    public void The_arrow_and_the_metres_follow_the_way_round_its_corner()
    {
        var way = new GuidedWay();
        way.Follow(new(0, 0, 0), goal, speed: 0);
        Assert.Equal((200, new Vector3(0, 0, 12)), (way.Left, way.Next));
        way.Follow(new(2, 0, 95), goal, speed: 0);
        Assert.Equal((105, new Vector3(7, 0, 100)), (MathF.Round(way.Left), Vector3.Round(way.Next)));
        way.Follow(goal, goal, speed: 20);
        Assert.Equal((0, goal), (way.Left, way.Next));
        Assert.Equal(1, found);
    }

    [Fact]
    public void On_the_road_a_turning_is_shown_twenty_metres_before_it()
    {
        var way = new GuidedWay();
        way.Follow(default, goal, speed: 0);
        way.Follow(new(0, 0, 80), goal, speed: 23 / 3.6f);
        Assert.InRange(float.RadiansToDegrees(MathF.Atan2(way.Next.X, way.Next.Z - 80)), 15, 45);
    }

    [Fact]
    public void Another_way_is_found_only_for_another_goal_or_for_who_is_astray()
    {
        var way = new GuidedWay();
        for (int metres = 0; metres < 90; metres++) way.Follow(new(-5, 0, metres), goal, speed: 10);
        Assert.Equal(1, found);
        way.Follow(new(-40, 0, 50), goal, speed: 0);
        Assert.Equal((2, 190), (found, MathF.Round(way.Left)));
        way.Follow(new(-40, 0, 50), goal + Vector3.UnitX, speed: 0);
        Assert.Equal(3, found);
    }

    [Fact]
    public void A_card_tells_the_same_metres_as_the_arrow() => Assert.Equal(200, GuidedWay.Measure(default, goal));

    [Fact]
    public void Nothing_is_allocated_on_the_way()
    {
        var way = new GuidedWay();
        way.Follow(default, goal, speed: 0);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int metres = 0; metres < 100; metres++) way.Follow(new(0, 0, metres), goal, speed: 10);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
