/*
 * Redraws the meshes of nearby things that can be chosen, in each late frame and in a colour by
 * their kind. Show fills the list and switches the component on; Hide empties it and switches it
 * off. Meshes registered one by one live in a separate dictionary, which both leave alone, and are
 * drawn in the same pass with the weaker material. Materials are made on first use and kept.
 */
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.VisualFx;

/// <summary>Shows the player what can be chosen nearby: all that has a menu, in colour through whatever stands before it.</summary>
public class KrHighlightControl : KrBehaviour, ILateFrameHook
{
    /// <summary>
    /// The member names become part of resource names, as in Highlight_Yellow, so renaming one
    /// breaks its load.
    /// </summary>
    public enum HighlightColor { Yellow = 0, Red = 1, Green = 2, Blue = 3, ClearArea = 4 }

    private readonly List<(IKrContextMenu Item, MeshRenderer[] Parts)> shown = [];
    private readonly Dictionary<(HighlightColor, bool IsChosen), Material?> materials = [];

    private readonly Dictionary<MeshRenderer, HighlightColor> activeHighlights = [];

    public KrHighlightControl() => Enabled = false;

    public void Show(List<IKrContextMenu> items)
    {
        shown.Clear();
        // Meshes are gathered once for each call, so children added later are not drawn until the
        // next one.
        foreach (IKrContextMenu item in items)
            if (ShapeOf(item) is { } shape && shape) shown.Add((item, [.. shape.GetAllInChildren<MeshRenderer>()]));
        Enabled = true;
    }

    /// <summary>
    /// A machine part stands for its whole machine, so all of it lights up. Null keeps the item out
    /// of the list.
    /// </summary>
    private static SceneObject? ShapeOf(IKrContextMenu item) => item switch
    {
        KrCollectibleItem => null, // draws itself
        KrMachineComponent part => part.machine.Object,
        Component component => component.Object,
        _ => null,
    };

    /// <summary>Machines are yellow, cargo green and locations blue, as their names are everywhere.</summary>
    private static HighlightColor ColorOf(IKrContextMenu item) => item is KrUFO ? HighlightColor.Red : item.MenuType switch
    {
        KrUIContextMenu.ContextMenuType.Cargo => HighlightColor.Green,
        KrUIContextMenu.ContextMenuType.Location or KrUIContextMenu.ContextMenuType.CraneArea => HighlightColor.Blue,
        _ => HighlightColor.Yellow,
    };

    /// <summary>What is chosen is stronger, and drawn last.</summary>
    private Material? MaterialOf(HighlightColor color, bool isChosen)
    {
        // A failed load is stored as null too, so a missing material is looked up only once for
        // each pair.
        if (!materials.TryGetValue((color, isChosen), out Material? made))
            materials[(color, isChosen)] = made = MakeMaterial(color, isChosen ? 0.85f : 0.3f, isChosen ? 1 : 0);
        return made;
    }

    private static Material? MakeMaterial(HighlightColor color, float strength, int order)
    {
        Material? common = Resources.Load<Material>($"Highlight_{color}");
        if (!common) return null;
        // Changes go to a copy, since one colour is needed in two strengths side by side, with the
        // chosen one a step later in the queue.
        Material own = common.Copy();
        own.Queue += order;
        own.Values.Set("_Color", common.Values.GetVector("_Color") with { W = strength });
        return own;
    }

    public void Hide()
    {
        Enabled = false;
        // Selection is undone before the list is cleared, as the list is what leads to the items.
        foreach ((IKrContextMenu item, _) in shown) item.IsSelected = false;
        shown.Clear();
    }

    void ILateFrameHook.OnLateFrame()
    {
        foreach ((IKrContextMenu item, MeshRenderer[] parts) in shown)
        {
            // Looked up in each frame, because IsSelected may change while the list stays the
            // same.
            Material? color = MaterialOf(ColorOf(item), item.IsSelected);
            if (!color) continue;
            foreach (MeshRenderer part in parts)
                if (part.IsActiveAndEnabled && part.Mesh)
                    Draw.Mesh(part.Mesh, part.Transform.LocalToWorld, color, shadows: ShadowCasting.Off);
        }
        DrawRegistered();
        if (KrLocationManager.Instance) KrLocationManager.Instance.PostRenderHighlightCollectibles();
    }

    // Things without a menu that show in the sight all the same, such as what a mission has put on its site.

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
