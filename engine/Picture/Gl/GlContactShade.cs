using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>
/// Softens the shadow map from straight above, so that a single look at it tells how much sky the things around leave to a spot.
/// </summary>
internal sealed unsafe class GlContactShade
{
    /// <summary>Texels across, each as wide as a hand is long.</summary>
    private const int Side = 512;

    private const int Unit = GlProgram.FirstMaterialUnit - 1;

    private readonly GL gl;
    private readonly GlShaders shaders;
    private readonly uint across, both, acrossFrame, bothFrame, plainDepth;

    public GlContactShade(GL gl, GlShaders shaders)
    {
        (this.gl, this.shaders) = (gl, shaders);
        (across, acrossFrame) = Make();
        (both, bothFrame) = Make();
        plainDepth = gl.GenSampler();
        gl.SamplerParameter(plainDepth, SamplerParameterI.CompareMode, (int)GLEnum.None);
        gl.SamplerParameter(plainDepth, SamplerParameterI.MinFilter, (int)GLEnum.Nearest);
        gl.SamplerParameter(plainDepth, SamplerParameterI.MagFilter, (int)GLEnum.Nearest);
    }

    /// <summary>To be called whenever the map has been drawn anew.</summary>
    public void Update(GlShadows shadows)
    {
        gl.Disable(EnableCap.DepthTest);
        gl.Viewport(0, 0, Side, Side);
        gl.ActiveTexture(TextureUnit.Texture0 + Unit);
        gl.BindTexture(TextureTarget.Texture2D, 0);
        gl.BindTexture(TextureTarget.Texture2DArray, shadows.Texture);
        gl.BindSampler(Unit, plainDepth);
        Soften(acrossFrame, "uDepths", "#define ACROSS\n");
        gl.BindSampler(Unit, 0);
        gl.BindTexture(TextureTarget.Texture2DArray, 0);
        gl.BindTexture(TextureTarget.Texture2D, across);
        Soften(bothFrame, "uPicture", "");
        gl.Enable(EnableCap.DepthTest);
    }

    public void Bind()
    {
        gl.ActiveTexture(TextureUnit.Texture0 + Unit);
        gl.BindTexture(TextureTarget.Texture2D, both);
    }

    private void Soften(uint frame, string source, string define)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        GlProgram program = shaders.Screen("above.frag", defines: $"#define SIDE {Side}\n{define}");
        program.Use();
        gl.Uniform1(program[source], Unit);
        program.Cover();
    }

    private (uint Texture, uint Frame) Make()
    {
        uint texture = GlTarget.Plain(gl, Side, Side, InternalFormat.Rgba32f, PixelFormat.Rgba, PixelType.Float, GLEnum.Linear);
        uint frame = GlTarget.FrameOf(gl, texture);
        return (texture, frame);
    }

    public void Delete()
    {
        gl.DeleteTexture(across);
        gl.DeleteTexture(both);
        gl.DeleteFramebuffer(acrossFrame);
        gl.DeleteFramebuffer(bothFrame);
        gl.DeleteSampler(plainDepth);
    }
}
