using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>Hydraulic hoses, which bend with the joint that they run over.</summary>
internal static class Hoses
{
    private static readonly Material rubber = MakeRubber();

    /// <param name="order">After that of the part that bends the hose.</param>
    public static void AddHose(this SceneObject carrier, int order, float radius, KrBezier path)
    {
        var hose = new SceneObject("Hydraulic hose", carrier);
        hose.Add<MeshRenderer>(static look => look.Material = rubber);
        hose.Add<KrSplineMesh>(mesh =>
        {
            mesh.machineState = KrMachineState.Active;
            mesh.componentOrder = order;
            mesh.shapeRadius = radius;
            mesh.isOptional = true;
            mesh.splines = [path];
        });
    }

    /// <summary>A pair over the hinge by which a machine steers.</summary>
    /// <param name="height">Of the hinge in the front body's frame.</param>
    public static void AddHosesOverHinge(KrArticulatedComponent hinge, SceneObject rear, float height)
    {
        const float Aside = 0.17f, Above = 0.16f, Reach = 0.42f, Radius = 0.022f, Slack = 0.3f;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Vector3 middle = hinge.Transform.ToWorldPoint(new(side * Aside, height + Above, 0));
            Transform from = End(rear, middle - new Vector3(0, 0, Reach), Vector3.UnitZ);
            Transform to = End(hinge.Object, middle + new Vector3(0, 0, Reach), -Vector3.UnitZ);
            var slack = new Vector3(0, Slack / 2, Slack);
            rear.AddHose(hinge.componentOrder + 1, Radius, new()
            {
                aTransform = from,
                bTransform = to,
                articulatedComponent = hinge,
                splineSamples = 9,
                aDirStart = slack,
                aDirEnd = slack,
                bDirStart = slack,
                bDirEnd = slack,
            });
        }
    }

    private static Transform End(SceneObject body, Vector3 place, Vector3 towards)
    {
        var end = new SceneObject("Hose end", body);
        end.Transform.SetPose(place, Turn.Look(towards));
        return end.Transform;
    }

    private static Material MakeRubber()
    {
        var rubber = new Material("Lit", "Hydraulic hose");
        rubber.Values.Set("_Color", Color.Hex(0x2C2B2A));
        return rubber;
    }
}
