using Kr.Content.World.Buildings;
using Kr.VisualFx;

namespace Kr.Content.World;

/// <summary>What rises from a tile's things: smoke from chimneys, the water of fountains, steam from below the city's streets.</summary>
internal static class TileSteam
{
    /// <summary>One in so many of the city's manholes steams.</summary>
    private const int ManholesToASteamingOne = 3;

    /// <summary>Half the width of a chimney's head as a share of its height.</summary>
    private const float HeadToHeight = 0.6f / 22;

    private static readonly Vector3[] stacksOfSteelWorks = [new(-30, 58.5f, -33), new(-14, 58.5f, -33)];

    /// <summary>Where smoke leaves, in the axes in which the things are modelled.</summary>
    private static readonly Dictionary<string, Vector3[]> chimneys = new()
    {
        ["Chimney"] = [new(0, 84.5f, 0)],
        ["BRACKWATER STEEL"] = stacksOfSteelWorks,
        ["HIGHMOOR STEEL"] = stacksOfSteelWorks,
    };

    /// <summary>The nozzle on a fountain's top, and four places on the rim of its upper bowl, over which the water runs.</summary>
    private static readonly Vector3 nozzle = new(0, 4.3f, 0);
    private static readonly Vector3[] rim = [new(1, 2.3f, 0), new(-1, 2.3f, 0), new(0, 2.3f, 1), new(0, 2.3f, -1)];

    public static List<KrLocalParticleEffectData> Of(IEnumerable<Thing> things, Oblong area) =>
        [.. things.Where(thing => area.Contains(thing.At.OnMap())).SelectMany(EffectsOf)];

    /// <summary>What shines day and night, such as the red lamp on a chimney's head that warns aircraft.</summary>
    public static IEnumerable<KrStreetLampData> BeaconsOf(Thing thing)
    {
        foreach (var (lamp, color) in CompanyHalls.LightsOf(thing.Item.Name)) yield return AlwaysOn(thing, lamp, color);
        if (!chimneys.TryGetValue(thing.Item.Name, out Vector3[]? stacks)) yield break;
        foreach (Vector3 stack in stacks)
        {
            var lamp = new Vector3(stack.X, stack.Y - 0.3f, stack.Z + stack.Y * HeadToHeight + 0.5f);
            yield return AlwaysOn(thing, lamp, new(1, 0.12f, 0.08f));
        }
    }

    private static KrStreetLampData AlwaysOn(Thing thing, Vector3 lamp, Color color) => new()
    {
        flareType = FlareType.LocationLight,
        color = color,
        alwaysOn = true,
        posRot = new(Vector3.Transform(GameAxes.Turned(lamp), thing.Matrix), Turn.Look(-Vector3.UnitY)),
    };

    private static IEnumerable<KrLocalParticleEffectData> EffectsOf(Thing thing)
    {
        if (chimneys.TryGetValue(thing.Item.Name, out Vector3[]? stacks))
            return stacks.Select(stack => Effect(ParticleType.FactorySteam, thing, stack, Vector3.UnitY));
        return thing.Item.Name switch
        {
            "Fountain" => rim.Select(place => Effect(ParticleType.FountainCascades, thing, place, place with { Y = 0 }))
                .Prepend(Effect(ParticleType.Fountain, thing, nozzle, Vector3.UnitY)),
            "Manhole" when IsSteaming(thing.At.OnMap()) => [Effect(ParticleType.CitySteam, thing, Vector3.Zero, Vector3.UnitY)],
            _ => CompanyHalls.EffectsOf(thing.Item.Name).Select(effect => Effect(effect.Type, thing, effect.From, effect.Towards)),
        };
    }

    private static bool IsSteaming(Vector2 manhole) => Landscape.DistrictAt(manhole)?.Fabric.Grounds == Grounds.Courts
        && (int)MathF.Abs(manhole.X + manhole.Y) % ManholesToASteamingOne == 0;

    private static KrLocalParticleEffectData Effect(ParticleType type, Thing thing, Vector3 from, Vector3 towards)
    {
        Vector3 place = Vector3.Transform(GameAxes.Turned(from), thing.Matrix);
        Vector3 way = Vector3.TransformNormal(GameAxes.Turned(towards), thing.Matrix);
        return new() { effect = type, posRot = new(place, Turn.Look(way)) };
    }
}
