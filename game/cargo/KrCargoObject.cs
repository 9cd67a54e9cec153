namespace Kr;

/// <summary>A piece of cargo in the world.</summary>
public partial class KrCargoObject : KrBehaviour
{
    /// <summary>The cargo hangs on a hook.</summary>
    public bool IsHooked { get; protected set; }
}
