/*
 * Makes the sounds of the open air as waves: loops for wind, rain, day and night, and single calls
 * of birds and gusts. All pairs each path with a delegate, and nothing is made until that is
 * called. The loops are mixed from layers of the same length, most of them with Leaves or Town
 * beneath. The birds are drawn note by note from a seed of their own and go through Outdoors,
 * which adds the echo and the distance. The path arrays follow the order of the list of birds.
 */
namespace Kr.Content.Sounds;

/// <summary>The land round a building site: wind in leaves, birds by day, crickets and an owl by night.</summary>
public static class NatureSounds
{
    public const string HeathByDay = Atmospheres + "atmo_heath_day", RainOnCab = Atmospheres + "rain_on_cab";

    private const string Atmospheres = "Sound/ambience/atmospheres/";

    /// <summary>
    /// The place in this list is the number in the path, so a bird put in between renumbers those
    /// after it. RoofBirds takes the last four but the very last: both sparrows and the pigeon,
    /// without the lark. The list must also stay above the path arrays, which read its length while
    /// static fields are set in the order of the text.
    /// </summary>
    private static readonly Func<double, Wave>[] birds =
    [
        .. new[] { 1, 2, 3, 7, 9, 12, 15, 16 }.Select(static song => (Func<double, Wave>)(away => Blackbird(song, away))),
        .. new[] { 4, 5, 8, 10, 11 }.Select(static song => (Func<double, Wave>)(away => Finch(song, away))),
        .. new[] { 1, 2, 3 }.Select(static song => (Func<double, Wave>)(away => Tit(song, away))),
        .. new[] { 1, 2 }.Select(static song => (Func<double, Wave>)(away => Sparrow(song, away))),
        Pigeon, Lark,
    ];

    /// <summary>The same birds nearby and some way off, from where the air and the woods between take the brightness.</summary>
    public static readonly string[]
        DayBirds = [.. Enumerable.Range(1, birds.Length).Select(static i => $"Sound/ambience/bird_{i}")],
        FarBirds = [.. Enumerable.Range(1, birds.Length).Select(static i => $"Sound/ambience/far_bird_{i}")],
        NightBirds = ["Sound/ambience/owl_1", "Sound/ambience/owl_2"],
        RoofBirds = DayBirds[^4..^1],
        Gusts = [.. Enumerable.Range(1, 4).Select(static i => $"Sound/ambience/gust_{i}")];

    /// <summary>
    /// The near and the far call come from the same function with away at 0 and at 1, so they are
    /// the same song. The two owls differ only in height, the second 7 percent lower.
    /// </summary>
    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
    [
        (Atmospheres + "atmo_vilage_europe_day", Day), (Atmospheres + "atmo_vilage_europe_night", Night), (Atmospheres + "wind", Wind),
        (HeathByDay, Heath), ("Sound/ambience/rain", Rain), (RainOnCab, Drumming),
        .. birds.Select(static (bird, i) => (DayBirds[i], (Func<Wave>)(() => bird(0)))),
        .. birds.Select(static (bird, i) => (FarBirds[i], (Func<Wave>)(() => bird(1)))),
        .. Gusts.Select(static (path, i) => (path, (Func<Wave>)(() => Gust(i)))),
        (NightBirds[0], () => Owl(1)), (NightBirds[1], () => Owl(0.93)),
    ];

    /// <summary>Birds are no part of it: they sing at places of their own, and no song comes back with the loop.</summary>
    private static Wave Day() => Leaves(24, 1000, 61).Mix(Town(24), 1.2).Level(-34);

    private static Wave Night()
    {
        Wave night = Leaves(20, 600, 71), crickets = new(20, loops: true, 72);
        // The second number is how many chirps fall into the 20 seconds, not a rate per second.
        // They are spread evenly, so the seam of the loop gets no gap: with 27 of them, number 9
        // comes at 6.67 seconds and up to 0.05 later. Each chirp is three pulses.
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
        // Fifteen bouts at random places, each of 14 strokes 0.055 seconds apart, which makes
        // about three quarters of a second.
        for (int i = 0; i < 15; i++)
        {
            double at = grass.Any(0, Seconds), loud = grass.Any(0.2, 1);
            for (int k = 0; k < 14; k++) grass.Whistle(at + k * 0.055, 0.03, 6300, 6100, loud);
        }
        return Leaves(Seconds, 520, 101).LowPass(1900, 0.5).To(1).Mix(grass.To(0.12)).Level(-35);
    }

