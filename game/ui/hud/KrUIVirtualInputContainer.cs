using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>The controls on the screen that a machine needs in each of its states.</summary>
public partial class KrUIVirtualInputContainer
{
    private readonly Dictionary<KrMachineState, KrUIVirtualInput.InputElement> inputSchemes = [];

    public KrUIVirtualInputContainer(KrMachineDriveType driveType, KrMachineState availableStates)
    {
        foreach (KrMachineState state in (ReadOnlySpan<KrMachineState>)[KrMachineState.Drive, KrMachineState.Function1, KrMachineState.Function2])
            if ((availableStates & state) != 0) inputSchemes[state] = KrUIVirtualInput.InputElement.Undefined;
    }

    public void AddInputElement(KrMachineState machineState, KrUIVirtualInput.InputElement inputElement, KrUIVirtualInput.IconType iconType)
    {
        foreach (KrMachineState state in inputSchemes.Keys)
            if ((state & machineState) != 0) inputSchemes[state] |= inputElement;
    }

    public void AddInputElement(KrMovementComponent component) { }

    public void AddInputElement(KrHookMovementComponent component) { }

    /// <summary>Some of the controls belong to exactly this state.</summary>
    public bool IsInputActive(KrMachineState machineState, KrUIVirtualInput.InputElement inputElement) =>
        (inputSchemes.GetValueOrDefault(machineState) & inputElement) != 0;
}
