/*
 * Describes particle effects as templates, one slot for each ParticleType, made once when the
 * class is first used. Single wraps an effect of one particle system; Pour makes three widths of a
 * falling load, each built by Pouring from four systems. Puff, Clods, Rise and Billow set groups
 * of values that several effects share, and an effect then changes what differs, so its own lines
 * must come after such a call. Each system is told not to play at once, so a borrower has to start
 * it.
 */
using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>Smoke, dust, steam and falling earth. Whoever borrows an effect sets how much of it there is.</summary>
internal static class ParticleEffects
{
    private static readonly Color
        soil = new(0.40f, 0.30f, 0.21f), sand = new(0.74f, 0.64f, 0.47f), gravel = new(0.52f, 0.50f, 0.47f),
        asphalt = new(0.15f, 0.15f, 0.16f), dust = new(0.66f, 0.57f, 0.45f), steam = new(0.9f, 0.92f, 0.95f);

    /// <summary>Fades in quickly and out slowly.</summary>
    private static readonly Gradient fadeInAndOut = new((0, new(1, 1, 1, 0)), (0.12f, Color.White), (0.5f, new(1, 1, 1, 0.55f)),
        (1, new(1, 1, 1, 0)));

    /// <summary>
    /// Static fields are set from top to bottom, so this has to stay below the colours: Make hands
    /// soil, sand, gravel and asphalt to Pour while it runs, and would otherwise pass on unset
    /// values.
    /// </summary>
    public static Template?[] All { get; } = Make();

