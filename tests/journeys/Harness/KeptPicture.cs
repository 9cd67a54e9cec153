using SkiaSharp;

namespace Journeys;

/// <summary>A journey that makes pictures of the project. "./journeys --keep" plays all of these and replaces the pictures.</summary>
public interface IKeepsPictures
{
    /// <summary>Where a picture that the journey has taken belongs.</summary>
    KeptPicture PlaceOf(string picture);
}

/// <summary>A file of the project that a journey makes.</summary>
/// <param name="Path">Below the project's folder. Its ending says how the picture is packed.</param>
/// <param name="Width">In pixels; the height follows.</param>
/// <param name="Quality">From 0 to 100.</param>
public sealed record KeptPicture(string Path, int Width, int Quality)
{
    /// <summary>Four rows of red, green, blue, alpha and a constant, if the colours are to be changed.</summary>
    public float[]? Colors { get; init; }

    /// <summary>Pixels by which the picture is out of focus.</summary>
    public float Blur { get; init; }

    private string FullPath => System.IO.Path.Combine(Harness.Root, Path);

    /// <summary>Packs a picture that was saved in the out folder.</summary>
    public void Take(string saved)
    {
        using SKImage taken = SKImage.FromEncodedData(saved);
        int height = (int)MathF.Round((float)Width * taken.Height / taken.Width);
        using SKSurface sheet = SKSurface.Create(new SKImageInfo(Width, height));
        using SKColorFilter? filter = Colors is null ? null : SKColorFilter.CreateColorMatrix(Colors);
        using SKImageFilter? blur = Blur > 0 ? SKImageFilter.CreateBlur(Blur, Blur, SKShaderTileMode.Clamp) : null;
        using var paint = new SKPaint { ColorFilter = filter, ImageFilter = blur };
        var sampling = taken.Width > Width ? new SKSamplingOptions(SKCubicResampler.Mitchell) : new SKSamplingOptions(SKFilterMode.Nearest);
        sheet.Canvas.DrawImage(taken, SKRect.Create(Width, height), sampling, paint);
        using SKImage image = sheet.Snapshot();
        bool isPhoto = Path.EndsWith(".jpg", StringComparison.Ordinal);
        using SKData file = image.Encode(isPhoto ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Webp, Quality);
        Write(file.ToArray());
    }

    public void Write(byte[] file) => File.WriteAllBytes(FullPath, file);
}
