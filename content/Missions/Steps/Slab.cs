using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions;

/// <summary>What is poured in one go: rectangles that touch, with boards round them and bars of steel inside.</summary>
/// <param name="Height">Of the concrete, in metres.</param>
/// <param name="Areas">From the site's middle, to the right and away from the street.</param>
public sealed record Slab(float Height, params Rect[] Areas)
{
    /// <summary>Metres between two places of the surface: a grain of concrete fills about one of them.</summary>
    private const float STEP = 0.3f;

    /// <summary>The first concrete comes up through the gravel below it.</summary>
    private const float GRAVEL = 0.02f;

    /// <summary>The forms lie on the ground, not in it: whatever falls on them does not reach the soil.</summary>
    public const float ABOVE_GROUND = 0.03f;

    /// <summary>Metres from which concrete stands as in a pillar: it spreads by itself, and heaps sink in.</summary>
    private const float PILLAR = 0.5f;

    private const float BOARD = 0.05f, ABOVE_CONCRETE = 0.06f, BETWEEN_BARS = 0.45f;

    /// <summary>Metres above the site on which it lies.</summary>
    public float Floor { get; init; }

    /// <summary>Metres that the concrete runs by itself.</summary>
    public float Flow { get; init; } = 2.6f;

    public float Volume => Height * Areas.Sum(static area => area.Width * area.Height);

    public static Slab Box(float height, Vector2 middle, float width, float depth) =>
        new(height, new Rect(middle.X - width / 2, middle.Y - depth / 2, width, depth));

    /// <summary>The forms as a mission puts them on its site.</summary>
    public SceneObject Build()
    {
        var root = new SceneObject("Forms");
        var form = new SceneObject("Slab", root);
        form.Add<KrConcreteLogicParent>(concrete =>
        {
            concrete.formMeshes = AddSurface(form);
            concrete.formwork = Add(form, "Formwork", Formwork);
            foreach (Rect area in Areas) AddStops(concrete.formwork, area);
            concrete.finalStateObject = AddFinished(form);
            concrete.concreteMaterial = Models.Material;
            concrete.localTargetHeight = Height;
            concrete.flowDistance = Flow;
            concrete.isWallOrPillar = Height >= PILLAR;
        });
        return root;
    }

    private SceneObject AddSurface(SceneObject form)
    {
        var meshes = new SceneObject("Surface", form);
        foreach (Rect area in Areas)
            new SceneObject("Area", meshes).Add<MeshRenderer>(part =>
            {
                part.Mesh = Grid(area);
                part.Material = Models.Material;
                part.CarriesThings = true;
            });
        return meshes;
    }

    private Mesh Grid(Rect area)
    {
        float[] columns = LinesIn(area.X, area.XMax, static other => (other.X, other.XMax));
        float[] rows = LinesIn(area.Y, area.YMax, static other => (other.Y, other.YMax));
        var form = new Form();
        var dice = new Dice(columns.Length * 31 + rows.Length);
        foreach (float row in rows)
            foreach (float column in columns)
            {
                form.Use(FreshConcrete.Lighter((int)dice.Between(-7, 7)));
                form.Add(new(row, 0, column), Vector3.UnitY);
            }
        for (int row = 0; row < rows.Length - 1; row++)
            for (int column = 0; column < columns.Length - 1; column++)
            {
                int corner = row * columns.Length + column;
                form.Quad(corner, corner + 1, corner + columns.Length + 1, corner + columns.Length);
            }
        return GameAxes.MeshOf("Fresh concrete", form);
    }

    /// <summary>
    /// The lines of an area's grid along one side. Areas that touch have the same ones, so that concrete runs from one to the other.
    /// </summary>
    private float[] LinesIn(float from, float to, Func<Rect, (float From, float To)> ends)
    {
        float[] edges = [.. Areas.Select(ends).SelectMany(static side => new[] { side.From, side.To }).Distinct().Order()];
        var lines = new List<float> { edges[0] };
        for (int i = 1; i < edges.Length; i++)
        {
            int parts = Math.Max(1, (int)MathF.Round((edges[i] - edges[i - 1]) / STEP));
            for (int part = 1; part <= parts; part++) lines.Add(float.Lerp(edges[i - 1], edges[i], (float)part / parts));
        }
        return [.. lines.Where(line => line > from - 0.001f && line < to + 0.001f)];
    }

