using System.Numerics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

public sealed unsafe partial class WorldPicture
{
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
        isReady = false;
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
        Quaternion turned = camera.Transform.Rotation;
        float angle = camera.FieldOfView;
        var (forward, up) = faces[Math.Clamp(face, 0, 5)];
        camera.Transform.Rotation = Turn.Look(forward, up);
        camera.FieldOfView = 90;
        Draw(camera, target, isFirst: true);
        camera.Transform.Rotation = turned;
        camera.FieldOfView = angle;
    }

    internal void Read(RenderTexture from, byte[] into)
    {
        frames.Bind(from, 0);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        if (into.Length >= from.Width * from.Height * 4)
            fixed (byte* p = into) gl.ReadPixels(0, 0, (uint)from.Width, (uint)from.Height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }
}
