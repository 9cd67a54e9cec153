/*
 * Sets up the glare of the sun and of lamps on objects that hang below the effects system. Set
 * makes one atlas, and the batch, the sun's flare and the flare of each lamp template all refer to
 * that same one. Make fills an array of templates by the number of their FlareType, each with a
 * function that builds a lamp together with its flare. In that function the common values come
 * first and the type's own drawing step last, so that a type can replace what is common.
 */
using Kr.VisualFx;
using static Kr.Content.Effects.FlareShapes;

namespace Kr.Content.Effects;

/// <summary>
/// Templates of the lamps that vehicles, streets and sites borrow: a lamp, and what it leaves on the camera's lens. Those with a range
/// light the world as well.
/// </summary>
internal static class Flares
{
    private static readonly Color warm = new(1, 0.93f, 0.80f), amber = new(1, 0.55f, 0.10f), sodium = new(1, 0.76f, 0.47f);

    /// <summary>What can stand before a lamp. A machine's own lamps look past the machines themselves.</summary>
    private static readonly int world = KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround, KrLayer.PavingGround,
        KrLayer.SolidPassThrough), things = world | KrLayerManager.Mask(KrLayer.M_Body, KrLayer.CargoObject, KrLayer.NPC_Systems);

    /// <summary>
    /// The order matters: the atlas must exist before the pool, the batch and the sun are given it,
    /// and the pool before the batch. Shapes are found by their index in the table of FlareShapes,
    /// which is also the order of the atlas's entries, so elements can be made before the picture
    /// is painted.
    /// </summary>
    public static void Set(KrVisualFxSystem fx)
    {
        QuellumAtlas atlas = new SceneObject("Flare shapes", fx.Object).Add<QuellumAtlas>(Fill);
        KrQuellumPool lamps = new SceneObject("Lamps", fx.Object).Add<KrQuellumPool>(pool => pool.templates = Make(atlas));
        new SceneObject("Lens flares", fx.Object).Add<QuellumBatch>(batch =>
        {
            batch.initOrder = fx.initOrder;
            batch._atlas = atlas;
            batch.flarePool = lamps;
        });
        fx.sunFlare = new SceneObject("Sun flare", fx.Object).Add<Quellum>(flare => DrawSun(flare, atlas));
    }

    /// <summary>
    /// A glare round the sun, and a row of ghosts through the middle of the picture. Lamps have none: over a dark street they would look
    /// like pale rings of light.
    /// </summary>
    private static void DrawSun(Quellum flare, QuellumAtlas atlas)
    {
        flare._Atlas = atlas;
        flare.neverCull = true;
        flare.useMaxDistance = false;
        flare.RaycastPhysics = true;
        // Machines, cargo and the NPC layer are left out of this mask, so they don't count as
        // cover for the sun.
        flare.mask = world;
        flare.occlusionSpeed = 9;
        flare.OffScreenFadeDist = 0.25f;
        // The first three keep the default place of -1 and so sit on the sun; the others lie along
        // the line from -0.55 to 1.35. The tint's alpha, from 0.03 to 0.34, keeps each of them
        // faint.
        flare.Elements =
        [
            Shape(Glow, 0.85f, new(1, 0.88f, 0.68f, 0.34f)), Shape(Star, 0.62f, new(1, 0.93f, 0.82f, 0.30f), turns: 14),
            Shape(Halo, 0.95f, new(0.9f, 0.9f, 1, 0.03f)), Shape(Disc, 0.045f, new(1, 0.72f, 0.4f, 0.10f), -0.55f),
            Shape(Hexagon, 0.085f, new(0.6f, 1, 0.7f, 0.07f), -0.28f), Shape(Hexagon, 0.05f, new(0.5f, 0.8f, 1, 0.10f), 0.22f),
            Shape(Ring, 0.16f, new(1, 0.7f, 0.5f, 0.06f), 0.46f), Shape(Disc, 0.032f, new(0.7f, 1, 0.9f, 0.12f), 0.62f),
            Shape(Hexagon, 0.21f, new(0.75f, 0.6f, 1, 0.045f), 0.95f), Shape(Halo, 0.42f, new(1, 1, 1, 0.04f), 1.35f),
        ];
    }

    /// <summary>
    /// The array is as long as FlareType has values and is indexed by their numbers, so these must
    /// run from 0 without gaps: with ten values, one numbered 10 would throw. A type without a Set
    /// call below keeps null.
    /// </summary>
    private static Template?[] Make(QuellumAtlas atlas)
    {
        var all = new Template?[Enum.GetValues<FlareType>().Length];
        Set(FlareType.VehicleHeadLight, Shine(warm, 2.4f, 60), flare =>
        {
            BelongToMachine(flare);
            flare.Elements = [Shape(Glow, 0.10f, warm.WithAlpha(0.5f)), Beam(0.42f, 0.022f, new(0.7f, 0.85f, 1, 0.4f))];
        });
        Set(FlareType.VehicleGenericLight, Shine(Color.White, 0.8f, 75), static flare =>
        {
            BelongToMachine(flare);
            flare.Elements = [Shape(Glow, 0.035f, new(1, 1, 1, 0.45f))];
        });
        Set(FlareType.VehicleRotatingLight, lamp =>
        {
            lamp.Color = amber;
            lamp.GlareSize = 0.9f;
            lamp.Cone = 50;
            lamp.Strength = 30;
            lamp.Range = 14;
        }, static flare =>
        {
            BelongToMachine(flare);
            // Has to follow BelongToMachine, which sets 150.
            flare.maxAngle = 90; // it flashes as it turns round
            flare.Elements = [Shape(Glow, 0.09f, amber.WithAlpha(0.6f)), Beam(0.34f, 0.016f, amber.WithAlpha(0.5f))];
        });
        // Without BelongToMachine the mask stays at things, so a passing machine can cover this
        // light. The angle limit is switched on, but the angle itself stays as Quellum has it.
        Set(FlareType.TrafficLight, Shine(Color.White, 0.5f, 75), static flare =>
        {
            flare.UseAngleLimit = true;
            flare.Elements = [Shape(Glow, 0.03f, new(1, 1, 1, 0.5f))];
        });
        Set(FlareType.LocationLight, lamp =>
        {
            lamp.Color = warm;
            lamp.GlareSize = 1.6f;
            lamp.Cone = 70;
            lamp.Strength = 110;
            lamp.Range = 16;
        }, static flare => Hang(flare, warm, 0.06f));
        // Counts as a machine's flare but skips BelongToMachine: no angle limit is set, and
        // machine bodies remain in the mask. The crane light below does the same.
        Set(FlareType.VehicleHallLight, Shine(warm, 2, 180), static flare =>
        {
            flare.isMachineFlare = true;
            flare.Elements = [Shape(Glow, 0.11f, warm.WithAlpha(0.5f)), Beam(0.5f, 0.018f, new(0.75f, 0.87f, 1, 0.4f))];
        });
        Set(FlareType.StreetLamp, lamp =>
        {
            lamp.Color = sodium;
            lamp.GlareSize = 1.6f;
            lamp.Cone = 70;
            lamp.Strength = 160;
            lamp.Range = 20;
        }, static flare => Hang(flare, sodium, 0.055f));
        Set(FlareType.LoaderCraneLight, Shine(warm, 0.9f, 180), static flare =>
        {
            flare.isMachineFlare = true;
            flare.Elements = [Shape(Glow, 0.05f, warm.WithAlpha(0.45f))];
        });
        // Drawn far larger than the lamps that burn steadily: its glow is 0.7 against a street
        // lamp's 0.055, and its beam 1.4 long against 0.176.
        Set(FlareType.SpeedTrapFlash, lamp =>
        {
            lamp.Color = new(1, 0.35f, 0.25f);
            lamp.GlareSize = 4;
            lamp.Cone = 80;
            lamp.Strength = 900;
            lamp.Range = 40;
        }, static flare => flare.Elements = [Shape(Glow, 0.7f, new(1, 0.45f, 0.35f, 0.9f)), Beam(1.4f, 0.05f, new(1, 0.5f, 0.4f, 0.8f))]);
        Set(FlareType.SiteFloodLight, lamp =>
        {
            lamp.Color = warm;
            lamp.GlareSize = 3;
            lamp.Cone = 55;
            lamp.Strength = 900;
            lamp.Range = 60;
            lamp.ThrowsShadows = true;
        }, static flare =>
        {
            Hang(flare, warm, 0.16f);
            // Hang assigns a new list of elements, so the star has to be added after it or it
            // would be lost.
            flare.Elements.Add(Shape(Star, 0.2f, warm.WithAlpha(0.3f), turns: 20));
        });
        return all;

        // Each run of the builder makes a new object with its own lamp and flare, while the atlas
        // is shared. The type's name serves both as the object's name and in the template's, as in
        // Flares/StreetLamp.
        void Set(FlareType type, Action<Lamp> set, Action<Quellum> draw) => all[(int)type] = new Template($"Flares/{type}", () =>
        {
            var light = new SceneObject(type.ToString());
            light.Add(set);
            light.Add<Quellum>(flare =>
            {
                // The flare starts switched off, and nothing here switches it on; that falls to
                // whoever borrows the lamp.
                flare.Enabled = false;
                flare._Atlas = atlas;
                flare.RaycastPhysics = true;
                flare.mask = things;
                draw(flare);
            });
            return light;
        });
    }

    /// <summary>
    /// Gives back a set-up for lamps that are looked at but light nothing round them: the range is
    /// 0, and the strength stays as Lamp has it.
    /// </summary>
    private static Action<Lamp> Shine(Color color, float size, float cone) => lamp =>
    {
        lamp.Color = color;
        lamp.GlareSize = size;
        lamp.Cone = cone;
        lamp.Range = 0;
    };

    /// <summary>
    /// Called from a drawing step, so it replaces the wider mask that the template has just set.
    /// With M_Body left out, the housing round a lamp can't hide its own flare.
    /// </summary>
    private static void BelongToMachine(Quellum flare)
    {
        flare.isMachineFlare = true;
        flare.mask = world;
        flare.UseAngleLimit = true;
        flare.maxAngle = 150;
    }

    /// <summary>A lamp that never moves and shines down.</summary>
    private static void Hang(Quellum flare, Color color, float size)
    {
        flare.isStatic = true;
        // The streak follows the size of the glow: 0.06 gives one 0.192 long and 0.012 wide.
        flare.Elements = [Shape(Glow, size, color.WithAlpha(0.42f)), Beam(size * 3.2f, size * 0.2f, color.WithAlpha(0.3f))];
    }

    /// <param name="place">Where on the line through the middle of the picture: -1 is on the light.</param>
    /// <param name="turns">Degrees by which it turns while the light crosses half the picture.</param>
    private static QuellumElement Shape(string name, float size, Color tint, float place = -1, float turns = 0) => new()
    {
        elementTextureID = IndexOf(name),
        size = new Vector2(size),
        ElementTint = tint,
        position = place,
        rotationSpeed = turns,
    };

    /// <summary>
    /// Place and turning stay at the element's own defaults here, whereas Shape sets both. Length
    /// and width are free of each other, so the streak can be drawn thinner than it is painted.
    /// </summary>
    private static QuellumElement Beam(float length, float width, Color tint) => new()
    {
        elementTextureID = IndexOf(Streak),
        size = new Vector2(length, width),
        ElementTint = tint,
    };
}
