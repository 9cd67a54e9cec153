/*
 * Makes two loops, one of people walking and talking and one of the air in a hall. Steps and
 * voices are scattered at random over a wave, filtered and brought to their share with To before
 * they are mixed. Layers of one loop have the same length, so they come round together.
 */
namespace Kr.Content.Sounds;

/// <summary>Layers of the atmosphere that come with people, and with the hall in which machines are shown.</summary>
public static class PeopleSounds
{
    private const string Atmospheres = "Sound/ambience/atmospheres/";

    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
        [(Atmospheres + "people", People), (Atmospheres + "vehicle_hall", Hall)];

    /// <summary>Steps on stone, and talk that nobody can make out.</summary>
    private static Wave People()
    {
        const double Seconds = 18;
        var steps = new Wave(Seconds, loops: true, 620);
        for (int walker = 0; walker < 7; walker++)
        {
            double pace = steps.Any(0.46, 0.62), from = steps.Any(0, Seconds), pitch = steps.Any(130, 240);
            for (int i = 0; i < 16; i++)
            {
                // The sine brings a walker near and takes him away again over 16 steps. The half
                // keeps the first and last from being silent: they have about 0.1, the middle ones
                // nearly 1.
                double near = Math.Sin(Math.PI * (i + 0.5) / 16), at = from + i * pace + steps.Any(-0.02, 0.02);
                steps.Ring(at, pitch, near, 0.012).Ring(at + 0.008, steps.Any(900, 1500), 0.4 * near, 0.006);
            }
        }
        var voices = new Wave(Seconds, loops: true, 621);
        for (int i = 0; i < 120; i++)
        {
            double pitch = voices.Any(110, 250), at = voices.Any(0, Seconds);
            // Six overtones, each weaker than the one before, as in a voice. Each has its own
            // length and glide, so no word takes shape.
            for (int k = 1; k < 7; k++) voices.Whistle(at, voices.Any(0.09, 0.26), pitch * k, pitch * k * voices.Any(0.9, 1.1), 0.5 / k);
        }
        Wave talk = voices.BandPass(700, 0.5).LowPass(1700);
        return talk.To(1).Mix(steps.LowPass(2200).To(0.35)).Mix(new Wave(Seconds, loops: true, 622).Noise(1).BandPass(400, 0.5).To(0.3))
            .Level(-31);
    }

    /// <summary>Air that is blown through a large room, and its lamps.</summary>
    private static Wave Hall()
    {
        // The air swells exactly twice in a loop, between 0.7 and 1, so its end meets its
        // beginning. The hums are added after that and stay even.
        const double Seconds = 14;
        Wave air = new Wave(Seconds, loops: true, 630).Noise(1).BandPass(190, 0.5)
            .Shape(static t => 0.85 + 0.15 * Math.Sin(Math.Tau * 2 * t / Seconds));
        return air.To(1).Mix(new Wave(Seconds, loops: true, 631).Noise(1).BandPass(900, 0.5).To(0.18)).Hum(100, 0.06).Hum(200, 0.025)
            .Level(-31);
    }
}
