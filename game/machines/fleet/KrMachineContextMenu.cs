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
        MakeMachineItems();
        MakeTransportItems();
        MakeTradeItems();
        MakeRoadItems();
        MakeLightItems();
    }

    /// <summary>
    /// Makes an entry. Tooltip and function are read anew whenever they are shown, since they follow the machine's state.
    /// </summary>
    /// <param name="slot">Its place on the ring, 0 at the top and then clockwise to 7.</param>
    public Item New(int slot, KrSprite icon, Func<string> tooltip, Func<Function> function,
        Action action) => new(action, tooltip, Function.None)
        {
            itemIndex = slot,
            spriteName = icon,
            getFunction = function,
            ContextMenu = this,
        };

    public Item New(int slot, KrSprite icon, KrText tooltip, Func<Function> function, Action action) =>
        New(slot, icon, () => tooltip.Translate(), function, action);

    /// <summary>Makes an entry that goes to another place while something else needs this one.</summary>
    public Item NewWhereFree(int preferredSlot, KrSprite icon, KrText tooltip, Func<Function> function, Action action)
    {
        Item item = New(preferredSlot, icon, tooltip, function, action);
        item.preferredIndex = preferredSlot;
        return item;
    }

    private Item New(int slot, KrSprite icon, KrText tooltip, Function function, Action action) =>
        New(slot, icon, tooltip, () => function, action);

    private T? Part<T>() where T : class => machine.GetInChildren<T>(includeInactive: true);

    private T[] Parts<T>() where T : class => [.. machine.Object.GetAllInChildren<T>(includeInactive: true)];

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (isInitialized) KrUIContextMenu.UnregisterCollider(this);
    }
}
