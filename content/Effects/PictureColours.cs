using Kr.UI;
using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>The last touch to the finished picture's colours, and what machines mirror in the garage.</summary>
internal static class PictureColours
{
    private const string World = "Grading/World", Hall = "Grading/Hall", HallSurroundings = "Surroundings/Hall";

    private const int Steps = 32;

    /// <summary>By this share dark colours get darker and bright ones brighter, as on film.</summary>
    private const float Contrast = 0.35f;

    /// <summary>Brightens all, so that sunlit white walls and clouds come close to white.</summary>
    private const float Gain = 1.03f;

    /// <summary>Weights with which the eye sees red, green and blue.</summary>
    private static readonly Vector3 brightness = new(0.30f, 0.59f, 0.11f);

    public static void Set(KrVisualFxSystem effects)
    {
        Resources.Register(World, static () => Block(Graded));
        Resources.Register(Hall, static () => Block(static colour => colour));
        Resources.Register(HallSurroundings, MakeHall);
        effects.worldLutPath = World;
        effects.neutralLutPath = Hall;
        effects.vehicleHallCubemapResourcePath = HallSurroundings;
    }

    /// <summary>Light turns a little warm and shadows a little cold, as on an afternoon.</summary>
    private static Vector3 Graded(Vector3 colour)
    {
        float grey = Vector3.Dot(colour, brightness);
        Vector3 tint = Vector3.Lerp(new(0.99f, 1, 1.012f), new(1.015f, 1.003f, 0.98f), grey);
        Vector3 vivid = Vector3.Min(Vector3.Lerp(new(grey), colour, 1.05f) * tint * Gain, Vector3.One);
        return Vector3.Lerp(vivid, vivid * vivid * (new Vector3(3) - 2 * vivid), Contrast);
    }

    private static Texture Block(Func<Vector3, Vector3> grade)
    {
        var block = new Texture(Steps, Steps, layers: Steps, mips: false, shape: TextureShape.Volume)
        {
            Name = "Grading",
            Wrap = TextureWrap.Clamp,
            Filter = TextureFilter.Bilinear,
        };
        for (int i = 0; i < Steps * Steps * Steps; i++)
        {
            Vector3 colour = new Vector3(i % Steps, i / Steps % Steps, i / (Steps * Steps)) / (Steps - 1);
            Write(block.Pixels, i, grade(colour));
        }
        return block;
    }

    /// <summary>As a photographer lights it: a soft box over the viewer's shoulder, and bright cloths behind that draw the edges.</summary>
    private static Texture MakeHall()
    {
        const int Size = KrVisualFxSystem.CUBEMAP_RESOLUTION;
        var cube = new Texture(Size, Size, layers: 6, shape: TextureShape.Cube) { Name = "Vehicle hall", Wrap = TextureWrap.Clamp };
        for (int face = 0; face < 6; face++)
            for (int i = 0; i < Size * Size; i++)
            {
                float across = (i % Size + 0.5f) / Size * 2 - 1, down = (i / Size + 0.5f) / Size * 2 - 1;
                float light = HallLight(Vector3.Normalize(Towards(face, across, down)));
                Write(cube.Pixels, face * Size * Size + i, new Vector3(light));
            }
        return cube;
    }

    /// <summary>From the middle of a cube to a place on one of its faces.</summary>
    private static Vector3 Towards(int face, float across, float down) => face switch
    {
        0 => new(1, -down, -across),
        1 => new(-1, -down, across),
        2 => new(across, 1, down),
        3 => new(across, -1, -down),
        4 => new(across, -down, 1),
        _ => new(-across, -down, -1),
    };

    private static float HallLight(Vector3 towards)
    {
        const float Dark = 0.16f, Box = 0.62f, Cloth = 0.95f;
        float box = Soft(0.80f, 0.93f, Vector3.Dot(towards, KrVehicleHallController.KeyLight));
        float behind = Soft(0.45f, 0.75f, towards.Z) * Soft(0.02f, 0.15f, towards.Y);
        float ceiling = 0.12f * Soft(0, 1, towards.Y);
        return MathF.Max(Dark + ceiling, MathF.Max(Box * box, Cloth * behind));

        static float Soft(float from, float to, float value) => KrMath.SmoothStep(Math.Clamp((value - from) / (to - from), 0, 1));
    }

    private static void Write(byte[] pixels, int index, Vector3 colour)
    {
        Vector3 c = Vector3.Clamp(colour, Vector3.Zero, Vector3.One) * 255;
        pixels[index * 4] = (byte)MathF.Round(c.X);
        pixels[index * 4 + 1] = (byte)MathF.Round(c.Y);
        pixels[index * 4 + 2] = (byte)MathF.Round(c.Z);
        pixels[index * 4 + 3] = 255;
    }
}
