namespace Kr.Content.Modelling;

/// <summary>
/// One closed skin over rounded bones that have grown together, such as a hand in its glove. Where two bones meet, the skin fills the
/// corner between them.
/// </summary>
/// <param name="cell">
/// Metres between the corners of the skin in each direction. One cell has its middle at the origin: a crease there gets corners of its own.
/// </param>
/// <param name="dye">Gives a place of the skin another finish than its bone has.</param>
internal sealed class ClosedSkin(Vector3 cell, Func<Vector3, Finish, Finish>? dye = null)
{
    /// <summary>Gets thicker or thinner towards its end.</summary>
    /// <param name="Web">Metres from the corner between this bone and those before it within which the skin fills that corner.</param>
    private sealed record Bone(Vector3 From, Vector3 To, float First, float Last, float Web, Finish Finish)
    {
        public float Distance(Vector3 place)
        {
            Vector3 way = To - From;
            float share = Math.Clamp(Vector3.Dot(place - From, way) / Math.Max(way.LengthSquared(), 1e-9f), 0, 1);
            return Vector3.Distance(place, From + way * share) - float.Lerp(First, Last, share);
        }
    }

    private readonly List<Bone> bones = [];

    /// <summary>A chain of bones through its joints, each with its radius.</summary>
    public ClosedSkin Add(Finish finish, double web, params (Point At, double Radius)[] joints)
    {
        for (int i = 1; i < joints.Length; i++)
            bones.Add(new(Form.V(joints[i - 1].At), Form.V(joints[i].At), (float)joints[i - 1].Radius, (float)joints[i].Radius, (float)web,
                finish));
        return this;
    }

    /// <summary>Lays a net of cells over the bones: each that the skin runs through gets one corner, and neighbours are joined.</summary>
    public void Build(Form f)
    {
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (Bone bone in bones)
        {
            var room = new Vector3(Math.Max(bone.First, bone.Last)) + 2 * cell;
            least = Vector3.Min(least, Vector3.Min(bone.From, bone.To) - room);
            most = Vector3.Max(most, Vector3.Max(bone.From, bone.To) + room);
        }
        least = (Vector3.Round(least / cell) - new Vector3(0.5f)) * cell;
        Vector3 size = (most - least) / cell;
        var net = new Net((int)size.X + 2, (int)size.Y + 2, (int)size.Z + 2);
        for (int i = 0; i < net.Distances.Length; i++) net.Distances[i] = Distance(least + net.PlaceOf(i) * cell);
        for (int i = 0; i < net.Distances.Length; i++)
            if (net.Crossing(i) is { } crossing) net.Corners[i] = AddCorner(f, least + crossing * cell);
        net.Join(f);
    }

    private int AddCorner(Form f, Vector3 near)
    {
        Vector3 place = near - Outwards(near) * Distance(near);
        Finish finish = FinishAt(place);
        return f.Use(dye?.Invoke(place, finish) ?? finish).Add(place, Outwards(place));
    }

    /// <summary>That of the nearest bone. Where another one begins, they blend, which keeps the border from following the cells.</summary>
    private Finish FinishAt(Vector3 place)
    {
        const float Blend = 0.004f;
        Bone nearest = bones.MinBy(bone => bone.Distance(place))!;
        Bone? other = bones.Where(bone => bone.Finish != nearest.Finish).MinBy(bone => bone.Distance(place));
        if (other is null) return nearest.Finish;
        float apart = other.Distance(place) - nearest.Distance(place);
        return nearest.Finish.Towards(other.Finish, Math.Max(0, 0.5f - apart / Blend));
    }

    private Vector3 Outwards(Vector3 place)
    {
        const float Step = 0.0005f;
        float Along(Vector3 way) => Distance(place + way * Step) - Distance(place - way * Step);
        return Vector3.Normalize(new(Along(Vector3.UnitX), Along(Vector3.UnitY), Along(Vector3.UnitZ)));
    }

    /// <summary>Metres from a place to the skin, below zero inside.</summary>
    private float Distance(Vector3 place)
    {
        float least = float.MaxValue;
        foreach (Bone bone in bones)
        {
            float distance = bone.Distance(place), near = Math.Max(bone.Web - Math.Abs(distance - least), 0);
            least = Math.Min(least, distance) - near * near / (4 * bone.Web);
        }
        return least;
    }

    /// <summary>Cells in three directions. Each is known by its first node.</summary>
    private sealed class Net(int across, int up, int deep)
    {
        private readonly int[] steps = [1, across, across * up];

        public readonly float[] Distances = new float[across * up * deep];

        public readonly int[] Corners = new int[across * up * deep];

        public Vector3 PlaceOf(int node) => new(node % across, node / across % up, node / (across * up));

        /// <summary>The middle of where the skin cuts the edges of a cell, in cells.</summary>
        public Vector3? Crossing(int node)
        {
            Vector3 place = PlaceOf(node), sum = default;
            if (place.X >= across - 1 || place.Y >= up - 1 || place.Z >= deep - 1) return null;
            int cuts = 0;
            for (int edge = 0; edge < 12; edge++)
            {
                int along = edge / 4, second = (along + 1) % 3, third = (along + 2) % 3;
                int from = node + (edge & 1) * steps[second] + (edge >> 1 & 1) * steps[third];
                float start = Distances[from], end = Distances[from + steps[along]];
                if (start < 0 == end < 0) continue;
                Vector3 cut = PlaceOf(from);
                cut[along] += start / (start - end);
                sum += cut;
                cuts++;
            }
            return cuts > 0 ? sum / cuts : null;
        }

        /// <summary>Round each edge that the skin cuts lie four cells.</summary>
        public void Join(Form f)
        {
            for (int node = steps[2]; node < Distances.Length - steps[2]; node++)
                for (int along = 0; along < 3; along++)
                {
                    bool isInside = Distances[node] < 0;
                    if (isInside == Distances[node + steps[along]] < 0) continue;
                    int second = steps[(along + 1) % 3], third = steps[(along + 2) % 3];
                    if (!isInside) (second, third) = (third, second);
                    f.Quad(Corners[node], Corners[node - second], Corners[node - second - third], Corners[node - third]);
                }
        }
    }
}
