namespace Kr.VisualFx;

// Things without a menu that show in the sight all the same, such as what a mission has put on its site.
public partial class KrHighlightControl
{
    private readonly Dictionary<MeshRenderer, HighlightColor> activeHighlights = [];

    public void RegisterForHighlighting(MeshRenderer mesh, HighlightColor color) => activeHighlights[mesh] = color;

    public void UnregisterFromHighlighting(MeshRenderer mesh) => activeHighlights.Remove(mesh);

    public void ClearHighlighting() => activeHighlights.Clear();

    private void DrawRegistered()
    {
        foreach ((MeshRenderer mesh, HighlightColor color) in activeHighlights)
            if (!mesh.IsDestroyed && mesh.IsActiveAndEnabled && mesh.Mesh && MaterialOf(color, isChosen: false) is { } material)
                Draw.Mesh(mesh.Mesh, mesh.Transform.LocalToWorld, material, shadows: ShadowCasting.Off);
    }
}
