/*
 * Lays a car's small pieces on the skin that CarShell computes. Strips are given by rib and point
 * numbers, which shell.Inlay bends to the skin and lifts off it; ribs count up from the tail, so
 * places at the nose go through FromNose and places in metres through RibAt. Car.Body draws the
 * shell, calls DrawSide within BothSides, then DrawPlates once. A finish set by Use holds for the
 * pieces after it.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>What sits on a car's skin: lamps, gaps between the panels, handles, mirrors and number plates.</summary>
internal sealed class CarTrim(Form f, Car car, CarShell shell, Finish paint)
{
    private const double Gap = 0.009, Close = 0.003;

    /// <summary>Draws what is the same on both sides; `side` is 1 for the right.</summary>
    public void DrawSide(int side)
    {
        // Pieces are placed on the +z half whatever `side` is, and BothSides mirrors them; only
        // the indicator's kind depends on it.
        HeadLamp(side);
        TailLamp();
        if (f.Coarse) return;
        Gaps();
        Handles();
        Mirror();
        if (car.IsVan) LargeSide();
        Bumpers();
        // The bars lie on the dark patches that CarShell.FinishOf gives the grille, and end 0.06
        // of a rib short of their edge.
        f.Use(Chrome);
        foreach (double bar in new[] { 0.3, 0.65 })
            shell.Inlay(f, shell.FromNose(car.Grille - 0.06), shell.FromNose(0), CarShell.Flank + bar, CarShell.Flank + bar + 0.1, 0.004);
    }

    public void DrawPlates()
    {
        const double Low = 0.43, High = 0.54, Half = 0.26, Letter = 0.07;
        f.Use(FrameWhite).Block((car.Nose - 0.04, Low, -Half), (car.Nose + 0.006, High, Half))
            .Block((car.Tail - 0.006, Low, -Half), (car.Tail + 0.04, High, Half));
        f.Use(Rubber);
        // Letters stand 2 mm before the plate's face, or the two would flicker.
        foreach (var (x, yaw) in new[] { (car.Nose + 0.008, 90), (car.Tail - 0.008, -90) })
            f.At((x, (Low + High - Letter) / 2, 0), () => f.Letters(car.Plate, Letter, slant: 0, centred: true), yaw: yaw);
    }

    /// <summary>The air intake in the front one, and the dark foot of the rear one.</summary>
    private void Bumpers()
    {
        // CarShell.FinishOf already makes these ends plastic on rugged cars.
        if (car.IsRugged) return;
        f.Use(Plastic);
        shell.Inlay(f, shell.FromNose(1.85), shell.FromNose(0), CarShell.Sill + 0.15, CarShell.Sill + 0.8, Close);
        shell.Inlay(f, 0, 2.6, CarShell.Sill, CarShell.Sill + 0.4, Close);
    }

    /// <summary>A round lens in its reflector, under dark glass, and the indicator round the corner.</summary>
    private void HeadLamp(int side)
    {
        const double Low = CarShell.Flank + 0.12, High = CarShell.Shoulder + 0.8, Middle = 2.6, Radius = 0.052;
        if (f.Coarse)
        {
            // The far skin leaves out Flank and Belt, which Inlay still follows: the larger lift
            // makes up for the difference.
            Lens(LampKind.Head, shell.FromNose(3), shell.FromNose(2.1), Low, High, 0.03);
            return;
        }
        // Reflector and indicator stay 2 to 4 ribs from the tip, between Flank and Belt, where
        // CarShell.FinishOf puts the glass.
        shell.Inlay(f.Use(Chrome), shell.FromNose(3.5), shell.FromNose(2.08), Low, High, 0.004);
        Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, shell.FromNose(3.88), shell.FromNose(3.58), Low, High, 0.005);
        // Point 3.96 + 0.05 = 4.01 is just above Shoulder, so that patch sets the direction: the
        // place lifted by 1, less the place itself, is its normal.
        Point at = shell.At(shell.FromNose(Middle), (Low + High) / 2 + 0.05);
        Vector3 ahead = Form.V(shell.At(shell.FromNose(Middle), (Low + High) / 2 + 0.05, 1)) - Form.V(at);
        f.Within(Form.Facing(Form.V(at), ahead), () => f.Lit(LampKind.Head, (0.02, 0, 0),
            static glass => glass.Lathe(default, (1, 0, 0), 10, (0.007, Radius), (0.026, 0))));
    }

    /// <summary>Dark red glass, and behind it the pieces that shine.</summary>
    private void TailLamp()
    {
        const double From = 2.4, To = 4, Low = CarShell.Bumper + 0.5, High = CarShell.Belt - 0.1, Rim = 0.12, Glass = 0.008, Lit = 0.014;
        if (f.Coarse)
        {
            Lens(LampKind.Tail, From, To, CarShell.Flank, High, 0.03);
            return;
        }
        shell.Inlay(f.Use(TailGlass), From, To, Low, High, Glass);
        // Lifted 0.014 against the glass's 0.008, so that the glass does not cover it.
        Lens(LampKind.Tail, From + Rim, To - Rim, CarShell.Shoulder, High - Rim, Lit);
        Lens(LampKind.Brake, From + Rim, To - Rim, Low + Rim / 2, CarShell.Flank + 0.1, Lit);
        shell.Inlay(f.Use(Paints.HeadLamp), From + Rim, 3, CarShell.Flank + 0.3, CarShell.Shoulder - 0.2, Lit);
    }

    /// <summary>Lamps shine along their frame's x axis: at the tail it looks back.</summary>
    private void Lens(LampKind kind, double fromRib, double toRib, double low, double high, double lift)
    {
        Point at = shell.At((fromRib + toRib) / 2, (low + high) / 2, lift);
        // Inlay works in the car's own frame, so the half turn that points a tail lamp backwards
        // is undone by a second one around the strip.
        if (at.X > 0) f.Lit(kind, at, _ => shell.Inlay(f, fromRib, toRib, low, high, lift));
        else f.At(default, () => f.Lit(kind, (-at.X, at.Y, -at.Z),
            _ => f.At(default, () => shell.Inlay(f, fromRib, toRib, low, high, lift), yaw: 180)), yaw: 180);
    }

    private void Gaps()
    {
        f.Use(Rubber);
        foreach (double x in car.Doors)
            shell.Inlay(f, shell.RibAt(x - Gap / 2), shell.RibAt(x + Gap / 2), CarShell.Sill + 0.2, CarShell.Belt, Close);
        const double Boot = CarShell.Bumper + 0.28;
        shell.Inlay(f, 0, 2.8, Boot, Boot + 0.06, Close);
        double bonnet = shell.RibAt(car.Screen.Y + 0.06);
        // Foot and Pane lie in one place below windows, so this gap has to start ahead of the
        // screen; 0.06 also clears the cowl.
        shell.Inlay(f, bonnet, shell.FromNose(2), CarShell.Foot + 0.3, CarShell.Foot + 0.6, 3 * Close);
    }

    private void Handles()
    {
        const double Long = 0.16, High = 0.026, Proud = 0.022, FromEdge = 0.05;
        // The first gap is a door's front edge, the later ones are rear edges with the handle
        // ahead: for -0.31 it runs from -0.26 to -0.1.
        foreach (double x in car.Doors.Skip(1))
        {
            Point at = shell.At(shell.RibAt(x + FromEdge), CarShell.Flank + 0.2);
            // CarPaint.IsPainted knows handles by this very shade; with another, Split would count
            // them as unpainted.
            f.Use(paint.Lighter(CarPaint.HandleShade)).Ledge(at.X, at.Y, at.X + Long, at.Y + High, at.Z + Proud, at.Z - Proud);
        }
    }

    private void Mirror()
    {
        double x = car.Posts[^1] - 0.2, low = car.WaistAt(x) + 0.02, high = low + 0.13, z = car.Width / 2;
        f.Use(paint).Box((x, low, z - 0.05), (x + 0.1, high, z + 0.14), 0.03);
        f.Use(Plastic).Block((x + 0.02, low - 0.03, z - 0.1), (x + 0.08, low + 0.02, z - 0.02));
        f.Use(MirrorGlass).Pane((x - 0.002, low + 0.02, z - 0.03), (x - 0.002, low + 0.02, z + 0.12), (x - 0.002, high - 0.02, z + 0.12),
            (x - 0.002, high - 0.02, z - 0.03));
    }

    /// <summary>Large plain sides need their pressed panels, rails and doors.</summary>
    private void LargeSide()
    {
        const double Panel = 1.2, Apart = 0.1, Low = CarShell.Pane + 0.14, High = CarShell.Pane + 0.88, Edge = 0.02;
        double tail = car.Tail + 0.4, doors = car.Posts[0] - 0.1, side = car.Width / 2;
        f.Use(paint.Lighter(CarPaint.HandleShade));
        // Only whole panels are laid: between -2.32 and 0.62 the van takes two, as a third would
        // end at 1.48.
        for (double x = tail; x + Panel < doors; x += Panel + Apart)
        {
            // Edge is metres along the car, but upwards a share of the patch from Pane to Eave.
            double from = shell.RibAt(x), to = shell.RibAt(x + Panel);
            shell.Inlay(f, from, to, Low, Low + Edge, Close);
            shell.Inlay(f, from, to, High - Edge, High, Close);
            shell.Inlay(f, from, shell.RibAt(x + Edge), Low, High, Close);
            shell.Inlay(f, shell.RibAt(x + Panel - Edge), to, Low, High, Close);
        }
        f.Use(Plastic).Ledge(car.Arch - car.Axle + 0.06, 0.56, car.Axle - car.Arch - 0.06, 0.66, side + 0.015, side - 0.03);
        shell.Inlay(f.Use(Rubber), 0, 0.03, CarShell.Bumper, CarShell.Eave, Close); // between the doors at the back
    }
}
