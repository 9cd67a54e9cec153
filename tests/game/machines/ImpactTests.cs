/*
 * Checks two reactions of a machine: the speed it reports on hitting a wall, and how long its
 * engine sound keeps the revs up after work. The first test launches a truck at a wall and listens
 * to the controller's impact event; the second calls the sound component by hand, step by step,
 * and reads the revs it adds.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Sound;

namespace Game.Tests;

/// <summary>What a machine feels and makes heard when it hits something.</summary>
public sealed class ImpactTests : DrivingFixture
{
    private const float Speed = 6;

    /// <summary>Of an articulated truck only the front touches the wall, which has a body of its own.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(false, 2.2f)]
    [InlineData(true, 0)]
    [InlineData(true, 2.4f)]
    public void A_wall_is_felt_with_the_speed_of_the_machine(bool isArticulated, float aside)
    {
        // The wall is 3 m wide. Moved aside by 2.2 m it covers x = 0.7 to 3.7, so the truck meets
        // it with one side instead of its middle.
        Ground(-2, 4);
        KrVehicle truck = isArticulated ? Dumper(new(0, 0, 0)) : Tractor(new(0, 0, 0));
        Wall(new(aside, 0, 9), new(3, 4, 1));
        Drive(truck);
        float felt = 0;
        KrVehicleBase controller = truck.machineController!;
        // A crash can raise the event several times, so the largest value is kept. It stays 0 if
        // nothing is felt, which fails below.
        controller.OnImpact += () => felt = MathF.Max(felt, controller.localImpactVelocity.Length());
        // Each body gets the speed, or the parts of an articulated truck would pull at one another
        // before the wall is reached.
        foreach (Body body in truck.Object.GetAllInChildren<Body>()) body.Velocity = new(0, 0, Speed);
        for (int i = 0; i < 100; i++)
        {
            Pedals(truck, 0.3f, 0);
            Frames(1);
        }
        // For 6 m/s this allows 3 to 9: a part of the speed is enough, but a blow much harder than
        // the real one is not.
        Assert.InRange(felt, Speed / 2, Speed * 1.5f);
    }

    /// <summary>The levers rest for a moment between two moves: the engine does not drop to idling each time.</summary>
    [Fact]
    public void An_engine_keeps_its_working_speed_for_a_while()
    {
        Ground(-1, 1);
        KrVehicle truck = Tractor(new(0, 0, 0));
        KrEngineComponentSound load = truck.machineController!.Object.Add<KrEngineComponentSound>(sound =>
        {
            sound.machineState = KrMachineState.Always;
            sound.machine = truck;
            sound.rpmChangeRate = 5;
            sound.speedHoldTime = 4;
        });
        // The runs build on each other and must stay in this order. After one second of work, the
        // second run ends 2 s after the last request, inside the hold time of 4 s; the third ends
        // 8 s after it, when the revs must have dropped.
        float working = Run(1, isAsked: true), resting = Run(2, isAsked: false), idling = Run(6, isAsked: false);
        // Without this, an engine that adds no revs at all would pass the next check with 0 equal
        // to 0.
        Assert.True(working > 100);
        Assert.Equal(working, resting, 0.05f * working);
        Assert.Equal(0, idling, 10f);

        float Run(float seconds, bool isAsked)
        {
            int added = 0;
            // Counts 50 steps to a second.
            for (int i = 0; i < seconds * 50; i++)
            {
                if (isAsked) load.PlayContinuous(1, default);
                // Cleared before each update, so the value read after it is what the component
                // adds in this step and not a sum over steps.
                truck.machineController!.data[KrVehicleChannel.AddedRpm] = 0;
                load.FixedUpdateComponent();
                added = truck.machineController.data[KrVehicleChannel.AddedRpm] / 1000;
                Frames(1);
            }
            return added;
        }
    }
}
