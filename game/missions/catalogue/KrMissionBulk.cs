using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>Loose material that the player buys for a task: earth, sand, gravel, concrete or asphalt.</summary>
/// <param name="Material">As it is sold and carried.</param>
/// <param name="Volume">Cubic metres.</param>
public sealed record KrMissionBulk(GroundType Material, float Volume)
{
    /// <summary>Gives what each part of a mission of this id needs. The files of missions tell only what it costs.</summary>
    public static Func<string, KrMissionBulk[][]> FindFor { get; set; } = static _ => [];

    public float Price => KrEconomyManager.Instance.GetBulkCargoCost(Volume, Material);

    /// <summary>One entry for each material.</summary>
    public static IEnumerable<KrMissionBulk> Sum(IEnumerable<KrMissionBulk> wanted) => wanted
        .GroupBy(static bulk => bulk.Material)
        .Select(static same => new KrMissionBulk(same.Key, same.Sum(static bulk => bulk.Volume)));
}
