using System.Collections.Concurrent;
using System.Numerics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>The painted textures. They are made beside the game while it starts; until then each is its mean colour.</summary>
internal sealed unsafe class GlPaints
{
    private readonly GL gl;
    private readonly int size;
    private readonly uint colors, bumps, table;
    private readonly Vector3[] means = [.. SurfacePainter.Means];
    private readonly ConcurrentQueue<(int Layer, SurfacePainter.Painting Painting)> ready = new();
    private int missing = SurfaceTable.Layers;
    private readonly bool canSharpen;
    private float sharpness = 1;
    private bool isPlain;

    /// <param name="canSharpen">The processor would need seconds for a frame of it.</param>
    public GlPaints(GL gl, int size, bool canSharpen)
    {
        this.canSharpen = canSharpen && gl.IsExtensionPresent("GL_EXT_texture_filter_anisotropic");
        (this.gl, this.size) = (gl, size);
        colors = Allocate(InternalFormat.Rgba8, PixelFormat.Rgba, 4, layer => [.. Bytes(means[layer]), (byte)(layer == (int)PaintLayer.Leaves ? 255 : 128)]);
        bumps = Allocate(InternalFormat.RG8, PixelFormat.RG, 2, _ => [128, 128]);
        table = gl.GenBuffer();
        SendTable();
        Task.Run(() => Parallel.For(0, SurfaceTable.Layers, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 1) },
            layer => ready.Enqueue((layer, SurfacePainter.Paint((PaintLayer)layer, size)))));
    }

    public bool IsComplete => missing == 0;

    private static byte[] Bytes(Vector3 c) => [(byte)(c.X * 255), (byte)(c.Y * 255), (byte)(c.Z * 255)];

    /// <summary>Takes over what has been painted since, one texture a frame.</summary>
    public void Update()
    {
        Sharpen();
        if (missing == 0 || !ready.TryDequeue(out var next)) return;
        Send(colors, PixelFormat.Rgba, next.Layer, next.Painting.Color);
        Send(bumps, PixelFormat.RG, next.Layer, next.Painting.Bumps);
        means[next.Layer] = next.Painting.Mean;
        SendTable();
        missing--;
    }

    /// <summary>Ground seen at a low angle stays sharp where the card can afford it.</summary>
    private void Sharpen()
    {
        float wanted = PictureSettings.ShaderDetail > 1 ? 8 : 1;
        if (!canSharpen || wanted == sharpness) return;
        sharpness = wanted;
        foreach (uint texture in (ReadOnlySpan<uint>)[colors, bumps])
        {
            gl.BindTexture(TextureTarget.Texture2DArray, texture);
            gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMaxAnisotropy, wanted);
        }
    }

    public void Bind()
    {
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2DArray, colors);
        if (isPlain != (PictureSettings.ShaderDetail == 0))
        {
            isPlain = !isPlain;
            gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMinFilter, (int)(isPlain ? GLEnum.LinearMipmapNearest : GLEnum.LinearMipmapLinear));
        }
        gl.ActiveTexture(TextureUnit.Texture2);
        gl.BindTexture(TextureTarget.Texture2DArray, bumps);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 1, table);
    }

    public void Delete()
    {
        gl.DeleteTexture(colors);
        gl.DeleteTexture(bumps);
        gl.DeleteBuffer(table);
    }

    private uint Allocate(InternalFormat inside, PixelFormat format, int bytes, Func<int, byte[]> pixel)
    {
        uint texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2DArray, texture);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        for (int level = 0, width = size; width > 0; level++, width /= 2)
        {
            var plain = new byte[width * width * SurfaceTable.Layers * bytes];
            for (int layer = 0; layer < SurfaceTable.Layers; layer++) Repeat(pixel(layer), plain.AsSpan(layer * width * width * bytes, width * width * bytes));
            fixed (byte* p = plain)
                gl.TexImage3D(TextureTarget.Texture2DArray, level, inside, (uint)width, (uint)width, SurfaceTable.Layers, 0, format, PixelType.UnsignedByte, p);
        }
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapLinear);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        return texture;
    }

    private static void Repeat(byte[] pixel, Span<byte> into)
    {
        for (int i = 0; i < into.Length; i += pixel.Length) pixel.CopyTo(into[i..]);
    }

    private void Send(uint texture, PixelFormat format, int layer, byte[] pixels)
    {
        gl.BindTexture(TextureTarget.Texture2DArray, texture);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        fixed (byte* p = pixels)
            gl.TexSubImage3D(TextureTarget.Texture2DArray, 0, 0, 0, layer, (uint)size, (uint)size, 1, format, PixelType.UnsignedByte, p);
        gl.GenerateMipmap(TextureTarget.Texture2DArray);
    }

    private void SendTable()
    {
        gl.BindBuffer(BufferTargetARB.UniformBuffer, table);
        byte[] rows = SurfaceTable.Pack(means);
        fixed (byte* p = rows) gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)rows.Length, p, BufferUsageARB.DynamicDraw);
    }
}
