namespace Kr.Content.Sounds;

/// <summary>Hydraulics, steel, brakes and all else that a machine makes heard besides its engine.</summary>
public static class MachineSounds
{
    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
    [
        ("Sound/machines/hydraulics", Hydraulics), ("Sound/machines/hydraulics_end", HydraulicsEnd), ("Sound/machines/swing", Swing),
        ("Sound/machines/horn_air", () => Horn(1800, 277, 349, 415)), ("Sound/machines/horn_low", () => Horn(2200, 330, 415)),
        ("Sound/machines/horn_small", () => Horn(2600, 415, 523)), ("Sound/machines/reverse_beeper", Beeper),
        ("Sound/machines/shift", Shift), ("Sound/machines/brake", Brake), ("Sound/machines/jake_brake", JakeBrake),
        ("Sound/machines/turbo", Turbo),
        ("Sound/machines/fan", Fan), ("Sound/machines/skid", Skid), ("Sound/machines/track_squeal", TrackSqueal),
        ("Sound/machines/drag_hard", () => Drag(1500, 0.5)), ("Sound/machines/drag_soft", () => Drag(450, 0)),
        ("Sound/machines/scratch", Scratch), ("Sound/machines/strain", Strain),
        ("Sound/machines/wind", Wind), ("Sound/machines/winch", Winch), ("Sound/machines/mill", Mill),
        .. Series("bump", 4, i => Thud(64 + 9 * i, 0.07 + 0.01 * (i % 2), 200 + i)),
        .. Series("shackle", 3, Shackle), .. Series("ratchet", 3, Ratchet), .. Series("strap", 3, Strap),
        .. Series("track_clack", 4, i => Steel(310 + 37 * i, 0.03, 0.10, 40 + i)),
        .. Series("bucket_soft", 3, i => Thud(85 - 8 * i, 0.07, 50 + i)),
        .. Series("bucket_hard", 3, i => Steel(170 + 26 * i, 0.14, 0.5, 60 + i)),
        .. Series("impact_soft", 3, i => Thud(62 + 7 * i, 0.10, 70 + i)),
        .. Series("impact_medium", 3, i => Crash(140 + 19 * i, 0.4, 80 + 5 * i)),
        .. Series("impact_hard", 3, i => Crash(95 + 16 * i, 1, 100 + 5 * i)),
        .. Series("impact_echo", 4, Echo), .. Series("rubble", 3, Rubble),
        ("Sound/machines/drum", Drum), ("Sound/machines/auger", Auger),
    ];

    private static IEnumerable<(string, Func<Wave>)> Series(string name, int count, Func<int, Wave> make) =>
        Enumerable.Range(0, count).Select(i => ($"Sound/machines/{name}_{i + 1}", (Func<Wave>)(() => make(i))));

    /// <summary>
    /// Two pumps of nine pistons each, a little apart in speed, so that they sing against each other; and oil that rushes through valves.
    /// </summary>
    private static Wave Hydraulics()
    {
        const double Seconds = 4;
        var pumps = new Wave(Seconds, loops: true, 5);
        double[] pistons = [.. Enumerable.Range(0, 9).Select(_ => pumps.Any(0.85, 1.15))];
        foreach (int turns in new[] { 120, 122 })
            for (int i = 0; i < turns * 9; i++) pumps.Push(i * Seconds / (turns * 9), pistons[i % 9]);
        pumps.HighPass(150).LowPass(330, 0.6).LowPass(900, 0.6);
        Wave oil = new Wave(Seconds, loops: true, 6).Noise(1).BandPass(1300, 0.6).LowPass(2600)
            .Shape(static t => 0.85 + 0.15 * Math.Sin(Math.Tau * t * 1.5));
        return pumps.To(1).Mix(oil.To(0.5)).Dense(-17);
    }

