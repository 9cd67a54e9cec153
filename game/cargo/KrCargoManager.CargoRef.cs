namespace Kr;

public partial class KrCargoManager
{
    /// <summary>One piece of cargo in the world.</summary>
    public partial class CargoRef;
}
