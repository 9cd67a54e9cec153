/*
 * Holds a triangle mesh for collision and answers contacts, overlaps, rays and sweeps against it.
 * SetMesh has to run before the queries: it takes over the arrays of a prepared mesh, or sorts the
 * triangles if their indices changed, then computes faces and fills the boxes from the leaves up
 * to the root. Contacts, overlaps and sweeps let FindNear gather candidates into one list that the
 * next query overwrites, so two queries on the same surface must not run at once. Rays walk the
 * tree themselves, to drop what lies beyond the nearest hit.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Kr.Engine;

/// <summary>
/// Triangles of any shape, seen from their front. They lie in the order of a space-filling curve, so that a plain binary tree
/// of boxes above them needs no building: when only vertices move it is filled anew in a fraction of a millisecond.
/// </summary>
internal sealed class MeshSurface(Collider owner) : Surface(owner)
{
    internal struct Face : ISupportMappable
    {
        /// <summary>
        /// Corners and normal are already scaled. The normal has length 1, or is zero for a face
        /// without area.
        /// </summary>
        public JVector A, B, C, Normal;

        public readonly void SupportMap(in JVector direction, out JVector result)
        {
            float a = A * direction, b = B * direction, c = C * direction;
            result = a >= b && a >= c ? A : b >= c ? B : C;
        }

        public readonly void GetCenter(out JVector point) => point = (A + B + C) * (1 / 3f);
    }

    /// <summary>
    /// A mesh's faces in their order, with the tree above them. Several colliders may use it, and none may write into it.
    /// </summary>
    internal sealed class Prepared(MeshSurface of, int shapeVersion)
    {
        public readonly Face[] Faces = of.faces;
        public readonly int[] Order = of.order, Known = of.known;
        public readonly JBoundingBox[] Boxes = of.boxes;
        /// <summary>
        /// The version is compared in SetMesh, so arrays made before the mesh's shape changed are
        /// not taken.
        /// </summary>
        public readonly int Count = of.count, FirstLeaf = of.firstLeaf, ShapeVersion = shapeVersion;
    }

    private const int LeafSize = 4;

    /// <summary>Upward part of the normal of a face on which things lie.</summary>
    private const float Level = 0.7f;

    private Face[] faces = [];
    private int[] order = [];                         // the mesh's triangle for each face
    private int[] known = [];                         // indices for which the order was made
    private JBoundingBox[] boxes = [default, default]; // node i has the children 2 i and 2 i + 1; the root is 1
    /// <summary>
    /// Leaf k is node firstLeaf + k and covers the faces from 4 k on, so no node needs to store its
    /// children or faces.
    /// </summary>
    private int count, firstLeaf = 1;
    private bool isShared;                            // the arrays belong to a mesh that was prepared
    private readonly List<int> near = [];

    /// <summary>See <see cref="MeshCollider.Thickness"/>.</summary>
    public float Thickness { get; set; }

    /// <summary>
    /// Lowered by Thickness, so that a thing sunk that far below the lowest face still meets this
    /// box.
    /// </summary>
    protected override JBoundingBox LocalBox => new(boxes[1].Min - JVector.UnitY * Thickness, boxes[1].Max);

    public static Prepared Prepare(Mesh mesh)
    {
        // This surface just fills the arrays and owns no collider. Scale one matches the condition
        // under which SetMesh takes them.
        var surface = new MeshSurface(null!);
        surface.SetMesh(mesh, Vector3.One);
        return new Prepared(surface, mesh.ShapeVersion);
    }

    public void SetMesh(Mesh mesh, Vector3 scale)
    {
        if (scale == Vector3.One && mesh.PreparedSolid is { } prepared && prepared.ShapeVersion == mesh.ShapeVersion)
        {
            Take(prepared);
            return;
        }
        // Forgetting the indices sends a mesh with triangles through Sort, which makes new arrays.
        // Otherwise the loop below would write into those that other colliders use.
        if (isShared) known = [];
        isShared = false;
        count = mesh.Indices.Length / 3;
        // Equal indices keep the old order even if the vertices moved far. The boxes are filled
        // anew, so results stay right and the tree merely gets looser. Sort needs count to be set.
        if (!known.AsSpan().SequenceEqual(mesh.Indices)) Sort(mesh);
        ReadOnlySpan<Vector3> vertices = mesh.Vertices;
        ReadOnlySpan<int> indices = mesh.Indices;
        for (int i = 0; i < count; i++)
        {
            int t = order[i] * 3;
            ref Face f = ref faces[i];
            f.A = vertices[indices[t]] * scale;
            f.B = vertices[indices[t + 1]] * scale;
            f.C = vertices[indices[t + 2]] * scale;
            // The winding of A, B, C decides which side is the front. The length of this product
            // is twice the area, so the limit on its square leaves out faces below 5e-9 square
            // metres.
            JVector normal = (f.B - f.A) % (f.C - f.A);
            f.Normal = normal.LengthSquared() > 1e-16f ? JVector.Normalize(normal) : JVector.Zero; // a degenerate one never meets anything
        }
        FillBoxes();
    }

    private void Take(Prepared prepared)
    {
        isShared = true;
        faces = prepared.Faces;
        order = prepared.Order;
        known = prepared.Known;
        boxes = prepared.Boxes;
        count = prepared.Count;
        firstLeaf = prepared.FirstLeaf;
    }

    private void Sort(Mesh mesh)
    {
        // A copy, so that a later change within the mesh's own array is noticed by the comparison
        // in SetMesh.
        known = (int[])mesh.Indices.Clone();
        faces = new Face[count];
        order = new int[count];
        var keys = new uint[count];
        Bounds all = Bounds.Of(mesh.Vertices);
        // Maps each axis to cells 0 to 1023, which fit ten bits: in a mesh 10 m wide, a middle at
        // 5 m gives cell 511. The lower bound avoids a division by zero in a flat mesh.
        Vector3 grain = new Vector3(1023) / Vector3.Max(all.Size, new Vector3(1e-6f));
        for (int i = 0; i < count; i++)
        {
            Vector3 middle = (mesh.Vertices[known[i * 3]] + mesh.Vertices[known[i * 3 + 1]] + mesh.Vertices[known[i * 3 + 2]]) / 3;
            Vector3 cell = (middle - all.Min) * grain;
            // Interleaves the bits of the three cells, so that near faces mostly get near keys and
            // share leaves. Cell (3, 1, 0) gives 9 | 2 = 11.
            keys[i] = Spaced((uint)cell.X) | Spaced((uint)cell.Y) << 1 | Spaced((uint)cell.Z) << 2;
            order[i] = i;
        }
        Array.Sort(keys, order);
        // Ten faces need three leaves, rounded up to four: nodes 4 to 7 of eight boxes. A power of
        // two keeps all leaves on one level.
        firstLeaf = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(1, (count + LeafSize - 1) / LeafSize));
        boxes = new JBoundingBox[firstLeaf * 2];
    }

    /// <summary>Puts two empty bits between the ten lowest.</summary>
    private static uint Spaced(uint x)
    {
        x = (x | x << 16) & 0x030000FF;
        x = (x | x << 8) & 0x0300F00F;
        x = (x | x << 4) & 0x030C30C3;
        return (x | x << 2) & 0x09249249;
    }

    private void FillBoxes()
    {
        for (int leaf = 0; leaf < firstLeaf; leaf++)
        {
            // A leaf without faces keeps this inverted box, which adds nothing to the boxes above
            // it.
            JVector min = new(float.MaxValue), max = new(float.MinValue);
            for (int i = leaf * LeafSize; i < Math.Min(count, (leaf + 1) * LeafSize); i++)
            {
                min = JVector.Min(min, JVector.Min(faces[i].A, JVector.Min(faces[i].B, faces[i].C)));
                max = JVector.Max(max, JVector.Max(faces[i].A, JVector.Max(faces[i].B, faces[i].C)));
            }
            boxes[firstLeaf + leaf] = new JBoundingBox(min, max);
        }
        // Downwards, because both children must be filled before their parent.
        for (int i = firstLeaf - 1; i > 0; i--)
            boxes[i] = new JBoundingBox(JVector.Min(boxes[2 * i].Min, boxes[2 * i + 1].Min),
                JVector.Max(boxes[2 * i].Max, boxes[2 * i + 1].Max));
        // Without faces the root would stay inverted, and LocalBox hands it out.
        if (count == 0) boxes[1] = default;
    }

    /// <summary>Lists the faces in leaves that meet the box.</summary>
    private void FindNear(in JBoundingBox box)
    {
        near.Clear();
        // Each level leaves at most one node waiting besides the one followed. A million faces
        // make 18 levels under the root, so 19 entries are enough.
        Span<int> open = stackalloc int[64];
        int depth = 0;
        open[depth++] = 1;
        while (depth > 0)
        {
            int node = open[--depth];
            if (JBoundingBox.Disjoint(boxes[node], box)) continue;
            if (node < firstLeaf)
            {
                open[depth++] = 2 * node;
                open[depth++] = 2 * node + 1;
                continue;
            }
            int first = (node - firstLeaf) * LeafSize;
            for (int i = first; i < Math.Min(count, first + LeafSize); i++) near.Add(i);
        }
    }

    protected override int Find<T>(in T shape, in JQuaternion rotation, in JVector at, in JBoundingBox box, Span<Contact> found)
    {
        // Raised by Thickness, to find level faces that lie above a thing already sunk through
        // them.
        FindNear(new JBoundingBox(box.Min, box.Max + JVector.UnitY * Thickness));
        shape.GetCenter(out JVector middle);
        middle = JVector.Transform(middle, rotation) + at;
        Span<JVector> corners = stackalloc JVector[8];
        JVector towards = JVector.Zero;
        int contacts = 0;
        foreach (int i in near)
        {
            ref Face f = ref faces[i];
            // Height is the plane's offset along the normal. With a Thickness of 0.5, a thing
            // whose centre is 0.3 below level ground is still lifted, while one whose centre is
            // behind a wall is left alone.
            float height = f.A * f.Normal, behind = f.Normal.Y > Level ? Thickness : 0;
            if (f.Normal == JVector.Zero || middle * f.Normal < height - behind) continue; // inside the thing, or beyond it
            // Neighbouring faces within about 2.6 degrees share the corners. The zero start value
            // forces the first search.
            if (towards * f.Normal < 0.999f) Corners(shape, rotation, at, towards = f.Normal, corners);
            float deepest = 0;
            foreach (ref JVector corner in corners)
            {
                float depth = height - corner * f.Normal;
                deepest = MathF.Max(deepest, depth);
                // A corner beside the face makes no contact here but still counts for deepest, so
                // a small face under a large shape gets its tips tried.
                if (depth > 0 && IsOver(f, corner)) contacts = Add(found, contacts, corner, corner, f.Normal, depth);
            }
            if (deepest > 0.03f) contacts = AddTips(shape, rotation, at, f, deepest, found, contacts);
        }
        return contacts;
    }

    /// <summary>
    /// The corners of a face that poke into the shape. One far inside came in by another way, as a sill does when a truck runs into its
    /// window.
    /// </summary>
    private int AddTips<T>(in T shape, in JQuaternion rotation, in JVector at, in Face f, float deepest, Span<Contact> found, int contacts)
        where T : ISupportMappable
    {
        for (int k = 0; k < 3; k++)
        {
            // The ray starts 0.1 beyond the deepest corner, outside the shape, and rises to its
            // underside. With deepest 0.05 and a rise of 0.11, the tip is 0.04 inside.
            JVector tip = k == 0 ? f.A : k == 1 ? f.B : f.C, below = tip - f.Normal * (deepest + 0.1f);
            if (!NarrowPhase.RayCast(shape, rotation, at, below, f.Normal, out float rise, out _)) continue;
            float depth = deepest + 0.1f - rise;
            if (depth > 0.03f && depth < Reach) contacts = Add(found, contacts, tip, below + f.Normal * rise, f.Normal, depth);
        }
        return contacts;
    }

    /// <summary>Whether the point lies within the face when seen along its normal.</summary>
    private static bool IsOver(in Face f, in JVector p)
    {
        // Each product is edge length times distance inside the edge. The slack lets points on a
        // shared edge count for both faces: 0.1 mm at a 1 m edge, 0.01 mm at 10 m.
        const float Seam = -1e-4f;
        return (f.B - f.A) % (p - f.A) * f.Normal >= Seam && (f.C - f.B) % (p - f.B) * f.Normal >= Seam
            && (f.A - f.C) % (p - f.C) * f.Normal >= Seam;
    }

    protected override bool Overlaps<T>(in T shape, in JQuaternion rotation, in JVector at, in JBoundingBox box)
    {
        FindNear(box);
        // Neither the facing nor Thickness matters here: a shape that cuts a face from behind
        // overlaps, one wholly below the ground does not.
        foreach (int i in near) if (NarrowPhase.Overlap(faces[i], shape, rotation, at)) return true;
        return false;
    }

    protected override bool RayCastLocal(in JVector origin, in JVector direction, out JVector normal, out float distance)
    {
        normal = default;
        distance = float.MaxValue;
        Span<int> open = stackalloc int[64];
        int depth = 0;
        open[depth++] = 1;
        while (depth > 0)
        {
            int node = open[--depth];
            // Ending at the nearest hit so far skips boxes behind it.
            float enter = 0, leave = distance;
            if (!Clip(origin, direction, boxes[node], ref enter, ref leave)) continue;
            if (node < firstLeaf)
            {
                open[depth++] = 2 * node;
                open[depth++] = 2 * node + 1;
                continue;
            }
            int first = (node - firstLeaf) * LeafSize;
            for (int i = first; i < Math.Min(count, first + LeafSize); i++)
            {
                ref Face f = ref faces[i];
                float fall = direction * f.Normal;
                // Leaves out faces seen from behind or edge-on and those with a zero normal, which
                // also keeps the division below from zero.
                if (fall >= 0) continue;
                // In multiples of direction: from 2 m above the ground, straight down with length
                // 1, this is -2 / -1 = 2.
                float t = (f.A - origin) * f.Normal / fall;
                if (t < 0 || t >= distance || !IsOver(f, origin + direction * t)) continue;
                distance = t;
                normal = f.Normal;
            }
        }
        return distance < float.MaxValue;
    }

    protected override bool SweepLocal<T>(in T shape, in JQuaternion rotation, in JVector from, in JVector direction, float enter,
        float leave, out JVector point, out JVector normal, out float distance)
    {
        point = normal = default;
        distance = float.MaxValue;
        // Taken around the origin, so adding it to both ends of the path covers all the shape
        // passes through.
        Jitter2.Collision.Shapes.ShapeHelper.CalculateBoundingBox(shape, rotation, JVector.Zero, out JBoundingBox own);
        JVector a = from + direction * enter, b = from + direction * leave;
        FindNear(new JBoundingBox(JVector.Min(a, b) + own.Min, JVector.Max(a, b) + own.Max));
        foreach (int i in near)
        {
            ref Face f = ref faces[i];
            if (direction * f.Normal >= 0) continue;
            // The face stands still and the shape moves by direction, so t has the same measure as
            // in a ray cast.
            if (!NarrowPhase.Sweep(shape, f, rotation, JQuaternion.Identity, from, JVector.Zero, direction, JVector.Zero, out _,
                out JVector on, out _, out float t))
                continue;
            if (t < distance)
            {
                distance = t;
                point = on;
                normal = f.Normal;
            }
        }
        return distance < float.MaxValue;
    }
}
