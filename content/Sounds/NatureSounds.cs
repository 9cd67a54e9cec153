namespace Kr.Content.Sounds;

/// <summary>The land round a building site: wind in leaves, birds by day, crickets and an owl by night.</summary>
public static class NatureSounds
{
    public const string HeathByDay = Atmospheres + "atmo_heath_day";

    private const string Atmospheres = "Sound/ambience/atmospheres/";

    public static readonly string[]
        DayBirds = [.. Enumerable.Range(1, 14).Select(static i => $"Sound/ambience/bird_{i}")],
        NightBirds = ["Sound/ambience/owl_1", "Sound/ambience/owl_2"];

    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
    [
        (Atmospheres + "atmo_vilage_europe_day", Day), (Atmospheres + "atmo_vilage_europe_night", Night), (Atmospheres + "wind", Wind),
        (HeathByDay, Heath), ("Sound/ambience/rain", Rain),
        (DayBirds[0], () => Blackbird(1)), (DayBirds[1], () => Blackbird(2)), (DayBirds[2], () => Blackbird(3)), (DayBirds[3], Tit),
        (DayBirds[4], () => Finch(4)), (DayBirds[5], () => Finch(5)), (DayBirds[6], Pigeon), (DayBirds[7], Sparrow),
        (DayBirds[8], () => Blackbird(7)), (DayBirds[9], () => Blackbird(9)), (DayBirds[10], () => Blackbird(12)),
        (DayBirds[11], () => Finch(8)), (DayBirds[12], () => Finch(10)), (DayBirds[13], Lark),
        (NightBirds[0], () => Owl(1)), (NightBirds[1], () => Owl(0.93)),
    ];

    /// <summary>Birds are no part of it: they sing at places of their own, and no song comes back with the loop.</summary>
    private static Wave Day() => Leaves(24, 1000, 61).Mix(Town(24), 1.2).Level(-34);

    private static Wave Night()
    {
        Wave night = Leaves(20, 600, 71), crickets = new(20, loops: true, 72);
        foreach (var (pitch, rate, volume) in new[] { (4150.0, 27, 1.0), (4420, 32, 0.6), (3890, 22, 0.5) })
            for (int i = 0; i < rate; i++)
            {
                double at = i * 20.0 / rate + crickets.Any(0, 0.05), loud = volume * crickets.Any(0.6, 1);
                for (int k = 0; k < 3; k++) crickets.Whistle(at + k * 0.035, 0.024, pitch, pitch * 0.99, loud);
            }
        return night.Mix(crickets, 0.035).Mix(Town(20), 1.2).Level(-37);
    }

    /// <summary>Open land: wind and grasshoppers.</summary>
    private static Wave Heath()
    {
        const double Seconds = 22;
        Wave grass = new(Seconds, loops: true, 103);
        for (int i = 0; i < 15; i++)
        {
            double at = grass.Any(0, Seconds), loud = grass.Any(0.2, 1);
            for (int k = 0; k < 14; k++) grass.Whistle(at + k * 0.055, 0.03, 6300, 6100, loud);
        }
        return Leaves(Seconds, 520, 101).LowPass(1900, 0.5).To(1).Mix(grass.To(0.12)).Level(-35);
    }

    private static Wave Wind() => Leaves(16, 420, 81).LowPass(500, 0.6).Mix(Leaves(16, 800, 82).LowPass(900, 2), 0.3).Level(-26);

    /// <summary>A soft rush, and drops that are heard one by one.</summary>
    private static Wave Rain()
    {
        Wave rush = new Wave(10, loops: true, 95).Noise(1).HighPass(350, 0.5).LowPass(3200, 0.5), drops = new(10, loops: true, 96);
        for (int i = 0; i < 900; i++)
            drops.Ring(drops.Any(0, 10), drops.Any(700, 3800), drops.Any(0.1, 1), drops.Any(0.001, 0.005), 0.0005, 0.3);
        return rush.To(1).Mix(drops.To(0.6)).Mix(Town(10).To(0.3)).LowPass(5500, 0.5).Level(-31);
    }

    /// <summary>Gusts that come and go. While one side has wind, it is calm half a loop later, and so on the other side.</summary>
    private static Wave Leaves(double seconds, double pitch, int seed)
    {
        double Gust(double t, double late)
        {
            double angle = Math.Tau * t / seconds - late;
            return 0.45 * Math.Sin(angle) + 0.35 * Math.Sin(3 * angle + 2) + 0.2 * Math.Sin(7 * angle + 4);
        }

        Wave low = new Wave(seconds, loops: true, seed).Noise(1).BandPass(pitch * 0.4, 0.5);
        Wave high = new Wave(seconds, loops: true, seed + 1).Noise(1).BandPass(pitch * 1.8, 0.5);
        return low.Shape(t => 0.7 + 0.3 * Gust(t, 0)).Mix(high.Shape(t => 0.42 + 0.4 * Gust(t, 0.1)), 0.4).LowPass(3500, 0.5);
    }

