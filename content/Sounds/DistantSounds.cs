namespace Kr.Content.Sounds;

/// <summary>Others who are at work by day, somewhere round the player: their tools, their calls and their cars.</summary>
internal static class DistantSounds
{
    private const string Folder = "Sound/distance/", Yard = "Sound/places/";

    public static readonly string[]
        Work = [Yard + "hammer", Yard + "planks", Yard + "steel_drop", Yard + "engine_start", Yard + "gravel_slide", Yard + "beeper_far",
            Yard + "grinder", Yard + "hatch"],
        Calls = [.. Enumerable.Range(1, 7).Select(static i => $"{Folder}call_{i}")],
        Cars = ["Sound/street/car", "Sound/street/late_car", Folder + "car_3", Folder + "car_4"];

    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
    [
        .. Calls.Select(static (path, i) => (path, (Func<Wave>)(() => Call(i)))),
        .. Cars[2..].Select(static (path, i) => (path, (Func<Wave>)(() => StreetSounds.Car(i + 3)))),
    ];

    /// <summary>Somebody calls to somebody else: up to three syllables, too far away to be understood.</summary>
    private static Wave Call(int number)
    {
        var call = new Wave(2.4, seed: 700 + number);
        double voice = call.Any(120, 250), at = 0.03;
        for (int i = 0; i <= number % 3; i++)
        {
            double seconds = call.Any(0.16, 0.42), bend = call.Any(0.82, 1.15);
            var syllable = new Wave(seconds);
            for (int k = 1; k < 16; k++) syllable.Whistle(0, seconds, voice * k, voice * k * bend, 1 / Math.Sqrt(k));
            // The mouth is what makes a vowel of it.
            call.Mix(syllable.Copy().BandPass(call.Any(430, 800), 4), 1, at).Mix(syllable.BandPass(call.Any(1000, 2100), 6), 0.6, at);
            at += seconds + call.Any(0.03, 0.12);
            voice *= bend * call.Any(0.9, 1.2);
        }
        return YardSounds.Distant(call, -13);
    }
}
