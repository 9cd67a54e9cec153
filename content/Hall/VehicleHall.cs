using Kr.UI;
using Kr.VisualFx;

namespace Kr.Content.Hall;

/// <summary>The hall in which machines are shown: at the trader's, and to look at the company's own.</summary>
internal static class VehicleHall
{
    /// <summary>Metres from the stage to the wall, of which the last ones bend up into it, so that no edge is seen.</summary>
    private const float Radius = 50, Bend = 14;

    private const float Height = 90;
    private const int Rings = 16, Bends = 26;

    /// <summary>Metres round the stage up to which its light reaches, and metres up the wall until it is dark.</summary>
    private const float Pool = 34, Glow = 55;

    /// <summary>How dark it is where the floor bends up. The wall gets less light from above and would look as if it began there.</summary>
    private const float DarkAtBend = 0.5f;

    /// <summary>Gates in the wall, out of focus: metres of half a gate, of its foot and top, and of its soft edge.</summary>
    private const int Gates = 9;
    private const float HalfGate = 6.5f, GateFoot = 1.2f, GateTop = 9.5f, Blur = 2.4f;

    /// <summary>How much of the daylight on the gates is seen.</summary>
    private const float GateLight = 0.4f;

    private const int Lamps = 12, LooseLamp = 7;

    /// <summary>Metres from the stage, and above the floor.</summary>
    private const float LampsAway = 42, LampsUp = 15;

    /// <summary>Metres round the stage in which dust is seen.</summary>
    private static readonly Vector3 DustRoom = new(36, 12, 36);

    /// <summary>Gets dark below the machine, as pavements do.</summary>
    private static readonly Material ground = new("Paving", "hall floor");

    private static readonly Color floor = Color.Hex(0x56585B), dark = Color.Hex(0x101113),
        daylight = Color.Hex(0x76828C);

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

    /// <summary>The floor lies in the light of the stage; towards the walls, and up to the ceiling, it gets dark.</summary>
    private static void AddFloor(SceneObject room)
    {
        var profile = new List<(float Out, float Up, float Shade)>();
        for (int i = 0; i <= Rings; i++)
        {
            float away = (Radius - Bend) * i / Rings;
            profile.Add((away, 0, DarkAtBend * KrMath.SmoothStep(Math.Min(1, away / Pool))));
        }
        for (int i = 1; i <= Bends; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2 / Bends);
            profile.Add((Radius - Bend * (1 - sin), Bend * (1 - cos), DarkAtBend));
        }
        for (int i = 1; i <= Bends; i++)
        {
            float up = Bend + (Height - Bend) * i / Bends;
            profile.Add((Radius, up, float.Lerp(DarkAtBend, 1, KrMath.SmoothStep(Math.Min(1, (up - Bend) / (Glow - Bend))))));
        }
        profile.Add((0, Height, 1));
        room.AddChild("Floor").Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = TurnRound(profile);
            renderer.Material = ground;
            renderer.Shadows = ShadowCasting.Off;
        });
    }

    /// <summary>1 in the middle of a gate, 0 on the wall between two.</summary>
    private static float GateAt(float angle, float up)
    {
        const float Apart = MathF.Tau / Gates;
        float aside = MathF.Abs(angle % Apart - Apart / 2) * Radius;
        return Soft(HalfGate - aside) * Soft(up - GateFoot) * Soft(GateTop - up);

        static float Soft(float within) => KrMath.SmoothStep(Math.Clamp(within / Blur, 0, 1));
    }

    /// <summary>A round room, seen from inside.</summary>
    private static Mesh TurnRound(List<(float Out, float Up, float Shade)> profile)
    {
        const int Sides = 216;
        var vertices = new List<Vector3>();
        var colors = new List<Color32>();
        var indices = new List<int>();
        foreach ((float distance, float up, float shade) in profile)
            for (int side = 0; side < Sides; side++)
            {
                float angle = side * MathF.Tau / Sides;
                vertices.Add(new Vector3(distance * MathF.Sin(angle), up, distance * MathF.Cos(angle)));
                colors.Add(Color.Mix(Color.Mix(floor, dark, shade), daylight, GateLight * GateAt(angle, up)));
            }
        for (int ring = 0; ring + 1 < profile.Count; ring++)
            for (int side = 0; side < Sides; side++)
            {
                int first = ring * Sides + side, beside = ring * Sides + (side + 1) % Sides;
                indices.AddRange([first, first + Sides, beside, beside, first + Sides, beside + Sides]);
            }
        var mesh = new Mesh
        {
            Vertices = [.. vertices],
            Colors = [.. colors],
            Indices = [.. indices],
            // Any texture would show where the floor ends and the wall begins.
            Surfaces = [.. Enumerable.Repeat(new SurfaceVertex(SurfaceKind.Even), vertices.Count)],
        };
        mesh.RecalculateNormals();
        return mesh;
    }
}
