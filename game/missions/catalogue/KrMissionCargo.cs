namespace Kr.Mission;

/// <summary>The cargo that missions need, by the catalogue of cargo.</summary>
public static class KrMissionCargo
{
    /// <summary>Finds an entry of the catalogue. While missions are being built there is no manager to ask yet.</summary>
    public static Func<string, KrCargoObject.CargoData?> FindEntry { get; set; } =
        static id => KrCargoManager.Instance ? Array.Find(KrCargoManager.Instance.CargoData, entry => entry.id == id) : null;

    /// <summary>Pieces of this kind that the company has, in its warehouse or anywhere in the world.</summary>
    internal static int CountOwned(string cargoID) => !KrCargoManager.Instance ? 0
        : KrCargoManager.Instance.GetStoredCargoAmount(cargoID)
            + KrCargoManager.Instance.GetCargosById(cargoID, excludeMissionObjects: true).Count;

    /// <summary>A new map of how many pieces of which cargo.</summary>
    internal static Dictionary<string, int> Sum(IEnumerable<Dictionary<string, int>> maps)
    {
        var sum = new Dictionary<string, int>();
        foreach ((string cargo, int count) in maps.SelectMany(static map => map)) sum[cargo] = sum.GetValueOrDefault(cargo) + count;
        return sum;
    }

    /// <summary>A cargo that isn't in the catalogue costs nothing.</summary>
    internal static int PriceOf(Dictionary<string, int> cargos) =>
        cargos.Sum(static cargo => (FindEntry(cargo.Key)?.Price ?? 0) * cargo.Value);
}
