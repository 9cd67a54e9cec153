namespace Kr;

/// <summary>Marks the place above a piece of cargo at which a hook takes it.</summary>
public sealed class KrCargoObjectTrigger : KrBehaviour
{
    public KrCargoObject cargoObject = null!;
}
