namespace Kr.MachineSystem;

/// <summary>The place on a machine where cargo stands.</summary>
public partial class KrCargoAreaMobile : KrMachineComponent
{
    public readonly List<KrCargoObject> cargoObjects = [];

    public bool CargosFixated { get; private set; }

    /// <summary>Straps everything down, or releases it.</summary>
    public void FixateCargosToggle() => CargosFixated = !CargosFixated;
}
