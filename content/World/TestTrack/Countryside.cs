/*
 * Shapes and furnishes the open country from noise and fixed random seeds, so the same arguments
 * give the same scene. Describe yields height and surface weights for a point, in the form that
 * Land takes. Grow and Bales ask FieldAt themselves instead of reading the land, so hedges and
 * bales fit only ground made from Describe. The planting methods take their heights from the given
 * Land, gather models in Planting objects and call SetUp after the last Add.
 */
using Kr.Content.World.Plants;
using static Kr.Content.World.Plants.Relief;

namespace Kr.Content.World.TestTrack;

/// <summary>The open country round every site: hills, fields with hedgerows, woods, and villages in the distance.</summary>
public static class Countryside
{
    /// <summary>The middle stays almost level for the site itself.</summary>
    public const float Calm = 160;

    public static Spot Describe(float x, float z)
    {
        // `wild` holds back the large hills near the middle; the two small Perlin terms further
        // down do not use it, so the site keeps slight bumps.
        float far = MathF.Sqrt(x * x + z * z), wild = Ease((far - Calm) / 900);
        float height = (Rough(x / 1100 + 5.3f, z / 1100 + 2.1f, 5) - 0.46f) * 170 * wild
            + Ease((far - 900) / 3600) * 520 * MathF.Pow(Rough(x / 2300 + 1, z / 2300 + 8, 5), 1.6f)
            + (Noise.Perlin(x / 45, z / 45) - 0.5f) * 0.9f + (Noise.Perlin(x / 7, z / 7) - 0.5f) * 0.12f;
        // The floor of far woods is dark, so that few trees make a forest.
        float wood = far > 600 ? Ease((Rough(x / 420 + 3, z / 420 + 4, 3) - 0.55f) / 0.04f) : 0;
        // Woods win over fields: where the floor is at all wooded, no crop or soil is laid. Grow
        // samples the same noise with the same scale and offsets, so change both together or trees
        // will leave their dark floor.
        if (wood > 0) return new(height, Grass: 1, Wet: 0.62f * wood);
        var (kind, edge) = FieldAt(x, z);
        return kind switch
        {
            Field.Corn => new(height, Grass: 1, Crop: edge), Field.Stubble => new(height, Grass: 1, Crop: 0.62f * edge),
            Field.Hay => new(height, Grass: 1, Crop: 0.26f * edge), Field.Ploughed => new(height, Grass: 1 - edge, Soil: edge),
            Field.Clover => new(height, Grass: 1, Wet: 0.30f * edge), _ => new(height, Grass: 1),
        };
    }

    private enum Field { Meadow, Corn, Stubble, Hay, Clover, Ploughed }

    private const float Wide = 130, Long = 200;

    /// <summary>
    /// FieldAt takes its index modulo 11, so the length here and that number must agree.
    /// </summary>
    private static readonly Field[] rotation =
        [Field.Meadow, Field.Corn, Field.Clover, Field.Stubble, Field.Meadow, Field.Corn, Field.Hay, Field.Ploughed, Field.Corn,
            Field.Clover, Field.Stubble];

    /// <summary>Fields are slanted oblongs: what grows there, and from 0 in the hedgerow to 1 inside.</summary>
    private static (Field Kind, float Edge) FieldAt(float x, float z)
    {
        // Turns the axes by about 25 degrees; 0.91 and 0.42 make a vector of nearly length 1, so
        // `a` and `b` remain metres. The noise bends the borders.
        float a = x * 0.91f + z * 0.42f + 40 * Noise.Perlin(x / 400, z / 400);
        float b = z * 0.91f - x * 0.42f + 40 * Noise.Perlin(x / 500 + 9, z / 500);
        // Odd columns are shifted by 0.4 of a field, 80 m, so cross hedges do not run on in one
        // line. The `& 1` also gives 1 for negative odd columns.
        float column = MathF.Floor(a / Wide), shift = (int)column & 1, row = MathF.Floor(b / Long + shift * 0.4f);
        float u = a / Wide - column;
        float v = b / Long + shift * 0.4f - row;
        // Metres to the nearest border. The result is 0 up to 3 m, 0.4 at 4 m and 1 from 5.5 m on.
        float edge = Math.Min(Math.Min(u, 1 - u) * Wide, Math.Min(v, 1 - v) * Long);
        // Neighbours never bear the same.
        int pick = (((int)column * 5 + (int)row * 3) % 11 + 11) % 11;
        return (rotation[pick], Math.Clamp((edge - 3) / 2.5f, 0, 1));
    }

