/*
 * Tests two abilities of cars by what they do to the body: springs that lift it on request, and
 * air that presses it down at speed. Both let the car settle first and compare later values with
 * that resting state.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>What cars can do that trucks can't.</summary>
public sealed class CarTests : FleetFixture
{
    [Fact]
    public void The_company_car_stands_higher_when_its_springs_are_raised()
    {
        KrMachine car = Drive(KrMachine.MachineID.KR_SUV);
        KrMachineLowriderComponent springs = car.GetInChildren<KrMachineLowriderComponent>()!;
        Seconds(2);
        float usual = car.GetPosition().Y;
        springs.ContextMenuItemToggleSuspension();
        Seconds(4);
        Assert.InRange(car.GetPosition().Y - usual, 0.08f, 0.3f);
        Assert.True(car.MainTransform!.Up.Y > 0.999f, "it leans");
        // The same call toggles, so a second one must bring the car back to its usual height
        // within 1 cm.
        springs.ContextMenuItemToggleSuspension();
        Seconds(4);
        Assert.Equal(usual, car.GetPosition().Y, 0.01f);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Air_presses_the_fast_car_to_the_road()
    {
        KrMachine car = Drive(KrMachine.MachineID.KR_SportsCar);
        Seconds(2);
        float resting = Load(car);
        Body body = car.machineController!.Get<Body>()!;
        for (int i = 0; i < 30; i++)
        {
            // The speed is set anew in each step, 50 m/s or 180 km/h, so that drag can't slow the
            // car. The vertical part is kept, or the springs could not give way under the added
            // load.
            body.Velocity = new Vector3(0, body.Velocity.Y, 50);
            Seconds(Clock.Step);
        }
        Assert.InRange(Load(car) / resting, 1.15f, 1.8f);
    }

    /// <summary>
    /// The sum over the wheels is what the car presses on the ground, however it is spread between
    /// the axles.
    /// </summary>
    private static float Load(KrMachine car) => car.machineController!.wheelState.Sum(static wheel => wheel.wheelCol.Load);
}
