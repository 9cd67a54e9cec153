namespace Kr.Content.Sounds;

/// <summary>Ground that is cut, broken loose and poured out.</summary>
public static class EarthSounds
{
    private const string Folder = "Sound/machines/";

    /// <summary>How many there are of each single sound.</summary>
    public const int Clods = 6, Stones = 7, Scrapes = 5;

    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
    [
        (Folder + "earth_dig", Cut),
        .. Enumerable.Range(1, Clods).Select(static i => ($"{Folder}clod_{i}", (Func<Wave>)(() => Clod(i)))),
        .. Enumerable.Range(1, Stones).Select(static i => ($"{Folder}stone_{i}", (Func<Wave>)(() => Stone(i)))),
        .. Enumerable.Range(1, Scrapes).Select(static i => ($"{Folder}scrape_{i}", (Func<Wave>)(() => Scrape(i)))),
        (Folder + "bed", Bed), (Folder + "bed_end", BedEnd),
        (Folder + "pour_soil", () => Pour(170, 1000, 430, 0.3, crumbs: 420)),
        (Folder + "pour_gravel", () => Pour(200, 2600, 1100, 1, crumbs: 650)),
        (Folder + "pour_sand", () => Pour(30, 1500, 2100, 0.3, crumbs: 2600)),
        (Folder + "trickle_soil", () => Trickle(1000, 150, 420)), (Folder + "trickle_gravel", () => Trickle(2600, 190, 650)),
        (Folder + "trickle_sand", () => Trickle(1500, 30, 2600)), (Folder + "pour_concrete", Concrete),
    ];

    /// <summary>The edge shears through the ground, which grinds along the steel. Clods and stones are heard by themselves.</summary>
    private static Wave Cut()
    {
        const double Seconds = 11;
        Wave shear = new Wave(Seconds, loops: true, 120).Noise(1).BandPass(260, 0.5);
        Wave grit = new Wave(Seconds, loops: true, 121).Noise(1).BandPass(1500, 0.5).Times(Unrest(Seconds, 123), 2, 1);
        for (int i = 0; i < 500; i++)
            shear.Ring(shear.Any(0, Seconds), shear.Any(90, 420), shear.Any(0.1, 0.6), shear.Any(0.006, 0.025), 0.001, 0.4);
        shear.Times(Unrest(Seconds, 122), 1, 1);
        return shear.To(1).Mix(grit.To(0.22)).LowPass(5000, 0.5).Dense(-13.5);
    }

    /// <summary>Swells and falls by a third, several times a second and never in step.</summary>
    /// <param name="pace">Times a second, about.</param>
    internal static Wave Unrest(double seconds, int seed, double pace = 5) =>
        new Wave(seconds, loops: true, seed).Noise(1).LowPass(pace, 0.5).To(0.35);

    /// <summary>A lump breaks out of the ground and falls into the bucket.</summary>
    private static Wave Clod(int number)
    {
        var clod = new Wave(0.7, seed: 400 + number);
        double lasts = clod.Any(0.05, 0.11), pitch = clod.Any(58, 92);
        Wave breaks = new Wave(0.7, seed: 410 + number).Noise(1).BandPass(clod.Any(240, 620), 0.6)
            .Shape(t => Math.Min(1, t / 0.006) * Math.Exp(-t / lasts));
        clod.Ring(0, pitch, 1.3, 0.07, 0.002, 0.6).Ring(clod.Any(0.05, 0.16), pitch * 1.3, 0.5, 0.05, 0.002, 0.5);
        for (int i = 0; i < 26; i++)
            clod.Ring(0.03 + 0.5 * Math.Pow(clod.Any(0, 1), 2), clod.Any(300, 1700), clod.Any(0.02, 0.16), clod.Any(0.003, 0.012));
        return clod.Mix(breaks, 0.9).Dense(-17);
    }

