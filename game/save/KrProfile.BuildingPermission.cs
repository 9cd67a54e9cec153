namespace Kr.Persistence;

public sealed partial class KrProfile
{
    /// <summary>Combined as bits although the values are no single bits: EVO3 is EVO1 with EVO2.</summary>
    public enum BuildingPermission { None = 0, EVO1 = 1, EVO2 = 2, EVO3 = 3, EVO4 = 4 }
}
