/*
 * Draws what sits in the openings of one wall, and the sign above a shop. Fill takes one opening
 * at a time: gates and doors have methods of their own, while the rest get a room behind the pane
 * and then the extras that suit their kind, ending with Sashes, Surround and Flowers. The form
 * keeps the finish last given to Use, so the order of calls decides what each piece is made of.
 * Choices on which a whole building must agree come from a new Dice with the building's seed and a
 * fixed number; x runs along the wall and z out of it.
 */
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

public sealed partial class Facade
{
    private void Fill(Form f, Opening o, int storey, double height)
    {
        if (o.Kind == OpeningKind.Gate)
        {
            Gate(f, o);
            return;
        }
        if (o.Kind == OpeningKind.Door)
        {
            Door(f, o);
            return;
        }
        // Seeded by storey, side and bay, so each opening differs yet looks the same at every
        // build. The draws have an order: the room takes the first unless it is a shop, the
        // flowers take the next. Another draw in between would change the flowers.
        var dice = new Dice(b.Seed, storey, side * 99 + o.Bay);
        bool isPublic = o.Kind is OpeningKind.Display or OpeningKind.GlassDoor, isShop = isPublic && b.Frontage == Frontage.Shop;
        // Panes on the ground floor of a shop show a shop, other public ones a hall, unless the
        // whole building has shops for rooms.
        RoomKind room = isShop || b.Rooms == RoomKind.Shop ? RoomKind.Shop : isPublic ? RoomKind.Hall : b.Rooms;
        // A shop passes ShopNumber instead of a draw, so that all its windows show the same trade.
        // Outside homes, bays 0 to 2 pass the same number to GroupOf, as do 3 to 5. The last two
        // values are shares of the storey's height: a sill at 0.9 of 2.9 m gives 0.31.
        f.Use(isPublic ? PaneClear : b.Panes)
            .Room(o.Left, o.Sill, o.Right, o.Head, -Reveal, room, room == RoomKind.Shop ? ShopNumber : dice.Next(),
                isPublic ? 29 : GroupOf(storey, b.Rooms == RoomKind.Home ? o.Bay : o.Bay / 3),
                o.Sill / height, Math.Min(0.98, o.Head / height + 0.05));
        if (o.Kind == OpeningKind.Balcony) Balcony(f, o);
        // The dice start anew from the building's seed, so either all displays of a shop have
        // awnings or none.
        if (isShop && o.Kind == OpeningKind.Display && new Dice(b.Seed, 5).Chance(0.6)) Awning(f, o);
        if (o.Kind == OpeningKind.GlassDoor && !isShop) f.Use(b.Accent).Ledge(o.Left - 1.5, o.Head - 0.2, o.Right + 1.5, o.Head, 2.2);
        if (o.Kind == OpeningKind.Window && b.Glazing == Glazing.Shuttered)
            f.Use(b.Accent.On(SurfaceKind.Wood)).Sheet(o.Left - 0.56, o.Sill, o.Left - 0.08, o.Head, 0.05)
                .Sheet(o.Right + 0.08, o.Sill, o.Right + 0.56, o.Head, 0.05);
        // What stands above changes the outline and stays in a coarse form; frames, sills and
        // flowers don't.
        if (f.Coarse) return;

        bool isOld = b.Glazing is Glazing.Casement or Glazing.Shuttered or Glazing.Moulded;
        bool isWorks = b.Glazing == Glazing.Arched && !isPublic;
        // Wide panes get one light for each 1.6 m begun: 3.5 m make three.
        int lights = isWorks ? 4 : isOld && !isPublic || o.Kind == OpeningKind.GlassDoor ? 2 : (int)Math.Ceiling((o.Right - o.Left) / 1.6);
        double[] bars = isWorks ? [0.2, 0.4, 0.6, 0.8] : isPublic ? [0.8] : isOld ? [0.7] : [];
        Sashes(f.Use(isShop ? b.Accent : b.Frames), o, -Reveal + 0.04, isWorks ? 0.04 : 0.07, lights, bars);
        if (o.Kind != OpeningKind.Window || b.Glazing is Glazing.Grid or Glazing.Clerestory) return;
        f.Use(b.Trim).Ledge(o.Left - 0.1, o.Sill - 0.08, o.Right + 0.1, o.Sill + 0.005, 0.1);
        if (!b.IsTimbered && !IsCourtyard) Surround(f, o, storey);
        // Decided once for the building, so the whole row of windows on the first upper floor of
        // the front has flowers, or none of it.
        bool isLovely = isOld && b.Storeys < 5 && storey == 1 && facing == Facing.Front && new Dice(b.Seed, 7).Chance(0.5);
        if (isLovely || b.HasFlowers) Flowers(f, o, dice.Next());
    }

