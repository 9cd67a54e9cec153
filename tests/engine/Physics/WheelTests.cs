using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public sealed class WheelTests : PhysicsTest
{
    private const float Slope = 15 * MathF.PI / 180;

    /// <summary>A car of 2 t on four wheels.</summary>
    private static (Body Car, Wheel[] Wheels) Car(Vector3 at)
    {
        Body car = Block(at, 2, V(1.8f, 0.6f, 4), layer: 1);
        car.CenterOfMass = V(0, -0.2f, 0);
        var wheels = new Wheel[4];
        for (int i = 0; i < 4; i++)
        {
            var o = new SceneObject("wheel", car.Object) { Layer = 2 };
            o.Transform.LocalPosition = V(i % 2 * 1.6f - 0.8f, 0, i / 2 * 2.8f - 1.4f);
            wheels[i] = o.Add<Wheel>(w =>
            {
                w.Radius = 0.4f;
                w.SpringRate = 60;
                w.DamperRate = 6;
            });
        }
        return (car, wheels);
    }

    [Fact]
    public void A_braked_car_stands_on_a_slope_and_rolls_when_let_go()
    {
        var o = new SceneObject("hill");
        o.Transform.Position = V(-25, 0, -25);
        var heights = new float[33 * 33];
        for (int i = 0; i < heights.Length; i++) heights[i] = i / 33 * 50f / 32 * MathF.Tan(Slope);
        o.Add<GroundCollider>(g => g.Size = 50).SetHeights(heights);
        (Body car, Wheel[] wheels) = Car(V(0, 25 * MathF.Tan(Slope) + 0.8f, 0));
        car.Rotation = Turn.Euler(-15, 0, 0);
        foreach (Wheel w in wheels) w.BrakeTorque = 5;
        Steps(100);
        Vector3 parked = car.Position;
        Steps(500);
        Near(parked, car.Position, 0.002f);
        Assert.Equal(2 * 9.81f * MathF.Cos(Slope), wheels.Sum(w => w.Load), 0.5f);
        Assert.Equal(2 * 9.81f * MathF.Sin(Slope), wheels.Sum(w => w.TyreForce.Y), 0.3f);
        foreach (Wheel w in wheels) w.BrakeTorque = 0;
        car.WakeUp();
        Steps(100);
        Assert.Equal(-9.81f * MathF.Sin(Slope) * 2, Vector3.Dot(car.Velocity, car.Transform.Forward), 0.5f);
    }

    [Fact]
    public void Torque_drives_steering_turns_and_brakes_stop()
    {
        Flat();
        (Body car, Wheel[] wheels) = Car(V(0, 0.9f, -15));
        Steps(50);
        foreach (Wheel w in wheels) w.DriveTorque = 0.4f;                // 1 kN each: 2 m/s²
        Steps(100);
        Assert.Equal(4, car.Velocity.Z, 0.5f);
        Assert.All(wheels, w => Assert.Equal(car.Velocity.Z / 0.4f, w.AngularVelocity, 0.5f));
        foreach (Wheel w in wheels) w.DriveTorque = 0;
        wheels[2].SteerAngle = 20;
        wheels[3].SteerAngle = 20;
        Steps(60);
        Assert.InRange(car.Transform.Euler.Y, 15, 90);                   // to the right
        Assert.True(car.Position.X > 0.3f);
        foreach (Wheel w in wheels) w.BrakeTorque = 10;
        Vector3 from = car.Position;
        Steps(100);
        Assert.True(car.Velocity.Length() < 0.01f);
        Assert.InRange(Vector3.Distance(from, car.Position), 0.4f, 2);   // 4 m/s at 0.7 to 0.9 g
    }

    /// <summary>Boards round fresh concrete: a truck leans on them with its wheels, and whoever is inside already gets out.</summary>
    [Fact]
    public void Wheels_stop_at_a_low_edge_from_outside_only()
    {
        Flat();
        var edge = new SceneObject("board");
        edge.Transform.SetPose(V(0, 0, 5), Turn.Euler(0, 180, 0));
        edge.Add<WheelStop>(stop => stop.Length = 10);
        (Body car, Wheel[] wheels) = Car(V(0, 0.9f, -2));
        Drive(3, 400);
        Assert.InRange(car.Position.Z + 1.4f, 4.4f, 5); // its front wheels
        Drive(-3, 100);
        Assert.True(car.Position.Z < 2, "it backs off again");
        car.Position = V(0, 0.9f, 12);
        Drive(-3, 500);
        Assert.True(car.Position.Z < 2, "it leaves from inside");
        edge.Transform.Position = V(0, -0.4f, 5); // in a pit beside which it drives
        Drive(3, 500);
        Assert.True(car.Position.Z > 6, "nothing holds a wheel above the edge");

        void Drive(float speed, int steps)
        {
            foreach (Wheel w in wheels)
            {
                w.BrakeTarget = speed / 0.4f;
                w.BrakeTorque = 2;
            }
            Steps(steps);
        }
    }

    [Fact]
    public void A_wheel_rolls_up_a_kerb_without_a_jolt()
    {
        Flat();
        Box(V(0, 0.075f, 5), V(10, 0.15f, 10));
        (Body car, Wheel[] wheels) = Car(V(0, 0.9f, -8));
        float steepest = 0;
        for (int i = 0; i < 350; i++)
        {
            foreach (Wheel w in wheels)
            {
                w.BrakeTarget = 2 / 0.4f;
                w.BrakeTorque = 2;
            }
            Steps(1);
            if (i > 50) steepest = MathF.Max(steepest, MathF.Abs(car.Velocity.Y));
        }
        Assert.True(car.Position.Z > 4);
        Assert.InRange(steepest, 0.05f, 0.7f);
        Assert.Equal(0.15f, wheels.Average(w => w.ContactPoint.Y), 0.01f);
        wheels[0].GetPose(out Vector3 shown, out _);
        Assert.Equal(wheels[0].ContactPoint.Y + 0.4f, shown.Y, 0.01f);
    }

    [Fact]
    public void A_parked_car_sleeps_and_follows_when_its_ground_sinks()
    {
        List<GroundCollider> cells = Flat();
        (Body car, Wheel[] wheels) = Car(V(12, 0.9f, 12));
        foreach (Wheel w in wheels) w.BrakeTorque = 1;
        Steps(300);
        Assert.True(car.IsSleeping);
        float parked = car.Position.Y;
        cells[3].SetHeights(Enumerable.Repeat(-1f, 289).ToArray());
        Steps(300);
        Assert.Equal(parked - 1, car.Position.Y, 0.01f);
        car.Transform.Position = V(-12, 30, -12);                        // far from the ground it knew
        Steps(1);
        Assert.All(wheels, w => Assert.False(w.IsGrounded));
        Assert.Equal(0, car.Velocity.Y, 0.3f);
    }

    [Fact]
    public void Wheels_stand_on_a_moving_body_and_push_it_back()
    {
        foreach (GroundCollider ice in Flat()) ice.Friction = 0;
        Body raft = Block(V(3, 0.5f, 3), 4, V(3, 1, 8));
        raft.Get<BoxCollider>()!.Friction = 0;
        (Body car, Wheel[] wheels) = Car(V(3, 2, 3));
        Steps(50);
        foreach (Wheel w in wheels) w.DriveTorque = 0.4f;
        Steps(25);
        Assert.True(car.Velocity.Z > 0.3f);
        Assert.Equal(-car.Velocity.Z / 2, raft.Velocity.Z, 0.05f);
    }
}
