using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>
/// The picture under work: colour and depth, with several samples at edges if wished, and plain copies of both to read from.
/// </summary>
internal sealed unsafe class GlTarget
{
    private readonly GL gl;
    private readonly uint color, depth, plainFrame;
    private bool isResolved, isDepthResolved;

    /// <param name="isReadMeanwhile">What is still drawn into the picture reads what it shows so far: never from where it is drawn.</param>
    public GlTarget(GL gl, int width, int height, int samples, bool isReadMeanwhile)
    {
        (this.gl, Width, Height, Samples, IsReadMeanwhile) = (gl, width, height, samples, isReadMeanwhile);
        Picture = Plain(gl, width, height, InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte, GLEnum.Linear);
        Depth = Plain(gl, width, height, InternalFormat.Depth24Stencil8, PixelFormat.DepthStencil, PixelType.UnsignedInt248,
            GLEnum.Nearest);
        plainFrame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, plainFrame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Picture, 0);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment,
            TextureTarget.Texture2D, Depth, 0);
        Frame = plainFrame;
        if (samples > 0 || isReadMeanwhile)
        {
            Frame = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, Frame);
            color = Surface(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
            depth = Surface(InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment);
        }
        if (gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
            Log.Error($"The GPU refuses a picture of {width} x {height} with {samples} samples.");
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>As asked for; the GPU may be able to do less.</summary>
    public int Samples { get; }

    public bool IsReadMeanwhile { get; }

    public uint Frame { get; }

    /// <summary>The finished picture as a texture; call <see cref="Resolve"/> first.</summary>
    public uint Picture { get; }

    /// <summary>How far away things are, as a texture; call <see cref="ResolveDepth"/> first.</summary>
    public uint Depth { get; }

    /// <summary>To draw a new picture into.</summary>
    public DrawTarget Begin()
    {
        isResolved = isDepthResolved = false;
        return new(Frame, Width, Height);
    }

    public void Resolve()
    {
        if (!isResolved) Copy(ClearBufferMask.ColorBufferBit);
        isResolved = true;
    }

    public void ResolveDepth()
    {
        if (!isDepthResolved) Copy(ClearBufferMask.DepthBufferBit);
        isDepthResolved = true;
    }

    /// <summary>Makes both textures when all solid things are drawn. What comes after them changes colours only.</summary>
    public void CopySoFar()
    {
        Copy(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        isDepthResolved = true;
    }

    /// <summary>Sends a square of the depth to the buffer that is bound for it; call <see cref="ResolveDepth"/> first.</summary>
    public void PackDepth(int x, int y, int side)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, plainFrame);
        gl.ReadPixels(x, y, (uint)side, (uint)side, PixelFormat.DepthComponent, PixelType.Float, null);
    }

    private void Copy(ClearBufferMask what)
    {
        if (Frame == plainFrame) return;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, plainFrame);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, what, BlitFramebufferFilter.Nearest);
    }

    /// <summary>An empty texture of one picture's size.</summary>
    public static uint Plain(GL gl, int width, int height, InternalFormat inside, PixelFormat format, PixelType type, GLEnum filter)
    {
        uint t = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, t);
        gl.TexImage2D(TextureTarget.Texture2D, 0, inside, (uint)width, (uint)height, 0, format, type, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        return t;
    }

    /// <summary>To draw into a texture, without depth.</summary>
    public static uint FrameOf(GL gl, uint texture)
    {
        uint frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        return frame;
    }

    public void Delete()
    {
        gl.DeleteTexture(Picture);
        gl.DeleteTexture(Depth);
        gl.DeleteFramebuffer(plainFrame);
        if (Frame == plainFrame) return;
        gl.DeleteRenderbuffer(depth);
        gl.DeleteRenderbuffer(color);
        gl.DeleteFramebuffer(Frame);
    }

    private uint Surface(InternalFormat format, FramebufferAttachment attachment)
    {
        uint r = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, r);
        uint samples = (uint)Math.Min(Samples, gl.GetInteger(GLEnum.MaxSamples));
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, format, (uint)Width, (uint)Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, attachment, RenderbufferTarget.Renderbuffer, r);
        return r;
    }
}
