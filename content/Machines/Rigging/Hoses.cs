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

    /// <summary>A pair beside the hinge by which a machine steers, outside its forks.</summary>
    /// <param name="height">Of the hinge in the front body's frame.</param>
    /// <param name="size">Of the machine.</param>
    public static void AddHosesOverHinge(KrArticulatedComponent hinge, SceneObject rear, float height, float size)
    {
        const float Radius = 0.024f;
        float aside = 0.47f * size, above = 0.16f * size, reach = 0.42f * size, slack = 0.3f * size;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Vector3 middle = hinge.Transform.ToWorldPoint(new(side * aside, height + above, 0));
            Transform from = End(rear, middle - new Vector3(0, 0, reach), Vector3.UnitZ);
            Transform to = End(hinge.Object, middle + new Vector3(0, 0, reach), -Vector3.UnitZ);
            var bend = new Vector3(side * slack / 2, slack / 3, slack);
            Vector3 bendBack = bend with { X = -bend.X }; // the other end looks back
            rear.AddHose(hinge.componentOrder + 1, Radius, new()
            {
                aTransform = from,
                bTransform = to,
                articulatedComponent = hinge,
                splineSamples = 9,
                aDirStart = bend,
                aDirEnd = bend,
                bDirStart = bendBack,
                bDirEnd = bendBack,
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
