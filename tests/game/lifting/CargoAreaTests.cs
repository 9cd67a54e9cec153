/*
 * Tests the cargo area on a truck's bed, a grid of cells that pieces are put into. Flatbed builds
 * a truck with a grid of a given size. LoadFromStorage then finds a place by itself, while
 * CanConnect asks about a piece that already stands in the world. What is loaded is read from
 * cargoObjects, and the straps are switched with FixateCargosToggle, which turns them on and off
 * by turns. The last test stores the area, empties it and restores it from the record.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Game.Tests;

public sealed class CargoAreaTests : LiftingFixture
{
    /// <summary>
    /// Cells are counted as columns, levels and rows, in the order in which the loading grid is
    /// indexed.
    /// </summary>
    private static KrVehicle Flatbed(Int3 cells, KrMachineCategoryRank ranks = KrMachineCategoryRank.Rank1) =>
        Truck((_, chassis) => AddArea(chassis, cells, ranks));

    /// <summary>
    /// Both cases have columns 1.2 apart: three span 2.4 and four span 3.6, in equal parts to the
    /// left and right of zero.
    /// </summary>
    [Theory]
    [InlineData(3, -1.2f, 1.2f)]
    [InlineData(4, -1.8f, 1.8f)]
    public void Columns_lie_round_the_middle_and_rows_run_to_the_rear(int columns, float left, float right)
    {
        KrCargoGridSegment[,,] grid = Flatbed(new(columns, 2, 2)).CargoArea!.LoadingGrid;
        Assert.Equal(left, grid[0, 0, 0].position.X, 0.001f);
        Assert.Equal(right, grid[columns - 1, 0, 0].position.X, 0.001f);
        // The second level of the second row: the level shows in the height of 1.2, the row in the
        // negative Z towards the rear.
        Assert.True(Vector3.Distance(new Vector3(left, 1.2f, -1.95f), grid[0, 1, 1].position) < 0.001f);
    }

    /// <summary>
    /// Level by level; a piece needs something below each cell that it is put down on, and one that is too large has no place.
    /// </summary>
    [Fact]
    public void Goods_from_the_warehouse_fill_the_floor_first()
    {
        KrCargoAreaMobile area = Flatbed(new(2, 2, 2)).CargoArea!;
        string small = Kind("small"), wide = Kind("wide", new(2, 1, 1)), huge = Kind("huge", new(3, 1, 1));
        // Three cells in a row cannot fit into two columns, even on an empty bed.
        Assert.False(area.LoadFromStorage(Cargo.GetCargoData(huge)!));
        Assert.True(area.LoadFromStorage(Cargo.GetCargoData(wide)!));
        // The wide piece has used two of the eight cells. Six are left for single ones, three
        // pairs for wide ones and no row of three. Cells of the upper level count even where the
        // floor below them is still empty.
        Assert.Equal((0, 3, 6), (area.CountRoomFor(new(3, 1, 1)), area.CountRoomFor(new(2, 1, 1)), area.CountRoomFor(new(1, 1, 1))));
        // Two of the four complete the floor and two start the upper level side by side, which
        // leaves exactly one row for the wide piece that follows.
        for (int i = 0; i < 4; i++) Assert.True(area.LoadFromStorage(Cargo.GetCargoData(small)!));
        Assert.True(area.LoadFromStorage(Cargo.GetCargoData(wide)!));
        // Now 2 + 4 + 2 = 8 cells are taken and nothing more fits.
        Assert.False(area.LoadFromStorage(Cargo.GetCargoData(small)!));
        Assert.Equal(6, area.cargoObjects.Count);
        // Pieces higher than 1 belong to the upper level. On each level lie one wide and two small
        // pieces, hence three and three.
        Assert.Equal([1, 1, 1, 2, 2, 2], area.cargoObjects.Select(cargo => cargo!.Transform.LocalPosition.Y > 1 ? 2 : 1).Order());
    }

    /// <summary>A long piece is covered, too, when something stands on one end of it.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_hook_reaches_only_what_lies_on_top(int length)
    {
        // There is a single row and the long piece fills its floor, so the small one has to go on
        // top. With a length of 2 it covers one end and leaves the other open.
        KrCargoAreaMobile area = Flatbed(new(length, 2, 1)).CargoArea!;
        area.LoadFromStorage(Cargo.GetCargoData(Kind("long", new(length, 1, 1)))!);
        area.LoadFromStorage(Cargo.GetCargoData(Kind("small"))!);
        KrCargoObject below = area.cargoObjects[0]!, above = area.cargoObjects[1]!;
        Assert.False(below.TriggerActive);
        Assert.True(above.TriggerActive);
        // Taking the upper piece away must make the lower one reachable again without any further
        // call.
        area.Disconnect(above);
        Assert.True(below.TriggerActive);
        Assert.False(above.IsLoaded);
    }

    /// <summary>Loose cargo holds the truck back, whatever else lets it go meanwhile.</summary>
    [Fact]
    public void Straps_hold_everything_and_are_released_before_more_is_loaded()
    {
        KrVehicle truck = Flatbed(new(2, 1, 2));
        KrCargoAreaMobile area = truck.CargoArea!;
        KrCargoObject.CargoData small = Cargo.GetCargoData(Kind("small"))!;
        area.LoadFromStorage(small);
        area.FixateCargosToggle();
        Assert.True(area.cargoObjects[0]!.IsFixated);
        Assert.False(area.cargoObjects[0]!.IsFree);
        // Loading while strapped is not refused. It takes the straps off the whole load, so the
        // first piece is loose again too.
        area.LoadFromStorage(small);
        Assert.False(area.CargosFixated);
        Assert.All(area.cargoObjects, static cargo => Assert.True(cargo!.IsFree));
    }

    [Fact]
    public void Loose_cargo_falls_off_a_truck_that_lies_on_its_side()
    {
        KrCargoAreaMobile area = Flatbed(new(2, 1, 2)).CargoArea!;
        KrCargoObject.CargoData small = Cargo.GetCargoData(Kind("small"))!;
        area.LoadFromStorage(small);
        area.LoadFromStorage(small);
        area.Transform.Rotation = Turn.Euler(0, 0, 85);
        // Strapped before the first update, since a single update with loose cargo at 85 degrees
        // would already drop it.
        area.FixateCargosToggle();
        area.UpdateComponent();
        Assert.Equal(2, area.cargoObjects.Count);
        // The second toggle takes the straps off, and the same update now has to empty the bed.
        area.FixateCargosToggle();
        area.UpdateComponent();
        Assert.Empty(area.cargoObjects);
    }

    /// <summary>Also what is put into a rack that stands on it already.</summary>
    [Fact]
    public void A_truck_feels_the_weight_of_what_it_carries()
    {
        KrVehicle truck = Flatbed(new(2, 2, 2));
        // The mass is read from the body above the area in the scene, as that is the one that must
        // feel the load.
        Body body = truck.CargoArea!.GetInParents<Body>()!;
        float empty = body.Mass;
        string rack = Kind("rack", new(2, 1, 2), more: static root => root.Add<KrCargoFrameComponent>(static frame =>
        {
            frame.initOrder = KrBehaviour.InitOrder.Awake;
            frame.snapPoints = [new(0, 0.2f, 0)];
        }));
        truck.CargoArea.LoadFromStorage(Cargo.GetCargoData(rack)!);
        // The rack adds 1 to the mass.
        Assert.Equal(empty + 1, body.Mass, 0.01f);
        KrCargoFrameComponent frame = truck.CargoArea.cargoObjects[0]!.CargoFrame!;
        KrCargoObject panel = Put(Kind("small"), new(10, 0, 0));
        frame.Connect(panel);
        // The panel is connected to the rack and not to the bed, yet its weight must reach the
        // truck: 1 for the rack and 1 for the panel.
        Assert.Equal(empty + 2, body.Mass, 0.01f);
        frame.Disconnect(panel);
        Assert.Equal(empty + 1, body.Mass, 0.01f);
    }

    [Fact]
    public void Cargo_of_a_higher_rank_is_refused()
    {
        KrCargoAreaMobile area = Flatbed(new(2, 1, 2), KrMachineCategoryRank.Rank2).CargoArea!;
        KrCargoObject both = Put(Kind("both", rank: KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2), new(10, 0, 0));
        // Sharing Rank2 is not enough for an area: Rank1, which it lacks, makes it refuse the
        // piece. A hook is content with one common rank.
        Assert.False(area.CanConnect(both));
        // The refusal must also leave number 97 among the messages.
        Assert.Contains(97, Messages);
        Assert.True(area.CanConnect(Put(Kind("right", rank: KrMachineCategoryRank.Rank2), new(14, 0, 0))));
    }

    [Fact]
    public void A_load_is_found_again_with_its_straps_and_its_mission()
    {
        KrVehicle truck = Flatbed(new(2, 2, 2));
        KrCargoAreaMobile area = truck.CargoArea!;
        KrCargoObject.CargoData small = Cargo.GetCargoData(Kind("small"))!;
        area.LoadFromStorage(small);
        area.LoadFromStorage(small);
        KrCargoObject kept = area.cargoObjects[1]!;
        // The second piece is marked as a mission object, so the test also notices if the two come
        // back in the wrong order.
        kept.cargoRef.data.isMissionObject = true;
        kept.cargoRef.data.missionID = "house";
        Vector3 stood = kept.Transform.LocalPosition;
        string uid = kept.CargoUID;
        area.FixateCargosToggle();
        area.OnStore();
        KrMachineComponentPersistence record = area.componentData!;
        // Works on a copy, because disconnecting takes pieces out of the list that is being
        // walked.
        foreach (KrCargoObject? cargo in area.cargoObjects.ToArray())
        {
            area.ForceDisconnect(cargo);
            Cargo.DestroyCargoObject(cargo!.CargoUID);
        }
        Frames(2);
        // Shows that the bed is really empty, so that what is found later can come only from the
        // record.
        Assert.False(area.InUse);

        // OnRestore builds the load from componentData, so the stored record has to be in place
        // before the call.
        area.componentData = record;
        area.OnRestore();
        Assert.Equal(2, area.cargoObjects.Count);
        KrCargoObject found = area.cargoObjects[1]!;
        Assert.Equal(uid, found.CargoUID);
        Assert.Equal("house", found.cargoRef.data.missionID);
        Assert.True(found.IsFixated && found.IsLoaded);
        Assert.True(Vector3.Distance(stood, found.Transform.LocalPosition) < 0.001f);
        // The cells must be taken again as well. A restored piece that was listed but held no cell
        // would let the next one be put inside it.
        Assert.False(area.CheckForFreeSpaceAt(new(0, 0, 0), new(2, 1, 1), block: false));
    }
}