    /// <summary>A stone scrapes along the edge and knocks against the bucket, which rings a little.</summary>
    private static Wave Stone(int number)
    {
        const double Seconds = 0.8;
        var stone = new Wave(Seconds, seed: 430 + number);
        double pitch = stone.Any(900, 2100), scrapes = stone.Any(0.06, 0.32), steel = stone.Any(520, 760);
        Wave scrape = new Wave(Seconds, seed: 440 + number).Noise(1).BandPass(pitch, 1.6)
            .Shape(t => Math.Min(1, t / 0.05) * Math.Exp(-Math.Max(0, t - scrapes) / 0.04));
        for (int i = 0; i < 3; i++)
        {
            double at = scrapes + i * stone.Any(0.04, 0.1), force = 1 / (1 + 1.1 * i);
            stone.Ring(at, pitch * stone.Any(0.9, 1.1), force, 0.011).Ring(at, steel, 0.6 * force, 0.024)
                .Ring(at, steel * 2.76, 0.45 * force, 0.017).Ring(at, steel * 5.4, 0.25 * force, 0.009);
        }
        return stone.Mix(scrape.Times(Unrest(Seconds, 450 + number, 40), 1, 1), 0.9).Dense(-12).LowPass(8500, 0.5);
    }

    /// <summary>The teeth are drawn over stones that hold: steel that rasps and groans, now more, now less.</summary>
    private static Wave Scrape(int number)
    {
        var scrape = new Wave(1.7, seed: 470 + number);
        double lasts = scrape.Any(0.5, 1.2), pitch = scrape.Any(800, 1500), groan = scrape.Any(260, 410);
        for (double at = 0.02; at < lasts; at += scrape.Any(0.004, 0.016))
        {
            double force = scrape.Any(0.2, 1) * Math.Sin(Math.PI * at / lasts);
            scrape.Ring(at, pitch * scrape.Any(0.94, 1.06) * (1 + 0.2 * at / lasts), force, 0.008, 0.0008)
                .Ring(at, 2.7 * pitch * scrape.Any(0.9, 1.1), 0.6 * force, 0.004, 0.0005)
                .Ring(at, groan, 0.5 * force, 0.02, 0.002);
        }
        Wave grit = new Wave(1.7, seed: 480 + number).Noise(1).BandPass(3600, 0.6)
            .Shape(t => t < lasts ? Math.Sin(Math.PI * t / lasts) : 0);
        return scrape.To(1).Mix(grit.To(0.5)).Dense(-20.5);
    }

    /// <summary>The floor and the walls of an empty bed ring under what falls on them, each plate at pitches of its own.</summary>
    private static Wave Bed()
    {
        const double Seconds = 7;
        const int BlowsInASecond = 14;
        var bed = new Wave(Seconds, loops: true, 490);
        for (int i = 0; i < BlowsInASecond * Seconds; i++) StrikePlate(bed, i, bed.Any(0, Seconds), Math.Pow(bed.Any(0.3, 1), 2));
        return bed.Dense(-6);
    }

    /// <summary>The last clods strike it, and it rings out.</summary>
    private static Wave BedEnd()
    {
        const double Seconds = 1.8;
        var end = new Wave(Seconds, seed: 491);
        double force = 1;
        for (int i = 0; i < 7; i++, force *= 0.72) StrikePlate(end, i, 0.1 * i * end.Any(0.8, 1.2), force);
        return end.Shape(static t => Math.Min(1, (Seconds - t) / 0.4)).Dense(-13);
    }

    private static void StrikePlate(Wave bed, int number, double at, double force)
    {
        double[] plates = [104, 131, 173];
        double plate = plates[number % plates.Length];
        bed.Ring(at, plate, 0.5 * force, 0.18, 0.002).Ring(at, 1.52 * plate, 0.8 * force, 0.24).Ring(at, 2.76 * plate, force, 0.22)
            .Ring(at, 3.9 * plate, 0.6 * force, 0.15).Ring(at, 6.3 * plate, 0.3 * force, 0.08);
    }

