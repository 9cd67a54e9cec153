using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Traffic;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>What a building company keeps in its yard between two jobs: stacks as high as a man. The front looks along +z.</summary>
internal static class YardStores
{
    /// <summary>Pipes, beams and boards on the arms of a rack, 8 m along x.</summary>
    public static void LongGoods(Form f)
    {
        const double Half = 3.9, Back = -0.55, Front = 0.6, High = 3.5, Level = 1.15;
        string[] stock = ["Pallet_Pipe_01", Goods.Rafters, Goods.Rafters, Goods.RoofPlates, "Pallet_Pipe_01", "Wood_01"];
        f.Use(CraneBlue);
        foreach (double x in new[] { -Half, -1.4, 1.4, Half })
        {
            f.Block((x - 0.08, 0, Back - 0.2), (x + 0.08, High, Back)).Block((x - 0.08, 0, Back), (x + 0.08, 0.12, Front));
            for (int i = 1; i < 3; i++) f.Beam((x, i * Level, Back), (x, i * Level, Front), 0.1, 0.12);
        }
        f.Beam((-Half, High - 0.1, Back - 0.1), (Half, High - 0.1, Back - 0.1), 0.08);
        for (int i = 0; i < stock.Length; i++) f.Put(stock[i], (i % 2 * 3.95 - 1.95, i / 2 * Level + (i < 2 ? 0.12 : 0.06), 0.02));
        f.Solid((-Half - 0.1, 0, Back - 0.2), (Half + 0.1, High, Front));
    }

    /// <summary>Panels in which concrete is cast: stacks of them, and some upright in their rack; 9 m along x.</summary>
    public static void Formwork(Form f)
    {
        const string Panels = "Pallet_WallFormWork_01";
        f.Put("Cargo_WallFrame", (-1.9, 0, 0)).Use(Shuttering);
        foreach (double z in new[] { -0.75, -0.25, 0.25 }) f.Block((-4.2, 0.2, z - 0.06), (0.4, 2.7, z + 0.06));
        f.Put(Panels, (2.3, 0, -0.5), 1).Put(Panels, (2.34, 1, -0.48), -2).Put(Panels, (2.25, 0, 0.85), -1)
            .Put(Goods.Rebar, (3.3, 0, 1.85), 2);
        f.Solid((-4.5, 0, -1.15), (0.7, 3, 1.15)).Solid((1, 0, -1.15), (3.6, 2, 1.5));
    }

    /// <summary>Sheet piles as they lie in each other, 8 m along x.</summary>
    public static void SheetPiles(Form f)
    {
        const double Half = 4, Wide = 0.62, Nested = 0.075;
        const int Columns = 3, High = 5;
        for (int tier = 0; tier < 2; tier++)
        {
            double foot = tier * 0.72;
            f.Use(WoodDark);
            foreach (double x in new[] { -2.6, 0, 2.6 }) f.Block((x - 0.08, foot, -1), (x + 0.08, foot + 0.12, 1));
            for (int i = 0; i < Columns * High; i++)
            {
                double z = (i / High - 1) * Wide, y = foot + 0.13 + i % High * Nested, shift = i * 7 % 5 * 0.06;
                f.Use(Rust.Lighter(i * 5 % 14 - 6)).Front(-Half + shift, Half + shift, 0,
                    Contour.Sheet(0.025, (z - 0.3, y + 0.26), (z - 0.17, y), (z + 0.17, y), (z + 0.3, y + 0.26)));
            }
        }
        f.Solid((-Half, 0, -1), (Half + 0.25, 1.5, 1));
    }

    /// <summary>Drums of cable, the large ones as high as a door.</summary>
    public static void Cables(Form f)
    {
        f.Put("DrumLargeCable_01", (-1.3, 0, 0), 4).Put("DrumLarge_01", (1.2, 0, -0.15), -7).Put("DrumSmallCable_01", (2.9, 0, 0.5), 30)
            .Put("DrumSmallCable_01", (3.1, 0, -0.9), -12);
        f.Solid((-2.5, 0, -0.75), (2.4, 2.3, 0.7)).Solid((2.4, 0, -1.5), (3.7, 1.1, 1));
    }

