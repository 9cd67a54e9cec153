using Kr.Content.Machines;
using Kr.Content.World.TestTrack;

namespace Kr.Content.World;

/// <summary>A yard of the company, 100 by 70 m. Workshop and fuel station are built when they have been bought.</summary>
public abstract class CompanyYard : Place
{
    public override KrLocationType Type => KrLocationType.Homebase;

    public override Plot House => new(-44.5f, 3, -31.5f, 15);

    public override Plot? Goods => new(-4, 48.5f, 28, 56);

    public override KrMachine.MachineID LentMachine => KrMachine.MachineID.KR_SUV;

    public override Film Film => new(
        [new(-64, 34, -34), new(-12, 20, -44), new(40, 12, -18), new(30, 7, -6)],
        [new(0, 2, 30), new(-8, 3, 34), new(-30, 4, 26)]);

    public override Soundscape Sounds =>
        new("Sound/places/workshop", ["Sound/places/hammer", "Sound/places/grinder", "Sound/places/radio_call"], 0.35f);

    /// <summary>The house beside the gate.</summary>
    protected virtual string Office => Stock.Cottages[2];

    /// <summary>Before an office that people visit, the fence is open.</summary>
    protected virtual Plot? Forecourt => null;

    /// <summary>Machines of other firms that stand beside the court. They are of the kinds that the region's dealer shows.</summary>
    protected abstract KrMachine.MachineID[] Visitors { get; }

    /// <summary>A building site takes the ground round the racks of tools.</summary>
    protected virtual bool HasSite => false;

    /// <summary>Each has to do at both ends of his way: at a bench, between stacks, at an open manhole beside his van.</summary>
    public override Errand[] Errands =>
    [
        new(-6.8f, 50.8f, -4.9f, 49.2f), new(-3.4f, 49, -4.3f, 49, 20), new(-24.1f, 17.3f, -24.1f, 18.4f, 30),
        new(-23.1f, 18.4f, -23.1f, 17.3f, 40), new(-1.9f, 58.4f, 1.3f, 58.2f, 20), new(1.3f, 59.8f, -1.9f, 59.6f, 14),
    ];

    /// <summary>The company's name beside the gate; the racks beside the workshop, open to the court.</summary>
    internal override void Equip(SceneObject street)
    {
        const float Loaders = 36, Excavators = 31; // the row of these ends there, and each new tool makes it begin nearer to the street
        Signs.NameCompany(street, new(-21.5f, 0, -1.4f), yaw: 180);
        FrontTools.PutRack(street, new(-30, 0, Loaders), yaw: -90);
        ArmTools.PutRacks(street, new(-30, 0, Excavators - ArmTools.LengthOfRacks), yaw: -90);
    }

    protected override void Dress(Dresser d)
    {
        (Forecourt is { } open ? d.FenceRound(open) : d.Fence()).Stands(-5.25f, 28).Stands(22.25f, 28).Put("Workshop", -33, 59)
            .Put("FuelStation", 32, 13)
            .Put(Office, -38, 9).Put("Shelter", 2, 65).Row(Stock.Cars, 4, (-30, 3.5f), (2.8f, 0), 90)
            .Row(["Flag"], 3, (20, 1), (2.5f, 0))
            .Put("SandHeap", 21, 63, 0, 0.6f).Put("GravelHeap", 32, 63, 0, 0.65f).Row(Stock.Containers, 2, (44, 62), (3, 0), 90)
            .Row(Stock.Goods, 6, (47, 26), (0, 4.6f), 90).Put("SiteOffice", -11.5f, 55);
        DressLamps(d);
        DressBeds(d);
        DressBays(d);
        DressEdges(d);
        DressBench(d);
        DressStores(d);
        DressGate(d);
        DressVisitors(d);
        DressGround(d);
        DressManhole(d);
    }

    private static void DressLamps(Dresser d) => d.Row(["Mast"], 3, (-16, 69), (30, 0)).Row(["Mast"], 2, (-18.5f, 27), (54.5f, 0), 180)
        .Row(["Mast"], 2, (-18.5f, 47), (54.5f, 0), 180).Row(["Mast"], 2, (-10.5f, 0.2f), (21, 0), 180).Put("ShelterLamps", 2, 65);

    /// <summary>Beds between the stands and along the fence, with young trees. Loaders get to the racks past the short one.</summary>
    private static void DressBeds(Dresser d)
    {
        const float Left = -18.85f, Middle = 8.5f, Right = 36, Fence = 1.4f;
        d.Row(["LongBed"], 2, (Middle, 37), (Right - Middle, 0), 90).Row(["Hornbeam"], 3, (Middle, 32.5f), (0, 4.5f))
            .Row(["Hornbeam"], 3, (Right, 32.5f), (0, 4.5f)).Put("Mast", Middle, 29.6f)
            .Put("ShortBed", Left, 43, 90).Row(["Hornbeam"], 2, (Left, 41), (0, 4))
            .Row(["Bed"], 3, (22.4f, Fence), (11.1f, 0)).Row(["Hornbeam"], 5, (29, Fence), (4.6f, 0))
            .Row(["PathLamp"], 2, (31.3f, Fence), (13.8f, 0))
            .Row(["Lime"], 2, (15.3f, 67.5f), (23.5f, 0));
    }

