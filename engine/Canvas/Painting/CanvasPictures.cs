using SkiaSharp;

namespace Kr.Engine;

/// <summary>Pictures of the canvases without a window, for tests and for trying out a screen.</summary>
public static class CanvasPictures
{
    /// <summary>Gives a game without a window a screen of another size. Canvases follow with the next frame.</summary>
    public static void SetScreen(int width, int height)
    {
        if (Display.Window is not null) throw new InvalidOperationException("The window has a size of its own.");
        Display.Width = width;
        Display.Height = height;
        Display.SafeArea = (default, new(width, height));
    }

    /// <summary>Paints all canvases, over a picture of the world or over black, and writes a PNG file.</summary>
    public static void Save(string path, Sprite? behind = null)
    {
        using SKSurface surface = Paint(behind);
        using SKImage picture = surface.Snapshot();
        using SKData data = picture.Encode(SKEncodedImageFormat.Png, 100);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using FileStream file = File.Create(path);
        data.SaveTo(file);
    }

    internal static SKSurface Paint(Sprite? behind, Func<SKSurface, ITextWatcher>? watch = null)
    {
        CanvasPainter.Refresh();
        SKSurface surface = SKSurface.Create(new SKImageInfo(Display.Width, Display.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Black);
        var whole = SKRect.Create(Display.Width, Display.Height);
        if (behind?.Pixels is { } world)
            surface.Canvas.DrawImage(world, whole, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var painter = new CanvasPainter(null);
        painter.Paint(surface.Canvas, whole, watch?.Invoke(surface));
        return surface;
    }
}
