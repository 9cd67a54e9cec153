using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

/// <summary>
/// What the player can do with a machine, as a ring of buttons around it. The menu itself has the entries that all machines share;
/// tools bring their own, see <see cref="IKrContextMenuPart"/>.
/// </summary>
public partial class KrMachineContextMenu : KrMachineComponent, IKrContextMenu
{
    private readonly List<Item> contextItems = [];

    /// <summary>All that have ever been offered, by what they do.</summary>
    private readonly Dictionary<Action, Item> entries = [];

    /// <summary>What was offered last.</summary>
    [Unused] public IReadOnlyList<Item> ContextItems => contextItems;

    public KrUIContextMenu.ContextMenuType MenuType => KrUIContextMenu.ContextMenuType.Machine;

    public string MenuName => KrTextManager.GetTranslation(machine.data.machineID);

    /// <summary>Whoever taps a truck with its trailer means the truck.</summary>
    public int Priority => machine.MachineType == KrMachineType.Vehicle ? 10 : 9;

    public bool IsActive => true;

    public Vector3 Position => machine.GetPosition();

    public Collider[] ContextColliders => machine.contextColliders;

    public bool IsSelected { get; set; }

    public void FireEvent(Function function) => KrEvents.ContextMenu.Fire(null, new KrContextMenuArgs(machine.data.machineID, function));

    public override void InitComponent()
    {
        KrUIContextMenu.RegisterCollider(this);
        FindTools();
        FindTransportParts();
        FindLoadParts();
        paveComponents = Parts<KrRoadPaveComponent>();
    }

    /// <summary>
    /// Describes an entry, for <see cref="Offer"/>. Tooltip and function are read anew whenever they are shown, since they follow the
    /// machine's state.
    /// </summary>
    /// <param name="place">On the ring, 0 at the top and then clockwise to 7.</param>
    /// <param name="action">The entry is known by it: what does the same is one entry.</param>
    public Item Entry(int place, KrSprite icon, Func<string> tooltip, Func<Function> function, Action action)
    {
        if (!entries.TryGetValue(action, out Item? item))
            entries[action] = item = new(action, tooltip, Function.None) { ContextMenu = this };
        item.itemIndex = place;
        item.preferredIndex = null;
        item.spriteName = icon;
        item.getTooltip = tooltip;
        item.getFunction = function;
        return item;
    }

    public Item Entry(int place, KrSprite icon, KrText tooltip, Func<Function> function, Action action) =>
        Entry(place, icon, () => tooltip.Translate(), function, action);

    /// <param name="function">By which missions and hints find it; none where they don't ask for it.</param>
    public Item Entry(int place, KrSprite icon, KrText tooltip, Function function, Action action) =>
        Entry(place, icon, tooltip, () => function, action);

    private T? Part<T>() where T : class => machine.GetInChildren<T>(includeInactive: true);

    private T[] Parts<T>() where T : class => [.. machine.Object.GetAllInChildren<T>(includeInactive: true)];

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (isInitialized) KrUIContextMenu.UnregisterCollider(this);
    }
}
