using Kr.MachineSystem;

namespace Kr;

/// <summary>
/// Something that holds cargo: a hook, a fork, the bed of a flatbed truck. Pieces go from one to another through this interface only.
/// </summary>
public partial interface IKrLoadComponent
{
    /// <summary>Pieces that are held. A hook or a fork always has one entry, which is null while it holds nothing.</summary>
    List<KrCargoObject?> CargoObjects { get; }

    /// <summary>The ranks of cargo that it takes, as a set.</summary>
    KrMachineCategoryRank CargoRank { get; }

    KrMachineCategory MachineCategory { get; }

    /// <summary>Takes a piece.</summary>
    void Connect(KrCargoObject? target);

    /// <summary>Releases a piece if that is possible now.</summary>
    void Disconnect(KrCargoObject? target);

    /// <summary>Releases a piece at once, wherever it is then.</summary>
    void ForceDisconnect(KrCargoObject? target);

    /// <summary>Hands a piece that it holds to another holder, if both can.</summary>
    void Transfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent);

    bool CanDisconnect(KrCargoObject? target);

    bool CanConnect(KrCargoObject? target);

    bool CanTransfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent);
}
