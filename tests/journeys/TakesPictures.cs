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
        Models.Register("Studio", static _ => Studio());
        PictureSettings.Apply(PictureLevel.Showcase);
    }

    /// <summary>Floor and wall in one, without an edge between them.</summary>
    private static Model Studio()
    {
        var model = new Model("Studio");
        Form form = model.Add("Room").Form;
        var wall = new Finish(0x8C97A2, SurfaceKind.Plaster);
        const int Steps = 12;
        const double Radius = 34, Bend = 14;
        var outline = new List<(double X, double Y)> { (30, Radius) };
        for (int i = 0; i <= Steps; i++)
        {
            double angle = Math.PI / 2 * i / Steps;
            outline.Add((Bend - Bend * Math.Sin(angle), Radius - Bend + Bend * Math.Cos(angle)));
        }
        outline.Add((0, 0));
        form.Use(wall).Lathe((0, 0, 0), (0, 1, 0), 96, [.. outline]);
        return model;
    }

    protected override void Play()
    {
        Models.Create("Studio");
        var sun = new SceneObject("Sun");
        sun.Transform.LocalRotation = Turn.Euler(48, -28, 0);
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

    /// <summary>From the front and a little above, so near that the machine fills the picture.</summary>
    private static void Look(Camera camera, SceneObject machine)
    {
        Bounds all = default;
        foreach (MeshRenderer part in machine.GetAllInChildren<MeshRenderer>())
        {
            Bounds own = part.Mesh!.Bounds;
            for (int i = 0; i < 8; i++)
            {
                Vector3 corner = own.Center + own.Size / 2 * new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1);
                Vector3 point = part.Transform.ToWorldPoint(corner);
                all = all.Size == Vector3.Zero ? new(point, new(0.001f)) : Bounds.FromMinMax(Vector3.Min(all.Min, point), Vector3.Max(all.Max, point));
            }
        }
        Vector3 from = Vector3.Normalize(new(0.62f, 0.30f, 0.72f));
        float width = MathF.Abs(from.Z) * all.Size.X + MathF.Abs(from.X) * all.Size.Z, height = all.Size.Y + 0.35f * MathF.Max(all.Size.X, all.Size.Z);
        float distance = MathF.Max(width / camera.Aspect, height) / 2 / MathF.Tan(FieldOfView * MathF.PI / 360) * 1.06f + all.Size.Z * 0.2f;
        camera.Transform.Position = all.Center + from * distance;
        camera.Transform.LookAt(all.Center - new Vector3(0, all.Size.Y * 0.04f, 0));
    }
}
