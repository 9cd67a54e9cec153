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

    /// <summary>
    /// Takes over another texture's picture, blurred along one axis: x in odd passes, y in even ones. Passes 1 and 2 mix 5 texels, 3 and 4
    /// nine, 5 and 6 thirteen, which lie so many texels apart as the radius says.
    /// </summary>
    public void TakeBlurred(RenderTexture from, int pass, float radius) => WorldPicture.Current?.Blur(from, this, pass, radius);

    /// <summary>Copies the picture into a texture of the same size; leaves it black in a game without a picture.</summary>
    public void ReadInto(Texture copy)
    {
        Array.Clear(copy.Pixels);
        WorldPicture.Current?.Read(this, copy.Pixels);
        copy.Changed();
    }
}
