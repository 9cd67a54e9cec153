using Silk.NET.OpenGL;

namespace Kr.Engine;

public sealed unsafe partial class WorldPicture
{
    internal void Read(RenderTexture from, byte[] into)
    {
        uint frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, textures.Get(from), 0);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        fixed (byte* p = into) gl.ReadPixels(0, 0, (uint)from.Width, (uint)from.Height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
        gl.DeleteFramebuffer(frame);
    }
}
