using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>Several people at once, with what has brought them together. `seed` decides who they are.</summary>
internal static class Gatherings
{
    /// <summary>Tables in a row along x, 3.4 m apart, most of them taken.</summary>
    public static void Cafe(Form f, int seed, int tables, Finish cloth)
    {
        for (int i = 0; i < tables; i++)
            f.At((i * 3.4, 0, i % 2 * 0.8), () =>
            {
                Furniture.Table(f, cloth, hasShade: (i + seed) % 3 != 1);
                if (i % 4 != 3) f.At((0, 0, 0), () => f.At((0, 0, 0.74), () => Figures.Sit(f, seed + i * 2), yaw: 180), yaw: 20);
                if (i % 3 != 1) f.At((0, 0, 0), () => f.At((0, 0, 0.74), () => Figures.Sit(f, seed + i * 5 + 1), yaw: 180), yaw: 140);
                f.At((0.1, 0.74, 0), () => Lights.Candle(f));
            }, yaw: i * 31 % 60);
    }

    /// <summary>
    /// Side by side along x, looking at what happens towards +z; children cheer. When somebody races past they lean out to see him, and
    /// everybody shouts.
    /// </summary>
    public static void Crowd(Form f, int seed, double length, bool atRace = false)
    {
        double turned = atRace ? 26 : 14;
        var dice = new Dice(seed);
        int number = seed;
        for (double x = 0.3; x < length; x += dice.Between(0.6, 1.1))
        {
            int who = number++;
            f.At((x, 0, dice.Between(-0.35, 0.2)), () => Spectator(f, who, atRace), yaw: dice.Between(-turned, turned));
        }
    }

    private static void Spectator(Form f, int who, bool atRace)
    {
        bool isChild = who % 5 == 2;
        if (atRace && isChild) Figures.UrgingChild(f, who);
        else if (atRace) Figures.Urge(f, who);
        else if (isChild) Figures.CheeringChild(f, who);
        else if (who % 3 == 0) Figures.Cheer(f, who);
        else Figures.Watch(f, who);
    }

    /// <summary>A child that waits, comes running once while a film looks, and is glad to have arrived.</summary>
    /// <param name="from">Seconds of the film.</param>
    public static void ComesRunning(Form f, int who, double from, double until, params Point[] way) =>
        Runs(f, from, until, way, waits => Figures.CheeringChild(waits, who), runs => Figures.RunningChildOn(runs, who),
            stays => Figures.CheeringChild(stays, who));

    /// <summary>Somebody stands there, runs once while a film looks, and stays where that has led.</summary>
    /// <param name="back">Degrees by which he has turned round when he is there.</param>
    public static void Runs(Form f, double from, double until, Point[] way, Action<Form> waits, Action<Form> runs, Action<Form> stays,
        double back = 0) => f.Moving(Motions.Going(from, until, Motions.Over(way)), one =>
        {
            one.Moving(Motions.Between(double.MinValue, from), before => Ahead(before, () => waits(before)));
            one.Moving(Motions.Between(from, until), on => Ahead(on, () => runs(on)), Figures.RunningStride);
            one.Moving(Motions.Between(until, double.MaxValue), there =>
                there.At((0, 0, 0), () => Ahead(there, () => stays(there)), yaw: back));
        });

    /// <summary>What moves goes along x, and people look along z.</summary>
    private static void Ahead(Form f, Action figure) => f.At((0, 0, 0), figure, yaw: 90);

    /// <summary>On a blanket in the grass.</summary>
    public static void Picnic(Form f, int seed)
    {
        f.Use(seed % 2 == 0 ? ShopRed.On(SurfaceKind.Cloth) : TrevaBlue.On(SurfaceKind.Cloth)).Block((-1.1, 0, -0.8), (1.1, 0.07, 0.8));
        f.Use(Sailcloth).Floor(-1.1, -0.1, 1.1, 0.1, 0.075).Floor(-0.1, -0.8, 0.1, 0.8, 0.075);
        f.Use(WoodPale).Box((0.3, 0.07, -0.3), (0.75, 0.34, 0.05), 0.03);
        f.At((-0.7, 0, -0.4), () => Figures.Sit(f, seed, 0.06), yaw: 40).At((0.2, 0, 0.5), () => Figures.KneelingChild(f, seed), yaw: 200);
    }

    /// <summary>A grand piano, open towards +z, and who plays it, on a stool at its left.</summary>
    public static void AtPiano(Form f, int who)
    {
        Treasures.OpenPiano(f);
        f.Use(CarBlack).Box((-1.66, 0, -0.28), (-1.34, 0.47, 0.28), 0.01);
        f.At((-1.5, 0, 0), () => Figures.PlayPiano(f, who), yaw: 90);
    }

    /// <summary>A couple on a bench.</summary>
    public static void OnBench(Form f, int seed)
    {
        Furniture.Bench(f);
        f.At((-0.42, 0, 0), () => Figures.Sit(f, seed));
        if (seed % 3 != 0) f.At((0.4, 0, 0), () => Figures.Sit(f, seed + 5));
    }
}
