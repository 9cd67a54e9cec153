/*
 * Sets a saucer down on the heath and hands its parts to KrUFO. Hide hangs hull, ring of lights,
 * beam, particles and sounds under one ship object, so that they move with it. Body, Lights and
 * Cone make the shapes, while Dust and Sparkle set up the particles. KrUFO comes last, since its
 * fields refer to all the parts made before it.
 */
using Kr.Content.Sounds;
using Kr.Content.World.Buildings;
using Kr.Pooling;
using Kr.Sound;
using Kr.VisualFx;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sights;

/// <summary>Somebody who landed on the heath one night, and is waiting for something.</summary>
internal static class Visitor
{
    /// <summary>
    /// Radius of the beam at the ship and at its foot, and how far below the ship's middle it ends.
    /// As it starts 0.8 below the middle, it is 14.2 long.
    /// </summary>
    private const float BeamTop = 0.9f, BeamFoot = 3.6f, BeamLength = 15;

    private const int Sides = 28;

    /// <summary>Metres up to which it is seen: neither from the hills nor on the map.</summary>
    private const float SeenFrom = 220;

    /// <summary>On the heath, out of sight of the road.</summary>
    private static readonly Vector2 hidingPlace = new(74, -868);

    private static readonly Finish hull = new(0xA8B2B8, SurfaceKind.Chrome), dark = new(0x4C565E, SurfaceKind.Steel),
        dome = new(0x7FE0C4, SurfaceKind.Sign, 0.7), lights = new(0x9FF0D8, SurfaceKind.Sign, 1);

    /// <summary>
    /// Each is built at first use and then kept.
    /// </summary>
    private static readonly Lazy<Structure> body = new(static () => new Structure("Visitor", Body)),
        ring = new(static () => new Structure("Visitor's lights", Lights));

    public static void Hide(SceneObject world)
    {
        var ship = new SceneObject("Visitor", world) { Layer = (int)KrLayer.ContextMenuTrigger };
        Vector3 ground = Layout.Shared.Ground.On(hidingPlace);
        // The dark underside reaches 0.95 below the middle, so before the tilt it sinks about 0.25
        // into the ground.
        ship.Transform.SetPose(ground + new Vector3(0, 0.7f, 0), Turn.Euler(7, 40, -5));
        // A trigger notices what enters without blocking it. Its 8 m hold the whole ship, which is
        // 7.68 wide with its lights.
        ship.Add<BoxCollider>(static box =>
        {
            box.IsTrigger = true;
            box.Size = new(8, 3.4f, 8);
        });
        MeshRenderer shape = new SceneObject("Hull", ship).Add<MeshRenderer>(static renderer => Show(renderer, body.Value));
        SceneObject lit = new SceneObject("Ring", ship);
        MeshRenderer glow = lit.Add<MeshRenderer>(static renderer => Show(renderer, ring.Value));
        // On an object of its own, which is still there when the visitor has left.
        new SceneObject("Visitor's secret", world).Add<KrStaticRangeObject>(secret =>
        {
            // Measured from the landing place, which stays the same wherever the ship goes.
            secret.checkPosition = ground;
            secret.distance = SeenFrom;
            // Only hull and ring are handed over; beam, particles and sounds are left to KrUFO.
            secret.objectRenderers = [shape, glow];
        });
        SceneObject beam = new SceneObject("Beam", ship);
        beam.Add<MeshRenderer>(static renderer =>
        {
            renderer.Mesh = Cone();
            // Blend.Add only brightens what is behind. The cone is an open shell, so its far wall
            // is seen from within and needs both sides.
            renderer.Material = new Material("Unlit", "tractor beam") { Blend = Blend.Add, IsTwoSided = true };
            renderer.Shadows = ShadowCasting.Off;
        });
        // A child of the beam, so that it goes wherever the beam goes.
        Lamp spot = new SceneObject("Spot", beam).Add<Lamp>(static lamp =>
        {
            lamp.Color = new(0.55f, 1, 0.85f);
            lamp.Strength = 120;
            lamp.Range = 30;
            lamp.Cone = 180;
        });
        Particles dust = new SceneObject("Dust", ship).Add<Particles>(Dust);
        Particles sparkle = new SceneObject("Sparkle", ship).Add<Particles>(Sparkle);
        SoundSource hum = AddSound(ship, "Hum", 160), flush = AddSound(ship, "Flush", 120);
        // The second function sets the clip once the first has loaded it. Until then the source
        // that KrUFO gets has none.
        MainThread.Work(static () => Resources.Load<SoundClip>(VisitorSounds.Hum), clip => hum.Clip = clip);
        MainThread.Work(static () => Resources.Load<SoundClip>(VisitorSounds.Flush), clip => flush.Clip = clip);
        ship.Add<KrUFO>(visitor =>
        {
            visitor.initOrder = KrBehaviour.InitOrder.Start;
            visitor.highlightMesh = shape;
            visitor.ufoRing = lit;
            visitor.ufoBeam = beam;
            visitor.spotLight = spot;
            visitor.dustParticles = dust;
            visitor.itsMagicParticles = sparkle;
            visitor.audioSpooky = hum;
            visitor.audioFlushSound = flush;
        });
    }

