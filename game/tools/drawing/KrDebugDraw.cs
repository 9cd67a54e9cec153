namespace Kr.Debugging;

/// <summary>
/// Draws simple shapes into the world for one frame, for whoever looks for a fault. They are seen where the debug menu's option is on;
/// solid shapes also wherever the caller wants it.
/// </summary>
public static partial class KrDebugDraw
{
    /// <summary>Behind everything else, so that nothing covers it.</summary>
    private const int LastQueue = 10000;
    private const int SphereSubdivisions = 3;
    private const float LineWidth = 0.01f;

    private static readonly MeshCreator creator = new();

    private static Material? material, materialDepth;
    private static Mesh? solidSphere, solidCube;

    /// <summary>The developer wants to see the shapes of all parts. Off in every build for players.</summary>
    public static bool IsShown { get; set; }

    /// <summary>Covers whatever stands in front.</summary>
    public static Material Material => material ??= new Material("Unlit", "KrDebug/DebugDraw") { TestsDepth = false, Queue = LastQueue };

    /// <summary>Hidden by what stands in front.</summary>
    public static Material MaterialDepth => materialDepth ??= new Material("Unlit", "KrDebug/DebugDrawDepth");

    /// <param name="size">The diameter.</param>
    public static void Sphere(Vector3 position, float size = 0.1f, Color? color = null, bool drawInBuild = false) =>
        Sphere(position, size, color, drawInBuild, Material);

    public static void SphereOccluded(Vector3 position, float size = 0.1f, Color? color = null, bool drawInBuild = false) =>
        Sphere(position, size, color, drawInBuild, MaterialDepth);

    /// <param name="size">The length of an edge.</param>
    public static void Cube(Vector3 position, Quaternion rotation, float size = 1, Color? color = null, bool drawInBuild = false) =>
        Cube(position, rotation, size, color, drawInBuild, Material);

    public static void CubeOccluded(Vector3 position, Quaternion rotation, float size = 1, Color? color = null, bool drawInBuild = false) =>
        Cube(position, rotation, size, color, drawInBuild, MaterialDepth);

    private static void Sphere(Vector3 position, float size, Color? color, bool drawInBuild, Material seenAs)
    {
        if (!IsShown && !drawInBuild) return;
        solidSphere ??= creator.CreateSphere(SphereSubdivisions);
        Show(solidSphere, Matrix4x4.CreateScale(size / 2) * Matrix4x4.CreateTranslation(position), color ?? Color.Black, seenAs);
    }

    private static void Cube(Vector3 position, Quaternion rotation, float size, Color? color, bool drawInBuild, Material seenAs)
    {
        if (IsShown || drawInBuild) Box(position, new Vector3(size / 2), rotation, color ?? Color.White, seenAs);
    }

    private static void Box(Vector3 middle, Vector3 extents, Quaternion rotation, Color color, Material seenAs)
    {
        solidCube ??= creator.CreateCube(0);
        Matrix4x4 at = Matrix4x4.CreateScale(extents) * Matrix4x4.CreateFromQuaternion(rotation);
        at.Translation = middle;
        Show(solidCube, at, color, seenAs);
    }

    private static void Show(Mesh shape, in Matrix4x4 at, Color color, Material seenAs) =>
        Draw.Mesh(shape, at, seenAs, shadows: ShadowCasting.Off, tint: color);
}
