namespace Kr.Content.World;

/// <summary>Where a machine can drive on a parcel, in squares of a metre.</summary>
internal sealed class YardMap
{
    /// <summary>Metres that a machine's middle keeps from what stands there, if there is room.</summary>
    private const float Clearance = 1.7f;

    /// <summary>The same in the fields round a yard, where one sees the corner of its fence late and drives in wide bends.</summary>
    public const float BesideFence = 11;

    /// <summary>Metres of the street before the gate that belong to the map.</summary>
    private const float Margin = 5;

    /// <summary>No thing reaches further from its place.</summary>
    private const float Reach = 80;

    /// <summary>Metres that one would rather drive than through a taken square: a machine may stand beside a wall.</summary>
    private const float Detour = 60;

    private static readonly (int X, int Z)[] sides = [(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (1, -1), (-1, 1), (-1, -1)];

    private readonly Oblong area;
    private readonly float clearance;
    private readonly int width, depth;
    private readonly bool[] isTaken;

    public YardMap(Parcel parcel, Lots lots) : this(parcel, lots, Clearance, Margin) { }

    private YardMap(Parcel parcel, Lots lots, float clearance, float margin)
    {
        this.clearance = clearance;
        area = parcel.Area.Grown(margin);
        width = (int)MathF.Ceiling(area.Size.X);
        depth = (int)MathF.Ceiling(area.Size.Y);
        isTaken = new bool[width * depth];
        Oblong round = area.Grown(Reach);
        for (float x = round.West; x < round.East + Tile.Size; x += Tile.Size)
            for (float z = round.South; z < round.North + Tile.Size; z += Tile.Size)
                foreach (Thing thing in lots.Things.At(new(x, z)))
                    if (thing.Item.Role is not (Role.Loose or Role.Bush) && round.Contains(thing.At.OnMap())) Take(thing, parcel.Level);
    }

    /// <summary>With the fields round the yard, where one drives in wide bends and well clear of the fence.</summary>
    public static YardMap WithFields(Parcel parcel, Lots lots) => new(parcel, lots, BesideFence, margin: BesideFence + 7);

    /// <summary>The shortest way between two places, round what stands between them. Both are a part of it.</summary>
    public List<Vector2> Way(Vector2 from, Vector2 to)
    {
        if (IsFree(from, to)) return [from, to];
        List<Vector2> squares = Search(SquareAt(from), SquareAt(to)).ConvertAll(MiddleOf);
        squares[0] = from;
        squares[^1] = to;
        return Straighten(squares);
    }

    /// <summary>The way along the outside of the fence from a place in the fields, or null where something stands in between.</summary>
    public List<Vector2>? WayRound(Vector2 from, Vector2 to)
    {
        List<Vector2> way = Way(OnEdge(from), to);
        for (int i = 1; i < way.Count; i++)
            if (!IsFree(way[i - 1], way[i])) return null;
        return way;
    }

    /// <summary>The nearest place on the edge of the map, clear of the fence: a machine may stand right at that.</summary>
    private Vector2 OnEdge(Vector2 place)
    {
        Oblong edge = area.Grown(-0.5f);
        Vector2 low = new(edge.West, edge.South), high = new(edge.East, edge.North), found = Vector2.Clamp(place, low, high);
        Vector2 toLow = found - low, toHigh = high - found, to = Vector2.Min(toLow, toHigh);
        if (to.X < to.Y) found.X = toLow.X < toHigh.X ? low.X : high.X;
        else found.Y = toLow.Y < toHigh.Y ? low.Y : high.Y;
        return found;
    }

    private void Take(in Thing thing, float level)
    {
        foreach (Footing footing in Footing.Of(thing, level)) Take(footing.Middle, footing.Along, footing.Half + new Vector2(clearance));
    }

    private void Take(Vector2 middle, Vector2 along, Vector2 half)
    {
        Oblong round = Oblong.Round(middle, half.Length());
        var (west, south) = SquareAt(new(round.West, round.South));
        var (east, north) = SquareAt(new(round.East, round.North));
        for (int x = west; x <= east; x++)
            for (int z = south; z <= north; z++)
            {
                Vector2 away = MiddleOf((x, z)) - middle;
                if (MathF.Abs(Vector2.Dot(away, along)) <= half.Y && MathF.Abs(Vector2.Dot(away, Line.Right(along))) <= half.X)
                    isTaken[z * width + x] = true;
            }
    }

    private bool IsFree(Vector2 from, Vector2 to)
    {
        float length = Vector2.Distance(from, to);
        for (float gone = 0; gone < length; gone += 0.5f)
        {
            var (x, z) = SquareAt(Vector2.Lerp(from, to, gone / length));
            if (isTaken[z * width + x]) return false;
        }
        return true;
    }

    private List<(int X, int Z)> Search((int X, int Z) from, (int X, int Z) to)
    {
        var open = new PriorityQueue<(int X, int Z), float>();
        var metres = new Dictionary<(int X, int Z), float> { [from] = 0 };
        var before = new Dictionary<(int X, int Z), (int X, int Z)>();
        open.Enqueue(from, 0);
        while (open.TryDequeue(out (int X, int Z) square, out _) && square != to)
            foreach (var (x, z) in sides)
            {
                (int X, int Z) next = (square.X + x, square.Z + z);
                if (next.X < 0 || next.Z < 0 || next.X >= width || next.Z >= depth) continue;
                float length = metres[square] + MathF.Sqrt(x * x + z * z) + (isTaken[next.Z * width + next.X] ? Detour : 0);
                if (length >= metres.GetValueOrDefault(next, float.MaxValue)) continue;
                metres[next] = length;
                before[next] = square;
                open.Enqueue(next, length + Vector2.Distance(MiddleOf(next), MiddleOf(to)));
            }
        List<(int X, int Z)> way = [to];
        while (before.TryGetValue(way[^1], out (int X, int Z) last) && way[^1] != from) way.Add(last);
        if (way.Count == 1) way.Add(from);
        way.Reverse();
        return way;
    }

    /// <summary>Leaves out the squares between two that see each other.</summary>
    private List<Vector2> Straighten(List<Vector2> squares)
    {
        List<Vector2> way = [squares[0]];
        for (int i = 1; i < squares.Count - 1; i++)
            if (!IsFree(way[^1], squares[i + 1])) way.Add(squares[i]);
        way.Add(squares[^1]);
        return way;
    }

    private (int X, int Z) SquareAt(Vector2 place) => (Math.Clamp((int)MathF.Floor(place.X - area.West), 0, width - 1),
        Math.Clamp((int)MathF.Floor(place.Y - area.South), 0, depth - 1));

    private Vector2 MiddleOf((int X, int Z) square) => new(area.West + square.X + 0.5f, area.South + square.Z + 0.5f);
}
