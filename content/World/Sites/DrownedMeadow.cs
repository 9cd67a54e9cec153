using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// A lake beside the site at the end of the causeway. Its shore is where the land rises above the water; towards the open country, a dyke
/// holds it. Places are metres from the middle of the site, to the right and away from the street, and heights are over its ground.
/// </summary>
internal static class DrownedMeadow
{
    private const int Spokes = 72;

    /// <summary>Metres over the meadow of the dyke's top, its width there, and the metres aside for each metre of its slopes.</summary>
    private const float Crest = 1.6f, Top = 1.6f, Slope = 2.2f;

    /// <summary>Metres by which water and dyke reach into the ground, so that no gap shows; lower ridges are under water.</summary>
    private const float Overlap = 0.4f;

    /// <summary>As dull as the meadow round it.</summary>
    private static readonly Finish turf = new(0x475231, SurfaceKind.Lawn);

    public static readonly Vector2 Middle = new(-46, 22);

    private static float CrestLevel => GroundAt(Middle) + Crest;

    public static float GroundAt(Vector2 place)
    {
        Parcel site = Layout.Shared["EVO3_Gatekeeper_003_01"];
        return Layout.Shared.Ground.HeightAt(site.At(place.X, place.Y + site.Depth / 2)) - site.Level;
    }

    /// <param name="depth">Metres of water over the middle of the meadow.</param>
    public static void Water(Form f, float depth)
    {
        const double Shallow = 3;
        float level = GroundAt(Middle) + depth;
        f.Use(PondWater).Pool(level, Shallow, [.. Enumerable.Range(0, Spokes).Select(spoke =>
        {
            Vector2 place = PlaceOn(spoke, Shore(spoke, level) + Overlap);
            return (Flat)(place.X, -place.Y);
        })]);
    }

    /// <summary>It runs all round the lake, and is buried where the land itself is higher.</summary>
    public static void Dyke(Form f)
    {
        float crest = CrestLevel;
        float[] inner = [.. Enumerable.Range(0, Spokes).Select(spoke => Shore(spoke, crest))];
        float[] fall = [.. inner.Select((edge, spoke) => crest - LowestBehind(spoke, edge) + Overlap)];
        f.Loft(
        [
            Line(static _ => (-Slope * (Crest + Overlap), Crest + Overlap)), Line(static _ => (0, 0)), Line(static _ => (Top, 0)),
            Line(spoke => (Top + Slope * fall[spoke], fall[spoke])),
        ], static (_, _) => turf);
        for (int spoke = 0; spoke < Spokes; spoke++)
            if (fall[spoke] > Crest) Plant(spoke);

        Point[] Line(Func<int, (float Beyond, float Below)> shape) => [.. Enumerable.Range(0, Spokes + 1).Select(i =>
        {
            int spoke = i % Spokes;
            (float beyond, float below) = shape(spoke);
            return On(spoke, inner[spoke] + beyond, crest - below);
        })];

        void Plant(int spoke)
        {
            const float Below = 0.6f;
            if (spoke % 3 != 0) Gardening.Reeds(f, On(spoke, inner[spoke] - Slope * Below, crest - Below), 1.3, 14);
        }
    }

    /// <summary>Metres from the middle at which something rises above a level: the land, or the dyke's inner slope.</summary>
    private static float Shore(int spoke, float level)
    {
        const float From = 10, Step = 0.5f, Mean = 38, Uneven = 0.12f;
        float dyke = Mean * (1 - Uneven * MathF.Cos(3 * TurnOf(spoke))) - Slope * (CrestLevel - level), away = From;
        while (away < dyke && GroundAt(PlaceOn(spoke, away)) < level + Overlap) away += Step;
        return MathF.Min(away, dyke);
    }

    private static float LowestBehind(int spoke, float edge) =>
        Enumerable.Range(0, 8).Min(metres => GroundAt(PlaceOn(spoke, edge + Top + metres)));

    private static float TurnOf(int spoke) => MathF.Tau * spoke / Spokes;

    private static Vector2 PlaceOn(int spoke, float away)
    {
        (float sin, float cos) = MathF.SinCos(TurnOf(spoke));
        return Middle + away * new Vector2(cos, sin);
    }

    private static Point On(int spoke, float away, float height)
    {
        Vector2 place = PlaceOn(spoke, away);
        return (place.X, height, -place.Y);
    }
}
