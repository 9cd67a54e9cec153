/*
 * Builds the background beds of city, town, harbour and village, plus a stream, a fountain and a
 * cock's crow, from noise, short rings and gliding whistles. AllSounds takes the list of paths and
 * recipes; a recipe runs only when its sound is asked for. Traffic, Water and Drops each make a
 * loop, which the recipes filter, blend and finally bring to their loudness. Seeds are fixed
 * numbers, and further chance values are drawn from the seeded waves themselves, so the order of
 * the draws is part of the result.
 */
namespace Kr.Content.Sounds;

/// <summary>What towns, harbours and rivers add to the sounds of nature.</summary>
public static class CountrySounds
{
    public const string CityByDay = Atmospheres + "atmo_city_day", CityByNight = Atmospheres + "atmo_city_night",
        TownByDay = Atmospheres + "atmo_town_day", TownByNight = Atmospheres + "atmo_town_night",
        HarbourByDay = Atmospheres + "atmo_harbour_day", HarbourByNight = Atmospheres + "atmo_harbour_night",
        VillageByDay = Atmospheres + "atmo_vilage_europe_day", VillageByNight = Atmospheres + "atmo_vilage_europe_night",
        Stream = "Sound/ambience/stream", Fountain = "Sound/ambience/fountain", Cock = "Sound/ambience/cock";

    /// <summary>
    /// AllSounds compares paths with this same text to decide what is played as an endless stream
    /// round the listener, so the two must change together. The stream, fountain and cock lie
    /// outside it and stay plain clips.
    /// </summary>
    private const string Atmospheres = "Sound/ambience/atmospheres/";

    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
    [
        (CityByDay, static () => Traffic(22, cars: 13, seed: 410).Level(-31)),
        (CityByNight, static () => Traffic(20, cars: 3, seed: 420).LowPass(700, 0.6).Level(-35)),
        (TownByDay, static () => Traffic(23, cars: 6, seed: 480).LowPass(6500, 0.5).Level(-34)),
        (TownByNight, static () => Traffic(21, cars: 1, seed: 481).LowPass(500, 0.6).Level(-39)),
        (HarbourByDay, static () => Water(20, 430, slow: 3).Mix(Traffic(20, cars: 4, seed: 431).LowPass(900, 0.6).To(0.5)).Level(-32)),
        (HarbourByNight, static () => Water(18, 440, slow: 2).Level(-37)),
        (Stream, static () => Water(12, 450, slow: 5).Mix(Drops(12, 451, 260), 0.25).Level(-29)),
        (Cock, Crow),
        (Fountain, static () => Drops(8, 461, 1400).Mix(new Wave(8, loops: true, 462).Noise(1).BandPass(2600, 0.5), 0.2).Level(-28)),
    ];

    /// <summary>A town's rush, over which cars pass in streets out of sight: more is heard of their tyres than of their engines.</summary>
    private static Wave Traffic(double seconds, int cars, int seed)
    {
        Wave rush = new Wave(seconds, loops: true, seed).Noise(1).BandPass(330, 0.35).LowPass(1600, 0.5).HighPass(90).To(0.05);
        for (int i = 0; i < cars; i++)
        {
            double pass = rush.Any(2.5, 5), swell = rush.Any(2, 4);
            // The sine is zero at both ends of the pass and one in the middle; a higher power
            // makes the car come and go more suddenly. With a pass of 4 s and a power of 2, it
            // stands at half after 1 s. The clamp keeps the sine from going negative, where a
            // broken power would give NaN.
            Wave car = new Wave(pass, seed: seed + 1 + i).Noise(1).BandPass(rush.Any(600, 1500), 0.45)
                .Shape(t => Math.Pow(Math.Sin(Math.PI * Math.Clamp(t / pass, 0, 1)), swell));
            // Each car has its own slot, 22 / 13 = 1.69 s by day in the city, and strays up to 0.6
            // of it either way, so neighbours may overlap or swap. The first may start before
            // zero.
            rush.Mix(car, rush.Any(0.12, 0.5), (i + rush.Any(-0.6, 0.6)) * seconds / cars);
        }
        return rush;
    }

    /// <summary>Small waves against a wall or a bank.</summary>
    private static Wave Water(double seconds, int seed, int slow)
    {
        double turn = Math.Tau / seconds;
        // Both swells make whole turns in the loop, 3 and 10 for a slow of 3, so its end meets its
        // beginning. The factor stays between 0.1 and 1.
        return new Wave(seconds, loops: true, seed).Noise(1).BandPass(700, 0.5)
            .Shape(t => 0.55 + 0.3 * Math.Sin(turn * slow * t) + 0.15 * Math.Sin(turn * (slow * 3 + 1) * t + 2)).LowPass(1800, 0.5);
    }

    /// <summary>Three calls that climb, and a long one that falls.</summary>
    private static Wave Crow()
    {
        var cock = new Wave(3.2, seed: 470);
        foreach (var (at, seconds, from, to) in new[] { (0.05, 0.16, 560.0, 760.0), (0.26, 0.15, 700, 830), (0.46, 0.32, 780, 990),
            (0.86, 1.3, 990, 610) })
            for (int overtone = 1; overtone <= 4; overtone++)
                cock.Whistle(at, seconds, from * overtone, to * overtone, 1.0 / overtone);
        return cock.Mix(cock.Copy().LowPass(1800, 0.5), 0.15, 0.17).Peak(-24);
    }

    /// <summary>
    /// The count is for the whole loop, not for a second: 260 in 12 s is about 22 a second, 1400 in
    /// 8 s is 175.
    /// </summary>
    private static Wave Drops(double seconds, int seed, int count)
    {
        var drops = new Wave(seconds, loops: true, seed);
        for (int i = 0; i < count; i++)
            drops.Ring(drops.Any(0, seconds), drops.Any(500, 2400), drops.Any(0.1, 1), drops.Any(0.004, 0.02), 0.0008, 0.4);
        return drops;
    }
}
