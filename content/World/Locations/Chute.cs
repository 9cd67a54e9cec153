using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Kr.Content.World;

/// <summary>A mouth from which material falls into a truck.</summary>
public sealed record Chute(string Label, GroundType Material, ParticleType Effect, string Sound)
{
    /// <summary>Those of a whole plant, in the order in which they hang there.</summary>
    public static readonly Chute[] All =
    [
        new("SOIL", GroundType.SOIL_CARGO, ParticleType.DumperUnloadSoil, "pour_soil"),
        new("GRAVEL", GroundType.GRAVEL_CARGO, ParticleType.DumperUnloadGravel, "pour_gravel"),
        new("SAND", GroundType.SAND_CARGO, ParticleType.DumperUnloadSand, "pour_sand"),
        new("CONCRETE", GroundType.CONCRETE, ParticleType.ConcretePouring, "pour_sand"),
        new("ASPHALT", GroundType.ASPHALT_HOT_CARGO, ParticleType.DumperUnloadAsphalt, "pour_gravel"),
    ];

    public Vector3 Mouth { get; init; }

    public static Chute Of(string label) => Array.Find(All, chute => chute.Label == label)!;
}
