namespace Kr.Content.World.TestTrack;

/// <summary>Makes what stands about solid. Everything stands still; places are relative to the parent.</summary>
public static class Solids
{
    /// <summary>Shows a model and makes it solid in its coarse shape.</summary>
    public static SceneObject? Put(SceneObject parent, string model, Vector3 at, float yaw)
    {
        SceneObject? thing = Models.Create(model, parent);
        if (!thing) return null;
        thing.Transform.SetLocalPose(at, Turn.Euler(0, yaw, 0));
        ModelRig rig = thing.Get<ModelRig>()!;
        for (int i = 0; i < rig.Parts.Count; i++)
        {
            Mesh? mesh = rig.Model.Forms[rig.Model.Nodes[i].Form].Far;
            if (mesh && mesh.Indices.Length > 0) rig.Parts[i].Add<MeshCollider>(c => c.Mesh = SolidShape.Of(mesh));
        }
        return thing;
    }

    /// <summary>A kerb, a fence or a wall from one place to another.</summary>
    public static void Wall(SceneObject parent, Vector3 from, Vector3 to, float width, float height)
    {
        Vector3 way = to - from;
        var wall = new SceneObject("Wall", parent);
        wall.Transform.SetLocalPose((from + to) / 2, Turn.Look(way));
        wall.Add<BoxCollider>(b =>
        {
            b.Size = new(width, height + 0.3f, way.Length());
            b.Center = new(0, (height - 0.3f) / 2, 0);
        });
    }

    /// <summary>A lamp post or the trunk of a tree.</summary>
    public static void Post(SceneObject parent, Vector3 at, float radius, float height = 4)
    {
        var post = new SceneObject("Post", parent);
        post.Transform.LocalPosition = at;
        post.Add<BoxCollider>(b =>
        {
            b.Size = new(radius * 2, height, radius * 2);
            b.Center = new(0, height / 2, 0);
        });
    }
}
