namespace Kr.Pooling;

/// <summary>A parked car that stands in a scene by itself, outside the pool.</summary>
[Unused]
public sealed class KrStaticCar : KrBehaviour
{
    public KrStaticCarType type;
    public Vector3 currentPosition;
    public MeshRenderer? carBody, carShadowPlane;

    /// <summary>One for each vertex of the body.</summary>
    public Color32[] bodyColors = [];

    /// <summary>Paints the body. All cars with the same mesh share the paint.</summary>
    public void GenerateNewColor()
    {
        if (!carBody || !carBody.Mesh) return;
        if (bodyColors.Length == 0) bodyColors = [.. carBody.Mesh.Colors];
        Array.Fill(bodyColors, KrStaticCarPool.CarColors[Random.Shared.Next(KrStaticCarPool.CarColors.Length)]);
        carBody.Mesh.Colors = bodyColors;
        carBody.Mesh.ColorsChanged();
    }

    public void SetPosition(KrPoint pose)
    {
        currentPosition = pose.position;
        Transform.SetPose(pose.position, pose.rotation);
    }
}
