/*
 * Collects meshes with their materials and draws them all in each late frame until
 * UnregisterAllMesh drops them together. Registering does not switch the component on, which
 * starts disabled. The same mesh registered twice is listed and drawn twice.
 */
namespace Kr.VisualFx;

/// <summary>Draws chosen parts of machines in strong colours, through all that stands before them.</summary>
public partial class KrMachineComponentHighlight : KrBehaviour, ILateFrameHook
{
    /// <summary>A mesh that stays where it was registered, or follows a place.</summary>
    private readonly record struct Highlight(Mesh Mesh, Matrix4x4 At, Transform? Place, Material? Material);

    private readonly List<Highlight> highlights = [];
    private readonly Dictionary<KrHighlightControl.HighlightColor, Material?> materials = [];

    public KrMachineComponentHighlight() => Enabled = false;

    public bool HasMeshes => highlights.Count > 0;

    public void RegisterMesh(MeshRenderer mesh, KrHighlightControl.HighlightColor color)
    {
        // The matrix stays default because the place is set, and drawing then works out a new one
        // in each frame.
        if (mesh.Mesh) highlights.Add(new(mesh.Mesh, default, mesh.Transform, MaterialOf(color)));
    }

    public void RegisterMesh(Mesh mesh, Matrix4x4 matrix, KrHighlightControl.HighlightColor color) =>
        highlights.Add(new(mesh, matrix, null, MaterialOf(color)));

    public void UnregisterAllMesh() => highlights.Clear();

    private Material? MaterialOf(KrHighlightControl.HighlightColor color)
    {
        // Keeps a failed load as null as well; such entries stay in the list but are skipped in
        // drawing.
        if (!materials.TryGetValue(color, out Material? found)) materials[color] = found = Resources.Load<Material>($"Highlight_{color}");
        return found;
    }

    void ILateFrameHook.OnLateFrame()
    {
        foreach (Highlight part in highlights)
        {
            // An entry with a fixed matrix has no place, which must not count as a place that is
            // gone.
            bool isPlaceGone = part.Place is not null && !part.Place.Object;
            if (!part.Mesh || !part.Material || isPlaceGone) continue;
            Matrix4x4 at = part.At;
            if (part.Place is { } place)
            {
                // Takes only rotation and position from the place, not its scale.
                at = Matrix4x4.CreateFromQuaternion(place.Rotation);
                at.Translation = place.Position;
            }
            Draw.Mesh(part.Mesh, at, part.Material, shadows: ShadowCasting.Off);
        }
    }
}
