using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Pictures of one machine's model from all sides, for whoever draws it: "./journeys TurnsAModel/Kobbin_E05_CompactExcavator".
/// </summary>
public sealed class TurnsAModel : Journey
{
    private static readonly (string Name, float Yaw, float Tilt)[] sides =
        [("front left", -38, 14), ("front right", 38, 14), ("rear right", 142, 14), ("rear left", -142, 14), ("left", -90, 4),
            ("above", 30, 62)];

    public override bool IsLong => true;

    public override IEnumerable<string> Cases => AllModels.Machines;

    public override (int Width, int Height) WindowSize => (960, 600);

    protected override void Begin()
    {
        AllModels.Register();
        PictureSettings.Apply(PictureLevel.High);
    }

    protected override void Play()
    {
        new SceneObject("Sun").Add<SunLight>().Transform.LocalRotation = Turn.Euler(42, 30, 0);
        Sky.Exposure = 1.3f;
        AddFloor();
        SceneObject machine = Models.Create(Case)!;
        AwaitModels();
        Steps(3);
        Bounds bounds = Around(machine);
        Camera camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>(c => c.FieldOfView = 30);
        float distance = bounds.Extents.Length() * 3.1f;
        foreach (var (name, yaw, tilt) in sides)
        {
            Vector3 towards = Vector3.Transform(Vector3.UnitZ, Turn.Euler(-tilt, yaw, 0));
            camera.Transform.Position = bounds.Center + towards * distance;
            camera.Transform.LookAt(bounds.Center);
            Steps(2);
            Picture(name);
        }
    }

    private static Bounds Around(SceneObject machine)
    {
        Bounds bounds = machine.GetInChildren<MeshRenderer>()!.WorldBounds;
        foreach (MeshRenderer part in machine.GetAllInChildren<MeshRenderer>()) bounds = bounds.Including(part.WorldBounds);
        return bounds;
    }

    internal static void AddFloor()
    {
        const float Side = 200;
        var mesh = new Mesh
        {
            Vertices = [new(-Side, 0, -Side), new(Side, 0, -Side), new(-Side, 0, Side), new(Side, 0, Side)],
            Colors = [.. Enumerable.Repeat((Color32)Color.Hex(0x8A8C86), 4)],
            Indices = [0, 2, 1, 1, 2, 3],
            Surfaces = [.. Enumerable.Repeat(new SurfaceVertex(SurfaceKind.Plaster), 4)],
        };
        mesh.RecalculateNormals();
        new SceneObject("Floor").Add<MeshRenderer>(r =>
        {
            r.Mesh = mesh;
            r.Material = Models.Material;
            r.Shadows = ShadowCasting.Off;
        });
    }
}
