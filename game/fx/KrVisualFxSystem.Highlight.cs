using Kr.Events;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.VisualFx;

// The construction sight: the world in grey, with all that has a menu in colour.
public partial class KrVisualFxSystem
{
    /// <summary>Metres up to which things with a menu are shown; what can be collected is small, and is to be searched for.</summary>
    private const float SightReach = 50, CollectibleReach = 20;

    public KrHighlightControl? highlightControl;

    protected bool keepHighlightActive;

    private readonly List<IKrContextMenu> contextItems = [];
    private int selectedContextItem;

    /// <summary>While set, the highlight does not end by itself.</summary>
    public static bool KeepHighlightActive { set { if (Instance) Instance.keepHighlightActive = value; } }

    public bool IsMeshHighlightActive { get; private set; }

    public bool IsTerrainHighlightActive { get; private set; }

    public bool IsHighlightActive => IsMeshHighlightActive || IsTerrainHighlightActive;

    private IKrContextMenu? SelectedItem => selectedContextItem < contextItems.Count ? contextItems[selectedContextItem] : null;

    public void RegisterHighlightMesh(MeshRenderer mesh, KrHighlightControl.HighlightColor color)
    {
        if (highlightControl) highlightControl.RegisterForHighlighting(mesh, color);
    }

    public void UnregisterHighlightMesh(MeshRenderer mesh)
    {
        if (highlightControl) highlightControl.UnregisterFromHighlighting(mesh);
    }

    public void ActivateMeshHighlighting()
    {
        if (KrAdministration.CinematicActive || IsHighlightActive || IsComponentHighlightActive || !highlightControl) return;
        FindContextItems();
        if (contextItems.Count == 0) return;
        IsMeshHighlightActive = true;
        StartBlackAndWhiteRendering();
        UpdateSelectedContextItems();
        highlightControl.Show(contextItems);
        KrUIConstructionSightObjectLabel? label = KrUIManager.ConstructionSightLabel;
        if (label) label.ShowLabel(GetCurrentSelectedItemPosition(), GetCurrentSelectedItemMenuName());
        KrEvents.UIEvent.Fire(this, new(KrUIEventArgs.KrUIEventType.ConstructionSight_Activate));
    }

    public void DeactivateMeshHighlighting()
    {
        if (!IsMeshHighlightActive) return;
        IsMeshHighlightActive = false;
        contextItems.Clear();
        if (highlightControl) highlightControl.Hide();
        KrUIConstructionSightObjectLabel? label = KrUIManager.ConstructionSightLabel;
        if (label) label.TurnOff();
        EndBlackAndWhiteRendering();
    }

    /// <summary>From left to right as the player sees them. Begins at the machine being driven, or at what it tows.</summary>
    private void FindContextItems()
    {
        contextItems.Clear();
        Camera? camera = KrCameraManager.CurrentCamera;
        if (!camera) return;
        KrMachine? driven = KrMachineManager.CurrentMachine;
        Vector3 eye = camera.Transform.Position;
        foreach (IKrContextMenu item in KrUIContextMenu.contextColliders.Values)
        {
            float reach = item is KrCollectibleItem ? CollectibleReach : SightReach;
            bool isNear = KrUtil.Distance2dSqr(item.Position, eye) < reach * reach;
            if (item.IsActive && (isNear || IsMenuOf(item, driven) || IsMenuOfPlaceOf(item, driven))) contextItems.AddIfNotContained(item);
        }
        // By angle, so that what is behind the player comes last on its own side.
        contextItems.Sort((a, b) => Side(a).CompareTo(Side(b)));
        KrMachine? first = driven && driven.ConnectedPassiveMachine is { } towed ? towed : driven;
        selectedContextItem = Math.Max(0, contextItems.FindIndex(item => IsMenuOf(item, first)));

        float Side(IKrContextMenu item)
        {
            Vector3 seen = camera.Transform.ToLocalPoint(item.Position);
            return MathF.Atan2(seen.X, seen.Z);
        }
    }

    private static bool IsMenuOf(IKrContextMenu item, KrMachine? machine) =>
        machine && item is KrMachineContextMenu menu && menu.machine == machine;

    /// <summary>A works yard is larger than the sight reaches.</summary>
    private static bool IsMenuOfPlaceOf(IKrContextMenu item, KrMachine? machine) =>
        machine && item is KrLocationContextMenu { Location: { } place } && place.ContainsPosition(machine.GetPosition());

    /// <summary>Lets the highlight end now.</summary>
    public void ResetKeepHighlightActive()
    {
        keepHighlightActive = false;
        expiredHighlightDuration = highlightDuration + 1;
    }

    public void IncreaseSelectedItem() => Step(1);

    public void DecreaseSelectedItem() => Step(-1);

    private void Step(int way)
    {
        if (contextItems.Count > 0) selectedContextItem = (selectedContextItem + way + contextItems.Count) % contextItems.Count;
    }

    /// <summary>Forgets what has left the world and marks the chosen thing.</summary>
    public void UpdateSelectedContextItems()
    {
        contextItems.RemoveAll(static item => item is Component { IsDestroyed: true });
        for (int i = 0; i < contextItems.Count; i++) contextItems[i].IsSelected = i == selectedContextItem;
    }

    public Vector3 GetCurrentSelectedItemPosition() => SelectedItem.IsAlive() ? SelectedItem.Position : default;

    public string GetCurrentSelectedItemMenuName() => SelectedItem.IsAlive() ? SelectedItem.MenuName : "";

    public void OpenContextMenuForSelectedItem()
    {
        IKrContextMenu? item = SelectedItem;
        if (!item.IsAlive()) return;
        ResetKeepHighlightActive();
        KrUIWindowController.OpenContextMenu(item);
    }
}
