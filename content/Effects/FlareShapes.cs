using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>Paints what bright lights leave on a lens.</summary>
internal static class FlareShapes
{
    public const string Glow = "Glow", Star = "Star", Ring = "Ring", Hexagon = "Hexagon", Disc = "Disc", Halo = "Halo", Streak = "Streak";

    private const int Size = 512;

    /// <summary>Each shape with its place in the picture. It is painted from its middle, which is 0, to its edges at 1.</summary>
    private static readonly (string Name, Rect Place, Func<Vector2, Vector3> Paint)[] shapes =
    [
        (Glow, new(0, 0.5f, 0.5f, 0.5f), static at => new(Fading(at) * MathF.Exp(-7 * at.LengthSquared()))),
        (Star, new(0.5f, 0.5f, 0.5f, 0.5f), PaintStar),
        (Ring, new(0, 0.25f, 0.25f, 0.25f), static at => new(0.12f * Within(at.Length(), 0.9f) + Rim(at.Length(), 0.88f, 0.05f))),
        (Hexagon, new(0.25f, 0.25f, 0.25f, 0.25f), static at => new(Within(Corners(at), 0.9f) * (0.35f + 0.65f * at.LengthSquared()))),
        (Disc, new(0.5f, 0.25f, 0.25f, 0.25f), static at => new(Within(at.Length(), 0.92f))),
        (Halo, new(0.75f, 0.25f, 0.25f, 0.25f), static at =>
            new(Rim(at.Length(), 0.88f, 0.05f), Rim(at.Length(), 0.82f, 0.05f), Rim(at.Length(), 0.76f, 0.05f))),
        (Streak, new(0, 0, 1, 0.125f), static at =>
            new(MathF.Pow(MathF.Max(0, 1 - MathF.Abs(at.X)), 2.5f) * MathF.Exp(-14 * at.Y * at.Y) * Fading(at with { X = 0 }))),
    ];

    /// <summary>The picture comes some frames later.</summary>
    public static void Fill(QuellumAtlas atlas)
    {
        atlas.elementsList = [.. shapes.Select(static shape => new QuellumAtlas.Entry(shape.Name, shape.Place))];
        MainThread.Work(Paint, picture => atlas.texture = picture);
    }

    public static int IndexOf(string name) => Array.FindIndex(shapes, shape => shape.Name == name);

    private static Texture Paint()
    {
        var picture = new Texture(Size, Size) { Name = "Lens flares", Wrap = TextureWrap.Clamp };
        foreach (var (_, place, paint) in shapes)
        {
            int left = (int)(place.X * Size), low = (int)(place.Y * Size);
            int wide = (int)(place.Width * Size), high = (int)(place.Height * Size);
            for (int y = 0; y < high; y++)
                for (int x = 0; x < wide; x++)
                {
                    Vector3 light = paint(new((2 * x + 1f) / wide - 1, (2 * y + 1f) / high - 1));
                    Color32 shown = new Color(light.X, light.Y, light.Z);
                    int to = ((low + y) * Size + left + x) * 4;
                    picture.Pixels[to] = shown.R;
                    picture.Pixels[to + 1] = shown.G;
                    picture.Pixels[to + 2] = shown.B;
                    picture.Pixels[to + 3] = 255;
                }
        }
        return picture;
    }

    /// <summary>Six long rays and six short ones, as the blades of an iris make them.</summary>
    private static Vector3 PaintStar(Vector2 at)
    {
        float far = at.Length(), turn = MathF.Atan2(at.Y, at.X);
        float ray = MathF.Pow(MathF.Abs(MathF.Cos(3 * turn)), 60) + 0.45f * MathF.Pow(MathF.Abs(MathF.Cos(3 * turn + 0.6f)), 90);
        return new(Fading(at) * (MathF.Exp(-30 * far * far) + ray * MathF.Exp(-3.5f * far) * 0.6f));
    }

    /// <summary>Lets nothing reach the edge of a shape's place.</summary>
    private static float Fading(Vector2 at) => 1 - KrMath.SmoothStep(Math.Clamp((at.Length() - 0.6f) / 0.38f, 0, 1));

    private static float Within(float far, float radius) => Math.Clamp((radius - far) * 18, 0, 1);

    private static float Rim(float far, float radius, float width) => MathF.Exp(-MathF.Pow((far - radius) / width, 2)) * Within(far, 0.98f);

    /// <summary>As far from the middle as the side of the hexagon through this place.</summary>
    private static float Corners(Vector2 at)
    {
        Vector2 p = Vector2.Abs(at);
        return MathF.Max(p.X * 0.866f + p.Y * 0.5f, p.Y) * 1.1f;
    }
}
