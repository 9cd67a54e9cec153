/*
 * Tests the forks of a lifter, which take a marked piece, carry it and put it on the ground or
 * into a cargo area. Lifter builds the truck, with forks at a chosen height and a bed if cells are
 * given. A piece is first marked with SetTriggeredCargo and then taken with Press, or with Connect
 * where the button does not matter. Drive comes before that, as the button works for the machine
 * that is driven.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class ForksTests : LiftingFixture
{
    /// <summary>
    /// The blocking collider of the forks, kept by Lifter so that a test can see whether it is
    /// switched on.
    /// </summary>
    private BoxCollider solid = null!;

    /// <summary>Forks at the truck's nose, so high above the ground.</summary>
    private KrVehicle Lifter(float height = 0.15f, Int3 cells = default) => Truck((_, chassis) =>
    {
        // Built from the inside out: the guard needs the collider and the forks need the guard.
        var root = new SceneObject("forks", chassis);
        root.Transform.LocalPosition = new Vector3(0, height, 3.2f);
        solid = new SceneObject("solid", root).Add<BoxCollider>(static box => box.Size = new Vector3(0.8f, 0.05f, 1.2f));
        KrForkLiftForkTrigger guard = new SceneObject("guard", root).Add<KrForkLiftForkTrigger>(part =>
        {
            part.machineState = KrMachineState.Drive;
            part.forkCollider = solid;
        });
        KrCargoForkLiftComponent forks = root.Add<KrCargoForkLiftComponent>(part =>
        {
            part.machineState = KrMachineState.Drive;
            part.componentUID = 30;
            part.forkTriggerComponent = guard;
        });
        // Without cells the truck has no cargo area, and a load can only be put down in the world.
        if (cells != default) AddArea(chassis, cells);
    });

    [Fact]
    public void A_press_takes_a_piece_and_another_puts_it_down_at_any_height()
    {
        KrVehicle truck = Lifter(height: 3);
        Drive(truck);
        KrCargoForkLiftComponent forks = truck.GetInChildren<KrCargoForkLiftComponent>()!;
        // The forks were given no rank, and cargo of Rank4 must be accepted all the same.
        KrCargoObject heavy = Put(Kind("heavy", rank: KrMachineCategoryRank.Rank4), new(0, 0, 8));
        Assert.True(forks.SetTriggeredCargo(heavy));
        Press();
        Assert.Equal(heavy, forks.ConnectedCargo);
        // While carried the piece has no body of its own; it gets one again when it is put down.
        Assert.True(heavy.IsForked && !heavy.Body);
        Assert.Equal(heavy.forkOffset.position, heavy.Transform.LocalPosition);
        Assert.False(truck.CanExitMachine());
        // Loaded forks must not even mark a second piece.
        Assert.False(forks.SetTriggeredCargo(Put(Kind("other"), new(0, 0, 14))));

        // At a height of 3 the forks still let go, whereas a hook refuses to drop its load from
        // high up.
        Press();
        Assert.False(forks.CargoConnected);
        Assert.True(heavy.IsFree && heavy.Body);
        Assert.True(truck.CanExitMachine());
    }

    /// <summary>They pass through what they have put down until it has gone, also when it never leaves.</summary>
    [Fact]
    public void Forks_are_solid_again_when_their_load_has_gone()
    {
        KrVehicle truck = Lifter();
        Drive(truck);
        KrCargoForkLiftComponent forks = truck.GetInChildren<KrCargoForkLiftComponent>()!;
        KrCargoObject cargo = Put(Kind("small"), new(0, 0, 8));
        forks.SetTriggeredCargo(cargo);
        forks.Connect(cargo);
        forks.Disconnect(cargo);
        Frames(2);
        Assert.False(solid.Enabled);
        // A destroyed piece never reports that it left the forks, so they must notice by
        // themselves and not wait for an exit.
        Cargo.DestroyCargoObject(cargo.CargoUID);
        Frames(3);
        Assert.True(solid.Enabled);
    }

    [Fact]
    public void A_load_over_a_truck_is_handed_over_and_taken_back()
    {
        KrVehicle truck = Lifter(height: 0.4f, cells: new(1, 1, 1));
        Drive(truck);
        KrCargoForkLiftComponent forks = truck.GetInChildren<KrCargoForkLiftComponent>()!;
        KrCargoAreaMobile area = truck.CargoArea!;
        KrCargoObject cargo = Put(Kind("small"), new(0, 0, 8));
        forks.SetTriggeredCargo(cargo);
        forks.Connect(cargo);
        // Tells the area that the carried piece is over it. The next press then hands it over to
        // the bed and does not drop it.
        area.OnTriggerEnter(cargo.cargoTrigger!);
        Press();
        Assert.Equal([cargo], area.cargoObjects);
        Assert.False(forks.CargoConnected);

        Assert.True(forks.SetTriggeredCargo(cargo));
        Press();
        Assert.Equal(cargo, forks.ConnectedCargo);
        // Taking the piece back must also clear it from the area, or two carriers would hold it.
        Assert.Empty(area.cargoObjects);
        // No new trigger call is made: the area is still known as the place for this piece.
        Press();
        Assert.Equal([cargo], area.cargoObjects);
    }

    /// <summary>It was told to be lowered, though it stood on the floor already.</summary>
    [Fact]
    public void A_load_is_handed_over_when_only_its_far_end_is_over_the_floor()
    {
        KrVehicle truck = Lifter(height: 2, cells: new(1, 1, 1));
        Drive(truck);
        KrCargoForkLiftComponent forks = truck.GetInChildren<KrCargoForkLiftComponent>()!;
        KrCargoObject cargo = Put(Kind("small"), new(0, 0, 8));
        forks.SetTriggeredCargo(cargo);
        forks.Connect(cargo);
        truck.CargoArea!.OnTriggerEnter(cargo.cargoTrigger!);
        Press();
        // Two units up with nothing close below, the press is ignored and the forks keep their
        // load.
        Assert.Equal(cargo, forks.ConnectedCargo);

        cargo.Transform.LocalPosition = new(0, 0, 1);
        var floor = new SceneObject("floor");
        // Seen from the forks, the floor runs from Z = 1 to 3 and its top is 0.25 below them. A
        // piece one unit long whose middle is at Z = 1 lies over it with its far half only.
        floor.Transform.Position = forks.Transform.ToWorldPoint(new(0, -0.3f, 2));
        floor.Add<BoxCollider>(static box => box.Size = new Vector3(2, 0.1f, 2));
        cargo.triggerSize = new(1, 1, 1);
        Frames(2);
        Press();
        Assert.False(forks.CargoConnected);
        floor.Destroy();
    }

    /// <summary>They do not pass through it, though nobody has pressed the button. Forks that only stand below it leave it alone.</summary>
    [Fact]
    public void Forks_that_rise_under_a_piece_take_it_along()
    {
        KrVehicle truck = Lifter(height: 0.05f);
        Drive(truck);
        KrCargoForkLiftComponent forks = truck.GetInChildren<KrCargoForkLiftComponent>()!;
        KrCargoObject cargo = Put(Kind("small"), new(0, 0, 8));
        Assert.True(forks.SetTriggeredCargo(cargo));
        // The piece is marked and the forks stand still below it, which must not be enough to take
        // it.
        Frames(5);
        Assert.False(forks.CargoConnected);
        // Raises the forks by 0.2 in twenty small steps, a frame apart, so that the movement can
        // be noticed as a rise and not as one jump. No button is pressed.
        for (int i = 0; i < 20; i++)
        {
            forks.Transform.LocalPosition += new Vector3(0, 0.01f, 0);
            Frames(1);
        }
        Assert.Equal(cargo, forks.ConnectedCargo);
    }
}
