/*
 * Builds wheels from turned profiles, with blocks laid on the tread one by one. `LuggedWheel`
 * makes a whole wheel that is alike on both sides; `RoadWheel` puts one or two `RoadTyre` bodies
 * on a rim and closes it with `SteeredHub` or `TwinHub`. In the profiles the first number is a
 * distance along the axle from the first point given to `Lathe`, the second a radius; the second
 * point only sets the direction.
 */
namespace Kr.Content.Modelling;

/// <summary>The blocks of a tyre. `Lean` above 0 gives the arrows of field tyres, 0 those of earthmovers.</summary>
public readonly record struct Tread(int Lugs = 22, double Lean = 0, double Height = 0.035);

/// <summary>Wheels stand at the origin with their axle along z.</summary>
public sealed partial class Form
{
    /// <summary>A big tyre with lugs on a dished rim, the same from both sides.</summary>
    public Form LuggedWheel(double radius, double width, Finish rim, Tread tread)
    {
        // The body is smaller by the height of the lugs, so that their tops reach `radius`.
        double r = radius - tread.Height, w = width / 2, hub = radius * 0.56;
        Use(Paints.Rubber)
            .Lathe((0, 0, -w), (0, 0, w), 40, (0.03, hub), (0, hub + 0.05), (-0.015, (hub + r) / 2), (0.02, r - 0.10), (0.09, r - 0.02),
                (w, r), (2 * w - 0.09, r - 0.02), (2 * w - 0.02, r - 0.10), (2 * w + 0.015, (hub + r) / 2), (2 * w, hub + 0.05),
                (2 * w - 0.03, hub));
        // One side is turned by half a pitch, so the lugs of both sides alternate: with 22 lugs,
        // by about 8.2 degrees.
        for (int side = -1; side <= 1 && !Coarse; side += 2)
            for (int i = 0; i < tread.Lugs; i++)
                Lug((i + (side > 0 ? 0.5 : 0)) * Math.Tau / tread.Lugs, side, r, w, tread);
        return BothSides(() =>
        {
            Use(rim).Lathe((0, 0, w - 0.03), (0, 0, w), 32, (-0.04, hub), (0, hub + 0.012), (0.03, hub + 0.012), (0.03, hub * 0.96),
                (0, hub * 0.92), (-0.13, hub * 0.86), (-0.13, hub * 0.62), (0, hub * 0.55));
            // This disc is slightly wider than the inner end of the rim's profile (0.56 against
            // 0.55 of `hub`), so no gap shows between them.
            Cylinder((0, 0, w - 0.17), (0, 0, w - 0.03), hub * 0.56, 24, 0.02)
                .Cylinder((0, 0, w - 0.04), (0, 0, w + 0.02), hub * 0.27, 16, 0.02);
            BoltRing(hub * 0.43, 12, w - 0.04, w - 0.005);
        });
    }

    private void Lug(double angle, int side, double r, double w, Tread tread)
    {
        // Half the angle a lug covers at its foot, which is 62 % of the pitch; its top is
        // narrower, at about 50 %.
        double half = Math.PI / tread.Lugs * 0.62, height = tread.Height;
        // From the middle of the tyre over its shoulder: distance from the middle, radius, share of the lean.
        (double Z, double R, double Lean)[] rows = [(0.02, r, 0), (w * 0.5, r, 0.5), (w - 0.06, r - 0.008, 1),
            (w - 0.005, r - 0.085, 1.12)];
        Vector3 P(int row, double turn, double rise)
        {
            var (z, radius, lean) = rows[row];
            var (sin, cos) = Math.SinCos(angle + lean * tread.Lean + turn);
            bool isShoulder = row == 3;
            // The last row lies on the shoulder, so a lug rises there partly sideways: a height of
            // 0.035 gives about 0.012 outwards from the axle and 0.021 along it.
            double far = radius + rise * (isShoulder ? 0.35 : 1);
            return new((float)(cos * far), (float)(sin * far), (float)((z + (isShoulder ? rise * 0.6 : 0)) * side));
        }
        bool was = mirrored;
        // A negative side flips z, which reverses the turn of every sheet. The flag is toggled
        // rather than set, as the wheel itself may already be mirrored, and is put back at the
        // end.
        if (side < 0) mirrored = !mirrored;
        void Sheet(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float wear)
        {
            // Taken from the diagonals, since the four corners needn't lie in one plane. The
            // factor `side` undoes the flip of z, so that the normal points outwards on both
            // halves.
            Vector3 n = Vector3.Normalize(Vector3.Cross(d - b, c - a)) * side;
            Quad(Add(d, n, wear), Add(c, n, wear), Add(b, n, wear), Add(a, n, wear));
        }
        double top = half * 0.8;
        for (int i = 0; i < 3; i++)
        {
            Sheet(P(i, top, height), P(i, -top, height), P(i + 1, -top, height), P(i + 1, top, height), 1);
            // The flanks go 0.02 below the tread, so that the foot of a lug stays buried where the
            // tyre curves away.
            Sheet(P(i, -top, height), P(i, -half, -0.02), P(i + 1, -half, -0.02), P(i + 1, -top, height), 0);
            Sheet(P(i, half, -0.02), P(i, top, height), P(i + 1, top, height), P(i + 1, half, -0.02), 0);
        }
        Sheet(P(0, half, -0.02), P(0, -half, -0.02), P(0, -top, height), P(0, top, height), 0);
        mirrored = was;
    }

