/*
 * Synthesises the sounds of work places from noise, damped tones and slides, and lists them in All
 * as paths with delegates, so a sound is computed only when its delegate is called. Five are
 * loops, which mix a bed of filtered noise from Breath with their own layers and end in Level. The
 * others end in Distant, which adds two echoes and sets the peak. Random draws come from the fixed
 * seed of each Wave, so adding or reordering draws changes the ones after them.
 */
namespace Kr.Content.Sounds;

/// <summary>What yards, works, shops and harbours sound like: a hum that never ends, and what is heard over it now and then.</summary>
public static class YardSounds
{
    private const string Folder = "Sound/places/";

    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
    [
        (Folder + "workshop", Workshop), (Folder + "saw", Saw), (Folder + "conveyor", Conveyor), (Folder + "furnace", Furnace),
        (Folder + "murmur", Murmur), (Folder + "hammer", Hammer), (Folder + "grinder", Grinder), (Folder + "radio_call", RadioCall),
        (Folder + "engine_start", EngineStart), (Folder + "planks", Planks), (Folder + "beeper_far", BeeperFar),
        (Folder + "gravel_slide", GravelSlide), (Folder + "hatch", Hatch), (Folder + "steel_drop", SteelDrop), (Folder + "steam", Steam),
        (Folder + "bell", Bell), (Folder + "coins", Coins), (Folder + "steps", Steps), (Folder + "gull", Gull),
        (Folder + "ship_horn", ShipHorn), (Folder + "train", Train), (Folder + "tram_bell", TramBell), (Folder + "whistle", Whistle),
        (Folder + "cow", Cow),
    ];

    /// <summary>A fan, a compressor behind a door, and the mains.</summary>
    private static Wave Workshop()
    {
        Wave fan = Breath(6, 260, 200);
        var engine = new Wave(6, loops: true, 201);
        // 66 thumps at 11 a second fill the 6 seconds exactly, so the beat stays even over the
        // seam; the tail of the last one wraps to the start.
        for (int i = 0; i < 6 * 11; i++) engine.Ring(i / 11.0, 68, engine.Any(0.8, 1.1), 0.03, 0.004);
        return fan.To(1).Mix(engine.LowPass(300).To(0.8)).Hum(100, 0.12).Level(-31);
    }

    /// <summary>A blade that idles and bites into wood twice.</summary>
    private static Wave Saw()
    {
        Wave blade = Breath(9, 2100, 205);
        // The squared positive half of a sine of 4.5 seconds gives two bites in 9 seconds, each
        // with silence after it. It is zero at both ends of the loop, so the seam isn't heard.
        Wave bite = new Wave(9, loops: true, 206).Noise(1).BandPass(1450, 5)
            .Shape(static t => Math.Max(0, Math.Sin(Math.Tau * t / 4.5)) * Math.Max(0, Math.Sin(Math.Tau * t / 4.5)));
        return blade.To(0.35).Mix(bite.To(1)).Mix(Breath(9, 220, 207).To(0.5)).LowPass(3800).Level(-32);
    }

    /// <summary>Rollers, a motor and stones that fall.</summary>
    private static Wave Conveyor()
    {
        const double Seconds = 6;
        var rollers = new Wave(Seconds, loops: true, 210);
        // 54 knocks, 9 a second, each up to 10 milliseconds late so that they don't sound like a
        // clock.
        for (int i = 0; i < Seconds * 9; i++)
            rollers.Ring(i / 9.0 + rollers.Any(0, 0.01), rollers.Any(170, 330), rollers.Any(0.5, 1), 0.03);
        var stones = new Wave(Seconds, loops: true, 211);
        for (int i = 0; i < 260; i++) stones.Ring(stones.Any(0, Seconds), stones.Any(300, 1900), stones.Any(0.1, 0.6), 0.012);
        return rollers.To(1).Mix(stones.To(0.7)).Mix(Breath(Seconds, 330, 212).To(0.8)).Hum(150, 0.1).LowPass(3500).Level(-29);
    }

