using Kr.Localization;
using Kr.UI;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

/// <summary>What the player can do with a machine, as a ring of buttons around it.</summary>
public partial class KrMachineContextMenu : KrMachineComponent, IKrContextMenu
{
    private readonly List<Item> contextItems = [];

    /// <summary>What was offered last.</summary>
    public IReadOnlyList<Item> ContextItems => contextItems;

    public KrUIContextMenu.ContextMenuType MenuType => KrUIContextMenu.ContextMenuType.Machine;

    public string MenuName => KrTextManager.GetTranslation(machine.data.machineID);

    /// <summary>Whoever taps a truck with its trailer means the truck.</summary>
    public int Priority => machine.MachineType == KrMachineType.Vehicle ? 10 : 9;

    public bool IsActive => true;

    public Vector3 Position => machine.GetPosition();

    public Collider[] ContextColliders => machine.contextColliders;

    public bool IsSelected { get; set; }

    public void FireEvent(KrUIContextMenu.ContextMenuFunction function) =>
        KrEvents.ContextMenu.Fire(null, new KrContextMenuArgs(machine.data.machineID, function));

    public override void InitComponent()
    {
        KrUIContextMenu.RegisterCollider(this);
        MakeItems();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (isInitialized) KrUIContextMenu.UnregisterCollider(this);
    }
}
