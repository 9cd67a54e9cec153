namespace Kr.FileSystem;

/// <summary>Stores textures as pictures with their sampler settings.</summary>
public static class KrTextureSerializer
{
    public static byte[]? WriteTexture(Texture? texture) => throw new NotImplementedException();

    public static Texture? ReadTexture(ReadOnlySpan<byte> data) => throw new NotImplementedException();
}
