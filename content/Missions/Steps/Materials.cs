using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>What the player has to buy for a step. The client pays for it.</summary>
/// <param name="Loose">The kind of earth, concrete or asphalt; NONE for cargo, which the catalogue knows.</param>
internal sealed record Materials(int Price, GroundType Loose = GroundType.NONE)
{
    /// <param name="volume">Cubic metres.</param>
    public static Materials Of(GroundType loose, float volume) => new((int)(volume * KrEconomyManager.UnitPrice(loose)), loose);

    /// <summary>As much loose material as the price buys.</summary>
    public KrMissionBulk? Bulk => Loose == GroundType.NONE || Price == 0 ? null : new(Loose, Price / KrEconomyManager.UnitPrice(Loose));
}
