/*
 * Checks the light maps of the ground, from painting one to storing many. Paint draws a tile of
 * 100 m into bytes and At reads the texel at a place within that tile: red holds the sun's shadow,
 * green the lamps, blue the sky that is hidden. Other tests cover the array that gives each tile a
 * layer, the halving of cube maps, and a bake job that must not keep its mission alive.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.VisualFx;
using Xunit;

namespace Game.Tests;

/// <summary>What light maps tell of the ground: shadows, lamps, and the tile that each belongs to.</summary>
public sealed class LightMapTests
{
    private const int Size = 128;

    /// <summary>A house of 10 m in the middle of a square of 100 m.</summary>
    private static readonly Matrix4x4 house = Matrix4x4.CreateScale(10) * Matrix4x4.CreateTranslation(50, 15, 50);

    [Fact]
    public void A_house_throws_its_shadow_away_from_the_sun_and_hides_the_sky_only_at_its_foot()
    {
        byte[] texels = Paint(static picture => picture.Stand(Cube(), house, KrGroundLight.SOLID));
        Vector3 sun = Vector3.Transform(Vector3.UnitZ, Turn.Euler(KrVisualFxSystem.bakingLightRotation));
        // The light's direction laid flat on the ground, which is the way a shadow falls. 11 m
        // from the middle is outside the walls in any direction.
        Vector2 away = Vector2.Normalize(new Vector2(sun.X, sun.Z));
        Assert.InRange(At(texels, new Vector2(50) + away * 11).R, 200, 255);
        Assert.Equal(0, At(texels, new Vector2(50) - away * 11).R);
        // 0.6 m from the wall a part of the sky is hidden; at 7 m nothing of it is.
        Assert.InRange(At(texels, new(55.6f, 50)).B, 60, 220);
        Assert.Equal(0, At(texels, new(62, 50)).B);
        Assert.Equal(KrVisualFxSystem.neutralTexel, At(texels, new(10, 10)));
    }

    [Fact]
    public void Neighbours_agree_on_a_shadow_that_crosses_their_border()
    {
        byte[] west = Paint(static picture => picture.Stand(Cube(), house, KrGroundLight.SOLID), new(-50, 0));
        byte[] east = Paint(static picture => picture.Stand(Cube(), house, KrGroundLight.SOLID), new(50, 0));
        // Compares the last column of the west tile with the first of the east one. They are
        // neighbouring texels, about 0.8 m apart, so they may differ at a shadow's edge, but not
        // from full to none.
        for (float z = 5; z < 95; z += 5) Assert.InRange(At(west, new(99.6f, z)).R - At(east, new(0.4f, z)).R, -90, 90);
    }

    [Fact]
    public void A_lamp_lights_a_round_pool()
    {
        byte[] texels = Paint(static picture => picture.Shine(new(50, 15.5f, 50), 1, 1));
        Assert.InRange(At(texels, new(50, 50)).G, 220, 255);
        Assert.InRange(At(texels, new(58, 50)).G, 20, 120);
        // Both places are 8 m from the lamp, one along x and one along z, so a round pool lights
        // them nearly alike.
        Assert.InRange(At(texels, new(58, 50)).G - At(texels, new(50, 42)).G, -6, 6);
        Assert.Equal(0, At(texels, new(75, 50)).G);
    }

    [Fact]
    public void A_tile_keeps_its_layer_until_it_leaves_and_a_full_array_takes_no_more()
    {
        var maps = new KrLightmapArray();
        int size = KrVisualFxSystem.LightmapRuntimeResolution;
        var bright = new Color32[size * size];
        Array.Fill(bright, new Color32(1, 2, 3, 4));
        for (int i = 0; i < 9; i++) Assert.Equal(i, maps.AddLightmap(new(i % 3, i / 3), bright));
        // Tile (1, 1) was the fifth to be added and has layer 4. Adding it again returns that
        // layer and leaves its old pixels, as the next line shows.
        Assert.Equal(4, maps.AddLightmap(new(1, 1), new Color32[size * size]));
        Assert.Equal(new byte[] { 1, 2, 3, 4 }, maps.PixelsOf(4)[..4].ToArray());
        // All nine layers are taken, so a new tile gets -999 until one is removed; then it
        // inherits the free layer 4.
        Assert.Equal(-999, maps.AddLightmap(new(5, 5), bright));
        Assert.True(maps.RemoveLightmap(new(1, 1)));
        Assert.False(maps.RemoveLightmap(new(1, 1)));
        Assert.Equal(4, maps.AddLightmap(new(5, 5), bright));
    }

    [Fact]
    public void A_smaller_cube_map_has_the_mean_of_each_four_texels_on_all_faces()
    {
        var map = new Texture(4, 4, layers: 6, shape: TextureShape.Cube);
        // Stripes, and a tone for each face.
        for (int i = 0; i < map.Pixels.Length; i++) map.Pixels[i] = (byte)(i / 64 * 40 + (i / 4 % 2 == 0 ? 0 : 20));
        Texture half = map.CreateMapFromMip(1, enableMipmap: false)!;
        Assert.Equal((2, 6), (half.Width, half.Layers));
        // Each block of four has two texels with 0 and two with 20 on top of the tone, so the mean
        // adds 10. A face now has 16 bytes.
        for (int i = 0; i < half.Pixels.Length; i++) Assert.Equal(i / 16 * 40 + 10, half.Pixels[i]);
        Assert.Same(map, map.CreateMapFromMip(0, enableMipmap: true));
        // A side of 4 halves to 2 and then 1, so there is no third step.
        Assert.Null(map.CreateMapFromMip(3, enableMipmap: true));
    }

    private static byte[] Paint(Action<KrGroundLight> add, Vector2 corner = default)
    {
        using var picture = new KrGroundLight(Size, corner, 100);
        add(picture);
        var texels = new byte[Size * Size * 4];
        picture.Write(texels);
        return texels;
    }

    private static Color32 At(byte[] texels, Vector2 metres)
    {
        // Rows run along z and columns along x, from the tile's own corner. (50, 50) is row 64,
        // column 64: (64 * 128 + 64) * 4 = 33024. Both values must stay below 100.
        int at = ((int)(metres.Y / 100 * Size) * Size + (int)(metres.X / 100 * Size)) * 4;
        return new(texels[at], texels[at + 1], texels[at + 2], texels[at + 3]);
    }

    /// <summary>One metre across, its foot half a metre below its middle.</summary>
    private static Mesh Cube()
    {
        var mesh = new Mesh("cube")
        {
            Vertices = [.. Enumerable.Range(0, 8).Select(static i => new Vector3(i & 1, i >> 1 & 1, i >> 2) - new Vector3(0.5f, 0, 0.5f))],
            Indices =
            [
                0, 1, 3, 0, 3, 2, 4, 7, 5, 4, 6, 7, 0, 4, 5, 0, 5, 1, 2, 3, 7, 2, 7, 6, 0, 2, 6, 0, 6, 4, 1, 5, 7, 1, 7, 3,
            ],
        };
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>A job may wait for long, and a mission holds the machines that it was played with.</summary>
    [Fact]
    public void A_waiting_job_keeps_no_mission_that_is_over()
    {
        var job = new KrRuntimeLightMapBakeJob();
        Begin(job);
        GameLoop.Reset();
        GC.Collect();
        // Tests the reference itself: a destroyed mission that is still referenced would not be
        // null.
        Assert.Null(job.mission);
    }

    /// <summary>
    /// Must not be inlined, or the locals here could live on in the caller's frame and keep the
    /// mission from being collected.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void Begin(KrRuntimeLightMapBakeJob job)
    {
        var root = new SceneObject("Mission");
        root.SetActive(false);
        job.mission = root.Add<KrMission>();
        // Shows that the mission was really held, so that the null later on means something.
        Assert.True(job.mission);
        root.DestroyNow();
    }
}
