using Kr.Content.Machines;

namespace Kr.Content.Sounds;

/// <summary>Loops of diesel engines at fixed speeds, idling along or pulling hard.</summary>
public static class EngineSounds
{
    private const double LoopLength = 3.2;

    /// <summary>Seconds of an idling engine, which is heard alone for the longest time.</summary>
    private const double IdleLength = 4 * LoopLength;

    /// <summary>Decibels of an idling engine, and of one that only turns faster.</summary>
    private const double Idling = -25.5, TurningOnly = -23.9;

    public static readonly EngineKind
        Digger = new("digger", 6, 700, 2.3, 520, 0.9, 1.0, 11, 0.5, 11, Roar: 4.4),
        Loader = new("loader", 6, 700, 2.4, 620, 1.0, 1.3, 17, 0.6, 17),
        Dozer = new("dozer", 6, 700, 3.0, 800, 1.2, 0.9, 13, 0.8, 29),
        Hauler = new("hauler", 6, 650, 2.7, 560, 0.8, 1.2, 19, 0.6, 31),
        Truck = new("truck", 6, 550, 3.6, 430, 0.6, 0.7, 23, 0.4, 23),
        Crane = new("crane", 8, 600, 3.1, 480, 0.7, 0.9, 21, 0.9, 41),
        Roller = new("roller", 4, 800, 1.3, 760, 1.3, 0.8, 9, 0.5, 37),
        Compact = new("compact", 3, 1000, 0.8, 900, 1.4, 0.7, 9, 0.35, 43, Roar: 4.4);

    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
        from kind in AllMachines.Definitions.Select(static machine => machine.Engine).OfType<EngineKind>().Distinct()
        from sound in kind.Speeds.SelectMany(speed => new[] { (Path(kind, speed, false), (Func<Wave>)(() => Loop(kind, speed, 0.2))),
            (Path(kind, speed, true), () => Loop(kind, speed, 1)) })
            .Append((IdlePath(kind), () => Loop(kind, kind.Idle, 0.08))).Append((StartPath(kind), () => Start(kind)))
            .Append((StopPath(kind), () => Stop(kind)))
        select sound;

    public static string Path(EngineKind kind, int speed, bool pulls) => $"Sound/engines/{kind.Name}/{speed}_{(pulls ? "high" : "low")}";

    public static string IdlePath(EngineKind kind) => $"Sound/engines/{kind.Name}/idle";

    public static string StartPath(EngineKind kind) => $"Sound/engines/{kind.Name}/start";

    public static string StopPath(EngineKind kind) => $"Sound/engines/{kind.Name}/stop";

    /// <summary>Two turns of the crank fire every cylinder once.</summary>
    internal static Wave Loop(EngineKind kind, int speed, double load)
    {
        double turn = 120.0 / speed, stroke = turn / kind.Cylinders;
        bool idles = speed == kind.Idle;
        int turns = (int)Math.Round((idles ? IdleLength : LoopLength) / turn);
        var strokes = new Wave(turns * turn, loops: true, kind.Seed + speed);
        Wave blows = new(strokes.Length, loops: true), ticks = new(strokes.Length, loops: true);
        for (int i = 0; i < turns * kind.Cylinders; i++)
        {
            double at = i * stroke;
            Fire(kind, strokes, blows, ticks, idles ? at + Hunt(at / strokes.Length) : at, i % kind.Cylinders, stroke, load);
        }
        // An engine that pulls is heard over one that only turns.
        return Sound(kind, strokes, blows, ticks, speed / 60.0, load).BeginWith(turns * kind.Cylinders)
            .Times(EarthSounds.Unrest(strokes.Length, kind.Seed + 5, 7), 0.3, 1).Dense(idles ? Idling : TurningOnly + kind.Roar * load);
    }

    /// <summary>An idling engine hunts: by half a percent it is now too fast, now too slow.</summary>
    /// <param name="share">Of the loop.</param>
    /// <returns>Seconds by which a stroke comes late.</returns>
    private static double Hunt(double share) => 0.0026 * Math.Sin(Math.Tau * 4 * share) + 0.0007 * Math.Sin(Math.Tau * 11 * share + 1);

