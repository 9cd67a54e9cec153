/*
 * Walks a GuidedWay along made-up ways and checks the metres left and the point that the arrow
 * aims at. The constructor replaces the static GuidedWay.Find with a way of one corner and counts
 * the searches in found; some tests put in another way of their own. Follow is called once for
 * each step with place, goal and speed in metres per second, and Left and Next are read
 * afterwards. Dispose restores the straight way, since Find is shared by all ways.
 */
using System.Numerics;
using Kr.Engine;
using Kr.TrafficSystem;

namespace Game.Tests;

public sealed class GuidedWayTests : IDisposable
{
    private static readonly Vector3 goal = new(100, 0, 100);

    private int found;

    /// <summary>Each way goes north first, and then east.</summary>
    public GuidedWayTests() => GuidedWay.Find = (from, to, _) =>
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
        // 100 metres north and 100 east make 200. For one who stands, the arrow aims 12 metres
        // ahead along the way.
        Assert.Equal((200, new Vector3(0, 0, 12)), (way.Left, way.Next));
        for (int metres = 1; metres <= 95; metres++) way.Follow(new(2, 0, metres), goal, speed: 0);
        // Two metres beside the way, at 95, there are 5 metres to the corner and 100 after it. Of
        // the 12 metres ahead, 5 are used up before the corner, which leaves 7 to the east.
        Assert.Equal((105, new Vector3(7, 0, 100)), (MathF.Round(way.Left), Vector3.Round(way.Next)));
        for (int metres = 3; metres <= 100; metres++) way.Follow(new(metres, 0, 100), goal, speed: 20);
        Assert.Equal((0, goal), (way.Left, way.Next));
        Assert.Equal(1, found);
    }

    [Fact]
    public void On_the_road_a_turning_is_shown_twenty_metres_before_it()
    {
        var way = new GuidedWay();
        way.Follow(default, goal, speed: 0);
        way.Follow(new(0, 0, 80), goal, speed: 23 / 3.6f);
        // The angle counts from north towards east. From 20 metres before the corner, 15 to 45
        // degrees mean a point 5.4 to 20 metres beyond it; 12 metres ahead would still give 0.
        Assert.InRange(float.RadiansToDegrees(MathF.Atan2(way.Next.X, way.Next.Z - 80)), 15, 45);
    }

    /// <summary>The fence of a yard lies between the field and the road beyond the turning.</summary>
    [Fact]
    public void Across_a_field_one_is_led_straight_to_the_road_before_the_turning_is_shown()
    {
        GuidedWay.Find = static (from, to, _) => [from, new(0, 0, 100), to];
        var way = new GuidedWay();
        way.Follow(default, goal, speed: 0);
        way.Follow(new(0, 0, 70), goal, speed: 30 / 3.6f);
        // The corner is 30 metres away here, and Next has to lie before it, on the leg that runs
        // north.
        Assert.Equal(0, way.Next.X);
    }

    [Fact]
    public void A_turning_is_shown_until_the_machine_has_reached_it()
    {
        var way = new GuidedWay();
        for (int metres = 0; metres <= 98; metres++) way.Follow(new(0, 0, metres), goal, speed: 27 / 3.6f);
        // Two metres before the corner, 70 degrees need a point at least 5.5 metres round it. More
        // than 90 would point back.
        Assert.InRange(float.RadiansToDegrees(MathF.Atan2(way.Next.X, way.Next.Z - 98)), 70, 90);
    }

    [Fact]
    public void Who_has_left_the_road_is_led_back_to_it_further_on()
    {
        var way = new GuidedWay();
        way.Follow(default, goal, speed: 0);
        for (int metres = 1; metres <= 30; metres++) way.Follow(new(-metres, 0, metres), goal, speed: 3);
        // He stands 30 metres west of the way, at 30 north. The arrow meets the way 45 metres
        // further on, not at the nearest point.
        Assert.Equal(new Vector3(0, 0, 75), Vector3.Round(way.Next));
    }

    /// <summary>The way leaves the yard by its gate, and then passes behind the fence.</summary>
    [Theory]
    [InlineData(0, -8)]
    [InlineData(22, -6.4f)]
    public void Who_comes_near_a_fence_is_still_led_to_the_gate(float towardsGate, float nearFence)
    {
        GuidedWay.Find = static (from, to, _) => [from, new(30, 0, 0), new(30, 0, -12), new(-50, 0, -12), to];
        var way = new GuidedWay();
        Vector3 end = new(-50, 0, -100);
        for (float gone = 0; gone <= towardsGate; gone++) way.Follow(new(gone, 0, 4), end, speed: 0);
        // In the first case he ends about 4 metres from the leg at -12, but 12 from the one he
        // should follow. Taking the nearest leg would skip the gate and point him through the
        // fence.
        for (float deep = 4; deep > nearFence; deep -= 0.2f) way.Follow(new(towardsGate, 0, deep), end, speed: 6);
        Assert.True(way.Next.X > towardsGate + 5, $"{way.Next}");
    }

    [Fact]
    public void Another_way_is_found_only_for_another_goal_or_for_who_is_astray()
    {
        var way = new GuidedWay();
        // The way starts where he is first seen, at -5, so he walks right on it and no second
        // search is due.
        for (int metres = 0; metres < 90; metres++) way.Follow(new(-5, 0, metres), goal, speed: 10);
        Assert.Equal(1, found);
        way.Follow(new(-60, 0, 50), goal, speed: 0);
        // At -60 he is 55 metres off. The new way has 50 metres north and 160 east, which makes
        // 210.
        Assert.Equal((2, 210), (found, MathF.Round(way.Left)));
        way.Follow(new(-60, 0, 50), goal + Vector3.UnitX, speed: 0);
        Assert.Equal(3, found);
    }

    /// <summary>From the field, the nearest road leads round the village.</summary>
    [Theory]
    [InlineData(380, true)]
    [InlineData(80, false)]
    public void Who_leaves_the_road_keeps_his_way_unless_another_is_better(float other, bool isKept)
    {
        var way = new GuidedWay();
        way.Follow(default, goal, speed: 0);
        // Offers a way straight north from wherever he is, so its length stays the same while he
        // walks off. The old one has 190 metres left at this height; against 80 it loses, and Left
        // falls below 150.
        GuidedWay.Find = (from, _, _) => [from, from + new Vector3(0, 0, other)];
        for (int metres = 0; metres <= 60; metres++) way.Follow(new(-metres, 0, 10), goal, speed: 3);
        Assert.Equal(isKept, way.Left > 150);
    }

    /// <summary>On a long way, what a cut corner saves is a small share of it: the arrow pointed back for the whole meadow.</summary>
    [Fact]
    public void Who_cuts_a_corner_is_led_on()
    {
        Vector3 far = new(1000, 0, 100);
        var way = new GuidedWay();
        way.Follow(default, far, speed: 0);
        GuidedWay.Find = static (from, to, _) => [from, to];
        // At (25, 25) the straight line is about 978 metres and the old way 1075, so a tenth is
        // saved. Next must lie east of him, not back on the leg at 0. The last argument is the
        // direction in which he walks.
        for (int metres = 0; metres <= 25; metres++) way.Follow(new(metres, 0, metres), far, speed: 8, new(1, 0, 1));
        Assert.True(way.Next.X > 30, $"{way.Next}");
    }

    /// <summary>Into a yard that nobody had seen yet, the way took a third of a second: the game stood still.</summary>
    [Fact]
    public void The_game_goes_on_while_a_way_is_looked_for()
    {
        var answers = new Queue<Action>();
        // Searches are queued here instead of run, so the test decides when an answer arrives.
        var way = new GuidedWay((find, take) => answers.Enqueue(() => take(find())));
        way.Follow(default, goal, speed: 0);
        way.Follow(default, goal, speed: 0);
        Vector3 other = goal + Vector3.UnitX;
        way.Follow(default, other, speed: 0);
        // The second call for the same goal starts no search, as one is already under way; the new
        // goal starts its own.
        Assert.Equal((2, 0f), (answers.Count, way.Left));
        answers.Dequeue()(); // nobody wants to go there any more
        way.Follow(default, other, speed: 0);
        Assert.Equal(0, way.Left);
        answers.Dequeue()();
        way.Follow(default, other, speed: 0);
        Assert.Equal(201, way.Left);
    }

    /// <summary>A click on a yard that nobody had seen yet made the map stand still.</summary>
    [Fact]
    public void A_card_is_told_the_same_metres_as_the_arrow_in_a_later_frame()
    {
        MainThread.WaitsForWork = true;
        try
        {
            float told = 0;
            GuidedWay.Measure(default, goal, metres => told = metres);
            Assert.Equal(0, told);
            GameLoop.Frame(Clock.Step);
            Assert.Equal(200, told);
        }
        finally { MainThread.WaitsForWork = false; }
    }

    [Fact]
    public void Nothing_is_allocated_on_the_way()
    {
        var way = new GuidedWay();
        // The first call finds the way and makes its array, so it has to come before the
        // measuring.
        way.Follow(default, goal, speed: 0);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int metres = 0; metres < 100; metres++) way.Follow(new(0, 0, metres), goal, speed: 10);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
