/*
 * Sets each tree of the stock up twice, its near look in a row at z = 0 and its far look at the
 * same x 45 further on, then photographs the rows with the scene and camera it inherits.
 */
using System.Numerics;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Engine;

namespace Journeys;

/// <summary>Trees in a row, near and far, against the sky and against the sun, for whoever draws them.</summary>
public sealed class LooksAtTrees : ModelJourney
{
    private const float Gap = 1.5f, BehindTheOthers = 45;

    public override (int Width, int Height) WindowSize => (1920, 900);

    protected override void Play()
    {
        SetTheScene();
        Item[] trees = [.. Stock.All.Where(static item => item.Role == Role.Tree)];
        float x = 0;
        foreach (Item tree in trees)
        {
            Bounds crown = tree.Look.Near.Bounds;
            // Half a crown before planting and half after leaves Gap between neighbours' bounds:
            // with half-widths of 2 and 3, the trees stand at 3.5 and at 5.5 + 1.5 + 3 = 10.
            x += crown.Extents.X + Gap;
            Plant(tree.Look.Near, new(x, 0, 0));
            Plant(tree.Look.Far, new(x, 0, BehindTheOthers));
            x += crown.Extents.X;
        }
        // By now x is the length of the row, so views given as shares of it move along when trees
        // are added.
        Show("first", new(x * 0.25f, 4, -34), new(x * 0.25f, 6.5f, 0), 38);
        Show("second", new(x * 0.75f, 4, -34), new(x * 0.75f, 6.5f, 0), 38);
        Show("from a cab", new(x * 0.18f, 6, -14), new(x * 0.18f, 5, 0), 55);
        Show("against the sun", new(x * 0.25f, 2, 24), new(x * 0.25f, 6.5f, 0), 55);
        Show("far", new(x * 0.5f, 9, BehindTheOthers + 75), new(x * 0.5f, 6, BehindTheOthers), 42);
    }

    private static void Plant(Mesh mesh, Vector3 at) => new SceneObject(mesh.Name).Add<MeshRenderer>(r =>
    {
        r.Mesh = mesh;
        r.Material = Models.Material;
        r.Transform.Position = at;
    });
}
