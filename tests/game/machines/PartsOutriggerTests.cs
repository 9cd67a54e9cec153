/*
 * Tests how the legs of a mobile crane lift it, hold it and set it down, how they wait for each
 * other on uneven ground, and what follows when one finds no ground. Each test first calls Crane,
 * which builds the machine, lays a slab under each leg and one under the belly, and lets a second
 * pass. A change of machine state, or an attempt to uncouple, then sets the legs moving. Simulated
 * time runs on, and the test reads the legs through the shared list, where the index tells which
 * corner a leg stands at.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>A crane of 25 tonnes that stands on its belly, half a metre high, and lifts itself on four legs.</summary>
public sealed class PartsOutriggerTests : PartsFixture
{
    /// <summary>
    /// Height from which the tests measure the tops of the slabs. Legs usually find ground at 9.8,
    /// while the belly rests at 10.5.
    /// </summary>
    private const float Floor = 9.5f;

    /// <summary>
    /// Crane fills this in index order: 0 stands at (-1.8, 2.5) in x and z, 3 at (1.8, -2.5). A
    /// second call of Crane in one test would append four more and link the legs of both machines.
    /// </summary>
    private readonly List<KrMovementComponent> legs = [];

    private KrVehicle Crane(Func<int, float> groundBelow)
    {
        KrVehicle crane = Build<KrVehicle>(KrMachine.MachineID.BR_M60_MobileCrane, KrMachineDriveType.Wheel, (machine, chassis) =>
        {
            machine.hasStabilizer = true;
            Body body = chassis.Get<Body>()!;
            body.Mass = 25;
            body.UseGravity = true;
            Add<Part>(chassis, "wheels", KrMachineState.Drive);
            Add<Part>(chassis, "crane", KrMachineState.Function1);
            for (int i = 0; i < 4; i++)
            {
                Vector3 place = new(i % 2 == 0 ? -1.8f : 1.8f, 1, i < 2 ? 2.5f : -2.5f);
                legs.Add(Moving(chassis, $"leg{i}", place, -Vector3.UnitY, Vector3.UnitZ, new(0.4f, 0.6f, 0.4f), Vector3.Zero, leg =>
                {
                    leg.movementType = KrMovementComponent.KrMovementType.Translation;
                    leg.highLimit = 1.4f;
                    leg.machineState = KrMachineState.Active;
                    leg.isStabilizer = true;
                    leg.stabilizerPosition = place - new Vector3(0, 0.3f, 0);
                    leg.maxSpeed = 0.4f;
                    leg.limitLerpRange = 0.05f;
                    leg.autoInputRetractDirection = KrMovementComponent.AutoInputDirection.Negative;
                    leg.inputAxis_krDefault = "Stick3Vertical";
                    leg.inputAxis_SaeEuro = "Stick3Vertical";
                }));
            }
            // Runs after the loop because each leg needs the other three, and they must exist by
            // then.
            foreach (KrMovementComponent leg in legs) leg.connectedStabilizers = [.. legs.Where(other => other != leg)];
        });
        // Uses the same corner formula as the legs above, so that slab i lies under leg i. Change
        // both together.
        for (int i = 0; i < 4; i++)
            Slab(crane.Transform.Position + new Vector3(i % 2 == 0 ? -1.8f : 1.8f, 0, i < 2 ? 2.5f : -2.5f), 1, groundBelow(i));
        // The belly slab reaches one metre to each side and the leg slabs begin at 1.3, so they do
        // not touch.
        Slab(crane.Transform.Position, 2, Floor + 0.5f + 0.5f);
        Drive(crane);
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Seconds(1);
        return crane;
    }

    private static void Slab(Vector3 at, float width, float top)
    {
        var slab = new SceneObject("slab");
        // The box is one metre high, so its centre lies half a metre below the wanted top: a top
        // of 9.8 gives 9.3. The height in the given position is ignored.
        slab.Transform.Position = new(at.X, top - 0.5f, at.Z);
        slab.Add<BoxCollider>(b => b.Size = new(width, 1, width));
    }

    /// <summary>The message says that they come out, also at the second attempt.</summary>
    [Fact]
    public void Whoever_uncouples_again_and_again_still_gets_the_legs_set_out()
    {
        KrVehicle trailer = Crane(_ => Floor + 0.3f);
        KrMachineCouplingPassive pin = trailer.Object.Add<KrMachineCouplingPassive>(pin => pin.machine = trailer);
        pin.SetupConnection(new SceneObject("tractor").Add<KrMachineCouplingActive>(plate => plate.machine = trailer));
        // Nothing else here asks for the legs. If each refused attempt merely reversed them, the
        // even number of four would leave them where they began.
        for (int attempt = 0; attempt < 4; attempt++)
        {
            Assert.False(pin.CanDisconnectCoupling());
            Seconds(0.5f);
        }
        Seconds(8);
        Assert.True(pin.CanDisconnectCoupling());
    }

    [Fact]
    public void Legs_lift_a_machine_hold_it_and_set_it_down()
    {
        KrVehicle crane = Crane(_ => Floor + 0.3f);
        // Read after the crane has settled and before the legs move, as both the lift and the
        // return are measured against it.
        float parked = crane.GetPosition().Y;
        crane.CycleThroughMachineStates();
        Seconds(8);
        Assert.True(crane.isStabilized && legs.TrueForAll(leg => leg.FinalPositionReached && !leg.IsAutoMoving));
        Assert.Equal(KrMachineState.Function1, crane.currentMachineState);
        float lifted = crane.GetPosition().Y;
        Assert.True(lifted > parked + 0.25f, $"from {parked} to {lifted}");
        Assert.True(crane.MainTransform!.Up.Y > 0.9999f, "it stands level");
        Seconds(5);
        Assert.Equal(lifted, crane.GetPosition().Y, 0.001f);

        crane.CycleThroughMachineStates();
        Assert.Equal(KrMachineState.Drive, crane.currentMachineState);
        float fastest = 0;
        // Goes frame by frame so that a short peak in speed is not missed between two readings.
        for (int i = 0; i < 400; i++)
        {
            Frames(1);
            fastest = MathF.Max(fastest, crane.machineController!.Get<Body>()!.Velocity.Length());
        }
        Assert.Equal(parked, crane.GetPosition().Y, 0.01f);
        Assert.True(legs.TrueForAll(leg => leg.state < 0.02f && !leg.IsStabilized) && !crane.isStabilized);
        Assert.True(fastest < 0.8f, $"it comes down gently, not at {fastest} m/s");
    }

    [Fact]
    public void Legs_on_uneven_ground_wait_for_each_other()
    {
        // The ground under leg 0 is 0.3 m higher than under the others, so this leg touches first.
        KrVehicle crane = Crane(i => Floor + (i == 0 ? 0.5f : 0.2f));
        crane.CycleThroughMachineStates();
        bool waited = false;
        for (int i = 0; i < 500 && !crane.isStabilized; i++)
        {
            Frames(1);
            Assert.True(crane.MainTransform!.Up.Y > 0.995f, "it does not lean");
            // Stays true once a single frame shows leg 0 on the ground, not yet counted as
            // stabilized, while leg 1 is still in the air.
            waited |= legs[0].IsColliding && !legs[0].IsStabilized && !legs[1].IsColliding;
        }
        Assert.True(waited && crane.isStabilized);
    }

    [Fact]
    public void A_leg_over_a_pit_has_all_of_them_taken_in_again()
    {
        // The pit under leg 3 ends at 5, which is 4.8 m below the other slabs and far beyond the
        // leg's limit of 1.4.
        KrVehicle crane = Crane(i => i == 3 ? 5 : Floor + 0.3f);
        crane.CycleThroughMachineStates();
        Seconds(6);
        Assert.True(legs[3].state > 0.9f && !crane.isStabilized);
        // No command is given in this time, so the machine itself must take the legs in and go
        // back to Drive.
        Seconds(14);
        Assert.True(legs.TrueForAll(leg => leg.state < 0.02f), string.Join(" ", legs.Select(leg => leg.state)));
        Assert.Equal(KrMachineState.Drive, crane.currentMachineState);
    }
}
