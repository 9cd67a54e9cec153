using Kr.Content.Sounds;
using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>Rockets that burst into stars, for the day on which a company moves into a new part of the country.</summary>
internal static class Fireworks
{
    private const string Deep = "Sound/fireworks/deep", Sparkles = "Sound/fireworks/sparkles";

    public static IEnumerable<(string Path, Func<Wave> Make)> Sounds => [(Deep, Thump), (Sparkles, Crackle)];

    public static void Set(KrVisualFxSystem fx)
    {
        fx.worldParticleRig!.rocket = new Template("Effects/Rocket", static () => Rocket(Color.White));
        fx.worldParticleRig.rocketGold = new Template("Effects/RocketGold", static () => Rocket(new Color(1, 0.78f, 0.32f)));
        fx.fireworksBlueLight = new Color(0.45f, 0.75f, 1);
        fx.fireworksBlueDark = new Color(0.2f, 0.3f, 1);
        fx.fireworksRedLight = new Color(1, 0.5f, 0.35f);
        fx.fireworksRedDark = new Color(1, 0.15f, 0.25f);
        fx.flashColor = new Color(2.6f, 2, 1.5f); // little more than the moon: it lasts for one frame, and nobody shall be dazzled
        MainThread.Work(static () => Resources.Load<SoundClip>(Deep), clip => fx.fireworksExplosionDeep = clip);
        MainThread.Work(static () => Resources.Load<SoundClip>(Sparkles), clip => fx.fireworksExplosionSparkels = clip);
    }

    /// <summary>One spark that climbs with a tail of light, every two seconds or so, and its stars.</summary>
    private static SceneObject Rocket(Color stars)
    {
        var rocket = new SceneObject("Rocket");
        Particles burst = new SceneObject("Colored", rocket).Add<Particles>(p =>
        {
            p.PlaysAtOnce = false;
            p.Emits = false;
            p.Material = new Material("Spark", "stars") { Blend = Blend.Add };
            p.StartColor = stars;
            p.StartSize = 1.7f;
            p.StartSpeed = 30;
            p.StartLife = 2.6f;
            p.Spread = 180;
            p.Drag = 1.1f;
            p.Gravity = 0.25f;
            p.Variation = 0.22f; // a ball of stars
            p.MostAlive = 700;
            p.EndDistance = 0;
            p.ColorOverLife = new((0, Color.White), (0.6f, Color.White), (1, new Color(1, 1, 1, 0)));
        });
        rocket.Add<Particles>(p =>
        {
            p.PlaysAtOnce = false;
            p.Material = burst.Material;
            p.StartColor = new Color(1, 0.85f, 0.6f);
            p.StartSize = 0.7f;
            p.StartSpeed = 62;
            p.StartLife = 1.8f;
            p.Spread = 6;
            p.Gravity = 0.6f;
            p.Rate = 0.55f;
            p.MostAlive = 2;
            p.EndDistance = 0;
            p.SubEmitter = burst;
            p.SubEmitterCount = 210;
        });
        return rocket;
    }

    /// <summary>Up to ten are heard in a second: each leaves room for the others.</summary>
    private static Wave Thump()
    {
        Wave blast = new Wave(2.6, seed: 400).Noise(1).LowPass(420).Shape(static t => Math.Exp(-t / 0.22));
        Wave snap = new Wave(2.6, seed: 403).Noise(1).HighPass(1500, 0.5).Shape(static t => Math.Exp(-t / 0.01));
        Wave crack = new Wave(2.6, seed: 401).Noise(1).BandPass(620, 0.35).Shape(static t => Math.Exp(-t / 0.09)).Peak(0).Mix(snap, 0.6);
        Wave echo = crack.Copy().LowPass(2200, 0.5);
        blast.Ring(0, 58, 0.8, 0.25, 0.004, 0.8).Peak(0);
        return blast.Mix(crack.Peak(0), 1.3).Mix(echo, 0.3, 0.17).Mix(echo, 0.2, 0.33).Mix(echo, 0.12, 0.52).Peak(-12);
    }

    private static Wave Crackle()
    {
        var stars = new Wave(2.8, seed: 402);
        for (int i = 0; i < 260; i++)
        {
            double at = 0.1 + 2.2 * Math.Pow(stars.Any(0, 1), 1.4);
            stars.Ring(at, stars.Any(900, 4200), stars.Any(0.1, 0.8) * (1 - at / 3), 0.006);
        }
        return stars.Mix(Thump().Peak(-5), 0.35).Peak(-11);
    }
}
