using Kr.MachineSystem;
using Kr.UI;

namespace Kr.VisualFx;

/// <summary>Shows the player what can be chosen nearby: all that has a menu, in colour through whatever stands before it.</summary>
public partial class KrHighlightControl : KrBehaviour, ILateFrameHook
{
    public enum HighlightColor { Yellow = 0, Red = 1, Green = 2, Blue = 3, ClearArea = 4 }

    private readonly List<(IKrContextMenu Item, MeshRenderer[] Parts)> shown = [];
    private Material? material, chosenMaterial;

    public KrHighlightControl() => Enabled = false;

    public void Show(List<IKrContextMenu> items)
    {
        material ??= MakeMaterial(HighlightColor.Yellow, 0.3f, order: 0);
        chosenMaterial ??= MakeMaterial(HighlightColor.Green, 0.8f, order: 1);
        shown.Clear();
        foreach (IKrContextMenu item in items)
            if (ShapeOf(item) is { } shape) shown.Add((item, [.. shape.GetAllInChildren<MeshRenderer>()]));
        Enabled = true;
    }

    private static SceneObject? ShapeOf(IKrContextMenu item) => item is KrMachineComponent part ? part.machine.Object : (item as Component)?.Object;

    private static Material? MakeMaterial(HighlightColor color, float strength, int order)
    {
        if (Resources.Load<Material>($"Highlight_{color}") is not { } common) return null;
        Material own = common.Copy();
        own.Queue += order;
        own.Values.Set("_Color", common.Values.GetVector("_Color") with { W = strength });
        return own;
    }

    public void Hide()
    {
        Enabled = false;
        foreach ((IKrContextMenu item, _) in shown) item.IsSelected = false;
        shown.Clear();
    }

    void ILateFrameHook.OnLateFrame()
    {
        foreach ((IKrContextMenu item, MeshRenderer[] parts) in shown)
        {
            if ((item.IsSelected ? chosenMaterial : material) is not { } color) continue;
            foreach (MeshRenderer part in parts)
                if (part.IsActiveAndEnabled && part.Mesh is { } mesh) Draw.Mesh(mesh, part.Transform.LocalToWorld, color, shadows: ShadowCasting.Off);
        }
    }
}
