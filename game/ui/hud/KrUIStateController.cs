using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>
/// Small bars over things of the world: how full a bucket is, how worn a machine, how far a job. Whoever has something to tell registers
/// it again and again; what is no longer told fades.
/// </summary>
public sealed class KrUIStateController : KrBehaviour
{
    public enum StateType { FillState = 0, MaintenanceState = 1, Progress = 2 }

    public UiRect itemRoot = null!;

    private readonly Stack<KrUIStateControllerItem> itemPool = new();
    private readonly Dictionary<IKrFillState, KrUIStateControllerItem> activeFillStates = [];
    private readonly Dictionary<KrMachine, KrUIStateControllerItem> activeMachineConditions = [];
    private readonly Dictionary<string, KrUIStateControllerItem> activProgressItems = [];

    /// <summary>The bars on the screen, the oldest first.</summary>
    private readonly List<KrUIStateControllerItem> shown = [];

    public void RegisterItem(IKrFillState fillStateProvider, Transform target)
    {
        if (activeFillStates.TryGetValue(fillStateProvider, out KrUIStateControllerItem? item)) item.RefreshItem();
        else (activeFillStates[fillStateProvider] = Take()).Setup(fillStateProvider, target);
    }

    public void RegisterItem(KrMachine machine, Transform target)
    {
        if (activeMachineConditions.TryGetValue(machine, out KrUIStateControllerItem? item)) item.RefreshItem();
        else (activeMachineConditions[machine] = Take()).Setup(machine, target);
    }

    public void RegisterItem(string id, Transform target, float progress, KrSprite sprite, float backgroundAlpha, float iconAlpha,
        float progressAlpha)
    {
        if (activProgressItems.TryGetValue(id, out KrUIStateControllerItem? item)) item.RefreshItem(progress);
        else (activProgressItems[id] = Take()).Setup(id, target, progress, sprite, backgroundAlpha, iconAlpha, progressAlpha);
    }

    private KrUIStateControllerItem Take()
    {
        if (!itemPool.TryPop(out KrUIStateControllerItem? item)) item = KrUIStateControllerItem.Build(this);
        shown.Add(item);
        return item;
    }

    /// <summary>Where a bar lies over none of those that were there before it.</summary>
    internal Vector2 MakeWay(KrUIStateControllerItem item, Vector2 place)
    {
        foreach (KrUIStateControllerItem other in shown)
        {
            if (other == item) break;
            place = other.PushAway(place);
        }
        return place;
    }

    public void UnregisterItem(IKrFillState fillStateProvider) => Store(activeFillStates, fillStateProvider);

    public void UnregisterItem(KrMachine machine) => Store(activeMachineConditions, machine);

    public void UnregisterItem(string id) => Store(activProgressItems, id);

    private void Store<T>(Dictionary<T, KrUIStateControllerItem> items, T key) where T : class
    {
        if (!items.Remove(key, out KrUIStateControllerItem? item)) return;
        item.DisableItem();
        shown.Remove(item);
        itemPool.Push(item);
    }

    /// <summary>The game is left.</summary>
    public void Clear()
    {
        foreach (IKrFillState provider in activeFillStates.Keys.ToArray()) UnregisterItem(provider);
        foreach (KrMachine machine in activeMachineConditions.Keys.ToArray()) UnregisterItem(machine);
        foreach (string id in activProgressItems.Keys.ToArray()) UnregisterItem(id);
    }
}