    private static Wave Wind() => Leaves(16, 420, 81).LowPass(500, 0.6).Mix(Leaves(16, 800, 82).LowPass(900, 2), 0.3).Level(-26);

    /// <summary>A soft rush, a patter, and drops close by that are heard one by one: on leaves, stones and steel.</summary>
    private static Wave Rain()
    {
        const int Near = 90;
        Wave rush = new Wave(10, loops: true, 95).Noise(1).HighPass(350, 0.5).LowPass(6000, 0.5), drops = new(10, loops: true, 96);
        Wave hiss = new Wave(10, loops: true, 93).Noise(1).HighPass(5000, 0.5), near = new(10, loops: true, 94);
        // The power spreads the pitches evenly by ratio and not by difference: 0 gives 700, 0.5
        // about 2524 and 1 gives 9100. A plain range would leave few low drops.
        for (int i = 0; i < 900; i++)
            drops.Ring(drops.Any(0, 10), 700 * Math.Pow(13, drops.Any(0, 1)), drops.Any(0.1, 1), drops.Any(0.001, 0.005), 0.0005, 0.3);
        for (int i = 0; i < Near; i++)
        {
            // Squaring makes weak drops more frequent than strong ones: 0.4 becomes 0.16 and 0.7
            // becomes 0.49, while 1 stays. The second ring at 2.3 times the pitch is no octave, so
            // a drop sounds like a knock and not like a note.
            double at = near.Any(0, 10), force = Math.Pow(near.Any(0.4, 1), 2), pitch = near.Any(900, 3600);
            near.Ring(at, pitch, force, near.Any(0.004, 0.014), 0.0004, -0.2).Ring(at, pitch * 2.3, 0.7 * force, 0.003, 0.0002);
        }
        return rush.To(1).Mix(hiss.To(0.95)).Mix(drops.To(0.6)).Mix(near.To(1.1)).Mix(Town(10).To(0.3)).Level(-30.5);
    }

    /// <summary>Each drop makes the roof of a cab ring a little; some tick on the panes.</summary>
    private static Wave Drumming()
    {
        const double Seconds = 12;
        Wave roof = new(Seconds, loops: true, 97), panes = new(Seconds, loops: true, 98);
        // The counts grow with the length, so the rain stays as dense if Seconds is changed: now
        // 1020 drops on the roof and 1560 on the panes.
        for (int i = 0; i < 85 * Seconds; i++)
        {
            // The cube leaves few heavy drops: 0.6 becomes 0.216.
            double at = roof.Any(0, Seconds), force = Math.Pow(roof.Any(0.2, 1), 3);
            roof.Ring(at, roof.Any(170, 260), force, 0.02, 0.001, 0.3).Ring(at, roof.Any(480, 900), 0.6 * force, 0.009);
        }
        for (int i = 0; i < 130 * Seconds; i++)
            panes.Ring(panes.Any(0, Seconds), panes.Any(1900, 4800), Math.Pow(panes.Any(0.2, 1), 2), 0.0015, 0.0003);
        Wave rush = new Wave(Seconds, loops: true, 99).Noise(1).BandPass(420, 0.5);
        return roof.To(1).Mix(panes.To(0.7)).Mix(rush.To(0.4)).Dense(-30);
    }

    /// <summary>Gusts that come and go. While one side has wind, it is calm half a loop later, and so on the other side.</summary>
    private static Wave Leaves(double seconds, double pitch, int seed)
    {
        // The result stays within -1 and 1, as the three weights add up to 1. The angle is
        // multiplied by whole numbers only, so the end of the loop meets its beginning; a factor
        // such as 2.5 would make it jump. The delay is an angle: 0.1 is about 0.38 seconds in a
        // loop of 24.
        double Gust(double t, double late)
        {
            double angle = Math.Tau * t / seconds - late;
            return 0.45 * Math.Sin(angle) + 0.35 * Math.Sin(3 * angle + 2) + 0.2 * Math.Sin(7 * angle + 4);
        }

        // Two bands of noise round the given pitch: for 1000 they lie at 400 and 1800. They take
        // this seed and the next one, so a call uses up two.
        Wave low = new Wave(seconds, loops: true, seed).Noise(1).BandPass(pitch * 0.4, 0.5);
        Wave high = new Wave(seconds, loops: true, seed + 1).Noise(1).BandPass(pitch * 1.8, 0.5);
        // The low band moves between 0.4 and 1, the high one between 0.02 and 0.82, so the bright
        // rustle nearly dies in a lull while the low rush goes on.
        return low.Shape(t => 0.7 + 0.3 * Gust(t, 0)).Mix(high.Shape(t => 0.42 + 0.4 * Gust(t, 0.1)), 0.4).LowPass(6000, 0.5);
    }

