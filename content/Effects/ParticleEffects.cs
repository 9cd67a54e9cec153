using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>Smoke, dust, steam and falling earth. Whoever borrows an effect sets how much of it there is.</summary>
internal static class ParticleEffects
{
    private static readonly Color
        soil = new(0.40f, 0.30f, 0.21f), sand = new(0.74f, 0.62f, 0.42f), gravel = new(0.52f, 0.50f, 0.47f), asphalt = new(0.15f, 0.15f, 0.16f),
        dust = new(0.66f, 0.57f, 0.45f), steam = new(0.9f, 0.92f, 0.95f);

    /// <summary>Fades in quickly and out slowly.</summary>
    private static readonly Gradient fadeInAndOut = new((0, new(1, 1, 1, 0)), (0.12f, Color.White), (0.5f, new(1, 1, 1, 0.55f)), (1, new(1, 1, 1, 0)));

    public static Template?[] All { get; } = Make();

    private static Template?[] Make()
    {
        var all = new Template?[Enum.GetValues<ParticleType>().Length];
        Single(ParticleType.ExhaustSmoke, p =>
            (p.StartLife, p.Growth, p.Gravity, p.Drag, p.Spread, p.Variation) = (1.5f, 5, -0.06f, 1.2f, 9, 0.4f));
        // The rates of wheel effects are shares of what the wheel asks for.
        Single(ParticleType.WheelMud, p =>
        {
            Clods(p, soil, 0.11f);
            p.Rate = 2;
        });
        Single(ParticleType.WheelDust, p =>
        {
            Puff(p, dust.WithAlpha(0.5f), 0.9f, 5, 2.8f, 40);
            p.Rate = 1.6f;
        });
        Single(ParticleType.WheelGrass, p => Clods(p, new(0.30f, 0.38f, 0.14f), 0.06f));
        Single(ParticleType.WheelSmoke, p => Puff(p, new(0.8f, 0.8f, 0.82f, 0.35f), 0.6f, 5, 1.6f, 30));

        Pour(soil, 1, ParticleType.ShovelUnloadSoilBig, ParticleType.ShovelUnloadSoilSmall, ParticleType.DumperUnloadSoil);
        Pour(sand, 0.5f, ParticleType.ShovelUnloadSandBig, ParticleType.ShovelUnloadSandSmall, ParticleType.DumperUnloadSand);
        Pour(gravel, 0.8f, ParticleType.ShovelUnloadGravelBig, ParticleType.ShovelUnloadGravelSmall, ParticleType.DumperUnloadGravel);
        Pour(asphalt, 0.8f, ParticleType.DumperUnloadAsphalt, ParticleType.UnloadAsphaltSmall, ParticleType.UnloadAsphaltDumperSmall);
        Single(ParticleType.ConcretePouring, p => (p.Rate, p.StartColor, p.StartSize, p.StartSpeed, p.Gravity, p.StartLife, p.Spread, p.ColorOverLife) =
            (60, new(0.5f, 0.5f, 0.49f, 0.9f), 0.28f, 1, 1, 0.7f, 4, new()));

        Single(ParticleType.AsphaltSteam, p => Rise(p, steam.WithAlpha(0.16f), 0.8f, 3, 0.5f));
        Single(ParticleType.CitySteam, p => Rise(p, steam.WithAlpha(0.2f), 0.7f, 4, 0.9f));
        Single(ParticleType.FactorySteam, p => Rise(p, steam.WithAlpha(0.3f), 2.5f, 9, 2.5f));
        Single(ParticleType.Fountain, p => Water(p, 6, 4));
        Single(ParticleType.FountainCascades, p => Water(p, 1.2f, 25));
        Single(ParticleType.Poof, p => Puff(p, Color.White.WithAlpha(0.5f), 0.5f, 4, 0.8f, 90));
        return all;

        void Single(ParticleType type, Action<Particles> set) => all[(int)type] = new Template($"Effects/{type}", () =>
        {
            var effect = new SceneObject(type.ToString());
            AddSystem(effect, set);
            return effect;
        });

        void Pour(Color color, float lumps, ParticleType big, ParticleType small, ParticleType dumper)
        {
            all[(int)big] = Pouring(big, color, lumps, 1);
            all[(int)small] = Pouring(small, color, lumps, 0.55f);
            all[(int)dumper] = Pouring(dumper, color, lumps, 1.8f);
        }
    }

