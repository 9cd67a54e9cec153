/*
 * Tests racks, which are pieces of cargo that hold other pieces on fixed snap points. Rack puts
 * one into the world with two places, and the tests connect panels to it or call its trigger
 * handlers directly. They follow which places are free, what straps allow, and when a panel counts
 * as offered to the rack, which is read from its triggeredLoadingComponent. The last test puts the
 * rack on a truck and leaves finding the panel to the physics.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class CargoFrameTests : LiftingFixture
{
    /// <summary>
    /// Makes a rack with two places, half a unit left and right of its middle and 0.2 above its
    /// origin. Their order in the list decides which is filled first.
    /// </summary>
    private static KrCargoFrameComponent Rack() =>
        Put(Kind("rack", new(2, 2, 2), more: static root => root.Add<KrCargoFrameComponent>(static frame =>
        {
            frame.initOrder = KrBehaviour.InitOrder.Awake;
            frame.snapPoints = [new(-0.5f, 0.2f, 0), new(0.5f, 0.2f, 0)];
        })), new(0, 0, 10)).CargoFrame!;

    [Fact]
    public void Pieces_take_the_first_free_place_and_travel_with_the_frame()
    {
        KrCargoFrameComponent rack = Rack();
        string panel = Kind("panel");
        KrCargoObject first = Put(panel, new(10, 0, 0)), second = Put(panel, new(14, 0, 0)), third = Put(panel, new(18, 0, 0));
        rack.Connect(first);
        rack.Connect(second);
        // Both places are taken, so a third piece must be refused.
        Assert.False(rack.CanConnect(third));
        rack.Disconnect(first);
        rack.Connect(third);
        // The third piece gets the place at -0.5 that the first one left, not a new one behind the
        // second.
        Assert.Equal(-0.5f, third.Transform.LocalPosition.X, 0.001f);
        rack.Disconnect(third);
        // The second piece keeps its own place when the one before it is emptied; nothing moves
        // up.
        Assert.Equal([true, false], rack.InternalSnapPoints.Select(static place => place.isFree));
        rack.Transform.Position += new Vector3(0, 5, 0);
        // The piece must rise with the rack: 10 where the rack stood, 5 for the lift and 0.2 for
        // the snap point make 15.2.
        Assert.Equal(15.2f, second.Transform.Position.Y, 0.05f);
    }

    [Fact]
    public void A_rack_that_is_strapped_down_keeps_its_pieces_as_they_are()
    {
        KrCargoFrameComponent rack = Rack();
        KrCargoObject panel = Put(Kind("panel"), new(10, 0, 0));
        rack.Connect(panel);
        rack.FixateCargosToggle();
        Assert.True(panel.IsFixated);
        // One of the two places is still free, so it is the straps that cause the refusal and not
        // a lack of room.
        Assert.False(rack.CanConnect(Put("panel", new(14, 0, 0))));
        // Once the rack itself is strapped down, the toggle that would otherwise loosen the panel
        // must change nothing.
        rack.OwnCargoObject!.IsFixated = true;
        rack.FixateCargosToggle();
        Assert.True(panel.IsFixated && rack.CargosFixated);
    }

    /// <summary>It looks for pieces with several colliders: the posts let a piece out of one and into the next.</summary>
    [Fact]
    public void A_rack_offers_a_place_until_the_piece_has_left_all_its_colliders()
    {
        KrCargoFrameComponent rack = Rack();
        KrCargoObject panel = Put(Kind("panel"), new(10, 0, 0));
        Collider touching = panel.cargoTrigger!;
        // The same collider is reported twice, as happens when a piece touches two colliders of
        // the rack. After one exit it still touches the other, and only the second exit may end
        // the offer.
        rack.OnTriggerEnter(touching);
        rack.OnTriggerEnter(touching);
        rack.OnTriggerExit(touching);
        Assert.Same(rack, panel.triggeredLoadingComponent);
        rack.OnTriggerExit(touching);
        Assert.Null(panel.triggeredLoadingComponent);
    }

    /// <summary>There it has no body of its own, and the truck looks for cargo in the same place.</summary>
    [Fact]
    public void A_rack_on_a_truck_takes_what_hangs_over_it()
    {
        KrVehicle truck = Truck(static (_, chassis) => AddArea(chassis, new(2, 2, 2)));
        KrCargoFrameComponent rack = Rack();
        // A trigger box that hangs three units above the rack and moves with it, since it is the
        // rack's child. It reports to the rack through its frame field.
        var above = new SceneObject("above", rack.Object) { Layer = (int)KrLayer.MachineTrigger };
        above.Transform.LocalPosition = new Vector3(0, 3, 0);
        above.Add<BoxCollider>(static box =>
        {
            box.IsTrigger = true;
            box.Size = new Vector3(2, 1, 2);
        });
        above.Add<KrCargoFrameTrigger>(trigger => trigger.frame = rack);
        truck.CargoArea!.Connect(rack.OwnCargoObject);
        // Loaded cargo gives up its body, so the rack has to notice pieces without one.
        Assert.False(rack.Object.Get<Body>());

        KrCargoObject panel = Put(Kind("panel"), new(20, 0, 0));
        // Without gravity the panel stays inside the box for the three frames in which the contact
        // must be noticed.
        panel.Body!.UseGravity = false;
        panel.Transform.Position = above.Transform.Position;
        Frames(3);
        // The truck's own area must not have claimed the panel in place of the rack.
        Assert.Same(rack, panel.triggeredLoadingComponent);
    }
}
