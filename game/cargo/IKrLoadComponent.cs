namespace Kr;

/// <summary>Something that holds cargo: a hook, a fork, the bed of a flatbed truck.</summary>
public partial interface IKrLoadComponent
{
    /// <summary>Pieces that are held. A hook or a fork always has one entry, which is null while it holds nothing.</summary>
    List<KrCargoObject?> CargoObjects { get; }

    /// <summary>Releases a piece at once, wherever it is then.</summary>
    void ForceDisconnect(KrCargoObject target);
}
