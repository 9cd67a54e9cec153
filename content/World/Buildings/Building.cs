using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>How the storeys get their light.</summary>
public enum Glazing { None, Casement, Shuttered, Moulded, Plain, Grid, Band, Curtain, Arched, Clerestory }

/// <summary>What the ground floor shows to the street.</summary>
public enum Frontage { Same, Door, Shop, Lobby, Gates, Docks }

/// <summary>`Eaves` turns its slope to the street, `Gable` and `Stepped` their end.</summary>
public enum Roof { None, Flat, Eaves, Gable, Stepped, Hipped, Mansard, Sawtooth }

/// <summary>
/// All that is said about a building. The origin is the middle of its ground floor, the width lies along x, the front looks along +z.
/// <see cref="Styles"/> has ready ones to vary by `with`; bigger things are several, side by side or stacked.
/// </summary>
public sealed record Building(double Width, double Depth, int Storeys)
{
    /// <summary>Decides all the small things: curtains, lights, flowers, chimneys.</summary>
    public int Seed { get; init; }

    public double Storey { get; init; } = 2.9;

    /// <summary>Metres by which the ground floor is higher than the others.</summary>
    public double Extra { get; init; }

    /// <summary>Of the rooms behind gates that stand open. Whoever moves in furnishes them; without any, the gates are shut.</summary>
    public (double Width, double Depth) OpenRooms { get; init; }

    internal bool HasOpenGates => OpenRooms.Depth > 0;

    /// <summary>Metres from window to window, roughly.</summary>
    public double Bay { get; init; } = 2.5;

    public Glazing Glazing { get; init; } = Glazing.Casement;

    public Frontage Frontage { get; init; } = Frontage.Door;

    public RoomKind Rooms { get; init; }

    public Roof Roof { get; init; } = Roof.Eaves;

    /// <summary>Pitch of the roof in degrees.</summary>
    public double Pitch { get; init; } = 45;

    /// <summary>Cuts or rounds the corners of a building with a flat roof.</summary>
    public (double Radius, int Steps) Corners { get; init; }

    /// <summary>The building has neighbours: its sides have no windows.</summary>
    public bool IsTerraced { get; init; }

    public bool IsTimbered { get; init; }

    public bool HasDormers { get; init; }

    /// <summary>A box full of flowers below each window, in full bloom: somebody looks after the place.</summary>
    public bool HasFlowers { get; init; }

    /// <summary>A balcony at every so many bays of front and back; 0 for none.</summary>
    public int Balconies { get; init; }

    public string Sign { get; init; } = "";

    public Finish Wall { get; init; } = PlasterIvory;

    /// <summary>Of the walls against which neighbours stand. Some owners saved the plaster there, and one sees the bricks.</summary>
    public Finish SideWall => IsTerraced && !IsTimbered && Roof != Roof.Flat && Wall.Kind == SurfaceKind.Plaster
        && new Dice(Seed, 13) is var dice && dice.Chance(0.4) ? dice.Pick(BrickOld, BrickDark, BrickYellow) : Wall;

    /// <summary>The wall of the ground floor, where it differs.</summary>
    public Finish? Base { get; init; }

    /// <summary>Cornices, sills and surrounds.</summary>
    public Finish Trim { get; init; } = PlasterChalk;

    /// <summary>Doors, shutters, shop fronts, balconies.</summary>
    public Finish Accent { get; init; } = ShopGreen;

    public Finish Frames { get; init; } = FrameWhite;

    public Finish Panes { get; init; } = PaneClear;

    public Finish Cover { get; init; } = TileRed;

    /// <summary>Height of the walls, up to the eaves.</summary>
    public double Height => FloorOf(Storeys);

    public Flat[] Footprint =>
        Corners.Steps > 0 ? Contour.Round(Corners.Radius, Corners.Steps, Form.Oblong(Width, Depth)) : Form.Oblong(Width, Depth);

    public double FloorOf(int storey) => storey * Storey + (storey > 0 ? Extra : 0);

    public int BaysIn(double length) => Math.Max(1, (int)Math.Round(length / Bay));

    public void Build(Form f)
    {
        Flat[] footprint = Footprint;
        f.Around(footprint, (length, side) =>
        {
            Flat a = footprint[side], b = footprint[(side + 1) % footprint.Length];
            Facing facing = Math.Abs(a.Y - b.Y) > 0.01 ? Facing.Side : a.Y > 0 ? Facing.Front : Facing.Back;
            new Facade(this, length, facing, side).Build(f);
        });
        Roofs.Build(f, this);
        double top = Height + (Roof == Roof.Flat ? Roofs.Gravel : 0), rooms = Depth / 2 - OpenRooms.Depth;
        f.Solid((-Width / 2, 0, -Depth / 2), (Width / 2, top, rooms));
        if (HasOpenGates) SolidBesideRooms(f, top, rooms);
    }

    private void SolidBesideRooms(Form f, double top, double back)
    {
        double left = -Width / 2;
        foreach (Opening gate in new Facade(this, Width, Facing.Front, 0).Openings(0).Where(static o => o.Kind == OpeningKind.Gate))
        {
            double middle = gate.Middle - Width / 2;
            f.Solid((left, 0, back), (middle - OpenRooms.Width / 2, top, Depth / 2));
            left = middle + OpenRooms.Width / 2;
        }
        f.Solid((left, 0, back), (Width / 2, top, Depth / 2));
    }

    /// <summary>Builds it at another place than the origin.</summary>
    public void Build(Form f, Point at, double yaw = 0) => f.At(at, () => Build(f), yaw);
}
