namespace Kr;

public sealed partial class KrCargoObject
{
    /// <summary>How physics treats a piece.</summary>
    public enum CargoState
    {
        Undefined = 0,
        IsStatic = 1,
        IsDynamic = 2,

        /// <summary>Stays static whatever comes near.</summary>
        IsForceStatic = 3,
    }

    /// <summary>Cargo that holds other cargo. The values are stored in saved games.</summary>
    public enum AdditionalType { Default = 0, Frame = 1, Container = 2 }

    public enum CargoTransportType { Standard = 0, Flatbed = 1, Trailer = 2 }
}