    /// <summary>What lies dry in the shelter.</summary>
    private static void DressBays(Dresser d) => d.Put("GravelHeap", -5.5f, 65.2f, 0, 0.24f).Put("SandHeap", -0.5f, 65, 40, 0.25f)
        .Put("Bricks", 3.4f, 64).Put("Bricks", 5.2f, 64.1f).Put("Sacks", 4.2f, 65.8f).Put("PipeStack", 9.5f, 65, 90);

    /// <summary>Where nobody drives.</summary>
    private static void DressEdges(Dresser d) => d.Put("SafetyBoard", -19.5f, 1.2f)
        .Put("Tyres", -46.5f, 20, 90).Put("Drums", -47, 25, 90).Put("Pallets", -47, 29, 90).Put("Skip", -47, 45, 90)
        .Put("Buckets", 38.5f, 49, 90).Put("Workbench", 38.8f, 42, 90).Put("Pallets", 10, 59).Put("Drums", 14.5f, 59)
        .Row(["Cone"], 4, (-4.3f, 51.2f), (0, 1.6f));

    /// <summary>A bench before the shelter and what is prepared there: machines take and bring goods on its other side.</summary>
    private static void DressBench(Dresser d) => d.Put("Workbench", -2.8f, 59, 90).Put("Bricks", 2.3f, 58.2f).Put("Sacks", 2.3f, 59.8f);

    /// <summary>Stacks at the edges, and behind the racks of tools where there is no building site.</summary>
    private void DressStores(Dresser d)
    {
        d.Put("LongGoods", 43, 50.5f, 90).Put("Masonry", 32.4f, 49.3f).Put("Formwork", 46, 15.5f, 90).Put("GasCage", 48, 8, 90)
            .Put("SheetPiles", -41, 17.5f).Put("Cables", -32.5f, 17.6f);
        if (HasSite) return;
        d.Put("LongGoods", -43, 38, 90).Put("Formwork", -37.5f, 36, 90).Put("Masonry", -38, 26, 90).Put("GasCage", -35.5f, 43.5f, 90)
            .Put("PathLamp", -34.5f, 31.5f);
    }

    /// <summary>Machines of other firms where nobody drives: beside the goods, at the heap and beside the office.</summary>
    private void DressVisitors(Dresser d)
    {
        (float Right, float Deep, float Turn)[] places = [(39.3f, 34, 88), (31.8f, 53, -80), (43.3f, 34, 93), (-17.4f, 50, 84)];
        foreach (var (i, (right, deep, turn)) in places.Index()) d.Put(ShowPieces.NameOf(Visitors[i]), right, deep, turn);
    }

    /// <summary>Beside the gate.</summary>
    private static void DressGate(Dresser d) => d.Put("Skip", 41.5f, 24, 4).Put("Tyres", 37.8f, 24.6f, 30).Put("PipeStack", -27.6f, 13, 90)
        .Put("Reel", -27.4f, 17.6f, 25).Put("Pallets", -24.5f, 9.2f, 12);

    /// <summary>The court itself has nothing but what lies flat, and what one can knock over.</summary>
    private static void DressGround(Dresser d) => d.Put("StandNumbers 1", -5.25f, 27).Put("StandNumbers 6", 22.25f, 27).MarkWay(24)
        .Drain(8.5f, 25.4f, 50).WashPlace(13, 17.5f).Footway(-11.7f, 2, 22).Row(["Bollard"], 6, (-10.5f, 3.5f), (0, 3.6f))
        .Crossing(-10.7f, 23.4f, 9).Put("Plates", 3.2f, 22, 8).Put("Gully", -7, 10.5f).Put("Gully", 20, 22.5f).Put("KeepFree", 13, 7.5f)
        .Put("KeepFree", -11.5f, 50.5f).Put("Manhole", 7, 17.7f)
        .Strew(Stock.Spilt, 2, new(-7, 5, -2, 9), 0, 40).Strew(Stock.Spilt, 2, new(8, 9.5f, 18, 11), 0, 40)
        .Strew(Stock.Spilt, 5, new(12, 56.5f, 36, 59));

    /// <summary>The crew works in an open manhole: their van, barriers and cones stand round it.</summary>
    private static void DressManhole(Dresser d) => d.Put("CrewVan", -23.6f, 13.6f, 90).Put("Manhole", -23.6f, 19.4f)
        .Row(["Barrier"], 2, (-25.1f, 19.4f), (3, 0), 90).Row(["Cone"], 2, (-25, 20.8f), (2.8f, 0));
}
