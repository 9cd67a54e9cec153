namespace Kr.MachineSystem;

/// <summary>Draws a machine that nobody drives as a few large meshes.</summary>
public partial class KrMachineBatchComponent : KrMachineComponent
{
    public Material? lowResMaterial;

    public virtual void BatchVehicle() { }

    public virtual void UnBatchVehicle() { }

    /// <summary>The machine has been placed anew.</summary>
    public virtual void UpdateBounds() { }
}
