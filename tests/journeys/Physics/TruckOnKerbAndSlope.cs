/*
 * Drives the road train over a kerb and up a slope, then checks that it stops and stays there.
 * DriveTo steers and drives at each test of its condition and keeps the worst lean and bounce in
 * fields, which Play checks later. Those values run on from one stretch to the next, so where a
 * check stands decides what it covers.
 */
using System.Numerics;
using Kr.Engine;

namespace Journeys;

/// <summary>A loaded truck drives over a kerb, climbs a slope, stops there and stands still.</summary>
public sealed class TruckOnKerbAndSlope : Journey
{
    private const float Slope = 10 * MathF.PI / 180, Foot = 45;

    private OpenGround ground = null!;
    private RoadTrain train = null!;
    private float lean, bounce;

    protected override void Begin()
    {
        // Flat at 5 up to z = 45, then rising by tan 10°, about 0.176 per metre: at z = 85 the
        // road is some 7 m higher.
        ground = new OpenGround(-2, 6, static (_, z) => 5 + MathF.Max(0, z - Foot) * MathF.Tan(Slope));
        OpenGround.Block(new(0, 5, 15), new(8, 0.15f, 6));
        train = new RoadTrain(new(0, 5, -15));
    }

    protected override void Play()
    {
        Pass(2);
        CheckNear(5, train.Tractor.Position.Y, 0.05f, "the height of the standing truck");
        DriveTo(14.9f, 4);
        ground.Look(new(-9, 7.5f, 20), new(0, 6, 10));
        Picture("kerb");
        DriveTo(30, 4);
        // Checked before the slope, so it covers the flat road and the kerb at z = 12 to 18.
        Check(bounce < 1.5f, $"it does not jump off the kerb ({bounce} m/s up or down)");
        DriveTo(85, 8);
        while (train.Speed > 0.01f)
        {
            // Brake also steers, so it is called anew before each step. The torque of its last
            // call stays on the wheels and holds the truck through the pauses below.
            train.Brake();
            Step();
        }
        Pass(2);                                                         // it rocks on its springs
        Vector3 stopped = train.Tractor.Position;
        ground.Look(stopped + new Vector3(-14, 2, 4), stopped + new Vector3(0, 0, -5));
        Picture("slope");
        Pass(10);
        CheckNear(0, Vector3.Distance(stopped, train.Tractor.Position), 0.002f, "the way it creeps in ten seconds");
        CheckNear(0, train.Tractor.Position.X, 0.3f, "its place on the road");
        Check(lean < 3, $"the trailer stays upright ({lean} degrees)");
    }

    private void DriveTo(float z, float speed) => Until(() =>
    {
        train.Drive(speed);
        lean = MathF.Max(lean, MathF.Abs(train.Lean));
        // The climb that the slope itself demands is taken off, or 8 m/s uphill would count as 1.4
        // m/s of bounce.
        bounce = MathF.Max(bounce,
            MathF.Abs(train.Tractor.Velocity.Y
                - MathF.Max(0, train.Tractor.Velocity.Z) * (train.Tractor.Position.Z > Foot ? MathF.Tan(Slope) : 0)));
        return train.Tractor.Position.Z >= z;
    }, $"the truck reaches z = {z}", 40);
}