    /// <summary>Pallets of stones, bags and insulation, two high, 6 m along x.</summary>
    public static void Masonry(Form f)
    {
        string[] stock = [Goods.Bricks, "Pallet_ConcreteBricks_01", "Pallet_ConcreteBag_01", "Pallet_Insulation_01"];
        for (int i = 0; i < 8; i++)
        {
            string pallet = stock[i / 2];
            double x = i / 2 * 1.45 - 2.2, z = i % 2 * 1.25 - 0.6;
            f.Put(pallet, (x, 0, z), i * 5 % 7 - 3);
            if (i % 3 != 2) f.Put(pallet, (x + 0.03, Goods.All[pallet].Height, z), 2 - i % 5);
        }
        f.Solid((-2.85, 0, -1.2), (2.8, 2, 1.25));
    }

    /// <summary>Bottles of gas behind bars.</summary>
    public static void GasCage(Form f)
    {
        const double Width = 2.2, Depth = 1, Height = 1.9;
        f.Use(WetConcrete).Block((-Width / 2 - 0.1, -0.1, -Depth / 2 - 0.1), (Width / 2 + 0.1, 0.06, Depth / 2 + 0.1));
        f.Around(Form.Oblong(Width, Depth), (length, _) => Furniture.Fence(f, length, Galvanised, Height));
        f.Use(Galvanised).Block((-Width / 2, Height, -Depth / 2), (Width / 2, Height + 0.05, Depth / 2));
        Finish[] gases = [DrovikRed, CraneBlue, FrameWhite, DrovikRed, DrovikRed, CraneBlue, SheetGreen, DrovikRed];
        for (int i = 0; i < gases.Length; i++) YardThings.GasBottle(f, gases[i], (i % 4 * 0.48 - 0.75, 0.06, i / 4 * 0.42 - 0.2));
        f.Use(BrennarYellow).Block((-0.5, 1.3, Depth / 2 + 0.03), (0.5, 1.65, Depth / 2 + 0.05)).Use(FrameDark)
            .Words("GAS", (0, 1.475, Depth / 2 + 0.06), 0.2);
    }

    /// <summary>A van of the crew with a ladder on its roof, its nose along +x.</summary>
    public static void CrewVan(Form f)
    {
        const double Roof = 2.5, Side = 1.012;
        Car.Van.Parked(f, CarWhite);
        f.BothSides(() => f.Use(ConeOrange).Sheet(-2.5, 0.98, 0.6, 1.14, Side));
        f.Use(Galvanised);
        foreach (double x in new[] { -2.1, -0.9, 0.3 }) f.Beam((x, Roof, -0.74), (x, Roof, 0.74), 0.05);
        foreach (double z in new[] { 0.3, 0.7 }) f.Use(Aluminium).Beam((-2.4, Roof + 0.06, z), (0.6, Roof + 0.06, z), 0.06);
        for (double x = -2.2; x < 0.6 && !f.Coarse; x += 0.3) f.Beam((x, Roof + 0.06, 0.3), (x, Roof + 0.06, 0.7), 0.03);
        f.Use(PipeOrange).Tube(0.06, 0, (-2.5, Roof + 0.08, -0.5), (0.7, Roof + 0.08, -0.5));
    }

    /// <summary>A post beside a way for those on foot. It bends when a machine touches it.</summary>
    public static void Bollard(Form f) => f.Use(BrennarYellow.On(SurfaceKind.Plastic)).Cylinder((0, 0, 0), (0, 0.95, 0), 0.06, 10, 0.02)
        .Cylinder((0, 0, 0), (0, 0.05, 0), 0.13, 10).Use(FrameDark).Cylinder((0, 0.68, 0), (0, 0.8, 0), 0.063, 10, 0);

    /// <summary>Tubes of light below the roof of a shelter.</summary>
    public static void ShelterLamps(Form f)
    {
        const double High = 4;
        foreach (double x in new[] { -7.5, -2.5, 2.5, 7.5 })
            f.Use(FrameDark).Block((x - 0.75, High, 0.3), (x + 0.75, High + 0.08, 0.55)).Use(Bulb)
                .Block((x - 0.7, High - 0.05, 0.34), (x + 0.7, High, 0.51));
        f.Light((-5, High - 0.2, 0.4)).Light((5, High - 0.2, 0.4));
    }
}
