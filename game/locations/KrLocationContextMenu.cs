/*
 * Ties an object in the world to a location and presents it to the ring menu. Init looks the
 * location up by its UID, gives it this menu, collects the object's colliders, registers them with
 * KrUIContextMenu and has the items made. Until that has succeeded Location is null, and the
 * properties answer with neutral values. OnDestroy takes the registration back.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr;

/// <summary>What the player can do at a location, as a ring of buttons. It opens by a tap on the object's colliders.</summary>
public partial class KrLocationContextMenu : KrBehaviour, IKrContextMenu
{
    public string locationUID = "";

    /// <summary>The machine that is lent out only here. It counts only when there is exactly one.</summary>
    public KrMachine.MachineID[] locationBoundMachines = [];

    private readonly List<Item> contextItems = [];
    private bool hasContextCollider;

    public KrMachine.MachineID[] LocationBoundMachines => locationBoundMachines;

    /// <summary>
    /// Set only by Init, once the UID has been found.
    /// </summary>
    public KrLocation? Location { get; private set; }

    public int Priority => 4;

    public bool IsActive
    {
        get
        {
            if (Location is null) return false;
            if (Location.type == KrLocationType.CraneArea || Location.Discovered) return true;
            // A homebase not yet discovered answers too if it belongs to the stage whose barriers
            // were opened last; otherwise its lease could not be offered.
            return Location.type == KrLocationType.Homebase && Location.evoStage == Profile.PlayerUnlockedEvoStageBarriers;
        }
    }

    /// <summary>
    /// The first collider decides where the ring stands; without one it is the location's centre,
    /// and without a location the origin.
    /// </summary>
    public Vector3 Position => hasContextCollider ? MiddleOf(ContextColliders[0]) : Location?.center ?? default;

    public Collider[] ContextColliders { get; private set; } = [];

    public KrUIContextMenu.ContextMenuType MenuType =>
        Location?.type == KrLocationType.CraneArea ? KrUIContextMenu.ContextMenuType.CraneArea : KrUIContextMenu.ContextMenuType.Location;

    public string MenuName => Location is null ? "" : KrTextManager.GetTranslation(Location.type);

    public bool IsSelected { get; set; }

    public override void Init()
    {
        // Both early returns leave Location null and nothing registered, so the menu stays
        // inactive.
        if (locationUID.Length == 0)
        {
            Log.Error("No LocationUID found. Can't initialize context menu!", Object);
            return;
        }
        if (!KrLocationManager.Instance.GetLocation(locationUID, out KrLocation? location))
        {
            Log.Error($"Location with UID: '{locationUID}' not found.", Object);
            return;
        }
        // Must come before MakeItems, which reads the location's type without a null check.
        Location = location;
        location.SetContextMenu(this);
        // Collected before RegisterCollider, so that the menu already has its colliders when it is
        // handed over.
        ContextColliders = [.. Object.Components.OfType<Collider>()];
        hasContextCollider = ContextColliders.Length > 0;
        KrUIContextMenu.RegisterCollider(this);
        MakeItems();
    }

    /// <summary>
    /// A box may sit off its object's origin, so its local centre is turned into a world point.
    /// Other shapes count as standing at their object's position.
    /// </summary>
    private static Vector3 MiddleOf(Collider collider) =>
        collider is BoxCollider box ? box.Transform.ToWorldPoint(box.Center) : collider.Transform.Position;

    public void FireEvent(Function function) =>
        KrEvents.ContextMenu.Fire(null,
            new KrContextMenuArgs(Location?.type ?? KrLocationType.Undefined, Location?.evoStage ?? KrEVOStage.None, function));

    /// <summary>Points out what the menu belongs to.</summary>
    public void HighlightLocation(KrHighlightControl.HighlightColor color)
    {
        MeshRenderer? shape = Get<MeshRenderer>();
        // An object without a mesh, or a scene without the effects system, is simply not
        // highlighted.
        if (!shape || !KrVisualFxSystem.Instance) return;
        KrVisualFxSystem.Instance.RegisterComponentHighlightMesh(shape, color);
        KrVisualFxSystem.Instance.ActivateComponentHighlighting();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Runs also when Init gave up early and never registered this menu.
        KrUIContextMenu.UnregisterCollider(this);
    }
}