    /// <summary>
    /// Slots are indexed by the number of the type, so the numbers must stay below the count of
    /// values. A type that neither Single nor Pour names keeps null.
    /// </summary>
    private static Template?[] Make()
    {
        var all = new Template?[Enum.GetValues<ParticleType>().Length];
        // Colour, size, speed and rate aren't set here, so they stay as Particles has them until a
        // borrower changes them. The negative gravity lets the smoke rise.
        Single(ParticleType.ExhaustSmoke, p =>
        {
            p.StartLife = 1.5f;
            p.Growth = 5;
            p.Gravity = -0.06f;
            p.Drag = 1.2f;
            p.Spread = 9;
            p.Variation = 0.4f;
        });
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
        // Clods and Puff set no rate, so grass and the smoke below keep the one that Particles
        // starts with, unlike mud with 2 and dust with 1.6.
        Single(ParticleType.WheelGrass, p => Clods(p, new(0.30f, 0.38f, 0.14f), 0.06f));
        Single(ParticleType.WheelSmoke, p => Puff(p, new(0.8f, 0.8f, 0.82f, 0.35f), 0.6f, 5, 1.6f, 30));

        Pour(soil, 1, ParticleType.ShovelUnloadSoilBig, ParticleType.ShovelUnloadSoilSmall, ParticleType.DumperUnloadSoil);
        Pour(sand, 0.5f, ParticleType.ShovelUnloadSandBig, ParticleType.ShovelUnloadSandSmall, ParticleType.DumperUnloadSand);
        Pour(gravel, 0.8f, ParticleType.ShovelUnloadGravelBig, ParticleType.ShovelUnloadGravelSmall, ParticleType.DumperUnloadGravel);
        // The place in the call decides the width, not the name: the first type gets 1, the second
        // 0.55 and the third 1.8. UnloadAsphaltDumperSmall therefore pours as wide as a big
        // shovel.
        Pour(asphalt, 0.8f, ParticleType.UnloadAsphaltDumperSmall, ParticleType.UnloadAsphaltSmall, ParticleType.DumperUnloadAsphalt);
        Single(ParticleType.ConcretePouring, p =>
        {
            p.Rate = 60;
            p.StartColor = new(0.5f, 0.5f, 0.49f, 0.9f);
            p.StartSize = 0.28f;
            p.StartSpeed = 1;
            p.Gravity = 1;
            p.StartLife = 0.7f;
            p.Spread = 4;
            p.ColorOverLife = new();
        });

        Single(ParticleType.AsphaltSteam, p => Rise(p, steam.WithAlpha(0.16f), 0.8f, 3, 0.5f));
        Single(ParticleType.CitySteam, p => Rise(p, steam.WithAlpha(0.2f), 0.7f, 4, 0.9f));
        // With Rise's rate of 8 a second and a life of 11 seconds, about 88 clouds are alive at
        // once. A longer life or a higher rate costs more of them, and MostAlive is left as
        // Particles has it.
        Single(ParticleType.FactorySteam, p =>
        {
            Rise(p, new(0.72f, 0.73f, 0.75f, 0.5f), 4, 11, 4);
            p.WorldForce = new(0.35f, 0, 0.15f);
            p.EndDistance = 0; // high chimneys are seen from afar; the game hides their smoke itself
        });
        Single(ParticleType.EngineSteam, p => Billow(p, 0.6f, 3, 2.2f));
        Single(ParticleType.LittleSteam, p => Billow(p, 0.17f, 1.3f, 1.2f));
        Single(ParticleType.Fire, Flames);
        Single(ParticleType.Sparks, Sparks);
        Single(ParticleType.Fountain, p => Water(p, 6, 4));
        Single(ParticleType.FountainCascades, p => Water(p, 1.2f, 25));
        Single(ParticleType.Poof, p => Puff(p, Color.White.WithAlpha(0.5f), 0.5f, 4, 0.8f, 90));
        return all;

        // The set-up runs inside the builder, so each object built gets its own system, and flames
        // and sparks their own material too.
        void Single(ParticleType type, Action<Particles> set) => all[(int)type] = new Template($"Effects/{type}", () =>
        {
            var effect = new SceneObject(type.ToString());
            AddSystem(effect, set);
            return effect;
        });

        // The same colour and lump size serve all three; the width alone tells a shovel from a
        // dumper.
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
        // Halfway to the common dust colour, so that even dark asphalt raises a cloud paler than
        // itself.
        Color cloud = Color.Mix(color, dust, 0.5f);
        // The four systems sit on child objects, and this component holds them so that each can be
        // reached and driven separately.
        effect.Add<KrUnloadParticleReference>(parts =>
        {
            parts.main = AddSystem(new("Stream", effect), p =>
            {
                p.Rate = 270; // so dense that it still runs where it falls fastest
                p.StartColor = color.WithAlpha(0.85f);
                p.StartSize = 0.3f * width;
                p.Gravity = 1;
                p.StartLife = 1;
                p.Variation = 0.15f;
                p.Box = new(width, 0.1f, 0.4f * width);
                p.ColorOverLife = new((0, Color.White), (0.8f, Color.White), (1, new(1, 1, 1, 0)));
                p.Growth = 2;
                // 270 a second living for 1 second make about 270 at once, a little under this
                // limit. Raise it together with the rate or the life, or the stream gets gaps.
                p.MostAlive = 300;
            });
            parts.rocks = AddSystem(new("Clods", effect), p =>
            {
                // A narrow stream has smaller clods, but a wide one no bigger than usual: gravel
                // gives 0.128 at width 1, 0.070 at 0.55, and 0.128 again at 1.8.
                Clods(p, color, 0.16f * lumps * MathF.Min(1, width));
                p.Rate = 35;
                p.Box = new(width, 0.1f, 0.4f * width);
            });
            parts.dust = AddSystem(new("Dust", effect), p =>
            {
                Puff(p, cloud.WithAlpha(0.22f), 0.7f * width, 3, 2, 60);
                p.Rate = 9;
                p.Box = new(width, 0.2f, 0.5f * width);
            });
            parts.groundDust = AddSystem(new("Dust below", effect), p =>
            {
                Puff(p, cloud.WithAlpha(0.26f), 0.9f * width, 3.5f, 2.4f, 75);
                p.Rate = 12;
                p.StartSpeed = 1.1f;
                // As deep as it is wide, 1.8 by 1.8 for a dumper, so this dust comes from a whole
                // patch and not from a narrow lip.
                p.Box = new(width, width, 0.3f);
            });
        });
        return effect;
    });

    /// <summary>
    /// Playing at once is switched off before the set-up runs, so a set-up could still switch it
    /// on.
    /// </summary>
    private static Particles AddSystem(SceneObject holder, Action<Particles> set) => holder.Add<Particles>(p =>
    {
        p.PlaysAtOnce = false;
        set(p);
    });

    /// <summary>
    /// Leaves rate and starting speed alone, for the caller to set. The limit of 80 is ample for
    /// slow clouds: the dust of a load, 9 a second for 2 seconds, has about 18 alive.
    /// </summary>
    private static void Puff(Particles p, Color color, float size, float growth, float life, float spread)
    {
        p.StartColor = color;
        p.ColorOverLife = fadeInAndOut;
        p.StartSize = size;
        p.Growth = growth;
        p.StartLife = life;
        p.Spread = spread;
        p.Drag = 1.3f;
        p.Gravity = -0.015f;
        p.Variation = 0.4f;
        p.MostAlive = 80;
    }

    private static void Clods(Particles p, Color color, float size)
    {
        // If the model can't be found the mesh is null and the other values are still set. A model
        // that is found needs at least one form.
        p.Mesh = Models.Load("Clod")?.Forms[0].Near;
        p.StartColor = color;
        p.StartSize = size;
        p.Gravity = 1;
        p.StartLife = 1.1f;
        p.Spread = 20;
        p.Variation = 0.6f;
        p.MostAlive = 80;
        p.ColorOverLife = new();
    }

    /// <summary>
    /// Sets the rate as well, unlike Puff and Clods, so a caller that wants another must set it
    /// afterwards.
    /// </summary>
    private static void Rise(Particles p, Color color, float size, float life, float speed)
    {
        p.StartColor = color;
        p.ColorOverLife = fadeInAndOut;
        p.StartSize = size;
        p.Growth = 3.5f;
        p.StartLife = life;
        p.StartSpeed = speed;
        p.Spread = 10;
        p.Gravity = -0.02f;
        p.Rate = 8;
    }

    /// <summary>What an engine puffs out: few clouds, each dense enough to be seen by itself.</summary>
    private static void Billow(Particles p, float size, float life, float speed)
    {
        // Comes first because the lines below replace its fading, growth and gravity. Its rate of
        // 8 and spread of 10 remain.
        Rise(p, new(0.8f, 0.8f, 0.84f, 0.9f), size, life, speed);
        p.ColorOverLife = new((0, new(1, 1, 1, 0)), (0.05f, Color.White), (0.5f, new(1, 1, 1, 0.8f)), (1, new(1, 1, 1, 0)));
        p.Growth = 4;
        p.Drag = 0.5f;
        p.Gravity = -0.03f;
    }

    /// <summary>Tongues that narrow and redden on their way up.</summary>
    private static void Flames(Particles p)
    {
        // Added to what lies behind, so tongues that overlap grow brighter.
        p.Material = new Material("Glare", "flames") { Blend = Blend.Add };
        p.StartColor = new(1, 0.5f, 0.13f);
        p.ColorOverLife = new((0, new(1, 1, 1, 0)), (0.15f, Color.White), (0.6f, new(1, 0.6f, 0.4f, 0.8f)), (1, new(1, 0.3f, 0.2f, 0)));
        p.StartSize = 0.9f;
        // Growth below 1 is what narrows a tongue as it ages.
        p.Growth = 0.3f;
        p.StartSpeed = 1.2f;
        p.StartLife = 0.8f;
        p.Spread = 8;
        p.Gravity = -0.1f;
        p.Rate = 45;
        p.Box = new(0.5f, 0.5f, 0.1f);
        p.MostAlive = 60;
    }

    /// <summary>
    /// A slight negative gravity keeps them drifting upwards. At 16 a second for 1.7 seconds about
    /// 27 are alive, within the limit of 40.
    /// </summary>
    private static void Sparks(Particles p)
    {
        p.Material = new Material("Spark", "sparks") { Blend = Blend.Add };
        p.StartColor = new(1, 0.55f, 0.15f);
        p.StartSize = 0.035f;
        p.StartSpeed = 1.5f;
        p.StartLife = 1.7f;
        p.Spread = 24;
        p.Gravity = -0.05f;
        p.Variation = 0.5f;
        p.Rate = 16;
        p.Box = new(0.4f, 0.4f, 0.1f);
        p.MostAlive = 40;
    }

    private static void Water(Particles p, float speed, float spread)
    {
        p.StartColor = new(0.85f, 0.92f, 1, 0.5f);
        p.StartSize = 0.16f;
        p.StartSpeed = speed;
        p.Gravity = 1;
        // Water thrown up at this speed is back at its start after about speed / 4.9 seconds; the
        // extra 0.3 lets it fall a little further. A speed of 6 gives 1.5 seconds, and 1.2 gives
        // 0.54.
        p.StartLife = speed / 5 + 0.3f;
        p.Spread = spread;
        p.Rate = 90;
        p.Growth = 2;
    }
}
