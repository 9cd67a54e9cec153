using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>The picture under work: colour and depth, with several samples at edges if wished, and a plain copy to read from.</summary>
internal sealed unsafe class GlTarget
{
    private readonly GL gl;
    private readonly uint color, depth, plainFrame;
    private bool isResolved;

    public GlTarget(GL gl, int width, int height, int samples)
    {
        (this.gl, Width, Height, Samples) = (gl, width, height, samples);
        Picture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Picture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        plainFrame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, plainFrame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Picture, 0);
        Frame = plainFrame;
        if (samples > 0)
        {
            Frame = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, Frame);
            color = Surface(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        }
        depth = Surface(InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment);
        if (gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
            Log.Error($"The graphics card refuses a picture of {width} x {height} with {samples} samples.");
    }

    public int Width { get; }

    public int Height { get; }

    public int Samples { get; }

    public uint Frame { get; }

    /// <summary>The finished picture as a texture; call <see cref="Resolve"/> first.</summary>
    public uint Picture { get; }

    /// <summary>To draw a new picture into.</summary>
    public DrawTarget Begin()
    {
        isResolved = false;
        return new(Frame, Width, Height);
    }

    public void Resolve()
    {
        if (isResolved || Frame == plainFrame) return;
        isResolved = true;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, plainFrame);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void CopyTo(uint frame, int width, int height)
    {
        Resolve();
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, plainFrame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, frame);
        BlitFramebufferFilter filter = width == Width && height == Height ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear;
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, filter);
    }

    public void Delete()
    {
        gl.DeleteTexture(Picture);
        gl.DeleteRenderbuffer(depth);
        gl.DeleteFramebuffer(plainFrame);
        if (Frame == plainFrame) return;
        gl.DeleteRenderbuffer(color);
        gl.DeleteFramebuffer(Frame);
    }

    private uint Surface(InternalFormat format, FramebufferAttachment attachment)
    {
        uint r = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, r);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)Samples, format, (uint)Width, (uint)Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, attachment, RenderbufferTarget.Renderbuffer, r);
        return r;
    }
}
