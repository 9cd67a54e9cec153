using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>The speed cameras of the towns: what they look like, where they stand, and which piece of road they watch.</summary>
internal static class SpeedTraps
{
    public const string Model = "SpeedTrap";

    private const float FromKerb = 0.7f; // metres from the kerb
    private const float LensHeight = 2.35f; // metres above the ground
    private const float Watched = 10; // metres of road before the camera

    public static void Set(KrLocationManager locations) => locations.speedTrapsController.traps = Array.ConvertAll(Plan.SpeedTraps, Make);

    /// <summary>A grey box on a post, its lens and flash towards those who come.</summary>
    public static void Build(Form f) => f
        .Use(Galvanised).Cylinder((0, -0.3, 0), (0, 1.9, 0), 0.07, 10).Solid((-0.1, 0, -0.1), (0.1, 2.6, 0.1))
        .Use(CabGrey).Block((-0.2, 1.9, -0.3), (0.2, 2.6, 0.3)).Use(FrameDark).Cylinder((0, 2.35, 0.3), (0, 2.35, 0.36), 0.1, 14)
        .Use(HeadLamp).Block((-0.14, 2.0, 0.3), (0.14, 2.16, 0.32));

    /// <summary>Where a trap stands, and the way of those whom it looks at.</summary>
    public static (Vector2 At, Vector2 Ahead) PlaceOf(SpeedTrapPlan plan, Network network)
    {
        var (road, foot) = network.Nearest(new(plan.X, plan.Z));
        float along = foot.Along;
        while (road.IsInJunction(along, Watched)) along += 2; // not where another street comes in
        return (road.Line.At(along, road.SectionAt(along).Half + FromKerb), road.Line.Ahead(along));
    }

    private static KrSpeedTraps.Trap Make(SpeedTrapPlan plan)
    {
        var (at, ahead) = PlaceOf(plan, Layout.Shared.Network);
        Vector2 across = Line.Right(ahead);
        var (road, foot) = Layout.Shared.Network.Nearest(at);
        float half = road.SectionAt(foot.Along).Half;
        float level = Layout.Shared.Ground.HeightAt(at);
        Vector2 near = at - across * FromKerb, far = near - across * (2 * half);
        Vector3[] bounds = [near.At(level), (near - ahead * Watched).At(level), (far - ahead * Watched).At(level), far.At(level)];
        return new(plan.Id, new KrPoint(at.At(level + LensHeight), Turn.Look(-ahead.At(0))), bounds, plan.Limit);
    }
}
