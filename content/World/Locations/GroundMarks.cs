using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>The pad on which a tower crane is put up.</summary>
internal static class GroundMarks
{
    private const double Half = 3.5;

    /// <summary>The pad's paint reaches from below the ground to above whatever roughness or paving it has.</summary>
    private const double Below = -0.05, Above = 0.07;

    public static void Register() => Resources.Register("CraneAreaFX_Decal", static () =>
    {
        var pad = new SceneObject("Crane pad");
        new Structure("Crane pad", Pad).Put(pad, System.Numerics.Vector3.Zero);
        return pad;
    });

    /// <summary>A square of 7 m: stripes round its edge, a cross in its middle, and its purpose.</summary>
    private static void Pad(Form f)
    {
        Finish paint = BrennarYellow.On(SurfaceKind.Marking);
        for (int side = 0; side < 4; side++)
            f.At((0, 0, 0), () =>
            {
                for (double x = -Half; x < Half; x += 1) f.Use(paint).Block((x, Below, Half - 0.35), (x + 0.5, Above, Half));
                f.Use(paint).Block((-0.12, Below, 0.3), (0.12, Above, 1.3));
            }, yaw: side * 90);
        f.At((0, Above, 2.3), () => f.Use(paint).Words("CRANE", (0, 0, 0), 0.9, 5, face: SignFace.Road), pitch: -90);
    }
}
