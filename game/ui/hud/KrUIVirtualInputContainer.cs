using Kr.MachineSystem;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.UI;

/// <summary>The controls on the screen that a machine needs in each of its states.</summary>
public partial class KrUIVirtualInputContainer
{
    public readonly KrMachineDriveType driveType;

    private readonly Dictionary<KrMachineState, KrUIVirtualInputScheme> inputSchemes = [];

    public KrUIVirtualInputContainer(KrMachineDriveType driveType, KrMachineState availableStates)
    {
        this.driveType = driveType;
        foreach (KrMachineState state in (ReadOnlySpan<KrMachineState>)[KrMachineState.Drive, KrMachineState.Function1,
            KrMachineState.Function2])
            if ((availableStates & state) != 0) inputSchemes[state] = new();
    }

    public void AddInputElement(KrMovementComponent component)
    {
        foreach (var (state, scheme) in inputSchemes) if ((state & component.machineState) != 0) scheme.AddInputElement(component);
    }

    public void AddInputElement(KrHookMovementComponent component)
    {
        foreach (var (state, scheme) in inputSchemes) if ((state & component.machineState) != 0) scheme.AddInputElement(component);
    }

    public void AddInputElement(KrMachineState machineState, InputElement inputElement, IconType iconType)
    {
        foreach (var (state, scheme) in inputSchemes) if ((state & machineState) != 0) scheme.AddInputElement(inputElement);
    }

    /// <summary>The controls of a state; empty for a state that the machine does not have.</summary>
    public KrUIVirtualInputScheme GetInputScheme(KrMachineState machineState) => inputSchemes.GetValueOrDefault(machineState) ?? new();

    /// <summary>Pushed sideways, the right stick moves something.</summary>
    public bool IsRightStickUsedAcross(KrMachineState machineState) =>
        inputSchemes.TryGetValue(machineState, out KrUIVirtualInputScheme? scheme)
            && scheme.iconsThumbstickRightHorizontal != IconType.None;

    /// <summary>Some of the controls belong to exactly this state.</summary>
    public bool IsInputActive(KrMachineState machineState, InputElement inputElement) =>
        inputSchemes.TryGetValue(machineState, out KrUIVirtualInputScheme? scheme) && (scheme.activeElements & inputElement) != 0;
}
