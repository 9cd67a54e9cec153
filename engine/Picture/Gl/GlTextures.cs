/*
 * Mirrors textures into OpenGL on demand. Bind chooses the unit and asks Get for the texture's
 * name; Get makes an Entry on first use, hangs it on Texture.Uploaded, and later sends pixels or
 * sampling only when they differ from what the Entry remembers. Allocate, Send and Sample work on
 * whatever texture is bound, so Get binds before calling them. Tidy has to be called again and
 * again, for it checks a few textures at a time and deletes those whose owner is collected or
 * destroyed.
 */
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>Keeps textures on the GPU as their pixels change. A missing one is white.</summary>
internal sealed unsafe class GlTextures(GL gl)
{
    /// <summary>
    /// The owner is held weakly, so this list keeps no texture alive; the entry is held strongly,
    /// so the OpenGL name can still be deleted once its owner is collected.
    /// </summary>
    private readonly List<(WeakReference<Texture> Owner, Entry Entry)> all = [];
    private readonly uint[] white = new uint[4];
    /// <summary>
    /// Names already warned about. Both warnings share it, so a name is logged once, whichever
    /// comes first.
    /// </summary>
    private readonly HashSet<string> reported = [];
    private int next;

    public int Count => all.Count;

    /// <summary>That all of them take on the GPU.</summary>
    public long Bytes { get; private set; }

    /// <summary>
    /// What the GPU holds of one texture. Version 0 means that nothing was sent yet.
    /// </summary>
    private sealed class Entry
    {
        public uint Id;
        public int Version;
        public long Bytes;
        public (TextureWrap, TextureFilter) Sampling;
    }

    public void Bind(int unit, Texture? texture, UniformType type)
    {
        // Comes first, because binding acts on the active unit, also where Get or White bind while
        // they upload.
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        TextureTarget target = TargetOf(type);
        if (!texture || TargetOf(texture) != target)
        {
            if (texture && reported.Add(texture.Name))
                Log.Warning($"Texture {texture.Name} has another shape than its shader expects: drawn white.");
            gl.BindTexture(target, White(target));
            return;
        }
        // Get binds only when it has something to send or set, so an unchanged texture still needs
        // this.
        gl.BindTexture(target, Get(texture));
    }

    /// <summary>The texture's name in OpenGL, its pixels up to date.</summary>
    public uint Get(Texture texture)
    {
        if (texture.Uploaded is not Entry entry)
        {
            texture.Uploaded = entry = new Entry { Id = gl.GenTexture(), Bytes = SizeOf(texture) };
            Bytes += entry.Bytes;
            all.Add((new(texture), entry));
            gl.BindTexture(TargetOf(texture), entry.Id);
            Allocate(texture);
        }
        if (entry.Version != texture.Version || entry.Sampling != (texture.Wrap, texture.Filter))
        {
            gl.BindTexture(TargetOf(texture), entry.Id);
            if (entry.Version != texture.Version) Send(texture, entry.Version == 0);
            // A new entry's empty Sampling may equal the texture's own. Without the test for
            // version 0, OpenGL's defaults would stay, and their filter expects smaller copies
            // that the texture may not have.
            if (entry.Sampling != (texture.Wrap, texture.Filter) || entry.Version == 0) Sample(texture);
            entry.Version = texture.Version;
            entry.Sampling = (texture.Wrap, texture.Filter);
        }
        return entry.Id;
    }

    /// <summary>Frees the memory of textures that are gone; looks at a few in each frame.</summary>
    public void Tidy()
    {
        for (int i = 0; i < 8 && all.Count > 0; i++)
        {
            // The remainder also brings the index back into range after the list has shrunk.
            next = (next + 1) % all.Count;
            var (owner, entry) = all[next];
            if (owner.TryGetTarget(out Texture? texture) && !texture.IsDestroyed) continue;
            gl.DeleteTexture(entry.Id);
            Bytes -= entry.Bytes;
            // A destroyed texture may still be referenced; it must not keep an entry whose name is
            // deleted.
            if (texture is not null) texture.Uploaded = null;
            // The last entry fills the gap, which spares moving the rest; order has no meaning
            // here.
            all[next] = all[^1];
            all.RemoveAt(all.Count - 1);
        }
    }