    /// <summary>Wind that roars through fire, and a deep hum.</summary>
    private static Wave Furnace()
    {
        Wave roar = new Wave(8, loops: true, 215).Noise(1).LowPass(180, 0.6).HighPass(35);
        Wave crackle = Breath(8, 700, 216);
        // The swell runs between 0.7 and 1 and takes 4 seconds. The loop must hold a whole number
        // of swells, here two, or the volume would jump at the seam.
        return roar.To(1).Mix(crackle.To(0.35)).Hum(50, 0.1).Hum(75, 0.06)
            .Shape(static t => 0.85 + 0.15 * Math.Sin(Math.Tau * t / 4)).Level(-25);
    }

    /// <summary>People who talk in a hall, too far away to be understood.</summary>
    private static Wave Murmur()
    {
        const double Seconds = 10;
        var voices = new Wave(Seconds, loops: true, 220);
        for (int i = 0; i < 130; i++)
        {
            double pitch = voices.Any(105, 230);
            double at = voices.Any(0, Seconds);
            // Six overtones make one syllable. Each draws its own length and final pitch, so they
            // drift apart and blur; those that begin near the end wrap round.
            for (int k = 1; k < 7; k++) voices.Whistle(at, voices.Any(0.1, 0.3), pitch * k, pitch * k * voices.Any(0.9, 1.08), 0.5 / k);
        }
        return voices.BandPass(600, 0.5).LowPass(1500).To(1).Mix(Breath(Seconds, 300, 221).To(0.5)).Level(-34);
    }

    /// <summary>
    /// Four blows 0.46 seconds apart. The ratios aren't whole numbers, which makes the ring
    /// metallic, and higher partials are fainter and shorter: 640 Hz decays in 0.16 seconds, 6.1
    /// times that pitch in about 0.065.
    /// </summary>
    private static Wave Hammer()
    {
        var blows = new Wave(2.6, seed: 230);
        for (int i = 0; i < 4; i++)
            foreach (double ratio in new[] { 1, 2.74, 4.3, 6.1 })
                blows.Ring(0.02 + i * 0.46, 640 * ratio, 1 / ratio, 0.16 / Math.Sqrt(ratio));
        return Distant(blows, -16);
    }

    /// <summary>
    /// The noise swells in 0.2 seconds, starts to fade at about 2.77 and is silent at 3.1, while
    /// the sine makes it waver about three times a second between 0.4 and 1.
    /// </summary>
    private static Wave Grinder()
    {
        Wave disc = new Wave(3.2, seed: 232).Noise(1).BandPass(3100, 6);
        return Distant(disc.Shape(static t => Math.Min(1, t * 5) * Math.Clamp((3.1 - t) * 3, 0, 1) * (0.7 + 0.3 * Math.Sin(t * 19))), -20);
    }

    /// <summary>A loudspeaker in the yard: a gong and a voice.</summary>
    private static Wave RadioCall()
    {
        var call = new Wave(3.4, seed: 234);
        call.Ring(0.02, 660, 0.8, 0.4).Ring(0.42, 523, 0.8, 0.5);
        // The step is random, so the seed decides how many syllables there are. The last begins
        // before 2.9 and ends by 3.03 seconds, which leaves room for the echoes.
        for (double at = 1.1; at < 2.9; at += call.Any(0.12, 0.24))
        {
            double pitch = call.Any(170, 240);
            for (int k = 1; k < 12; k++) call.Whistle(at, 0.13, pitch * k, pitch * k * 0.95, 0.35 / Math.Sqrt(k));
        }
        // The gong passes through the band filter together with the voice, so both seem to come
        // from one loudspeaker.
        return Distant(call.BandPass(1300, 0.8), -18);
    }

    /// <summary>
    /// Seven turns of the starter, whose negative bend lets each begin at 152 Hz and rise towards
    /// 190, then the engine fires from 1 second on. The gap between thumps shrinks from about 0.074
    /// to 0.053 seconds over twenty steps and then stays. The time limit of 3.9 ends the loop,
    /// after 51 thumps, before the count of 60 does.
    /// </summary>
    private static Wave EngineStart()
    {
        var engine = new Wave(4.2, seed: 236);
        for (int i = 0; i < 7; i++) engine.Ring(0.05 + i * 0.13, 190, 0.7, 0.05, 0.01, -0.2);
        double at = 1.0;
        for (int i = 0; i < 60 && at < 3.9; i++, at += 0.075 - Math.Min(i, 20) * 0.0011)
            engine.Ring(at, 74, engine.Any(0.8, 1.2), 0.035, 0.004);
        return Distant(engine.LowPass(900), -15);
    }

