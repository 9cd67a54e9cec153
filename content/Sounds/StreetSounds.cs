namespace Kr.Content.Sounds;

/// <summary>What is heard now and then in the streets of a town: people who come and go, and what they shut behind them.</summary>
internal static class StreetSounds
{
    private const string Folder = "Sound/street/";

    private static readonly (string Name, Func<Wave> Make)[] made =
    [
        ("heels", () => Walk(0.52, 2600, 1)), ("door", () => Door(1)), ("car", () => Car(1)), ("bicycle", Bicycle),
        ("shoes", () => Walk(0.6, 1700, 2)), ("car_door", CarDoor), ("broom", Broom), ("late_car", () => Car(2)),
        ("hurry", () => Walk(0.4, 2200, 3)), ("gate", () => Door(2)), ("crates", Crates),
    ];

    public static IEnumerable<(string Path, Func<Wave> Make)> All => made.Select(static sound => (Folder + sound.Name, sound.Make));

    /// <summary>Paths of all of them, with the birds of roofs and gutters in between.</summary>
    public static readonly string[] Events = [.. made.Select(static sound => Folder + sound.Name), .. NatureSounds.RoofBirds];

    /// <summary>Somebody comes by: each step clicks on the stones, and the sole scrapes a little.</summary>
    private static Wave Walk(double pace, double click, int seed)
    {
        const double Seconds = 5.5;
        var steps = new Wave(Seconds, seed: 640 + seed);
        for (double at = 0.02; at < Seconds - 0.3; at += pace * steps.Any(0.96, 1.04))
        {
            double near = 0.25 + 0.75 * Math.Sin(Math.PI * at / Seconds);
            steps.Ring(at, click * steps.Any(0.9, 1.1), near, 0.004, 0.0004).Ring(at, click * 1.9, 0.5 * near, 0.0025, 0.0003)
                .Ring(at + 0.003, steps.Any(210, 290), 0.5 * near, 0.014);
            Wave scrape = new Wave(0.09, seed: (int)(at * 1000)).Noise(1).BandPass(3400, 0.8)
                .Shape(static t => Math.Sin(Math.PI * t / 0.09));
            steps.Mix(scrape, 0.12 * near, at + 0.05);
        }
        return YardSounds.Distant(steps, -10);
    }

    /// <summary>Hinges, a leaf that falls into its frame, and the latch.</summary>
    private static Wave Door(int number)
    {
        var door = new Wave(1.9, seed: 650 + number);
        for (double at = 0.04; at < 0.7; at += door.Any(0.018, 0.05))
            door.Ring(at, (900 + 260 * number) * door.Any(0.85, 1.2), door.Any(0.02, 0.09), 0.01)
                .Ring(at, door.Any(2900, 4200), 0.03, 0.004);
        door.Ring(0.86, 118, 1, 0.05, 0.002, 0.3).Ring(0.86, 640, 0.5, 0.02);
        foreach (double at in new[] { 0.88, 0.95 }) door.Ring(at, 2700 + 300 * number, 0.7, 0.008).Ring(at, 5100, 0.4, 0.005);
        return YardSounds.Distant(door, -9);
    }

    private static Wave CarDoor()
    {
        var door = new Wave(2.4, seed: 655);
        foreach (double at in new[] { 0.02, 1.25 })
            door.Ring(at, 92, 1, 0.06, 0.002, 0.4).Ring(at, 380, 0.5, 0.025).Ring(at + 0.012, 2300, 0.5, 0.006)
                .Ring(at + 0.02, 4100, 0.35, 0.005);
        return YardSounds.Distant(door, -9);
    }

    /// <summary>Tyres hiss over the joints of a road round the corner.</summary>
    internal static Wave Car(int number)
    {
        double seconds = 4.2 + number;
        Wave tyres = new Wave(seconds, seed: 660 + number).Noise(1).BandPass(2300, 0.4), engine = new(seconds, seed: 663 + number);
        for (int i = 0; i < seconds * 58; i++) engine.Push(i / 58.0 + engine.Any(0, 0.001), engine.Any(0.7, 1.2));
        return YardSounds.Distant(tyres.To(1).Mix(engine.BandPass(240, 0.8).To(0.7))
            .Shape(t => Math.Pow(Math.Sin(Math.PI * t / seconds), 3)), -14);
    }

    private static Wave Bicycle()
    {
        var bicycle = new Wave(3.4, seed: 666);
        foreach (double at in new[] { 0.3, 0.42, 0.95, 1.07 })
            bicycle.Ring(at, 2480, 1, 0.16, 0.0006).Ring(at, 2492, 0.6, 0.2, 0.0006).Ring(at, 5660, 0.4, 0.07);
        for (double at = 1.6; at < 3.2; at += 0.045) bicycle.Ring(at, 4300, 0.12 * (3.3 - at), 0.0015, 0.0003);
        return YardSounds.Distant(bicycle, -17);
    }

    private static Wave Broom()
    {
        const double Stroke = 0.85, Seconds = 5 * Stroke;
        Wave broom = new Wave(Seconds, seed: 668).Noise(1).BandPass(3200, 0.5);
        return YardSounds.Distant(broom.Shape(static t => Math.Pow(Math.Max(0, Math.Sin(Math.Tau * t / Stroke)), 1.5)), -14);
    }

    /// <summary>Bottles in their crates are set down in front of a shop.</summary>
    private static Wave Crates()
    {
        var crates = new Wave(2.2, seed: 670);
        foreach (double at in new[] { 0.03, 0.9 })
        {
            crates.Ring(at, 170, 0.8, 0.03);
            for (int i = 0; i < 9; i++) crates.Ring(at + crates.Any(0, 0.2), crates.Any(2500, 4600), crates.Any(0.1, 0.4), 0.025);
        }
        return YardSounds.Distant(crates, -12);
    }
}
