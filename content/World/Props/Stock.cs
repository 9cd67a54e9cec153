/*
 * Registers the world's models by name, each as an Item with a role and a delegate that draws it
 * into a Form when it is called. All registering happens once, while the type is initialised:
 * first the name lists, whose initialisers add numbered variants through Many, then the static
 * constructor with the single pieces. Other code takes a name, from a list or written out, and
 * fetches its Item with Get, or walks through All. Many builders ask f.Coarse and draw fewer,
 * often larger parts for the view from afar.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using Kr.Content.World.Buildings;
using Kr.Content.World.Traffic;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Everything that the world is furnished with, by name. Each variant of a house costs a draw call where it is seen.</summary>
public static class Stock
{
    /// <summary>
    /// Must stay above the lists: static fields are initialised in the order of the text, and Many
    /// already adds to this dictionary while the lists are being filled.
    /// </summary>
    private static readonly Dictionary<string, Item> items = [];

    /// <summary>
    /// Order matters here too, as later lists take names from earlier ones. Those made with Many
    /// register their variants. The others only gather names, and some of these, such as Goods,
    /// WoodTrees and "GravelHeap", are registered later in the constructor. Sums like i * 7 % 6
    /// multiply first and spread the sizes: town houses are 7, 8, 9, 10, 11 and 12 wide, then 7
    /// again. Changing a count or a sum changes what stands wherever these names are used.
    /// </summary>
    public static readonly string[]
        TownHouses = Many("TownHouse", 17, static i => Styles.TownHouse(i + 3, 7 + i * 7 % 6).Build),
        TownCorners = Many("TownCorner", 7, static i => (Styles.TownHouse(i + 20, 7 + i) with { IsTerraced = false }).Build),
        Cottages = Many("Cottage", 12, static i => Styles.FamilyHouse(i).Build),
        Barns = Many("Barn", 3, static i => Barn(i, 15 + 4 * i, 10).Build),
        Outbuildings = [.. Many("Shed", 3, static i => Barn(i + 5, 7 + 2 * i, 6, 3).Build), .. Cottages[..4]],
        FarmHouses = [.. Cottages[..3], Barns[0], .. Cottages[3..6], Barns[1]],
        Terraces = InTurn(Many("Terrace", 8, static i => Terrace(i).Build), TownHouses),
        TerraceCorners = InTurn(Many("TerraceCorner", 3, static i => (Terrace(i + 8) with { IsTerraced = false }).Build), TownCorners),
        Tenements = Many("Tenement", 11,
            static i =>
                (i % 4 == 3
                    ? Styles.Apartments(i, 19 + i % 3 * 3, 6 + i % 3) with { IsTerraced = true }
                    : Styles.Tenement(i, 12 + i * 5 % 9)).Build),
        TenementCorners = Many("TenementCorner", 7,
            static i =>
                (Styles.Tenement(i + 11, 8.5 + i * 1.7) with { IsTerraced = false, Cover = i % 2 == 0 ? TileSlate : TileRed }).Build),
        OfficeBlocks = Many("Offices", 7,
            static i => (Styles.Offices(i + 20, 20 + i * 5 % 12, 17, 6 + i % 4) with { Corners = default }).Build),
        Offices = InTurn(OfficeBlocks, Tenements),
        Towers = Many("Tower", 20, static i => f => Styles.Tower(f, i + 30, 20 + i % 3 * 3, 19 + i % 2 * 3, 12 + i * 7 % 25)),
        OfficeCorners = InTurn(Towers, InTurn(OfficeBlocks, TenementCorners)),
        Halls = Many("Hall", 10,
            static i =>
                (i % 3 == 2
                    ? Styles.Factory(i, 26.4 + i % 2 * 13.2, 22)
                    : Styles.Warehouse(i, 24 + i * 6 % 24, 18 + i % 2 * 8, 7 + i % 3 * 1.5)).Build),
        Tanks = Many("Tank", 3, static i => f => Industry.Tank(f, (0, 0, 0), 8 + 2 * i, 9.6 + 2.4 * i, i == 1 ? FrameSilver : FrameWhite)),
        Storehouses = Many("Storehouse", 3, static i => Styles.Storehouse(i, 15.5 + 3.1 * (i % 2)).Build),
        Stacks = Many("Stack", 6, static i => f => Port.Stack(f, i + 9, 1, 4, 4)),
        Plant = InTurn(Halls, [Tanks[0], .. Stacks[..3], "GravelHeap", Tanks[1], .. Stacks[3..], "Shelter"]),
        Containers = Many("Container", 4, static i => f => Port.Stack(f, i, 1, 1, 2), Role.Furniture),
        Cars = Many("Car", 12, static i => f => Car.Parked(f, SeedOfCar(i)), Role.Car),
        OilSpots = Many("OilSpot", 4,
            static i => f => YardMarks.Spilt(f, i + 9, Blacktop.On(Dresser.StandPaving.Kind), Dresser.StandPaving, 0.3 + 0.06 * i),
            Role.Furniture),
        Spilt = Many("Spilt", 4,
            static i => f => YardMarks.Spilt(f, i + 3, i % 2 == 0 ? Sand : Clod, Blacktop.Lighter(4)), Role.Furniture),
        Shrubs = Many("Shrub", 3, static i => f => Shrub(f, i), Role.Bush),
        Goods = ["Skip", "PipeStack", "Reel", "Bricks", "Sacks"],
        WoodTrees = ["Beech", "Ash", "Alder"],
        FarTrees = ["WoodOak", "WoodFir"];

    /// <summary>
    /// Runs after the field initialisers and before the first use of the class. An exception here,
    /// for instance from a name that is added twice, makes the whole class unusable, not just one
    /// item.
    /// </summary>
    static Stock()
    {
        // After the name come height, seed, and the number of leaf cards from near and from afar.
        Tree("Lime", 9, 3, 950, 110, Habit.Lime);
        Tree("StreetLime", 10, 11, 900, 110, Habit.StreetLime);
        Tree("Plane", 10.5, 5, 1000, 110, Habit.Plane);
        Tree("Oak", 10.5, 7, 1000, 120, Habit.Oak);
        Tree("Beech", 12.5, 21, 500, 48, Habit.Beech);
        Tree("Ash", 14, 22, 500, 48, Habit.Ash);
        Tree("Alder", 10, 23, 480, 40, Habit.Alder);
        Tree("Willow", 10, 26, 1000, 48, Habit.Willow);
        Tree("Birch", 9, 28, 800, 40, Habit.Birch);
        Tree("FruitTree", 6, 29, 800, 40, Habit.Fruit);
        Tree("Pine", 13, 30, 700, 60, Habit.Pine);
        // With standIn 1 a tree is replaced by the fir's shape, not the broad one, which suits a
        // slim outline. At 20 m the scale is 20 / 19, about 1.05.
        Tree("Poplar", 20, 32, 500, 90, Habit.Poplar, standIn: 1);
        // Firs grow by another method than broad trees, so they come with their own delegate and
        // choose between the card counts themselves.
        Tree("Fir", 19, static f => Trees.Fir(f, 33, 19, f.Coarse ? 44 : 520, LeafFir), standIn: 1);
        Tree("Cypress", 4, static f => Trees.Fir(f, 35, 4.2, f.Coarse ? 20 : 260, LeafFir), standIn: 1);
        Tree("Hornbeam", 5.5, YardBeds.YoungTree, standIn: 0);
        Add("WoodOak", Role.Tree, static f => Trees.Broad(f, 31, 14, f.Coarse ? 6 : 18, Habit.Beech));
        Add("WoodFir", Role.Tree, static f => Trees.Fir(f, 33, 19, f.Coarse ? 7 : 19, LeafFir));
        // Bypasses Add because StandIn has to be set in the initialiser. The scale of 0.36 makes
        // the broad tree of 14 m about 5 m high.
        items["Bush"] = new("Bush", Role.Bush,
            static f => Undergrowth.Bush(f, 24, 4.4, 3.2, f.Coarse ? 18 : 150, LeafOak)) { StandIn = (0, 0.36f) };
        Add("Hedge", Role.Bush, static f => Undergrowth.Hedge(f, 1, 4, 0.8, 1.25, LeafOak));
        Add("Heather", Role.Bush, Heather);
        Add("DryGrass", Role.Bush,
            static f => Clump(f, f.Coarse ? 3 : 24, 2.4, i => f.At((0, 0, 0), () => Undergrowth.Tuft(f, i, 0.3, 16, GrassDry), scale: 2)));
        // From afar 4 tufts at twice the scale take the place of 26, so the patch still looks
        // covered.
        Add("Weeds", Role.Bush, static f => Clump(f, f.Coarse ? 4 : 26, 1.9, i =>
            f.At((0, 0, 0), () => Undergrowth.Tuft(f, i, 0.25, 14, i % 3 == 0 ? GrassDry : GrassBlade), scale: f.Coarse ? 2.6 : 1.3)));
        // Remainders stand in for dice: the shade runs from -14 to 15, the scale from 0.16 to 0.40
        // in steps of 0.03, and seven shapes take turns.
        Add("Pebbles", Role.Bush, static f => Clump(f, f.Coarse ? 8 : 70, 2.6, i => f.At((i % 3 * 0.1, 0.01, i % 5 * 0.07),
            () => Undergrowth.Lump(f, i % 7, Rock.Lighter(i * 7 % 30 - 14), sharp: false, 2),
            scale: f.Coarse ? 0.5 : 0.16 + i * 5 % 9 * 0.03)));
        // The figure before the blade count shrinks as the scale grows, 0.45 times 4 or 0.2 times
        // 9. Both make 1.8, so the reeds keep their size when the coarse form takes over.
        Add("Reeds", Role.Bush, static f => Clump(f, f.Coarse ? 5 : 44, 2.8, i =>
            f.At((0, 0, 0), () => Undergrowth.Tuft(f, i, f.Coarse ? 0.2 : 0.45, 12, i % 3 == 0 ? GrassDry : GrassBlade),
                scale: f.Coarse ? 9 : 4)));
        Add("Boulder", Role.Bush,
            static f => f.At((0, 0.2, 0), () => Undergrowth.Lump(f, 4, Rock.Lighter(-22), sharp: true, f.Coarse ? 3 : 6), scale: 3.6));

        // These models are fetched at once and bring whatever solids they have. Those passed to
        // Boxed are looked up when they are built, and get a box round them.
        foreach (string name in new[] { "RoadPost", "Cone", "Toilet", "Barrier" }) Add(name, Role.Loose, PlainModels.All[name]);
        foreach (string name in new[] { "Skip", "PipeStack", "Reel", "Bricks", "Sacks", "Bale", "LightMast", "FuelTank" })
            Boxed(name, Role.Furniture);
        foreach (string name in new[] { "Shelter", "Church" }) Boxed(name, Role.Building);
        Add("Manhole", Role.Furniture, Stores.Manhole);
        Add("PicketFence", Role.Loose, static f =>
        {
            // The length of 4 is repeated in the solid below, which has to follow if the fence
            // changes.
            Props.PicketFence(f, 4);
            f.Solid((0, 0, -0.1), (4, 1, 0.1));
        });
        Add(Sites.Falsework.MESH_FENCE, Role.Loose, static f => Sites.Falsework.BuildPanel(f, hasSheet: false));
        Add(Sites.Falsework.SHEET_FENCE, Role.Loose, static f => Sites.Falsework.BuildPanel(f, hasSheet: true));
        // A pillar stands only at the x = 0 end. Lengths laid 3 m apart thus have one at each
        // joint, and the far end of a row has none.
        Add("GardenWall", Role.Bush,
            static f => f.Use(BrickRed).SolidBlock((0, -0.4, -0.14), (3, 0.6, 0.14)).Block((0, -0.4, -0.2), (0.4, 1, 0.2))
                .Use(Sandstone).Block((0, 0.6, -0.18), (3, 0.67, 0.18)));
        Add("Fence", Role.Furniture, static f => Furniture.Fence(f, 5, ShopGreen));
        // The seed of 9 still gives the brown tiles, but the wall it would choose is replaced. Bay
        // equals the width, so the front is one bay.
        Add("Garage", Role.Building, (Barn(9, 3.6, 6, 2.5) with { Roof = Roof.Gable, Pitch = 25, Wall = PlasterChalk, Bay = 3.6 }).Build);
        Add("GardenShed", Role.Bush, (Barn(8, 3, 2.4, 2.1) with { Pitch = 22, Frontage = Frontage.Same }).Build);
        Add("Lantern", Role.Post, Furniture.Lantern);
        Add("PathLamp", Role.Post, Furniture.PathLamp);
        // Built just like RoadMast, but under a name of its own, so a change to one entry leaves
        // the other as it is.
        Add("Mast", Role.Post, static f => Furniture.Mast(f));
        Add("RoadMast", Role.Post, static f => Furniture.Mast(f));
        Add("Bench", Role.Loose, Furniture.Bench);
        // The dark inner cylinder is taller at both ends: it shows as a foot below the green one
        // and as an opening 0.04 above it.
        Add("Bin", Role.Loose,
            static f =>
                f.Use(ShopGreen).Cylinder((0, 0.15, 0), (0, 0.9, 0), 0.24, 12).Use(FrameDark).Cylinder((0, 0, 0), (0, 0.94, 0), 0.17, 12));
        Add("Planter", Role.Furniture, static f => Furniture.Planter(f, 2));
        Add("Table", Role.Loose, static f => Furniture.Table(f, Sailcloth));
        Add("Fountain", Role.Furniture, Furniture.Fountain);
        Add("Flag", Role.Furniture, static f => Furniture.Flag(f, OstrinYellow));
        Add("TreeGrate", Role.Furniture, YardThings.TreeGrate);
        Add("Pillar", Role.Furniture, RoadThings.Pillar);
        Add(SpeedTraps.Model, Role.Loose, SpeedTraps.Build);
        Add("GiveWay", Role.Loose, RoadThings.GiveWay);
        Add("GuardRail", Role.Furniture, RoadThings.GuardRail);
        // An arm of 0 gives the short pole with one light. The 5 below gives a pole of 6.3 m and
        // hangs a second light at x = -4.7.
        Add("TrafficLight", Role.Post, static f => RoadThings.TrafficLight(f, 0));
        Add("TrafficLightArm", Role.Post, static f => RoadThings.TrafficLight(f, 5));
        Add("RoadBlock", Role.Building, RoadThings.RoadBlock);
        Add(Boundary.Fence, Role.Bush, Boundary.BuildFence);
        Add(Boundary.Sign, Role.Loose, Boundary.BuildSign);
        // The loop variable is new in each round, so each delegate keeps its own town. The loops
        // further down rely on this as well.
        foreach (string town in new[] { "Alder Vale", "Brackwater", "Highmoor" })
            Add($"Sign {town}", Role.Loose, f => RoadThings.TownSign(f, town));

        Add("Minster", Role.Building, Minster.Build);
        Add("Keep", Role.Building, Landmarks.Keep);
        Add("Windmill", Role.Building, Landmarks.Windmill);
        Add("WindTurbine", Role.Building, Landmarks.WindTurbine);
        Add("WaterTower", Role.Building, Landmarks.WaterTower);
        Add("TvTower", Role.Building, Landmarks.TvTower);
        Add("GasHolder", Role.Building, Landmarks.GasHolder);
        Add("School", Role.Building, static f => Styles.CivicHall(f, 2, "SCHOOL"));
        // With this seed nothing stands on the front of its roof, where there will be a garden.
        Add("Hospital", Role.Building,
            (Styles.Offices(4, 44, 24, 8) with { Seed = 1977, Storey = 3.3125, Corners = default, Sign = "HOSPITAL" }).Build);
        Add("Stall", Role.Loose, static f => Fixtures.Stall(f, ShopRed));
        Add("StallGreen", Role.Loose, static f => Fixtures.Stall(f, ShopGreen));
        // The cargo's cabin is put in as it is, and the solid is written out by hand: 6 by 2.4 m
        // and 2.6 high.
        Add("Cabin", Role.Furniture, static f => f.Put(Cargo.Goods.Cabin, (0, 0, 0)).Solid((-3, 0, -1.2), (3, 2.6, 1.2)));
        Add("SiteOffice", Role.Furniture, YardThings.Office);
        Add("Tyres", Role.Furniture, YardThings.Tyres);
        Add("Drums", Role.Furniture, YardThings.Drums);
        Add("Pallets", Role.Furniture, YardThings.Pallets);
        Add("Buckets", Role.Furniture, YardThings.Buckets);
        Add("Workbench", Role.Furniture, YardThings.Workbench);
        Add("Weighbridge", Role.Furniture, YardThings.Weighbridge);
        Add("Pennants", Role.Furniture, YardThings.Pennants);
        Add("SafetyBoard", Role.Loose, YardThings.SafetyBoard);
        foreach (var (name, length) in new[] { ("LongBed", 17), ("Bed", 11), ("ShortBed", 8) })
            Add(name, Role.Furniture, f => YardBeds.Bed(f, length));
        Add("FlowerBed", Role.Furniture, YardBeds.FlowerBed);
        Add("LongGoods", Role.Furniture, YardStores.LongGoods);
        Add("Formwork", Role.Furniture, YardStores.Formwork);
        Add("SheetPiles", Role.Furniture, YardStores.SheetPiles);
        Add("Cables", Role.Furniture, YardStores.Cables);
        Add("Masonry", Role.Furniture, YardStores.Masonry);
        Add("GasCage", Role.Furniture, YardStores.GasCage);
        Add("CrewVan", Role.Furniture, YardStores.CrewVan);
        Add("Bollard", Role.Loose, YardStores.Bollard);
        Add("ShelterLamps", Role.Furniture, YardStores.ShelterLamps);
        Add("Arrow", Role.Furniture, YardMarks.Arrow);
        foreach (string word in new[] { "SLOW", "WASH", "VISITORS" }) Add($"Painted {word}", Role.Furniture, f => YardMarks.Word(f, word));
        Add("Walker", Role.Furniture, YardMarks.Walker);
        Add("Gully", Role.Furniture, YardMarks.Gully);
        Add("Plates", Role.Furniture, YardMarks.Plates);
        Add("WheelStops", Role.Furniture, YardMarks.WheelStops);
        Add("Hose", Role.Furniture, YardMarks.Hose);
        Add("Washer", Role.Loose, YardThings.Washer);
        Add("KeepFree", Role.Furniture, YardMarks.KeepFree);
        Add("OfferBoard", Role.Loose, YardThings.OfferBoard);
        foreach (int first in new[] { 1, 6 })
            Add($"StandNumbers {first}", Role.Furniture, f => f.At((0, 0, 0), () => Stores.Numbers(f, 5, -10, 5, 0, first), yaw: 90));
        Add("Lookout", Role.Furniture, Lookout.Build);
        Add("PitPicnic", Role.Furniture, PitPicnic.Build);
        Add("GardenMarket", Role.Furniture, GardenMarket.Build);
        Add("Cooperage", Role.Building, CompanyHalls.Cooperage);
        Add("EngineHouse", Role.Building, CompanyHalls.EngineHouse);
        Add("Workshop", Role.Extension, Locations.Workshop);
        Add("FuelStation", Role.Extension, Locations.FuelStation);
        (Action<Form, string> Build, string[] Names)[] firms =
        [
            (Locations.Dealer, ["PRUITT MACHINES", "HARBOUR PLANT HIRE", "HIGHMOOR HEAVY EQUIPMENT"]),
            (Locations.Merchant, ["VALE TIMBER AND BRICK", "QUAYSIDE SUPPLIES", "CITY BUILDERS MARKET"]),
            (GravelPlants.Works, ["ALDER PIT", "BALLAST WHARF", "MIXING WORKS"]),
            (GravelPlants.School, ["TRAINING GROUND"]),
            (Locations.SteelWorks, ["BRACKWATER STEEL", "HIGHMOOR STEEL"]),
            (Locations.Bank, ["FARMERS SAVINGS", "SHIPPERS BANK", "HIGHMOOR MERCANTILE"]),
        ];
        // The name serves as the key and is also handed to the builder. Whoever renames a firm
        // must change the places that ask for it by name.
        foreach (var (build, names) in firms)
            foreach (string name in names) Add(name, Role.Building, f => build(f, name));

        // The key comes from NameOf, which keeps it the same for those who look it up. A machine
        // may stand in only one dealer's list, since a second one would add the same key again.
        foreach (KrMachine.MachineID machine in ShowPieces.All)
            Add(ShowPieces.NameOf(machine), Role.Furniture, f => ShowPieces.Build(f, machine));
        Add("StoreBays", Role.Building, GravelPlants.StoreBays);
        Add("TippingBay", Role.Building, GravelPlants.TippingBay);
        Add("QuayWall", Role.Building, Fixtures.QuayWall);
        // The raised crane is a separate entry because an item's delegate takes nothing but the
        // form, so each pose needs a name.
        Add("BoxCrane", Role.Building, static f => Port.ContainerCrane(f, CraneBlue, "BRACKWATER"));
        Add("BoxCraneRaised", Role.Building, static f => Port.ContainerCrane(f, CraneBlue, "BRACKWATER", isRaised: true));
        Add("PortalCrane", Role.Building, static f => Port.PortalCrane(f, ShopOchre, -40));
        Add("BargeBulk", Role.Building, static f => Port.Barge(f, 1, FrameDark, hasContainers: false));
        Add("BargeBoxes", Role.Building, static f => Port.Barge(f, 2, ShopBlue, hasContainers: true));
        Add("Furnace", Role.Building, Fixtures.Furnace);
        Add("Chimney", Role.Building, static f => Industry.Chimney(f, (0, 0, 0), 84, isBrick: true));
        Add("Silo", Role.Building, static f => Industry.Silo(f, (0, 0, 0), 3.2, 22, FrameSilver, ShopBlue));
        Add("PipeBridge", Role.Building, static f => Industry.PipeBridge(f, 80));
        Add("Conveyor", Role.Building, static f => Industry.Conveyor(f, (-28, 0.8, 0), (0, 12, 0), OstrinYellow));
        // The warehouse gives the size and the seed; what follows `with` replaces its finish, roof
        // and front in a copy.
        Add("RollingMill", Role.Building,
            (Styles.Warehouse(2, 108, 32, 19) with { Wall = CladRust, Roof = Roof.Eaves, Pitch = 18, Frontage = Frontage.Gates }).Build);
        // "Gravel" makes the "GravelHeap" that the Plant list names, so the two must agree.
        foreach (var (name, finish) in new[] { ("Sand", Sand), ("Gravel", Ballast), ("Coal", Coal), ("Ore", Ore) })
            Add($"{name}Heap", Role.Building, f => Industry.Heap(f, (0, 0, 0), 9, finish));
    }

    /// <summary>
    /// Nothing is added once the class is initialised, so this can be walked through at any time
    /// without the dictionary changing underneath.
    /// </summary>
    public static IEnumerable<Item> All => items.Values;

    /// <summary>Decides which car a number of <see cref="Cars"/> is.</summary>
    public static int SeedOfCar(int number) => number * 7 + 1;

    /// <summary>
    /// Capitals and blanks count. An unknown name throws here, where the message can tell which one
    /// it was.
    /// </summary>
    public static Item Get(string name) =>
        items.TryGetValue(name, out Item? item) ? item : throw new ArgumentException($"Nothing in stock is called {name}.");

    /// <summary>
    /// Only stores the delegate; nothing is drawn yet. A name that is already taken throws.
    /// </summary>
    private static void Add(string name, Role role, Action<Form> build) => items.Add(name, new(name, role, build));

    /// <summary>
    /// Numbers the names from 0, so 3 of "Shed" are Shed0 to Shed2. The variant function runs at
    /// once for each number, which settles a building's measures now, while the delegate it returns
    /// draws later.
    /// </summary>
    private static string[] Many(string name, int count, Func<int, Action<Form>> variant, Role role = Role.Building)
    {
        string[] names = [.. Enumerable.Range(0, count).Select(i => $"{name}{i}")];
        for (int i = 0; i < count; i++) Add(names[i], role, variant(i));
        return names;
    }

    /// <summary>
    /// Ends with the shorter list, as Zip does: 8 terraces and 17 town houses make 16 names, and
    /// the last 9 town houses are left out. No items are added; the same names are just mixed.
    /// </summary>
    private static string[] InTurn(string[] one, string[] other) =>
        [.. one.Zip(other).SelectMany(static pair => new[] { pair.First, pair.Second })];

    private static void Tree(string name, double height, int seed, int cards, int cardsFromAfar, Habit habit, int standIn = 0) =>
        Tree(name, height, f => Trees.Broad(f, seed, height, f.Coarse ? cardsFromAfar : cards, habit), standIn);

    /// <summary>Metres up to which a tree is slender. A birch always is.</summary>
    private const double SlenderTree = 6.5;

    /// <summary>
    /// The solid is a trunk half a metre square and 3 m high, whatever the tree's height, so the
    /// crown stops nothing. It is added before the tree grows, into the same form.
    /// </summary>
    private static void Tree(string name, double height, Action<Form> grow, int standIn) =>
        items.Add(name, new(name, Role.Tree, f => grow(f.Solid((-0.25, 0, -0.25), (0.25, 3, 0.25))))
        {
            // The first value picks a shape in the order of FarTrees, the second scales it to this
            // tree's height. The divisors are the heights at which those two are grown: a Lime of
            // 9 m gets 9 / 14, about 0.64, and the Fir 19 / 19.
            StandIn = (standIn, (float)height / (standIn == 0 ? 14 : 19)),
            IsSlender = height < SlenderTree || name == "Birch",
        });

    /// <summary>Adds one of the yard's models, solid as one box.</summary>
    private static void Boxed(string name, Role role) => Add(name, role, f =>
    {
        // The model has to be drawn first, as the box is measured from its vertices. A model
        // without any would make Min throw. The box starts at the ground, even if parts reach
        // below it.
        PlainModels.All[name](f);
        f.Solid((f.Vertices.Min(static c => c.Position.X), 0, f.Vertices.Min(static c => c.Position.Z)),
            (f.Vertices.Max(static c => c.Position.X), f.Vertices.Max(static c => c.Position.Y), f.Vertices.Max(static c => c.Position.Z)));
    });

    /// <summary>
    /// Spreads things over a disc without dice, so a clump comes out the same each time. Each is
    /// turned 2.4 radians on from the last, close to the golden angle, which keeps them from lining
    /// up in spokes.
    /// </summary>
    private static void Clump(Form f, int count, double radius, Action<int> grow)
    {
        for (int i = 0; i < count; i++)
        {
            // The root gives each thing an equal share of the area; without it they would crowd in
            // the middle. The half keeps the first off the centre and the last inside the radius:
            // of 4 within 2 m, they stand 0.71 and 1.87 m out.
            double away = radius * Math.Sqrt((i + 0.5) / count);
            f.At((Math.Cos(i * 2.4) * away, 0, Math.Sin(i * 2.4) * away), () => grow(i));
        }
    }

    /// <summary>
    /// The matrix squashes the bushes to 0.42 of their height but keeps their spread. The coarse
    /// form has the same 14, larger and with 10 cards for 50. Numbers 4 and 9 are plain green, and
    /// the rest vary in shade from -8 to 7.
    /// </summary>
    private static void Heather(Form f) => f.Within(System.Numerics.Matrix4x4.CreateScale(1, 0.42f, 1), () => Clump(f, 14, 2.8, i =>
        Undergrowth.Bush(f, i, f.Coarse ? 2.8 : 1.9, f.Coarse ? 2.6 : 1.6, f.Coarse ? 10 : 50,
            i % 5 == 4 ? LeafOak : LeafHeather.Lighter(i * 5 % 20 - 8))));

    private static void Shrub(Form f, int seed)
    {
        Undergrowth.Bush(f, seed, 1.8, 1.5, f.Coarse ? 9 : 70, LeafOak);
        // Blossom is a second, thinner bush, slightly larger so that it shows outside the leaves,
        // with another seed so that the cards do not coincide. Seed 0 stays green, 1 is rose and 2
        // pale.
        if (seed > 0) Undergrowth.Bush(f, seed + 5, 1.9, 1.55, f.Coarse ? 3 : 22, seed == 1 ? BlossomRose : BlossomPale);
    }

    /// <summary>
    /// Even seeds give larch walls and odd ones brick; multiples of 3 give brown tiles. Sheds start
    /// at seed 5, so Shed0 is brick under red tiles, where Barn0 is larch under brown.
    /// </summary>
    private static Building Barn(int seed, double width, double depth, double height = 4.6) => new(width, depth, 1)
    {
        Seed = seed, Storey = height, Bay = 5, Glazing = Glazing.None, Frontage = Frontage.Gates, Pitch = 40,
        Wall = seed % 2 == 0 ? Larch.Lighter(-34) : BrickRed, Cover = seed % 3 == 0 ? TileBrown : TileRed,
    };

    /// <summary>
    /// Adding 50 keeps clear of the seeds 3 to 26 that the town houses use. The widths are 8, 9.5,
    /// 11 and 12.5 in turn, with 3 or 4 storeys. Seeds 0 to 10 shift the brick's shade from -5 to
    /// 5, so a higher seed would also make it lighter.
    /// </summary>
    private static Building Terrace(int seed) => Styles.TownHouse(seed + 50, 8 + seed % 4 * 1.5) with
    {
        Storeys = 3 + seed % 2, IsTimbered = false, Glazing = Glazing.Casement, Trim = Sandstone,
        Wall = new[] { BrickRed, BrickDark, BrickYellow }[seed % 3].Lighter(seed - 5),
    };
}
