/*
 * Checks that the transport area on a trailer reports a digger standing on it, but not a tractor
 * that is close enough to be coupled. The constructor builds the trailer with its trigger, and
 * each test adds one machine and lets some frames pass.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>The deck of a low loader reaches as far as its neck, below which the tractor backs up.</summary>
public sealed class TransportDeckTests : DrivingFixture
{
    private const float Kingpin = 20, PlateOfTractor = -3.855f;

    private readonly KrTrailer trailer;

    public TransportDeckTests()
    {
        Ground(-2, 6);
        trailer = Semitrailer(new(0, 0, Kingpin));
        SceneObject deck = trailer.MainTransform!.Object.AddChild("deck");
        deck.Layer = (int)KrLayer.MachineTrigger;
        // With its length of 6.5 the box runs from -7.75 to -1.25 along the parent's z axis.
        deck.Transform.LocalPosition = new(0, 3.3f, -4.5f);
        deck.Add<BoxCollider>(static box =>
        {
            box.IsTrigger = true;
            box.Size = new(2.4f, 6, 6.5f);
        });
        deck.Add<KrMachineTransportArea>(area => area.machine = trailer);
    }

    [Fact]
    public void A_tractor_that_is_backed_up_to_a_trailer_does_not_stand_on_its_deck()
    {
        // The offset is negative, so subtracting it puts the tractor at 23.855, ahead of the
        // kingpin.
        KrVehicle tractor = Tractor(new(0, 0, Kingpin - PlateOfTractor));
        Drive(tractor);
        Frames(20);
        Assert.True(tractor.GetInChildren<KrMachineCouplingActive>()!.IsTriggered, "it can be coupled");
        Assert.False(tractor.IsOnTransportArea);
    }

    [Fact]
    public void A_digger_on_the_deck_stands_there()
    {
        KrVehicle digger = Excavator(new(0, 3.6f, Kingpin - 4));
        Frames(60);
        Assert.True(digger.IsOnTransportArea);
    }
}