    /// <summary>
    /// Cylinders that push against what doesn't give way: the pumps growl, and oil squeals through the valve that spares them.
    /// </summary>
    private static Wave Strain()
    {
        const double Seconds = 7;
        Wave growl = new(Seconds, loops: true, 260), squeal = new Wave(Seconds, loops: true, 262).Noise(1).BandPass(1450, 45);
        for (int i = 0; i < 31 * 9 * Seconds; i++) growl.Push(i / 279.0, i % 9 == 0 ? 1.6 : growl.Any(0.6, 1.1));
        growl.HighPass(190).LowPass(620, 0.8).Times(EarthSounds.Unrest(Seconds, 263, 9), 1, 1);
        squeal.To(1).Mix(new Wave(Seconds, loops: true, 264).Noise(1).BandPass(2900, 35).To(0.4))
            .Times(EarthSounds.Unrest(Seconds, 265, 2), 2, 0.6);
        return growl.To(1).Mix(squeal.To(0.35)).Dense(-18.5);
    }

    private static Wave HydraulicsEnd()
    {
        var end = new Wave(0.35, seed: 7).Noise(1).BandPass(900, 1.2).Shape(t => Math.Exp(-t / 0.07));
        return end.Ring(0.005, 92, 0.8, 0.04, 0.002, 0.4).Peak(-8);
    }

    /// <summary>A ring of teeth that a small pinion runs round.</summary>
    private static Wave Swing()
    {
        var teeth = new Wave(3, loops: true, 8);
        for (int i = 0; i < 66 * 3; i++) teeth.Push(i / 66.0 + teeth.Any(0, 0.0012), teeth.Any(0.6, 1.3));
        Wave rumble = new Wave(3, loops: true, 9).Noise(1).BandPass(240, 0.7);
        return teeth.BandPass(380, 1.2).LowPass(1300).To(1).Mix(rumble.To(0.8)).Dense(-18);
    }

    /// <summary>A drum on which wire rope winds up, strand beside strand, and the gear that turns it.</summary>
    private static Wave Winch()
    {
        const double Seconds = 3;
        Wave gear = new(Seconds, loops: true, 210), rope = new(Seconds, loops: true, 211);
        for (int i = 0; i < 90 * 3; i++) gear.Push(i / 90.0 + gear.Any(0, 0.0008), gear.Any(0.7, 1.2));
        for (int i = 0; i < 13 * 3; i++)
            rope.Ring(i / 13.0 + rope.Any(0, 0.012), rope.Any(520, 980), rope.Any(0.2, 1), 0.02, 0.003, 0.1);
        Wave rush = new Wave(Seconds, loops: true, 212).Noise(1).BandPass(700, 0.6);
        return gear.BandPass(540, 1.5).To(1).Mix(rope.To(0.7)).Mix(rush.To(0.5)).Hum(118, 0.4).LowPass(3000).Dense(-18);
    }

    /// <summary>A forged ring that falls into its hook, and settles.</summary>
    private static Wave Shackle(int number)
    {
        var shackle = new Wave(0.8, seed: 220 + number);
        foreach (var (at, volume) in new[] { (0.0, 1.0), (0.07 + 0.02 * number, 0.5), (0.16 + 0.03 * number, 0.25) })
            shackle.Mix(Steel(330 + 45 * number, 0.07, 0.6, 223 + number), volume, at);
        return shackle.Peak(-4);
    }

    /// <summary>A lever that is pulled three times: the pawl falls from tooth to tooth, and the strap creaks.</summary>
    private static Wave Ratchet(int number)
    {
        var ratchet = new Wave(1.5, seed: 230 + number);
        for (int pull = 0; pull < 3; pull++)
            for (int tooth = 0; tooth < 6; tooth++)
                ratchet.Mix(Steel(640 + 30 * number, 0.012, 0.5, 233 + tooth), ratchet.Any(0.5, 1),
                    pull * 0.42 + tooth * (0.03 + 0.005 * pull));
        return ratchet.Peak(-5);
    }