    /// <summary>
    /// Each impact is a low knock with a shorter, fainter clack at the same moment; both pitches
    /// are drawn anew, so no two boards match.
    /// </summary>
    private static Wave Planks()
    {
        var wood = new Wave(1.6, seed: 238);
        foreach (double at in new[] { 0.02, 0.16, 0.61, 0.69 })
            wood.Ring(at, wood.Any(190, 330), 1, 0.045).Ring(at, wood.Any(700, 1100), 0.4, 0.02);
        return Distant(wood, -14);
    }

    /// <summary>
    /// Equal start and end pitches make the slide factor 1, so the tones hold still. 3540 Hz is the
    /// third overtone of 1180.
    /// </summary>
    private static Wave BeeperFar()
    {
        var beeper = new Wave(4.4, seed: 240);
        for (int i = 0; i < 4; i++) beeper.Whistle(0.05 + i * 1.0, 0.45, 1180, 1180, 1).Whistle(0.05 + i * 1.0, 0.45, 3540, 3540, 0.2);
        return Distant(beeper, -24);
    }

    /// <summary>
    /// The power of 1.6 crowds the stones towards the start, so the slide thins out: a draw of 0.5
    /// lands at about 0.82 seconds, not 1.25.
    /// </summary>
    private static Wave GravelSlide()
    {
        var slide = new Wave(2.8, seed: 242);
        for (int i = 0; i < 420; i++) slide.Ring(2.5 * Math.Pow(slide.Any(0, 1), 1.6), slide.Any(300, 2600), slide.Any(0.1, 0.7), 0.009);
        return Distant(slide, -15);
    }

    /// <summary>
    /// Two blows, the second higher, fainter and shorter than the first.
    /// </summary>
    private static Wave Hatch()
    {
        var steel = new Wave(1.5, seed: 244);
        foreach (double ratio in new[] { 1, 2.3, 3.9, 5.8 })
            steel.Ring(0.01, 120 * ratio, 1 / ratio, 0.2 / ratio).Ring(0.33, 150 * ratio, 0.7 / ratio, 0.15 / ratio);
        return Distant(steel, -13);
    }

    /// <summary>
    /// Bounces come after 0.29, 0.16 and 0.09 seconds, and 1 - at makes them weaker, from 0.99 to
    /// 0.45.
    /// </summary>
    private static Wave SteelDrop()
    {
        var beam = new Wave(3, seed: 246);
        foreach (double at in new[] { 0.01, 0.3, 0.46, 0.55 })
            foreach (double ratio in new[] { 1, 2.76, 5.4, 8.9 })
                beam.Ring(at, 210 * ratio, (1 - at) / Math.Sqrt(ratio), 0.5 / Math.Sqrt(ratio));
        return Distant(beam, -12);
    }

    private static Wave Steam()
    {
        Wave jet = new Wave(3.2, seed: 248).Noise(1).HighPass(900).LowPass(5200);
        return Distant(jet.Shape(static t => Math.Min(1, t * 9) * Math.Exp(-t / 0.9)), -17);
    }

    /// <summary>
    /// Three strokes 1.5 seconds apart. Decay is divided by the ratio, so the lowest partial, 220
    /// Hz, rings longest at 1.8 seconds.
    /// </summary>
    private static Wave Bell()
    {
        var bell = new Wave(6, seed: 250);
        for (int i = 0; i < 3; i++)
            foreach (var (ratio, share) in new[] { (0.5, 0.6), (1.0, 1.0), (1.19, 0.7), (1.5, 0.5), (2.0, 0.6), (2.74, 0.3) })
                bell.Ring(0.02 + i * 1.5, 440 * ratio, share, 0.9 / ratio, 0.003);
        return Distant(bell, -16);
    }

    private static Wave Coins()
    {
        var coins = new Wave(1.3, seed: 252);
        for (int i = 0; i < 9; i++) coins.Ring(0.02 + coins.Any(0, 0.8), coins.Any(3600, 6100), coins.Any(0.4, 1), 0.06);
        return Distant(coins, -22);
    }

