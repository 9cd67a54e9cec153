using Kr.Persistence;

namespace Kr.Pooling;

/// <summary>What a kind of parked car looks like, and how large and heavy it is.</summary>
public sealed class KrStaticCarData
{
    /// <summary>Cars are washed now and then.</summary>
    private const float UsualDirt = 0.3f;

    /// <summary>Metres at which the far meshes take over.</summary>
    private const float SeenWhole = 32;

    public KrStaticCarType type;

    /// <summary>The painted part, in white: it takes the car's colour.</summary>
    public Mesh? coloredBody, coloredBodyFar;

    public Material? coloredBodyMaterial;

    /// <summary>All else: panes, wheels, lamps.</summary>
    public Mesh[] meshs = [];

    /// <summary>The same from afar.</summary>
    public Mesh[] farMeshs = [];

    public Material[] materials = [];
    public bool hasColoredMesh;
    public Vector3 colliderSize, colliderOffset;

    /// <summary>Of the copy that can be pushed, in tonnes.</summary>
    public float collisionMass = 10;

    /// <summary>Borrows a renderer for each part; the painted one is the last.</summary>
    public MeshRenderer[] AddRenderers(KrPoint pose, Color color)
    {
        var renderers = new MeshRenderer[meshs.Length + (hasColoredMesh ? 1 : 0)];
        for (int i = 0; i < renderers.Length; i++)
        {
            MeshRenderer renderer = KrPersistenceManager.GetRenderer();
            renderer.Transform.SetPose(pose.position, pose.rotation);
            renderer.Transform.LocalScale = Vector3.One;
            Dress(renderer, i, color);
            renderers[i] = renderer;
        }
        return renderers;
    }

    public static void RemoveRenderers(MeshRenderer[]? renderers)
    {
        foreach (MeshRenderer renderer in renderers ?? [])
        {
            if (!renderer) continue;
            renderer.Enabled = false;
            KrPersistenceManager.ReturnRenderer(renderer);
        }
    }

    /// <summary>A car that can be pushed. Whoever makes it gives it its collider.</summary>
    public SceneObject GetDynamicCar(KrPoint pose, Color color)
    {
        var car = new SceneObject(type.ToString(), KrPoolManager.Instance.Object);
        car.Transform.SetPose(pose.position, pose.rotation);
        for (int i = 0; i < meshs.Length + (hasColoredMesh ? 1 : 0); i++)
        {
            int part = i;
            new SceneObject("Part", car).Add<MeshRenderer>(renderer => Dress(renderer, part, color));
        }
        car.Add<Body>(body =>
        {
            body.Mass = collisionMass;
            body.Interpolate = true;
        });
        return car;
    }

    private void Dress(MeshRenderer renderer, int part, Color color)
    {
        bool isPainted = part == meshs.Length;
        renderer.Mesh = isPainted ? coloredBody : meshs[part];
        renderer.FarMesh = isPainted ? coloredBodyFar : farMeshs[part];
        renderer.FarDistance = SeenWhole;
        renderer.Material = isPainted ? coloredBodyMaterial : materials[part];
        renderer.Tint = isPainted ? color : Color.White;
        renderer.Dirt = UsualDirt;
        renderer.Shadows = KrQualitySettings.Shadow ? ShadowCasting.On : ShadowCasting.Off;
        renderer.ReceivesShadows = KrQualitySettings.Shadow;
    }
}