    /// <summary>
    /// One cylinder fires: gas rushes into the pipe, the block rings from the blow, the injector nails and two valves fall shut.
    /// </summary>
    private static void Fire(EngineKind kind, Wave strokes, Wave blows, Wave ticks, double at, int cylinder, double stroke, double load)
    {
        var own = new Random(kind.Seed * 31 + cylinder);
        double force = 1 + kind.Limp * 1.6 * (own.NextDouble() - 0.5), late = kind.Limp * 0.16 * (own.NextDouble() - 0.5) * stroke;
        at += late + strokes.Any(-0.00025, 0.00025) * (1 - 0.7 * load);
        strokes.Push(at, force * strokes.Any(0.86, 1.14));
        blows.Push(at - 0.002, force * strokes.Any(0.5, 1.2)).Push(at + stroke * 0.45, strokes.Any(0.1, 0.35));
        // The harder it pulls, the less one blow is like the next.
        ticks.Push(at - 0.002, force * ticks.Any(0.8 - 0.4 * load, 1.1 + 0.5 * load))
            .Push(at + stroke * 0.36, ticks.Any(0.15, 0.4)).Push(at + stroke * 0.61, ticks.Any(0.1, 0.3));
    }

    /// <summary>Injectors and valves: a dry click of thin covers, brighter and shorter the smaller the engine is.</summary>
    private static Wave Clicks(EngineKind kind, Wave ticks)
    {
        double small = Smallness(kind);
        var clicks = new Wave(ticks.Length, ticks.Loops);
        foreach (var (pitch, share) in new[] { (1750.0, 0.8), (2450, 1.0), (3300, 0.9), (4400, 0.6), (5700, 0.35) })
            clicks.Mix(ticks.Copy().BandPass(pitch * small * (0.94 + 0.012 * (kind.Seed % 11)), 4).To(share));
        Wave hiss = new Wave(ticks.Length, ticks.Loops, kind.Seed + 2).Noise(1).BandPass(3000 * small, 0.7)
            .Times(ticks.Copy().LowPass(260 * small, 0.5), 1, 0);
        return clicks.To(1).Mix(hiss.To(0.7)).LowPass(6500, 0.6);
    }

    /// <summary>Factor on the pitch at which the parts of an engine ring: small ones turn faster and have thin covers.</summary>
    private static double Smallness(EngineKind kind)
    {
        const double UsualIdle = 700;
        return Math.Sqrt(kind.Idle / UsualIdle);
    }

    private static Wave Sound(EngineKind kind, Wave strokes, Wave blows, Wave ticks, double turnsPerSecond, double load)
    {
        Wave gas = strokes.Copy().LowPass(120 + 200 * load).Pipe(kind.Pipe * 0.23, 0.25, 0.5).Pipe(kind.Pipe, 0.4, 0.5);
        Wave pulse = strokes.Copy().LowPass(90, 0.5);
        double puff = pulse.Loudness;
        Wave rush = new Wave(strokes.Length, strokes.Loops, kind.Seed).Noise(1).LowPass(kind.Muffler * 2.2, 0.5).HighPass(180, 0.5)
            .Times(pulse, 0.6 / puff, 0.5);
        gas.To(1).Mix(pulse.Copy().HighPass(40).To(0.15)).Mix(rush.To(0.22 + 0.2 * load))
            .Mix(gas.Copy().LowPass(kind.Muffler, 0.6).To(0.5));
        // A hard-pressed engine barks: each blow of the exhaust has an edge, which is heard as a row of tones above that of the firing.
        Wave bark = strokes.Copy().HighPass(330, 0.6).LowPass(1100, 0.9).Pipe(kind.Pipe * 0.31, 0.35, 0.3);
        gas.Mix(bark.To(0.05 + 1.5 * load * load));
        // The block and its covers ring at pitches of their own, whatever the speed.
        Wave clatter = new(strokes.Length, strokes.Loops);
        foreach (var (pitch, share) in new[] { (430.0, 1.0), (760, 0.9), (1180, 0.8), (1900, 0.6), (2900, 0.4), (4300, 0.2) })
            clatter.Mix(blows.Copy().BandPass(pitch * Smallness(kind) * (0.9 + 0.02 * (kind.Seed % 11)), 5).To(share));
        Wave air = new Wave(strokes.Length, strokes.Loops, kind.Seed + 1).Noise(1).LowPass(900, 0.5).HighPass(140, 0.5);
        gas.Mix(clatter.LowPass(5500, 0.5).To(kind.Clatter * (0.30 - 0.08 * load))).Mix(air.To(kind.Rush * 0.12 * turnsPerSecond / 20));
        gas.Mix(Clicks(kind, ticks).To((0.1 + 0.12 * kind.Clatter) * (1 + 0.5 * load)));
        // Pumps and gears sing along with the engine, barely heard.
        Wave whine = new Wave(strokes.Length, strokes.Loops).Hum(kind.Whine * turnsPerSecond, 1).Hum(kind.Whine * 2 * turnsPerSecond, 0.5);
        return gas.Mix(whine.To(0.025 + 0.02 * load)).HighPass(48, 0.6);
    }

