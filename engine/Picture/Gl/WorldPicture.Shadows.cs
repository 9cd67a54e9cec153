/*
 * Fills the shadow maps for one camera and writes their matrices into the frame block. DrawShadows
 * splits the view into distance ranges for the sun, wraps each in a ball and aims a map at it,
 * then adds two maps from straight above for contact shade and rain. Aim comes first for each map:
 * it sets the matrix that FindCasters and DrawBatches read, and its result says whether the map
 * must be drawn. The list casters is shared, so one map is drawn before the next is filled.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

public sealed unsafe partial class WorldPicture
{
    private const float NearestMap = 28;

    /// <summary>Radius of the two maps from straight above, and metres from the eye to their middle.</summary>
    private const float RadiusAbove = 26, AheadOfEye = 15;

    /// <summary>Sees every place beyond its edge, where nothing is dim.</summary>
    private static readonly Matrix4x4 outside = Matrix4x4.CreateScale(0) * Matrix4x4.CreateTranslation(2, 2, 0);

    private void DrawShadows(ref FrameBlock frame, in View look)
    {
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.PolygonOffsetFill);
        // Pushes casters away from the light, more so on slopes, so that surfaces do not shade
        // themselves.
        gl.PolygonOffset(1.5f, 3);
        shadows.Bind(ready: false);
        bool isWanted = PictureSettings.Shadows && look.Camera!.ShowsShadows
            && (!SunLight.Current || SunLight.Current.Shadows != SunShadows.None);
        // Zero maps when shadows are off or the sun gives next to no light, otherwise at least
        // one.
        int count = isWanted && frame.SunLight.X > 1e-4f ? Math.Clamp(PictureSettings.ShadowMaps, 1, FrameBlock.SunMaps) : 0;
        var towards = new Vector3(frame.SunDirection.X, frame.SunDirection.Y, frame.SunDirection.Z);
        float from = look.Camera!.Near;
        for (int i = 0; i < count; i++)
        {
            float reach = ReachOf(i, count);
            var (middle, radius) = Around(look.Camera, from, reach);
            // The value of every doubles from map to map: 1, 2, 4. The block takes the matrix
            // below even when the map is not redrawn.
            if (shadows.Aim(i, middle, radius, towards, every: 1 << i)) DrawMap(i, look, radius);
            frame.Reach[i] = reach;
            frame.ShadowView[i] = shadows[i];
            // Neighbouring ranges overlap by a tenth: if one map reaches 28, the next begins at
            // 25.2.
            from = reach * 0.9f;
        }
        frame.SunLight.W = count;
        bool hasContacts = PictureSettings.ShaderDetail > 1 && look.Camera.ShowsShadows, isWet = frame.Day.W > 0;
        frame.ShadowView[FrameBlock.Below] = hasContacts ? DrawBelow(look) : outside;
        frame.ShadowView[FrameBlock.Above] = hasContacts && isWet ? DrawAbove(look) : outside;
        FillLamps(ref frame, look);
        gl.Disable(EnableCap.PolygonOffsetFill);
    }

    /// <summary>
    /// Reaches grow by a constant factor. With three maps and a distance of 252 they are 28, 84 and
    /// 252. A single map is handled apart, as the exponent would be 0 / 0.
    /// </summary>
    private static float ReachOf(int map, int count)
    {
        if (count == 1) return PictureSettings.ShadowDistance;
        return NearestMap * MathF.Pow(PictureSettings.ShadowDistance / NearestMap, map / (count - 1f));
    }

    /// <summary>The smallest ball around what a camera sees between two distances.</summary>
    private static (Vector3 Middle, float Radius) Around(Camera camera, float near, float far)
    {
        Vector3 eye = camera.Transform.Position, forward = camera.Transform.Forward;
        if (camera.OrthographicSize > 0)
            return (eye + forward * (near + far) / 2,
                new Vector2((far - near) / 2, camera.OrthographicSize * MathF.Sqrt(1 + camera.Aspect * camera.Aspect)).Length());
        // Tangent of the angle from the middle of the view to its corner; dividing by 360 halves
        // the field of view and turns degrees into radians.
        float wide = MathF.Tan(camera.FieldOfView * MathF.PI / 360) * MathF.Sqrt(1 + camera.Aspect * camera.Aspect), k = wide * wide;
        // For a wide view the balanced middle would lie beyond the far plane, so the ball is
        // centred on that plane.
        if (k >= (far - near) / (far + near)) return (eye + forward * far, far * wide);
        // Equally far from near and far corners. Near 10, far 30 and k = 0.25 give 25, and both
        // corners lie √250, about 15.8, away.
        float at = (far + near) / 2 * (1 + k);
        return (eye + forward * at, MathF.Sqrt((far - at) * (far - at) + far * far * k));
    }

    /// <summary>
    /// Lies 15 ahead on the level, so a radius of 26 covers 41 ahead and 11 behind. Looking
    /// straight up or down leaves no direction to normalize, and the eye itself is taken.
    /// </summary>
    private static Vector3 MiddleAbove(in View look)
    {
        Vector3 forward = look.Camera!.Transform.Forward, flat = new(forward.X, 0, forward.Z);
        return look.Eye + (flat.LengthSquared() > 1e-6f ? Vector3.Normalize(flat) * AheadOfEye : Vector3.Zero);
    }

    /// <summary>Roofs, which keep the rain off.</summary>
    private Matrix4x4 DrawAbove(in View look)
    {
        if (shadows.Aim(FrameBlock.Above, MiddleAbove(look), RadiusAbove, Vector3.UnitY, every: 8))
            DrawMap(FrameBlock.Above, look, RadiusAbove);
        return shadows[FrameBlock.Above];
    }

    /// <summary>What darkens the ground below and round it.</summary>
    private Matrix4x4 DrawBelow(in View look)
    {
        GlShadows map = contactShade.Map;
        if (!map.Aim(0, MiddleAbove(look), RadiusAbove, Vector3.UnitY, every: 2)) return map[0];
        View low = look;
        low.IsFromBelow = true;
        FindCasters(low, map, 0, RadiusAbove);
        contactShade.Begin();
        DrawBatches(casters.Batches, map[0], depth: true);
        gl.BindVertexArray(nothing);
        contactShade.End();
        return map[0];
    }

    private void DrawMap(int layer, in View look, float radius)
    {
        FindCasters(look, shadows, layer, radius);
        shadows.Begin(layer);
        DrawBatches(casters.Batches, shadows[layer], depth: true);
    }

    private void FindCasters(in View look, GlShadows maps, int layer, float radius)
    {
        View light = look;
        light.Aim(maps[layer]);
        light.IsShadow = true;
        // Grows with the area and shrinks with finer maps: radius 26 at size 1024 gives about
        // 0.13.
        light.SmallestRadius = 5 * radius / maps.Size;
        clock.Start();
        casters.Fill(light);
        clock.Stop();
        instances.Send(casters.Instances);
    }
}
