/*
 * Computes each ground and surface texture from noise and scattered shapes, and packs it into
 * bytes. Get asks KeptPaintings for one flat array and cuts it apart again; its callback runs the
 * private Paint, which lets one recipe for the layer fill a PaintSheet, and then Finish, which
 * turns the sheet into bytes. Recipes work with u and v across one tile, colours from 0 to 255 and
 * heights from 0 to 1. Their noise takes its period from the cell count, so that a pattern can
 * meet itself at the tile's edge.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using static Kr.Engine.PaintSheet;

namespace Kr.Engine;

/// <summary>Paints the ground and surface textures: no picture file is delivered.</summary>
internal static class SurfacePainter
{
    /// <summary>Colour with height in alpha, slopes, and the mean colour.</summary>
    public sealed record Painting(byte[] Color, byte[] Bumps, Vector3 Mean);

    /// <summary>Shown until the textures are painted.</summary>
    public static readonly Vector3[] Means =
    [
        new(0.37f, 0.43f, 0.21f), new(0.44f, 0.35f, 0.26f), new(0.47f, 0.44f, 0.38f), new(0.35f, 0.34f, 0.34f), new(0.64f, 0.59f, 0.51f),
        new(0.64f, 0.64f, 0.64f), new(0.61f, 0.59f, 0.57f), new(0.55f, 0.55f, 0.55f), new(0.5f, 0.5f, 0.5f), new(0.42f, 0.43f, 0.40f),
    ];

    /// <summary>Takes a painting from where <see cref="KeptPaintings"/> are, if it is there.</summary>
    public static Painting Get(PaintLayer layer, int size)
    {
        // Bytes per texel. The cuts below must follow the order in which the callback joins the
        // arrays: at size 512, 1048576 bytes of colour, 524288 of slopes, then 12 of mean.
        const int Colors = 4, Bumps = 2;
        byte[] kept = KeptPaintings.Get($"Surface{layer}{size}", () =>
        {
            Painting made = Paint(layer, size);
            return [.. made.Color, .. made.Bumps, .. MemoryMarshal.AsBytes<Vector3>([made.Mean])];
        });
        int texels = size * size;
        return new(kept[..(texels * Colors)], kept[(texels * Colors)..(texels * (Colors + Bumps))],
            MemoryMarshal.Read<Vector3>(kept.AsSpan(texels * (Colors + Bumps))));
    }

    private static Painting Paint(PaintLayer layer, int size)
    {
        var sheet = new PaintSheet(size, (int)layer + 1);
        Paint(layer, sheet);
        // Slopes come from neighbouring texels, whose difference halves when the size doubles;
        // size / 512 makes up for it, so Rock gets 15 at 512 and 30 at 1024. Grime and Leaves get
        // 0 and stay flat.
        return Finish(sheet, layer switch { PaintLayer.Grime or PaintLayer.Leaves => 0, PaintLayer.Rock => 15, _ => 5 } * size / 512f);
    }

    private static Painting Finish(PaintSheet s, float steep)
    {
        int size = s.Size;
        var color = new byte[size * size * 4];
        var bumps = new byte[size * size * 2];
        Vector3 sum = Vector3.Zero;
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
            {
                int p = y * size + x;
                // Recipes may overshoot, so the colour is limited before the byte casts. The mean
                // adds up the limited colour too and so agrees with what is stored.
                Vector3 c = Vector3.Clamp(s.Color[p], Vector3.Zero, new(255));
                sum += c;
                color[4 * p] = (byte)c.X;
                color[4 * p + 1] = (byte)c.Y;
                color[4 * p + 2] = (byte)c.Z;
                color[4 * p + 3] = (byte)(255 * Math.Clamp(s.Height[p], 0, 1));
                // Takes the slope from the neighbours on both sides; X is positive where the
                // height rises with x. With steep 5 and a difference of 0.2 the raw slope is 0.5,
                // 0.447 after normalizing, stored as 184. Z is not stored, as it is positive and
                // follows from the other two.
                Vector3 n = Vector3.Normalize(new((H(1, 0) - H(-1, 0)) * steep * 0.5f, (H(0, 1) - H(0, -1)) * steep * 0.5f, 1));
                bumps[2 * p] = (byte)(127.5f + 127.5f * n.X);
                bumps[2 * p + 1] = (byte)(127.5f + 127.5f * n.Y);

                // The sums are made before the mask, which wraps round the tile's edge: at size
                // 512, -1 becomes 511. This holds only for sizes that are powers of two.
                float H(int dx, int dy) => s.Height[(y + dy & size - 1) * size + (x + dx & size - 1)];
            }
        return new(color, bumps, sum / (size * size * 255f));
    }

    /// <summary>
    /// The cell count is both scale and period, so the noise at u = 1 equals that at u = 0. Each
    /// octave takes the next seed after the given one.
    /// </summary>
    private static float F(float u, float v, int cells, int octaves, int seed) =>
        TileNoise.Rough(u * cells, v * cells, octaves, cells, seed);

    /// <summary>
    /// Stretches noise that crowds around 0.5: 0.3 becomes 0.12 and 0.7 becomes 0.88, while all
    /// below about 0.24 or above 0.76 ends at 0 or 1.
    /// </summary>
    private static float Spread(float f) => Math.Clamp((f - 0.5f) * 1.9f + 0.5f, 0, 1);

    private static void Paint(PaintLayer layer, PaintSheet s)
    {
        switch (layer)
        {
            case PaintLayer.Grass: Grass(s); break;
            case PaintLayer.Soil: Soil(s); break;
            case PaintLayer.Gravel:
                s.Fill((u, v) => (Vector3.Lerp(Rgb(0x5C5548), Rgb(0x766C5B), F(u, v, 30, 3, 3)), 0.08f));
                s.Stones(9000, 3, 13, 3, 0.3f, Rgb(0x8A8172), Rgb(0x978D7B), Rgb(0x78726A), Rgb(0x877761), Rgb(0x9F9583));
                break;
            case PaintLayer.Asphalt:
                // The same fine noise, seed 4, drives brightness and height, so lighter grains
                // also stand higher.
                s.Fill((u, v) =>
                    (Rgb(0x4E4E4E) * (0.85f + 0.2f * F(u, v, 90, 2, 4) + 0.1f * F(u, v, 5, 4, 5)), 0.35f + 0.25f * F(u, v, 90, 2, 4)));
                s.Stones(50000, 0.7f, 1.8f, 4, 0.42f, Rgb(0x5C5B59), Rgb(0x64625F), Rgb(0x535353), Rgb(0x706D67));
                break;
            case PaintLayer.Rock: s.Fill(Rock); break;
            case PaintLayer.Concrete:
                s.Fill((u, v) =>
                {
                    // Only the peaks of a single octave, above 0.86, become pits, which darken the
                    // colour and flatten the fine relief.
                    float a = F(u, v, 5, 5, 10), f = F(u, v, 70, 3, 11), pit = F(u, v, 48, 1, 12) > 0.86f ? 0.82f : 1;
                    return (new Vector3(168) * (0.78f + 0.26f * a + 0.18f * f) * pit, 0.4f + 0.3f * f * pit);
                });
                break;
            case PaintLayer.Brick: s.Fill(Brick); break;
            case PaintLayer.Planks:
                s.Fill((u, v) =>
                {
                    // Eight planks lie side by side along u. The gap is 0 up to 0.025 from a
                    // plank's edge and reaches 1 at about 0.058.
                    float x = u * 8, c = MathF.Floor(x), gap = Math.Clamp((Math.Min(x - c, 1 - x + c) - 0.025f) * 30, 0, 1);
                    // With 112 cells across and only 6 along, the grain is drawn out into streaks.
                    // The plank's number is the seed, so the grain breaks off at each joint.
                    float grain = TileNoise.Rough(x * 14, v * 6, 3, 112, (int)c);
                    return (new Vector3(160) * (0.75f + 0.25f * TileNoise.At((int)c, 3) + 0.35f * (grain - 0.5f)) * (0.35f + 0.65f * gap),
                        0.3f * grain + 0.6f * gap);
                });
                break;
            case PaintLayer.Grime: // four independent masks rather than a colour
                // Three masks are scaled to 255 for the colour channels; the fourth stays 0 to 1,
                // because it travels as height and Finish scales it into alpha.
                s.Fill((u, v) => (255 * new Vector3(Spread(F(u, v, 4, 5, 20)), Spread(F(u, v, 14, 4, 21)), Spread(F(u, v, 7, 6, 22))),
                    Spread(F(u, v, 56, 3, 23))));
                break;
            case PaintLayer.Leaves: Leaves(s); break;
        }
    }

    private static void Grass(PaintSheet s)
    {
        s.Fill((u, v) => (Rgb(0x3E3E22), 0.05f));
        s.Blades(17000, 26, 1.5f, Rgb(0x5D7331), Rgb(0x6C8338), Rgb(0x7A8F41), Rgb(0x55692C), Rgb(0x8C9450), Rgb(0x667C36));
        s.Blades(900, 18, 1.0f, Rgb(0xA79C63), Rgb(0x948C56));
    }

    private static void Soil(PaintSheet s)
    {
        s.Fill((u, v) =>
        {
            // The coarse noise leads both tone and height, so high ground is lighter. The height
            // stays near 0.58 at most.
            float h = F(u, v, 5, 7, 1), f = F(u, v, 64, 3, 2), tone = Math.Clamp(h * 1.5f - 0.3f + (f - 0.5f) * 0.9f, 0, 1);
            return (Vector3.Lerp(Rgb(0x634D39), Rgb(0x957A5C), tone), h * 0.42f + f * 0.16f);
        });
        s.Crumbs(9000, 1.2f, 13, 0.30f, Rgb(0x6B533D), Rgb(0x957A5D));
        s.Stones(160, 1.5f, 5, 3, 0.45f, Rgb(0x978C7C), Rgb(0x877A69));
    }

    /// <summary>Ragged ledges, a few open joints, stains.</summary>
    private static (Vector3, float) Rock(float u, float v)
    {
        // Offsets that bend the lookups below, so that ledges and joints don't run straight. They
        // repeat with the tile themselves and so don't break its edges.
        float wx = F(u, v, 4, 5, 6) - 0.5f, wy = F(u, v, 4, 5, 7) - 0.5f, ridge = 0, weight = 1, sum = 0;
        for (int o = 0; o < 5; o++, weight *= 0.55f)
        {
            // Twice as many cells along v as along u make the ledges wide and low. Both axes share
            // the period 3 << o, which fits once into u and twice into v.
            float fold = TileNoise.Smooth((u + wx * 0.12f) * (3 << o), (v + wy * 0.08f) * (6 << o), 3 << o, 40 + o);
            // Folds the noise into a crest: 1 where it is 0.5, falling to 0 at both ends, so 0.25
            // gives 0.5.
            ridge += weight * (1 - MathF.Abs(2 * fold - 1));
            sum += weight;
        }
        ridge /= sum;
        var (tone, tilt, gap) = Blocks(u + wx * 0.2f, v + wy * 0.16f, 4, 7, 1);
        // 0 in an open joint, 1 on the block. The gap alone closes it at about 0.07, and noise
        // above about 0.5 closes it everywhere, which leaves just a few joints open.
        float joint = Math.Clamp(gap * 14 + Math.Max(0, F(u, v, 6, 2, 12) - 0.42f) * 12, 0, 1);
        float stain = F(u, v, 5, 5, 9);
        float f = F(u, v, 48, 3, 8);
        float light = Math.Clamp(0.1f + 0.55f * ridge + 0.22f * tone + (stain - 0.5f) * 0.9f + (f - 0.5f) * 0.5f, 0, 1);
        return (Vector3.Lerp(Rgb(0x8C8171), Rgb(0xCBC1AE), light) * (0.7f + 0.3f * joint),
            0.12f + 0.55f * ridge + 0.20f * tilt + 0.06f * joint + 0.06f * f);
    }

    /// <summary>
    /// The nearest of scattered centres: its random tone, how far the spot lies along the block's slant, the way to the next block.
    /// </summary>
    private static (float Tone, float Tilt, float Gap) Blocks(float u, float v, int across, int down, int seed)
    {
        float x = u * across, y = v * down, first = 9, second = 9, tone = 0, tilt = 0;
        // Bent coordinates can lie below 0, where a plain cast would round towards 0 and pick the
        // wrong cell.
        int ix = (int)MathF.Floor(x), iy = (int)MathF.Floor(y);
        for (int b = -1; b <= 1; b++)
            for (int a = -1; a <= 1; a++)
            {
                // Wrapped numbers choose the random values, so blocks match across the tile's
                // edge; the distances below need the unwrapped a and b.
                int cx = TileNoise.Wrap(ix + a, across), cy = TileNoise.Wrap(iy + b, down);
                float dx = x - ix - a - TileNoise.At(cx, cy, seed * 9 + 1), dy = y - iy - b - TileNoise.At(cx, cy, seed * 9 + 2);
                // Mixing the straight distance with the sum along the axes gives the blocks
                // angular outlines instead of round ones.
                float d = MathF.Abs(dx) * 0.6f + MathF.Abs(dy) * 0.6f + MathF.Sqrt(dx * dx + dy * dy) * 0.4f;
                if (d >= first)
                {
                    second = MathF.Min(second, d);
                    continue;
                }
                // The old nearest must move to second before it is overwritten. Their difference
                // is 0 on the border of two blocks and grows inwards.
                second = first;
                first = d;
                tone = TileNoise.At(cx, cy, seed * 9 + 3);
                float t = TileNoise.At(cx, cy, seed * 9 + 4) * 6.28f;
                tilt = 0.5f + 0.8f * (dx * MathF.Cos(t) + dy * MathF.Sin(t));
            }
        return (tone, Math.Clamp(tilt, 0, 1), second - first);
    }

    private static (Vector3, float) Brick(float u, float v)
    {
        float row = v * 16, r = MathF.Floor(row), x = u * 5 + r % 2 * 0.5f, c = MathF.Floor(x);
        // The factors bring both distances to nearly one measure, 25 per unit of u and 25.6 of v,
        // so that upright and level joints look equally thick.
        float gx = Math.Min(x - c, 1 - x + c) * 5, gy = Math.Min(row - r, 1 - row + r) * 1.6f;
        // In odd rows, shifted by half a brick, c reaches 5; the remainder makes it 0, so both
        // halves of the brick cut by the tile's edge share a tone.
        float edge = Math.Clamp((Math.Min(gx, gy) - 0.12f) * 12, 0, 1), tone = 0.8f + 0.4f * TileNoise.At((int)c % 5, (int)r % 16, 5);
        float f = F(u, v, 60, 3, 13);
        return (Vector3.Lerp(new Vector3(176, 170, 158) * 0.95f, new Vector3(158, 150, 146) * tone, edge) * (0.8f + 0.4f * f),
            0.3f + 0.4f * edge + 0.1f * f);
    }

    /// <summary>Twigs reach out from the middle, some farther than others: the edge of a crown is as ragged.</summary>
    private static void Leaves(PaintSheet s)
    {
        const int Twigs = 17, LeavesOfTwig = 19;
        // Height ends up as alpha, so what no leaf covers stays transparent.
        s.Fill((u, v) => (new Vector3(100), 0));
        float scale = s.Size / 512f, middle = s.Size / 2f;
        for (int twig = 0; twig < Twigs; twig++)
        {
            // Lengths are meant for a sheet of 512 and scaled below. Even twigs are short and odd
            // ones long; at 236 the leaf centres still lie inside the half width of 256.
            float way = twig * MathF.Tau / Twigs + s.Any(-0.2f, 0.2f), reach = twig % 2 == 0 ? s.Any(90, 170) : s.Any(170, 236);
            var (sin, cos) = MathF.SinCos(way);
            for (int i = 0; i < LeavesOfTwig; i++)
            {
                // The root crowds leaves towards the tip: the first sits at 0.16 of the reach, the
                // tenth already at 0.71.
                float along = reach * MathF.Sqrt((i + 0.5f) / LeavesOfTwig), aside = s.Any(-22, 22);
                s.Leaf(middle + (cos * along - sin * aside) * scale, middle + (sin * along + cos * aside) * scale,
                    way + MathF.Sign(aside) * s.Any(0.4f, 1.2f), s.Any(17, 27), s.Any(0.62f, 1.25f));
            }
        }
    }
}
