/*
 * Shows how full an auger is and lets its earth fall out. Show hangs a rough plug of earth on the
 * screw and ties its place and scale to the fill state of the drilling component; AddOutlet sets
 * up the falling earth separately. Clods makes the plug at unit size, so that the scale curves can
 * be written in metres.
 */
using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Kr.Content.Machines;

/// <summary>The earth between an auger's flights, which grows as the auger fills.</summary>
internal static class AugerEarth
{
    private const int Sides = 14, Rings = 7;

    /// <summary>Metres across in which it falls.</summary>
    private const float Across = 0.6f;

    private static readonly KrSoilUnloadParticleComponent.GroundTypeEffects[] effects =
        [new(GroundType.SOIL_CARGO, ParticleType.ShovelUnloadSoilSmall)];

    /// <summary>Lets the earth fall down out of the auger.</summary>
    public static KrUnloadComponent AddOutlet(SceneObject place, int order) =>
        Digging.AddUnloading(place, new(Across, Across, 0), (KrMachineState.Function1, order), effects);

    /// <param name="room">What a full auger's earth fills, round the z axis.</param>
    public static void Show(SceneObject screw, KrDrillingComponent auger, Mark room)
    {
        var earth = new SceneObject("Earth", screw);
        earth.Add<MeshRenderer>(r =>
        {
            r.Mesh = Clods();
            r.Material = Models.Material;
            r.EndDistance = 150;
        });
        // The width of the room gives the radius and its z size the length; the earth is round, so
        // its height is not read.
        float radius = room.Size.X / 2, length = room.Size.Z;
        earth.Add<KrFillPlaneComponent>(fill =>
        {
            fill.machineState = KrMachineState.Always;
            // One place after the auger, whose fill state it reads.
            fill.componentOrder = auger.componentOrder + 1;
            fill.fillStateProviderComponent = auger;
            // Both borders get the same value, so the plug stays on the axis and moves along z
            // alone.
            fill.xPosBorders = new Vector2(room.Middle.X);
            fill.yPosBorders = new Vector2(room.Middle.Y);
            // It comes up from the tip.
            fill.zPosBorders = new(room.To.Z, room.To.Z - length);
            // The plug is over half its full width at 4 percent, then widens slowly. Its length
            // grows as its start moves back from the tip: in a room 2 metres long, half full, it
            // starts 1 metre back and is about 1 metre long. The scales begin at 0.01, not at
            // zero.
            fill.scaleXCurve = fill.scaleYCurve = Curve.Lines((0, 0.01f), (0.04f, radius * 0.55f), (1, radius));
            fill.scaleZCurve = Curve.Linear(0, 0.01f, 1, length);
        });
    }

    /// <summary>A rough plug of radius 1 from z = 0 to 1.</summary>
    private static Mesh Clods()
    {
        var form = new Form();
        var dice = new Dice(28);
        form.Soiled(0.9).Use(Paints.Clod);
        // Keeps the number of each corner, so that neighbouring faces and the caps share corners
        // and the shading runs smoothly over them.
        int[,] at = new int[Rings + 1, Sides];
        for (int ring = 0; ring <= Rings; ring++)
            for (int side = 0; side < Sides; side++)
            {
                (float sin, float cos) = MathF.SinCos(side * MathF.Tau / Sides);
                // The end rings shrink to 0.7, which rounds off the plug; their normals lean
                // outwards along the axis to match.
                float radius = (float)dice.Between(0.86, 1.04) * (ring is 0 or Rings ? 0.7f : 1);
                Vector3 outwards = new(ring == 0 ? -0.6f : ring == Rings ? 0.6f : 0, cos, sin);
                at[ring, side] = form.Add(new((float)ring / Rings, radius * cos, radius * sin), Vector3.Normalize(outwards));
            }
        for (int ring = 0; ring < Rings; ring++)
            for (int side = 0; side < Sides; side++)
            {
                // The last side joins the first again: after 13 comes 0.
                int next = (side + 1) % Sides;
                form.Quad(at[ring, side], at[ring, next], at[ring + 1, next], at[ring + 1, side]);
            }
        Cap(form, at, ring: 0, isFront: false);
        Cap(form, at, Rings, isFront: true);
        // The plug is drawn along x, but the room and the scale curves use z; the mesh is turned
        // to the game's axes here.
        return GameAxes.MeshOf("Earth on an auger", form);
    }

    private static void Cap(Form form, int[,] at, int ring, bool isFront)
    {
        int middle = form.Add(new(isFront ? 1 : 0, 0, 0), isFront ? Vector3.UnitX : -Vector3.UnitX);
        for (int side = 0; side < Sides; side++)
        {
            int here = at[ring, side], next = at[ring, (side + 1) % Sides];
            // The two ends face opposite ways, so the order of corners is swapped for one of them;
            // otherwise that cap would be seen from inside.
            form.Triangle(middle, isFront ? here : next, isFront ? next : here);
        }
    }
}
