/*
 * Checks how KrPositionManager decides whether a box-shaped place is free, what it lists there,
 * and whether a point lies in a box or polygon. The sweep tests put colliders or machines around
 * one fixed spot and ask about the same area each time. Some flags change the scene while asking,
 * by reserving the place or removing traffic, so one call can alter the answer of the next.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.TrafficSystem;
using static Kr.KrPositionManager;

namespace Game.Tests;

public sealed class FleetPlacesTests : FleetFixture
{
    private static readonly Vector3 spot = new(700, 10, 700), size = new(3, 3, 6);

    /// <summary>
    /// The defaults ask for every kind of object and change nothing. A test that passes flags must
    /// allow for their effect on later calls.
    /// </summary>
    private static bool IsTaken(SweepTestParams how = SweepTestParams.None, SweepCriteria what = SweepCriteria.Everything) =>
        Places.CheckAreaForObjects<IDynamicObject>(what, spot, Quaternion.Identity, size, Vector3.Zero, 4.25f, 4, how).IsFound;

    private static KrPositionManager Places => KrPositionManager.Instance;

    /// <summary>
    /// The offset goes to the middle of the box. The collider keeps its default size of 1 m, so it
    /// reaches 0.5 m to each side.
    /// </summary>
    private static SceneObject Box(Vector3 offset, KrLayer layer, bool isTrigger = false)
    {
        var box = new SceneObject("box") { Layer = (int)layer };
        box.Transform.Position = spot + offset;
        box.Add<BoxCollider>(b => b.IsTrigger = isTrigger);
        return box;
    }

    /// <summary>
    /// The area is 3 m wide and 6 m long. A box at x = 1.9 begins at 1.4, inside the half width of
    /// 1.5, while one at 2.1 begins at 1.6. At z = 3.4 it begins at 2.9, inside the half length of
    /// 3.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0, KrLayer.Default, true)]
    [InlineData(0, -0.3f, 0, KrLayer.Default, false)] // ends 0.2 m above the ground: a kerb
    [InlineData(0, 5.5f, 0, KrLayer.Default, false)] // a roof
    [InlineData(1.9f, 1, 0, KrLayer.Default, true)]
    [InlineData(2.1f, 1, 0, KrLayer.Default, false)]
    [InlineData(0, 1, 3.4f, KrLayer.M_Body, true)]
    [InlineData(0, 1, 0, KrLayer.DigableGround, false)]
    public void A_place_is_taken_by_what_stands_in_it(float x, float y, float z, KrLayer layer, bool isTaken)
    {
        Box(new(x, y, z), layer);
        Assert.Equal(isTaken, IsTaken());
    }

    [Fact]
    public void Triggers_are_open_and_each_kind_counts_only_when_asked_for()
    {
        Box(Vector3.UnitY, KrLayer.Default, isTrigger: true);
        Assert.False(IsTaken());
        // The trigger is still there, but the first assertion showed that it doesn't count, so the
        // answers below come from the cargo alone.
        Box(Vector3.UnitY, KrLayer.CargoObject);
        Assert.False(IsTaken(what: SweepCriteria.Machines | SweepCriteria.StaticObjects));
        Assert.True(IsTaken(what: SweepCriteria.CargoObjects));
    }

    [Fact]
    public void A_free_place_can_be_reserved_until_the_frame_ends()
    {
        // Finds the place free and reserves it in the same call. The next call finds it taken
        // although nothing stands there.
        Assert.False(IsTaken(SweepTestParams.BlockTestAreaIfFree));
        Assert.True(IsTaken());
        Frames(1);
        Assert.False(IsTaken());
    }

    [Fact]
    public void Traffic_makes_room()
    {
        SceneObject car = Box(Vector3.UnitY, KrLayer.NPC_Systems);
        car.Add<TrafficSystemVehicle>();
        Assert.True(IsTaken());
        Assert.False(IsTaken(SweepTestParams.DespawnNPCVehicles));
        // The car must be switched off, and the place must stay free when asked without the flag.
        Assert.False(car.ActiveInHierarchy || IsTaken());
    }

    [Fact]
    public void A_machine_does_not_stand_in_its_own_way()
    {
        Own(Digger, Loader);
        KrMachine digger = Fleet.GetMachine(Digger)!, loader = Fleet.GetMachine(Loader)!;
        digger.SetObject(spot, Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
        Box(Vector3.UnitY, KrLayer.Default); // a wall is no object that can be listed

        Assert.False(Places.CheckAllObjectsInAreaExludingMachine(spot, Quaternion.Identity, size, Vector3.Zero, Digger,
            SweepTestParams.None));
        // The same place is taken when the loader asks, because only the machine named in the call
        // is left out.
        Assert.True(Places.CheckAllObjectsInAreaExludingMachine(spot, Quaternion.Identity, size, Vector3.Zero, Loader,
            SweepTestParams.None));

        // At 2 m to the side the loader reaches into the area, so now it blocks the digger.
        loader.SetObject(spot + new Vector3(2, 0, 0), Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
        Assert.True(Places.CheckAllObjectsInAreaExludingMachine(spot, Quaternion.Identity, size, Vector3.Zero, Digger,
            SweepTestParams.None));
        Assert.Equal([loader],
            Places.GetAllObjectsInAreaExludingMachine(spot, Quaternion.Identity, size, Vector3.Zero, Digger, SweepTestParams.None));
        // Sorted by name, so that the order in which the machines are found doesn't matter.
        Assert.Equal([digger, loader],
            Places.GetMachinesInArea(spot, Quaternion.Identity, size, Vector3.Zero, 0.1f, SweepTestParams.None).OrderBy(m => m.LogName));
    }

    [Fact]
    public void Points_on_the_edge_of_a_box_are_outside_and_corners_count_once()
    {
        // Turned by 90°, the 4 m side lies along x and reaches from 8 to 12, so 11.9 is inside.
        // Across it the box reaches only 1 m, so 1.1 is outside. In the third case 1 is exactly
        // half of 2, and the edge is outside.
        Assert.True(CheckPoint(new(10, 0, 0), new(2, 2, 4), Turn.Euler(0, 90, 0), new(11.9f, 0, 0)));
        Assert.False(CheckPoint(new(10, 0, 0), new(2, 2, 4), Turn.Euler(0, 90, 0), new(10, 0, 1.1f)));
        Assert.False(CheckPoint(new Vector3(2, 2, 4), new(1, 0, 0)));

        // Both points lie level with the corners at (1, 0) and (-1, 0). Two edges meet in each
        // corner, and counting it for both would turn the answer round.
        Vector2[] diamond = [new(0, -1), new(1, 0), new(0, 1), new(-1, 0)];
        Assert.True(PolygonContainsPoint(diamond, new(-0.5f, 0)));
        Assert.False(PolygonContainsPoint(diamond, new(-1.5f, 0)));
        Assert.False(PolygonContainsPoint([], Vector2.Zero));
    }
}