    private SceneObject AddFinished(SceneObject form)
    {
        SceneObject finished = Add(form, "Finished", f =>
        {
            foreach (Rect area in Areas) f.Use(Concrete).Box((area.Y, 0, area.X), (area.YMax, Height, area.XMax), 0.01);
        });
        foreach (Rect area in Areas)
            finished.Add<BoxCollider>(box =>
            {
                box.Center = new(area.Center.X, Height / 2, area.Center.Y);
                box.Size = new(area.Width, Height, area.Height);
            });
        finished.SetActive(false);
        return finished;
    }

    private void Formwork(Form f)
    {
        foreach (Rect area in Areas)
        {
            f.Use(Ballast).Box((area.Y, -0.05, area.X), (area.YMax, GRAVEL, area.XMax), 0);
            f.Use(Rust);
            double bars = Math.Min(0.07, Height / 2);
            for (double x = area.Y + BETWEEN_BARS / 2; x < area.YMax; x += BETWEEN_BARS)
                f.Beam((x, bars, area.X + 0.05), (x, bars, area.XMax - 0.05), 0.014);
            for (double z = area.X + BETWEEN_BARS / 2; z < area.XMax; z += BETWEEN_BARS)
                f.Beam((area.Y + 0.05, bars + 0.015, z), (area.YMax - 0.05, bars + 0.015, z), 0.014);
            AddBoards(f, area);
        }
    }

    /// <summary>Places of boards along those edges beyond which nothing is poured, each with its direction and length.</summary>
    private IEnumerable<(Vector2 Middle, Vector2 Along, float Length)> BoardsRound(Rect area)
    {
        const float Part = 0.5f;
        foreach ((Vector2 from, Vector2 to) in new (Vector2, Vector2)[]
            {
                (new(area.X, area.Y), new(area.XMax, area.Y)), (new(area.XMax, area.Y), new(area.XMax, area.YMax)),
                (new(area.XMax, area.YMax), new(area.X, area.YMax)), (new(area.X, area.YMax), new(area.X, area.Y)),
            })
        {
            float length = Vector2.Distance(from, to);
            Vector2 along = (to - from) / length, outwards = new(along.Y, -along.X);
            int parts = Math.Max(1, (int)MathF.Round(length / Part));
            for (int i = 0; i < parts; i++)
            {
                Vector2 middle = from + along * (length * (i + 0.5f) / parts);
                if (!Array.Exists(Areas, other => other.Contains(middle + outwards * BOARD)))
                    yield return (middle + outwards * (BOARD / 2), along, length / parts);
            }
        }
    }

    private void AddBoards(Form f, Rect area)
    {
        foreach (var (i, (middle, along, length)) in BoardsRound(area).Index()) AddBoard(f, middle, along, length, hasProp: i % 3 == 1);
    }

    /// <summary>Boards hold wheels and tracks up. A chute, a hose or a load passes over them.</summary>
    private void AddStops(SceneObject formwork, Rect area)
    {
        foreach (var (middle, along, length) in BoardsRound(area))
            new SceneObject("Board", formwork).Add<WheelStop>(board =>
            {
                board.Transform.SetLocalPose(new(middle.X, 0, middle.Y), Turn.Look(new(along.Y, 0, -along.X)));
                board.Length = length;
                board.Height = Height + ABOVE_CONCRETE;
            });
    }

    private void AddBoard(Form f, Vector2 middle, Vector2 along, float length, bool hasProp)
    {
        double top = Height + ABOVE_CONCRETE;
        double yaw = double.RadiansToDegrees(Math.Atan2(along.Y, along.X));
        f.At((middle.Y, 0, middle.X), () =>
        {
            f.Use(Shuttering).Box((-BOARD / 2, -0.05, -length / 2 - 0.01), (BOARD / 2, top, length / 2 + 0.01), 0.004);
            if (!hasProp) return;
            f.Use(Timber).Box((-BOARD / 2 - 0.05, -0.1, -0.04), (-BOARD / 2, top + 0.06, 0.04), 0.004)
                .Beam((-BOARD / 2 - 0.03, top - 0.03, 0), (-0.45, -0.05, 0), 0.05);
        }, yaw: yaw);
    }

    private static SceneObject Add(SceneObject parent, string name, Action<Form> draw)
    {
        var form = new Form();
        draw(form);
        var part = new SceneObject(name, parent);
        part.Add<MeshRenderer>(r =>
        {
            r.Mesh = GameAxes.MeshOf(name, form);
            r.Material = Models.Material;
            r.CarriesThings = true;
        });
        return part;
    }
}
