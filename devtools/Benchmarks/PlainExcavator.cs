/*
 * Builds a chain of jointed bodies, from the undercarriage over the upper part, boom and stick to
 * the bucket, and sets it on eight wheels. The constructor makes the bodies from the root
 * outwards, bends the arm, hinges each body to the one before it and then mounts the wheels.
 * Afterwards a caller moves the machine with Drive for the two tracks and Turn for a single joint.
 * Both only set targets, which the physics works towards in its later steps.
 */
using System.Numerics;
using Kr.Engine;

namespace Groundwork.Benchmarks;

/// <summary>A tracked excavator of 36 t without looks: what the physics of a working machine costs.</summary>
internal sealed class PlainExcavator
{
    /// <summary>
    /// Hinge gives each joint the holding drive. Turn replaces it with the moving one and nothing
    /// here puts it back, so a joint once turned stays under speed control.
    /// </summary>
    private static readonly JointDrive holding = new(1e9f, 1, 9_999_999), moving = new(0, 9999, 1200);

    public readonly Body Under, Upper;
    public readonly ConfigurableJoint Swing, Boom, Stick, Bucket;
    private readonly List<Wheel> left = [], right = [];

    public PlainExcavator(Vector3 at)
    {
        var root = new SceneObject("Excavator") { Layer = 1 };
        root.Transform.Position = at;
        // The masses of the five bodies add up to 35.9, wheels not counted, so the unit is the
        // tonne.
        Under = Add(root, new(3.2f, 0.8f, 4.5f), new(0, 0.9f, 0), 13);
        Upper = Part(Under.Object, new(0, 1.4f, 0), new(3, 1.8f, 4.5f), new(0, 1, -1.2f), 16);
        // Each box of the arm is shifted by half its length, which puts the part's origin at its
        // hinge: the boom is 6.4 long with its centre at 3.2, and the stick begins at 6.4.
        Body boom = Part(Upper.Object, new(0, 0.5f, 0.4f), new(0.6f, 0.6f, 6.4f), new(0, 0, 3.2f), 4);
        Body stick = Part(boom.Object, new(0, 0, 6.4f), new(0.6f, 0.6f, 3.2f), new(0, 0, 1.6f), 1.7f);
        Body bucket = Part(stick.Object, new(0, 0, 3.2f), new(1.4f, 0.6f, 1.5f), new(0, 0, 0.75f), 1.2f);
        // The angles add up along the arm: the boom rises by 35 degrees, the stick points 68 below
        // the horizontal and the bucket, at 114, curls back towards the machine.
        boom.Transform.LocalEuler = new(-35, 0, 0);
        stick.Transform.LocalEuler = new(103, 0, 0);
        bucket.Transform.LocalEuler = new(46, 0, 0);
        Swing = Hinge(Upper, Under, Vector3.UnitY);
        Boom = Hinge(boom, Upper, -Vector3.UnitX);
        Stick = Hinge(stick, boom, -Vector3.UnitX);
        Bucket = Hinge(bucket, stick, -Vector3.UnitX);
        for (int i = 0; i < 4; i++)
        {
            left.Add(Track(new(-1.3f, 0.6f, -1.8f + 1.2f * i)));
            right.Add(Track(new(1.3f, 0.6f, -1.8f + 1.2f * i)));
        }
        // Comes after the wheels are in their lists, as Drive reaches them only there; it brakes
        // them to a standstill.
        Drive(0, 0);
    }

    private static Body Part(SceneObject parent, Vector3 at, Vector3 size, Vector3 center, float mass)
    {
        var part = new SceneObject("Part", parent) { Layer = 1 };
        part.Transform.LocalPosition = at;
        return Add(part, size, center, mass);
    }

    private static Body Add(SceneObject part, Vector3 size, Vector3 center, float mass)
    {
        part.Add<BoxCollider>(b =>
        {
            b.Size = size;
            b.Center = center;
        });
        return part.Add<Body>(b =>
        {
            b.Mass = mass;
            b.Interpolate = true;
        });
    }

    private static ConfigurableJoint Hinge(Body part, Body parent, Vector3 axis) => part.Object.Add<ConfigurableJoint>(j =>
    {
        j.ConnectedBody = parent;
        j.Axis = axis;
        j.SecondaryAxis = Vector3.UnitZ;
        j.AngularXMotion = JointMotion.Free;
        j.AngularXDrive = holding;
    });

    private Wheel Track(Vector3 at)
    {
        var wheel = new SceneObject("Wheel", Under.Object) { Layer = 2 };
        wheel.Transform.LocalPosition = at;
        return wheel.Add<Wheel>(w =>
        {
            w.Radius = 0.45f;
            w.SuspensionDistance = 0.15f;
            w.SpringRate = 2000;
            w.DamperRate = 250;
            w.Mass = 0.6f;
            w.SidewaysGrip = 0.6f;
        });
    }

    /// <summary>Runs the tracks at speeds in metres per second.</summary>
    public void Drive(float leftSpeed, float rightSpeed)
    {
        foreach (Wheel w in left)
        {
            // Speed over radius is the wheel's turning speed: 1 m/s at 0.45 m gives 2.2 radians
            // per second.
            w.BrakeTarget = leftSpeed / w.Radius;
            w.BrakeTorque = 60;
        }
        foreach (Wheel w in right)
        {
            w.BrakeTarget = rightSpeed / w.Radius;
            w.BrakeTorque = 60;
        }
    }

    public static void Turn(ConfigurableJoint joint, float speed)
    {
        joint.AngularXDrive = moving;
        joint.TargetAngularVelocity = new(speed, 0, 0);
    }
}
