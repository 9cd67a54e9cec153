/*
 * Maps interface sound ids to recipes that synthesise short waves, and gives each a path to be
 * stored under. A single table feeds both the list of paths with their recipes and the list of
 * ids, so the two always cover the same sounds. Recipes run only when their delegate is called;
 * listing them builds nothing. Most entries pass numbers to a few shared builders, and each
 * builder sets the peak as its last step, so loudness is chosen per entry, whatever was layered
 * before.
 */
using Kr;

namespace Kr.Content.Sounds;

/// <summary>The interface speaks in soft wood and glass: a few notes of one scale, quiet and short.</summary>
public static class InterfaceSounds
{
    // D major with its sixth, from the deep D up; notes are counted in steps of this scale.
    private static readonly double[] scale = [0, 2, 4, 7, 9];

    public static IEnumerable<(string Path, Func<Wave> Make)> All => tunes.Select(t => (Path(t.Key), t.Value));

    public static IEnumerable<KrUISoundId> Ids => tunes.Keys;

    /// <summary>
    /// The enum member's name becomes part of the path, so renaming a member moves its sound.
    /// </summary>
    public static string Path(KrUISoundId id) => $"Sound/ui/{id}";

    /// <summary>
    /// An id without an entry is missing from both lists. A repeated key would silently replace the
    /// earlier recipe, because the initializer assigns through the indexer.
    /// </summary>
    private static readonly Dictionary<KrUISoundId, Func<Wave>> tunes = new()
    {
        [KrUISoundId.CLICK] = () => Tap(1250, 0.012, -14),
        [KrUISoundId.UI_HIGHLIGHT] = () => Tap(1750, 0.008, -22),
        [KrUISoundId.CONTEXT_MENU_HOVER] = () => Tap(1500, 0.009, -20),
        [KrUISoundId.CONTEXT_MENU] = () => Play(0.05, -14, 5, 7),
        [KrUISoundId.SLIDE_IN_SMALL] = () => Slide(0.16, 500, 1500, -20),
        [KrUISoundId.SLIDE_OUT_SMALL] = () => Slide(0.16, 1500, 500, -20),
        [KrUISoundId.SLIDE_IN_BIG] = () => Slide(0.32, 300, 1300, -17),
        [KrUISoundId.SLIDE_OUT_BIG] = () => Slide(0.32, 1300, 300, -17),
        [KrUISoundId.MAP_ZOOM_IN] = () => Slide(0.22, 600, 2200, -20),
        [KrUISoundId.MAP_ZOOM_OUT] = () => Slide(0.22, 2200, 600, -20),
        [KrUISoundId.AFFIRMED] = () => Play(0.07, -12, 7, 10),
        [KrUISoundId.DENIED] = () => Low(-12),
        [KrUISoundId.SKILLS_APPLIED] = () => Play(0.08, -11, 5, 7, 9, 12),
        [KrUISoundId.CASH_IN] = () => Coins(rising: true),
        [KrUISoundId.CASH_OUT] = () => Coins(rising: false),
        [KrUISoundId.LEVEL_UP] = () => Play(0.11, -9, 5, 7, 9, 10, 12, 15),
        [KrUISoundId.ACHIEVMENT_UNLOCKED] = () => Play(0.10, -10, 7, 9, 12, 14),
        [KrUISoundId.MISSION_START] = () => Play(0.14, -10, 5, 8, 10),
        [KrUISoundId.SUBMISSION_COMPLETE] = () => Play(0.09, -11, 7, 9, 12),
        [KrUISoundId.CONDITION_COMPLETE] = () => Play(0.08, -12, 9, 12),
        [KrUISoundId.MISSION_COMPLETE] = () => Play(0.12, -9, 5, 7, 10, 12, 15),
        [KrUISoundId.MISSION_COMPLETE_LONG] = () => Play(0.14, -9, 5, 7, 10, 9, 12, 15, 17),
        [KrUISoundId.FOUND_LOCATION] = () => Play(0.12, -11, 10, 7, 12),
        [KrUISoundId.ABORT_MISSION] = () => Play(0.14, -11, 7, 5, 2),
        [KrUISoundId.WHATEVER_VISION] = () => Slide(0.7, 200, 900, -14),
        [KrUISoundId.SPEED_TRAP] = () => Tap(2600, 0.05, -10),
        [KrUISoundId.TRAFFIC_VIOLATION] = () => Low(-10),
        [KrUISoundId.WINDOW_MESSAGE] = () => Play(0.06, -15, 10, 9),
        [KrUISoundId.WINDOW_DISRUPTIVE] = () => Play(0.07, -13, 5, 10),
        [KrUISoundId.MACHINE_TRIGGER] = () => Play(0.05, -14, 10, 12),
        [KrUISoundId.WAYPOINT] = () => Play(0.05, -15, 12, 14),
        [KrUISoundId.REPAIR_VEHICLE] = Ratchet,
        [KrUISoundId.COLLECTIBLE_SPIN_UP] = () => Slide(0.9, 400, 2600, -13),
        [KrUISoundId.COLLECTIBLE_EXPLODE] = () => Play(0.04, -10, 10, 12, 14, 15, 17),
        [KrUISoundId.WILHELM] = () => Play(0.09, -12, 12, 10, 7, 5, 2, 0),
        [KrUISoundId.AFTER_SOME_TIME] = () => Play(0.28, -13, 10, 7, 9, 5),
    };