    /// <summary>Trees along the hedgerows, woods on the heights. `isClear` keeps the view and the site free.</summary>
    public static void Grow(SceneObject parent, Land land, Func<float, float, bool> isClear, float dense = 1)
    {
        string[] hedgerow = ["HedgerowOak", "HedgerowLime", "HedgerowTree", "Bush"], wood = ["WoodOak", "WoodLime", "WoodFir"];
        Planting near = new(parent, 220), far = new(parent, 4000);
        // All draws share this one sequence, and a place that `isClear` rejects uses fewer of
        // them. Changing the clear area or adding a draw therefore moves the later trees too.
        var random = new Random(11);
        void Plant(Planting where, string model, float x, float z, float size)
        {
            float tone = 0.82f + 0.36f * random.NextSingle(), warm = 0.94f + 0.16f * random.NextSingle();
            where.Add(model,
                Matrix4x4.CreateScale(size * (0.75f + 0.5f * random.NextSingle())) * Matrix4x4.CreateRotationY(
                    random.NextSingle() * MathF.Tau)
                    * Matrix4x4.CreateTranslation(land.On(x, z)), new(tone * warm, tone, tone * 0.92f));
        }
        for (int i = 0; i < 60000 * dense; i++)
        {
            // The power crowds trees towards the middle: a draw of 0.5 gives about 1170 m, not
            // 1860.
            float reach = 60 + 3600 * MathF.Pow(random.NextSingle(), 1.7f);
            var (z, x) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            x = x * reach;
            z = z * reach;
            // True means the place must stay empty.
            if (isClear(x, z)) continue;
            float forest = Rough(x / 420 + 3, z / 420 + 4, 3);
            // An edge below 0.02 is a strip about 3 m to either side of the border; the noise
            // leaves gaps in the hedge.
            bool isHedge = FieldAt(x, z).Edge < 0.02f && reach > Calm * 0.7f && Noise.Perlin(x / 60, z / 60) > 0.42f;
            if (reach < 650)
            {
                // A hedge place that fails this draw may still become forest below.
                if (isHedge && random.Next(3) > 0) Plant(near, hedgerow[random.Next(4)], x, z, 1);
                else if (forest > 0.64f && reach > 260)
                {
                    // Its edge is closed by bushes, so that one does not look in below the crowns.
                    if (forest < 0.68f) Plant(near, "Bush", x, z, 1.5f);
                    // Between 0.65 and 0.68 both a bush and a tree stand here. `Next(3)` leaves
                    // out the bush, the last of `hedgerow`.
                    if (forest > 0.65f) Plant(near, hedgerow[random.Next(3)], x, z, 1.15f);
                }
            }
            else if (forest > 0.58f) Plant(far, wood[forest > 0.66f ? random.Next(3) : random.Next(2)], x, z, 1.1f);
            else if (isHedge && random.Next(2) == 0) Plant(far, wood[random.Next(2)], x, z, 0.75f);
        }
        near.SetUp(far: 170);
        far.SetUp(far: 500, shadows: false, thin: 3500);
    }

    /// <summary>Round bales on the stubble.</summary>
    public static void Bales(SceneObject parent, Land land, Func<float, float, bool> isClear)
    {
        var bales = new Planting(parent, 700);
        var random = new Random(3);
        for (float x = -700; x < 700; x += 21)
            for (float z = -700; z < 700; z += 27)
            {
                float px = x + random.Next(-6, 7), pz = z + random.Next(-4, 5);
                // Matches only an edge of exactly 1, which the clamp in FieldAt gives from 5.5 m
                // inside the field.
                if (FieldAt(px, pz) is (Field.Stubble, 1) && random.Next(4) > 0 && !isClear(px, pz))
                    bales.Add("Bale", land.On(px, pz), random.Next(-30, 30) + 65);
            }
        bales.SetUp(far: 60, end: 900);
    }

