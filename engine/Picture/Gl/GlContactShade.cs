using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>
/// Finds what stands or hangs over the ground near the eye, and softens it, so that a single look tells how much sky is left to a spot.
/// </summary>
internal sealed unsafe class GlContactShade
{
    /// <summary>Texels across, each as wide as a hand is long, and those of the map that they are made of.</summary>
    private const int Side = 512, MapSide = 2 * Side;

    private const int Unit = GlProgram.FirstMaterialUnit - 1;

    private readonly GL gl;
    private readonly GlShaders shaders;
    private readonly uint across, both, acrossFrame, bothFrame, plainDepth;

    public GlContactShade(GL gl, GlShaders shaders)
    {
        (this.gl, this.shaders) = (gl, shaders);
        Map = new GlShadows(gl, MapSide, layers: 1);
        (across, acrossFrame) = Make();
        (both, bothFrame) = Make();
        plainDepth = gl.GenSampler();
        gl.SamplerParameter(plainDepth, SamplerParameterI.CompareMode, (int)GLEnum.None);
        gl.SamplerParameter(plainDepth, SamplerParameterI.MinFilter, (int)GLEnum.Nearest);
        gl.SamplerParameter(plainDepth, SamplerParameterI.MagFilter, (int)GLEnum.Nearest);
    }

    /// <summary>The lowest of what is over each spot. Its depth is 0 where there is nothing.</summary>
    public GlShadows Map { get; }

    /// <summary>To be called before the map is drawn anew.</summary>
    public void Begin()
    {
        gl.Disable(EnableCap.PolygonOffsetFill); // steep sides would hang down
        gl.DepthFunc(DepthFunction.Gequal);
        gl.ClearDepth(0);
        Map.Begin(0);
        gl.ClearDepth(1);
    }

    /// <summary>To be called after it.</summary>
    public void End()
    {
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Disable(EnableCap.DepthTest);
        gl.Viewport(0, 0, Side, Side);
        gl.ActiveTexture(TextureUnit.Texture0 + Unit);
        gl.BindTexture(TextureTarget.Texture2D, 0);
        gl.BindTexture(TextureTarget.Texture2DArray, Map.Texture);
        gl.BindSampler(Unit, plainDepth);
        Soften(acrossFrame, "uDepths", "#define ACROSS\n");
        gl.BindSampler(Unit, 0);
        gl.BindTexture(TextureTarget.Texture2DArray, 0);
        gl.BindTexture(TextureTarget.Texture2D, across);
        Soften(bothFrame, "uPicture", "");
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.PolygonOffsetFill);
    }

    public void Bind()
    {
        gl.ActiveTexture(TextureUnit.Texture0 + Unit);
        gl.BindTexture(TextureTarget.Texture2D, both);
    }

    private void Soften(uint frame, string source, string define)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        GlProgram program = shaders.Screen("contact.frag", defines: $"#define SIDE {Side}\n{define}");
        program.Use();
        gl.Uniform1(program[source], Unit);
        program.Cover();
    }

    private (uint Texture, uint Frame) Make()
    {
        uint texture = GlTarget.Plain(gl, Side, Side, InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.Float, GLEnum.Linear);
        uint frame = GlTarget.FrameOf(gl, texture);
        return (texture, frame);
    }

    public void Delete()
    {
        Map.Delete();
        gl.DeleteTexture(across);
        gl.DeleteTexture(both);
        gl.DeleteFramebuffer(acrossFrame);
        gl.DeleteFramebuffer(bothFrame);
        gl.DeleteSampler(plainDepth);
    }
}
