using Kr.UI;
using Kr.VisualFx;

namespace Kr.Content.Hall;

/// <summary>The hall in which machines are shown: at the dealer's, and to look at the company's own.</summary>
internal static class VehicleHall
{
    /// <summary>Metres from the stage to the wall, of which the last ones bend up into it, so that no edge is seen.</summary>
    private const float Radius = 50, Bend = 14;

    private const float Height = 90;
    private const int Rings = 16, Bends = 26;

    /// <summary>Radians round the room that the light on the wall behind the machine reaches, and what is left of it elsewhere.</summary>
    private const float Halo = 0.75f, BesideHalo = 0.55f;

    private const int Lamps = 12, LooseLamp = 7;

    /// <summary>Metres from the stage, and above the floor.</summary>
    private const float LampsAway = 42, LampsUp = 15;

    /// <summary>Metres round the stage in which dust is seen.</summary>
    private static readonly Vector3 DustRoom = new(36, 12, 36);

    /// <summary>Gets dark below the machine, as pavements do.</summary>
    private static readonly Material ground = new("Paving", "hall floor");

    /// <summary>From the stage over the floor and up the wall: metres on this way, and the colour there.</summary>
    private static readonly (float Way, Color Color)[] backdrop =
    [
        (0, Color.Hex(0x70777E)), (10, Color.Hex(0x5A6169)), (22, Color.Hex(0x4B535C)), (36, Color.Hex(0x48515B)),
        (52, Color.Hex(0x4A5560)), (62, Color.Hex(0x404B57)), (78, Color.Hex(0x242C36)), (105, Color.Hex(0x0C0F13)),
    ];

    public static void Register() => Resources.Register("VehicleHall", Build);

    private static SceneObject Build()
    {
        var hall = new SceneObject("Vehicle hall");
        SceneObject room = hall.AddChild("Room");
        AddFloor(room);
        AddLamps(room);
        AddDust(hall);
        SceneObject stage = hall.AddChild("Stage");
        Camera camera = hall.AddChild("Camera").Add<Camera>(added =>
        {
            added.FieldOfView = 26;
            added.Far = 1200;
            added.SeesNoon = true;
            added.NoonSun = KrVehicleHallController.KeyLight;
            added.Enabled = false;
        });
        hall.Add<KrVehicleHallController>(controller =>
        {
            controller.stage = stage.Transform;
            controller.room = room.Transform;
            controller.roomRadius = Radius;
            controller.stageCamera = camera;
            controller.makeModel = HallModels.Make;
            controller.HeroPosition = hall.AddChild("Hero place").Transform;
            controller.HeroTargetPosition = hall.AddChild("Hero target").Transform;
        });
        return hall;
    }

    /// <summary>Some hang round the stage, far enough from it for the largest crane. One of them is loose.</summary>
    private static void AddLamps(SceneObject room)
    {
        for (int i = 0; i < Lamps; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / Lamps);
            SceneObject lamp = room.AddChild("Lamp");
            lamp.Transform.SetLocalPose(new Vector3(sin * LampsAway, LampsUp, cos * LampsAway), Turn.Look(new(-sin, -0.4f, -cos)));
            bool isLoose = i == LooseLamp;
            lamp.Add<KrStaticFlareInstantiater>(light =>
            {
                light.initOrder = KrBehaviour.InitOrder.Start;
                light.flicker = isLoose;
            });
        }
    }

    /// <summary>It floats in the light of the lamps, also while the game waits for whoever looks round in here.</summary>
    private static void AddDust(SceneObject hall)
    {
        SceneObject air = hall.AddChild("Dust");
        air.Transform.LocalPosition = new(0, DustRoom.Y / 2, 0);
        Particles dust = air.Add<Particles>(static p =>
        {
            p.Rate = 10;
            p.MostAlive = 130;
            p.Box = DustRoom;
            p.StartLife = 12;
            p.StartSize = 0.05f;
            p.StartSpeed = 0.08f;
            p.Spread = 180;
            p.Variation = 0.6f;
            p.StartColor = new(1, 0.9f, 0.74f, 0.09f);
            p.ColorOverLife = new((0, new Color(1, 1, 1, 0)), (0.3f, Color.White), (0.7f, Color.White), (1, new Color(1, 1, 1, 0)));
            p.EndDistance = 0;
        });
        air.Add<KrGamePausedParticles>(goesOn => goesOn.ps = dust);
    }

    /// <summary>The floor goes over into the wall without an edge.</summary>
    private static void AddFloor(SceneObject room)
    {
        var profile = new List<Vector2>();
        for (int i = 0; i <= Rings; i++) profile.Add(new((Radius - Bend) * i / Rings, 0));
        for (int i = 1; i <= Bends; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2 / Bends);
            profile.Add(new(Radius - Bend * (1 - sin), Bend * (1 - cos)));
        }
        for (int i = 1; i <= Bends; i++) profile.Add(new(Radius, Bend + (Height - Bend) * i / Bends));
        profile.Add(new(0, Height));
        room.AddChild("Floor").Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = TurnRound(profile);
            renderer.Material = ground;
            renderer.Shadows = ShadowCasting.Off;
        });
    }

    private static Color ColorAt(float way)
    {
        int next = 1;
        while (next < backdrop.Length - 1 && backdrop[next].Way < way) next++;
        var (from, near) = backdrop[next - 1];
        var (to, far) = backdrop[next];
        return Color.Mix(near, far, Math.Clamp((way - from) / (to - from), 0, 1));
    }

    /// <summary>A round room, seen from inside.</summary>
    /// <param name="profile">Metres from its middle and above its floor.</param>
    private static Mesh TurnRound(List<Vector2> profile)
    {
        const int Sides = 216;
        var vertices = new List<Vector3>();
        var colors = new List<Color32>();
        var indices = new List<int>();
        float way = 0;
        for (int ring = 0; ring < profile.Count; ring++)
        {
            float distance = profile[ring].X;
            float up = profile[ring].Y;
            if (ring > 0) way += Vector2.Distance(profile[ring - 1], profile[ring]);
            Color color = ColorAt(way);
            float seesHalo = KrMath.SmoothStep(Math.Min(1, distance / Radius));
            for (int side = 0; side < Sides; side++)
            {
                float angle = side * MathF.Tau / Sides, aside = MathF.IEEERemainder(angle, MathF.Tau) / Halo;
                float light = float.Lerp(1, float.Lerp(BesideHalo, 1, MathF.Exp(-aside * aside)), seesHalo);
                vertices.Add(new Vector3(distance * MathF.Sin(angle), up, distance * MathF.Cos(angle)));
                colors.Add(Color.Mix(Color.Black, color, light));
            }
        }
        for (int ring = 0; ring + 1 < profile.Count; ring++)
            for (int side = 0; side < Sides; side++)
            {
                int first = ring * Sides + side, beside = ring * Sides + (side + 1) % Sides;
                indices.AddRange([first, first + Sides, beside, beside, first + Sides, beside + Sides]);
            }
        return new Mesh
        {
            Vertices = [.. vertices],
            Colors = [.. colors],
            Indices = [.. indices],
            // Lit like the floor everywhere: otherwise the wall would be seen to begin where it bends up.
            Normals = [.. Enumerable.Repeat(Vector3.UnitY, vertices.Count)],
            // Any texture would show it, too.
            Surfaces = [.. Enumerable.Repeat(new SurfaceVertex(SurfaceKind.Even), vertices.Count)],
        };
    }
}
