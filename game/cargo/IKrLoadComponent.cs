namespace Kr;

/// <summary>Something that holds cargo: a hook, a fork, the bed of a flatbed truck.</summary>
public partial interface IKrLoadComponent
{
    /// <summary>A hook or a fork always has one entry, which is null while it holds nothing.</summary>
    List<KrCargoObject?> CargoObjects { get; }

    /// <summary>Lets go at once, wherever the piece is then.</summary>
    void ForceDisconnect(KrCargoObject target);
}
