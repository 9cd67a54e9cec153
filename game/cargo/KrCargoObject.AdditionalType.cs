namespace Kr;

public partial class KrCargoObject
{
    /// <summary>Cargo that holds other cargo. The values are stored in saved games.</summary>
    public enum AdditionalType { Default = 0, Frame = 1, Container = 2 }
}
