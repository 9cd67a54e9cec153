using System.Numerics;
using Kr.Content;
using Kr.Content.Kit;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Takes the pictures of machines that the menus show, in a bare hall. Run it when a machine looks different, and copy them from out/ to
/// content/Pictures.
/// </summary>
public sealed class TakesPictures : Journey
{
    private const float FieldOfView = 26;

    public override bool IsLong => true;

    protected override void Begin()
    {
        AllModels.Register();
        PictureSettings.Apply(PictureLevel.Showcase);
    }

    /// <summary>A floor so large that its edge is out of sight.</summary>
    private static void LayFloor()
    {
        const float Half = 600;
        var mesh = new Mesh
        {
            Vertices = [new(-Half, 0, -Half), new(-Half, 0, Half), new(Half, 0, -Half), new(Half, 0, Half)],
            Indices = [0, 1, 2, 2, 1, 3],
            Colors = [.. Enumerable.Repeat(new Color32(122, 124, 126), 4)],
            Surfaces = [.. Enumerable.Repeat(new SurfaceCorner(SurfaceKind.Cloth), 4)],
        };
        mesh.RecalculateNormals();
        new SceneObject("Floor").Add<MeshRenderer>(r => (r.Mesh, r.Material) = (mesh, Models.Material));
    }

    protected override void Play()
    {
        LayFloor();
        var sun = new SceneObject("Sun");
        sun.Transform.LocalRotation = Turn.Euler(44, 168, 0);
        sun.Add<SunLight>();
        var holder = new SceneObject("Camera") { Tag = "MainCamera" };
        Camera camera = holder.Add<Camera>(c => (c.FieldOfView, c.Background, c.BackgroundColor) = (FieldOfView, Background.Color, Color.Hex(0x5A6670)));
        foreach (string name in AllModels.Machines)
        {
            SceneObject machine = Models.Create(name)!;
            Await(() => Models.Baking.IsCompleted, "the models have their shade", 300);
            Steps(3);
            Look(camera, machine);
            Steps(2);
            Picture(name);
            machine.DestroyNow();
        }
    }

    /// <summary>From the front and a little above, just so near that the whole machine is in the picture.</summary>
    private static void Look(Camera camera, SceneObject machine)
    {
        List<Vector3> corners = [.. from part in machine.GetAllInChildren<MeshRenderer>() from corner in part.Mesh!.Vertices select part.Transform.ToWorldPoint(corner)];
        Vector3 low = corners.Aggregate(Vector3.Min), high = corners.Aggregate(Vector3.Max), middle = (low + high) / 2;
        Vector3 towards = Vector3.Normalize(new(0.62f, 0.36f, 0.72f)), across = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, towards)), up = Vector3.Cross(towards, across);
        float tall = MathF.Tan(FieldOfView * MathF.PI / 360) * 0.88f, wide = tall * camera.Aspect;
        float distance = corners.Max(p => Vector3.Dot(p - middle, towards)
            + MathF.Max(MathF.Abs(Vector3.Dot(p - middle, across)) / wide, MathF.Abs(Vector3.Dot(p - middle, up)) / tall));
        camera.Transform.Position = middle + towards * distance;
        camera.Transform.LookAt(middle);
    }
}
