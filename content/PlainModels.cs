/*
 * Maps the name of each one-piece model to the code that shapes it, and turns such an entry into a
 * finished model. The table holds delegates only, so reading it draws no geometry; Build makes an
 * empty model, gives it one part and lets the chosen delegate fill that part's form. The same
 * delegate serves the fine and the coarse version: those that care, chiefly the plants, ask the
 * form which one is wanted and choose their counts by it. The names are plain strings which other
 * code, such as the yard with "Hall" or "Cone", repeats letter by letter, so a renamed key must be
 * renamed there too.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Plants;
using Kr.Content.Machines;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content;

/// <summary>Models that are one piece: buildings, props and plants.</summary>
internal static class PlainModels
{
    /// <summary>
    /// Keys are compared by exact case. Entries are set through the indexer, so a key written twice
    /// raises no error: the later one silently replaces the earlier. The lambdas run anew for each
    /// build, whereas the styles of the family houses are made once, when this table is, and their
    /// delegates keep them. Counts that depend on f.Coarse are picked during the build: "WoodOak"
    /// asks for 14 when fine and 4 when coarse. Boxes are given by two opposite corners; the red
    /// band of "Marker" reaches 0.054 where its post reaches 0.05, so it stands 4 mm proud and
    /// their faces do not coincide.
    /// </summary>
    public static readonly Dictionary<string, Action<Form>> All = new()
    {
        ["Hall"] = f => Sheds.Hall(f, 4, 15, 6.4, SheetGreen, CabGrey, "WORKSHOP"),
        ["Shelter"] = f => Sheds.Shelter(f, 4, 7, 4.6, SheetRed),
        ["OfficeBlue"] = f => Sheds.Office(f, MarnockBlue),
        ["FuelTank"] = Props.FuelTank,
        ["HouseOchre"] = (Styles.FamilyHouse(1) with { Wall = PlasterOchre, Accent = WoodGreen }).Build,
        ["HouseWhite"] = (Styles.FamilyHouse(2) with { Wall = PlasterWhite, Accent = WoodDark }).Build,
        ["HouseCream"] = (Styles.FamilyHouse(3) with { Wall = PlasterCream, Accent = WoodWhite }).Build,
        ["HouseRose"] = (Styles.FamilyHouse(4) with { Wall = PlasterRose, Accent = WoodWhite }).Build,
        ["HouseSmall"] = (Styles.FamilyHouse(5) with { Wall = PlasterWhite, Accent = WoodGreen }).Build,
        ["Church"] = Church.Build,
        ["Sleeper"] = f => f.Use(WoodDark).Box((-0.13, -0.1, -2.6), (0.13, 0.11, 2.6), 0.02),
        ["Marker"] = f => f.Use(BrennarWhite).Box((-0.05, -0.2, -0.05), (0.05, 0.9, 0.05), 0.01).Use(DrovikRed)
            .Box((-0.054, 0.62, -0.054), (0.054, 0.78, 0.054), 0.004),
        ["SignPosts"] = Props.SignPosts,
        // Stands where a moving hook points to, two metres high.
        ["HookMarker"] = f =>
            f.Use(BrennarWhite).Cylinder((0, 0, 0), (0, 1.1, 0), 0.16, 12, 0).Cone((0, 1.1, 0), (0, 2, 0), 0.42, 0.02, 16, 0),
        // What is seen from a driver's seat only.
        ["Dials8"] = static f => Cockpits.Dials(f, 8),
        ["Dials16"] = static f => Cockpits.Dials(f, 16),
        ["Dials40"] = static f => Cockpits.Dials(f, 40),
        ["Dials60"] = static f => Cockpits.Dials(f, 60),
        ["Dials120"] = static f => Cockpits.Dials(f, 120),
        ["Dials240"] = static f => Cockpits.Dials(f, 240),
        ["GaugeHood"] = Cockpits.Hood,
        ["GaugePod"] = Cockpits.Pod,
        ["GaugeMonitor"] = Cockpits.Monitor,
        ["GaugePlate"] = Cockpits.Plate,
        ["LeverConsoles"] = Consoles.ForLevers,
        ["LeverConsole"] = Consoles.ForOneLever,
        ["TravelConsole"] = Consoles.ForTravel,
        ["FloorMat"] = Consoles.Mat,
        ["BladeLevers"] = Grips.BladeLevers,
        ["Joystick"] = Grips.Joystick,
        ["TravelHandle"] = Grips.TravelHandle,
        ["TravelLever"] = Grips.TravelLever,
        ["LorryWheel"] = Grips.LorryWheel,
        ["MachineWheel"] = Grips.MachineWheel,
        ["Stalks"] = Grips.Stalks,
        ["Pedal"] = Grips.Pedal,
        ["LorryDashboard"] = Dashboards.Lorry,
        ["LorryCeiling"] = Dashboards.LorryCeiling,
        ["DumperDashboard"] = Dashboards.Dumper,
        ["CarRadio"] = Dashboards.CarRadio,
        ["Cup"] = CabFittings.Cup,
        ["Phone"] = CabFittings.Phone,
        ["PostSwitches"] = CabFittings.PostSwitches,
        ["Fan"] = CabFittings.Fan,
        [CabFittings.Shelf] = CabFittings.OnShelf,
        ["HandOnRimLeft"] = static f => Hands.OnRim(f, isLeft: true),
        ["HandOnRimRight"] = static f => Hands.OnRim(f, isLeft: false),
        ["HandOnKnobLeft"] = static f => Hands.OnKnob(f, isLeft: true),
        ["HandOnKnobRight"] = static f => Hands.OnKnob(f, isLeft: false),
        ["Sleeve"] = Hands.Sleeve,
        ["UpperSleeve"] = Hands.UpperSleeve,
        ["Legs"] = Hands.Legs,
        ["Needle"] = f => f.Use(DrovikRed.On(SurfaceKind.Plastic) with { Glow = 0.4 }).Box((-0.012, 0, -0.002), (0.056, 0.002, 0.002), 0),
        ["PipeStack"] = Props.PipeStack,
        ["Bricks"] = Stores.Bricks,
        ["Sacks"] = Stores.Sacks,
        ["DrumBlue"] = f => Stores.Drum(f, MarnockBlue),
        ["DrumRed"] = f => Stores.Drum(f, DrovikRed),
        ["Skip"] = Stores.Skip,
        ["Toilet"] = Stores.Toilet,
        ["Reel"] = Stores.Reel,
        ["Bale"] = Stores.Bale,
        ["RoadPost"] = Stores.RoadPost,
        ["PowerPole"] = Stores.PowerPole,
        ["Wire"] = Stores.Wire,
        // A cover on a shaft, to be let into paving.
        ["Manhole"] = Stores.Manhole,
        ["StandNumbers"] = f => Stores.Numbers(f, 10, Yard.FirstStand, Yard.StandWidth, 2.3),
        ["Cone"] = Props.Cone,
        ["Barrier"] = Props.Barrier,
        ["StreetLamp"] = Props.StreetLamp,
        ["LightMast"] = Props.LightMast,
        ["PicketFence"] = f => Props.PicketFence(f, 8),
        ["BarFence"] = Props.BarFence,
        ["Gate"] = Props.Gate,
        ["Worker"] = f => People.Worker(f, waves: false),
        ["WorkerWaving"] = f => People.Worker(f, waves: true),
        ["KerbStone"] = f => f.Use(Kerb).Box((0, -0.2, -0.07), (0.99, 0.10, 0.07), 0.012),

        // Plants; the coarse version takes over at a distance.
        ["LimeTree"] = f => Trees.Broad(f, 3, 9, f.Coarse ? 240 : 950, Habit.Lime),
        ["OakTree"] = f => Trees.Broad(f, 7, 10.5, f.Coarse ? 260 : 1000, Habit.Oak),
        ["HedgerowOak"] = f => Trees.Broad(f, 21, 9, f.Coarse ? 32 : 260, Habit.Oak),
        ["HedgerowLime"] = f => Trees.Broad(f, 22, 11, f.Coarse ? 32 : 280, Habit.Lime),
        ["HedgerowTree"] = f => Trees.Broad(f, 23, 8, f.Coarse ? 28 : 220, Habit.Alder),
        ["WoodOak"] = f => Trees.Broad(f, 31, 14, f.Coarse ? 4 : 14, Habit.Oak),
        ["WoodLime"] = f => Trees.Broad(f, 32, 15, f.Coarse ? 4 : 14, Habit.Lime),
        ["WoodFir"] = f => Trees.Fir(f, 33, 19, f.Coarse ? 4 : 16, LeafFir),
        ["Bush"] = f => Undergrowth.Bush(f, 24, 3.4, 2.6, f.Coarse ? 16 : 90, LeafOak),
        ["Hedge"] = f => Undergrowth.Hedge(f, 1, 7.6, 0.8, 1.15, LeafOak),
        ["Turf"] = f => Undergrowth.Turf(f, 5, f.Coarse ? 26 : 75, GrassBlade, GrassDry),
        ["Corn"] = f => Undergrowth.Corn(f, 6, f.Coarse ? 16 : 42, Wheat, WheatEar),
        ["Grass1"] = f => Undergrowth.Tuft(f, 0, 0.24, f.Coarse ? 3 : 9, GrassBlade),
        ["Grass2"] = f => Undergrowth.Tuft(f, 1, 0.24, f.Coarse ? 3 : 9, GrassBlade),
        ["GrassTall"] = f => Undergrowth.Tuft(f, 3, 0.42, f.Coarse ? 3 : 6, GrassDry),
        ["Clod"] = f => Undergrowth.Lump(f, 2, Clod, sharp: false, f.Coarse ? 3 : 5),
        ["Stone"] = f => Undergrowth.Lump(f, 4, Rock, sharp: true, f.Coarse ? 3 : 6),
    };

    /// <summary>
    /// Makes one version per call and keeps nothing, so a caller that wants both fine and coarse
    /// calls twice, and calling again repeats the work. The name is not looked up here: the caller
    /// passes the delegate along with it, and the name only labels the model and its part. An
    /// exception from the delegate passes straight through, so a half-shaped model is not returned.
    /// </summary>
    public static Model Build(string name, Action<Form> build, bool coarse)
    {
        // The edge limit is set in the initializer, so it is already in place when the delegate
        // adds its first shape. The coarse version allows edges about four times as long, 5
        // against 1.2.
        var model = new Model(name, coarse) { LongestEdge = coarse ? 5 : 1.2f };
        // The delegate returns nothing; its result is what it leaves in this form, which belongs
        // to the model returned below. One part is added, which is why these models have no
        // separately moving pieces.
        build(model.Add(name).Form);
        return model;
    }
}
