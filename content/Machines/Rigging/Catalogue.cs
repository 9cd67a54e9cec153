using System.Numerics;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using static Kr.MachineSystem.KrMachine;
using static Kr.MachineSystem.KrMachineCategory;
using static Kr.MachineSystem.KrMachineCategoryRank;
using static Kr.MachineSystem.KrMachineType;

namespace Kr.Content.Machines;

/// <summary>What the trader knows of each machine: one row a model.</summary>
public static class Catalogue
{
    /// <summary>Gives the game its models. A new company has one of each at its homebase and sits in the first.</summary>
    public static void Set(KrMachineManager manager)
    {
        AllMachines.Register();
        CouplingMarks.Set(manager);
        manager.machineData = Create();
        manager.defaultMachineData = manager.testTrackMachineData =
        [
            .. from row in manager.machineData
            where Resources.Exists<Template>($"KrVehicles/{row.machineID}")
            select new KrMachineManager.InitialMachineData
            {
                machineID = row.machineID,
                posType = KrMachineManager.PositionType.Location,
                locationID = KrLocationManager.GetHomebaseID(KrEVOStage.EVO1),
            },
        ];
    }

    /// <summary>The game knows the model, whether it can be driven already or not.</summary>
    internal static bool Has(MachineID machine) => Array.Exists(Create(), row => row.machineID == machine);

    /// <summary>New entries, as each run of the game keeps the state of its fleet in them.</summary>
    public static MachineData[] Create() =>
    [
        Row(MachineID.Ostrin_E49_Excavator, ManufacturerID.Ostrin, "E49", MachineClass.Excavator, Vehicle,
            level: 1, price: 395_000, upkeep: 2_100, delivery: 340, Box(1.8f, -3.8f, 3.5f, 5.2f), Job(Excavator, Rank3)),
        Row(MachineID.DROVIK_VX_Tractor, ManufacturerID.DROVIK, "VX", MachineClass.Tractor, Vehicle,
            level: 1, price: 118_000, upkeep: 700, delivery: 90, Box(1.55f, -5.6f, 3.85f, 1.5f), Job(Coupling, Rank2)),
        Row(MachineID.Sundrel_H44_Semitrailer_Halfpipe, ManufacturerID.Sundrel, "H44", MachineClass.Dumper, Trailer,
            level: 1, price: 46_000, upkeep: 250, delivery: 90, Box(1.3f, -7.85f, 2.95f, 1.25f), Job(TransportSoil, Rank2)),
        Row(MachineID.Quist_C11_Compactor, ManufacturerID.Rimstad, "C11", MachineClass.Compactor, Vehicle,
            level: 2, price: 96_000, upkeep: 500, delivery: 130, Box(1.2f, -2.95f, 3.2f, 2.65f), Job(CompactingSoil, Rank2)),
        Row(MachineID.Ostrin_W50_WheelLoader, ManufacturerID.Ostrin, "W50", MachineClass.WheelLoader, Vehicle,
            level: 2, price: 285_000, upkeep: 1_500, delivery: 230, Box(1.6f, -3.7f, 3.65f, 5.25f), Job(FrontLoader, Rank3)),
        Row(MachineID.KR_SemiTrailer_LowLoader, ManufacturerID.Marnock, "KR", MachineClass.MachineTransporter, Trailer,
            level: 3, price: 74_000, upkeep: 350, delivery: 110, Box(1.4f, -12.5f, 3.4f, 0.95f), Job(TransportVehicle, Rank3)),
        Row(MachineID.Velk_A40_ArticulatedTruck, ManufacturerID.Velk, "A40", MachineClass.Dumper, Vehicle,
            level: 3, price: 430_000, upkeep: 2_300, delivery: 300, Box(1.65f, -5.55f, 3.95f, 6), Job(TransportSoil, Rank3)),
        Row(MachineID.Ostrin_Z80_Dozer, ManufacturerID.Ostrin, "Z80", MachineClass.Dozer, Vehicle,
            level: 4, price: 460_000, upkeep: 2_600, delivery: 360, Box(2, -3.7f, 3.55f, 3.05f), Job(Blade, Rank3), Job(Ripping, Rank2)),
        Row(MachineID.BR_M60_MobileCrane, ManufacturerID.Brennar, "M60", MachineClass.Crane, Vehicle,
            level: 6, price: 690_000, upkeep: 3_400, delivery: 380, Box(1.6f, -3.4f, 3.6f, 8.5f), Job(Hook, Rank3, height: 45)),
    ];

    /// <summary>The machine's footprint in the frame of its main body; its template uses the same box.</summary>
    public static Bounds FootprintOf(MachineID id)
    {
        MachineData entry = Array.Find(Create(), row => row.machineID == id) ?? throw new ArgumentException($"{id} is not in the catalogue.");
        return new Bounds(entry.triggerCenter, entry.triggerSize);
    }

    /// <summary>The first job is the main one.</summary>
    private static MachineData Row(MachineID id, ManufacturerID maker, string model, MachineClass kind, KrMachineType type,
        int level, int price, int upkeep, int delivery, Bounds footprint, params MachineData.FunctionCategory[] jobs) => new()
    {
        machineID = id,
        manufacturer = maker,
        modelName = model,
        machineClass = kind,
        type = type,
        unlockLevel = level,
        price = price,
        maintenanceCost = upkeep,
        deliveryCost = delivery,
        triggerCenter = footprint.Center,
        triggerSize = footprint.Size,
        mainFunction = jobs[0].category,
        functionCategories = [.. jobs],
        workingHeight = (int)jobs[0].workingHeight,
        machineInfo = Enum.Parse<KrText>(id + "_Info"),
        spritePath = $"UI/Machines/{id}",
    };

    private static MachineData.FunctionCategory Job(KrMachineCategory job, KrMachineCategoryRank rank, float height = 0) => new(job, rank, height);

    /// <summary>On the ground, and as wide to the left as to the right.</summary>
    private static Bounds Box(float half, float rear, float top, float front) => Bounds.FromMinMax(new Vector3(-half, 0, rear), new Vector3(half, top, front));
}