    /// <summary>
    /// Every step is a low knock followed 30 milliseconds later by a fainter, higher tap.
    /// </summary>
    private static Wave Steps()
    {
        var steps = new Wave(3.2, seed: 254);
        for (int i = 0; i < 6; i++)
            steps.Ring(0.03 + i * 0.5, steps.Any(210, 290), 1, 0.02).Ring(0.06 + i * 0.5, steps.Any(900, 1300), 0.3, 0.008);
        return Distant(steps, -20);
    }

    private static Wave Gull()
    {
        var bird = new Wave(3, seed: 256);
        for (int i = 0; i < 5; i++)
            for (int k = 1; k < 4; k++) bird.Whistle(0.05 + i * 0.48, 0.36, 1350 * k, 880 * k, 0.9 / (k * k));
        return Distant(bird, -18);
    }

    /// <summary>
    /// Hum fills the whole piece, so Shape has to cut the blast out of it: full after 0.25 seconds,
    /// fading from 2.95, silent from 3.2. The rest is left for the echoes. The phase k keeps the
    /// overtones from all starting in step.
    /// </summary>
    private static Wave ShipHorn()
    {
        var horn = new Wave(4.5, seed: 258);
        foreach (double pitch in new[] { 87.0, 110 })
            for (int k = 1; k < 14; k++) horn.Hum(pitch * k, 0.5 / k, k);
        return Distant(horn.Shape(static t => Math.Min(1, t * 4) * Math.Clamp((3.2 - t) * 4, 0, 1)), -16);
    }

    /// <summary>
    /// Nine groups of four knocks; half a sine over the 6 seconds lets the train come near and go
    /// away.
    /// </summary>
    private static Wave Train()
    {
        var wheels = new Wave(6, seed: 260);
        for (int i = 0; i < 9; i++)
            foreach (double at in new[] { 0.0, 0.09, 0.24, 0.33 })
                wheels.Ring(0.1 + i * 0.62 + at, 130, 1, 0.05).Ring(0.1 + i * 0.62 + at, 820, 0.25, 0.015);
        return Distant(wheels.Shape(static t => Math.Sin(Math.PI * t / 6)), -17);
    }

    private static Wave TramBell()
    {
        var bell = new Wave(2, seed: 262);
        for (int i = 0; i < 3; i++) bell.Ring(0.02 + i * 0.24, 1560, 1, 0.22).Ring(0.02 + i * 0.24, 3920, 0.4, 0.1);
        return Distant(bell, -20);
    }

    /// <summary>
    /// Chirps of 0.05 seconds begin every 0.035, so they overlap into a trill of nearly 29 a
    /// second.
    /// </summary>
    private static Wave Whistle()
    {
        var pea = new Wave(1.4, seed: 264);
        for (int i = 0; i < 30; i++) pea.Whistle(0.02 + i * 0.035, 0.05, 2650, 2780, 1);
        return Distant(pea, -20);
    }

    /// <summary>
    /// All overtones slide by the same proportion, 128 to 98, so they stay in tune with each other
    /// as the call sinks.
    /// </summary>
    private static Wave Cow()
    {
        var cow = new Wave(3, seed: 266);
        for (int k = 1; k < 16; k++) cow.Whistle(0.05, 1.9, 128 * k, 98 * k, 1 / Math.Pow(k, 0.8));
        return Distant(cow.LowPass(900), -17);
    }

    /// <summary>Air that is moved without a pause.</summary>
    private static Wave Breath(double seconds, double pitch, int seed) =>
        new Wave(seconds, loops: true, seed).Noise(1).BandPass(pitch, 0.7);

    /// <summary>Walls round a yard send some of it back.</summary>
    internal static Wave Distant(Wave sound, double peak)
    {
        // The echo is copied before the first Mix, or the second echo would also repeat the first.
        // The sound passed in is itself changed and returned. In a piece that doesn't loop, echoes
        // past its end are dropped, so a recipe must leave room for them.
        Wave echo = sound.Copy().LowPass(1800, 0.5);
        return sound.Mix(echo, 0.22, 0.09).Mix(echo, 0.12, 0.21).Peak(peak);
    }
}
