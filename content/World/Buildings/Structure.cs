using Kr.Content.World.TestTrack;
using Kr.Persistence;
using Kr.VisualFx;

namespace Kr.Content.World.Buildings;

/// <summary>
/// A house, a row of them or a whole works as one near and one far mesh with its boxes and lamps, in the game's axes: a front that looks
/// along +z in the kit looks along the object's +x. Nothing is baked or kept in files, and any thread may make one.
/// </summary>
public sealed class Structure
{
    /// <summary>Metres from its edge at which the far mesh takes over.</summary>
    private const float Reach = 55;

    /// <summary>Metres over the floor from which a lamp burns as brightly as that of a street.</summary>
    private const float HighLamp = 4.8f;

    /// <summary>How strong the weakest lamp and a floodlight are beside that of a street.</summary>
    private const float Weakest = 0.32f, Flood = 0.6f;

    /// <summary>Not quite, for nothing can look straight down.</summary>
    public static readonly Vector3 Down = new(0.01f, -1, 0);

    /// <summary>Glow of a wall down which no soot has run: tells the shader that it is one.</summary>
    private const byte CleanWall = 8;

    public Structure(string name, Action<Form> build)
    {
        Form near = Weathered(build, coarse: false);
        Name = name;
        Near = new(name);
        Far = new($"{name} far");
        Form far = Weathered(build, coarse: true);
        GameAxes.Fill(Near, near);
        GameAxes.Fill(Far, far);
        People = PeopleOf(name, near, far);
        Moving = MovingOf(name, near, far);
        Boxes = [.. near.Solids.Select(s => new SolidBox(GameAxes.Turned(s.Middle), GameAxes.Turned(s.Size), GameAxes.Turned(s.Along)))];
        LooseThings = [.. near.LooseThings.Select(static thing =>
            thing with { At = GameAxes.Turned(thing.At), Along = GameAxes.Turned(thing.Along) })];
        Lamps = [.. near.Lamps.Where(ShinesDown).Select(lamp => GameAxes.Turned(lamp.At))];
        Lit = [.. near.Lamps.Select(Burning)];
    }

    public string Name { get; }

    public Mesh Near { get; }

    public Mesh Far { get; }

    /// <summary>Who uses it, in groups.</summary>
    public KrCrowdData[] People { get; }

    /// <summary>Parts that go on ways of their own.</summary>
    internal KrMovingData[] Moving { get; }

    /// <summary>Boxes that make it solid; each looks along its `Along`.</summary>
    public SolidBox[] Boxes { get; }

    /// <summary>What machines knock over there.</summary>
    public LooseThing[] LooseThings { get; }

    /// <summary>Where lamps hang that shine down.</summary>
    public Vector3[] Lamps { get; }

    /// <summary>All lamps, also floodlights, as the game lights them.</summary>
    internal List<KrStreetLampData> Lit { get; }

    private static KrCrowdData[] PeopleOf(string name, Form near, Form far, float stride = 0) =>
        [.. near.Groups.Select(group => new KrCrowdData(group.Key, GameAxes.MeshOf($"{name} people", group.Value),
            GameAxes.MeshOf($"{name} people far", far.Groups[group.Key]), stride))];

    private static KrMovingData[] MovingOf(string name, Form near, Form far) =>
        [.. near.MovingParts.Zip(far.MovingParts, (part, coarse) => Moved($"{name} moving", part, coarse.Form))];

    private static KrMovingData Moved(string name, MovingPart part, Form far)
    {
        Matrix4x4.Decompose(part.Frame, out Vector3 scale, out Quaternion turn, out Vector3 place);
        Motion motion = part.Motion;
        return new(GameAxes.MeshOf(name, part.Form), GameAxes.MeshOf($"{name} far", far), Move)
        {
            Place = GameAxes.Turned(place), Turn = GameAxes.Turned(turn), Scale = scale.X,
            People = PeopleOf(name, part.Form, far, part.Stride), Parts = MovingOf(name, part.Form, far),
        };

        (Vector3 Place, Quaternion Turn)? Move(double seconds) =>
            motion(seconds) is { } pose ? (GameAxes.Turned(pose.Place), GameAxes.Turned(pose.Turn)) : null;
    }

    private static bool ShinesDown(LampSpot lamp) => lamp.Towards == -Vector3.UnitY;

    /// <summary>What lies below a lamp is equally bright, however low it hangs: otherwise it would dazzle, and bleach a table.</summary>
    private KrStreetLampData Burning(LampSpot lamp)
    {
        Vector3 at = GameAxes.Turned(lamp.At);
        return new()
        {
            flareType = FlareType.StreetLamp,
            posRot = new(at, Turn.Look(ShinesDown(lamp) ? Down : GameAxes.Turned(lamp.Towards))),
            intensityScale = ShinesDown(lamp) ? Math.Clamp((at.Y - FloorBelow(at)) / HighLamp, Weakest, 1) : Flood,
        };
    }

