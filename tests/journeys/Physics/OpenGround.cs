/*
 * Builds a small physics scene from a height function. The constructor registers the models, sets
 * up sun and camera and lays the ground cells, whose mesh and collider come from the same heights.
 * Block is static and registers a model of its own for the size asked, while Look moves the camera
 * the constructor made.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>Open ground, sun, a camera and plain things to put on it, for small scenes of machines at work.</summary>
internal sealed class OpenGround
{
    private const int PerEdge = 51;
    private const float CellSize = 25;

    private readonly Func<float, float, float> height;
    private readonly Transform camera;

    /// <summary>Lays a square of ground cells around (0, 0); the function gives the height at x and z.</summary>
    public OpenGround(int from, int to, Func<float, float, float> height)
    {
        this.height = height;
        AllModels.Register();
        new SceneObject("Sun").Add<SunLight>().Transform.Euler = new(42, 200, 0);
        camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>().Transform;
        // The ground is always four cells wide in x, from -50 to 50 m; the arguments set its
        // extent in z, with the end excluded. From -1 to 1 gives z from -25 to 25.
        for (int x = -2; x < 2; x++) for (int z = from; z < to; z++) AddCell(x, z);
    }

    private void AddCell(int x, int z)
    {
        var cell = new SceneObject("Ground");
        cell.Transform.Position = new(x * CellSize, 0, z * CellSize);
        var mesh = new Mesh { Vertices = new Vector3[PerEdge * PerEdge] };
        var heights = new float[PerEdge * PerEdge];
        var indices = new List<int>();
        for (int i = 0; i < heights.Length; i++)
        {
            // The remainder counts points along x and the whole-number quotient counts rows along
            // z, half a metre apart. Point 52 is column 1, row 1, hence u = v = 0.5.
            float u = i % PerEdge * CellSize / (PerEdge - 1), v = i / PerEdge * CellSize / (PerEdge - 1);
            // Heights are asked for in world coordinates, so two neighbouring cells get the same
            // value along their shared edge and leave no step.
            heights[i] = height(cell.Transform.Position.X + u, cell.Transform.Position.Z + v);
            mesh.Vertices[i] = new(u, heights[i], v);
            // Points of the last column and row only close the squares before them. Starting a
            // square there would reach into the next row or past the end of the array.
            if (i % PerEdge == PerEdge - 1 || i / PerEdge == PerEdge - 1) continue;
            // Two triangles fill the square: for point 0 they are 0, 51, 1 and 1, 51, 52.
            indices.AddRange([i, i + PerEdge, i + 1, i + 1, i + PerEdge, i + PerEdge + 1]);
        }
        mesh.Indices = [.. indices];
        mesh.Colors = [.. heights.Select(_ => new Color32(142, 124, 98, 255))];
        mesh.Surfaces = [.. heights.Select(_ => new SurfaceVertex(SurfaceKind.Earth))];
        mesh.RecalculateNormals();
        cell.Add<GroundCollider>().SetHeights(heights);
        cell.Add<MeshRenderer>(r =>
        {
            r.Mesh = mesh;
            r.Material = Models.Material;
        });
    }

    /// <summary>A standing or, with a mass in tonnes, a loose box of concrete with its lowest point at the given place.</summary>
    public static SceneObject Block(Vector3 at, Vector3 size, float mass = 0)
    {
        string name = $"Block {size}";
        Models.Register(name, coarse =>
        {
            var model = new Model(name, coarse);
            // The form's first axis runs along the scene's z and its third along x, hence the
            // swapped sizes. The box starts at height 0, which makes the object's position its
            // lowest point.
            model.Add("Block").Form.Use(Paints.Concrete).Box((-size.Z / 2, 0, -size.X / 2), (size.Z / 2, size.Y, size.X / 2), 0.03);
            return model;
        });
        SceneObject block = Models.Create(name)!;
        block.Transform.Position = at;
        block.Add<BoxCollider>(b =>
        {
            b.Size = size;
            // The collider is centred on its middle, so it is raised by half the height to match
            // the model: 0.3 for a box 0.6 high.
            b.Center = new(0, size.Y / 2, 0);
        });
        // Without a body the box has a collider but no mass to move, as a plate or kerb needs.
        if (mass > 0) block.Add<Body>(b =>
        {
            b.Mass = mass;
            b.Interpolate = true;
        });
        return block;
    }

    public void Look(Vector3 from, Vector3 at)
    {
        camera.Position = from;
        camera.LookAt(at);
    }
}