    /// <summary>GPUs give three colours the space of four. The smaller copies take a third more.</summary>
    private static long SizeOf(Texture t)
    {
        // Widened first, so that the product is not cut to 32 bits. 1024 x 1024 in Rgb24 with mips
        // counts 4,194,304 bytes, then 5,592,405.
        long texels = (long)t.Width * t.Height * t.Layers;
        long bytes = texels * (t.Format == TextureFormat.Rgb24 ? 4 : t.BytesPerPixel);
        return t.HasMips ? bytes * 4 / 3 : bytes;
    }

    /// <summary>
    /// Reserves the full-size level without pixels; Send can only write into storage made here. A
    /// cube needs it for each of its six faces.
    /// </summary>
    private void Allocate(Texture t)
    {
        var (inside, format, type) = FormatOf(t.Format);
        uint w = (uint)t.Width, h = (uint)t.Height;
        TextureTarget target = TargetOf(t);
        if (target is TextureTarget.Texture2DArray or TextureTarget.Texture3D)
            gl.TexImage3D(target, 0, inside, w, h, (uint)t.Layers, 0, format, type, null);
        else if (target == TextureTarget.Texture2D) gl.TexImage2D(target, 0, inside, w, h, 0, format, type, null);
        else
            for (int face = 0; face < 6; face++)
                gl.TexImage2D(TextureTarget.TextureCubeMapPositiveX + face, 0, inside, w, h, 0, format, type, null);
    }

    /// <summary>
    /// Sends all rows and layers of a new texture, later only those in Fresh, whose ends are
    /// exclusive. Fresh is emptied once taken, so the same rows are not sent again.
    /// </summary>
    private void Send(Texture t, bool isNew)
    {
        // Has its storage from Allocate; no pixels are sent from the processor's side.
        if (t is RenderTexture) return;
        int expected = t.Width * t.Height * t.Layers * t.BytesPerPixel;
        if (t.Pixels.Length < expected)
        {
            if (reported.Add(t.Name))
                Log.Warning($"Texture {t.Name} has {t.Pixels.Length} bytes where its size asks for {expected}: left as it was.");
            return;
        }
        var (fromRow, toRow, fromLayer, toLayer) = isNew ? (0, t.Height, 0, t.Layers) : t.Fresh;
        t.Fresh = default;
        if (toRow <= fromRow) return;
        var (_, format, type) = FormatOf(t.Format);
        // Rows lie without gaps. With the usual alignment of 4, a row of three Rgb24 pixels would
        // be read as 12 bytes instead of 9.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        int row = t.Width * t.BytesPerPixel;
        TextureTarget target = TargetOf(t);
        fixed (byte* pixels = t.Pixels)
            for (int layer = fromLayer; layer < toLayer; layer++)
            {
                // Layers follow one another: with 4 rows of 16 bytes, row 1 of layer 2 starts at
                // (2 * 4 + 1) * 16 = 144.
                byte* from = pixels + (layer * t.Height + fromRow) * row;
                uint w = (uint)t.Width, rows = (uint)(toRow - fromRow);
                if (target == TextureTarget.Texture2D) gl.TexSubImage2D(target, 0, 0, fromRow, w, rows, format, type, from);
                else if (target == TextureTarget.TextureCubeMap)
                    gl.TexSubImage2D(TextureTarget.TextureCubeMapPositiveX + layer, 0, 0, fromRow, w, rows, format, type, from);
                else gl.TexSubImage3D(target, 0, 0, fromRow, layer, w, rows, 1, format, type, from);
            }
        // Made anew from the full-size level, even if only a few rows changed.
        if (t.HasMips) gl.GenerateMipmap(target);
    }

