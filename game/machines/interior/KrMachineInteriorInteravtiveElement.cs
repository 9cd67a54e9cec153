namespace Kr.MachineSystem;

/// <summary>A part of the cockpit that the player can point at.</summary>
public sealed class KrMachineInteriorInteravtiveElement : KrMachineInteriorComponent
{
    protected override Quaternion Turned => Quaternion.Identity;
}
