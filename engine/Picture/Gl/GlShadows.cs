using System.Numerics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>
/// The shadow maps: the sun's, one from straight above, and those of lamps. Those that reach far are not renewed in every frame.
/// </summary>
internal sealed unsafe class GlShadows
{
    /// <summary>Seconds after which things have moved too far for an old map, however few frames were drawn meanwhile.</summary>
    private const double LongestUse = 0.2;

    private readonly GL gl;
    private readonly uint texture, frame;
    private readonly Map[] maps = new Map[FrameBlock.ShadowLayers];
    private int frameNumber;

    private struct Map
    {
        public Matrix4x4 View;
        public Vector3 Middle, Light;
        public float Radius;
        public bool IsDrawn;
        public double DrawnAt;
    }

    public GlShadows(GL gl, int size, int layers)
    {
        (this.gl, Size, Layers) = (gl, size, layers);
        texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2DArray, texture);
        gl.TexImage3D(TextureTarget.Texture2DArray, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, (uint)layers, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureCompareFunc, (int)GLEnum.Lequal);
        frame = gl.GenFramebuffer();
    }

    public uint Texture => texture;

    public int Size { get; }

    /// <summary>Number of maps that there is room for.</summary>
    public int Layers { get; }

    public void BeginFrame() => frameNumber++;

    public Matrix4x4 this[int layer] => maps[layer].View;

    /// <summary>Aims a map at a ball of the world; false when the last drawing of it still serves.</summary>
    public bool Aim(int layer, Vector3 middle, float radius, Vector3 light, int every)
    {
        ref Map map = ref maps[layer];
        bool serves = map.IsDrawn && frameNumber % every != layer % every && Math.Abs(Clock.UnscaledNow - map.DrawnAt) < LongestUse
            && Vector3.Dot(light, map.Light) > 0.9999f
            && Vector3.Distance(middle, map.Middle) < map.Radius * 0.1f && MathF.Abs(radius - map.Radius) < 0.01f;
        if (serves) return false;
        float half = every > 1 ? radius * 1.1f : radius, deep = half + 160, texel = 2 * half / Size;
        Matrix4x4 m = Optics.Look(middle + light * deep, -light);
        // Whole steps: edges do not crawl when the camera moves.
        m.M41 = MathF.Floor(m.M41 / texel) * texel;
        m.M42 = MathF.Floor(m.M42 / texel) * texel;
        map = new Map
        {
            View = m * Optics.Box(half, half, 0, 2 * deep), Middle = middle, Light = light, Radius = radius, IsDrawn = true,
            DrawnAt = Clock.UnscaledNow,
        };
        return true;
    }

    /// <summary>Aims a map along a lamp's cone.</summary>
    public void Aim(int layer, Vector3 lamp, Vector3 direction, float cone, float range) =>
        maps[layer] = new Map { View = Optics.Look(lamp, direction) * Optics.Perspective(Math.Min(150, cone * 2), 1, 0.8f, range) };

    public void Begin(int layer)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, texture, 0, layer);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
        gl.Viewport(0, 0, (uint)Size, (uint)Size);
        gl.DepthMask(true);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    public void Bind(bool ready)
    {
        gl.ActiveTexture(TextureUnit.Texture3);
        gl.BindTexture(TextureTarget.Texture2DArray, ready ? texture : 0);
    }

    public void Delete()
    {
        gl.DeleteTexture(texture);
        gl.DeleteFramebuffer(frame);
    }
}
