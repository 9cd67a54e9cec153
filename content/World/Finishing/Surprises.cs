using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>What happens once, in the last seconds of a film: small things that one tells a friend.</summary>
internal static class Surprises
{
    /// <summary>A fish of one metre leaps on a way of its own, for so many seconds.</summary>
    public static void Leap(Form f, double at, double flight, Func<double, Point> way, double size, Finish? back = null) =>
        f.Moving(Motions.Passing(at, at + flight, way), fish => fish.At((0, 0, 0), () => Carp(fish, back), scale: size));

    /// <summary>Along x, with a golden back unless it has another.</summary>
    public static void Carp(Form f, Finish? back = null)
    {
        Finish gold = (back ?? PipeOrange.Lighter(14)).On(SurfaceKind.Lacquer), pale = Linen.On(SurfaceKind.Lacquer);
        f.Within(Matrix4x4.CreateScale(1, 1, 0.62f), () => f.Use(gold).Limb(f.Coarse ? 6 : 14, ((-0.4, 0.02, 0), 0.03),
            ((-0.26, 0.01, 0), 0.09), ((0, 0, 0), 0.15), ((0.24, 0, 0), 0.13), ((0.42, -0.01, 0), 0.05))
            .Use(pale).Limb(f.Coarse ? 6 : 14, ((-0.24, -0.03, 0), 0.07), ((0, -0.05, 0), 0.125), ((0.28, -0.04, 0), 0.09)));
        f.Use(gold.Lighter(-12)).Side(-0.012, 0.012, 0, (-0.36, 0.02), (-0.62, -0.2), (-0.54, 0.02), (-0.62, 0.24))
            .Side(-0.01, 0.01, 0, (-0.2, 0.1), (0.16, 0.13), (0.06, 0.27), (-0.16, 0.22));
        f.BothSides(() => f.Use(gold.Lighter(-12)).Pane((0.16, -0.04, 0.08), (0, -0.14, 0.24), (-0.06, -0.1, 0.22), (0.04, -0.03, 0.08))
            .Pane((0.04, -0.03, 0.08), (-0.06, -0.1, 0.22), (0, -0.14, 0.24), (0.16, -0.04, 0.08))
            .Use(FrameWhite).Cylinder((0.34, 0.04, 0.045), (0.34, 0.04, 0.068), 0.026, 10, 0).Use(CarBlack)
            .Cylinder((0.34, 0.04, 0.06), (0.34, 0.04, 0.074), 0.014, 8, 0));
    }

    /// <summary>A crown of water that opens and falls, and rings that stay a little longer.</summary>
    /// <param name="water">Of the rings, where it isn't a pond's.</param>
    public static void Splash(Form f, double at, Point place, double size, Finish? water = null)
    {
        const double Rings = 1.8;
        foreach (var (from, until, grown) in new[] { (0.0, 0.12, 0.5), (0.12, 0.5, 1), (0.5, 0.72, 0.6) })
            f.Moving(Motions.Between(at + from, at + until), crown => crown.At(place, () => Crown(crown), scale: size * grown));
        f.Moving(Motions.Between(at, at + Rings), rings => rings.At((place.X, place.Y + 0.01, place.Z), () =>
            rings.Use(water ?? PondWater).Ripple((0, 0, 0), 0.7, 0.8).Ripple((0, 0.002, 0), 1.05, 0.5), scale: size));
    }

