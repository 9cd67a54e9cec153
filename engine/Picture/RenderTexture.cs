namespace Kr.Engine;

/// <summary>A texture that cameras draw into. A cube takes one face at a time (see <see cref="Camera.Render"/>).</summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height, bool mips = false, TextureShape shape = TextureShape.Flat)
        : base(width, height, TextureFormat.Rgba32, shape == TextureShape.Cube ? 6 : 1, mips, shape, withPixels: false)
    {
        Wrap = TextureWrap.Clamp;
        Filter = mips ? TextureFilter.Trilinear : TextureFilter.Bilinear;
    }

    /// <summary>Copies the picture into a texture of the same size; leaves it black in a game without a picture.</summary>
    public void ReadInto(Texture copy)
    {
        Array.Clear(copy.Pixels);
        WorldPicture.Current?.Read(this, copy.Pixels);
        copy.Changed();
    }
}
