/*
 * Draws the registered meshes once more in each late frame, all with one material. The colour
 * travels in a separate set of shader values, so the material itself is not changed. Nothing is
 * drawn until both showHighlight and a material are set.
 */
namespace Kr.VisualFx;

/// <summary>Lays a colour over chosen meshes for as long as it is switched on.</summary>
public sealed class KrHighlightMachine : KrBehaviour, ILateFrameHook
{
    public bool showHighlight;
    public Color color = new(0, 0, 1);
    public Material? highlightMaterial;
    public MeshRenderer[] activeMeshes = [];

    private readonly ShaderValues values = new();

    public bool IsHighlighted => showHighlight;

    [Unused] public Color highlightColor { get => color; set => color = value; }

    public void ToggleHighlight() => showHighlight = !showHighlight;

    /// <summary>
    /// Replaces the former meshes and keeps the caller's array itself, so later changes to its
    /// elements take effect here.
    /// </summary>
    public void RegisterMeshes(MeshRenderer[] meshes) => activeMeshes = meshes;

    void ILateFrameHook.OnLateFrame()
    {
        if (!showHighlight || !highlightMaterial) return;
        values.Set("_Color", color);
        for (int i = activeMeshes.Length - 1; i >= 0; i--)
        {
            MeshRenderer part = activeMeshes[i];
            if (part && part.Mesh)
                Draw.Mesh(part.Mesh, part.Transform.LocalToWorld, highlightMaterial, values: values, shadows: ShadowCasting.Off);
        }
    }
}
