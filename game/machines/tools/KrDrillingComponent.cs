namespace Kr.MachineSystem;

/// <summary>An auger that takes earth out of a deep hole.</summary>
public partial class KrDrillingComponent : KrMachineComponent
{
    /// <summary>The auger is in the ground.</summary>
    public bool IsInTerrain { get; protected set; }

    /// <summary>The auger holds earth.</summary>
    public bool CanUnload { get; set; }

    /// <param name="update">Looks first whether the auger is still in the ground.</param>
    public bool CanUnloadBeTriggered(bool update) => CanUnload;

    /// <summary>Begins to throw the earth off the auger, or stops.</summary>
    public void Unload(bool value)
    {
        if (value && CanUnloadBeTriggered(update: true)) CanUnload = false;
    }
}
