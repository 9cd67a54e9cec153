/*
 * Answers contact, overlap, ray and sweep queries against a grid of heights, in the grid's own
 * space with its corner at zero. SetHeights stores the grid, its step and its box, which the
 * queries read. Find gathers contacts from the shape's corners first and then from ground points
 * beneath it; Overlaps and the sweep are built on Find, while the ray walks the triangles itself.
 * Plane alone decides how a quad is split, so contacts and rays meet the same surface.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Kr.Engine;

/// <summary>A square grid of heights from its corner along +x and +z; solid for some metres below, so that nothing falls through.</summary>
internal sealed class HeightSurface(Collider owner) : Surface(owner)
{
    /// <summary>
    /// Only lowers the bottom of the box. AddBelow sets no limit to the depth; Find turns away
    /// shapes that lie wholly under the box.
    /// </summary>
    private const float Thickness = 5;

    /// <summary>
    /// Row by row: the point in column i and row j is at j * n + i. With n points to a side there
    /// are n - 1 quads.
    /// </summary>
    private float[] heights = [0, 0, 0, 0];
    private int n = 2;
    private float size = 1, step = 1;
    private JBoundingBox box;

    protected override JBoundingBox LocalBox => box;

    /// <summary>Gives a box around all places where the surface has changed, or null if it has another grid now.</summary>
    public JBoundingBox? SetHeights(ReadOnlySpan<float> values, float edge)
    {
        // Must be worked out before the fields below are overwritten.
        bool isSameGrid = heights.Length == values.Length && size == edge;
        if (heights.Length != values.Length) heights = new float[values.Length];
        // Needs a square count of at least four: 25 values give n = 5, and an edge of 25 metres
        // then gives a step of 6.25.
        n = (int)MathF.Round(MathF.Sqrt(values.Length));
        size = edge;
        step = edge / (n - 1);
        float low = float.MaxValue, high = float.MinValue;
        // Starts inside out. If no height changes it stays so, and the caller can tell from Min.X
        // > Max.X that there is nothing to wake.
        JVector from = new(float.MaxValue), to = new(float.MinValue);
        for (int i = 0; i < values.Length; i++)
        {
            float was = heights[i], now = values[i];
            low = MathF.Min(low, now);
            high = MathF.Max(high, now);
            if (was == now) continue;
            heights[i] = now;
            float x = i % n * step, z = i / n * step;
            // A point shapes the quads on all sides of it, so the change reaches one step each
            // way, and in height from the lower to the higher of old and new.
            from = JVector.Min(from, new JVector(x - step, MathF.Min(was, now), z - step));
            to = JVector.Max(to, new JVector(x + step, MathF.Max(was, now), z + step));
        }
        box = new JBoundingBox(new JVector(0, low - Thickness, 0), new JVector(size, high, size));
        return isSameGrid ? new JBoundingBox(from, to) : null;
    }

    /// <summary>Height and normal of the surface at a point of this cell.</summary>
    private bool At(float x, float z, out float height, out JVector normal)
    {
        float u = x / step, v = z / step;
        int i = (int)MathF.Floor(u), j = (int)MathF.Floor(v);
        // The far edges count as outside, since no quad begins there and Plane would read past the
        // row.
        if (i < 0 || j < 0 || i >= n - 1 || j >= n - 1)
        {
            height = 0;
            normal = JVector.UnitY;
            return false;
        }
        Plane(i, j, u - i > v - j, out float a, out float b, out float c);
        height = a + b * (u - i) + c * (v - j);
        // The slopes b and c are for a whole quad; dividing by the step makes them slopes per
        // metre.
        normal = JVector.Normalize(new JVector(-b / step, 1, -c / step));
        return true;
    }

    /// <summary>A quad is two triangles, split from its low corner to its high one: height = a + b u + c v.</summary>
    private void Plane(int i, int j, bool lower, out float a, out float b, out float c)
    {
        // Needs i and j of at most n - 2. With heights 1 at the low corner, 2 at the next in x and
        // 4 at the high one, the lower half gets b = 1 and c = 2, and 1 + 1 + 2 is 4 again. Both
        // halves agree along the diagonal.
        int k = j * n + i;
        a = heights[k];
        float far = heights[k + n + 1];
        if (lower)
        {
            b = heights[k + 1] - a;
            c = far - heights[k + 1];
        }
        else
        {
            c = heights[k + n] - a;
            b = far - heights[k + n];
        }
    }

    protected override bool Overlaps<T>(in T shape, in JQuaternion rotation, in JVector at, in JBoundingBox around)
    {
        Span<Contact> found = stackalloc Contact[MostCandidates];
        return Find(shape, rotation, at, around, found) > 0;
    }

    protected override int Find<T>(in T shape, in JQuaternion rotation, in JVector at, in JBoundingBox around, Span<Contact> found)
    {
        // Rounds outwards to grid points: with a step of 2, a box from 3 to 5 takes points 1 to 3.
        // A box beside the grid gives an empty range, which has to be ruled out before Highest
        // reads the heights.
        int i0 = Math.Max(0, (int)MathF.Floor(around.Min.X / step)), i1 = Math.Min(n - 1, (int)MathF.Ceiling(around.Max.X / step));
        int j0 = Math.Max(0, (int)MathF.Floor(around.Min.Z / step)), j1 = Math.Min(n - 1, (int)MathF.Ceiling(around.Max.Z / step));
        if (i0 > i1 || j0 > j1 || around.Max.Y < box.Min.Y || around.Min.Y > Highest(i0, i1, j0, j1)) return 0;

        // Beside the grid the normal is straight up, so the result of At can be ignored.
        At((around.Min.X + around.Max.X) / 2, (around.Min.Z + around.Max.Z) / 2, out _, out JVector up);
        Span<JVector> corners = stackalloc JVector[8];
        Corners(shape, rotation, at, up, corners);
        int count = 0;
        float deepest = 0;
        foreach (ref JVector corner in corners) count = AddBelow(found, count, corner, ref deepest);
        return AddPeaks(shape, rotation, at, around, (i0, i1, j0, j1), found, count, ref deepest);
    }

    private float Highest(int i0, int i1, int j0, int j1)
    {
        float highest = float.MinValue;
        for (int j = j0; j <= j1; j++)
            for (int i = i0; i <= i1; i++) highest = MathF.Max(highest, heights[j * n + i]);
        return highest;
    }

    /// <summary>Looks for ground that pokes into the shape between its corners, on at most seven by seven points.</summary>
    private int AddPeaks<T>(in T shape, in JQuaternion rotation, in JVector at, in JBoundingBox around,
        (int I0, int I1, int J0, int J1) range, Span<Contact> found, int count, ref float deepest) where T : ISupportMappable
    {
        // At least 1, or the loops would not advance. A range of 18 gives strides of 3.
        int di = Math.Max(1, (range.I1 - range.I0) / 6), dj = Math.Max(1, (range.J1 - range.J0) / 6);
        for (int j = range.J0; j <= range.J1; j += dj)
            for (int i = range.I0; i <= range.I1; i += di)
            {
                // No part of the shape is lower than its box, so this difference is the most that
                // the point can poke in. It has to beat the deepest contact so far by 3 cm to be
                // worth a ray.
                if (heights[j * n + i] - around.Min.Y < deepest + 0.03f) continue;
                // Starts under the shape, and just inside the far edges because At refuses points
                // on them.
                var below = new JVector(MathF.Min(i * step, size * 0.99999f), around.Min.Y - 0.1f, MathF.Min(j * step, size * 0.99999f));
                if (NarrowPhase.RayCast(shape, rotation, at, below, JVector.UnitY, out float rise, out _))
                    count = AddBelow(found, count, below + JVector.UnitY * rise, ref deepest);
            }
        return count;
    }

    private int AddBelow(Span<Contact> found, int count, in JVector p, ref float deepest)
    {
        if (!At(p.X, p.Z, out float height, out JVector normal) || height <= p.Y) return count;
        // Kept as a vertical gap, to compare with the heights in AddPeaks. The contact gets the
        // distance square to the slope: at 45 degrees a gap of 0.1 becomes about 0.07.
        deepest = MathF.Max(deepest, height - p.Y);
        return Add(found, count, p, p, normal, (height - p.Y) * normal.Y);
    }

    /// <summary>Walks the quads under the ray; only the upper side of the ground is hit.</summary>
    protected override bool RayCastLocal(in JVector origin, in JVector direction, out JVector normal, out float distance)
    {
        normal = default;
        distance = 0;
        float from = 0, to = float.MaxValue;
        var thin = new JBoundingBox(box.Min - new JVector(0, 0.01f, 0), box.Max + new JVector(0, 0.01f, 0));
        if (!Clip(origin, direction, thin, ref from, ref to)) return false;

        float u = origin.X / step, v = origin.Z / step, du = direction.X / step, dv = direction.Z / step;
        // Rounding or an entry at the far edge could give a quad that does not exist.
        int i = Math.Clamp((int)MathF.Floor(u + du * from), 0, n - 2), j = Math.Clamp((int)MathF.Floor(v + dv * from), 0, n - 2);
        while (from <= to)
        {
            // Where the ray crosses the next grid line; a ray that does not move along this axis
            // never does.
            float nextU = du > 0 ? (i + 1 - u) / du : du < 0 ? (i - u) / du : float.MaxValue;
            float nextV = dv > 0 ? (j + 1 - v) / dv : dv < 0 ? (j - v) / dv : float.MaxValue;
            float end = MathF.Min(to, MathF.Min(nextU, nextV));
            for (int side = 0; side < 2; side++)
            {
                Plane(i, j, side == 0, out float a, out float b, out float c);
                // Height above the plane is linear along the ray: gap + fall * t.
                float gap = origin.Y - a - b * (u - i) - c * (v - j), fall = direction.Y - b * du - c * dv;
                // A ray level with the plane or rising from it cannot hit the upper side; this
                // also keeps zero out of the division.
                if (fall >= 0) continue;
                float t = -gap / fall;
                // The small margins keep a hit on the border of two quads from being missed by
                // both.
                if (t < from - 1e-4f || t > end + 1e-4f || t < 0) continue;
                // Above zero the hit is in the lower half, below zero in the other.
                float over = u + du * t - i - (v + dv * t - j);
                if (side == 0 ? over < -1e-4f : over > 1e-4f) continue;
                distance = t;
                normal = JVector.Normalize(new JVector(-b / step, 1, -c / step));
                return true;
            }
            if (end >= to) return false;
            // Through a corner both distances are equal: j goes first, and i follows in the next
            // round.
            if (nextU < nextV) i += du > 0 ? 1 : -1; else j += dv > 0 ? 1 : -1;
            if (i < 0 || j < 0 || i > n - 2 || j > n - 2) return false;
            from = end;
        }
        return false;
    }

    /// <summary>Moves the shape along in short strides and halves the last one: exact enough to find a place on the ground.</summary>
    protected override bool SweepLocal<T>(in T shape, in JQuaternion rotation, in JVector from, in JVector direction, float enter,
        float leave, out JVector point, out JVector normal, out float distance)
    {
        point = normal = default;
        distance = 0;
        // The shape does not turn on its way, so one box around it at zero is enough; Deepest
        // shifts it along.
        ShapeHelper.CalculateBoundingBox(shape, rotation, JVector.Zero, out JBoundingBox own);
        Span<Contact> found = stackalloc Contact[MostCandidates];
        float free = enter, stride = 0.2f;
        // Runs up to a stride past the end, so that a last, shorter stretch is tested too.
        for (float t = enter; t <= leave + stride; t += stride)
        {
            if (Deepest(shape, rotation, from + direction * t, own, found) is not { } contact)
            {
                free = t;
                continue;
            }
            float hit = t;
            // Ten halvings bring 0.2 down to about 0.0002. Contact always belongs to hit, the
            // nearest place known to touch. If the first place touches already, free equals hit
            // and the distance stays at enter.
            for (int k = 0; k < 10 && hit > 0; k++)
            {
                float middle = (free + hit) / 2;
                if (Deepest(shape, rotation, from + direction * middle, own, found) is { } nearer)
                {
                    hit = middle;
                    contact = nearer;
                }
                else free = middle;
            }
            point = contact.OnShape;
            normal = contact.Normal;
            distance = hit;
            return true;
        }
        return false;
    }

    private Contact? Deepest<T>(in T shape, in JQuaternion rotation, in JVector at, in JBoundingBox own, Span<Contact> found)
        where T : ISupportMappable
    {
        int count = Find(shape, rotation, at, new JBoundingBox(own.Min + at, own.Max + at), found), best = 0;
        for (int i = 1; i < count; i++) if (found[i].Depth > found[best].Depth) best = i;
        return count > 0 ? found[best] : null;
    }
}
