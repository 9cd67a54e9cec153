using Silk.NET.OpenGL;
using SkiaSharp;

namespace Kr.Engine;

public sealed unsafe partial class GameWindow
{
    /// <summary>The picture of this frame, drawn now if it hasn't been yet.</summary>
    public Texture Capture()
    {
        if (drawnFrame != Clock.Frame) Draw();
        return ReadPixels();
    }

    /// <summary>The same on the GPU, scaled to another size. False in a window without a world.</summary>
    public bool Capture(RenderTexture into)
    {
        if (WorldPicture.Current is not { } world) return false;
        if (drawnFrame != Clock.Frame) Draw();
        world.TakeWindow(into);
        return true;
    }

    /// <summary>What has been drawn by now. A layer may ask for what lies behind it.</summary>
    public Texture ReadPixels()
    {
        var picture = new Texture(Width, Height, TextureFormat.Rgba32, mips: false) { Wrap = TextureWrap.Clamp };
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        fixed (byte* pixels = picture.Pixels)
            Gl.ReadPixels(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        for (int i = 3; i < picture.Pixels.Length; i += 4) picture.Pixels[i] = 255;
        return picture;
    }

    /// <summary>Saves a picture as a PNG file.</summary>
    public static void Save(Texture picture, string path)
    {
        using var image = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        int row = picture.Width * 4;
        var to = new Span<byte>((void*)image.GetPixels(), picture.Pixels.Length);
        for (int y = 0; y < picture.Height; y++) // a texture's first row is the lowest
            picture.Pixels.AsSpan(y * row, row).CopyTo(to[((picture.Height - 1 - y) * row)..]);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using FileStream file = File.Create(path);
        using SKPixmap pixels = image.PeekPixels();
        // twice as fast as the best, and little larger
        pixels.Encode(file, new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, zLibLevel: 3));
    }
}