    /// <summary>Its last four bits say what lies in the window; the shader knows the same trades.</summary>
    private int ShopNumber => b.Seed & 48 | b.Sign switch
    {
        "TAILOR" => 1,                                                          // clothes on stands
        "FLOWERS" => 2,                                                         // pots
        "BAKERY" => 3,                                                          // bread and cakes
        "WINES" or "PHARMACY" => 4,                                             // bottles
        "BARBER" => 5,                                                          // pictures and mirrors
        "BUTCHER" => 6,                                                         // hams and sausages on a rail
        "CAFE LINDE" or "BISTRO" or "PIZZERIA" or "HOTEL ANKER" => 7,           // tables below lamps
        "SHOES" => 9,                                                           // shoes and boots
        "CYCLES" => 10,                                                         // bicycles
        "BOOKS" => 11,                                                          // backs and covers
        "GROCER" => 12,                                                         // fruit and vegetables in crates
        "TOYS" => 13,                                                           // bears, balls and lorries
        "OPTICIAN" => 14,                                                       // spectacles
        _ => b.Frontage == Frontage.Shop ? 0 : 8,                               // boxes, or machines in a hall of glass
    };

    /// <summary>The frame of a window with so many lights side by side, and bars at shares of its height.</summary>
    internal static void Sashes(Form f, Opening o, double z, double width, int lights, params double[] bars)
    {
        // One upright more than there are lights. Taking off the width keeps the last one inside:
        // two lights in 1.2 m with bars of 0.07 begin at 0, 0.565 and 1.13. There must be at least
        // one light, or the division gives no number.
        for (int i = 0; i <= lights; i++)
        {
            double x = o.Left + (o.Right - o.Left - width) * i / lights;
            f.Sheet(x, o.Sill, x + width, o.Head, z);
        }
        // Shares 0 and 1 are the bottom and top of the frame, so it closes even without bars.
        foreach (double share in bars.Append(0).Append(1))
        {
            double y = o.Sill + (o.Head - o.Sill - width) * share;
            f.Sheet(o.Left, y, o.Right, y + width, z);
        }
    }

    private void Surround(Form f, Opening o, int storey)
    {
        double l = o.Left;
        double r = o.Right;
        double h = o.Head;
        if (b.Glazing == Glazing.Arched)
            f.Use(b.Trim).Face(0.03, false, (l, h), (r, h), (r + 0.12, h + 0.22), (o.Middle + 0.4, h + 0.42), (o.Middle - 0.4, h + 0.42),
                (l - 0.12, h + 0.22));
        if (b.Glazing is not (Glazing.Casement or Glazing.Shuttered or Glazing.Moulded)) return;
        // These strips have no Use of their own: they keep the trim that Fill chose for the sill.
        f.Sheet(l - 0.13, o.Sill, l, h, 0.025).Sheet(r, o.Sill, r + 0.13, h, 0.025).Sheet(l - 0.13, h, r + 0.13, h + 0.14, 0.025);
        // Neither the ground floor nor the top one gets a hood: of four storeys, only 1 and 2 do.
        // The gable on the next line but one rests on that hood.
        if (b.Glazing != Glazing.Moulded || storey == 0 || storey == b.Storeys - 1) return;
        f.Ledge(l - 0.24, h + 0.2, r + 0.24, h + 0.3, 0.16);
        if (storey == 1) f.Side(0, 0.1, 0, (l - 0.2, h + 0.3), (r + 0.2, h + 0.3), (o.Middle, h + 0.62));
    }

