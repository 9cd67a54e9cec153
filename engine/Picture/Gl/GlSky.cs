using System.Numerics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>
/// Paints the panorama of the sky, strip by strip whenever the hour or the weather has changed; then it fades in over the old one.
/// At the start and after a leap of the sun a coarse one is seen until then, since one draw that takes a second can make a driver
/// reset the GPU.
/// Tells how bright each side of the sky is.
/// </summary>
internal sealed unsafe class GlSky
{
    private const int CubeSize = 64;

    /// <summary>Width of the coarse panorama in texels: an eighth of the largest, so that it costs no more than one of 64 strips.</summary>
    private const int CoarseWidth = 512;

    private readonly GL gl;
    private readonly GlShaders shaders;
    private readonly int width, height;
    private readonly uint[] panoramas = new uint[2], frames = new uint[2];
    private readonly uint coarse, coarseFrame, probe, probeFrame, transfer;
    private readonly Task<byte[]> noise = Task.Run(() => TileNoise.Block(CubeSize));
    private uint cube;
    private readonly Vector4[] small;
    private readonly Vector3[] measured = new Vector3[6];
    private SkyState painted, aim;
    private readonly int strips;
    private int strip, framesToWait = -1;
    private Vector3 lastSun;
    private bool isPainted, showsCoarse;
    private int front;   // the panorama that is seen; the other is under work or fading out
    private float fade;

