/*
 * Gives journeys that photograph models a common stage with a sun, a floor and one camera. Begin
 * registers the models and sets the picture quality; Play in a subclass must then call SetTheScene
 * before it shows anything, because only that creates the camera. ShowAround works out a pose and
 * ShowFar changes a setting, and both leave the picture itself to Show.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>Models on a plain floor in the sun, for whoever draws them.</summary>
public abstract class ModelJourney : Journey
{
    private Camera camera = null!;

    public override bool IsLong => true;

    protected override void Begin()
    {
        AllModels.Register();
        PictureSettings.Apply(QualityOr(PictureLevel.High));
    }

    /// <param name="sun">Degrees from which it shines.</param>
    protected void SetTheScene(float sun = 200)
    {
        new SceneObject("Sun").Add<SunLight>().Transform.LocalRotation = Turn.Euler(42, sun, 0);
        Sky.Exposure = 1.3f;
        AddFloor();
        camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
    }

    /// <summary>Puts a model onto the ground.</summary>
    protected static SceneObject Place(Mesh mesh)
    {
        var model = new SceneObject(mesh.Name);
        // Just above the floor at y = 0, so that a flat underside does not share its plane and
        // flicker.
        model.Transform.Position = new(0, 0.01f, 0);
        model.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = mesh;
            renderer.Material = Models.Material;
            renderer.Shadows = ShadowCasting.On;
            renderer.ReceivesShadows = true;
        });
        return model;
    }

    protected void Show(string picture, Vector3 eye, Vector3 target, float view)
    {
        AwaitModels();
        camera.FieldOfView = view;
        camera.Transform.Position = eye;
        camera.Transform.LookAt(target);
        Steps(2);
        Picture(picture);
    }

    /// <summary>Shows a model as a whole.</summary>
    /// <param name="yaw">Degrees round it from which one looks at it.</param>
    /// <param name="tilt">Degrees above it.</param>
    protected void ShowAround(string picture, SceneObject model, float yaw, float tilt)
    {
        AwaitModels();
        // Starts from the box of a real part, since an empty one would draw the origin into the
        // union. The model therefore needs at least one renderer.
        Bounds bounds = model.GetInChildren<MeshRenderer>()!.WorldBounds;
        foreach (MeshRenderer part in model.GetAllInChildren<MeshRenderer>()) bounds = bounds.Including(part.WorldBounds);
        // The minus lifts the direction: tilt 0 with yaw 0 looks from +Z, tilt 90 from straight
        // above.
        Vector3 towards = Vector3.Transform(Vector3.UnitZ, Turn.Euler(-tilt, yaw, 0));
        // Extents are half the box, so the eye is three half-diagonals away, where 30 degrees show
        // 3 * tan(15°), about 0.8 of a half-diagonal, above and below the middle.
        Show(picture, bounds.Center + towards * (bounds.Extents.Length() * 3), bounds.Center, view: 30);
    }

    /// <summary>Shows from near by what is drawn of the models from afar.</summary>
    protected void ShowFar(string picture, Vector3 eye, Vector3 target, float view)
    {
        float usual = PictureSettings.NearDistance;
        // At 0 even a close model counts as far. The setting is shared, so it is put back for the
        // pictures that follow.
        PictureSettings.NearDistance = 0;
        Show(picture, eye, target, view);
        PictureSettings.NearDistance = usual;
    }

    private static void AddFloor()
    {
        const float Side = 200;
        var mesh = new Mesh
        {
            Vertices = [new(-Side, 0, -Side), new(Side, 0, -Side), new(-Side, 0, Side), new(Side, 0, Side)],
            Colors = [.. Enumerable.Repeat((Color32)Color.Hex(0x8A8C86), 4)],
            Indices = [0, 2, 1, 1, 2, 3],
            Surfaces = [.. Enumerable.Repeat(new SurfaceVertex(SurfaceKind.Plaster), 4)],
        };
        // The normals come from the winding of the indices: 0, 2, 1 turns so that the floor faces
        // up.
        mesh.RecalculateNormals();
        new SceneObject("Floor").Add<MeshRenderer>(r =>
        {
            r.Mesh = mesh;
            r.Material = Models.Material;
            r.Shadows = ShadowCasting.Off;
        });
    }
}
