/*
 * Sweeps a round section along a list of points and closes it at both ends. `Tube`, `Hose` and
 * `Limb` differ only in how they lay the points and radii; each hands them to `Pipe`, which
 * appends one ring of vertices per point, joins neighbouring rings, and lets `PipeEnd` add the two
 * lids. The water code calls `Pipe` too and then finds vertices by index, so the order of body,
 * start lid, end lid must stay.
 */
namespace Kr.Content.Modelling;

public sealed partial class Form
{
    /// <summary>A round bar or pipe along a path whose corners are bent with the given radius.</summary>
    public Form Tube(double radius, double bend, params Point[] path)
    {
        // A coarse form leaves thin tubes out altogether, so a caller can't count on new vertices.
        if (Coarse && radius < 0.012) return this;
        var bent = new List<Vector3>();
        for (int i = 0; i < path.Length; i++)
        {
            Vector3 here = V(path[i]);
            if (i == 0 || i == path.Length - 1 || bend <= 0)
            {
                bent.Add(here);
                continue;
            }
            Vector3 back = V(path[i - 1]) - here, ahead = V(path[i + 1]) - here;
            // Each bend takes at most 45 % of the shorter neighbouring stretch, so two bends on
            // one stretch never meet. With a bend of 0.1 between stretches of 0.2 and 1, the cut
            // is 0.09.
            float cut = Math.Min((float)bend, 0.45f * Math.Min(back.Length(), ahead.Length()));
            Vector3 a = here + Vector3.Normalize(back) * cut, b = here + Vector3.Normalize(ahead) * cut;
            for (int s = 0; s <= 4; s++) bent.Add(Curve(a, here, b, s / 4f));
        }
        return Pipe(bent, _ => (float)radius, Coarse ? 3 : radius > 0.03 ? 10 : 6);
    }

    /// <summary>A hose that hangs between two ends; `sag` bends it down, or along `towards`.</summary>
    public Form Hose(Point from, Point to, double radius, double sag, Point? towards = null)
    {
        if (Coarse) return this;
        Vector3 a = V(from), b = V(to), pull = towards is { } t ? Vector3.Normalize(V(t)) : -Vector3.UnitY;
        // The curve passes only halfway to its control point, hence the doubling: at its middle it
        // lies exactly `sag` away from the straight line.
        Vector3 middle = (a + b) / 2 + pull * (float)sag * 2;
        return Pipe([.. Enumerable.Range(0, 11).Select(i => Curve(a, middle, b, i / 10f))], _ => (float)radius, 6);
    }

    internal static Vector3 Curve(Vector3 from, Vector3 control, Vector3 to, float t) =>
        (1 - t) * (1 - t) * from + 2 * t * (1 - t) * control + t * t * to;

    /// <summary>A finger, an arm or a leg through its joints, each with its radius: smoothly bent, and round at its end.</summary>
    public Form Limb(int sides, params (Point At, double Radius)[] joints)
    {
        const int Steps = 6;
        var path = new List<Vector3>();
        var radii = new List<float>();
        // The last joint is left to the rounding below, which starts there at full radius. Three
        // joints give 12 points here and 6 there; a single joint leaves the path empty and fails.
        for (int i = 0; i < joints.Length - 1; i++)
            for (int s = 0; s < Steps; s++) Lay(i, s / (float)Steps);
        Vector3 end = V(joints[^1].At), along = Vector3.Normalize(end - path[^1]);
        float radius = (float)joints[^1].Radius;
        for (int s = 0; s < Steps; s++)
        {
            var (sin, cos) = MathF.SinCos(s * MathF.PI / 2 / Steps);
            path.Add(end + along * radius * sin);
            radii.Add(radius * cos);
        }
        // `Pipe` asks with i / last, so rounding gives back the index i. This holds only while
        // `path` and `radii` grow together.
        return Pipe(path, share => radii[(int)MathF.Round(share * (path.Count - 1))], Coarse ? sides / 2 : sides);

        void Lay(int joint, float share)
        {
            // The curve needs a neighbour beyond each end; clamping repeats the end joint instead.
            Vector3 At(int i) => V(joints[Math.Clamp(i, 0, joints.Length - 1)].At);
            path.Add(Through(At(joint - 1), At(joint), At(joint + 1), At(joint + 2), share));
            radii.Add(float.Lerp((float)joints[joint].Radius, (float)joints[joint + 1].Radius, share));
        }
    }

    /// <summary>On a smooth curve through four places, between the second and the third.</summary>
    internal static Vector3 Through(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float t) =>
        0.5f * (2 * from + (to - before) * t + (2 * before - 5 * from + 4 * to - after) * t * t
            + (3 * from - before - 3 * to + after) * t * t * t);

    /// <summary>The radius may change along the path (0 to 1).</summary>
    internal Form Pipe(IReadOnlyList<Vector3> path, Func<float, float> radius, int sides)
    {
        Vector3 start = Vector3.Normalize(path[1] - path[0]);
        // A helper axis almost parallel to the start would give a cross product near zero, which
        // has no usable direction; steep pipes therefore take x.
        Vector3 side = Vector3.Normalize(Vector3.Cross(start, MathF.Abs(start.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        int first = Vertices.Count, last = path.Count - 1;
        for (int i = 0; i <= last; i++)
        {
            Vector3 along = Vector3.Normalize(path[Math.Min(i + 1, last)] - path[Math.Max(i - 1, 0)]);
            // The side is carried over from the ring before and only made square to the new
            // direction, so the rings don't twist against each other in bends.
            side = Vector3.Normalize(side - along * Vector3.Dot(side, along));
            Vector3 up = Vector3.Cross(along, side);
            float r = radius(i / (float)last);
            // The last vertex of a ring repeats the place of the first, so a ring takes sides + 1
            // indices: with 6 sides, the same corner of the next ring is 7 further on.
            for (int s = 0; s <= sides; s++)
            {
                var (sin, cos) = MathF.SinCos(s * MathF.Tau / sides);
                Vector3 outwards = side * cos + up * sin;
                Add(path[i] + outwards * r, outwards);
            }
        }
        for (int i = 0; i < last; i++)
            for (int s = 0; s < sides; s++)
            {
                int a = first + i * (sides + 1) + s;
                Quad(a, a + 1, a + sides + 2, a + sides + 1);
            }
        PipeEnd(path[0], path[0] - path[1], first, sides, isStart: true);
        PipeEnd(path[last], path[last] - path[last - 1], first + last * (sides + 1), sides, isStart: false);
        return this;
    }

    private void PipeEnd(Vector3 at, Vector3 outwards, int ringOfPipe, int sides, bool isStart)
    {
        int centre = Add(at, Vector3.Normalize(outwards)), ring = Vertices.Count;
        // The rim is copied because a lid needs its own flat normal, while the pipe's ring keeps
        // the outward ones.
        for (int s = 0; s <= sides; s++) Vertices.Add(Vertices[ringOfPipe + s] with { Normal = Vertices[centre].Normal });
        for (int s = 0; s < sides; s++)
            if (isStart) Triangle(centre, ring + s + 1, ring + s);
            else Triangle(centre, ring + s, ring + s + 1);
    }
}