    /// <summary>The starter drags the engine round until it catches.</summary>
    private static Wave Start(EngineKind kind)
    {
        Wave strokes = new(2.6, seed: kind.Seed), blows = new(2.6), ticks = new(2.6);
        for (double at = 0.2, gap = 0.17; at < 2.55; at += gap)
        {
            bool runs = at > 0.95;
            if (runs) gap = Math.Max(120.0 / kind.Idle / kind.Cylinders, gap * 0.86);
            strokes.Push(at, (runs ? 1 : 0.3) * strokes.Any(0.85, 1.15));
            if (!runs) continue;
            blows.Push(at, strokes.Any(0.4, 1.2));
            ticks.Push(at, ticks.Any(0.4, 1.2));
        }
        var whirr = new Wave(1.3, seed: kind.Seed + 1);
        whirr.Hum(410, 0.3).Hum(823, 0.16).Hum(1236, 0.08).Noise(0.05).LowPass(2600);
        whirr.Shape(t => Math.Min(1, t * 12) * Math.Min(1, (1.3 - t) * 8) * (0.75 + 0.25 * Math.Sin(Math.Tau * t * 5.2)));
        return Sound(kind, strokes, blows, ticks, 10, 0.3).LowPass(4500, 0.5).Mix(whirr.To(0.35))
            .Shape(static t => Math.Clamp((2.6 - t) / 0.2, 0, 1)).Peak(-5);
    }

    /// <summary>The fuel is cut off: the engine turns slower and slower, rocks on its mounts and stands.</summary>
    private static Wave Stop(EngineKind kind)
    {
        const double Turns = 1.05, Seconds = 1.6, LoopsGoOn = 0.2;
        Wave strokes = new(Seconds, seed: kind.Seed), blows = new(Seconds), ticks = new(Seconds), shudder = new(Seconds);
        double gap = 120.0 / kind.Idle / kind.Cylinders, last = 0;
        for (double at = 0.005; at < Turns; at += gap / (1 - 0.85 * at / Turns))
        {
            double force = 1 - 0.5 * at / Turns;
            strokes.Push(at, force * strokes.Any(0.85, 1.15));
            blows.Push(at, force * strokes.Any(0.4, 1));
            ticks.Push(at, force * ticks.Any(0.4, 1));
            last = at;
        }
        for (int i = 0; i < 3; i++)
            shudder.Ring(last + 0.11 * i, 66 - 5 * i, 1.0 / (1 + i), 0.05, 0.008, 0.2).Ring(last + 0.11 * i, 310, 0.2, 0.03);
        return Sound(kind, strokes, blows, ticks, kind.Idle / 120.0, 0.08)
            .Shape(static t => Math.Pow(Math.Max(0, 1 - t / (Turns + 0.1)), 0.6)).To(1).Mix(shudder.To(0.25))
            .Shape(static t => Math.Min(1, t / LoopsGoOn)).Level(-26);
    }
}