    private static void Show(MeshRenderer renderer, Structure look)
    {
        renderer.Mesh = look.Near;
        renderer.FarMesh = look.Far;
        renderer.FarDistance = 90;
        renderer.Material = Models.Material;
    }

    /// <summary>
    /// Only name and reach differ between the two: the hum carries 160 m, the flush 120.
    /// </summary>
    private static SoundSource AddSound(SceneObject ship, string name, float far) => new SceneObject(name, ship).Add<SoundSource>(source =>
    {
        source.Group = KrSoundManager.GetMixerGroup(KrSoundType.Fx);
        source.MaxDistance = far;
        source.MinDistance = 12;
        source.Volume = 0.8f;
        source.Doppler = 0.5f;
    });

    private static void Body(Form f)
    {
        // Each pair is the distance along the axis from its first point, and the radius there. The
        // rim is widest at (0.78, 3.78), which is 0.03 above the middle.
        f.Use(hull).Lathe((0, -0.75, 0), (0, 0, 0), 36, (0, 0), (0, 1.3), (0.35, 2.9), (0.62, 3.7), (0.78, 3.78), (0.95, 3.65), (1.3, 2.3),
            (1.55, 1.35), (1.6, 0)).Use(dark).Lathe((0, -0.95, 0), (0, -0.7, 0), 28, (0, 0), (0, 0.95), (0.25, 1.35), (0.25, 0));
        // The dome's foot at 0.7 is sunk into the hull, which is still wider there, so no gap
        // shows.
        f.Use(dome).Lathe((0, 0.7, 0), (0, 1, 0), 24, (0, 1.3), (0.3, 1.24), (0.62, 0.98), (0.86, 0.55), (0.95, 0));
    }

    private static void Lights(Form f)
    {
        // Sixteen steps of 22.5 degrees close the circle. The boxes start inside the rim at 3.62
        // and stand out 0.06 beyond its 3.78.
        for (int i = 0; i < 16; i++) f.At((0, 0, 0), () => f.Use(lights).Box((3.62, -0.06, -0.2), (3.84, 0.1, 0.2), 0.05), yaw: i * 22.5);
    }

    /// <summary>Light that is strong at the ship and lost at the ground.</summary>
    private static Mesh Cone()
    {
        // Each of the 29 spokes has a vertex at the top, with an even number, and one at the foot,
        // with an odd one. The last spoke lies on the first, so the indices need not wrap round.
        var mesh = new Mesh("Tractor beam")
        {
            Vertices = new Vector3[2 * (Sides + 1)],
            Colors = new Color32[2 * (Sides + 1)],
            Indices = new int[6 * Sides],
        };
        for (int i = 0; i <= Sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
            mesh.Vertices[2 * i] = new(sin * BeamTop, -0.8f, cos * BeamTop);
            mesh.Vertices[2 * i + 1] = new(sin * BeamFoot, -BeamLength, cos * BeamFoot);
            mesh.Colors[2 * i] = new Color(0.55f, 1, 0.85f, 0.5f);
            mesh.Colors[2 * i + 1] = new Color(0.55f, 1, 0.85f, 0.03f);
        }
        for (int i = 0; i < Sides; i++)
        {
            // Two triangles a side: side 0 takes 0, 2, 1 and 1, 2, 3, and side 27 ends at 57, the
            // last of the 58 vertices.
            ReadOnlySpan<int> corners = [0, 2, 1, 1, 2, 3];
            for (int k = 0; k < 6; k++) mesh.Indices[6 * i + k] = 2 * i + corners[k];
        }
        // Has to follow the filling of the vertices, since the bounds are worked out from them.
        mesh.RecalculateBounds();
        return mesh;
    }

    private static void Dust(Particles p)
    {
        // Nothing flies until the particles are started; KrUFO holds them for that.
        p.PlaysAtOnce = false;
        p.StartColor = new(0.55f, 0.48f, 0.38f, 0.16f);
        // Fades in over the first 0.15 of its life, about 0.4 s, and out until the end, so that no
        // puff pops up or vanishes at once.
        p.ColorOverLife = new((0, new Color(1, 1, 1, 0)), (0.15f, Color.White), (1, new Color(1, 1, 1, 0)));
        p.StartSize = 1.6f;
        p.Growth = 3;
        p.StartSpeed = 3;
        p.StartLife = 2.6f;
        p.Spread = 90;
        p.Drag = 1;
        p.Box = new(5, 0.3f, 5);
        p.MostAlive = 500;
    }

    private static void Sparkle(Particles p)
    {
        p.PlaysAtOnce = false;
        p.Material = new Material("Spark", "sparkle") { Blend = Blend.Add };
        p.StartColor = new(0.6f, 1, 0.85f);
        p.StartSize = 0.12f;
        p.StartSpeed = 1.5f;
        p.StartLife = 1.4f;
        p.Spread = 180;
        // At 60 a second and 1.4 s of life, about 84 sparks are in the air together.
        p.Rate = 60;
        p.Box = new(7, 0.5f, 7);
        p.EndDistance = 0;
    }
}
