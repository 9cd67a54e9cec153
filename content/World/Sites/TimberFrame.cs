using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// A house of timber walls as it goes up: each method draws only what is new, and builds in what the player has set before. For two storeys
/// with the eaves to the street.
/// </summary>
internal sealed class TimberFrame(Building b)
{
    private const double WallHeight = 2.7;

    /// <summary>Walls for the player: as many as a flatbed brings at once.</summary>
    private const int OpenWalls = 2;

    private readonly double w = b.Width / 2, d = b.Depth / 2, first = b.FloorOf(1);

    /// <summary>Those for the player: the ones nearest to the street and the cargo.</summary>
    public Slot[] Walls { get; } = [.. WallsOf(b, 0).Take(OpenWalls)];

    public Slot[] Trusses => [.. TrussPlaces.Take(2)];

    /// <summary>Where the walls' own floor ends and the next begins.</summary>
    public float Floor => (float)first;

    /// <summary>Height of the board on the ridge.</summary>
    public float Ridge => (float)(TrussFoot + Goods.All[Goods.Truss].Height + 0.12);

    private static double HalfTruss => Goods.All[Goods.Truss].Length / 2;

    private double TrussFoot => b.Height + Math.Max(0, d - HalfTruss) * Goods.All[Goods.Truss].Height / HalfTruss;

    /// <summary>From the middle outwards.</summary>
    private IEnumerable<Slot> TrussPlaces => Methods.Spread(b.Width - 0.2, 1.25).OrderBy(Math.Abs)
        .Select(x => new Slot(Goods.Truss, (x, TrussFoot, 0), 90));

    private static IEnumerable<Slot> WallsOf(Building b, int storey) =>
        Methods.Along(b.Footprint, Goods.TimberWall, b.FloorOf(storey), 0.15).OrderByDescending(static wall => wall.At.X + wall.At.Z);

    /// <summary>The raft, and the other walls.</summary>
    public void Ground(Form f)
    {
        f.Use(Concrete).SolidBlock((-w - 0.4, -0.5, -d - 0.4), (w + 0.4, 0.03, d + 0.4));
        Corners(f, 0);
        Progress.Pieces(WallsOf(b, 0).Skip(OpenWalls))(f);
    }

    public void Upstairs(Form f)
    {
        Progress.Pieces(Walls)(f);
        f.Use(Larch).SolidBlock((-w - 0.3, WallHeight, -d - 0.3), (w + 0.3, first, d + 0.3));
        Corners(f, first);
        Progress.Pieces(WallsOf(b, 1).Skip(4))(f);
        Falsework.Scaffold(f, b, b.Height);
    }

    public void Trussed(Form f)
    {
        Progress.Pieces(WallsOf(b, 1).Take(4))(f);
        f.Use(Larch).SolidBlock((-w - 0.3, first + WallHeight, -d - 0.3), (w + 0.3, b.Height, d + 0.3)).Use(Timber).BothSides(() =>
        {
            f.SolidBlock((-w, b.Height, HalfTruss - 0.3), (w, TrussFoot + 0.01, HalfTruss - 0.15));
            foreach (Slot truss in TrussPlaces)
                f.Beam((truss.At.X, TrussFoot + 0.08, HalfTruss), (truss.At.X, b.Height - 0.15, d + 0.45), 0.1, 0.18);
        });
        Progress.Pieces(TrussPlaces.Skip(2))(f);
    }

    /// <summary>A board on the ridge for the tree that every new roof gets.</summary>
    public void Topped(Form f)
    {
        double top = Ridge;
        Progress.Pieces(Trusses)(f);
        f.Use(WoodPale).SolidBlock((-0.8, top - 0.1, -0.7), (0.8, top, 0.7)).BothSides(() =>
            f.Use(Timber).Beam((-0.6, top - 0.1, 0.6), (-0.6, top - 0.75, 0.85), 0.08)
                .Beam((0.6, top - 0.1, 0.6), (0.6, top - 0.75, 0.85), 0.08));
    }

    private void Corners(Form f, double y) => f.Around(b.Footprint, (length, _) => f.Use(Timber).Block((-0.3, 0, 0), (0, WallHeight, 0.3))
        .At((length - length % 5 / 2, 0, 0.15), () => { if (length % 5 > 0.1) Goods.Wall(f, length % 5, WallHeight, isTimber: true); }), y);
}