    /// <summary>The lever opens, and the strap falls on the deck.</summary>
    private static Wave Strap(int number)
    {
        Wave strap = new Wave(0.9, seed: 240 + number).Mix(Steel(560 + 40 * number, 0.03, 0.5, 243 + number));
        Wave slap = new Wave(0.3, seed: 246 + number).Noise(1).BandPass(420, 0.6).Shape(static t => Math.Exp(-t / 0.04));
        return strap.Mix(slap, 0.9, 0.24 + 0.03 * number).Peak(-5);
    }

    private static Wave Horn(double brightness, params double[] pitches) => Horn(0.9, brightness, pitches);

    /// <summary>Two or three reeds or discs that sound together.</summary>
    internal static Wave Horn(double seconds, double brightness, double[] pitches)
    {
        var horn = new Wave(seconds, seed: 3);
        foreach (double pitch in pitches)
            for (int i = 1; i < 16; i++) horn.Hum(pitch * i, 0.5 / Math.Pow(i, 0.9), i * 0.7);
        return horn.LowPass(brightness, 1.2).Dense(-8).Shape(t => Math.Min(1, t / 0.04) * Math.Min(1, (seconds - t) / 0.1));
    }

    private static Wave Beeper() =>
        new Wave(1, loops: true).Hum(1180, 0.8).Hum(2360, 0.12).Shape(t => Math.Clamp(Math.Min(t, 0.5 - t) / 0.012, 0, 1)).Peak(-10);

    private static Wave Shift()
    {
        var hiss = new Wave(0.4, seed: 4).Noise(1).HighPass(1800).Shape(t => Math.Exp(-t / 0.06) * Math.Min(1, t / 0.01));
        return hiss.Ring(0, 140, 1.6, 0.02, 0.001, 0.5).Ring(0.012, 820, 0.3, 0.008).Peak(-10);
    }

    private static Wave Brake() =>
        new Wave(2, loops: true, 12).Noise(1).BandPass(2300, 1.3)
            .Mix(new Wave(2, loops: true, 13).Hum(1730, 0.05).Hum(1742, 0.05)).Peak(-12);

    /// <summary>Air that the cylinders have pressed together bangs into the pipe: six times in two turns, at 1200 a minute.</summary>
    private static Wave JakeBrake()
    {
        var brake = new Wave(2, loops: true, 14);
        for (int i = 0; i < 120; i++) brake.Push(i / 60.0 + brake.Any(0, 0.0005), brake.Any(0.85, 1.15));
        return brake.LowPass(420).Pipe(0.7, 0.4, 0.3).Pipe(3.1, 0.5, 0.35).To(0.5).Drive(1.5).HighPass(40).Level(-18);
    }

    /// <summary>Blades that sing, a little unsteadily, in the air that they press together.</summary>
    private static Wave Turbo()
    {
        const double Seconds = 3;
        Wave blades = new Wave(Seconds, loops: true, 14).Noise(1).BandPass(2500, 70).To(1)
            .Mix(new Wave(Seconds, loops: true, 18).Noise(1).BandPass(5000, 60).To(0.25));
        return blades.Mix(new Wave(Seconds, loops: true, 15).Noise(1).BandPass(2900, 1).To(0.7)).Dense(-21);
    }

    private static Wave Fan()
    {
        var fan = new Wave(2, loops: true, 16).Noise(1).BandPass(330, 0.9);
        return fan.Shape(t => 0.8 + 0.2 * Math.Sin(Math.Tau * t * 28)).Hum(112, 0.12).Peak(-13);
    }

    private static Wave Skid()
    {
        var skid = new Wave(2, loops: true, 17).Noise(1).BandPass(950, 4);
        return skid.Mix(new Wave(2, loops: true, 18).Noise(1).BandPass(1900, 7), 0.5).Drive(1.5).Peak(-8);
    }