    private void Sample(Texture t)
    {
        TextureTarget target = TargetOf(t);
        GLEnum wrap = t.Wrap switch
        {
            TextureWrap.Repeat => GLEnum.Repeat, TextureWrap.Mirror => GLEnum.MirroredRepeat,
            _ => GLEnum.ClampToEdge, // mirroring once needs an extension that few drivers have
        };
        GLEnum near = t.Filter == TextureFilter.Point ? GLEnum.Nearest : GLEnum.Linear;
        // Without smaller copies a mipmap filter would leave the texture incomplete, so the near
        // one serves for both.
        GLEnum far = !t.HasMips ? near : t.Filter switch
        {
            TextureFilter.Point => GLEnum.NearestMipmapNearest, TextureFilter.Bilinear => GLEnum.LinearMipmapNearest,
            _ => GLEnum.LinearMipmapLinear,
        };
        gl.TexParameter(target, TextureParameterName.TextureWrapS, (int)wrap);
        gl.TexParameter(target, TextureParameterName.TextureWrapT, (int)wrap);
        gl.TexParameter(target, TextureParameterName.TextureWrapR, (int)wrap);
        gl.TexParameter(target, TextureParameterName.TextureMagFilter, (int)near);
        gl.TexParameter(target, TextureParameterName.TextureMinFilter, (int)far);
    }

    /// <summary>
    /// Makes one white texel per target when first needed; 0, never a texture's name in OpenGL,
    /// marks a place not yet filled.
    /// </summary>
    private uint White(TextureTarget target)
    {
        int index = target switch { TextureTarget.Texture2D => 0, TextureTarget.Texture2DArray =>
            1, TextureTarget.TextureCubeMap => 2, _ => 3 };
        if (white[index] != 0) return white[index];
        TextureShape shape = index switch { 0 => TextureShape.Flat, 1 => TextureShape.Array, 2 => TextureShape.Cube, _ =>
            TextureShape.Volume };
        var texture = new Texture(1, 1, TextureFormat.Rgba32, shape == TextureShape.Cube ? 6 : 1, mips: false, shape) { Name = "white" };
        Array.Fill(texture.Pixels, (byte)255);
        keep.Add(texture);
        return white[index] = Get(texture);
    }

    /// <summary>
    /// Strong references to the white textures. With only the weak ones in the list they would be
    /// collected, and Tidy would delete names that White still hands out.
    /// </summary>
    private readonly List<Texture> keep = [];

    private static TextureTarget TargetOf(Texture t) => t.Shape switch
    {
        TextureShape.Flat => TextureTarget.Texture2D, TextureShape.Array => TextureTarget.Texture2DArray,
        TextureShape.Cube => TextureTarget.TextureCubeMap, _ => TextureTarget.Texture3D,
    };

    private static TextureTarget TargetOf(UniformType type) => type switch
    {
        UniformType.Sampler2D => TextureTarget.Texture2D, UniformType.Sampler2DArray => TextureTarget.Texture2DArray,
        UniformType.SamplerCube => TextureTarget.TextureCubeMap, _ => TextureTarget.Texture3D,
    };

    /// <summary>
    /// Allocate and Send both ask here, so storage and pixels agree. Formats not listed are taken
    /// as four bytes per pixel.
    /// </summary>
    private static (InternalFormat, PixelFormat, PixelType) FormatOf(TextureFormat format) => format switch
    {
        TextureFormat.Rgb24 => (InternalFormat.Rgb8, PixelFormat.Rgb, PixelType.UnsignedByte),
        TextureFormat.R8 => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
        TextureFormat.Rg8 => (InternalFormat.RG8, PixelFormat.RG, PixelType.UnsignedByte),
        TextureFormat.RgbaHalf => (InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.HalfFloat),
        TextureFormat.RFloat => (InternalFormat.R32f, PixelFormat.Red, PixelType.Float),
        _ => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
    };
}
