namespace Kr.Content.Sounds;

/// <summary>What an engine is like to the ear.</summary>
/// <param name="Cylinders">Six for trucks and big machines, four for small ones.</param>
/// <param name="Body">Pitch of its deepest thump; bigger engines sound lower.</param>
/// <param name="Knock">How much it nails, 0 to 1.</param>
public sealed record EngineKind(string Name, int Cylinders, double Body, double Knock, int Seed);

/// <summary>Loops of diesel engines at fixed speeds, idling along or pulling hard.</summary>
public static class EngineSounds
{
    /// <summary>Speeds that have loops of their own, between idling and the highest speed.</summary>
    public static readonly int[] Speeds = [900, 1250, 1750];

    public const int IdleSpeed = 600;

    public static readonly EngineKind
        Digger = new("digger", 6, 62, 0.5, 11), Truck = new("truck", 6, 55, 0.35, 23), Small = new("small", 4, 78, 0.7, 37);

    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
        from kind in new[] { Digger, Truck, Small }
        from sound in Speeds.SelectMany(speed => new[] { (Path(kind, speed, false), (Func<Wave>)(() => Loop(kind, speed, 0.25))), (Path(kind, speed, true), () => Loop(kind, speed, 1)) })
            .Append((IdlePath(kind), () => Loop(kind, IdleSpeed, 0.12))).Append(($"Sound/engines/{kind.Name}/start", () => Start(kind)))
        select sound;

    public static string Path(EngineKind kind, int speed, bool pulls) => $"Sound/engines/{kind.Name}/{speed}_{(pulls ? "high" : "low")}";

    public static string IdlePath(EngineKind kind) => $"Sound/engines/{kind.Name}/idle";

    /// <summary>Two turns of the crank fire every cylinder once; each has a voice of its own, which makes the rumble.</summary>
    internal static Wave Loop(EngineKind kind, int speed, double load)
    {
        double turn = 120.0 / speed;
        int turns = (int)Math.Round(2.4 / turn), strokes = turns * kind.Cylinders;
        var engine = new Wave(turns * turn, loops: true, kind.Seed + speed);
        var knock = new Wave(turns * turn, loops: true, kind.Seed + speed + 1);
        var own = new Random(kind.Seed);
        double[] strength = [.. Enumerable.Range(0, kind.Cylinders).Select(_ => 0.85 + 0.3 * own.NextDouble())];
        double stroke = turn / kind.Cylinders, bark = 0.35 + 0.9 * load;
        for (int i = 0; i < strokes; i++)
        {
            double at = i * stroke, force = strength[i % kind.Cylinders] * engine.Any(0.93, 1.07);
            engine.Ring(at, kind.Body, force * 0.7, 0.018, 0.002, bend: 0.6)
                .Ring(at, kind.Body * 2.9, force * (0.5 + bark) * 0.9, 0.011, 0.001, bend: 0.3)
                .Ring(at + 0.0015, kind.Body * 6.7, force * (0.3 + bark) * 0.55, 0.006, 0.0006);
            // Combustion nails loudest when the engine has little to do.
            double nail = kind.Knock * (1 - 0.6 * load) * engine.Any(0.6, 1.2);
            knock.Ring(at + 0.002, 1900 + 240 * (i % kind.Cylinders), nail * 0.16, 0.0022, 0.0003).Ring(at + 0.0023, 3100, nail * 0.09, 0.0015, 0.0002);
        }
        var air = new Wave(engine.Length, loops: true, kind.Seed + speed + 2);
        air.Noise(1).BandPass(420 + speed * 0.25, 0.8).Shape(t => 0.7 + 0.3 * Math.Cos(Math.Tau * t / stroke));
        engine.Mix(air, 0.10 + 0.22 * load).Drive(0.7 + 1.1 * load).LowPass(900 + 1500 * load + speed * 0.4).Mix(knock);
        // A little whine of gears and belts holds it together.
        engine.Hum(speed / 60.0 * 21, 0.012 + 0.01 * load).HighPass(32);
        return engine.Level(speed < 700 ? -20 : -19 + 4 * load);
    }

    /// <summary>The starter drags the engine round until it catches.</summary>
    private static Wave Start(EngineKind kind)
    {
        var start = new Wave(2.6, seed: kind.Seed);
        var whirr = new Wave(1.3, seed: kind.Seed + 1);
        whirr.Hum(410, 0.3).Hum(823, 0.16).Hum(1236, 0.08).Noise(0.05).LowPass(2600);
        whirr.Shape(t => Math.Min(1, t * 12) * Math.Min(1, (1.3 - t) * 8) * (0.75 + 0.25 * Math.Sin(Math.Tau * t * 5.2)));
        start.Mix(whirr, 0.55);
        for (double at = 0.18, gap = 0.19; at < 2.55; at += gap)
        {
            bool runs = at > 0.95;
            gap = runs ? Math.Max(120.0 / 750 / kind.Cylinders, gap * 0.86) : 0.19;
            double force = (runs ? 1 : 0.35) * start.Any(0.85, 1.15);
            start.Ring(at, kind.Body, force, 0.022, 0.002, bend: 0.6).Ring(at, kind.Body * 2.9, force * 0.35, 0.012);
            if (runs) start.Ring(at + 0.002, 2100, kind.Knock * 0.12, 0.002, 0.0003);
        }
        return start.Shape(t => t < 2 ? 1 : Math.Max(0, 1 - (t - 2) / 0.6)).Drive(1).HighPass(32).Peak(-4);
    }
}
