/*
 * Hangs a load on another body with a distance joint and shows the joint as a rope. Tie puts the
 * joint on the load and makes the rope a child of it; OnLateFrame then stretches the rope between
 * the two ends, and Release removes joint and rope together.
 */
using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>A rope from a point on one body to the top of a load.</summary>
internal sealed class Sling : Component, ILateFrameHook
{
    private Transform hook = null!;
    /// <summary>
    /// `at` is in the hook's own space and `eye` in the load's, so both ends follow their bodies.
    /// </summary>
    private Vector3 at, eye;

    public static Sling Tie(Body load, float height, Body hook, Vector3 at)
    {
        Models.Register("Sling", coarse =>
        {
            var model = new Model("Sling", coarse);
            model.Add("Rope").Form.Use(Paints.WornSteel).Cylinder((0, 0, 0), (1, 0, 0), 0.02, 6);
            return model;
        });
        SceneObject rope = Models.Create("Sling", load.Object)!;
        var eye = new Vector3(0, height, 0);
        load.Object.Add<DistanceJoint>(j =>
        {
            j.ConnectedBody = hook;
            j.ConnectedAnchor = at;
            j.Anchor = eye;
            j.BodiesCollide = true;
            // The length is the distance at the moment of tying, so the bodies must already be
            // where the sling should be just taut.
            j.MaxDistance = Vector3.Distance(load.Transform.ToWorldPoint(eye), hook.Transform.ToWorldPoint(at));
        });
        return rope.Add<Sling>(s =>
        {
            s.hook = hook.Transform;
            s.at = at;
            s.eye = eye;
        });
    }

    public void Release()
    {
        Transform.Parent!.Object.Get<DistanceJoint>()!.Destroy();
        Object.Destroy();
    }

    public void OnLateFrame()
    {
        Vector3 from = Transform.Parent!.ToWorldPoint(eye), way = hook.ToWorldPoint(at) - from;
        Transform.SetPose(from, Turn.Look(way));
        // The rope model is one metre long, so its scale along z is the length in metres.
        Transform.LocalScale = new(1, 1, way.Length());
    }
}