    private static Wave Town(double seconds) => new Wave(seconds, loops: true, 91).Noise(1).LowPass(140, 0.5).HighPass(45);

    private static Wave Blackbird(int song)
    {
        var bird = new Wave(3.2, seed: 300 + song);
        double at = 0.02;
        for (int i = 0; i < 6 && at < 1.9; i++)
        {
            double pitch = bird.Any(1650, 2500), seconds = bird.Any(0.13, 0.34);
            bird.Whistle(at, seconds, pitch, pitch * bird.Any(0.8, 1.22), bird.Any(0.7, 1));
            at += seconds + bird.Any(0.02, 0.09);
        }
        for (int i = 0; i < 5; i++, at += 0.06) bird.Whistle(at, 0.05, bird.Any(3400, 4700), bird.Any(2900, 4200), 0.22);
        return Outdoors(bird, -24);
    }

    private static Wave Tit()
    {
        var bird = new Wave(2.2, seed: 320);
        for (int i = 0; i < 4; i++) bird.Whistle(0.02 + i * 0.36, 0.12, 4250, 4100, 0.8).Whistle(0.17 + i * 0.36, 0.16, 3250, 3150, 1);
        return Outdoors(bird, -27);
    }

    /// <summary>Falls down a flight of stairs and ends with a flourish.</summary>
    private static Wave Finch(int song)
    {
        var bird = new Wave(2.8, seed: 330 + song);
        double at = 0.02, pitch = 4500;
        for (int i = 0; i < 12; i++, at += 0.125 - i * 0.004, pitch *= 0.955)
            bird.Whistle(at, 0.07, pitch * 1.12, pitch * 0.9, 0.5 + i * 0.04);
        bird.Whistle(at, 0.13, 2300, 3900, 1).Whistle(at + 0.15, 0.16, 3300, 2100, 0.9);
        return Outdoors(bird, -26);
    }

    /// <summary>Never pauses for breath while it climbs and comes down again.</summary>
    private static Wave Lark()
    {
        const double Seconds = 9;
        var bird = new Wave(Seconds, seed: 102);
        for (double at = 0; at < Seconds - 0.4; at += bird.Any(0.05, 0.12))
        {
            double pitch = bird.Any(2500, 4600);
            bird.Whistle(at, 0.06, pitch, pitch * bird.Any(0.8, 1.25), bird.Any(0.2, 1) * Math.Sin(Math.PI * at / Seconds));
        }
        return Outdoors(bird, -27);
    }

    private static Wave Pigeon()
    {
        var bird = new Wave(5.4, seed: 340);
        for (int i = 0; i < 2; i++)
            foreach (var (at, seconds, pitch) in new[] { (0.05, 0.24, 455.0), (0.36, 0.52, 492), (0.98, 0.44, 470), (1.58, 0.2, 462),
                (1.84, 0.3, 455) })
                bird.Whistle(at + i * 2.5, seconds, pitch * 0.97, pitch * 0.985, 1)
                    .Whistle(at + i * 2.5, seconds, pitch * 1.94, pitch * 1.97, 0.12);
        return Outdoors(bird, -24);
    }

    private static Wave Sparrow()
    {
        var bird = new Wave(2.4, seed: 350);
        for (double at = 0.02; at < 1.9; at += bird.Any(0.16, 0.42))
            bird.Whistle(at, 0.06, bird.Any(3300, 3700), bird.Any(4300, 4900), bird.Any(0.5, 1)).Whistle(at + 0.05, 0.05, 4300, 2900, 0.7);
        return Outdoors(bird, -27);
    }

    private static Wave Owl(double height)
    {
        var bird = new Wave(4.4, seed: 360);
        bird.Whistle(0.05, 0.7, 760 * height, 720 * height, 1).Whistle(1.9, 0.16, 700 * height, 715 * height, 0.5);
        for (int i = 0; i < 12; i++) bird.Whistle(2.15 + i * 0.075, 0.09, 740 * height, 745 * height, 0.5 + 0.04 * i);
        return Outdoors(bird.Whistle(3.05, 0.6, 750 * height, 690 * height, 1), -25);
    }

    /// <summary>Walls and woods send some of it back.</summary>
    private static Wave Outdoors(Wave bird, double peak)
    {
        Wave echo = bird.Copy().LowPass(2600, 0.5);
        return bird.Mix(echo, 0.16, 0.13).Mix(echo, 0.09, 0.29).Peak(peak - 2);
    }
}
