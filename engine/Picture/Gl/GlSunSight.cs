using System.Numerics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>
/// Finds out how much of the sun's disc the things in the picture leave free: trees, hills, the machine's own cab. The answer is read some
/// frames later, so that the processor need not wait for the GPU.
/// </summary>
internal sealed unsafe class GlSunSight
{
    /// <summary>Texels across that are looked at, about as many as the disc has.</summary>
    private const int Side = 12;

    private const int FramesOfDelay = 3;

    /// <summary>Nothing was drawn where depth is as great as this.</summary>
    private const float Empty = 0.999999f;

    private readonly GL gl;
    private readonly uint buffer;
    private readonly float[] depths = new float[Side * Side];
    private int framesToWait;
    private bool isAsked;

    public GlSunSight(GL gl)
    {
        this.gl = gl;
        buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, buffer);
        gl.BufferData(BufferTargetARB.PixelPackBuffer, (nuint)(depths.Length * sizeof(float)), null, BufferUsageARB.StreamRead);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
    }

    /// <summary>Looks once in some frames; keeps the last answer while the sun is out of the picture.</summary>
    public void Look(Camera camera, GlTarget picture, in FrameBlock frame)
    {
        if (framesToWait > 0)
        {
            framesToWait--;
            return;
        }
        if (isAsked) Read();
        Vector3 towards = new(frame.Disc.X, frame.Disc.Y, frame.Disc.Z);
        Vector3 at = camera.WorldToView(camera.Transform.Position + towards * 1000);
        if (at.Z <= 0 || at.X is < 0 or > 1 || at.Y is < 0 or > 1) return;
        picture.ResolveDepth();
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, buffer);
        picture.PackDepth(Start(at.X, picture.Width), Start(at.Y, picture.Height), Side);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        isAsked = true;
        framesToWait = FramesOfDelay;
    }

    private static int Start(float share, int size) => Math.Clamp((int)(share * size) - Side / 2, 0, Math.Max(0, size - Side));

    private void Read()
    {
        isAsked = false;
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, buffer);
        fixed (float* p = depths)
            gl.GetBufferSubData(BufferTargetARB.PixelPackBuffer, 0, (nuint)(depths.Length * sizeof(float)), p);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        int free = 0;
        foreach (float depth in depths) if (depth >= Empty) free++;
        Sky.SunInSight = (float)free / depths.Length;
    }

    public void Delete() => gl.DeleteBuffer(buffer);
}
