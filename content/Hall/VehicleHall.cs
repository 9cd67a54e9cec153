using Kr.UI;
using Kr.VisualFx;

namespace Kr.Content.Hall;

/// <summary>The hall in which machines are shown: at the trader's, and to look at the company's own.</summary>
internal static class VehicleHall
{
    private const float Side = 400;

    /// <summary>The floor bends up into the wall behind, so that no edge is seen.</summary>
    private const float Bend = 9;
    private const int Bends = 24;

    private const int Lamps = 12, LooseLamp = 7;

    /// <summary>Metres from the stage, and above the floor.</summary>
    private const float LampsAway = 42, LampsUp = 15;

    /// <summary>Metres round the stage in which dust is seen.</summary>
    private static readonly Vector3 DustRoom = new(36, 12, 36);

    private static readonly Color near = Color.Hex(0x565E66);
    private static readonly Color far = Color.Hex(0x2A3B4E);

    public static void Register() => Resources.Register("VehicleHall", Build);

    private static SceneObject Build()
    {
        var hall = new SceneObject("Vehicle hall");
        AddFloor(hall);
        AddLamps(hall);
        AddDust(hall);
        SceneObject stage = hall.AddChild("Stage");
        SunLight sun = hall.AddChild("Sun").Add<SunLight>();
        Camera camera = hall.AddChild("Camera").Add<Camera>(added =>
        {
            added.FieldOfView = 26;
            added.Far = 600;
            added.SeesNoon = true;
            added.Enabled = false;
        });
        hall.Add<KrVehicleHallController>(controller =>
        {
            controller.stage = stage.Transform;
            controller.sun = sun;
            controller.stageCamera = camera;
            controller.makeModel = HallModels.Make;
            controller.HeroPosition = hall.AddChild("Hero place").Transform;
            controller.HeroTargetPosition = hall.AddChild("Hero target").Transform;
        });
        return hall;
    }

    /// <summary>Some hang round the stage, far enough from it for the largest crane. One of them is loose.</summary>
    private static void AddLamps(SceneObject hall)
    {
        for (int i = 0; i < Lamps; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / Lamps);
            SceneObject lamp = hall.AddChild("Lamp");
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
            p.StartSize = 0.2f;
            p.StartSpeed = 0.08f;
            p.Spread = 180;
            p.Variation = 0.6f;
            p.StartColor = new(1, 0.9f, 0.74f, 0.09f);
            p.ColorOverLife = new((0, new Color(1, 1, 1, 0)), (0.3f, Color.White), (0.7f, Color.White), (1, new Color(1, 1, 1, 0)));
            p.EndDistance = 0;
        });
        air.Add<KrGamePausedParticles>(goesOn => goesOn.ps = dust);
    }

    private static void AddFloor(SceneObject hall)
    {
        var profile = new List<(float Out, float Up, float Shade)> { (0, 0, 0), (Side / 10, 0, 0.1f) };
        for (int i = 0; i <= Bends; i++)
        {
            float angle = i * MathF.PI / 2 / Bends;
            profile.Add((Side / 10 + Bend * MathF.Sin(angle), Bend * (1 - MathF.Cos(angle)), 0.1f + 0.9f * i / Bends));
        }
        profile.Add((Side / 10 + Bend, Side / 4, 1));
        hall.AddChild("Floor").Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = TurnRound(profile);
            renderer.Material = Models.Material;
            renderer.Shadows = ShadowCasting.Off;
        });
    }

    /// <summary>A round room, seen from inside.</summary>
    private static Mesh TurnRound(List<(float Out, float Up, float Shade)> profile)
    {
        const int Sides = 64;
        var vertices = new List<Vector3>();
        var colors = new List<Color32>();
        var indices = new List<int>();
        foreach ((float distance, float up, float shade) in profile)
            for (int side = 0; side <= Sides; side++)
            {
                float angle = side * MathF.Tau / Sides;
                vertices.Add(new Vector3(distance * MathF.Sin(angle), up, distance * MathF.Cos(angle)));
                colors.Add(Color.Mix(near, far, shade));
            }
        for (int ring = 0; ring + 1 < profile.Count; ring++)
            for (int side = 0; side < Sides; side++)
            {
                int first = ring * (Sides + 1) + side;
                int next = first + Sides + 1;
                indices.AddRange([first, next, first + 1, first + 1, next, next + 1]);
            }
        var mesh = new Mesh
        {
            Vertices = [.. vertices],
            Colors = [.. colors],
            Indices = [.. indices],
            Surfaces = [.. Enumerable.Repeat(new SurfaceVertex(SurfaceKind.Sign), vertices.Count)],
        };
        mesh.RecalculateNormals();
        return mesh;
    }
}
