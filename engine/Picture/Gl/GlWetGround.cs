using System.Numerics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>
/// Lets wet streets mirror what the picture shows: houses, their windows, lamps, machines. Half as fine as the picture, for a street is
/// never a clean mirror. Ponds mirror in the same way. Only drawn where it has rained or water is near.
/// </summary>
internal sealed unsafe class GlWetGround
{
    private const int PictureUnit = GlProgram.FirstMaterialUnit, DepthUnit = PictureUnit + 1, WholeUnit = PictureUnit + 2;

    private readonly GL gl;
    private readonly GlShaders shaders;
    private readonly uint texture, frame;
    private readonly int width, height;

    public GlWetGround(GL gl, GlShaders shaders, int width, int height)
    {
        (this.gl, this.shaders) = (gl, shaders);
        this.width = Math.Max(1, width / 2);
        this.height = Math.Max(1, height / 2);
        texture = GlTarget.Plain(gl, this.width, this.height, InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte,
            GLEnum.Linear);
        frame = GlTarget.FrameOf(gl, texture);
    }

    /// <summary>Draws over the solid things of a picture, before smoke and panes.</summary>
    /// <param name="view">From places as seen from the eye into the picture.</param>
    public void Draw(GlTarget picture, Matrix4x4 view)
    {
        picture.CopySoFar();
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        Matrix4x4.Invert(view, out Matrix4x4 back);
        FindMirrored(picture, view, back);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, picture.Frame);
        gl.Viewport(0, 0, (uint)picture.Width, (uint)picture.Height);
        gl.Enable(EnableCap.Blend);
        gl.BlendFuncSeparate(BlendingFactor.OneMinusDstAlpha, BlendingFactor.One, BlendingFactor.Zero, BlendingFactor.One);
        GlProgram lay = shaders.Screen("wet.frag", isLit: true, defines: "#define LAY\n");
        lay.Use();
        lay.Bind("uDepth", DepthUnit, picture.Depth);
        lay.Bind("uWhole", WholeUnit, picture.Picture);
        gl.UniformMatrix4(lay["uOut"], 1, false, (float*)&back);
        lay.Bind("uPicture", PictureUnit, texture);
        lay.Cover();
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.CullFace);
        gl.Enable(EnableCap.DepthTest);
    }

    private void FindMirrored(GlTarget picture, Matrix4x4 view, Matrix4x4 back)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        GlProgram find = shaders.Screen("wet.frag", isLit: true);
        find.Use();
        find.SetView(view);
        gl.UniformMatrix4(find["uOut"], 1, false, (float*)&back);
        gl.Uniform2(find["uTexel"], 1f / picture.Width, 1f / picture.Height);
        find.Bind("uPicture", PictureUnit, picture.Picture);
        find.Bind("uDepth", DepthUnit, picture.Depth);
        find.Cover();
    }

    public void Delete()
    {
        gl.DeleteTexture(texture);
        gl.DeleteFramebuffer(frame);
    }
}
