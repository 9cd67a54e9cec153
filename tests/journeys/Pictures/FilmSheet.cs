using System.Globalization;
using SkiaSharp;

namespace Journeys;

/// <summary>
/// One sheet that shows a film as it moves: first the way to its last view, then its last two seconds, closely spaced.
/// </summary>
internal sealed class FilmSheet : IDisposable
{
    private const int Across = 4, Down = 3, OnTheWay = 6, AtTheEnd = 6, Width = 395, Height = 222, Gap = 4, Heading = 26, Quality = 88;
    private const float Ending = 2, Last = 0.05f;

    private static readonly string gamesTypeface = Path.Combine(AppContext.BaseDirectory, "fonts", "RobotoCondensed-Regular.ttf");

    private readonly SKSurface sheet = SKSurface.Create(new SKImageInfo(Across * (Width + Gap) + Gap, Heading + Down * (Height + Gap)));
    private readonly SKFont font = new(SKTypeface.FromFile(gamesTypeface), 17);
    private readonly SKPaint white = new() { Color = SKColors.White, IsAntialias = true };
    private int taken;

    public FilmSheet(string title)
    {
        sheet.Canvas.Clear(new SKColor(0x22, 0x26, 0x2a));
        sheet.Canvas.DrawText(title, Gap, Heading - 7, SKTextAlign.Left, font, white);
    }

    /// <summary>The seconds of a film at which pictures are taken.</summary>
    public static float[] Moments(float seconds) =>
    [
        .. Enumerable.Range(0, OnTheWay).Select(i => (i + 0.2f) * (seconds - Ending) / OnTheWay),
        .. Enumerable.Range(0, AtTheEnd).Select(i => seconds - Ending + i * (Ending - Last) / (AtTheEnd - 1)),
    ];

    /// <summary>Puts the next picture on the sheet and deletes its file.</summary>
    public void Add(string picture, float second)
    {
        int left = Gap + taken % Across * (Width + Gap), top = Heading + taken / Across * (Height + Gap);
        using (SKImage image = SKImage.FromEncodedData(picture))
            sheet.Canvas.DrawImage(image, SKRect.Create(left, top, Width, Height), new SKSamplingOptions(SKCubicResampler.Mitchell));
        string time = second.ToString("0.0 s", CultureInfo.InvariantCulture);
        sheet.Canvas.DrawText(time, left + 6, top + Height - 7, SKTextAlign.Left, font, white);
        File.Delete(picture);
        taken++;
    }

    public byte[] Pack()
    {
        using SKImage image = sheet.Snapshot();
        using SKData file = image.Encode(SKEncodedImageFormat.Jpeg, Quality);
        return file.ToArray();
    }

    public void Dispose()
    {
        sheet.Dispose();
        font.Dispose();
        white.Dispose();
    }
}