    /// <summary>Clods or stones that come down in a stream, and thousands of crumbs that patter over one another.</summary>
    /// <param name="lumps">In a second, as the crumbs.</param>
    private static Wave Pour(int lumps, double highest, double rush, double hardness, int crumbs)
    {
        const double Seconds = 5;
        Wave fall = new(Seconds, loops: true, 100 + lumps), stream = new(Seconds, loops: true, 101 + lumps);
        for (int i = 0; i < lumps * Seconds; i++)
        {
            double pitch = 80 * Math.Pow(highest / 80, fall.Any(0, 1));
            fall.Ring(fall.Any(0, Seconds), pitch, fall.Any(0.1, 0.5), fall.Any(0.6, 1.6) / Math.Sqrt(pitch) * 0.12, 0.0008,
                0.4 * (1 - hardness));
        }
        stream.Noise(1).BandPass(rush, 0.5).Times(Unrest(Seconds, 102 + lumps), 1, 1);
        return fall.To(1).Mix(stream.To(0.55)).LowPass(6000).To(1).Mix(Patter(Seconds, crumbs, 103 + lumps).To(0.6)).Dense(-9);
    }

    /// <summary>What rolls down the heap when the rest has fallen: less and less, and smaller and smaller.</summary>
    /// <param name="lumps">In the first second, as the crumbs.</param>
    private static Wave Trickle(double highest, int lumps, int crumbs)
    {
        const double Seconds = 2.2, Fading = 0.5;
        var trickle = new Wave(Seconds, seed: 460 + lumps);
        for (int i = 0; i < lumps * Fading; i++)
        {
            double at = Fading * -Math.Log(trickle.Any(0.02, 1)), pitch = (90 + 260 * at) * Math.Pow(highest / 100, trickle.Any(0, 1));
            trickle.Ring(at, pitch, trickle.Any(0.2, 1) / (1 + at), trickle.Any(0.6, 1.6) / Math.Sqrt(pitch) * 0.12, 0.0008, 0.3);
        }
        Wave stream = new Wave(Seconds, seed: 461 + lumps).Noise(1).BandPass(700, 0.5).Shape(static t => Math.Exp(-t / 0.35));
        Wave patter = Patter(Seconds, crumbs, 462 + lumps, loops: false).Shape(static t => Math.Exp(-t / Fading / 1.6));
        return trickle.To(1).Mix(stream.To(0.7)).LowPass(6000).To(1).Mix(patter.To(0.7)).Shape(static t => Math.Min(1, (Seconds - t) / 0.5))
            .Dense(-14);
    }

    /// <summary>A thick stream that slaps down on itself, with a few stones in it.</summary>
    private static Wave Concrete()
    {
        const double Seconds = 14;
        Wave slaps = new(Seconds, loops: true, 450), stones = Patter(Seconds, 130, 451).LowPass(2800, 0.5);
        for (int i = 0; i < 17 * Seconds; i++)
        {
            double at = slaps.Any(0, Seconds), force = slaps.Any(0.2, 1);
            slaps.Ring(at, slaps.Any(75, 170), force, 0.035, 0.004, 0.5)
                .Ring(at + 0.01, slaps.Any(240, 560), 0.5 * force, 0.02, 0.006, -0.3);
        }
        Wave stream = new Wave(Seconds, loops: true, 452).Noise(1).BandPass(330, 0.5).Times(Unrest(Seconds, 453), 1, 1);
        return stream.To(1).Mix(slaps.To(0.9)).Mix(stones.To(0.22)).LowPass(4200, 0.5).Dense(-13);
    }

    /// <summary>Each crumb is a tick between 2 and 8 kHz, the big ones the deeper.</summary>
    private static Wave Patter(double seconds, int crumbs, int seed, bool loops = true)
    {
        var patter = new Wave(seconds, loops, seed);
        for (int i = 0; i < crumbs * seconds; i++)
        {
            double size = patter.Any(0, 1), pitch = 8000 * Math.Pow(0.25, size) * patter.Any(0.65, 1.5), force = 0.1 + size * size;
            patter.Ring(patter.Any(0, seconds), pitch, force * patter.Any(0.4, 1), 0.0008 + 0.0016 * size, 0.0002);
        }
        return patter;
    }
}
