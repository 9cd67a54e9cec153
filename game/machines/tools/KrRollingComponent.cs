namespace Kr.MachineSystem;

/// <summary>A drum that shakes loose ground firm.</summary>
public partial class KrRollingComponent : KrMachineComponent
{
    public bool IsEnabled { get; private set; }

    public bool CanBeEnabled => true;

    public void ToggleRolling() => IsEnabled = !IsEnabled;
}
