/*
 * Mirrors a block of shader values byte for byte, so the order and size of the fields are the
 * layout: a field moved, added or resized here needs the same change in frame.glsl. The inline
 * arrays keep their elements inside the struct, not behind a reference.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>The values of frame.glsl, in its order.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct FrameBlock
{
    public const int SunMaps = 4, Above = 4, LampMaps = 5, ShadowLayers = 7, Below = 7, MostLamps = 16;

    public Matrix4x4 Back;
    public Vector4 Eye, SunDirection, SunLight, GroundLight;
    public Faces Ambient;
    public Vector4 Fog, FogTint, Reach, Day, Wind, Mono, Disc, Moon, Count, Screen;
    public Views ShadowView;
    public Lamps LampAt, LampDirection, LampLight;
    public Matrix4x4 LightMapLayers;
    public Vector4 PaintedLamps, Around, Horizon;
    public Matrix4x4 Pusher;
    public Vector4 Tool;

    [InlineArray(6)]
    public struct Faces { private Vector4 first; }

    [InlineArray(8)]
    public struct Views { private Matrix4x4 first; }

    /// <summary>
    /// Sixteen Vector4 of 16 bytes make 256 bytes for each such field.
    /// </summary>
    [InlineArray(MostLamps)]
    public struct Lamps { private Vector4 first; }
}
