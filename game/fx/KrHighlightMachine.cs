namespace Kr.VisualFx;

/// <summary>Lays a colour over chosen meshes for as long as it is switched on.</summary>
public sealed class KrHighlightMachine : KrBehaviour, ILateFrameHook
{
    public Material? highlightMaterial;
    public MeshRenderer[] activeMeshes = [];

    private readonly ShaderValues values = new();

    public Color highlightColor { get; set; } = new(0, 0, 1);

    public bool IsHighlighted { get; private set; }

    public void ToggleHighlight() => IsHighlighted = !IsHighlighted;

    public void RegisterMeshes(MeshRenderer[] meshes) => activeMeshes = meshes;

    void ILateFrameHook.OnLateFrame()
    {
        if (!IsHighlighted || !highlightMaterial) return;
        values.Set("_Color", highlightColor);
        foreach (MeshRenderer part in activeMeshes)
            if (part && part.Mesh)
                Draw.Mesh(part.Mesh, part.Transform.LocalToWorld, highlightMaterial, values: values, shadows: ShadowCasting.Off);
    }
}
