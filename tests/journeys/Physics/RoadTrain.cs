using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>A tractor with a loaded semitrailer, 40 t together, and a driver who keeps to the middle of the road.</summary>
internal sealed class RoadTrain
{
    private const float Gravity = 9.81f;

    public readonly Body Tractor, Trailer;
    private readonly List<Wheel> driven = [], steered = [], all = [];

    public RoadTrain(Vector3 at)
    {
        SceneObject tractor = Models.Create("DROVIK_VX_Tractor")!, trailer = Models.Create("Sundrel_H44_Semitrailer_Halfpipe")!;
        tractor.Transform.Position = at;
        Vector3 plate = tractor.Get<ModelRig>()!["Coupling"].Transform.Position;
        trailer.Transform.Position = plate - trailer.Get<ModelRig>()!["Coupling"].Transform.Position;
        Tractor = AddBody(tractor, 9, new(0, 1, -1.6f), new(2.4f, 1.1f, 6.4f), new(0, 1.1f, -2.3f));
        Trailer = AddBody(trailer, 31, new(0, 1.8f, -3.9f), new(2.4f, 2, 8.6f), new(0, 2, -3.3f));

        // The plate carries the trailer upright: it turns and pitches freely, but rolls with the tractor.
        trailer.Add<ConfigurableJoint>(j =>
        {
            j.ConnectedBody = Tractor;
            j.Anchor = trailer.Transform.ToLocalPoint(plate);
            j.Axis = Vector3.UnitY;
            j.SecondaryAxis = Vector3.UnitZ;
            j.AngularXMotion = JointMotion.Free;
            j.AngularZMotion = JointMotion.Free;
            j.AngularYMotion = JointMotion.Limited;
            j.AngularYLimit = new(3);
        });
        AddWheels(tractor, Tractor, (9 + 13) * Gravity / 6);             // 13 t of the trailer stand on the plate
        AddWheels(trailer, Trailer, 18 * Gravity / 6);
    }

    private static Body AddBody(SceneObject machine, float mass, Vector3 center, Vector3 size, Vector3 middle)
    {
        machine.Layer = 1;
        machine.Add<BoxCollider>(b =>
        {
            b.Size = size;
            b.Center = middle;
        });
        return machine.Add<Body>(b =>
        {
            b.Mass = mass;
            b.CenterOfMass = center;
            b.Interpolate = true;
        });
    }

    private void AddWheels(SceneObject machine, Body body, float load)
    {
        foreach (SceneObject part in machine.Get<ModelRig>()!.Parts
            .Where(p => p.Name.StartsWith("Wheel", StringComparison.Ordinal)).ToArray())
        {
            Wheel wheel = RollingWheel.Add(part, body, load);
            all.Add(wheel);
            if (part.Name.Contains("Rear")) driven.Add(wheel);
            if (part.Name.Contains("Front")) steered.Add(wheel);
        }
    }

    /// <summary>Metres per second.</summary>
    public float Speed => Vector3.Dot(Tractor.Velocity, Tractor.Transform.Forward);

    /// <summary>Degrees by which the trailer leans to one side.</summary>
    public float Lean => MathF.Asin(Trailer.Transform.Right.Y) * 180 / MathF.PI;

    /// <summary>Drives towards +z at this speed for one step.</summary>
    public void Drive(float speed)
    {
        Steer();
        float torque = Math.Clamp((speed - Speed) * 10, -4, 12);         // kN m at each wheel
        foreach (Wheel wheel in all)
        {
            wheel.DriveTorque = 0;
            wheel.BrakeTorque = 0;
        }
        foreach (Wheel wheel in driven) wheel.DriveTorque = torque;
    }

    public void Brake()
    {
        Steer();
        foreach (Wheel wheel in all)
        {
            wheel.DriveTorque = 0;
            wheel.BrakeTorque = 25;
        }
    }

    private void Steer()
    {
        float angle = Math.Clamp(-3 * Tractor.Position.X - 30 * Tractor.Transform.Forward.X, -20, 20);
        foreach (Wheel wheel in steered) wheel.SteerAngle = angle;
    }
}
