namespace Kr;

/// <summary>A part of a gravel plant that loads or unloads machines. It works while a machine is on the plant's location.</summary>
public abstract class KrGravelPlantArea : KrBehaviour
{
    /// <summary>Messages of the plant take each other's place.</summary>
    protected const int MessageID = -78;

    private static readonly List<KrGravelPlantArea> all = [];

    /// <summary>The plant's location.</summary>
    public string gravelPlantUId = "";

    /// <summary>A machine stands where it is served.</summary>
    protected bool onPosition;

    public override void Init()
    {
        all.AddIfNotContained(this);
        KrEvents.MachineLocationToggle += OnMachineLocationToggle;
        KrEvents.MachineSwitched += OnMachineSwitched;
    }

    protected override void OnDestroy()
    {
        all.Remove(this);
        KrEvents.MachineLocationToggle -= OnMachineLocationToggle;
        KrEvents.MachineSwitched -= OnMachineSwitched;
        base.OnDestroy();
    }

    protected bool IsHere(KrLocation location) => location.uid == gravelPlantUId;

    public virtual void OnMachineLocationToggle(KrMachineLocationToggleArgs args)
    {
        if (!IsHere(args.location)) return;
        if (args.value) RegisterForUpdate(KrLocationManager.Instance);
        else if (args.location.Machines.Count == 0) UnregisterFromUpdate();
    }

    private static void OnMachineSwitched(KrMachineSwitchedArgs args)
    {
        KrGravelPlantUnloader? active = KrGravelPlantUnloader.ActiveUnloader;
        if (active) active.ClearActiveUnloader();
    }

    /// <summary>Pays and charges now what would be settled in the next seconds: the player is leaving.</summary>
    internal static void SettleAll()
    {
        foreach (KrGravelPlantArea area in all) area.Settle();
    }

    protected abstract void Settle();

    /// <summary>Ends what one company has begun, so that the next finds nothing of it.</summary>
    public virtual void Reset() { }
}
