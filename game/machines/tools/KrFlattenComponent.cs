namespace Kr.MachineSystem;

/// <summary>A blade that pushes earth and levels the ground.</summary>
public partial class KrFlattenComponent : KrMachineComponent
{
    public bool IsEnabled { get; set; }

    /// <summary>Ground that can't be dug does not stop its machine.</summary>
    public bool skipBreakOnUndiggable;
}