    /// <summary>The height of the roof, deck or table over which something hangs; 0 for the ground.</summary>
    private float FloorBelow(Vector3 lamp)
    {
        const float Level = 0.8f, OwnParts = 0.6f;
        float highest = 0;
        if (lamp.Y < HighLamp) return highest;
        for (int i = 0; i < Near.Indices.Length; i += 3)
        {
            int first = Near.Indices[i];
            if (Near.Normals[first].Y < Level || Near.Surfaces[first].Kind == SurfaceKind.Leaf) continue;
            Vector3 a = Near.Vertices[first], b = Near.Vertices[Near.Indices[i + 1]], c = Near.Vertices[Near.Indices[i + 2]];
            if (a.Y > highest && a.Y < lamp.Y - OwnParts && IsOver(lamp, a, b, c)) highest = a.Y;
        }
        return highest;
    }

    private static bool IsOver(Vector3 lamp, Vector3 a, Vector3 b, Vector3 c)
    {
        float ab = Beside(a, b), bc = Beside(b, c), ca = Beside(c, a);
        return ab >= 0 && bc >= 0 && ca >= 0 || ab <= 0 && bc <= 0 && ca <= 0;

        float Beside(Vector3 from, Vector3 to) => (to.X - from.X) * (lamp.Z - from.Z) - (to.Z - from.Z) * (lamp.X - from.X);
    }

    /// <summary>Shows it, makes it solid, and lights its lamps at night.</summary>
    public SceneObject Put(SceneObject parent, Vector3 at, float yaw = 0)
    {
        var thing = new SceneObject(Name, parent);
        thing.Transform.SetLocalPose(at, Turn.Euler(0, yaw, 0));
        thing.Add<MeshRenderer>(r =>
        {
            r.Mesh = Near;
            r.FarMesh = Far;
            r.FarDistance = Reach + Near.Bounds.Size.Length() / 2;
            r.Material = Models.Material;
        });
        foreach (SolidBox box in Boxes)
        {
            var solid = new SceneObject("Solid", thing);
            solid.Transform.SetLocalPose(box.Middle, Turn.Look(box.Along));
            solid.Add<BoxCollider>(collider => collider.Size = box.Size);
        }
        if (Lit.Count > 0) thing.Add<KrSceneLamps>().lamps.AddRange(Lit);
        return thing;
    }

    /// <summary>
    /// Guesses the ambient occlusion that baking would find: undersides and the feet of walls are dim, and dirt climbs from the ground.
    /// Walls only say that they are walls: the shader soils them finer than their few vertices could.
    /// </summary>
    private static Form Weathered(Action<Form> build, bool coarse)
    {
        var form = new Form(coarse);
        build(form);
        WeatherAll(form);
        return form;
    }

    private static void WeatherAll(Form form)
    {
        Weather(form);
        foreach (Form people in form.Groups.Values) Weather(people);
        foreach (MovingPart part in form.MovingParts) WeatherAll(part.Form);
    }

    private static void Weather(Form form)
    {
        foreach (ref Vertex c in form.AllVertices)
        {
            if (c.Surface.Kind is SurfaceKind.Room or SurfaceKind.Leaf) continue;
            Fade(ref c.Color, c.Surface.Kind);
            float low = Math.Clamp(1 - c.Position.Y / 2.5f, 0, 1) * (1 - MathF.Abs(c.Normal.Y));
            c.Color.A = (byte)(c.Color.A * (1 - 0.25f * low) * (1 + 0.3f * Math.Min(0, c.Normal.Y)));
            if (IsWall(c))
            {
                c.Surface.Glow = Math.Max(c.Surface.Glow, CleanWall);
                continue;
            }
            // cars and shop fronts are washed
            if (c.Surface.Kind is SurfaceKind.Paint or SurfaceKind.Lacquer or SurfaceKind.Plastic or SurfaceKind.Rubber
                or SurfaceKind.Water) continue;
            float stain = Math.Clamp(Noise.Perlin((c.Position.X + c.Position.Z) / 7 + 50, c.Position.Y / 9 + 50) - 0.4f, 0, 1);
            c.Surface.Dirt = Form.Byte(c.Surface.Dirt / 255f + 0.2f * low + 0.35f * stain);
        }
    }

    private static bool IsWall(in Vertex c) => Form.KeepsSoot(c.Surface.Kind) && MathF.Abs(c.Normal.Y) < 0.3f;

    /// <summary>Years of sun and rain take the strength from a colour, but the street's lamps, cars and signs keep theirs.</summary>
    private static void Fade(ref Color32 colour, SurfaceKind kind)
    {
        float kept = kind switch
        {
            SurfaceKind.Plaster or SurfaceKind.Brick or SurfaceKind.Wood or SurfaceKind.Pantile => 0.62f,
            SurfaceKind.Plastic or SurfaceKind.Cloth or SurfaceKind.Concrete or SurfaceKind.Ribbed or SurfaceKind.Ashlar => 0.72f,
            _ => 1,
        };
        float grey = 0.3f * colour.R + 0.59f * colour.G + 0.11f * colour.B;
        colour.R = (byte)float.Lerp(grey, colour.R, kept);
        colour.G = (byte)float.Lerp(grey, colour.G, kept);
        colour.B = (byte)float.Lerp(grey, colour.B, kept);
    }
}
