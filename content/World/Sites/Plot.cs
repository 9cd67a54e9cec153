using Kr.Content.Cargo;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using Kr.Content.World.Buildings;
using Kr.Content.World.Traffic;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// What surrounds a building before, while and after it goes up. The front left corner stays free for cargo, the rear right for a crane.
/// </summary>
internal sealed class Plot(Building b, double width, double depth, double setback)
{
    private double W => width / 2;

    private double D => depth / 2;

    public void Fallow(Form f)
    {
        Grounds.Fallow(f, width, depth, b.Seed);
        Board(f, "BUILDING LAND");
    }

    public void Site(Form f)
    {
        Grounds.AtWork(f, width, depth);
        Board(f, "WE BUILD HERE");
    }

    public void Finished(Form f)
    {
        b.Build(f, (0, 0, setback));
        if (b.Rooms == RoomKind.Home) Garden(f);
        else Forecourt(f);
    }

    private void Board(Form f, string text) => f.At((3 - W, 0, D - 0.1), () =>
    {
        f.Use(Timber).Block((-1.5, -0.3, -0.12), (-1.38, 3.6, 0)).Block((1.38, -0.3, -0.12), (1.5, 3.6, 0)).Use(FrameWhite)
            .Block((-1.8, 1.7, 0), (1.8, 3.6, 0.04));
        f.Use(ShopBlue).Sheet(-1.8, 3, 1.8, 3.6, 0.05).Use(FrameWhite).Words(text, (0, 3.3, 0.06), 0.36, 3.2);
        // The building itself, pressed flat, is its own picture.
        float scale = (float)Math.Min(3 / b.Width, 1.1 / (b.Height + 3));
        if (f.Coarse) return;
        var picture = new Form(coarse: true);
        (b with { Frontage = Frontage.Same }).Build(picture);
        f.At((0, 1.8, 0.07),
            () => f.Within(System.Numerics.Matrix4x4.CreateScale(scale, scale, (float)(0.05 / b.Depth)), () => f.Copy(picture)));
    });

    private void Garden(Form f)
    {
        double w = b.Width / 2, front = setback + b.Depth / 2, back = front - b.Depth, drive = w + 1.5;
        f.Use(Flagstones).Block((drive, -0.2, back), (drive + 3.6, 0.05, D))
            .Block((-w, -0.2, front), (drive, 0.05, front + 1.8)).Use(Clinker)
            .Block((-w - 4, -0.2, back), (-w, 0.06, front - 1));
        f.At((drive + 1.8, 0.05, front + 1), () => Car.Parked(f, b.Seed), yaw: 90)
            .At((-w - 2, 0.06, setback), () => Furniture.Table(f, Sailcloth));
        f.Use(b.Base ?? b.Wall).SolidBlock((drive, 0, back - 2), (drive + 3.6, 2.6, back + 4)).Use(FrameDark)
            .Block((drive - 0.15, 2.6, back - 2.15), (drive + 3.75, 2.75, back + 4.3))
            .Use(b.Accent.On(Engine.SurfaceKind.Wood)).Ledge(drive + 0.4, 0, drive + 3.2, 2.25, back + 4.04, back + 4);
        f.Around(Form.Oblong(width - 1.4, depth - 1.4), (length, side) =>
        {
            if (side == 0) Props.PicketFence(f, W + drive - 0.9);
            else Undergrowth.Hedge(f, side, length, 0.9, 1.4, LeafOak);
            f.Solid((0, 0, -0.3), (side == 0 ? W + drive - 0.9 : length, 1.2, 0.3));
        });
        var dice = new Dice(b.Seed);
        for (double x = 2.5 - W; x < drive - 1; x += 1.5) Grounds.Bush(f, (x, 0, D - dice.Between(1.6, 2.6)), dice.Between(0.8, 1.4),
            dice.Pick(LeafOak, LeafLime, BlossomRose, BlossomPale));
        foreach (double z in new[] { D - 5, 4 - D }) Grounds.Tree(f, (3.5 - W, 0, z), 6.5);
    }

    private void Forecourt(Form f)
    {
        bool isOffice = b.Rooms == RoomKind.Office;
        f.Use(isOffice ? Flagstones : Blacktop).Block((1.5 - W, -0.3, 1.5 - D), (W - 1.5, 0.06, D)).At((0, 0.06, 0), () =>
        {
            if (isOffice)
                f.Put(Goods.Crown, (0, b.Height + 2.74, setback)).At((0, 0, (D + b.Depth / 2) / 2 + 1), () => Furniture.Fountain(f));
            for (int i = 0; i < 3; i++) f.At((-b.Width / 2 + 2 + i * 1.8, 0, D - 1.5), () => Furniture.Flag(f, b.Accent));
            foreach (double z in Methods.Spread(depth - 10, isOffice ? 9 : 2.7))
                if (isOffice)
                    foreach (double x in new[] { 5 - W, W - 5 })
                        Grounds.Tree(f.At((x * 0.85, 0, z), () => Furniture.Bench(f), yaw: x > 0 ? -90 : 90), (x, 0, z), 7.5);
                else f.At((5 - W, 0, z), () => Car.Parked(f, b.Seed + (int)z), yaw: 180);
            foreach (double x in new[] { -b.Width / 2, b.Width / 2 }) f.At((x, 0, D - 0.6), () => Furniture.Mast(f, 7), yaw: 180);
        });
    }
}