    private static void Crown(Form f)
    {
        const int Threads = 11;
        f.Use(SpringWater);
        for (int i = 0; i < Threads; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Threads);
            double aside = 0.8 + i % 3 * 0.25;
            f.Jet((0.12 * cos, 0.02, 0.12 * sin), (aside * cos, 3.4 + i % 4 * 0.35, aside * sin), 0, 0.03, 6);
        }
    }

    /// <summary>Water leaps out of something that is open at the top, or off a floor, and falls to the ground on all sides.</summary>
    /// <param name="wide">Metres from the middle to where it leaps up.</param>
    /// <param name="falls">Metres from there to the ground.</param>
    public static void Overflow(Form f, double at, Point place, double wide, double falls)
    {
        const int Threads = 13;
        foreach (var (from, until, grown) in new[] { (0.0, 0.15, 0.6), (0.15, 0.55, 1), (0.55, 0.8, 0.7) })
            f.Moving(Motions.Between(at + from, at + until), drops => drops.At(place, () =>
            {
                drops.Use(SpringWater);
                for (int i = 0; i < Threads; i++)
                {
                    (double sin, double cos) = Math.SinCos(i * Math.Tau / Threads);
                    double aside = (0.7 + i % 3 * 0.3) * grown;
                    drops.Jet((wide * cos, 0, wide * sin), (aside * cos, (3 + i % 4 * 0.4) * grown, aside * sin), -falls, 0.02, 7);
                }
            }));
    }

    /// <summary>Water runs off somebody who was in it, or below it.</summary>
    /// <param name="high">Metres from the ground to the shoulders.</param>
    public static void Drips(Form f, double high)
    {
        const int Threads = 4;
        f.Use(SpringWater);
        for (int i = 0; i < Threads; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Threads);
            f.Jet((0.2 * cos, high * (0.55 + i % 3 * 0.2), 0.2 * sin), (0.35 * cos, 0.3, 0.35 * sin), 0, 0.01, 2);
        }
    }

    /// <summary>As big as two hands, with its legs drawn in. It looks along +z.</summary>
    public static void Frog(Form f, Finish? back = null)
    {
        Finish green = back ?? LeafLime.Lighter(16).On(SurfaceKind.Lacquer), pale = Linen.On(SurfaceKind.Lacquer);
        int sides = f.Coarse ? 6 : 14;
        f.Use(green).Limb(sides, ((0, 0.06, -0.12), 0.05), ((0, 0.085, -0.02), 0.085), ((0, 0.12, 0.08), 0.075), ((0, 0.12, 0.14), 0.045))
            .Use(pale).Limb(sides, ((0, 0.045, 0), 0.055), ((0, 0.085, 0.09), 0.05));
        foreach (int side in new[] { -1, 1 })
            f.Use(green).Limb(8, ((side * 0.07, 0.07, -0.1), 0.035), ((side * 0.14, 0.08, 0.02), 0.034),
                    ((side * 0.1, 0.015, -0.08), 0.018), ((side * 0.16, 0.01, 0.03), 0.016))
                .Limb(8, ((side * 0.06, 0.09, 0.08), 0.025), ((side * 0.09, 0.01, 0.12), 0.016))
                .Limb(8, ((side * 0.048, 0.17, 0.08), 0.03), ((side * 0.05, 0.2, 0.085), 0.028))
                .Use(FrameWhite).Cylinder((side * 0.052, 0.2, 0.1), (side * 0.054, 0.2, 0.118), 0.02, 10, 0)
                .Use(CarBlack).Cylinder((side * 0.053, 0.2, 0.11), (side * 0.055, 0.2, 0.124), 0.01, 8, 0);
    }

    /// <summary>At a moment those who were busy turn round, or throw up their arms.</summary>
    public static void Reacts(Form f, double at, Action<Form> before, Action<Form> after) =>
        f.Moving(Motions.Between(double.MinValue, at), before).Moving(Motions.Between(at, double.MaxValue), after);

    /// <summary>At a moment somebody who sits at a <see cref="LittleThings.TeaTable"/> leaps up.</summary>
    /// <param name="x">His place at the table.</param>
    /// <param name="yaw">Where he looks then.</param>
    public static void LeapsUp(Form f, double at, double x, double yaw, Action<Form> sits, Action<Form> sees) =>
        f.At((x, 0, -0.85), () => Reacts(f, at, sits, up => up.At((0, 0, -0.5), () => sees(up), yaw: yaw)));

    /// <summary>
    /// At a moment somebody who was busy runs over the floor to where he is needed. When all is over he is back at what he did.
    /// </summary>
    /// <param name="way">From where to where.</param>
    /// <param name="yaw">Where he looks when he is there.</param>
    public static void Hurries(Form f, (double At, double Seconds, double Over) when, (Point From, Point To) way, double yaw,
        (Action<Form> Before, Action<Form> Runs, Action<Form> There) who)
    {
        double arrives = when.At + when.Seconds;
        f.Moving(Motions.Except(when.At, when.Over), before => before.At(way.From, () => who.Before(before)));
        f.Moving(Motions.Passing(when.At, arrives, Motions.Straight(way.From, way.To)), runs =>
            runs.At((0, 0, 0), () => who.Runs(runs), yaw: 90), Figures.RunningStride);
        f.Moving(Motions.Between(arrives, when.Over), there => there.At(way.To, () => who.There(there), yaw: yaw));
    }

    /// <summary>The same for somebody who turns round, by so many degrees each.</summary>
    public static void Reacts(Form f, double at, (Action<Form> Does, double Yaw) before, (Action<Form> Does, double Yaw) after) =>
        Reacts(f, at, calm => calm.At((0, 0, 0), () => before.Does(calm), before.Yaw),
            struck => struck.At((0, 0, 0), () => after.Does(struck), after.Yaw));

    /// <summary>What is thrown lies where it falls until somebody has picked it up.</summary>
    public static void Throw(Form f, double at, Point from, Point to, double height, Action<Form> build)
    {
        const double Flight = 0.75, Lies = 60;
        f.Moving(Motions.During(at, at + Lies, Motions.Sliding(at, at + Flight, Motions.Thrown(from, to, height))), build);
    }

    /// <summary>A kettle at the origin has waited too long: it steams for everybody, and its lid dances on the steam.</summary>
    public static void Boils(Form f, double at)
    {
        const double Steams = 25;
        f.Moving(Motions.During(at, at + Steams, OnSteam(at)), static lid => lid.Use(ShopRed.Lighter(20).On(SurfaceKind.Lacquer))
            .Lathe((0, 0, 0), (0, 1, 0), 24, (0, 0.24), (0.03, 0.25), (0.08, 0.13), (0.1, 0)).Use(Brass)
            .Lathe((0, 0.09, 0), (0, 1, 0), 14, (0, 0.03), (0.04, 0.03), (0.07, 0.055), (0.11, 0.05), (0.13, 0)));
        for (int puff = 0; puff < 3; puff++)
        {
            double grown = 0.8 + 0.6 * puff, begins = at + 0.25 * puff;
            f.Moving(Motions.Between(begins, puff == 2 ? at + Steams : begins + 0.25), steam => Steam(steam, grown));
        }
    }

    /// <summary>Up from the kettle's mouth, and then up and down, tilting to all sides.</summary>
    private static Motion OnSteam(double from)
    {
        const double Mouth = 0.27, High = 0.85, Quick = 4, Hop = 0.11, Tilt = 17; // the lid's metres, its haste, and degrees
        return seconds =>
        {
            double gone = Math.Max(0, seconds - from), risen = 1 - Math.Exp(-Quick * gone);
            return (new(0, (float)(Mouth + risen * (High + Hop * Math.Sin(9 * gone))), 0),
                Turn.About(Vector3.UnitX, (float)(risen * Tilt * Math.Sin(7 * gone)))
                    * Turn.About(Vector3.UnitZ, (float)(risen * Tilt * Math.Cos(5.3 * gone))));
        };
    }

    /// <summary>
    /// A roof does as a kettle's lid does: it rattles, hops higher and higher, and then dances on the steam until somebody takes the kettle
    /// off. The eaves are the origin.
    /// </summary>
    public static Motion LidOfHouse(double at, double until)
    {
        const double Warms = 1.7, High = 1.35, Hop = 0.25, Tilt = 5; // seconds, metres and degrees
        return seconds =>
        {
            if (seconds < at || seconds >= until) return (Vector3.Zero, Quaternion.Identity);
            double gone = seconds - at, share = Math.Min(1, gone / Warms), risen = share * share * share;
            double rattles = 0.1 * share * (1 - risen) * Math.Abs(Math.Sin(13 * gone));
            return (new(0, (float)(rattles + risen * (High + Hop * Math.Sin(7.5 * gone))), 0),
                Turn.About(Vector3.UnitZ, (float)((0.8 * share + Tilt * risen) * Math.Sin(5.3 * gone)))
                    * Turn.About(Vector3.UnitX, (float)(0.6 * Tilt * risen * Math.Cos(6.1 * gone))));
        };
    }

    /// <summary>Steam comes out on all sides between walls and roof, and rises. The walls' top is the origin.</summary>
    /// <param name="half">Of the walls' length and depth.</param>
    public static void SteamsOut(Form f, double at, double until, Flat half)
    {
        const double Each = 1.7, Up = 0.34, Out = 0.5, Seconds = 0.5;
        const int Puffs = 4;
        int number = 0;
        f.Around(Form.Oblong(2 * half.X, 2 * half.Y), (length, _) =>
        {
            for (double x = Each / 2; x < length; x += Each)
            {
                double begins = at + number++ % 4 * 0.2, late = number * 0.37;
                f.At((x, 0.1, 0), () => f.Moving(seconds => seconds < begins || seconds >= until ? null
                    : (new Vector3(0, (float)Up, (float)Out) * (float)((seconds + late) / Seconds % 1), Quaternion.Identity), steam =>
                {
                    steam.Use(Mist);
                    for (int i = 0; i < Puffs; i++)
                        steam.Puff((0, i * Up, i * Out), 0.42 + 0.24 * i, 0.6 - 0.14 * i);
                }));
            }
        });
    }

    /// <summary>Soft puffs that rise from the origin, widen and get thinner.</summary>
    public static void Steam(Form f, double high)
    {
        const int Puffs = 15;
        const double Mouth = 0.24, Narrow = 0.06, Widens = 0.2;
        f.Use(Mist);
        for (int i = 0; i < Puffs; i++)
        {
            double share = (i + 0.5) / Puffs, sways = 0.07 * high * share;
            f.Puff((sways * Math.Sin(i * 2.4), Mouth + high * share, sways * Math.Cos(i * 2.4)), Narrow + Widens * high * share,
                1 - 0.7 * share);
        }
    }

    /// <summary>Something large has come down between two places: dust rolls out from there, widens, and gets thinner.</summary>
    /// <param name="falls">Metres by which it comes down meanwhile.</param>
    public static void Dust(Form f, double at, Point from, Point to, double size, Finish? colour = null, double falls = 0)
    {
        const int Puffs = 9, Stages = 7;
        const double Stage = 0.17;
        for (int stage = 0; stage < Stages; stage++)
        {
            double grown = size * (0.5 + 0.22 * stage), dense = 0.8 * (1 - (double)stage / Stages);
            double fallen = falls * stage / Stages;
            f.Moving(Motions.Between(at + stage * Stage, at + (stage + 1) * Stage), dust =>
            {
                dust.Use(colour ?? Cloud);
                for (int i = 0; i < Puffs; i++)
                {
                    Point place = Form.Between(from, to, (i + 0.5) / Puffs);
                    double wide = grown * (0.8 + i * 5 % 4 * 0.12);
                    (double sin, double cos) = Math.SinCos(i * 2.4);
                    dust.Puff((place.X + 0.3 * grown * sin, place.Y + 0.55 * wide - fallen, place.Z + 0.3 * grown * cos), wide, dense);
                }
            });
        }
    }

    private static readonly Finish Cloud = new(0xC4B496, SurfaceKind.Glass);

    internal static readonly Finish Mist = new(0xE8ECEE, SurfaceKind.Glass);

    /// <summary>Somebody else digs, too: a mole comes up between clods of earth, and it minds its head.</summary>
    /// <param name="greets">Seconds of the film after which it takes off its helmet to whoever looks.</param>
    public static void Mole(Form f, double at, double greets = double.MaxValue) => Mole(f, at, greets, Fur, Helmet, Greeting);

    /// <summary>The same where somebody waters the ground: it has come prepared.</summary>
    /// <param name="opens">Seconds of the film after which it puts up its umbrella.</param>
    public static void MoleInRain(Form f, double at, double opens) => Mole(f, at, opens, PaleFur, static wet =>
    {
        Helmet(wet);
        Patter(wet, 0.34, 0.08);
    }, static dry =>
    {
        Helmet(dry);
        Umbrella(dry);
    });

    private static void Mole(Form f, double at, double acts, Finish fur, Action<Form> before, Action<Form> after)
    {
        const double Digs = 0.5, Stays = 40;
        f.Moving(Motions.During(at, at + Stays, Motions.Sliding(at, at + Digs, Motions.Straight((0, -0.5, 0), (0, 0, 0)))), Molehill);
        f.Moving(Motions.During(at + Digs, at + Stays, Motions.Sliding(at + Digs, at + Digs + 0.25,
            Motions.Straight((0, -0.6, 0), (0, 0.2, 0)))), mole =>
        {
            Digger(mole, fur);
            if (acts < double.MaxValue) Reacts(mole, acts, LeansOnBoth, after);
            else LeansOnBoth(mole);
        });

        void LeansOnBoth(Form leans)
        {
            Hand(leans, 1);
            before(leans);
        }
    }

    private static void Molehill(Form f)
    {
        const int Clods = 34;
        f.Use(GardenSoil).Lathe((0, -0.05, 0), (0, 1, 0), 20, (0, 0.5), (0.1, 0.42), (0.22, 0.24), (0.27, 0));
        for (int i = 0; i < (f.Coarse ? 5 : Clods); i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            double away = 0.16 + 0.4 * Math.Sqrt((double)i / Clods);
            f.At((away * cos, 0.24 - 0.42 * away + i % 3 * 0.02, away * sin), () =>
                Undergrowth.Lump(f, i, GardenSoil.Lighter(i % 4 * 5 - 6), sharp: false, f.Coarse ? 2 : 4), scale: 0.08 + i % 4 * 0.025);
        }
    }

    /// <summary>One sees the pale one's face in the shade, too.</summary>
    private static readonly Finish Fur = new(0x5A4C48, SurfaceKind.Cloth), PaleFur = new(0x8C7466, SurfaceKind.Cloth);

    /// <summary>Half out of its hill, looking along +z, without its helmet. It has its right hand free, to which +x lies.</summary>
    private static void Digger(Form f, Finish fur)
    {
        Finish pink = BlossomRose.On(SurfaceKind.Plastic);
        f.Use(fur).Limb(f.Coarse ? 6 : 16, ((0, -0.2, -0.03), 0.16), ((0, 0.05, 0), 0.17), ((0, 0.2, 0.03), 0.13))
            .Limb(f.Coarse ? 6 : 14, ((0, 0.2, 0.04), 0.11), ((0, 0.19, 0.17), 0.065), ((0, 0.18, 0.23), 0.035))
            .Use(pink).Limb(8, ((0, 0.183, 0.25), 0.022), ((0, 0.183, 0.275), 0.02));
        foreach (int side in new[] { -1, 1 })
            f.Use(CarBlack).Cylinder((side * 0.055, 0.235, 0.125), (side * 0.062, 0.24, 0.14), 0.012, 8, 0);
        Hand(f, -1);
    }

    /// <summary>It lies on the clods.</summary>
    private static void Hand(Form f, int side)
    {
        f.Use(BlossomRose.On(SurfaceKind.Plastic)).Limb(8, ((side * 0.15, 0.02, 0.08), 0.04), ((side * 0.22, 0.02, 0.15), 0.05));
        for (int claw = -1; claw < 2; claw++)
            f.Limb(5, ((side * 0.22 + claw * 0.03, 0.02, 0.17), 0.016), ((side * 0.23 + claw * 0.045, -0.02, 0.23), 0.005));
    }

    private static void Helmet(Form f) => f.Use(OstrinYellow.On(SurfaceKind.Plastic))
        .Lathe((0, 0.25, 0.02), (0, 1, -0.1), f.Coarse ? 8 : 20, (0, 0.17), (0.015, 0.17),
            (0.02, 0.125), (0.07, 0.11), (0.11, 0.06), (0.12, 0)).Beam((0, 0.31, 0.12), (0, 0.365, 0), 0.035, 0.03);

    /// <summary>Water that falls on something so high and wide, and jumps off it on all sides.</summary>
    private static void Patter(Form f, double high, double wide)
    {
        const int Ways = 22;
        const double Thin = 0.004, Outwards = 0.3, Over = 0.06;
        f.Use(SpringWater);
        for (int i = 0; i < (f.Coarse ? 0 : Ways); i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Ways);
            double hops = 0.7 + i % 4 * 0.15, near = 0.2 * wide + i % 3 * 0.2 * wide;
            f.Drip((wide * cos, high, wide * sin), (Outwards * cos, 0.1, Outwards * sin), 0, Thin)
                .Drip((near * cos, high + Over, near * sin), (Outwards * cos, hops, Outwards * sin), high, Thin);
        }
    }

    /// <summary>Red and white, over the helmet. Whoever holds it twirls it.</summary>
    private static void Umbrella(Form f)
    {
        const int Gores = 10;
        const double Rim = 0.38, Bend = 0.46, Top = 0.51, Radius = 0.38, Inner = 0.22, Twirl = 3.5;
        Point paw = (0.24, 0.2, 0.1), middle = (0.06, 0, 0.05);
        f.Use(PaleFur).Limb(f.Coarse ? 5 : 10, ((0.13, 0.08, 0.04), 0.05), (paw, 0.035)).Use(BlossomRose.On(SurfaceKind.Plastic))
            .Limb(8, (paw, 0.04), ((0.25, 0.25, 0.1), 0.035))
            .Use(WoodDark).Beam((0.25, 0.12, 0.1), (middle.X, Top + 0.05, middle.Z), 0.018);
        f.At(middle, () => f.Moving(Motions.Turning(Twirl), Canopy)).At(middle, () => Patter(f, Rim, Radius));

        static void Canopy(Form f)
        {
            double wide = Math.Tan(Math.PI / Gores), half = Radius * wide, inner = Inner * wide;
            for (int i = 0; i < Gores; i++)
                f.At((0, 0, 0), () => f.Use((i % 2 == 0 ? ShopRed.Lighter(16) : FrameWhite).On(SurfaceKind.Cloth))
                    .Pane((-half, Rim, Radius), (half, Rim, Radius), (inner, Bend, Inner), (-inner, Bend, Inner))
                    .Pane((half, Rim - 0.005, Radius), (-half, Rim - 0.005, Radius), (-inner, Bend - 0.005, Inner),
                        (inner, Bend - 0.005, Inner))
                    .Patch((-inner, Bend, Inner), (inner, Bend, Inner), (0, Top, 0))
                    .Patch((inner, Bend - 0.005, Inner), (-inner, Bend - 0.005, Inner), (0, Top - 0.005, 0)),
                    yaw: i * 360.0 / Gores);
        }
    }

    /// <summary>The helmet high in one paw.</summary>
    private static void Greeting(Form f)
    {
        Point shoulder = (0.13, 0.1, 0.04), paw = (0.27, 0.36, 0.08);
        f.Use(Fur).Limb(f.Coarse ? 5 : 10, (shoulder, 0.05), (paw, 0.035)).Use(BlossomRose.On(SurfaceKind.Plastic))
            .Limb(8, (paw, 0.04), ((0.29, 0.42, 0.09), 0.035));
        f.At((0.3, 0.17, 0.07), () => Helmet(f), roll: -14);
    }
}