    /// <summary>
    /// A lorry wheel with its hub looking towards +z (or -z on the left). Twin tyres share one rim and hide the hub deep inside.
    /// </summary>
    public Form RoadWheel(double radius, double width, Finish rim, bool twin = false, bool left = false) =>
        Within(Matrix4x4.CreateScale(1, 1, left ? -1 : 1), () =>
        {
            const double Gap = 0.03;
            // `outer` is the visible face of the wheel. With a width of 0.3, a single tyre reaches
            // from -0.15 to 0.15, and twins from 0.015 to 0.315 and the same on the other side.
            double outer = twin ? width + Gap / 2 : width / 2, hub = radius * 0.555;
            RoadTyre(outer - width, outer, radius, hub);
            if (twin) RoadTyre(-outer, -Gap / 2, radius, hub);
            Use(rim).Lathe((0, 0, outer), (0, 0, outer + 1), 28, (-0.03, hub), (0, hub + 0.012), (0.008, hub + 0.006), (0.004, hub * 0.95),
                (-0.03, hub * 0.92));
            if (twin) TwinHub(outer, hub, rim);
            else SteeredHub(outer, hub, rim);
        });

    private void RoadTyre(double z0, double z1, double radius, double hub)
    {
        double w = z1 - z0, groove = Coarse ? 0 : 0.014;
        var tread = new List<Flat> { (0.02, hub - 0.02), (0.005, hub + 0.02), (-0.008, (hub + radius) / 2), (0.012, radius - 0.045),
            (0.035, radius - 0.008) };
        for (int rib = 1; rib <= 4 && !Coarse; rib++)
        {
            // Four grooves part the tread into fifths: at 0.06, 0.12, 0.18 and 0.24 for a width of
            // 0.3. Below a width of about 0.215 the first would run back over the shoulder point
            // at 0.035.
            double x = w * rib / 5;
            tread.AddRange([(x - 0.008, radius), (x - 0.005, radius - groove), (x + 0.005, radius - groove), (x + 0.008, radius)]);
        }
        tread.AddRange([(w - 0.035, radius - 0.008), (w - 0.012, radius - 0.045), (w + 0.008, (hub + radius) / 2), (w - 0.005, hub + 0.02),
            (w - 0.02, hub - 0.02)]);
        Use(Paints.Rubber).Lathe((0, 0, z0), (0, 0, z1), 36, [.. tread]);
    }

    private void SteeredHub(double face, double hub, Finish rim)
    {
        // Starts where the rim ring of `RoadWheel` ends, at -0.03 and 0.92 of `hub`; change both
        // together, or a gap opens. `TwinHub` joins on in the same way.
        Use(rim).Lathe((0, 0, face), (0, 0, face + 1), 28, (-0.03, hub * 0.92), (-0.08, hub * 0.86), (-0.02, hub * 0.70),
            (0.004, hub * 0.55), (0.004, hub * 0.40), (0.0, 0.001));
        Use(Paints.ChassisGrey)
            .Lathe((0, 0, face), (0, 0, face + 1), 18, (0, hub * 0.34), (0.05, hub * 0.32), (0.075, hub * 0.26), (0.08, 0));
        BoltRing(hub * 0.47, 10, face - 0.01, face + 0.025, 0.013);
    }

    private void TwinHub(double face, double hub, Finish rim)
    {
        // The limit keeps the disc on the outer side of the wheel's middle, even with narrow
        // tyres. A face at 0.315 gives a depth of 0.189.
        double deep = Math.Min(0.19, face * 0.6);
        Use(rim).Lathe((0, 0, face), (0, 0, face + 1), 28, (-0.03, hub * 0.92), (-deep + 0.03, hub * 0.84), (-deep, hub * 0.76),
            (-deep, 0.001));
        // The hub ends 0.155 above the disc, so it stays behind the face only while `deep` is
        // larger than that.
        Use(Paints.ChassisGrey).Lathe((0, 0, face), (0, 0, face + 1), 18, (-deep, hub * 0.42), (-deep + 0.12, hub * 0.40),
            (-deep + 0.15, hub * 0.33), (-deep + 0.155, 0));
        BoltRing(hub * 0.58, 10, face - deep, face - deep + 0.03, 0.013);
    }
}