    private void Flowers(Form f, Opening o, int seed)
    {
        int full = b.HasFlowers && !f.Coarse ? 3 : 1;
        f.Use(WoodDark).Ledge(o.Left, o.Sill - 0.22, o.Right, o.Sill - 0.04, 0.3);
        // Three plants from 0.2 m inside one end to 0.2 m inside the other: in a window of 1.2 m
        // at 0.2, 0.6 and 1.
        for (int i = 0; i < 3; i++)
            f.At((o.Left + 0.2 + i * (o.Right - o.Left - 0.4) / 2, o.Sill - 0.14, 0.22), () =>
            {
                Undergrowth.Bush(f, seed + i, 0.45, 0.4, 4 * full, LeafLime);
                // The 9 keeps the seeds of the blossoms apart from those of the leaves. The colour
                // depends on the building's seed alone, so all its boxes match.
                Undergrowth.Bush(f, seed + i + 9, 0.5, 0.44, 6 * full, new Dice(b.Seed).Pick(BlossomRose, BlossomRose, BlossomPale));
            });
    }

    private void Door(Form f, Opening o)
    {
        const double Z = -Reveal;
        f.Use(b.Accent).Sheet(o.Left, o.Sill, o.Right, o.Head, Z);
        if (f.Coarse) return;
        // Heights here count from the ground and not from the sill, so they suit a door whose sill
        // lies close to 0.
        f.Use(b.Accent.Lighter(10)).Ledge(o.Left + 0.16, 0.35, o.Right - 0.16, 1.1, Z + 0.03, Z);
        f.Use(PaneClear).Room(o.Left + 0.2, 1.3, o.Right - 0.2, o.Head - 0.2, Z + 0.02, RoomKind.Hall, b.Seed & 63, 11);
        f.Use(Granite).Ledge(o.Left - 0.2, -0.3, o.Right + 0.2, o.Sill + 0.005, 0.4).Use(b.Trim)
            .Ledge(o.Left - 0.3, o.Head + 0.05, o.Right + 0.3, o.Head + 0.16, 0.5);
        f.Use(Bulb).Ledge(o.Right + 0.25, 2, o.Right + 0.37, 2.2, 0.12);
    }

    /// <summary>A sectional gate with a row of panes, a lamp above it and bollards beside it.</summary>
    private void Gate(Form f, Opening o)
    {
        const double Z = -Reveal;
        f.Use(b.Accent).Ledge(o.Left - 0.22, o.Sill, o.Left, o.Head, 0.1).Ledge(o.Right, o.Sill, o.Right + 0.22, o.Head, 0.1)
            .Ledge(o.Left - 0.22, o.Head, o.Right + 0.22, o.Head + 0.25, 0.1);
        // Open gates keep only their surround, as a leaf would hide the rooms behind.
        if (b.HasOpenGates) return;
        f.Use(FrameSilver).Sheet(o.Left, o.Sill, o.Right, o.Head, Z);
        if (f.Coarse) return;
        for (double y = o.Sill + 0.6; y < o.Head; y += 0.6)
            f.Use(FrameSilver.Lighter(-45)).Sheet(o.Left, y - 0.015, o.Right, y + 0.015, Z + 0.01);
        // The panes lie between the seams at 1.8 and 2.4 m. A gate wider than 3.7 m gets four; one
        // of 3 m gets three, as the fourth would begin at 2.275, beyond the limit of 2.1.
        for (double x = o.Left + 0.25; x < o.Right - 0.9; x += (o.Right - o.Left - 0.3) / 4)
            f.Use(PaneClear)
                .Room(x, o.Sill + 1.88, x + (o.Right - o.Left) / 4 - 0.3, o.Sill + 2.32, Z + 0.02, RoomKind.Office, o.Bay, 29, 0.4, 0.5);
        f.Use(Bulb).Ledge(o.Middle - 0.25, o.Head + 0.35, o.Middle + 0.25, o.Head + 0.45, 0.3);
        foreach (double x in new[] { o.Left - 0.15, o.Right + 0.15 })
            if (o.Sill > 0) f.Use(Rubber).Ledge(x - 0.12, 0.6, x + 0.12, 1.15, 0.2);
            else f.Use(BrennarYellow).Cylinder((x, 0, 0.45), (x, 1.1, 0.45), 0.09, 8, 0);
    }

