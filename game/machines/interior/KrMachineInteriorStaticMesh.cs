namespace Kr.MachineSystem;

/// <summary>A part of the cockpit that only stands there.</summary>
public sealed class KrMachineInteriorStaticMesh : KrMachineInteriorComponent
{
    protected override Quaternion Turned => Quaternion.Identity;
}
