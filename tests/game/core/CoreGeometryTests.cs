/*
 * Tests the spatial code: the k-d tree, transform paths and poses, UI rectangles, generated meshes
 * and the hose curve. The tree is checked against a plain search through the same points, the
 * other code against values worked out by hand. Scene objects are made through the helper Object
 * and stay in the scene until Dispose resets the game loop after each test case. Angles are in
 * degrees, and a positive turn about Y carries the Z axis towards X, which the expected positions
 * rely on.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class CoreGeometryTests : IDisposable
{
    public void Dispose() => GameLoop.Reset();

    private static SceneObject Object(string name, Vector3 place, Vector3 euler = default, SceneObject? parent = null)
    {
        var made = new SceneObject(name, parent);
        made.Transform.SetLocalPose(place, Turn.Euler(euler));
        return made;
    }

    /// <summary>
    /// The seed makes the cloud repeatable. There are 12 * 4 * 12 = 576 possible places, so 500
    /// points are sure to share coordinates and likely to coincide.
    /// </summary>
    private static Vector3[] Cloud(int seed, int count)
    {
        var random = new FastRandom(seed);
        // Whole numbers, so that many points share a coordinate.
        return [.. Enumerable.Range(0, count).Select(_ => new Vector3(random.Next(12), random.Next(4), random.Next(12)))];
    }

    [Fact]
    public void Points_are_found_like_by_looking_at_each()
    {
        Vector3[] points = Cloud(3, 500);
        KrKDTree tree = KrKDTree.makeFromPoints(points);
        Vector3[] polygon = [new(1.5f, 0, 1.5f), new(9.5f, 0, 2.5f), new(4.5f, 0, 10.5f)];
        // The shift keeps points off the borders of the round and rectangular queries, where
        // rounding could decide. On the ground the squared distance is a whole number plus 0.25
        // plus a multiple of 0.2, so it cannot be exactly 9.
        foreach (Vector3 at in Cloud(4, 50).Select(p => p + new Vector3(0.3f, 0.1f, 0.4f)))
        {
            // Compares distances and not indices, because several points can be equally near.
            Assert.Equal(points.Min(p => Vector3.Distance(p, at)), Vector3.Distance(points[tree.findNearest(at)], at));
            // This query ignores height, while the 3D one below counts it.
            AssertFound(p => KrUtil.Distance2d(p, at) <= 3, tree.findNearestInRadius(at, 3));
            AssertFound(p => Vector3.Distance(p, at) <= 3, tree.findNearestInRadius3D(at, 3));
            AssertFound(p => KrUtil.Distance2d(p, at) is > 2 and < 4, Fill(list => tree.FindNearestBetweenRadius(at, 2, 4, list)));
            // The rectangle is given by its full sides, so 4 by 2 reaches 2 along X and 1 along Z.
            // The quarter turn in the next query swaps the two.
            AssertFound(p => MathF.Abs(p.X - at.X) < 2 && MathF.Abs(p.Z - at.Z) < 1, tree.findNearestInRect(at, 4, 2));
            AssertFound(p => MathF.Abs(p.X - at.X) < 1 && MathF.Abs(p.Z - at.Z) < 2, tree.findNearestInRotatedRect(at, 4, 2, 90));
        }
        Vector2[] flat = [.. polygon.Select(p => new Vector2(p.X, p.Z))];
        AssertFound(p => KrMath.PointInPolygon(polygon, p), Fill(list => tree.findNearestInPolygon(flat, list)));

        // Sorts the answer, since the tree may find points in any order. An index reported twice
        // would still fail, as repeats are kept.
        void AssertFound(Predicate<Vector3> isWanted, List<int> found) =>
            Assert.Equal(Enumerable.Range(0, points.Length).Where(i => isWanted(points[i])), found.Order());

        static List<int> Fill(Action<List<int>> query)
        {
            var list = new List<int>();
            query(list);
            return list;
        }
    }

    [Fact]
    public void A_small_array_takes_what_fits_and_says_so()
    {
        using var log = new RecordedLog();
        // Ten equal points give the tree no coordinate by which to divide them.
        KrKDTree tree = KrKDTree.makeFromPoints([.. Enumerable.Repeat(Vector3.One, 10)]);
        Assert.Equal(4, tree.FindNearestInRadius3DNonAlloc(Vector3.One, 1, new int[4]));
        Assert.Equal(10, tree.FindNearestInRadius3DNonAlloc(Vector3.One, 1, new int[10]));
        // The array of 4 was filled and reported as too small; the array of exactly 10 caused no
        // message.
        Assert.Single(log.Messages);
        Assert.Equal(0, tree.FindNearestInRadius3DNonAlloc(Vector3.One, 1, []));
        Assert.Equal(-1, KrKDTree.makeFromPoints([]).findNearest(Vector3.Zero));
        // The empty array and the empty tree add two messages between them.
        Assert.Equal(3, log.Messages.Count);
    }

    [Fact]
    public void Objects_have_paths_and_can_be_reset()
    {
        SceneObject a = Object("A", Vector3.One), b = Object("B", Vector3.One, parent: a), c = Object("C", Vector3.One, new(0, 30, 0), b);
        // The path leaves out the ancestor it is measured from. An object measured from itself
        // gives "./", and null gives an empty text.
        Assert.Equal(("B/C", "A/B/C", "./", ""), (
            c.Transform.GetTransformHierarchyPath(a.Transform), c.Transform.GetTransformHierarchyPath(),
            a.Transform.GetTransformHierarchyPath(a.Transform), TransformExtension.GetTransformHierarchyPath(null)));
        Assert.Equal(("A/B/C", "null"), (c.GetNameWithParents(), SceneObjectExtension.GetNameWithParents(null)));

        c.Transform.SetParentAndReset(a.Transform);
        // Reset relative to its new parent, c lies where a lies.
        Assert.Equal((Vector3.One, Vector3.Zero), (c.Transform.Position, c.Transform.LocalEuler));
        c.Transform.Reset();
        // Reset works in world space and keeps the parent: with a at (1, 1, 1), world zero is
        // local (-1, -1, -1).
        Assert.Equal((Vector3.Zero, -Vector3.One), (c.Transform.Position, c.Transform.LocalPosition));

        Assert.Equal([b.Transform, c.Transform], a.Transform.GetChilds());
        a.Transform.DestroyChildren();
        // A scene object reads as false once destroyed, and here that holds straight after the
        // call.
        Assert.True(a && !b && !c);
    }

    [Fact]
    public void Poses_are_carried_to_the_world_and_compared()
    {
        SceneObject crane = Object("crane", new(1, 0, 0), new(0, 90, 0));
        KrPoint hook = crane.Transform.TransformPoint(new(new(0, 2, 5), Turn.Euler(0, 30, 0)));
        // The crane's quarter turn carries (0, 2, 5) to (5, 2, 0), its place adds 1 to X, and the
        // turns add up to 90 + 30 = 120.
        Assert.True(hook.AlmostEquals(new(6, 2, 0), Turn.Euler(0, 120, 0), 1e-8f));
        Assert.False(hook.AlmostEquals(new(6, 2, 0), Turn.Euler(0, 122, 0), 1e-8f));
        Assert.True(hook.WorldToLocal(hook.LocalToWorld(Vector3.UnitX)).AlmostEquals(Vector3.UnitX, 1e-8f));
        // Equals compares the numbers: the negated quaternion is the same rotation but not an
        // equal point.
        Assert.True(new KrPoint(crane.Transform).Equals(new(new(1, 0, 0), -crane.Transform.Rotation)) is false);
        Assert.True(default(KrPoint).IsNull() && !hook.IsNull());
    }

    [Fact]
    public void A_rectangles_corner_is_told_in_any_parents_frame()
    {
        UiRect screen = Rect(null, Vector2.Zero, new(800, 600));
        UiRect panel = Rect(screen, new(100, 50), new(200, 100)), button = Rect(panel, new(10, 20), new(40, 20));
        // The place is that of the centre and Y points up: 10 - 40 / 2 = -10 and 20 + 20 / 2 = 30.
        // Seen from the screen, the panel's (100, 50) is added.
        Assert.Equal(new Vector3(-10, 30, 0), button.GetTopLeftLocalPosition());
        Assert.Equal(new Vector3(90, 80, 0), button.GetTopLeftLocalPosition(screen));

        static UiRect Rect(UiRect? parent, Vector2 place, Vector2 size) =>
            ((UiRect)UiRect.Create("rect", parent?.Object).Transform).Pin(new(0.5f), new(0.5f), place, size);
    }

    /// <summary>
    /// Each row holds the name, the number of corners, the indices in use, the unused ones after
    /// them, and the bounds. The ball's 274 corners fit 16 rings of 17 and two poles.
    /// </summary>
    public static TheoryData<string, int, int, int, Vector3, Vector3> Meshes => new()
    {
        { "plane", 6, 6, 0, new(-1, 0, -2), new(1, 0, 2) },
        { "wall", 6, 6, 0, new(-1, -2, 0), new(1, 2, 0) },
        { "cube", 24, 36, 0, new(-0.5f, -1, -1.5f), new(0.5f, 1, 1.5f) },
        { "block", 24, 36, 0, new(-0.5f, 0, -1.5f), new(0.5f, 2, 1.5f) },
        { "ball", 274, 1536, 108, new(-0.5f), new(0.5f) },
        { "spindle", 11, 48, 18, new(-1), new(1) },
    };

    [Theory, MemberData(nameof(Meshes))]
    public void Made_meshes_are_closed_and_face_outwards(string name, int corners, int indices, int unused, Vector3 min, Vector3 max)
    {
        Mesh mesh = name switch
        {
            "plane" => KrMeshCreator.Plane(2, 4, name, Color.White),
            "wall" => KrMeshCreator.PlaneXY(2, 4, name),
            "cube" => KrMeshCreator.Cube(1, 2, 3, name),
            "block" => KrMeshCreator.CubeCenterBottom(1, 2, 3, name, Color.White),
            "ball" => KrMeshCreator.Sphere(0.5f, 16, 16, name, Color.White),
            _ => KrMeshCreator.Sphere(1, 8, 1, name, Color.White),
        };
        Assert.Equal((name, corners), (mesh.Name, mesh.Vertices.Length));
        // The unused rest must be zeros, so its triangles collapse into corner 0 and show nothing.
        Assert.Equal(new int[unused], mesh.Indices[indices..]);
        Assert.Equal((corners, corners), (mesh.Normals.Length, mesh.Uv.Length));
        Assert.True(mesh.Bounds.Min.AlmostEquals(min, 1e-3f) && mesh.Bounds.Max.AlmostEquals(max, 1e-3f), $"{mesh.Bounds}");
        for (int i = 0; i < indices; i += 3)
        {
            int[] triangle = mesh.Indices[i..(i + 3)];
            Vector3[] at = [.. triangle.Select(c => mesh.Vertices[c])];
            Vector3 front = Vector3.Cross(at[1] - at[0], at[2] - at[0]);
            // The length is twice the triangle's area, so this rules out triangles that have
            // collapsed.
            Assert.True(front.Length() > 1e-4f);
            // The order of the corners must give the same front as the stored normals.
            Assert.All(triangle, c => Assert.True(Vector3.Dot(front, mesh.Normals[c]) > 0));
        }
    }

    [Fact]
    public void A_copy_of_a_mesh_is_its_own()
    {
        Mesh cube = KrMeshCreator.CubeCenterBottom(1, 1, 1, "cube", Color.White), copy = cube.Clone();
        Assert.True(cube.BinaryCompare(copy));
        copy.Indices = [];
        // The comparison does not look at the indices.
        Assert.True(cube.BinaryCompare(copy));
        // Were the vertex array shared, the cube would change along with its copy and the two
        // would still be equal.
        copy.Vertices[3].X += 0.1f;
        Assert.False(cube.BinaryCompare(copy));
        Assert.False(cube.BinaryCompare(null) || cube.BinaryCompare(KrMeshCreator.Plane(1, 1, "plane")));
    }

    [Fact]
    public void A_hose_hangs_between_two_parts()
    {
        var hose = new KrBezier
        {
            splineSamples = 1,
            aTransform = Object("boom", new(5, 0, 0)).Transform,
            bTransform = Object("arm", new(5, 0, 10)).Transform,
            aMovementComponent = new(), bMovementComponent = new(),
        };
        hose.SetPointsLocal();
        KrPoint[] ends = hose.GetPath();
        // Even with splineSamples at 1 the path has both ends, given relative to the boom.
        Assert.Equal([Vector3.Zero, new Vector3(0, 0, 10)], ends.Select(p => p.position));
        hose.SetRatio(0);
        Assert.Equal(Vector3.UnitZ, hose.GetTangent());
        Assert.Equal(Vector3.UnitY, hose.GetNormal(Vector3.UnitY, Vector3.UnitZ));

        hose.splineSamples = 5;
        hose.SetPointsWorld();
        Vector3[] world = [.. hose.GetPath().Select(p => p.position)];
        // World points include the boom's X of 5. The middle sample lies at 5.4125 and not at 5,
        // so the samples are not evenly spread.
        Assert.Equal((new Vector3(5, 0, 0), 5.4125f, new Vector3(5, 0, 10)), (world[0], MathF.Round(world[2].Z, 4), world[4]));

        hose.SetPointsLocal();
        hose.ApplyOffset(new(new(0, 1, 0), Turn.Euler(0, 90, 0)));
        // The quarter turn carries the far end from (0, 0, 10) to (10, 0, 0), and the offset lifts
        // it by 1.
        Assert.True(hose.GetPath()[^1].position.AlmostEquals(new(10, 1, 0), 1e-8f));
    }

    [Theory]
    [InlineData(-40, 0)]
    [InlineData(0, 0.5f)]
    [InlineData(40, 1)]
    [InlineData(80, 1)]
    public void A_hose_follows_the_steering(float angle, float blend)
    {
        var hose = new KrBezier
        {
            aTransform = Object("front", Vector3.Zero).Transform,
            bTransform = Object("rear", new(0, 0, -4)).Transform,
            articulatedComponent = new() { targetAngle = angle, maxSteerAngle = 40 },
            aDirStart = new(-1, 0, 0), aDirEnd = new(1, 0, 0),
        };
        hose.SetPointsLocal();
        hose.SetRatio(0);
        // The blend runs from 0 at -40 to 1 at 40 and is clamped, so 80 gives 1 as well. It mixes
        // the X of aDirStart, -1, with that of aDirEnd, 1; straight ahead, 0.5 gives 0.
        Assert.Equal(blend * 2 - 1, hose.GetTangent().X, 1e-5f);
    }
}
