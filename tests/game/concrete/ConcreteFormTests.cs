/*
 * Checks how a concrete form takes, spreads, limits, stores and settles what is poured into it.
 * Make builds a form out of grids of vertices and sets it on a turned site; the tests then pour at
 * world positions and read the vertex heights back through HeightsOf. Heights are metres, and a
 * height times the form's VertexArea is a volume, which lets PourFull compare what went in with
 * what the form should hold. The game loop is reset before and after each test, because the forms
 * are objects in that shared loop.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>Forms on flat ground at (40, 2, 60), as missions place them.</summary>
public sealed class ConcreteFormTests : IDisposable
{
    private const float Step = 0.25f;

    private static readonly Vector3 at = new(40, 2, 60);

    public ConcreteFormTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    /// <summary>Squares of so many steps, each a mesh of its own. They may touch.</summary>
    private static KrConcreteLogicParent Make(float height, bool isWall = false, params (int X, int Z, int Width, int Depth)[] areas)
    {
        var holder = new SceneObject("form");
        var meshes = new SceneObject("meshes", holder);
        foreach ((int x, int z, int width, int depth) in areas)
            new SceneObject("area", meshes).Add<MeshRenderer>(part => part.Mesh = Grid(x, z, width, depth));
        KrConcreteLogicParent form = holder.Add<KrConcreteLogicParent>(concrete =>
        {
            concrete.formMeshes = meshes;
            concrete.localTargetHeight = height;
            concrete.isWallOrPillar = isWall;
        });
        // The quarter turn makes the form's axes differ from the world's, so a pour that confused
        // the two would land in the wrong place. Points inside the form go through ToWorldPoint
        // for that reason; "at" alone needs no conversion, as it lies at the form's origin, a
        // corner of the first square.
        var site = new SceneObject("site");
        site.Transform.SetPose(at, Turn.Euler(0, 90, 0));
        form.InitConcrete(site.Transform, new Vector3(0, 0.1f, 0), Quaternion.Identity);
        return form;
    }

    /// <summary>
    /// Lays vertices row by row, width + 1 to a row, so "here + width + 1" is the same column one
    /// row on. With a width of 4, the first square gives the triangles 0, 5, 1 and 1, 5, 6, and its
    /// diagonal joins 1 and 5. Two touching grids both have vertices along the common edge.
    /// </summary>
    private static Mesh Grid(int x, int z, int width, int depth)
    {
        var vertices = new List<Vector3>();
        var corners = new List<int>();
        for (int row = 0; row <= depth; row++)
            for (int column = 0; column <= width; column++)
            {
                int here = vertices.Count;
                vertices.Add(new Vector3(x + column, 0, z + row) * Step);
                // The last row and column close the squares before them but begin none; indices
                // from there would run into the next row or past the list.
                if (row == depth || column == width) continue;
                corners.AddRange([here, here + width + 1, here + 1, here + 1, here + width + 1, here + width + 2]);
            }
        return new Mesh { Vertices = [.. vertices], Indices = [.. corners] };
    }

    /// <summary>
    /// Heights are appended form after form, so whoever restores them has to go through the forms
    /// in the same order.
    /// </summary>
    private static List<float> HeightsOf(params KrConcreteLogicParent[] forms)
    {
        var heights = new List<float>();
        foreach (KrConcreteLogicParent form in forms) form.GetStorableHeightData(heights);
        return heights;
    }

    /// <summary>Pours all over the form until nothing more is taken, and gives the cubic metres.</summary>
    private static double PourFull(KrConcreteLogicParent form)
    {
        double poured = 0;
        Bounds surface = form.Get<MeshRenderer>()!.WorldBounds;
        // The count ends the loop if a form never fills, and the checks after it then fail instead
        // of the test hanging.
        for (int i = 0; i < 20_000 && form.State < 0.9999f; i++)
        {
            // The remainders scatter the points over the bounds without a random generator: 0.618
            // and 0.754 first, then 0.236 and 0.508. Each pour offers 0.01 cubic metres, turned
            // into a height by VertexArea, and the height really taken is turned back.
            var share = new Vector3(i * 0.618f % 1, 0, i * 0.754f % 1);
            poured += form.SetHeightDeltaAtPosition(surface.Min + surface.Size * share, 0.01f / form.VertexArea) * form.VertexArea;
        }
        return poured;
    }

    [Fact]
    public void What_runs_over_goes_to_the_neighbours_in_reach()
    {
        KrConcreteLogicParent form = Make(0.15f, false, (0, 0, 4, 4));

        // The point is the middle vertex of five by five. The result counts the neighbours' gain
        // as well: 0.15 in the middle and 0.01 at six others make 0.21.
        float added = form.SetHeightDeltaAtPosition(form.Transform.ToWorldPoint(new Vector3(0.5f, 0, 0.5f)), 0.2f);

        // Two of the eight places around have no edge to the middle one.
        Assert.Equal(0.15f + 6 * 0.01f, added, 1e-5f);
        Assert.Equal(0.15f, HeightsOf(form).Max(), 1e-5f);
    }

    [Fact]
    public void A_full_form_holds_what_was_poured_however_its_meshes_meet()
    {
        // Three of them share a corner, two an edge.
        KrConcreteLogicParent form = Make(0.2f, false, (0, 0, 4, 4), (4, 0, 4, 4), (0, 4, 4, 4));

        double poured = PourFull(form);

        // Three squares of one square metre, 0.2 high, hold 0.6. Vertices that lie on each other
        // at the seams must not count as extra room, or the poured sum would miss the volume.
        Assert.Equal(0.6f, form.CubicVolume, 1e-4f);
        Assert.Equal(form.CubicVolume, poured, form.CubicVolume * 0.01);
        Assert.Equal(1, form.State, 1e-3f);
        Assert.Equal(0, form.SetHeightDeltaAtPosition(at, 0.1f));
        Assert.All(HeightsOf(form), static height => Assert.Equal(0.2f, height, 1e-4f));
    }

    [Fact]
    public void No_more_is_laid_than_there_is_left_to_pour()
    {
        KrConcreteLogicParent form = Make(0.15f, false, (0, 0, 6, 6));
        Assert.Equal(0.06f, form.SetHeightDeltaAtPosition(at, 0.2f, most: 0.06f), 1e-5f);
        // Now 0.01 is free at a vertex, so 0.03 can only be reached with the neighbours' help: the
        // limit holds for the sum, not for one vertex.
        form.SetMeshToHeight(0.14f);
        Assert.Equal(0.03f, form.SetHeightDeltaAtPosition(at, 0.2f, most: 0.03f), 1e-5f);
    }

    [Fact]
    public void Forms_come_back_as_they_were_filled()
    {
        (int, int, int, int)[] corner = [(0, 0, 4, 4), (4, 0, 4, 4), (0, 4, 4, 4)];
        KrConcreteLogicParent first = Make(0.2f, false, corner), second = Make(0.3f, false, (0, 0, 3, 3));
        // Five by five points, 0.4 apart, leave an uneven surface; "i / 5" is a whole-number
        // division that gives the row.
        for (int i = 0; i < 25; i++) first.SetHeightDeltaAtPosition(first.Transform.ToWorldPoint(new(i % 5 * 0.4f, 0, i / 5 * 0.4f)), 0.1f);
        second.SetHeightDeltaAtPosition(at, 0.25f);
        List<float> saved = HeightsOf(first, second);
        KrConcreteLogicParent[] loaded = [Make(0.2f, false, corner), Make(0.3f, false, (0, 0, 3, 3))];

        // Both forms read from one list, and "next" moves on by what each has taken.
        int next = 0;
        foreach (KrConcreteLogicParent form in loaded) form.RestoreHeightData(saved, ref next);

        Assert.Equal(first.State, loaded[0].State, 1e-5f);
        Assert.Equal(second.State, loaded[1].State, 1e-5f);
        Assert.Equal(saved, HeightsOf(loaded));

        // The list is used up by now. A further restore has to report an error and leave the
        // heights as they are.
        using var log = new RecordedLog();
        loaded[1].RestoreHeightData(saved, ref next);
        Assert.Equal(saved, HeightsOf(loaded));
        Assert.Contains(log.Errors, static error => error.Contains("Error restoring concrete condition"));
    }

    [Fact]
    public void A_pillar_settles_without_losing_anything()
    {
        KrConcreteLogicParent form = Make(3, isWall: true, (0, 0, 3, 3));
        // Twelve pours at one corner offer 3 m in total, the height of the pillar, so the surface
        // starts out steep.
        for (int i = 0; i < 12; i++) form.SetHeightDeltaAtPosition(at, 0.25f);
        double before = HeightsOf(form).Sum(static height => (double)height);

        for (int i = 0; i < 100; i++) form.OnLateUpdate();

        // Settling may only move height from vertex to vertex, so the sum stays; it is added up in
        // doubles to keep rounding out of the comparison.
        List<float> settled = HeightsOf(form);
        Assert.Equal(before, settled.Sum(static height => (double)height), 1e-3);
        Assert.All(settled, static height => Assert.True(height >= 0));
        Assert.True(settled.Max() - settled.Min() < 0.95f, $"from {settled.Min()} to {settled.Max()}");
    }
}