    /// <summary>Dry pins and shoes that sing a little, each at its own pitch.</summary>
    private static Wave TrackSqueal()
    {
        var squeal = new Wave(3, loops: true, 19);
        for (int i = 0; i < 22; i++)
            squeal.Ring(squeal.Any(0, 3), squeal.Any(780, 1900), squeal.Any(0.1, 0.4), 0.08, 0.05, squeal.Any(-0.03, 0.05));
        var rattle = new Wave(3, loops: true, 20);
        for (int i = 0; i < 42; i++)
            rattle.Ring(i / 14.0 + rattle.Any(0, 0.008), rattle.Any(240, 520), rattle.Any(0.5, 1), 0.018).Ring(i / 14.0, 105, 0.9, 0.02);
        return rattle.Mix(squeal, 0.35).Mix(new Wave(3, loops: true, 21).Noise(1).BandPass(600, 0.7), 0.18).LowPass(3200).Dense(-17);
    }

    private static Wave Drag(double pitch, double ring)
    {
        var drag = new Wave(2, loops: true, 22).Noise(1).BandPass(pitch, 0.8);
        for (int i = 0; i < 60 * ring; i++) drag.Ring(drag.Any(0, 2), drag.Any(500, 2400), drag.Any(0.1, 0.5), 0.02);
        return drag.Shape(t => 0.75 + 0.25 * Math.Sin(Math.Tau * t * 4.5)).Peak(-8);
    }

    /// <summary>A corner of steel that catches and tears over stone.</summary>
    private static Wave Scratch()
    {
        var scratch = new Wave(0.45, seed: 23).Noise(1).BandPass(2100, 2).Shape(static t => Math.Min(1, t / 0.02) * Math.Exp(-t / 0.1));
        for (int i = 0; i < 14; i++) scratch.Ring(scratch.Any(0, 0.2), scratch.Any(1400, 3600), scratch.Any(0.1, 0.4), 0.015);
        return scratch.Peak(-10);
    }

    /// <summary>Air that breaks on mirrors and edges, over the roar of tyres.</summary>
    private static Wave Wind()
    {
        Wave wind = new Wave(6, loops: true, 24).Noise(1).BandPass(420, 0.6);
        Wave gust = new Wave(6, loops: true, 25).Noise(1).BandPass(900, 1.2).Shape(static t => 0.5 + 0.5 * Math.Sin(Math.Tau * t / 3));
        Wave tyres = new Wave(6, loops: true, 26).Noise(1).BandPass(190, 0.8);
        return tyres.To(1).Mix(wind.To(0.7)).Mix(gust.To(0.35)).Shape(static t => 0.92 + 0.08 * Math.Cos(Math.Tau * t / 2)).Dense(-16);
    }

    private static Wave Thud(double pitch, double decay, int seed)
    {
        var thud = new Wave(decay * 6, seed: seed).Noise(1).LowPass(pitch * 7).Shape(t => Math.Exp(-t / (decay * 0.5)));
        return thud.Ring(0, pitch, 2.2, decay, 0.002, 0.5).Peak(-5);
    }

    /// <summary>A plate or bar that is struck: its tones do not fit together, and the high ones die first.</summary>
    private static Wave Steel(double pitch, double decay, double clang, int seed)
    {
        var steel = new Wave(Math.Min(1.4, decay * 7 + 0.1), seed: seed);
        foreach (var (ratio, share) in new[] { (1.0, 1.0), (2.76, 0.6), (4.1, 0.42), (5.4, 0.36), (7.3, 0.24), (8.9, 0.18), (11.6, 0.12),
            (15.3, 0.10), (19.8, 0.07) })
            steel.Ring(0, pitch * ratio * steel.Any(0.98, 1.02), share * (ratio > 1 ? clang + 0.3 : 1), decay / Math.Sqrt(ratio), 0.0006);
        steel.Mix(new Wave(0.05, seed: seed + 1).Noise(1).HighPass(900).Shape(t => Math.Exp(-t / 0.006)), 0.5 * clang);
        return steel.Ring(0, pitch * 0.45, 1.2, decay * 0.6, 0.001, 0.5).LowPass(6500).Peak(-5);
    }