    /// <summary>A stream with clods in it, dust where it leaves, and dust where it lands.</summary>
    private static Template Pouring(ParticleType type, Color color, float lumps, float width) => new($"Effects/{type}", () =>
    {
        var effect = new SceneObject(type.ToString());
        Color cloud = Color.Mix(color, dust, 0.5f);
        effect.Add<KrUnloadParticleReference>(parts =>
        {
            parts.main = AddSystem(new("Stream", effect), p =>
            {
                (p.Rate, p.StartColor, p.StartSize, p.Gravity, p.StartLife, p.Box) = (70, color.WithAlpha(0.75f), 0.3f * width, 1, 0.9f, new(width, 0.1f, 0.4f * width));
                (p.ColorOverLife, p.Growth, p.MostAlive) = (new((0, Color.White), (0.8f, Color.White), (1, new(1, 1, 1, 0))), 1.5f, 120);
            });
            parts.rocks = AddSystem(new("Clods", effect), p =>
            {
                Clods(p, color, 0.16f * lumps);
                (p.Rate, p.Box) = (35, new(width, 0.1f, 0.4f * width));
            });
            parts.dust = AddSystem(new("Dust", effect), p =>
            {
                Puff(p, cloud.WithAlpha(0.22f), 0.7f * width, 3, 2, 60);
                (p.Rate, p.Box) = (9, new(width, 0.2f, 0.5f * width));
            });
            parts.groundDust = AddSystem(new("Dust below", effect), p =>
            {
                Puff(p, cloud.WithAlpha(0.26f), 0.9f * width, 3.5f, 2.4f, 75);
                (p.Rate, p.StartSpeed, p.Box) = (12, 1.1f, new(width, width, 0.3f));
            });
        });
        return effect;
    });

    private static Particles AddSystem(SceneObject holder, Action<Particles> set) => holder.Add<Particles>(p =>
    {
        p.PlaysAtOnce = false;
        set(p);
    });

    private static void Puff(Particles p, Color color, float size, float growth, float life, float spread)
    {
        (p.StartColor, p.ColorOverLife, p.StartSize, p.Growth, p.StartLife) = (color, fadeInAndOut, size, growth, life);
        (p.Spread, p.Drag, p.Gravity, p.Variation, p.MostAlive) = (spread, 1.3f, -0.015f, 0.4f, 80);
    }

    private static void Clods(Particles p, Color color, float size)
    {
        (p.Mesh, p.StartColor, p.StartSize) = (Models.Load("Clod")?.Forms[0].Near, color, size);
        (p.Gravity, p.StartLife, p.Spread, p.Variation, p.MostAlive, p.ColorOverLife) = (1, 1.1f, 20, 0.6f, 80, new());
    }

    private static void Rise(Particles p, Color color, float size, float life, float speed)
    {
        (p.StartColor, p.ColorOverLife, p.StartSize, p.Growth, p.StartLife) = (color, fadeInAndOut, size, 3.5f, life);
        (p.StartSpeed, p.Spread, p.Gravity, p.Rate) = (speed, 10, -0.02f, 8);
    }

    private static void Water(Particles p, float speed, float spread) =>
        (p.StartColor, p.StartSize, p.StartSpeed, p.Gravity, p.StartLife, p.Spread, p.Rate, p.Growth) =
        (new(0.85f, 0.92f, 1, 0.5f), 0.16f, speed, 1, speed / 5 + 0.3f, spread, 90, 2);
}
