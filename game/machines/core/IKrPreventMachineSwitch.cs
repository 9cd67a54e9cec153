namespace Kr.MachineSystem;

/// <summary>A part that can keep the player from entering or leaving its machine.</summary>
public interface IKrPreventMachineSwitch
{
    /// <summary>Why, in the player's language.</summary>
    string ErrorMessageMachineSwitch { get; }

    bool CanEnterMachine();

    bool CanExitMachine();

    bool CanSwitchToMachine(KrMachine targetMachine);
}
