using Kr.Localization;

namespace Kr.Content.Machines;

/// <summary>What the dealer offers and with which machines companies begin, as the machines' definitions say.</summary>
public static class Catalogue
{
    /// <summary>Gives the game its machines.</summary>
    public static void Set(KrMachineManager manager)
    {
        AllMachines.Register();
        CouplingMarks.Set(manager);
        manager.machineData = Create();
        manager.loadModelAhead = ModelsAhead.Load;
        manager.testTrackMachineData = StartList(static row => row.OnTestTrack);
        manager.defaultMachineData = AllScenes.IsOnTestTrack ? manager.testTrackMachineData : StartList(static row => row.InFirstFleet);
    }

    /// <summary>The game knows the model, whether it can be driven already or not.</summary>
    internal static bool Has(KrMachine.MachineID machine) => Array.Exists(AllMachines.Definitions, definition => definition.Id == machine);

    /// <summary>New entries, as each run of the game keeps the state of its fleet in them.</summary>
    public static KrMachine.MachineData[] Create() => Array.ConvertAll(AllMachines.Definitions, EntryOf);

    /// <summary>They stand at the first homebase.</summary>
    private static KrMachineManager.InitialMachineData[] StartList(Func<CatalogueRow, int> placeOf) =>
    [
        .. from machine in AllMachines.Definitions
        where placeOf(machine.Row) > 0
        orderby placeOf(machine.Row)
        select new KrMachineManager.InitialMachineData
        {
            machineID = machine.Id,
            posType = KrMachineManager.PositionType.Location,
            locationID = KrLocationManager.GetHomebaseID(KrEVOStage.EVO1),
        },
    ];

    private static KrMachine.MachineData EntryOf(MachineDefinition machine)
    {
        const int DeliveryOfATonne = 250, PriceOfUpkeep = 100;
        CatalogueRow row = machine.Row;
        return new()
        {
            machineID = row.Id,
            manufacturer = row.Maker,
            modelName = row.Model,
            machineClass = machine.Class,
            type = machine.Type,
            unlockStage = row.Stage,
            unlockLevel = row.Level,
            price = row.Price,
            maintenanceCost = row.Upkeep ?? row.Price / PriceOfUpkeep,
            deliveryCost = row.Delivery ?? (int)(row.Tonnes * DeliveryOfATonne),
            isHidden = row.IsHidden,
            locationBoundMachine = row.IsLocationBound,
            footprint = new(() => machine.Footprint),
            mainFunction = row.Jobs[0].category,
            functionCategories = [.. row.Jobs],
            goodsBed = machine.GoodsBed,
            tonnes = row.Tonnes,
            workingHeight = (int)row.Jobs[0].workingHeight,
            machineInfo = Enum.TryParse(row.Id + "_Info", out KrText info) ? info : KrText.Undefined,
            spritePath = $"UI/Machines/{row.Id}",
        };
    }
}
