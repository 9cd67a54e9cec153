namespace Kr.TrafficSystem;

/// <summary>
/// A lane from one junction to the next, or the way through a junction from one lane into another. Cars are never on any other place.
/// </summary>
public sealed class TrafficLane
{
    /// <summary>Metres per second² that people in a car like to be pulled sideways.</summary>
    private const float SidewaysPull = 2.2f;

    private const float SlowestBend = 3, NodeSpacing = 3;

    /// <summary>Speed at each node, in metres per second.</summary>
    private readonly float[] speeds;

    /// <param name="limit">km/h.</param>
    public TrafficLane(IReadOnlyList<Vector3> course, float limit, Func<Vector3, KrEVOStage> findStage)
    {
        Path = new KrPath(course, NodeSpacing);
        Limit = limit;
        speeds = new float[Path.points.Length];
        Array.Fill(speeds, limit / 3.6f);
        for (int i = 1; i < speeds.Length - 1; i++)
            speeds[i] = Math.Clamp(MathF.Sqrt(SidewaysPull * BendAt(i)), SlowestBend, speeds[i]);
        Nodes = new TrafficSystemNode[Path.points.Length];
        for (int i = 0; i < Nodes.Length; i++)
            Nodes[i] = new()
            {
                position = Path.points[i],
                evoStage = findStage(Path.points[i]),
                Lane = this,
                Distance = Path.DistanceTo(i),
            };
    }

    public KrPath Path { get; }

    public TrafficSystemNode[] Nodes { get; }

    /// <summary>km/h.</summary>
    public float Limit { get; }

    public float Length => Path.Length;

    /// <summary>Where one can go on from its end.</summary>
    public TrafficLane[] Next { get; set; } = [];

    /// <summary>The lane from which this way leads through a junction; null for what is no such way.</summary>
    public TrafficLane? From { get; init; }

    /// <summary>The lane itself, or the one into which it leads through a junction.</summary>
    public TrafficLane Street => From is null ? this : Next[0];

    /// <summary>The ways through the same junction on which nobody may be at the same time.</summary>
    public TrafficLane[] Conflicts { get; set; } = [];

    /// <summary>Of two ways that cross, the one with the higher rank goes first.</summary>
    public int Rank { get; init; }

    /// <summary>-1 to the left, 1 to the right.</summary>
    public int Turn { get; init; }

    /// <summary>How many more drivers choose it than a quiet street.</summary>
    public int Draw { get; init; } = 1;

    /// <summary>Decides who may begin this way, if there are lights.</summary>
    public TrafficLight? Light { get; init; }

    /// <summary>The cars on it, the furthest along first.</summary>
    public List<TrafficSystemVehicle> Vehicles { get; } = [];

    /// <summary>Cars that have been let onto this way and have not left the junction yet.</summary>
    internal int Users { get; set; }

    /// <summary>Cars that are still in a junction on their way to this lane.</summary>
    internal int Expected { get; set; }

    /// <summary>Nothing blocks it, and it leads on.</summary>
    internal bool IsOpen { get; set; } = true;

    /// <summary>Metres from its beginning to the first node that is blocked.</summary>
    internal float BlockedFrom { get; private set; } = float.PositiveInfinity;

    /// <summary>How fast one drives there, in metres per second.</summary>
    public float SpeedAt(float distance) => speeds[Path.IndexAt(distance)];

    internal void LookForBlocks()
    {
        int first = Array.FindIndex(Nodes, static node => node.blocked);
        BlockedFrom = first < 0 ? float.PositiveInfinity : Nodes[first].Distance;
        IsOpen = first < 0;
    }

    /// <summary>Metres of the radius of the bend at a node.</summary>
    private float BendAt(int index)
    {
        Vector3 before = Path.points[index] - Path.points[index - 1];
        Vector3 after = Path.points[index + 1] - Path.points[index];
        float turn = MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(before), Vector3.Normalize(after)), -1, 1));
        return after.Length() / Math.Max(turn, 1e-3f);
    }
}
