/*
 * Builds an excavator out of five bodies in a chain, from undercarriage over house, boom and stick
 * to bucket, each joined to the one before, and stands it on eight wheels. Joints begin by holding
 * their angle. Callers turn swing, boom and stick through Move, which changes a joint between
 * holding and moving; the bucket's joint is not kept, so it stays as built.
 */
using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>An excavator of 49 t whose house, boom, stick and bucket are bodies held by joints.</summary>
internal sealed class Excavator
{
    /// <summary>
    /// Holding pulls hard towards a target angle; moving has no such pull and only follows a target
    /// speed.
    /// </summary>
    private static readonly JointDrive holding = new(1e9f, 1, 9_999_999), moving = new(0, 99_999, 3000);

    public readonly ConfigurableJoint Swing, Boom, Stick;
    public readonly Body Under, Bucket;

    public Excavator(Vector3 at)
    {
        SceneObject root = Models.Create("Ostrin_E49_Excavator")!;
        root.Transform.Position = at;
        ModelRig rig = root.Get<ModelRig>()!;
        // The five masses, 17, 21, 6, 3 and 2, add up to the 49 t.
        Under = AddBody(root, 17, new(3, 0.7f, 4.4f), new(0, 0.8f, 0));
        Body house = AddBody(rig["House"], 21, new(3, 1.6f, 4.6f), new(0, 0.9f, -1.3f));
        Body boom = AddBody(rig["Boom"], 6, new(0.7f, 0.7f, 7), new(0, 0.8f, 3.4f));
        Body stick = AddBody(rig["Stick"], 3, new(0.5f, 0.6f, 4.2f), new(0, 0.2f, 1.4f));
        Bucket = AddBody(rig["Bucket"], 2, new(1.6f, 1.2f, 1.4f), new(0, 0.2f, 0.9f));
        Swing = Join(house, Under, Vector3.UnitY);
        // The axis points to -X, which turns round the sign of the speed given to Move, compared
        // with an axis along +X.
        Boom = Join(boom, house, -Vector3.UnitX);
        Stick = Join(stick, boom, -Vector3.UnitX);
        Join(Bucket, stick, -Vector3.UnitX);
        // Four wheels a side, at Z -2.1, -0.7, 0.7 and 2.1. They hang on Under, which therefore
        // has to exist by now.
        foreach (float x in new[] { -1.4f, 1.4f }) for (int i = 0; i < 4; i++) AddTrackWheel(new(x, 0.65f, -2.1f + 1.4f * i));
    }

    private static Body AddBody(SceneObject part, float mass, Vector3 size, Vector3 middle)
    {
        part.Layer = 1;
        part.Add<BoxCollider>(b =>
        {
            b.Size = size;
            b.Center = middle;
        });
        return part.Add<Body>(b =>
        {
            b.Mass = mass;
            b.Interpolate = true;
        });
    }

    private static ConfigurableJoint Join(Body part, Body parent, Vector3 axis) => part.Object.Add<ConfigurableJoint>(j =>
    {
        j.ConnectedBody = parent;
        j.Axis = axis;
        // Stands at right angles to both axes in use, Y and X, as a second axis must.
        j.SecondaryAxis = Vector3.UnitZ;
        j.AngularXMotion = JointMotion.Free;
        j.AngularXDrive = holding;
    });

    private void AddTrackWheel(Vector3 at)
    {
        var mount = new SceneObject("TrackWheel", Under.Object) { Layer = 2 };
        mount.Transform.LocalPosition = at;
        mount.Add<Wheel>(w =>
        {
            w.Radius = 0.57f;
            w.SuspensionDistance = 0.1f;
            w.SpringRate = 3000;
            w.DamperRate = 375;
            w.Mass = 0.8f;
            w.BrakeTorque = 80;
        });
    }

    /// <summary>Turns a part at a speed in radians per second, or with 0 holds it where it is.</summary>
    public static void Move(ConfigurableJoint joint, float speed)
    {
        // The present angle becomes the target before the holding drive comes on; otherwise the
        // part would be pulled back to an older target. The turn is about X because the joint
        // counts its own axis as X.
        if (speed == 0) joint.TargetRotation = Turn.About(Vector3.UnitX, joint.CurrentAngleX);
        joint.AngularXDrive = speed == 0 ? holding : moving;
        joint.TargetAngularVelocity = new(speed, 0, 0);
    }
}
