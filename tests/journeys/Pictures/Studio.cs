/*
 * Builds a hall with a sun and a camera, and frames one thing at a time in it. Prepare comes
 * first, then the constructor, then Look once the meshes of the thing are there. Look leaves the
 * thing where it stands and moves the camera and the hall instead, so it has to be called again
 * whenever the thing changes or moves.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>A bare hall in which the pictures of the menus are taken.</summary>
internal sealed class Studio
{
    /// <summary>
    /// Look calculates with this constant and does not ask the camera, so both must keep the same
    /// angle.
    /// </summary>
    private const float FieldOfView = 26;

    /// <summary>The share of the picture that the thing fills.</summary>
    private const float Fill = 0.86f;

    /// <summary>From the thing to the camera.</summary>
    private static readonly Vector3 towards = Vector3.Normalize(new(0.66f, 0.27f, 0.70f));

    /// <summary>
    /// Built before the body of the constructor runs, so the materials must already be usable by
    /// then.
    /// </summary>
    private readonly SceneObject hall = BuildHall();
    private readonly Camera camera;

    public Studio()
    {
        var sun = new SceneObject("Sun");
        sun.Transform.LocalRotation = Turn.Euler(48, 196, 0);
        sun.Add<SunLight>();
        Sky.Exposure = 1.15f;
        var holder = new SceneObject("Camera") { Tag = "MainCamera" };
        camera = holder.Add<Camera>(c => c.FieldOfView = FieldOfView);
    }

    /// <summary>Call it before the first scene.</summary>
    public static void Prepare()
    {
        AllModels.Register();
        PictureSettings.Apply(PictureLevel.High);
        // Set after the level is applied, so that the level cannot replace these two values.
        PictureSettings.EdgeSamples = 8;
        PictureSettings.ShadowSize = 4096;
    }

    /// <summary>A floor that bends up into the wall behind, so that no edge is seen.</summary>
    private static SceneObject BuildHall()
    {
        const int Bends = 24;
        const float Side = 400;
        const float Bend = 7;
        var profile = new List<(float Back, float Up, float Shade)> { (-Side, 0, 0) };
        for (int i = 0; i <= Bends; i++)
        {
            float angle = i * MathF.PI / 2 / Bends;
            // A quarter circle from floor to wall: step 12 of 24 is at 45 degrees, 4.95 back and
            // 2.05 up, with half of the far colour.
            profile.Add((Bend * MathF.Sin(angle), Bend * (1 - MathF.Cos(angle)), (float)i / Bends));
        }
        profile.Add((Bend, Side, 1));
        Color near = Color.Hex(0x747A7E);
        Color far = Color.Hex(0x34475C);
        var mesh = new Mesh
        {
            Vertices = [.. from p in profile from side in (float[])[-Side, Side] select new Vector3(side, p.Up, -p.Back)],
            Colors = [.. from p in profile from side in (int[])[0, 1] select (Color32)Color.Mix(near, far, p.Shade)],
            Indices = [.. from i in Enumerable.Range(0, profile.Count - 1) from corner in (int[])[0, 1, 2, 2, 1, 3] select i * 2 + corner],
            Surfaces = [.. Enumerable.Repeat(new SurfaceVertex(SurfaceKind.Sign), profile.Count * 2)], // the only one without a grain
        };
        mesh.RecalculateNormals();
        var hall = new SceneObject("Hall");
        hall.Add<MeshRenderer>(r =>
        {
            r.Mesh = mesh;
            r.Material = Models.Material;
            r.Shadows = ShadowCasting.Off;
        });
        return hall;
    }

    /// <summary>Goes so near that the whole thing is just in the picture, with the bend of the wall behind it.</summary>
    public void Look(SceneObject thing)
    {
        Vector3 across = Vector3.Normalize(Vector3.Cross(-towards, Vector3.UnitY));
        Vector3 up = Vector3.Cross(towards, across);
        Vector3 level = Vector3.Normalize(towards with { Y = 0 });
        // Half the angle in radians (hence 360), as the height seen per unit of distance, made
        // smaller by Fill to leave a margin: tan(13°) * 0.86 is about 0.199.
        float tall = MathF.Tan(FieldOfView * MathF.PI / 360) * Fill;
        float wide = tall * camera.Aspect;
        float right = float.MinValue;
        float left = float.MinValue;
        float top = float.MinValue;
        float low = float.MinValue;
        float back = 0;
        foreach (MeshRenderer part in thing.GetAllInChildren<MeshRenderer>())
            foreach (Vector3 corner in part.Mesh!.Vertices)
            {
                Vector3 point = part.Transform.ToWorldPoint(corner);
                float x = Vector3.Dot(point, across);
                float y = Vector3.Dot(point, up);
                float near = Vector3.Dot(point, towards);
                // A point fits if its offset from the camera's axis is at most wide * (distance -
                // near). Solved for the distance, each side gives one number per point, of which
                // the largest decides, so near points count for more than far ones. The maxima
                // start at MinValue because the numbers may be negative; the thing needs at least
                // one vertex.
                right = MathF.Max(right, x + near * wide);
                left = MathF.Max(left, near * wide - x);
                top = MathF.Max(top, y + near * tall);
                low = MathF.Max(low, near * tall - y);
                back = MathF.Max(back, -Vector3.Dot(point, level));
            }
        // Both sides of an axis together give the distance, their difference the shift that
        // centres the thing. With near = 0 and y from 0 to 2, top is 2 and low is 0: the camera
        // goes 1 up and 1 / 0.199, about 5, away. The axis that needs more distance wins.
        float distance = MathF.Max((right + left) / 2 / wide, (top + low) / 2 / tall);
        camera.Transform.Position = towards * distance + across * (right - left) / 2 + up * (top - low) / 2;
        camera.Transform.LookAt(camera.Transform.Position - towards);
        // The hall's own +Z is turned towards the camera, and its bend begins 3 behind the
        // rearmost point of the thing, or behind the origin if nothing reaches further back.
        hall.Transform.SetPose(level * -(back + 3), Turn.Euler(0, MathF.Atan2(level.X, level.Z) * 180 / MathF.PI, 0));
    }
}
