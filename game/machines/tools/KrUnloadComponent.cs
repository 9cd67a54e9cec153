namespace Kr.MachineSystem;

/// <summary>An outlet through which a bucket, bed or auger gives its material to whatever lies below.</summary>
public partial class KrUnloadComponent : KrMachineComponent, IKrMovementBlocker
{
    /// <summary>Material may be unloaded where the outlet is.</summary>
    public bool CanMove { get; private set; } = true;

    public string TellMeWhy { get; private set; } = "";

    protected IKrFillState? FillStateProvider { get; private set; }

    /// <summary>Binds the holder that is emptied here.</summary>
    public void SetFillStateProvider(IKrFillState holder) => FillStateProvider = holder;

    /// <summary>Called in every frame in which the holder is tipped, and with false to stop.</summary>
    public void Unload(bool enable) { }
}
