/*
 * Holds two array textures, colours and bumps with one layer per surface, and a uniform table
 * built from the layers' mean colours. The constructor starts worker threads that paint the layers
 * and shrink them, then queue the results; they make no OpenGL calls. Update takes finished layers
 * from the queue and sends them, and Bind sets both textures and the table for drawing. Whichever
 * of the two runs first allocates everything with flat mean colours, so drawing works before any
 * layer is ready.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>The painted textures. They are made beside the game while it starts; until then each is its mean colour.</summary>
internal sealed unsafe class GlPaints
{
    private readonly GL gl;
    private readonly int size;
    private uint colors, bumps, table;
    /// <summary>
    /// A copy of its own, in which each estimate is replaced by the painted layer's true mean.
    /// </summary>
    private readonly Vector3[] means = [.. SurfacePainter.Means];
    /// <summary>
    /// Carries finished layers from the workers to the thread that owns the OpenGL context. They
    /// arrive in any order, so each brings its layer number.
    /// </summary>
    private readonly ConcurrentQueue<Painted> ready = new();
    private int missing = SurfaceTable.Layers;
    private readonly bool canSharpen;
    /// <summary>
    /// This and the two flags below record what the textures are set to, so that OpenGL is called
    /// only when a setting changes. The first values match those of a new texture.
    /// </summary>
    private float sharpness = 1;
    private bool isPlain, isHalved;

    /// <summary>A finished layer with its smaller copies: the GPU would make them anew for all layers each time.</summary>
    private sealed record Painted(int Layer, Vector3 Mean, byte[][] Colors, byte[][] Bumps);

    /// <param name="canSharpen">The processor would need seconds for a frame of it.</param>
    public GlPaints(GL gl, int size, bool canSharpen)
    {
        this.canSharpen = canSharpen && gl.IsExtensionPresent("GL_EXT_texture_filter_anisotropic");
        (this.gl, this.size) = (gl, size);
        // The size has to be set before this, since Copies reads it on the workers. One processor
        // stays free for the game: 8 give 7 workers, and a single one still gives 1.
        Task.Run(() => Parallel.For(0, SurfaceTable.Layers,
            new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 1) }, layer =>
            {
                SurfacePainter.Painting painting = SurfacePainter.Get((PaintLayer)layer, size);
                ready.Enqueue(new(layer, painting.Mean, Copies(painting.Color, 4), Copies(painting.Bumps, 2)));
            }));
    }

    /// <summary>The picture itself and its copies, each half as large as the last; every texel is the mean of four.</summary>
    private byte[][] Copies(byte[] pixels, int parts)
    {
        // The first entry is the painted array itself, not a duplicate.
        var copies = new List<byte[]> { pixels };
        // A size of 512 gives 256, 128 and so on down to 1, ten levels with the full one.
        for (int width = size / 2; width > 0; width /= 2)
        {
            byte[] from = copies[^1], to = new byte[width * width * parts];
            int row = width * 2 * parts;
            for (int i = 0; i < to.Length; i++)
            {
                // Finds the first of the four source bytes. With width 2 and 4 parts, i = 13 is
                // channel 1 of texel (1, 1); row is 16 and at is 32 + 8 + 1 = 41, and the others
                // are 45, 57 and 61.
                int x = i / parts % width, y = i / parts / width, at = 2 * y * row + 2 * x * parts + i % parts;
                // The added 2 rounds to the nearest: 1, 1, 2 and 2 give 8 / 4 = 2, where plain
                // division would give 1.
                to[i] = (byte)((from[at] + from[at + parts] + from[at + row] + from[at + row + parts] + 2) / 4);
            }
            copies.Add(to);
        }
        return [.. copies];
    }

    public bool IsComplete => missing == 0;

    private void Allocate()
    {
        colors = Allocate(InternalFormat.Rgba8, PixelFormat.Rgba, 4,
            layer => [.. Bytes(means[layer]), (byte)(layer == (int)PaintLayer.Leaves ? 255 : 128)]);
        bumps = Allocate(InternalFormat.RG8, PixelFormat.RG, 2, _ => [128, 128]);
        table = gl.GenBuffer();
        SendTable();
    }

    /// <summary>
    /// Expects channels from 0 to 1 and cuts off the fraction: 0.5 becomes 127.
    /// </summary>
    private static byte[] Bytes(Vector3 c) => [(byte)(c.X * 255), (byte)(c.Y * 255), (byte)(c.Z * 255)];

    /// <summary>Takes over what has been painted since: one texture a frame, unless a frame may take as long as it likes.</summary>
    public void Update()
    {
        if (colors == 0) Allocate();
        Sharpen();
        Halve();
        while (missing > 0 && ready.TryDequeue(out Painted? next))
        {
            Take(next);
            // A budget of int.MaxValue stands for no limit, and the loop then empties the queue.
            if (PictureSettings.UploadBudget < int.MaxValue) return;
        }
    }

    private void Take(Painted next)
    {
        Send(colors, PixelFormat.Rgba, next.Layer, next.Colors);
        Send(bumps, PixelFormat.RG, next.Layer, next.Bumps);
        means[next.Layer] = next.Mean;
        // The table is built from the means, so it is sent again as soon as one of them changes.
        SendTable();
        missing--;
    }

    /// <summary>Ground seen at a low angle stays sharp where the GPU can afford it.</summary>
    private void Sharpen()
    {
        float wanted = PictureSettings.ShaderDetail > 1 ? 8 : 1;
        // Without the extension the parameter does not exist, so the setting is ignored.
        if (!canSharpen || wanted == sharpness) return;
        sharpness = wanted;
        foreach (uint texture in (ReadOnlySpan<uint>)[colors, bumps])
        {
            gl.BindTexture(TextureTarget.Texture2DArray, texture);
            gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMaxAnisotropy, wanted);
        }
    }

    /// <summary>Leaves the finest copy of each texture out.</summary>
    private void Halve()
    {
        if (isHalved == PictureSettings.HalvesTextures) return;
        isHalved = !isHalved;
        foreach (uint texture in (ReadOnlySpan<uint>)[colors, bumps])
        {
            gl.BindTexture(TextureTarget.Texture2DArray, texture);
            // With base level 1 a texture of 512 is read from its copy of 256 on. The finest level
            // stays in memory, so going back needs no upload.
            gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureBaseLevel, isHalved ? 1 : 0);
        }
    }

    public void Bind()
    {
        if (colors == 0) Allocate();
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2DArray, colors);
        // Works on the colours, which are still bound here; the bumps keep their filter. The plain
        // filter reads one mipmap level where the other blends two.
        if (isPlain != (PictureSettings.ShaderDetail == 0))
        {
            isPlain = !isPlain;
            gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMinFilter,
                (int)(isPlain ? GLEnum.LinearMipmapNearest : GLEnum.LinearMipmapLinear));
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
        // By default rows are expected to start at multiples of four bytes. A level one texel wide
        // with two bytes would then be read wrongly.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        // Sized for the largest level and used again for the smaller ones, which fill only its
        // beginning.
        var plain = new byte[size * size * SurfaceTable.Layers * bytes];
        // Every level gets the flat colour, since a mipmapped texture with levels missing is
        // incomplete and cannot be sampled properly.
        for (int level = 0, width = size; width > 0; level++, width /= 2)
        {
            for (int layer = 0; layer < SurfaceTable.Layers; layer++)
                Repeat(pixel(layer), plain.AsSpan(layer * width * width * bytes, width * width * bytes));
            fixed (byte* p = plain)
                gl.TexImage3D(TextureTarget.Texture2DArray, level, inside, (uint)width, (uint)width, SurfaceTable.Layers, 0, format,
                    PixelType.UnsignedByte, p);
        }
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapLinear);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        return texture;
    }

    private static void Repeat(byte[] pixel, Span<byte> into)
    {
        // Writes whole texels at once. Pixels are either four or two bytes long, and the span must
        // hold a whole number of them.
        if (pixel.Length == 4) MemoryMarshal.Cast<byte, uint>(into).Fill(BitConverter.ToUInt32(pixel));
        else MemoryMarshal.Cast<byte, ushort>(into).Fill(BitConverter.ToUInt16(pixel));
    }

    private void Send(uint texture, PixelFormat format, int layer, byte[][] copies)
    {
        gl.BindTexture(TextureTarget.Texture2DArray, texture);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        // The shift follows the halving in Copies: level 3 of a 512 texture is 64 wide. Other
        // layers stay untouched.
        for (int level = 0; level < copies.Length; level++)
            fixed (byte* p = copies[level])
                gl.TexSubImage3D(TextureTarget.Texture2DArray, level, 0, 0, layer, (uint)(size >> level), (uint)(size >> level), 1, format,
                    PixelType.UnsignedByte, p);
    }

    private void SendTable()
    {
        gl.BindBuffer(BufferTargetARB.UniformBuffer, table);
        byte[] rows = SurfaceTable.Pack(means);
        fixed (byte* p = rows) gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)rows.Length, p, BufferUsageARB.DynamicDraw);
    }
}
