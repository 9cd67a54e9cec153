using Kr.MachineSystem;

namespace Kr;

/// <summary>Makes a piece of cargo a frame that holds other pieces.</summary>
public partial class KrCargoFrameComponent : KrBehaviour, IKrLoadComponent
{
    public readonly List<KrCargoObject?> cargoObjects = [];
    public KrMachineCategoryRank cargoRank = KrMachineCategoryRank.Rank1;

    /// <summary>The pieces in it are tied down.</summary>
    public bool CargosFixated { get; set; }

    public List<KrCargoObject?> CargoObjects => cargoObjects;

    public KrMachineCategoryRank CargoRank => cargoRank;

    public KrMachineCategory MachineCategory => KrMachineCategory.TransportGoods;

    public void Connect(KrCargoObject? target) { }

    public void Disconnect(KrCargoObject? target) { }

    public void ForceDisconnect(KrCargoObject? target) => Disconnect(target);

    public void Transfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) { }

    public bool CanDisconnect(KrCargoObject? target) => false;

    public bool CanConnect(KrCargoObject? target) => false;

    public bool CanTransfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) => false;
}
