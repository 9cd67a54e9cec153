namespace Kr.MachineSystem;

/// <summary>The place on a machine where cargo stands.</summary>
public partial class KrCargoAreaMobile : KrMachineComponent
{
    public readonly List<KrCargoObject> cargoObjects = [];

    public bool CargosFixated { get; private set; }

    /// <summary>Puts a new piece on the area, if there is room.</summary>
    public bool LoadFromStorage(KrCargoObject.CargoData cData) => false;

    /// <summary>Straps everything down, or releases it.</summary>
    public void FixateCargosToggle() => CargosFixated = !CargosFixated;
}
