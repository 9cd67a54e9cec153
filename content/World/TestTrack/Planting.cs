namespace Kr.Content.World.TestTrack;

/// <summary>Gathers copies of models and sets them up in squares of neighbours, each of which is drawn with one call.</summary>
public sealed class Planting(SceneObject parent, float square)
{
    private readonly Dictionary<(string Model, int X, int Z), List<MeshCopy>> copies = [];

    public void Add(string model, in Matrix4x4 at, Vector3 tint, float dirt = 1)
    {
        var key = (model, (int)MathF.Floor(at.M41 / square), (int)MathF.Floor(at.M43 / square));
        if (!copies.TryGetValue(key, out List<MeshCopy>? here)) copies[key] = here = [];
        here.Add(new(at, tint, dirt));
    }

    /// <summary>Adds a copy, turned by `yaw` degrees about the upright axis.</summary>
    public void Add(string model, Vector3 at, float yaw = 0, float size = 1, float dirt = 1) =>
        Add(model, Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(yaw * MathF.PI / 180) * Matrix4x4.CreateTranslation(at),
            Vector3.One, dirt);

    /// <summary>
    /// Beyond `far` metres the coarse models take over, beyond `thin` fewer are drawn, beyond `end` none; 0 for no such limit.
    /// </summary>
    public void SetUp(float far, float end = 0, bool shadows = true, float thin = 0)
    {
        foreach (var ((name, _, _), places) in copies)
        {
            if (Models.Load(name) is not { } model) continue;
            var group = new SceneObject(name, parent);
            group.Add<MeshCopies>(c =>
            {
                c.Mesh = model.Mesh;
                c.FarMesh = model.FarMesh;
                c.Material = Models.Material;
                c.FarDistance = far;
                c.ThinDistance = thin;
                c.EndDistance = end;
                c.Shadows = shadows ? ShadowCasting.On : ShadowCasting.Off;
                c.Set([.. places]);
            });
        }
        copies.Clear();
    }
}
