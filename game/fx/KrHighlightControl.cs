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
        if (!material) material = MakeMaterial(HighlightColor.Yellow, 0.3f, order: 0);
        if (!chosenMaterial) chosenMaterial = MakeMaterial(HighlightColor.Green, 0.8f, order: 1);
        shown.Clear();
        foreach (IKrContextMenu item in items)
            if (ShapeOf(item) is { } shape && shape) shown.Add((item, [.. shape.GetAllInChildren<MeshRenderer>()]));
        Enabled = true;
    }

    private static SceneObject? ShapeOf(IKrContextMenu item) => item switch
    {
        KrCollectibleItem => null, // draws itself
        KrMachineComponent part => part.machine.Object,
        Component component => component.Object,
        _ => null,
    };

    private static Material? MakeMaterial(HighlightColor color, float strength, int order)
    {
        Material? common = Resources.Load<Material>($"Highlight_{color}");
        if (!common) return null;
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
            Material? color = item.IsSelected ? chosenMaterial : material;
            if (!color) continue;
            foreach (MeshRenderer part in parts)
                if (part.IsActiveAndEnabled && part.Mesh)
                    Draw.Mesh(part.Mesh, part.Transform.LocalToWorld, color, shadows: ShadowCasting.Off);
        }
        DrawRegistered();
        if (KrLocationManager.Instance) KrLocationManager.Instance.PostRenderHighlightCollectibles();
    }
}
