namespace Kr.MachineSystem;

/// <summary>Teeth at a dozer's rear that break hard ground.</summary>
public partial class KrRipComponent : KrMachineComponent
{
    public bool IsRipping { get; private set; }

    /// <summary>The machine stands where it may break the ground.</summary>
    public bool CanMove => true;

    public void ToggleRipper() => IsRipping = !IsRipping;
}
