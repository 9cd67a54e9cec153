/*
 * Pictures one street in the weather, light or fireworks that the case names. Play loads the
 * world, sets the camera through Look, starts the clock and hands over to one method, which sets
 * its own hour. A case that isn't sun, lamps or fireworks is looked up in spells, and SeeSpell
 * passes its index on to the visual system.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Events;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// A street of Alder Vale in every weather by day and by night, the low sun in the lens, and fireworks. "./journeys SeesTheWeather/rain"
/// takes the pictures of one.
/// </summary>
public sealed class SeesTheWeather : WorldViews
{
    /// <summary>
    /// The order carries meaning: the index of a name is the number of the atmosphere that is
    /// started. Put a new one where its number is.
    /// </summary>
    private static readonly string[] spells = ["fog", "overcast", "storm", "rain", "haze", "rainstorm"];

    private static readonly Vector2 place = new(-394, -392.6f), target = new(-330, -382);

    protected override int Reach => 3;

    public override IEnumerable<string> Cases => [.. spells, "sun", "lamps", "fireworks"];

    private static KrVisualFxSystem Fx => KrVisualFxSystem.Instance;

    protected override void Play()
    {
        LoadWorld();
        KrQualitySettings.StreetLamps = true;
        KrQualitySettings.FogMultiplier = 1;
        PictureSettings.Apply(QualityOr(PictureLevel.Medium));
        PictureSettings.ShaderDetail = 2;
        Look(target.At(6));
        LoadRound(place.At(0));
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
        Fx.AnimateDayTime = true;
        if (Case == "sun") SeeTheSun();
        else if (Case == "lamps") SeeLamps();
        else if (Case == "fireworks") SeeFireworks();
        else SeeSpell(Array.IndexOf(spells, Case));
    }

    /// <summary>
    /// The height in the given point counts from the ground there, so target.At(6) means 6 above
    /// the street. The eye stands at the fixed place, likewise measured from the ground.
    /// </summary>
    private static void Look(Vector3 at, float height = 2.6f)
    {
        Transform eye = Camera.Main!.Transform;
        eye.Position = place.At(Layout.Shared.Ground.HeightAt(place) + height);
        eye.LookAt(at with { Y = at.Y + Layout.Shared.Ground.HeightAt(at.OnMap()) });
    }

    private void SeeSpell(int index)
    {
        foreach (var (hour, name) in new[] { (0.42f, "day"), (0.9f, "night") })
        {
            Fx.SetDaytime(hour, instant: true);
            Fx.StartAtmosphereSequence(index, 0.5f);
            Pass(6);
            // True for both rain and rainstorm.
            if (Case.StartsWith("rain", StringComparison.Ordinal))
            {
                // First the rain has to wet the street by itself; only then is the wetness raised,
                // so the picture shows it strongly without a longer wait.
                Check(Fx.rain.roadWettness > 0.2f, "the street is wet");
                Fx.rain.roadWettness = 0.9f;
                Pass(3);
            }
            Picture(name);
        }
    }

    private void SeeTheSun()
    {
        Fx.SetDaytime(0.7f, instant: true);
        Pass(0.5f);
        Transform eye = Camera.Main!.Transform;
        Vector3 sun = Fx.SunFlare!.Transform.Position - eye.Position;
        // Looks past the sun, so that it stands off the middle and its flare spreads over the
        // picture. With a level sun 100 away, the point looked at is 30 aside and 7.5 lower, about
        // 17 degrees off.
        eye.LookAt(eye.Position + sun + new Vector3(sun.Z, -0.25f * sun.Length(), -sun.X) * 0.3f);
        Pass(1);
        Picture("");
    }

    private void SeeLamps()
    {
        Fx.SetDaytime(0.9f, instant: true);
        Pass(3);
        Check(QuellumBatch.Instance.FlareCamera!.Enabled, "street lamps flare");
        Picture("");
    }

    /// <summary>Afterwards the clock runs as before, and nothing is left.</summary>
    private void SeeFireworks()
    {
        // Remembered before the fireworks begin, to be compared once they are over.
        float step = Fx.dayTimeStep;
        Fx.SetDaytime(0.75f, instant: true);
        Look(target.At(40));
        Fx.DoFireWorks(target.At(Layout.Shared.Ground.HeightAt(target)), 18.5f);
        for (int i = 0; i < 3; i++)
        {
            // The pictures come 7.3, 9.2 and 11.1 seconds after the start.
            Pass(i == 0 ? 7.3f : 1.9f);
            Picture($"{i}");
        }
        // Long enough for the show to end; both checks below look at what it leaves behind.
        Pass(24);
        CheckNear(step, Fx.dayTimeStep, 1e-6f, "days that pass in a second afterwards");
        Check(SceneObject.Find("Fireworks") == null, "no rocket is left");
    }
}
