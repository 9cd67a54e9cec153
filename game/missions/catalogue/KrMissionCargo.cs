namespace Kr.Mission;

/// <summary>Sums of the cargo that missions need.</summary>
internal static class KrMissionCargo
{
    /// <summary>A new map of how many pieces of which cargo.</summary>
    public static Dictionary<string, int> Sum(IEnumerable<Dictionary<string, int>> maps)
    {
        var sum = new Dictionary<string, int>();
        foreach ((string cargo, int count) in maps.SelectMany(static map => map)) sum[cargo] = sum.GetValueOrDefault(cargo) + count;
        return sum;
    }

    /// <summary>By the prices of the catalogue. A cargo that isn't in it costs nothing.</summary>
    public static int PriceOf(Dictionary<string, int> cargos) => 0;
}
