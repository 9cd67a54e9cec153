using Kr.UI;

namespace Kr.Content.Company;

/// <summary>Who made the game and what it is made with. The full texts of the licences are delivered beside the program.</summary>
public static class Credits
{
    public static void Register() => Resources.Register(KrUICreditsData.creditsDataPath, static () => new KrUICreditsData(
        new("Groundwork", "design, code, models, pictures and sounds by the Groundwork team"),
        new("SDL", "Sam Lantinga and others"),
        new("SDL3-CS", "ppy Pty Ltd"),
        new("Silk.NET", ".NET Foundation and contributors"),
        new("Skia", "Google Inc."),
        new("SkiaSharp", "Xamarin, Inc.", "Microsoft Corporation"),
        new("HarfBuzz", "the HarfBuzz authors"),
        new("Jitter2", "Thorben Linneweber and contributors"),
        new("OpenAL Soft", "Chris Robinson and others"),
        new("Roboto", "Google Inc.")));
}