    /// <summary>A tree nearby, through which the wind runs.</summary>
    private static Wave Gust(int number)
    {
        var gust = new Wave(7, seed: 380 + number);
        double swells = gust.Any(1.4, 3), pitch = gust.Any(900, 1500);
        // Same curve as for the wind below, but cubed: where the wind is at 0.25 the leaves are at
        // 0.125, so they rustle later and fall silent sooner.
        Wave leaves = new Wave(7, seed: 390 + number).Noise(1).BandPass(pitch * 2.2, 0.5)
            .Shape(t => Math.Pow(Math.Min(t / swells, (7 - t) / (7 - swells)), 3));
        // The smaller of the two lines climbs from 0 to 1 at the moment of the swell and falls
        // back to 0 at 7 seconds. With a swell at 2 it is 0.5 at 1 second and again at 4.5,
        // squared 0.25.
        return gust.Noise(1).BandPass(pitch, 0.5).Shape(t => Math.Pow(Math.Min(t / swells, (7 - t) / (7 - swells)), 2))
            .Mix(leaves, 0.6).LowPass(5000, 0.5).Peak(-24);
    }

    /// <summary>
    /// The length is handed in so that this layer closes its loop together with the one it is mixed
    /// into.
    /// </summary>
    private static Wave Town(double seconds) => new Wave(seconds, loops: true, 91).Noise(1).LowPass(140, 0.5).HighPass(45);

    private static Wave Blackbird(int song, double away)
    {
        var bird = new Wave(3.2, seed: 300 + song);
        double at = 0.02;
        // The limit of 1.9 keeps room for what follows. The last note and its pause end before
        // 2.33, the twitter before 2.62, and the latest echo comes 0.46 later, still within 3.2
        // seconds.
        for (int i = 0; i < 6 && at < 1.9; i++)
        {
            double pitch = bird.Any(1650, 2500), seconds = bird.Any(0.13, 0.34);
            bird.Whistle(at, seconds, pitch, pitch * bird.Any(0.8, 1.22), bird.Any(0.7, 1));
            at += seconds + bird.Any(0.02, 0.09);
        }
        for (int i = 0; i < 5; i++, at += 0.06) bird.Whistle(at, 0.05, bird.Any(3400, 4700), bird.Any(2900, 4200), 0.22);
        return Outdoors(bird, -24, away);
    }

    private static Wave Tit(int song, double away)
    {
        var bird = new Wave(2.6, seed: 320 + song);
        double high = bird.Any(3900, 4600), low = high * bird.Any(0.74, 0.85), beat = bird.Any(0.3, 0.42);
        // The song number also sets the count of pairs, from three to five. Five at the slowest
        // beat end near 2.06 seconds; a higher number would need a longer wave for its echo.
        for (int i = 0; i < 2 + song; i++)
        {
            double at = 0.02 + i * beat;
            bird.Whistle(at, beat * 0.33, high, high * 0.97, 0.8).Whistle(at + 0.42 * beat, beat * 0.44, low, low * 0.97, 1);
        }
        return Outdoors(bird, -27, away);
    }

    /// <summary>Falls down a flight of stairs and ends with a flourish.</summary>
    private static Wave Finch(int song, double away)
    {
        var bird = new Wave(3, seed: 330 + song);
        double at = 0.02, pitch = bird.Any(3900, 5200), step = bird.Any(0.94, 0.975), pause = bird.Any(0.1, 0.15);
        // The casts cut off the fraction. The landing is the note at which the pitch jumps, and at
        // least three notes follow from there.
        int landing = (int)bird.Any(4, 8), notes = landing + (int)bird.Any(3, 6);
        // The pause shrinks by 0.004 with each note, so the song hurries: from 0.12 it goes 0.116,
        // 0.112 and on. It must stay above zero, which limits how many notes can be added.
        for (int i = 0; i < notes; i++, at += pause - i * 0.004, pitch *= step)
        {
            if (i == landing) pitch *= bird.Any(0.75, 1.2);
            bird.Whistle(at, 0.07, pitch * 1.12, pitch * 0.9, 0.5 + i * 0.04);
        }
        bird.Whistle(at, bird.Any(0.1, 0.18), bird.Any(2100, 2900), bird.Any(3300, 4300), 1)
            .Whistle(at + 0.19, 0.16, bird.Any(2900, 3700), bird.Any(1900, 2500), 0.9);
        return Outdoors(bird, -26, away);
    }