    /// <summary>Sheets and frames give way: it booms, crumples, and pieces drop down afterwards.</summary>
    /// <param name="force">0 to 1.</param>
    private static Wave Crash(double pitch, double force, int seed)
    {
        double length = 0.6 + 0.8 * force, gives = 0.05 + 0.08 * force;
        Wave crumple = new Wave(length, seed: seed).Noise(1).BandPass(700, 0.5).Shape(t => Math.Min(1, t / 0.004) * Math.Exp(-t / gives));
        Wave crash = new Wave(length, seed: seed + 1).Mix(Steel(pitch, 0.08 + 0.14 * force, 0.3 + 0.5 * force, seed + 2))
            .Mix(Thud(64, 0.1, seed + 3), 0.6).Mix(crumple, 0.9);
        for (int i = 0; i < 20 + 40 * force; i++)
            crash.Mix(Brick(crash.Any(0, 0.8), seed + 4 + i), crash.Any(0.02, 0.1), crash.Any(0.1, length - 0.1));
        return crash.HighPass(45).Dense(-8.6 - 2 * force);
    }

    /// <summary>Bricks, plaster and glass come down, the most and the biggest first; then less and less trickles after them.</summary>
    private static Wave Rubble(int number)
    {
        const double Seconds = 3.4, Fading = 0.8, Last = 2.7;
        const int Pieces = 190;
        var rubble = new Wave(Seconds, seed: 280 + number);
        for (int i = 0; i < Pieces; i++)
        {
            double at = 0.14 + Math.Min(Last, -Fading * Math.Log(rubble.Any(0.005, 1))), size = rubble.Any(0, 1) * Math.Exp(-at / 1.6);
            rubble.Mix(Brick(size, 300 + 200 * number + i), rubble.Any(0.3, 1) * (0.25 + size), at);
        }
        Wave dust = new Wave(Seconds, seed: 284 + number).Noise(1).BandPass(1900, 0.35)
            .Shape(static t => Math.Min(1, t / 0.08) * Math.Exp(-t / 0.8));
        return rubble.To(1).Mix(dust.To(0.55)).HighPass(60).Shape(static t => Math.Min(1, (Seconds - t) / 0.5)).Dense(-17.5);
    }

    /// <summary>It has no pitch: it cracks, grinds and lies.</summary>
    /// <param name="size">0 a crumb to 1 a lump of wall.</param>
    private static Wave Brick(double size, int seed)
    {
        double lasts = 0.006 + 0.035 * size;
        return new Wave(lasts * 6, seed: seed).Noise(1).BandPass(3800 * Math.Pow(0.07, size), 0.5)
            .Shape(t => Math.Min(1, t / 0.001) * Math.Exp(-t / lasts)).Peak(0);
    }

    /// <summary>What walls near and far send back of a crash: duller with each way, until it is lost.</summary>
    private static Wave Echo(int number)
    {
        const double Seconds = 2.2, Fading = 0.32;
        Wave crash = Crash(100 + 11 * number, 1, 150 + 5 * number).LowPass(3200, 0.5).HighPass(160, 0.6);
        Wave dull = crash.Copy().LowPass(1000, 0.5);
        var echo = new Wave(Seconds, seed: 170 + number);
        for (double at = 0.045; at < 1.3; at += echo.Any(0.02, 0.075))
        {
            double force = Math.Exp(-at / Fading);
            echo.Mix(crash, force * force * echo.Any(-1, 1), at).Mix(dull, force * echo.Any(-1, 1), at + 0.01);
        }
        return echo.Shape(static t => Math.Min(1, (Seconds - t) / 0.4)).Dense(-20);
    }

