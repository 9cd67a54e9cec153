namespace Kr;

// Pieces come from records and go back into records.
public partial class KrCargoManager
{
    /// <summary>All pieces that nobody carries. What a machine holds is saved with the machine.</summary>
    public List<KrCargoPersistence> GetCargoPersistence() => [];

    public void LoadCargoFromPersistence(bool clear) { }

    /// <summary>Brings back a piece that a carrier has kept in its own record. The carrier then takes it with Connect.</summary>
    public CargoRef? AddFromPersistence(KrCargoPersistence record, Transform parent, bool isLoaded) => null;

    /// <summary>Brings back what lies in a frame.</summary>
    public void InstatiateFramedCargos(CargoRef cRef) { }
}
