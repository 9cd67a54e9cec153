/*
 * Raises one wall of a building into a Form, in metres from the wall's left end. Build hands a
 * blind side wall to SideWall; otherwise it goes storey by storey, each in coordinates that start
 * at its own floor, and then lays over them what spans several storeys. Storey asks Openings for
 * the holes and fills the wall around them, while Plinth asks again for the ground storey to know
 * where to break. Both must get the same answer, so chance comes from dice seeded by the building,
 * not from stored state.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

public enum Facing { Front, Side, Back }

public enum OpeningKind { Window, Door, Balcony, Display, GlassDoor, Gate }

/// <summary>A hole in a wall, measured from the wall's left end and its storey's floor.</summary>
public readonly record struct Opening(OpeningKind Kind, int Bay, double Left, double Sill, double Right, double Head)
{
    public double Middle => (Left + Right) / 2;
}

/// <summary>One wall of a building, in the plane x, y from its left end.</summary>
public sealed partial class Facade(Building b, double length, Facing facing, int side)
{
    /// <summary>
    /// Reveal is how deep panes lie behind the wall's face, Footing how far the wall goes on below
    /// its ground floor. Seam is a small overlap of piers with the bands above and below them.
    /// </summary>
    private const double Reveal = 0.16, Footing = 1.5, Seam = 0.004;

    /// <summary>Bays that a shop has round the corner. Behind them, a house of the other street may stand against the wall.</summary>
    private const int BaysRoundCorner = 2;

    private readonly int bays = b.BaysIn(length);

    private double Step => length / bays;

    /// <summary>The front is at the wall's left end, not at its right one.</summary>
    private bool StartsInFront => b.Footprint[side].Y > 0;

    /// <summary>Where on this wall the shop is.</summary>
    private (int First, int End) ShopBays => facing != Facing.Side ? (0, bays)
        : StartsInFront ? (0, Math.Min(BaysRoundCorner, bays)) : (Math.Max(0, bays - BaysRoundCorner), bays);

    private bool IsBlind => b.IsTerraced && facing == Facing.Side;

    /// <summary>
    /// Such a wall loses its balconies if the glazing is moulded, and is flush from afar whatever
    /// its number of storeys, unless it is timbered.
    /// </summary>
    private bool IsCourtyard => b.IsTerraced && facing == Facing.Back;

    /// <summary>
    /// From afar a big wall has no reveals. It steps back to its panes, or its shadow would fall on the near version's windows.
    /// </summary>
    private bool IsFlush(Form f) => f.Coarse && !b.IsTimbered && (b.Storeys > 3 || IsCourtyard);

    public void Build(Form f)
    {
        if (b.Frontage != Frontage.Same) f.Use(b.Base ?? b.Wall).Sheet(0, -Footing, length, 0);   // for sloping ground
        if (IsBlind)
        {
            SideWall(f);
            return;
        }
        // For the top storey this asks for FloorOf(b.Storeys), so that must answer with the height
        // where the walls end.
        for (int storey = 0; storey < b.Storeys; storey++)
            f.At((0, b.FloorOf(storey), 0), () => Storey(f, storey, b.FloorOf(storey + 1) - b.FloorOf(storey)));
        Ornaments(f);
    }

    /// <summary>Openings of a storey, from left to right.</summary>
    public IEnumerable<Opening> Openings(int storey)
    {
        double height = b.FloorOf(storey + 1) - b.FloorOf(storey);
        // Seeded by the building alone, so each call finds the same door. From five bays on, or
        // with a lobby, it is in the middle: bay 3 of 7.
        int door = bays < 5 && b.Frontage != Frontage.Lobby ? new Dice(b.Seed).Next(bays) : bays / 2;
        // The pattern covers both lobby and shop before facing is tested. A front has its frontage
        // on the ground floor, a side only if it is one of these two; backs and upper storeys
        // count as Same.
        Frontage use = storey == 0 && (facing == Facing.Front || b.Frontage is Frontage.Lobby or Frontage.Shop && facing == Facing.Side)
            ? b.Frontage
            : Frontage.Same;
        var (first, end) = ShopBays;
        for (int bay = 0; bay < bays && !IsBlind; bay++)
        {
            // Centred in its bay: with a Step of 3, bay 1 and a width of 1.2, the hole goes from
            // 3.9 to 5.1.
            Opening Hole(OpeningKind kind, double width, double sill, double head) =>
                new(kind, bay, (bay + 0.5) * Step - width / 2, sill, (bay + 0.5) * Step + width / 2, head);
            bool isDoor = bay == door && facing == Facing.Front;
            // The order of the arms matters. A bay that fails its frontage's guard, such as one
            // beside a house door, falls through to the balconies and then to the ordinary window
            // of the glazing. Balconies are counted from both ends, so they are symmetric: 7 bays
            // with b.Balconies at 3 get them in bays 1 and 5. A value of 1 gives none, as no
            // remainder is then 1.
            Opening? opening = use switch
            {
                Frontage.Door when isDoor => Hole(OpeningKind.Door, 1.15, 0.15, Math.Min(2.7, height - 0.5)),
                Frontage.Shop when bay >= first && bay < end =>
                    isDoor ? Hole(OpeningKind.GlassDoor, 1.4, 0.1, height - 1) : Hole(OpeningKind.Display, Step - 0.5, 0.55, height - 1),
                Frontage.Lobby => Hole(isDoor ? OpeningKind.GlassDoor : OpeningKind.Display, Step - 0.45, 0.1, height - 0.9),
                Frontage.Gates when bay % 2 == 1 || bays < 4 =>
                    Hole(OpeningKind.Gate, Math.Min(4.6, Step - 1), 0, Math.Min(4.8, height - 1)),
                Frontage.Docks => Hole(OpeningKind.Gate, 2.9, 1.15, 4.3),
                _ when b.Balconies > 0 && storey > 0 && facing != Facing.Side && !(IsCourtyard && b.Glazing == Glazing.Moulded)
                    && Math.Min(bay, bays - 1 - bay) % b.Balconies == 1 =>
                    Hole(OpeningKind.Balcony, b.Glazing == Glazing.Plain ? Step - 0.8 : 1.15, 0.12, height - 0.55),
                _ => b.Glazing switch
                {
                    Glazing.None => null,
                    Glazing.Casement or Glazing.Shuttered => Hole(OpeningKind.Window, 1.05, 0.9, 2.35),
                    Glazing.Moulded => Hole(OpeningKind.Window, 1.2, storey == 0 ? 1.3 : 0.8, height - 0.7),
                    Glazing.Plain => Hole(OpeningKind.Window, Math.Min(Step - 1, bay % 3 == 0 ? 1.3 : 1.9), 0.85, 2.35),
                    Glazing.Arched => Hole(OpeningKind.Window, Step * 0.46, 1.1, height - 0.75 - Step * 0.08),
                    Glazing.Clerestory => Hole(OpeningKind.Window, Step - 0.8, height - 2.1, height - 1),
                    _ => Hole(OpeningKind.Window, Step - 0.7, 0.6, height - 0.45),
                },
            };
            if (opening is { } hole) yield return hole;
        }
    }

    private void Storey(Form f, int storey, double height)
    {
        bool isGround = storey == 0 && b.Frontage != Frontage.Same;
        // Ground floors with a lobby or a shop are left out, as their doors and displays need the
        // holes that Openings gives.
        if (b.Glazing is Glazing.Band or Glazing.Curtain && !(isGround && b.Frontage is Frontage.Lobby or Frontage.Shop))
        {
            Ribbon(f, storey, height);
            return;
        }
        Finish wall = isGround ? b.Base ?? b.Wall : b.Wall;
        Opening[] openings = [.. Openings(storey)];
        // The ground floor keeps its reveals and its plane, so a flush wall steps back only from
        // storey 1 on.
        bool isFlush = storey > 0 && IsFlush(f);
        double x = 0;
        double z = isFlush ? -Reveal : 0;
        // Lowest sill and highest head bound the band in which piers stand. Without openings both
        // become the storey's height, so the first sheet below covers the whole wall.
        double low = openings.Select(o => o.Sill).Append(height).Min();
        double high = openings.Select(o => o.Head).Append(low).Max();
        f.Use(wall).Sheet(0, 0, length, low, z);
        if (storey == b.Storeys - 1) f.Sooty(0, high, length, height, z);   // from the eaves
        else f.Sheet(0, high, length, height, z);
        // Relies on openings coming from left to right, since x is the right edge of the one
        // before.
        foreach (Opening o in openings)
        {
            double l = o.Left;
            double r = o.Right;
            double s = o.Sill;
            double h = o.Head;
            // A pier up to this opening, then fillers below its sill and above its head. With
            // sills at 0.1 and 0.9 in one storey, low is 0.1 and the second opening is filled from
            // there to 0.9.
            f.Use(wall).Sheet(x, low - Seam, l, high + Seam, z).Sheet(l, low, r, s, z).Sheet(l, h, r, high, z);
            if (!isFlush) f.Shaded(0.7, () => f
                .Pane((l, s, 0), (l, s, -Reveal), (l, h, -Reveal), (l, h, 0)).Pane((r, s, -Reveal), (r, s, 0), (r, h, 0), (r, h, -Reveal))
                .Pane((l, h, -Reveal), (r, h, -Reveal), (r, h, 0), (l, h, 0)).Floor(l, -Reveal, r, 0, s));
            Fill(f, o, storey, height);
            if (o.Kind == OpeningKind.Window && !f.Coarse && !b.IsTimbered) BelowSill(f.Use(wall), o);
            // Has to come before x moves on, because the braces stand in the pier between the last
            // opening and this one.
            if (b.IsTimbered && storey > 0) Timbers(f, x, o, height);
            x = r;
        }
        f.Use(wall).Sheet(x, low - Seam, length, high + Seam, z);
        // Closes the step between the ground floor's plane and the wall set back above it; the
        // pane after it does the same at the top.
        if (isFlush && storey == 1) f.Floor(0, z, length, 0, 0);
        if (isFlush && storey == b.Storeys - 1) f.Pane((0, height, z), (length, height, z), (length, height, 0), (0, height, 0));
        if (isGround && b.Frontage == Frontage.Shop) ShopSign(f, height);
    }

    /// <summary>Rain runs off a sill at its ends, and takes soot with it.</summary>
    private static void BelowSill(Form f, Opening o)
    {
        // Three strips side by side: the outer ones reach 0.25 beyond the opening, with soot set
        // to 0 at their far edges. The streak stops at the floor: a sill at 0.8 would put its foot
        // at -0.12, so it becomes 0.
        const double Z = 0.012, Aside = 0.25, Inside = 0.1, Longest = 0.85;
        double top = o.Sill - 0.07, foot = Math.Max(0, top - Longest), l = o.Left + Inside, r = o.Right - Inside;
        f.Sooty(l - Aside - Inside, foot, l, top, Z, left: 0).Sooty(l, foot, r, top, Z)
            .Sooty(r, foot, r + Aside + Inside, top, Z, right: 0);
    }

    /// <summary>Glass from corner to corner above a parapet. Offices are lit several windows at a time.</summary>
    private void Ribbon(Form f, int storey, double height)
    {
        bool isCurtain = b.Glazing == Glazing.Curtain;
        double sill = isCurtain ? 0.75 : 1.35, proud = isCurtain ? 0 : 0.12;
        f.Use(b.Wall);
        if (isCurtain) f.Sheet(0, 0, length, sill);
        else f.Ledge(-proud, 0, length + proud, sill, proud);
        // From afar one room spans two bays, and Math.Min cuts the last one short if bays is odd.
        // The dice take bay / 2, so bays 4 and 5 draw the same number near by as their joint room
        // does from afar. Lights are shared by four bays.
        int each = f.Coarse ? 2 : 1;
        for (int bay = 0; bay < bays; bay += each)
            f.Use(b.Panes).Room(bay * Step, sill, Math.Min(bays, bay + each) * Step, height, 0, b.Rooms,
                new Dice(b.Seed, storey, side * 99 + bay / 2).Next(), GroupOf(storey, bay / 4), sill / height * 0.7, 0.98);
    }

    /// <summary>Which group of the city's lights a room belongs to; a few burn all night, four in ten never.</summary>
    private int GroupOf(int storey, int bay) => new Dice(b.Seed + 1, storey, side * 99 + bay).Pick(11, 1, 7, 2, 1, 5, 3, 1, 29, 1);

    /// <summary>Adds what runs over several storeys or the whole length.</summary>
    private void Ornaments(Form f)
    {
        // Where the ground floor has a frontage of its own, most ornaments start above it.
        double first = b.Frontage == Frontage.Same ? 0 : b.FloorOf(1), top = b.Height;
        switch (b.Glazing)
        {
            case Glazing.Curtain or Glazing.Band:
                double half = f.Coarse ? 0.09 : 0.05;
                // Runs to bays inclusive, since there is one more line between bays than there are
                // bays. From afar every second one is left out and the rest are wider.
                for (int bay = 0; bay <= bays; bay += f.Coarse ? 2 : 1)
                    f.Use(b.Frames).Ledge(bay * Step - half, b.Storeys > 1 ? first : 0, bay * Step + half, top,
                        b.Glazing == Glazing.Band ? 0.06 : 0.16);
                break;
            case Glazing.Arched or Glazing.Grid:
                // At the wall's ends the pilasters reach only 0.13 outwards instead of 0.2, a
                // little less than the 0.14 by which they stand out.
                for (int bay = 0; bay <= bays; bay++)
                    f.Use(b.Wall.Lighter(-6)).Ledge(bay * Step - (bay == 0 ? 0.13 : 0.2), b.Glazing == Glazing.Grid ? first
                        : 0, bay * Step + (bay == bays ? 0.13 : 0.2), top, 0.14, -Reveal);
                if (b.Glazing == Glazing.Arched) f.Use(b.Trim).Ledge(-0.2, top - 0.4, length + 0.2, top, 0.2);
                break;
            case Glazing.Moulded:
                f.Use(b.Trim).Ledge(0, first - 0.08, length, first + 0.16, 0.14).Ledge(0, top - 0.4, length, top - 0.18, 0.14)
                    .Ledge(0, top - 0.18, length, top, 0.32);
                if (!f.Coarse) f.Ledge(0, first, 0.35, top - 0.4, 0.06).Ledge(length - 0.35, first, length, top - 0.4, 0.06);
                // Starts at 2 because the moulding at `first` already marks the floor above a
                // ground floor with a frontage.
                for (int storey = 2; storey < b.Storeys && !f.Coarse; storey++)
                    f.Ledge(0, b.FloorOf(storey) - 0.06, length, b.FloorOf(storey) + 0.06, 0.05);
                break;
            case Glazing.Clerestory or Glazing.None:
                f.Use(b.Accent).Ledge(-0.06, top - 0.55, length + 0.06, top, 0.06).Ledge(-0.05, 0, 0.2, top - 0.55, 0.05)
                    .Ledge(length - 0.2, 0, length + 0.05, top - 0.55, 0.05);
                break;
        }
        // Shops are left out here, as Storey gives them their sign. A lobby's hangs just below the
        // first upper floor, others near the top of the wall.
        if (facing == Facing.Front && b.Frontage != Frontage.Shop && b.Sign != "")
            f.Use(SignWhite).Words(b.Sign, (length / 2, b.Frontage == Frontage.Lobby ? b.FloorOf(1) - 0.45 : top - 1.4, 0.22),
                b.Frontage == Frontage.Lobby ? 0.55 : 1.1, length - 2, face: Styles.FaceOf(b.Sign));
        if (f.Coarse || b.Frontage == Frontage.Same) return;
        Plinth(f);
        // The rain pipe is for fronts and backs under a roof that is neither flat nor missing.
        if (b.Roof is Roof.Flat or Roof.None || facing == Facing.Side) return;
        f.Use(Galvanised).Tube(0.045, 0, (0.14, 0, 0.14), (0.14, top, 0.14));
    }

    private void Plinth(Form f)
    {
        double x = 0;
        f.Use(b.Glazing is Glazing.Clerestory or Glazing.None ? Concrete : Granite);
        // The plinth is 0.45 high, so it must break at doors and low panes but can run on below a
        // shop display at 0.55 or a dock gate at 1.15.
        foreach (Opening o in Openings(0).Where(o => o.Sill < 0.5))
        {
            f.Ledge(x, -Footing, o.Left, 0.45, 0.04);
            x = o.Right;
        }
        f.Ledge(x, -Footing, length, 0.45, 0.04);
    }

    /// <summary>Posts beside a window, a cross below it, and braces in the wall from `from` up to it.</summary>
    private void Timbers(Form f, double from, Opening o, double height)
    {
        const double W = 0.17;
        f.Use(b.Trim).Sheet(o.Left - W, 0, o.Left, height, 0.03).Sheet(o.Right, 0, o.Right + W, height, 0.03);
        // Rails and corner posts span the whole wall, so they are drawn once, with bay 0. Their
        // heights are that window's sill and head, which therefore have to suit the whole storey.
        if (o.Bay == 0)
            f.Ledge(0, -0.14, length, 0.16, 0.1).Sheet(0, 0, 0.24, height, 0.03).Sheet(length - 0.24, 0, length, height, 0.03)
                .Sheet(0, o.Sill - W, length, o.Sill, 0.03).Sheet(0, o.Head, length, o.Head + W, 0.03);
        if (f.Coarse) return;
        f.Stripe((o.Left, 0.15), (o.Right, o.Sill - W), 0.12, 0.025).Stripe((o.Right, 0.15), (o.Left, o.Sill - W), 0.12, 0.025);
        // The first pier has no braces. In later ones two lean together and meet at the height of
        // the head: between 3 and 5, they meet at 4.
        if (o.Bay == 0) return;
        double middle = (from + o.Left) / 2;
        f.Stripe((from + W, 0.15), (middle, o.Head), 0.13, 0.025).Stripe((o.Left - W, 0.15), (middle, o.Head), 0.13, 0.025);
    }
}
