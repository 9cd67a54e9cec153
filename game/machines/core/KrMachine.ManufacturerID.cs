namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    /// <summary>The makers of machines. The values are stored in saved games.</summary>
    public enum ManufacturerID
    {
        Undefined = 0,
        Ostrin = 1,
        Brennar = 2,
        Velk = 3,
        Marnock = 4,
        Dunmar = 5,
        Ferrod = 6,
        Colvane = 7,
        Torrick = 8,
        Sundrel = 9,
        DROVIK = 10,
        Pelgar = 11,
        Rimstad = 12,
        TREVA = 13,
        Kobbin = 14,
    }
}
