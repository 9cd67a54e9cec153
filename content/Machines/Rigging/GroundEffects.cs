/*
 * Adds a KrTyreFx to a vehicle's main body and sets it up for either tyres or tracks, with the
 * size of the first wheel found as its measure. Tracked vehicles also get four empty objects at
 * the ends of their tracks. The marks use one material, whose texture is computed once and shared
 * by all vehicles.
 */
using System.Runtime.InteropServices;

namespace Kr.Content.Machines;

/// <summary>Dust and flying earth behind wheels and tracks, and the marks that they leave.</summary>
internal static class GroundEffects
{
    private const int TextureSize = 64;

    private static readonly Material marks = MakeMaterial();

    /// <summary>Adds dust and marks to a main body that has its wheels already.</summary>
    public static void AddGroundEffects(this SceneObject main)
    {
        // A body without a vehicle component is left as it is.
        if (main.Get<KrVehicleBase>() is not { } vehicle) return;
        var tracks = vehicle as KrTrackController;
        const float UsualRadius = 0.5f;
        Wheel? wheel = main.GetInChildren<Wheel>();
        float radius = wheel ? wheel.Radius : UsualRadius;
        main.Add<KrTyreFx>(fx =>
        {
            fx.machineState = KrMachineState.Active;
            fx.componentOrder = 70;
            fx.skidmarkMaterial = marks;
            fx.skidMinSlip = 1.5f;
            fx.skidMaxSlip = 8;
            fx.hasTracks = tracks;
            if (!tracks)
            {
                // A wheel of 0.5 m radius gives a width of 0.36 m.
                fx.tyreWidth = radius * 0.72f;
                fx.maxAngularVelocity = 14;
                fx.thresholdSpeed = 0.8f;
                fx.particleMaxSpeed = 3.5f;
            }
            else
            {
                fx.tyreWidth = 0.6f;
                fx.maxAngularVelocity = 4;
                fx.thresholdSpeed = 0.2f;
                fx.particleMaxSpeed = 1.5f;
                // Wheel 0 of a track is taken as its front and wheel 3 as its rear, so the tracks
                // must have these wheels already.
                fx.trackEnds = [End(tracks.LeftTrack0, 1), End(tracks.LeftTrack3, -1), End(tracks.RightTrack0, 1),
                    End(tracks.RightTrack3, -1)];
            }
        });

        // Goes one radius beyond the wheel's axle, to where the track ends: an axle at z 1.5 with
        // radius 0.5 and side 1 gives 2.0. The wheel's local position is used as one in the main
        // body.
        SceneObject End(Wheel? wheel, int side)
        {
            var end = new SceneObject("Track end", main);
            Vector3 at = wheel!.Transform.LocalPosition;
            end.Transform.LocalPosition = at with { Y = 0.05f, Z = at.Z + side * radius };
            return end;
        }
    }

    /// <summary>Trodden earth with the bars of a tread, thinner towards its edges.</summary>
    private static Material MakeMaterial()
    {
        var texture = new Texture(TextureSize, TextureSize) { Name = "Tyre marks" };
        for (int y = 0; y < TextureSize; y++)
            for (int x = 0; x < TextureSize; x++)
            {
                // Across the mark u runs from -1 to 1, and along it v from 0 to just under 1.
                float u = (x + 0.5f) / TextureSize * 2 - 1, v = (float)y / TextureSize;
                // Three whole waves along v, so the bars meet where the texture repeats. The
                // absolute u bends them into chevrons.
                float bars = 0.5f + 0.5f * MathF.Sin((v * 3 + MathF.Abs(u) * 0.7f) * MathF.Tau), spots = Noise.Perlin(x / 5f, y / 5f);
                // Full strength up to 0.8 from the middle, then down to 0 at the edge.
                float edge = Math.Clamp((1 - MathF.Abs(u)) * 5, 0, 1);
                // The pattern is all in the alpha. With spots at 0.4, a bar's crest gets 0.75 *
                // 0.85 = 0.64 and a gap 0.25 * 0.85 = 0.21.
                MemoryMarshal.Cast<byte, Color32>(texture.Pixels.AsSpan())[x + y * TextureSize] =
                    new Color(0.36f, 0.28f, 0.19f, edge * Math.Clamp(0.25f + 0.5f * bars + 0.6f * (spots - 0.4f), 0, 1) * 0.85f);
            }
        texture.Changed();
        var material = new Material("Lit", "tyre marks") { Blend = Blend.Alpha, IsTwoSided = true };
        material.Values.Set("_MainTex", texture);
        return material;
    }
}