    /// <summary>A power line over land, from pole to pole.</summary>
    public static void PowerLine(SceneObject parent, Land land, Vector2 from, Vector2 to)
    {
        Planting line = new(parent, 300), wires = new(parent, 300);
        // Rounds to whole spans, so poles stand only roughly 48 m apart: 100 m gives two spans of
        // 50 m and three poles.
        int spans = (int)MathF.Round(Vector2.Distance(from, to) / 48);
        Vector3 Foot(int i) => land.On(float.Lerp(from.X, to.X, (float)i / spans), float.Lerp(from.Y, to.Y, (float)i / spans));
        float yaw = MathF.Atan2(to.X - from.X, to.Y - from.Y) * 180 / MathF.PI;
        for (int i = 0; i <= spans; i++)
        {
            line.Add("PowerPole", Foot(i), yaw);
            if (i == spans) continue;
            // `way` keeps the slope, while `side` is always level because it is square to the
            // vertical.
            Vector3 way = Foot(i + 1) - Foot(i), side = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, way));
            foreach (var (right, up) in new[] { (-0.7f, 8.28f), (0, 8.83f), (0.7f, 8.28f) })
            {
                Vector3 end = Foot(i) + side * right + Vector3.UnitY * up;
                // The rows are the images of the model's axes: its z is stretched over the whole
                // span, and its y stays upright on slopes. One unit of z thus reaches from this
                // pole to the next.
                wires.Add("Wire", new Matrix4x4(side.X, side.Y, side.Z, 0, 0, 1, 0, 0, way.X, way.Y, way.Z, 0, end.X, end.Y, end.Z, 1),
                    Vector3.One, 0);
            }
        }
        line.SetUp(far: 120, end: 700, shadows: false);
        wires.SetUp(far: 120, end: 260, shadows: false);
    }

    /// <summary>A church with houses round it, to be seen from afar.</summary>
    public static void Village(SceneObject parent, Land land, Vector2 at, int houses, float turn = 0)
    {
        string[] kinds = ["HouseOchre", "HouseWhite", "HouseCream", "HouseRose", "HouseSmall"];
        var planting = new Planting(parent, 400);
        planting.Add("Church", land.On(at.X, at.Y), turn);
        var random = new Random(4);
        // The church counts as taken, hence `<=` in the loop. The 4000 tries bound the search, so
        // a crowded village may get fewer houses.
        var taken = new List<Vector2> { at };
        for (int i = 0; i < 4000 && taken.Count <= houses; i++)
        {
            float reach = 18 + 95 * MathF.Sqrt(random.NextSingle());
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            // The village is half as long again from east to west, whatever `turn` is.
            Vector2 place = at + new Vector2(cos * reach * 1.5f, sin * reach);
            if (taken.Exists(t => Vector2.Distance(t, place) < 17)) continue;
            taken.Add(place);
            planting.Add(kinds[random.Next(kinds.Length)], land.On(place.X, place.Y), turn + random.Next(4) * 90 + random.Next(-12, 12));
        }
        planting.SetUp(far: 90);
    }

    /// <summary>Blades of grass and lumps of soil round a place.</summary>
    public static void Detail(SceneObject parent, Land land, Vector2 centre, float reach, int tufts, int clods,
        Func<float, float, bool>? isClear = null)
    {
        string[] blades = ["Grass1", "Grass2", "GrassTall"], lumps = ["Clod", "Stone"];
        var planting = new Planting(parent, 25);
        var random = new Random(8);
        // Rejected places are not tried again, so `tufts` and `clods` are upper limits.
        for (int i = 0; i < tufts + clods; i++)
        {
            bool isGrass = i < tufts;
            // The root spreads places evenly over the disc: a quarter of them fall within half the
            // reach.
            float distance = reach * MathF.Sqrt(random.NextSingle());
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            float x = centre.X + cos * distance, z = centre.Y + sin * distance;
            if (isClear?.Invoke(x, z) == true) continue;
            Spot spot = land.At(x, z);
            float tone = 0.75f + 0.5f * Noise.Perlin(x / 9 + 5, z / 9), turn = random.NextSingle() * MathF.Tau;
            // Thins grass by its weight: below 0.35 nothing grows, at 0.65 about half the tufts,
            // at 1 all.
            if (isGrass && spot.Grass > 0.35f + 0.6f * random.NextSingle())
            {
                float size = (0.6f + 0.7f * random.NextSingle()) * (0.8f + 0.5f * Noise.Perlin(x / 3, z / 3));
                planting.Add(blades[random.Next(12) == 0 ? 2 : random.Next(2)],
                    Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(turn)
                        * Matrix4x4.CreateTranslation(x, spot.Height, z), new(tone * 1.03f, tone, tone * 0.9f), 0);
            }
            else if (!isGrass && Math.Max(spot.Soil, spot.Gravel) > 0.5f)
            {
                // The seventh power keeps most lumps tiny: a draw of 0.5 gives about 0.032, and
                // the largest stay below 0.23.
                float size = 0.03f + 0.20f * MathF.Pow(random.NextSingle(), 7);
                planting.Add(lumps[random.Next(2)], Matrix4x4.CreateScale(size * 1.5f, size, size * 1.2f) * Matrix4x4.CreateRotationY(turn)
                    * Matrix4x4.CreateTranslation(x, spot.Height + size * 0.08f, z), new(tone), 0);
            }
        }
        planting.SetUp(far: 14, end: 45, shadows: false);
    }
}
