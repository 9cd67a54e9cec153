namespace Kr.MachineSystem;

/// <summary>A part of the cockpit that the player can point at.</summary>
[Unused]
public sealed class KrMachineInteriorInteravtiveElement : KrMachineInteriorComponent
{
    protected override Quaternion Turned => Quaternion.Identity;
}
