using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public sealed class ClearViewTests : EngineTest
{
    private static readonly Vector3 eye = new(100, 15, 100), machine = new(100, 11, 112);

    private static void Pass(float seconds, Vector3 from, params Vector3[] places)
    {
        for (float time = 0; time < seconds; time += 0.02f) ClearView.Update(from, places, [], 0.02f);
    }

    private static MeshRenderer Thing(Vector3 foot, Vector3 size) => new SceneObject("thing").Add<MeshRenderer>(thing =>
    {
        thing.Transform.Position = foot;
        thing.Mesh = new("box") { Bounds = new(new(0, size.Y / 2, 0), size) };
        thing.Material = new("World");
    });

    [Theory]
    [InlineData(0, 105, 10, 0)]     // a house between
    [InlineData(7.5f, 105, 10, 1)]  // one beside the way
    [InlineData(0, 120, 10, 1)]     // one beyond the machine
    [InlineData(0, 106, 0.4f, 0)]   // a post right before it
    [InlineData(1.1f, 106, 0.4f, 1)]
    [InlineData(4, 106, 7, 0)]      // a container before most of it
    [InlineData(5, 106, 8, 1)]      // and one that only reaches to its side
    [InlineData(0, 106, 70, 2)]     // a whole plant only has a gap
    [InlineData(0, 112, 16, 2)]     // and so has what is all around the machine
    public void What_stands_before_the_machine_fades(float aside, float z, float wide, float expected)
    {
        MeshRenderer thing = Thing(new(100 + aside, 10, z), new(wide, 12, wide));
        Pass(1, eye, machine);
        Assert.Equal(expected, thing.Shown);
        Pass(1, eye);
        Assert.Equal(1, thing.Shown);
    }

    /// <summary>A lamp of a building site stood beside the way to the machine, but filled the picture from top to bottom.</summary>
    [Theory]
    [InlineData(3, 103, 0.4f, 0)]
    [InlineData(3, 103, 4, 1)]      // a wall beside the eye hides less than it shows
    [InlineData(7, 103, 0.4f, 1)]   // a post at the edge of the picture
    [InlineData(3, 97, 0.4f, 1)]    // one behind the eye
    [InlineData(3, 110, 0.4f, 1)]   // one beside the machine
    public void A_post_right_before_the_eye_fades(float aside, float z, float wide, float expected)
    {
        MeshRenderer thing = Thing(new(100 + aside, 8, z), new(wide, 7, wide));
        Pass(1, eye, machine);
        Assert.Equal(expected, thing.Shown);
    }

    /// <summary>The crew's cabin and the fence, which are one thing, were cut open for what hung in the pit between them.</summary>
    [Fact]
    public void A_fence_round_a_pit_only_has_a_gap()
    {
        MeshRenderer fence = Thing(new(100, 10, 112), new(24, 7, 24));
        Pass(1, eye, machine with { Y = 8 });
        Assert.Equal(2, fence.Shown);
    }

    /// <summary>Beside an old lime, its crown filled the picture.</summary>
    [Theory, InlineData(4, 0), InlineData(9, 1)]
    public void A_tree_goes_with_all_its_crown_also_one_that_belongs_to_a_mission(float aside, float expected)
    {
        MeshRenderer tree = Thing(new(100 + aside, 5, 105), new(12, 14, 12));
        tree.Mesh!.Vertices = new Vector3[3];
        tree.Mesh.Surfaces = [new(SurfaceKind.Leaf), new(SurfaceKind.Leaf), new(SurfaceKind.Leaf)];
        tree.Mesh.Indices = [0, 1, 2];
        tree.CarriesThings = true;
        Pass(1, eye, machine);
        Assert.Equal(expected, tree.Shown);
    }

    [Fact]
    public void What_the_player_carries_and_what_lies_low_stays()
    {
        MeshRenderer hose = Thing(new(100, 10, 106), new(1, 6, 1)), pallet = Thing(new(100, 10, 106), new(1, 1, 1));
        hose.IsCarried = true;
        Pass(1, eye, machine);
        Assert.Equal((1, 1), (hose.Shown, pallet.Shown));
    }

    /// <summary>While a truck drives along it or shunts beside it, a post at the edge of the view must not come and go.</summary>
    [Theory]
    [InlineData(0.8f, 106, -0.3f, 0, -1.2f, 0)]
    [InlineData(0, 110, 0, -0.6f, 0, -1.6f)] // it stands beside the machine, and no longer before it
    public void A_faded_thing_comes_back_once_it_is_well_aside(float x, float z, float littleX, float littleZ, float farX, float farZ)
    {
        MeshRenderer post = Thing(new(100 + x, 10, z), new(0.4f, 8, 0.4f));
        Pass(1, eye, machine);
        Assert.Equal(0, post.Shown);
        foreach (var (moved, expected) in new[] { (new Vector3(littleX, 0, littleZ), 0), (new Vector3(farX, 0, farZ), 1) })
        {
            Pass(1, eye + moved, machine + moved);
            Assert.Equal(expected, post.Shown);
        }
    }

    /// <summary>Whoever shunts beside it sees it neither come nor go.</summary>
    [Fact]
    public void A_thing_that_is_aside_for_a_moment_does_not_flicker()
    {
        MeshRenderer post = Thing(new(100, 10, 106), new(0.4f, 8, 0.4f));
        Pass(1, eye, machine);
        for (int i = 0; i < 5; i++)
        {
            Pass(0.3f, eye + 6 * Vector3.UnitX, machine + 6 * Vector3.UnitX);
            Assert.Equal(0, post.Shown);
            Pass(0.3f, eye, machine);
        }
    }

    /// <summary>The house on which the load is set stays, also while it hides the crane.</summary>
    [Fact]
    public void What_the_player_works_on_top_of_stays()
    {
        MeshRenderer house = Thing(new(100, 10, 105), new(10, 12, 10));
        Vector3 roof = new(102, 21.5f, 104), yard = new(102, 10, 104);
        foreach (var (workplace, expected) in new[] { (roof, 1), (yard, 0), (roof with { X = 106 }, 0) })
        {
            for (int i = 0; i < 50; i++) ClearView.Update(eye, [machine], [workplace], 0.02f);
            Assert.Equal(expected, house.Shown);
        }
    }

    /// <summary>It stays also while it hides the hook: only a gap shows that, and closes again.</summary>
    [Fact]
    public void The_hook_is_seen_through_what_carries_its_goal()
    {
        MeshRenderer silo = Thing(new(100, 10, 107), new(6, 12, 6));
        Vector3 top = new(100, 21.5f, 107), behind = new(100, 13, 114), aside = new(112, 13, 98);
        foreach (var (hook, expected) in new[] { (behind, 2), (aside, 1) })
            for (int i = 0; i < 60; i++)
            {
                ClearView.Update(eye, [machine, hook], [top], 0.02f, hook);
                Assert.InRange(silo.Shown, 1, 2);
                if (i == 59) Assert.Equal(expected, silo.Shown);
            }
    }

    /// <summary>The hook hangs close behind a piece that has been set up: only that has to open, and only before the hook.</summary>
    [Theory]
    [InlineData(111, 13, true, 2)]
    [InlineData(111, 13, false, 1)]  // it hangs from the hook itself
    [InlineData(114, 13, true, 1)]   // behind the hook
    [InlineData(111, 19, true, 1)]   // below it
    public void The_hook_is_seen_through_a_wall_right_before_it(float wallZ, float hookHeight, bool stands, float expected)
    {
        MeshRenderer wall = Thing(new(100, 10, wallZ), new(6, 4, 0.4f));
        wall.IsCarried = true;
        wall.CarriesThings = stands;
        Vector3 hook = new(100, hookHeight, 112.2f);
        for (int i = 0; i < 60; i++) ClearView.Update(eye, [hook], [], 0.02f, hook);
        Assert.Equal(expected, wall.Shown);
    }

    /// <summary>Forms hung in the air, for the building below them had faded.</summary>
    [Fact]
    public void What_things_are_built_on_never_vanishes()
    {
        MeshRenderer building = Thing(new(100, 10, 105), new(6, 12, 6));
        building.CarriesThings = true;
        Pass(1, eye, machine);
        Assert.Equal(2, building.Shown);
        Pass(1, eye);
        Assert.Equal(1, building.Shown);
    }

    /// <summary>Also with few frames a second, nobody sees a house from within when the view swings behind it.</summary>
    [Theory, InlineData(0.016f), InlineData(0.1f)]
    public void A_house_is_gone_when_the_eye_gets_there(float seconds)
    {
        const float Edge = 90, MetresPerSecond = 15;
        MeshRenderer house = Thing(new(Edge - 10, 10, 100), new(20, 12, 20));
        Vector3 from = new(112, 15, 100);
        for (; from.X > Edge; from.X -= MetresPerSecond * seconds) ClearView.Update(from, [new(112, 11, 112)], [], seconds);
        Assert.Equal(0, house.Shown);
    }
}
