/*
 * Keeps one framebuffer with its own depth buffer for each render texture drawn into. Bind first
 * clears out entries whose texture is gone, then finds or makes the frame and attaches the wanted
 * face; Complete is called after drawing to refresh the mips.
 */
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>What can be drawn into, and its size in pixels. Faces of a cube are drawn upside down.</summary>
internal readonly record struct DrawTarget(uint Frame, int Width, int Height, bool IsUpsideDown = false);

/// <summary>Makes render textures into something that can be drawn into.</summary>
internal sealed unsafe class GlRenderFrames(GL gl, GlTextures textures)
{
    /// <summary>
    /// Weak references, so that this list does not keep a forgotten texture alive.
    /// </summary>
    private readonly List<(WeakReference<RenderTexture> Owner, uint Frame, uint Depth)> all = [];

    /// <summary>Binds the texture, or one face of it.</summary>
    public DrawTarget Bind(RenderTexture texture, int face)
    {
        Tidy();
        uint id = textures.Get(texture), frame = 0;
        // GL never hands out 0 for a made framebuffer, so 0 can mean "none yet".
        foreach (var (owner, old, _) in all) if (owner.TryGetTarget(out RenderTexture? t) && ReferenceEquals(t, texture)) frame = old;
        if (frame == 0) frame = Make(texture);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        // The six face constants follow each other, so a face is an offset: 7 is clamped to 5.
        // Flat textures ignore it.
        TextureTarget target = texture.Shape == TextureShape.Cube
            ? TextureTarget.TextureCubeMapPositiveX + Math.Clamp(face, 0, 5)
            : TextureTarget.Texture2D;
        // Attached anew each time, because all faces of a cube share one frame and one depth
        // buffer.
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, target, id, 0);
        return new(frame, texture.Width, texture.Height, texture.Shape == TextureShape.Cube);
    }

    /// <summary>Makes the smaller copies of a texture after it was drawn into.</summary>
    public void Complete(RenderTexture texture)
    {
        if (!texture.HasMips) return;
        TextureTarget target = texture.Shape == TextureShape.Cube ? TextureTarget.TextureCubeMap : TextureTarget.Texture2D;
        // Afterwards unit 0 stays active and holds this texture.
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(target, textures.Get(texture));
        gl.GenerateMipmap(target);
    }

    private uint Make(RenderTexture texture)
    {
        uint frame = gl.GenFramebuffer(), depth = gl.GenRenderbuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        // The size is taken once, when the frame is made. Colour is left for Bind to attach.
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)texture.Width, (uint)texture.Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment,
            RenderbufferTarget.Renderbuffer, depth);
        all.Add((new(texture), frame, depth));
        return frame;
    }

    private void Tidy()
    {
        // Backwards, since RemoveAt shifts the later entries down.
        for (int i = all.Count - 1; i >= 0; i--)
        {
            var (owner, frame, depth) = all[i];
            // Collected and destroyed textures both lose their frame and depth buffer; the colour
            // texture is not deleted here.
            if (owner.TryGetTarget(out RenderTexture? texture) && !texture.IsDestroyed) continue;
            gl.DeleteFramebuffer(frame);
            gl.DeleteRenderbuffer(depth);
            all.RemoveAt(i);
        }
    }
}
