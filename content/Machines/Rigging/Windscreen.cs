namespace Kr.Content.Machines;

/// <summary>
/// What makes a windscreen seen by whoever sits behind it: its black rim, dust where no wiper reaches, a strip against the sun, and drops
/// in the rain. The middle stays clear.
/// </summary>
internal static class Windscreen
{
    /// <summary>Metres by which all of it lies before the glass, and from one vertex to the next.</summary>
    private const float Proud = 0.006f, Step = 0.03f;

    private const float Frame = 0.040f; // metres from the edge of the glass to where its frame ends
    private const float Rim = 0.058f; // then to where the black rim does
    private const float RimFades = 0.068f; // and to where that has faded

    /// <summary>Metres from the upper edge that are tinted, and those over which the tint fades.</summary>
    private const float Strip = 0.17f, StripFades = 0.08f;

    private const int Drops = 420;

    private static readonly Color rim = Color.Hex(0x0D0E0F), dust = Color.Hex(0xC4B79E), sky = Color.Hex(0xD8E4EC),
        tint = Color.Hex(0x16302C), dropAbove = Color.Hex(0x39434A), dropBelow = Color.Hex(0xEEF3F6);

    /// <param name="lines">Across the glass, where the model has an edge or a bend of it.</param>
    public static void Add(SceneObject cockpit, Vector3 eyes, Mark[] lines)
    {
        Mark[] profile = [.. lines.DistinctBy(static line => MathF.Round(line.Middle.Y, 2)).OrderBy(static line => line.Middle.Y)];
        if (profile.Length < 2) return;
        var glass = new GlassSheet(profile, eyes.Y);
        Show(cockpit, "Windscreen", FilmOn(glass));
        MeshRenderer drops = Show(cockpit, "Drops", DropsOn(glass));
        cockpit.Add<SeenInRain>(rain => rain.drops = drops);
    }

    private static MeshRenderer Show(SceneObject cockpit, string name, Mesh mesh) => new SceneObject(name, cockpit).Add<MeshRenderer>(r =>
    {
        r.Mesh = mesh;
        r.Material = new Material("Lit/Windscreen", name) { Blend = Blend.Alpha, IsTwoSided = true };
        r.Shadows = ShadowCasting.Off;
    });

    private static Mesh FilmOn(GlassSheet glass)
    {
        float[] across = Places(glass.Width), up = Places(glass.Height);
        var mesh = new Mesh("Windscreen")
        {
            Vertices = [.. from y in up from x in across select glass.At(x, y, Proud)],
            Colors = [.. from y in up from x in across select (Color32)FilmAt(glass, x, y)],
        };
        var indices = new List<int>();
        for (int i = 0; i < up.Length - 1; i++)
            for (int j = 0; j < across.Length - 1; j++)
            {
                int low = i * across.Length + j, high = low + across.Length;
                indices.AddRange([low, high, high + 1, low, high + 1, low + 1]);
            }
        mesh.Indices = [.. indices];
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>Close together at the rim, then in even steps.</summary>
    private static float[] Places(float length)
    {
        int steps = Math.Max(2, (int)MathF.Ceiling((length - 2 * RimFades) / Step));
        IEnumerable<float> inner = Enumerable.Range(0, steps + 1).Select(i => float.Lerp(RimFades, length - RimFades, i / (float)steps));
        return [0, Rim, .. inner, length - Rim, length];
    }

    private static Color FilmAt(GlassSheet glass, float x, float y)
    {
        float fromSide = MathF.Min(x, glass.Width - x), fromTop = glass.Height - y, fromEdge = MathF.Min(fromSide, MathF.Min(y, fromTop));
        if (fromEdge <= Rim) return rim;
        float grain = 0.7f + 0.6f * Grain(x, y);
        float dusty = MathF.Min(fromSide, fromTop) - Frame; // low down, the driver looks at his work
        Color film = dust.WithAlpha(grain * (0.20f * Near(dusty, 0.20f) + 0.03f * glass.Unswept(x, y)));
        film = Over(film, sky.WithAlpha(0.12f * Near(fromTop - Frame, 0.5f) + 0.12f * Gleam(x, y) * Near(fromSide - Frame, 0.7f)));
        return Over(film, tint.WithAlpha(0.42f * KrMath.SmoothStep(Math.Clamp((Strip - fromTop) / StripFades, 0, 1))));
    }

    /// <summary>Two slanting stripes of light, a broad and a narrow one, side by side.</summary>
    private static float Gleam(float x, float y)
    {
        float across = (x + 0.45f * y) % 0.9f;
        return Stripe(across, 0.34f, 0.07f) + Stripe(across, 0.47f, 0.022f);
    }

    private static float Stripe(float at, float middle, float half) => Math.Clamp((half - MathF.Abs(at - middle)) / 0.02f + 0.5f, 0, 1);

    /// <summary>1 at the edge, and 0 from so many metres on.</summary>
    private static float Near(float distance, float reach)
    {
        float left = MathF.Max(0, 1 - distance / reach);
        return left * left;
    }

    private static float Grain(float x, float y)
    {
        float noise = MathF.Sin(x * 127.1f + y * 311.7f) * 43758.547f;
        return noise - MathF.Floor(noise);
    }

    private static Color Over(Color below, Color above)
    {
        float alpha = above.A + below.A * (1 - above.A);
        return alpha <= 0 ? above : Color.Mix(below, above, above.A / alpha).WithAlpha(alpha);
    }

    /// <summary>Each drop shows the world upside down: the ground above and the sky below. Wipers leave few.</summary>
    private static Mesh DropsOn(GlassSheet glass)
    {
        const int Corners = 7;
        var chance = new FastRandom(7);
        var vertices = new List<Vector3>();
        var colors = new List<Color32>();
        var indices = new List<int>();
        for (int i = 0; i < Drops; i++)
        {
            float x = chance.Between(Rim, glass.Width - Rim), y = chance.Between(Rim, glass.Height - Rim);
            if (glass.Unswept(x, y) < 0.5f && chance.Between(0f, 1f) > 0.16f) continue;
            float size = chance.Between(0.0012f, 0.0034f), drawn = chance.Between(1f, 1.7f);
            int first = vertices.Count;
            for (int c = 0; c < Corners; c++)
            {
                var (sin, cos) = MathF.SinCos(c * MathF.Tau / Corners);
                vertices.Add(glass.At(x + size * sin, y + size * drawn * cos, Proud * 0.5f));
                colors.Add(Color.Mix(dropBelow, dropAbove, 0.5f + 0.5f * cos).WithAlpha(0.62f));
            }
            for (int c = 2; c < Corners; c++) indices.AddRange([first, first + c - 1, first + c]);
        }
        var mesh = new Mesh("Drops") { Vertices = [.. vertices], Colors = [.. colors], Indices = [.. indices] };
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }
}