    /// <summary>
    /// Whole division picks the octave and the remainder the note: step 7 is one octave plus
    /// scale[2], 4 semitones, so 146.83 * 2^(1 + 4/12), about 370 Hz. Steps must not be negative,
    /// as the remainder would then index below the array.
    /// </summary>
    private static double Pitch(int step) => 146.83 * Math.Pow(2, step / 5 + scale[step % 5] / 12.0);

    /// <summary>Notes after each other on a wooden bar with a little glass above.</summary>
    private static Wave Play(double gap, double peak, params int[] steps)
    {
        // The last note gets 0.9 seconds to fade, so two notes 0.05 apart take 0.95. At least one
        // step is required, since the first also serves as seed.
        var tune = new Wave(gap * (steps.Length - 1) + 0.9, seed: steps[0]);
        for (int i = 0; i < steps.Length; i++)
        {
            // The closing note's two lowest tones decay 1.5 times as long, 0.195 instead of 0.13
            // for the fundamental, so the tune comes to rest.
            double at = i * gap, pitch = Pitch(steps[i]), last = i == steps.Length - 1 ? 1.5 : 1;
            tune.Ring(at, pitch, 0.8, 0.13 * last, 0.002).Ring(at, pitch * 2, 0.25, 0.09 * last, 0.002)
                .Ring(at, pitch * 3.99, 0.16, 0.04, 0.001).Ring(at, pitch * 9.2, 0.05, 0.012);
        }
        return tune.Peak(peak);
    }

    /// <summary>
    /// The length follows the decay: 0.012 gives 0.106 seconds, enough for the lower, slower tone
    /// to fade as well.
    /// </summary>
    private static Wave Tap(double pitch, double decay, double peak) =>
        new Wave(decay * 8 + 0.01).Ring(0, pitch, 1, decay, 0.0008).Ring(0, pitch * 0.42, 0.7, decay * 1.2, 0.0008).Peak(peak);

    private static Wave Slide(double seconds, double from, double to, double peak)
    {
        var slide = new Wave(seconds, seed: 3);
        for (int i = 0; i < 12; i++)
        {
            // Equal shares give equal pitch ratios, so the glide sounds even. From 500 to 1500 the
            // twelve bands run from about 523 to 1433; swapping the ends makes it fall.
            double share = (i + 0.5) / 12, pitch = from * Math.Pow(to / from, share);
            // Each band swells around its own share of the time and overlaps its neighbours, which
            // blends the steps into one sweep.
            slide.Mix(
                new Wave(seconds, seed: i).Noise(1).BandPass(pitch, 2.5).Shape(t => Math.Exp(-Math.Pow((t / seconds - share) * 9, 2))));
        }
        // The first and last bands are still loud at the edges, so this half sine brings both ends
        // to zero.
        return slide.Shape(t => Math.Sin(Math.PI * t / seconds)).Peak(peak);
    }

    private static Wave Low(double peak) =>
        new Wave(0.5).Ring(0, 196, 1, 0.07, 0.003).Ring(0, 392, 0.3, 0.04).Ring(0.12, 165, 1, 0.10, 0.003)
            .Ring(0.12, 330, 0.3, 0.05).Peak(peak);

    private static Wave Coins(bool rising)
    {
        var coins = new Wave(0.7, seed: 8);
        for (int i = 0; i < 5; i++)
        {
            // Rising runs from 2350 to 3190, falling from 3200 to 2280. The delay stays below the
            // 0.045 spacing, so the coins keep their order.
            double at = i * 0.045 + coins.Any(0, 0.012), pitch = (rising ? 2350 + 210 * i : 3200 - 230 * i) * coins.Any(0.98, 1.02);
            coins.Ring(at, pitch, 0.6, 0.07).Ring(at, pitch * 1.51, 0.35, 0.05).Ring(at, pitch * 2.3, 0.15, 0.02);
        }
        return coins.Peak(-14);
    }

    private static Wave Ratchet()
    {
        var ratchet = new Wave(0.8, seed: 9);
        // Six clicks, then a pause, then five: the sixth falls at 0.21 and the seventh at 0.372.
        // Both rings need the same offset to sound as one click.
        for (int i = 0; i < 11; i++)
            ratchet.Ring(i * 0.042 + (i > 5 ? 0.12 : 0), 1400 + ratchet.Any(-90, 90), 0.8, 0.008)
                .Ring(i * 0.042 + (i > 5 ? 0.12 : 0), 480, 0.6, 0.014);
        return ratchet.Peak(-13);
    }
}