    public GlSky(GL gl, GlShaders shaders, int width)
    {
        this.gl = gl;
        this.shaders = shaders;
        this.width = width;
        height = width / 4;
        strip = strips = width > 1024 ? 64 : 256;   // software rendering feels every texel
        for (int i = 0; i < 2; i++)
        {
            panoramas[i] = Texture(width, height, mips: true);
            frames[i] = GlTarget.FrameOf(gl, panoramas[i]);
        }
        coarse = Texture(CoarseWidth, CoarseWidth / 4, mips: false);
        coarseFrame = GlTarget.FrameOf(gl, coarse);
        int probeWidth = 48;
        int probeHeight = 12;
        probe = Texture(probeWidth, probeHeight, mips: false);
        probeFrame = GlTarget.FrameOf(gl, probe);
        small = new Vector4[probeWidth * probeHeight];
        transfer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, transfer);
        gl.BufferData(BufferTargetARB.PixelPackBuffer, (nuint)(small.Length * 16), null, BufferUsageARB.StreamRead);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
    }

    /// <summary>Light from +x, -x, +y, -y, +z, -z.</summary>
    public Vector3[] Ambient { get; } = new Vector3[6];

    /// <summary>Nothing is left to see of a coarse panorama.</summary>
    public bool IsSharp => !showsCoarse;

    public void Bind()
    {
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, panoramas[front]);
    }

    /// <summary>Lets a program in use mix what is left of the old sky into the new one.</summary>
    public void Mix(GlProgram program)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + GlProgram.FirstMaterialUnit);
        gl.BindTexture(TextureTarget.Texture2D, panoramas[1 - front]);
        gl.Uniform1(program["uOldSky"], GlProgram.FirstMaterialUnit);
        gl.Uniform1(program["uFade"], fade);
    }

    /// <param name="state">What the sky shall look like.</param>
    /// <param name="canWait">Paints the full panorama at once even after a leap, however long it takes: the processor is not reset.</param>
    public void Update(in SkyState state, bool canWait)
    {
        bool isRacing = Vector3.Dot(state.Sun, lastSun) < 0.99998f;
        lastSun = state.Sun;
        if (!isPainted || state.IsFarFrom(aim, isRacing))
        {
            Leap(state, canWait);
            return;
        }
        if (fade > 0) Fade();
        else if (strip == strips && state.DiffersFrom(painted))
        {
            aim = state;
            strip = 0;
        }
        if (strip < strips) PaintNextStrip();
        if (framesToWait >= 0 && framesToWait-- == 0) Measure(wait: false);
        for (int i = 0; i < 6; i++) Ambient[i] = Vector3.Lerp(Ambient[i], measured[i], 0.04f);
    }

    /// <summary>Shows another sky at once.</summary>
    private void Leap(in SkyState state, bool canWait)
    {
        aim = state;
        isPainted = true;
        fade = 0;
        showsCoarse = !canWait;
        if (canWait)
        {
            Begin(frames[front], width, height);
            Paint(0, width);
            painted = aim;
            strip = strips;
        }
        else
        {
            Begin(coarseFrame, CoarseWidth, CoarseWidth / 4);
            Paint(0, CoarseWidth);
            Copy(coarse, frames[front], width, height, blur: 0);
            strip = 0;
        }
        Complete(front);
        Measure(wait: true);
        measured.CopyTo(Ambient.AsSpan());
    }

    private void Fade()
    {
        fade = MathF.Max(0, fade - 1.5f / strips);
        if (fade == 0) showsCoarse = false;
    }

    private void PaintNextStrip()
    {
        int hidden = 1 - front;
        Begin(frames[hidden], width, height);
        Paint(width * strip / strips, width * (strip + 1) / strips);
        strip++;
        if (strip < strips) return;
        painted = aim;
        Complete(hidden);
        front = hidden;
        fade = 1;
    }

    private void Begin(uint frame, int frameWidth, int frameHeight)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)frameWidth, (uint)frameHeight);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.ScissorTest);
        GlProgram p = shaders.Screen("clouds.frag", defines: width > 1024 ? "#define AIR_STEPS 24\n" : "#define AIR_STEPS 12\n");
        p.Use();
        void Set(string name, Vector3 v) => gl.Uniform3(p[name], v.X, v.Y, v.Z);
        Set("uSun", aim.Sun);
        Set("uSunAbove", Atmosphere.SunAt(5500, aim.Sun));
        // A closed cover is lit by the whole day, not by the blue above it.
        float closed = Math.Clamp((aim.Clouds - 0.75f) / 0.2f, 0, 1);
        Vector3 dome = Atmosphere.Sky(Vector3.Normalize(new(0.3f, 0.9f, 0.3f)), aim.Sun) * 1.6f
            + Atmosphere.Sky(Vector3.Normalize(new(-aim.Sun.X, 0.15f, -aim.Sun.Z)), aim.Sun) * 0.6f;
        Set("uDome", Vector3.Lerp(dome, new Vector3(0.94f, 1, 1.07f) * (6.5f * Vector3.Dot(dome, new(0.3f, 0.5f, 0.2f))), closed));
        Set("uTop", aim.Top);
        Set("uHorizon", aim.Horizon);
        Set("uFront", aim.CloudFront);
        Set("uBehind", aim.CloudBack);
        Set("uNight", aim.Night);
        gl.Uniform1(p["uCover"], 0.16f + 0.62f * aim.Clouds + 0.35f * closed);
        gl.Uniform2(p["uDrift"], aim.Drift.X, aim.Drift.Y);
        gl.Uniform1(p["uSteps"], width switch { <= 512 => 14, <= 1024 => 24, <= 2048 => 48, _ => 80 });
        gl.Uniform1(p["uNoise"], 0);
        gl.ActiveTexture(TextureUnit.Texture0);
        if (cube == 0) cube = Cube();
        else gl.BindTexture(TextureTarget.Texture3D, cube);
    }

    private void Paint(int from, int to)
    {
        gl.Scissor(from, 0, (uint)(to - from), (uint)height);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.Disable(EnableCap.ScissorTest);
    }

    private void Complete(int panorama)
    {
        gl.BindTexture(TextureTarget.Texture2D, panoramas[panorama]);
        gl.GenerateMipmap(TextureTarget.Texture2D);
        // A small copy is read back some frames later, when the GPU is surely done with it.
        Copy(panoramas[panorama], probeFrame, 48, 12, blur: MathF.Log2(width / 48f));
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, transfer);
        gl.ReadPixels(0, 0, 48, 12, PixelFormat.Rgba, PixelType.Float, null);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        framesToWait = 4;
    }

    private void Copy(uint texture, uint frame, int frameWidth, int frameHeight, float blur)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)frameWidth, (uint)frameHeight);
        gl.BindTexture(TextureTarget.Texture2D, texture);
        GlProgram copy = shaders.Screen("copy.frag");
        copy.Use();
        gl.Uniform1(copy["uPicture"], 0);
        gl.Uniform1(copy["uBlur"], blur);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>Adds up the light that falls on each side of a cube.</summary>
    private void Measure(bool wait)
    {
        if (wait) framesToWait = -1;
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, transfer);
        fixed (Vector4* p = small) gl.GetBufferSubData(BufferTargetARB.PixelPackBuffer, 0, (nuint)(small.Length * 16), p);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        Array.Clear(measured);
        for (int y = 0; y < 12; y++)
            for (int x = 0; x < 48; x++)
            {
                float v = (y + 0.5f) / 12, rise = v * v * MathF.PI / 2, heading = ((x + 0.5f) / 48 - 0.5f) * MathF.Tau;
                float area = MathF.Tau / 48 * (MathF.PI * v / 12) * MathF.Cos(rise);
                Vector4 texel = small[y * 48 + x];
                Vector3 light = new Vector3(texel.X, texel.Y, texel.Z) * area;
                var d = new Vector3(MathF.Cos(heading) * MathF.Cos(rise), MathF.Sin(rise), MathF.Sin(heading) * MathF.Cos(rise));
                measured[0] += light * MathF.Max(0, d.X);
                measured[1] += light * MathF.Max(0, -d.X);
                measured[2] += light * MathF.Max(0, d.Y);
                measured[4] += light * MathF.Max(0, d.Z);
                measured[5] += light * MathF.Max(0, -d.Z);
            }
    }

    private uint Texture(int w, int h, bool mips)
    {
        uint t = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, t);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba16f, (uint)w, (uint)h, 0, PixelFormat.Rgba, PixelType.Float, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter,
            (int)(mips ? GLEnum.LinearMipmapLinear : GLEnum.Nearest));
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        return t;
    }

    private uint Cube()
    {
        uint t = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture3D, t);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        fixed (byte* p = noise.Result)
            gl.TexImage3D(TextureTarget.Texture3D, 0, InternalFormat.R8, CubeSize, CubeSize, CubeSize, 0, PixelFormat.Red,
                PixelType.UnsignedByte, p);
        gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        return t;
    }

    public void Delete()
    {
        foreach (uint t in (ReadOnlySpan<uint>)[.. panoramas, coarse, cube, probe]) gl.DeleteTexture(t);
        foreach (uint f in frames) gl.DeleteFramebuffer(f);
        gl.DeleteFramebuffer(coarseFrame);
        gl.DeleteFramebuffer(probeFrame);
        gl.DeleteBuffer(transfer);
    }
}