    /// <summary>
    /// Hundreds of hard teeth tear a road to pieces, which rattle through their housing. Now they meet old asphalt, now stones.
    /// </summary>
    private static Wave Mill()
    {
        const double Seconds = 11;
        const int Teeth = 84, Chatters = 17;
        Wave teeth = new(Seconds, loops: true, 250), pieces = new(Seconds, loops: true, 251), chatter = new(Seconds, loops: true, 253);
        for (int i = 0; i < Teeth * Seconds; i++) teeth.Push(i / (double)Teeth + teeth.Any(0, 0.004), teeth.Any(0.4, 1.4));
        for (int i = 0; i < 80 * Seconds; i++)
            pieces.Ring(pieces.Any(0, Seconds), pieces.Any(260, 1800), pieces.Any(0.1, 0.6), pieces.Any(0.005, 0.02), 0.001, 0.3);
        for (int i = 0; i < Chatters; i++)
        {
            double at = chatter.Any(0, Seconds), steel = chatter.Any(700, 1300);
            for (int k = 0; k < 12; k++, at += 3.0 / Teeth)
                chatter.Ring(at, steel * chatter.Any(0.8, 1.25), chatter.Any(0.5, 1), 0.009)
                    .Ring(at, steel * chatter.Any(2.3, 3.2), 0.5, 0.006);
        }
        Wave tearing = new Wave(Seconds, loops: true, 252).Noise(1).BandPass(900, 0.5);
        return tearing.To(1).Mix(teeth.BandPass(420, 0.9).To(0.8)).Mix(pieces.To(0.6)).Times(EarthSounds.Unrest(Seconds, 254, 0.9), 0.62, 1)
            .Mix(chatter.To(0.95)).LowPass(4500).Dense(-15);
    }

    /// <summary>Weights that whirl round in a drum, and all that is loose on the machine and rattles with it.</summary>
    private static Wave Drum()
    {
        const double Seconds = 6;
        const int Turns = 28;
        Wave drum = new(Seconds, loops: true, 130), rattle = new(Seconds, loops: true, 132);
        double[] loose = [232, 318, 437, 560, 745];
        for (int i = 0; i < Turns * Seconds; i++)
        {
            double at = i / (double)Turns;
            drum.Ring(at, 56, 1, 0.02, 0.003, 0.3);
            foreach (double pitch in loose)
                rattle.Ring(at + rattle.Any(0, 0.012), pitch * rattle.Any(0.98, 1.02), Math.Pow(rattle.Any(0, 1), 2), 0.011, 0.0006);
        }
        Wave ground = new Wave(Seconds, loops: true, 131).Noise(1).BandPass(210, 0.8);
        rattle.Times(EarthSounds.Unrest(Seconds, 133, 3), 1, 1);
        return drum.To(1).Mix(ground.To(0.35)).Mix(rattle.To(0.8)).LowPass(1800).Dense(-16.5);
    }

    /// <summary>Gears that grind under load, and stones that the screw crushes against its casing.</summary>
    private static Wave Auger()
    {
        const double Seconds = 3;
        var gears = new Wave(Seconds, loops: true, 140);
        for (int i = 0; i < 48 * 3; i++) gears.Push(i / 48.0 + gears.Any(0, 0.0015), gears.Any(0.5, 1.3));
        var stones = new Wave(Seconds, loops: true, 141).Noise(0.5).BandPass(420, 0.6);
        for (int i = 0; i < 70; i++)
            stones.Ring(stones.Any(0, Seconds), stones.Any(300, 1900), stones.Any(0.1, 0.7), stones.Any(0.006, 0.03), 0.001, 0.3);
        Wave drone = new Wave(Seconds, loops: true, 142).Hum(48, 0.5).Hum(96, 0.25).Hum(64, 0.2);
        return gears.BandPass(260, 1.1).To(1).Mix(stones.To(0.9)).Mix(drone.To(0.6)).LowPass(3400).Dense(-15);
    }
}