    /// <summary>Never pauses for breath while it climbs and comes down again.</summary>
    private static Wave Lark(double away)
    {
        const double Seconds = 9;
        var bird = new Wave(Seconds, seed: 102);
        // Notes last 0.06 seconds and start 0.05 to 0.12 apart, so they nearly touch. The sine
        // lets the song grow from silence to its loudest at 4.5 seconds and fade again.
        for (double at = 0; at < Seconds - 0.4; at += bird.Any(0.05, 0.12))
        {
            double pitch = bird.Any(2500, 4600);
            bird.Whistle(at, 0.06, pitch, pitch * bird.Any(0.8, 1.25), bird.Any(0.2, 1) * Math.Sin(Math.PI * at / Seconds));
        }
        return Outdoors(bird, -27, away);
    }

    private static Wave Pigeon(double away)
    {
        var bird = new Wave(5.4, seed: 340);
        // The same call twice, 2.5 seconds apart; its last note ends at 2.14, so the two do not
        // overlap. The second whistle lies an octave above and gives the tone a little edge.
        for (int i = 0; i < 2; i++)
            foreach (var (at, seconds, pitch) in new[] { (0.05, 0.24, 455.0), (0.36, 0.52, 492), (0.98, 0.44, 470), (1.58, 0.2, 462),
                (1.84, 0.3, 455) })
                bird.Whistle(at + i * 2.5, seconds, pitch * 0.97, pitch * 0.985, 1)
                    .Whistle(at + i * 2.5, seconds, pitch * 1.94, pitch * 1.97, 0.12);
        return Outdoors(bird, -24, away);
    }

    private static Wave Sparrow(int song, double away)
    {
        var bird = new Wave(2.4, seed: 350 + song);
        // A chirp is a quick rise and a fall which starts 0.01 seconds before the rise ends, so
        // both are heard as one.
        for (double at = 0.02; at < 1.9; at += bird.Any(0.16, 0.42))
            bird.Whistle(at, 0.06, bird.Any(3300, 3700), bird.Any(4300, 4900), bird.Any(0.5, 1)).Whistle(at + 0.05, 0.05, 4300, 2900, 0.7);
        return Outdoors(bird, -27, away);
    }

    private static Wave Owl(double height)
    {
        var bird = new Wave(4.4, seed: 360);
        bird.Whistle(0.05, 0.7, 760 * height, 720 * height, 1).Whistle(1.9, 0.16, 700 * height, 715 * height, 0.5);
        // Each hoot lasts 0.09 seconds but the next comes after 0.075, so they run together into a
        // tremble that grows from 0.5 to 0.94. The last ends at 3.065, just as the closing tone
        // has set in.
        for (int i = 0; i < 12; i++) bird.Whistle(2.15 + i * 0.075, 0.09, 740 * height, 745 * height, 0.5 + 0.04 * i);
        return Outdoors(bird.Whistle(3.05, 0.6, 750 * height, 690 * height, 1), -25);
    }

    /// <summary>Walls and woods send some of it back: the more, the further it is away.</summary>
    /// <param name="away">0 nearby to 1 far off.</param>
    private static Wave Outdoors(Wave bird, double peak, double away = 0)
    {
        // The copy has to be taken first: the filter and the mixing below change the bird itself,
        // and the echo would otherwise take in its own repeats.
        Wave echo = bird.Copy().LowPass(2600, 0.5);
        if (away > 0) bird.LowPass(7000 - 3800 * away, 0.5);
        // Nearby the two echoes have 0.16 and 0.09, far off 0.36 and 0.29, and two more join them
        // there.
        bird.Mix(echo, 0.16 + 0.2 * away, 0.13).Mix(echo, 0.09 + 0.2 * away, 0.29);
        if (away > 0) bird.Mix(echo, 0.2 * away, 0.21).Mix(echo, 0.14 * away, 0.46);
        return bird.Peak(peak + 3);
    }
}
