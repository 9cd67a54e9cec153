/*
 * Models a small aircraft and sends it round a closed way. Sight.PutUp shows what Build makes and
 * then calls AddParts, which hangs the propeller on as a child, because it has to turn on its own.
 * Move then turns that child while the aircraft flies.
 */
using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sights;

/// <summary>Flies its rounds over all three parts of the country.</summary>
internal sealed class LightAircraft : Sight
{
    /// <summary>
    /// An angle for each unit of time, as Move hands it to Rotate, and not a count of turns.
    /// </summary>
    private const float TurnsOfPropeller = 1900;

    /// <summary>They burn from dusk on: red on the left wing, green on the right, white at the tail.</summary>
    private static readonly Finish red = new(0xFF3020, SurfaceKind.Sign, 1), green = new(0x30FF70, SurfaceKind.Sign, 1),
        white = new(0xFFFFFF, SurfaceKind.Sign, 1);

    /// <summary>
    /// Built at first use and then kept. Its hub is at the origin, so that it spins in place.
    /// </summary>
    private static readonly Lazy<Structure> propeller = new(static () => new Structure("Propeller", static f =>
        f.Use(Charcoal).Box((-0.04, -0.95, -0.07), (0.02, 0.95, 0.07), 0.02)));

    public override int Order => 1;

    protected override float Speed => 42;

    protected override float Reach => 6;

    protected override Vector3[] Way =>
    [
        new(-900, 165, -700), new(-300, 175, -560), new(350, 180, -380), new(880, 175, -60), new(980, 185, 480), new(560, 195, 930),
        new(-80, 200, 900), new(-640, 205, 760), new(-1010, 190, 300), new(-1080, 170, -250), new(-900, 165, -700),
    ];

    protected override void Build(Form f)
    {
        f.Use(FrameWhite).Lathe((3.4, 0, 0), (-4, 0.25, 0), 14, (0, 0.12), (0.12, 0.4), (0.9, 0.56), (2.6, 0.66), (4, 0.5), (7.4, 0.1),
                (7.45, 0))
            .Box((-0.9, 0.72, -5.4), (0.65, 0.86, 5.4), 0.05).Box((-4, 0.3, -1.7), (-3.2, 0.38, 1.7), 0.03)
            .Side(-0.04, 0.04, 0.02, (-4.05, 0.2), (-3.1, 0.25), (-3.75, 1.5), (-4.2, 1.5));
        // The red ends stand out 0.01 from the faces of fin and wings, or two colours would lie in
        // one plane and flicker.
        f.Use(CarRed.On(SurfaceKind.Paint)).Box((-4.1, 1.3, -0.05), (-3.7, 1.5, 0.05), 0.01)
            .BothSides(() => f.Box((-0.9, 0.71, 4.6), (0.66, 0.87, 5.42), 0.05));
        f.Use(CarGlass).Box((-0.6, 0.2, -0.62), (1.35, 0.7, 0.62), 0.16);
        f.BothSides(() => f.Use(FrameSilver).Beam((0.1, -0.4, 0.5), (0, 0.75, 2.7), 0.05).Beam((0.3, -0.4, 0.45), (0.3, -1, 1), 0.06)
            .Use(Rubber).Cylinder((0.3, -1.05, 0.95), (0.3, -1.05, 1.1), 0.2, 12));
        AddLights(f);
    }

    /// <summary>
    /// Set one by one instead of with BothSides, because the wing tips differ in colour. A second
    /// white light sits under the nose.
    /// </summary>
    private static void AddLights(Form f) => f.Use(red).Box((-0.2, 0.74, -5.6), (0.2, 0.92, -5.42), 0.02)
        .Use(green).Box((-0.2, 0.74, 5.42), (0.2, 0.92, 5.6), 0.02).Use(white).Box((-4.4, 0.25, -0.1), (-4.05, 0.45, 0.1), 0.02)
        .Use(white).Box((3.1, -0.45, -0.12), (3.3, -0.25, 0.12), 0.02);

    protected override void AddParts(SceneObject thing)
    {
        SceneObject blades = new SceneObject("Propeller", thing);
        // Build's +x is +z in the scene, so this puts the blades just ahead of the nose, which
        // ends at 3.4.
        blades.Transform.LocalPosition = new(0, 0, 3.5f);
        Show(blades, propeller.Value);
    }

    /// <summary>
    /// Child 0 is the propeller only as long as AddParts adds it first. Rotate goes on from the
    /// present pose, so time counts as a step and not as a total.
    /// </summary>
    protected override void Move(SceneObject thing, float time) =>
        thing.Transform.GetChild(0).Rotate(new(0, 0, TurnsOfPropeller * time));
}
