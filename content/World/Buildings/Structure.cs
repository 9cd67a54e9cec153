using Kr.Content.World.TestTrack;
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

    /// <summary>Metres over the ground from which a lamp burns as brightly as that of a street.</summary>
    private const float HighLamp = 3.9f;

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
        GameAxes.Fill(Near, near);
        GameAxes.Fill(Far, Weathered(build, coarse: true));
        Boxes = [.. near.Solids.Select(s => new SolidBox(GameAxes.Turned(s.Middle), GameAxes.Turned(s.Size), GameAxes.Turned(s.Along)))];
        Lamps = [.. near.Lamps.Select(lamp => GameAxes.Turned(lamp.At))];
    }

    public string Name { get; }

    public Mesh Near { get; }

    public Mesh Far { get; }

    /// <summary>Boxes that make it solid; each looks along its `Along`.</summary>
    public SolidBox[] Boxes { get; }

    public Vector3[] Lamps { get; }

    /// <summary>A lamp as the game lights it. One that hangs low is weaker: it would dazzle, and bleach what lies below.</summary>
    public static KrStreetLampData Lit(Vector3 lamp, Quaternion turn) => new()
    {
        flareType = FlareType.StreetLamp,
        posRot = new(lamp, turn),
        intensityScale = lamp.Y < HighLamp ? 0.7f : 1,
    };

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
        if (Lamps.Length == 0) return thing;
        KrSceneLamps lamps = thing.Add<KrSceneLamps>();
        lamps.lamps.AddRange(Lamps.Select(static lamp => Lit(lamp, Turn.Look(Down))));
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
            if (c.Surface.Kind is SurfaceKind.Paint or SurfaceKind.Lacquer or SurfaceKind.Plastic or SurfaceKind.Rubber) continue;
            float stain = Math.Clamp(Noise.Perlin((c.Position.X + c.Position.Z) / 7 + 50, c.Position.Y / 9 + 50) - 0.4f, 0, 1);
            c.Surface.Dirt = Form.Byte(c.Surface.Dirt / 255f + 0.2f * low + 0.35f * stain);
        }
        return form;
    }

    private static bool IsWall(in Vertex c) => Form.KeepsSoot(c.Surface.Kind) && MathF.Abs(c.Normal.Y) < 0.3f;

    /// <summary>Years of sun and rain take the strength from a colour, but the street's lamps, cars and signs keep theirs.</summary>
    private static void Fade(ref Color32 colour, SurfaceKind kind)
    {
        float kept = kind switch
        {
            SurfaceKind.Plaster or SurfaceKind.Brick or SurfaceKind.Wood or SurfaceKind.Pantile => 0.62f,
            SurfaceKind.Plastic or SurfaceKind.Cloth or SurfaceKind.Concrete or SurfaceKind.Ribbed => 0.72f,
            _ => 1,
        };
        float grey = 0.3f * colour.R + 0.59f * colour.G + 0.11f * colour.B;
        colour.R = (byte)float.Lerp(grey, colour.R, kept);
        colour.G = (byte)float.Lerp(grey, colour.G, kept);
        colour.B = (byte)float.Lerp(grey, colour.B, kept);
    }
}
