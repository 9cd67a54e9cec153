/*
 * Sets up an excavator with three particle sources around it, then checks and pictures the scene
 * by day and by night. Begin fills the clouds list through Throw, and Play reads the particle
 * counts from it. Play takes the day picture before it turns the sun and adds two lamps, because
 * the night is judged against that picture.
 */
using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>Smoke, dust and clods by day; lamps with their glare by night.</summary>
public sealed class NightWork : Journey
{
    private readonly List<Particles> clouds = [];

    protected override void Begin()
    {
        var ground = new OpenGround(-1, 2, static (_, _) => 5);
        SceneObject excavator = Models.Create("Ostrin_E49_Excavator")!;
        excavator.Transform.Position = new(0, 5, 0);
        clouds.Add(Throw(new(-1, 8.4f, -2.5f), Vector3.UnitY, p =>
        {
            p.Rate = 25;
            p.StartSpeed = 2;
            p.StartSize = 0.4f;
            p.Growth = 5;
            p.Gravity = -0.05f;
            p.StartColor = new(0.16f, 0.16f, 0.17f, 0.5f);
        }));
        clouds.Add(Throw(new(3, 5.2f, 5), Vector3.UnitY, p =>
        {
            p.Rate = 20;
            p.StartSpeed = 1.2f;
            p.StartSize = 1.2f;
            p.Growth = 3;
            p.Spread = 70;
            p.StartColor = new(0.62f, 0.52f, 0.4f, 0.4f);
        }));
        clouds.Add(Throw(new(-3, 7.5f, 5), -Vector3.UnitY, p =>
        {
            p.Rate = 120;
            p.StartSpeed = 0.6f;
            p.StartSize = 0.12f;
            p.Gravity = 1;
            p.Spread = 25;
            p.Mesh = Clod();
            p.StartColor = new(0.45f, 0.34f, 0.24f);
            // Has to equal the height that OpenGround gets above, or the clods would stop over or
            // under the ground.
            p.Floor = 5;
        }));
        ground.Look(new(9, 8, 14), new(0, 7, 2));
    }

    protected override void Play()
    {
        Pass(3);
        Check(clouds.TrueForAll(c => c.Count > 10), "all of them are in the air");
        Shot day = Picture("day");
        // The day shot has to be taken before this, since the sun isn't turned back.
        SunLight.Current!.Transform.Euler = new(-20, 200, 0);
        foreach (float x in new[] { -0.9f, 0.9f })
        {
            Lamp lamp = new SceneObject("Lamp").Add<Lamp>(l =>
            {
                l.GlareSize = 2;
                l.Strength = 120;
                l.ThrowsShadows = true;
            });
            lamp.Transform.Position = new(x, 8.4f, 1.5f);
            // Each lamp aims three times as far out as it hangs, so the beams part: the one at 0.9
            // aims at 2.7.
            lamp.Transform.LookAt(new(x * 3, 5, 14));
        }
        Pass(0.1f);
        Shot night = Picture("night");
        // The part is measured on the day shot and used on both, so the two pictures must have the
        // same size.
        Rect sky = day.Part(0, 0.6f, 1, 1);
        Check(night.Brightness(sky) < day.Brightness(sky) / 2, "the night is dark");
        // Both strips lie at the same height in the picture, one right and one left. They fit the
        // view set in Begin and must move with it.
        float lit = night.Brightness(night.Part(0.55f, 0.05f, 0.9f, 0.25f));
        float dark = night.Brightness(night.Part(0.02f, 0.05f, 0.3f, 0.25f));
        Check(lit > dark * 2, $"the lamps light the ground before the machine: {lit:0.00}, and {dark:0.00} beside it");
    }

    private static Particles Throw(Vector3 at, Vector3 way, Action<Particles> set)
    {
        var source = new SceneObject("Source");
        source.Transform.SetPose(at, Turn.Look(way));
        return source.Add(set);
    }

    /// <summary>
    /// The model is registered first, because Create finds it by name. The box is one unit wide
    /// about its origin.
    /// </summary>
    private static Mesh Clod()
    {
        var model = new Model("Clod", coarse: true);
        model.Add("Clod").Form.Use(Paints.Concrete).Box((-0.5f, -0.5f, -0.5f), (0.5f, 0.5f, 0.5f), 0.2f);
        Models.Register("Clod", _ => model);
        return Models.Create("Clod")!.GetInChildren<MeshRenderer>()!.Mesh!;
    }
}