    private void Balcony(Form f, Opening o)
    {
        bool isIron = b.Glazing != Glazing.Plain;
        // A solid balcony reaches 0.2 m beyond its bay on both sides, so those of neighbouring
        // bays run into one.
        double half = isIron ? 1.1 : Step / 2 + 0.2, l = o.Middle - half, r = o.Middle + half, deep = isIron ? 0.85 : 1.5;
        f.Use(b.Trim).Ledge(l, -0.08, r, 0.1, deep);
        if (!isIron)
        {
            f.Use(b.Accent).Block((l, 0.16, deep - 0.05), (r, 1.05, deep));
            if (!f.Coarse)
                f.Use(b.Trim).Block((l, 0.1, 0), (l + 0.05, 1.05, deep - 0.05)).Block((r - 0.05, 0.1, 0), (r, 1.05, deep - 0.05));
            return;
        }
        if (f.Coarse) return;
        f.Use(FrameDark).Around([(l, 0), (l, deep), (r, deep), (r, 0)], (run, i) =>
        {
            // Edge 3 runs back along the wall, where no railing belongs.
            if (i == 3) return;
            f.Block((0, 1, -0.04), (run, 1.05, 0));
            // Each bar is drawn twice, the second time with its corners the other way round, to be
            // seen from the house too.
            for (double x = 0; x < run; x += 0.14)
                f.Sheet(x, 0.1, x + 0.03, 1).Pane((x + 0.03, 0.1, 0), (x, 0.1, 0), (x, 1, 0), (x + 0.03, 1, 0));
        });
    }

    private void Awning(Form f, Opening o)
    {
        // Always an odd number, so that both ends have the accent colour: 3 m give 13 stripes.
        int stripes = f.Coarse || new Dice(b.Seed, 6).Chance(0.4) ? 1 : (int)((o.Right - o.Left) / 0.5) * 2 + 1;
        const double Beyond = 0.05;   // the downpipe at the house's corner stays beside it
        double width = (o.Right - o.Left + 2 * Beyond) / stripes, top = o.Head + 0.05, low = top - 0.5;
        for (int i = 0; i < stripes; i++)
        {
            double l = o.Left - Beyond + i * width, r = l + width;
            // The cloth's underside is a second pane, turned round and 0.01 m lower; the sheet is
            // the strip hanging from its front edge.
            f.Use(i % 2 == 0 ? b.Accent.On(SurfaceKind.Cloth).Lighter(14) : Sailcloth)
                .Pane((l, low, 1.2), (r, low, 1.2), (r, top, 0), (l, top, 0))
                .Pane((r, low - 0.01, 1.2), (l, low - 0.01, 1.2), (l, top - 0.01, 0), (r, top - 0.01, 0)).Sheet(l, low - 0.16, r, low, 1.2);
        }
    }

    private void ShopSign(Form f, double height)
    {
        var (first, end) = ShopBays;
        double left = first * Step, right = end * Step;
        f.Use(b.Accent).Ledge(left + 0.3, height - 0.88, right - 0.3, height - 0.2, 0.1);
        if (f.Coarse) return;
        SignFace face = Styles.FaceOf(b.Sign);
        Finish gold = b.Accent == ShopOchre ? SignWhite : SignGold;   // can't be read on ochre
        f.Use(new Dice(b.Seed, 8).Pick(SignWhite, gold))
            .Words(b.Sign, ((left + right) / 2, height - 0.54, 0.115), 0.42, right - left - 1.2, face: face);
        // Only the front has the hanging sign, and an empty name must leave here, since taking its
        // first letter would throw.
        if (facing != Facing.Front || b.Sign == "") return;
        // A sign that hangs out is read along the street.
        f.Use(FrameDark).Ledge(0.6, height + 0.9, 0.63, height + 0.93, 1).Use(b.Accent)
            .Cylinder((0.58, height + 0.52, 0.6), (0.65, height + 0.52, 0.6), 0.38, 14, 0);
        // The letter stands on both faces of the disc, 0.01 m clear of each: the disc is 0.07
        // thick and the letter 0.045 from its middle.
        foreach (int turn in new[] { -1, 1 })
            f.At((0.615, height + 0.52, 0.6), () => f.Use(gold).Words(b.Sign[..1], (0, 0, 0.045), 0.42, face: face), yaw: turn * 90);
    }
}
