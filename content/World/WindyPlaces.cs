/*
 * Marks out the areas where leaves or dust fly, each as a polygon round an oval. Mark picks the
 * places from the plan, with a strength for each sort, and Add makes one scene object per area.
 * The test track gets a single area of leaves and nothing from the plan.
 */
using Kr.VisualFx;

namespace Kr.Content.World;

/// <summary>Says where the wind blows leaves about, and where dust.</summary>
internal static class WindyPlaces
{
    private const int Corners = 14;

    /// <summary>Leaves fly beyond the edge of a wood.</summary>
    private const float Around = 1.25f;

    public static void Mark(SceneObject world)
    {
        if (AllScenes.IsOnTestTrack)
        {
            Add(world, GlobalParticleAreaEffect.LEAFES, 0.35f, new Oval(TestTrack.Yard.Middle.X, TestTrack.Yard.Middle.Z, 600, 600));
            return;
        }
        foreach (Oval wood in Plan.Woods) Add(world, GlobalParticleAreaEffect.LEAFES, 1, wood);
        foreach (Oblong orchard in Plan.Orchards) Add(world, GlobalParticleAreaEffect.LEAFES, 0.6f, Round(orchard));
        foreach (District town in Plan.Districts)
        {
            if (town.Fabric.Grounds == Grounds.Gardens) Add(world, GlobalParticleAreaEffect.LEAFES, 0.3f, Round(town.Area));
        }
        Add(world, GlobalParticleAreaEffect.DESERT_DUST, 0.7f, Plan.Heath);
        foreach (Hill pit in Plan.Crags)
            if (pit.IsFlat && pit.Height > 0) Add(world, GlobalParticleAreaEffect.DESERT_DUST, 1, pit.Foot);
    }

    /// <summary>
    /// Half the sides become the half axes, so the oval touches the middle of each side and leaves
    /// out the corners. An area of 200 by 100 gives 100 and 50, which Around widens to 125 and
    /// 62.5.
    /// </summary>
    private static Oval Round(Oblong area) => new(area.Middle.X, area.Middle.Y, area.Size.X / 2, area.Size.Y / 2);

    private static void Add(SceneObject world, GlobalParticleAreaEffect effect, float factor, Oval where) =>
        new SceneObject($"{effect} at {where.X}, {where.Z}", world).Add<KrGlobalParticleArea>(area =>
        {
            area.effectType = effect;
            area.emissionFactor = factor;
            area.areaBounds = [.. Enumerable.Range(0, Corners).Select(i =>
            {
                // Corners run from the X axis towards Z in equal steps of a fourteenth of a turn;
                // the last does not repeat the first.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
                return new Vector3(where.X + cos * where.Wide * Around, 0, where.Z + sin * where.Long * Around);
            })];
        });
}
