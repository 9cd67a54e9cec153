/*
 * Draws cameras into textures and moves pictures between textures, the window, Skia and memory.
 * Render sends a flat texture straight to Draw and a cube through DrawFace, which turns the camera
 * for one side. Blur and TakeWindow also write through frames.Bind and finish with
 * frames.Complete. The methods that bind a framebuffer go back to the window's at the end, so
 * later GL calls do not land in a texture.
 */
using System.Numerics;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Kr.Engine;

public sealed unsafe partial class WorldPicture
{
    /// <summary>
    /// In GL's order of cube sides: +X, -X, +Y, -Y, +Z, -Z. The two vertical views need an up along
    /// Z, since Y would be parallel to their direction.
    /// </summary>
    private static readonly (Vector3 Forward, Vector3 Up)[] faces =
    [
        (Vector3.UnitX, Vector3.UnitY), (-Vector3.UnitX, Vector3.UnitY), (Vector3.UnitY, -Vector3.UnitZ), (-Vector3.UnitY, Vector3.UnitZ),
        (Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitZ, Vector3.UnitY),
    ];

    /// <summary>Draws one camera into its texture outside the order of the frame.</summary>
    internal void Render(Camera camera, int face)
    {
        if (!camera || camera.Target is not { } texture || !texture) return;
        ResetState();
        gl.BindVertexArray(nothing);
        // Makes GetReady run again for this picture.
        isReady = false;
        // When Draw calls this, BeginFrame has already noted the frame and begun the meshes, so it
        // is not done twice.
        if (drawnFrame != Clock.Frame) meshes.BeginFrame(); // before the window's picture: it has a budget of its own
        DrawTarget target = frames.Bind(texture, face);
        camera.Aspect = (float)texture.Width / texture.Height;
        if (texture.Shape == TextureShape.Cube) DrawFace(camera, target, face);
        else Draw(camera, target, isFirst: true);
        frames.Complete(texture);
        PictureStatistics.Waiting = meshes.Waiting;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    private void DrawFace(Camera camera, DrawTarget target, int face)
    {
        // The turn and angle belong to the scene's camera and are only borrowed, so they are put
        // back after drawing.
        Quaternion rotation = camera.Transform.Rotation;
        float angle = camera.FieldOfView;
        var (forward, up) = faces[Math.Clamp(face, 0, 5)];
        camera.Transform.Rotation = Turn.Look(forward, up);
        // Six square views of 90 degrees meet at their edges and cover all directions.
        camera.FieldOfView = 90;
        Draw(camera, target, isFirst: true);
        camera.Transform.Rotation = rotation;
        camera.FieldOfView = angle;
    }

    /// <summary>See <see cref="RenderTexture.TakeBlurred"/>.</summary>
    internal void Blur(RenderTexture from, RenderTexture into, int pass, float radius)
    {
        ResetState();
        gl.BindVertexArray(nothing);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        DrawTarget target = frames.Bind(into, 0);
        gl.Viewport(0, 0, (uint)target.Width, (uint)target.Height);
        // Passes 0 to 4 give a reach of 0, 2, 2, 4, 4. Passes 1 and 2 thus form a pair, first
        // across and then upright, as do 3 and 4.
        GlProgram blur = shaders.Screen("blur.frag", defines: $"#define REACH {(pass + 1) / 2 * 2}\n");
        blur.Use();
        textures.Bind(GlProgram.FirstMaterialUnit, from, UniformType.Sampler2D);
        gl.Uniform1(blur["uPicture"], GlProgram.FirstMaterialUnit);
        bool isAcross = pass % 2 == 1;
        // In texture coordinates: radius 1 on a width of 256 steps by 1/256, one pixel.
        gl.Uniform2(blur["uStep"], isAcross ? radius / from.Width : 0, isAcross ? 0 : radius / from.Height);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        frames.Complete(into);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    internal void TakeWindow(RenderTexture into)
    {
        ResetState();
        DrawTarget target = frames.Bind(into, 0);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, 0);
        // Bound apart from the read side, so that the copy runs from window to texture. It is
        // scaled if their sizes differ.
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target.Frame);
        gl.BlitFramebuffer(0, 0, Display.Width, Display.Height, 0, 0, target.Width, target.Height, ClearBufferMask.ColorBufferBit,
            BlitFramebufferFilter.Linear);
        frames.Complete(into);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    /// <summary>The texture's picture, opaque, for a canvas on the GPU. It changes with the texture.</summary>
    internal SKImage? ToImage(RenderTexture texture, GRRecordingContext canvas)
    {
        var name = new GRGlTextureInfo((uint)TextureTarget.Texture2D, textures.Get(texture), (uint)SizedInternalFormat.Rgba8);
        // Only describes the texture. The image borrows it without owning it, so the texture must
        // outlive the image.
        using var place = new GRBackendTexture(texture.Width, texture.Height, texture.HasMips, name);
        return SKImage.FromTexture(canvas, place, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, SKAlphaType.Opaque);
    }

    internal void Read(RenderTexture from, byte[] into)
    {
        frames.Bind(from, 0);
        // Packs rows without padding: a width of 3 takes 12 bytes a row, where an alignment of 8
        // would take 16.
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        // A 64 by 64 texture needs 16384 bytes. A shorter array is left as it was, without an
        // error. Rows arrive bottom first.
        if (into.Length >= from.Width * from.Height * 4)
            fixed (byte* p = into) gl.ReadPixels(0, 0, (uint)from.Width, (uint)from.Height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }
}
