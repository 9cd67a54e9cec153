using System.Globalization;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

/// <summary>A list of what a mission asks for, as its pages show it.</summary>
/// <param name="Sum">What all of it costs; empty where nothing has to be paid.</param>
internal sealed record MissionNeeds(KrText Title, string Sum, IReadOnlyList<MissionNeeds.Need> Rows)
{
    /// <param name="Offer">What the dealer has for it; null for all else.</param>
    internal sealed record Need(string Name, string Amount, KrMachine.MachineData? Offer = null);

    /// <summary>Cubic metres of which one doesn't speak.</summary>
    private const float LeastVolume = 0.05f;

    /// <summary>Each machine that is wanted, with the one that the company has for it.</summary>
    public static MissionNeeds Machines(KrMissionMetaData mission) =>
        new(KrText.hud_Machines, "",
            [.. KrMachineNeed.Of(mission).Select(Describe), .. Cost(KrText.missions_moving.Translate(), MovingCostOf(mission))]);

    /// <summary>What the player has to buy, and where: not what he has already, nor what is done of the running mission.</summary>
    public static MissionNeeds Material(KrMissionMetaData mission, bool isRunning)
    {
        Dictionary<string, int> wanted = isRunning
            ? mission.RequiredCargoObjects.Keys.ToDictionary(static cargo => cargo, WantedCargo.CountToBuy) : mission.CargoToBuy;
        KrMissionBulk[] loose = [.. KrMissionBulk.Sum(isRunning ? WantedCargo.Bulk() : BulkFor(mission))
            .Where(static bulk => bulk.Volume >= LeastVolume)];
        return new(KrText.missions_cargo, MoneyText.Plain(PriceOf(wanted, loose)),
            [.. RowsOf(wanted, NameWithSeller), .. loose.Select(Describe), .. DeliveriesOf(wanted)]);
    }

    /// <summary>Without the parts that were done before the mission was given up.</summary>
    private static IEnumerable<KrMissionBulk> BulkFor(KrMissionMetaData offer) => offer.submissions
        .Zip(KrMissionBulk.FindFor(offer.missionID)).Where(part => !offer.IsDone(part.First)).SelectMany(static part => part.Second);

    /// <summary>It is ordered where the cargo is sold: each seller has a row of his own.</summary>
    private static IEnumerable<Need> DeliveriesOf(Dictionary<string, int> cargos) =>
        from cargo in cargos
        group cargo by SellerOf(cargo.Key) into order
        from row in Cost(KrText.missions_delivery.Translate(order.Key), DeliveryCostOf(order))
        select row;

    private static Need[] Cost(string name, float price) => price > 0 ? [new(name, MoneyText.Plain(price))] : [];

    /// <summary>What sellers take for bringing all that costs more than nothing to a yard or site. Loose material is fetched.</summary>
    private static float DeliveryCostOf(IEnumerable<KeyValuePair<string, int>> cargos) => cargos.Sum(static cargo =>
        KrCargoManager.CostOf(cargo.Key, cargo.Value, KrCargoManager.BuyCargoOption.ToLocation, toGo: false).Delivery);

    /// <summary>What it costs to have the company's machines for a mission brought to its site from where they are.</summary>
    private static float MovingCostOf(KrMissionMetaData mission)
    {
        if (MissionFacts.SiteOf(mission) is var site && !site) return 0;
        return KrMachineNeed.Of(mission).Where(static need => !need.IsLent).Select(static need => need.Own)
            .OfType<KrMachine.MachineData>().Distinct()
            .Where(static machine => machine.type == KrMachineType.Vehicle)
            .Sum(machine => KrEconomyManager.Instance.GetMachineDeliveryCosts(
                machine.machineID, KrLocationManager.Instance.DistanceToPay(PlaceOf(machine), site!.Transform.Position)));
    }

    /// <summary>Out of the garage, it comes to the homebase.</summary>
    private static Vector3 PlaceOf(KrMachine.MachineData machine)
    {
        if (machine.machineInstance is { } real && real) return real.GetPosition();
        KrLocationManager places = KrLocationManager.Instance;
        return places.GetLocation(places.LastHomebase)?.center ?? Vector3.Zero;
    }

    /// <summary>What all the material costs this company today, before it is brought anywhere.</summary>
    public static float MaterialCostOf(KrMissionMetaData mission) =>
        PriceOf(mission.CargoToBuy, BulkFor(mission));

    private static float PriceOf(Dictionary<string, int> cargos, IEnumerable<KrMissionBulk> loose) =>
        cargos.Sum(static cargo => KrEconomyManager.Instance.GetTotalCargoPrice(cargo.Key, cargo.Value))
        + loose.Sum(static bulk => bulk.Price);

    private static Need Describe(KrMissionBulk bulk) =>
        new(Written.AsLine(KrTextManager.GetTranslation(bulk.Material)), KrText.missions_volume.Translate(bulk.Volume));

    /// <summary>What a mission on offer wants and the company has already.</summary>
    public static MissionNeeds InWarehouse(KrMissionMetaData offer) => new(KrText.missions_ownCargo, "",
        RowsOf(offer.CargoLeft.ToDictionary(static cargo => cargo.Key,
            static cargo => Math.Min(cargo.Value, KrMissionCargo.CountOwned(cargo.Key))), KrTextManager.GetTranslation));

    /// <summary>What the running mission wants and the company has already: in its warehouse, or somewhere in the world.</summary>
    public static MissionNeeds OwnMaterial(KrMissionMetaData mission)
    {
        var rows = new List<Need>();
        foreach (string cargo in mission.RequiredCargoObjects.Keys)
        {
            int toBring = WantedCargo.CountToBring(cargo);
            string name = KrTextManager.GetTranslation(cargo);
            Add(name, WantedCargo.Count(cargo) - toBring);
            Add($"{name} · {KrText.company_warehouse.Translate()}", toBring - WantedCargo.CountToBuy(cargo));
        }
        return new(KrText.missions_ownCargo, "", rows);

        void Add(string name, int count)
        {
            if (count > 0) rows.Add(new(name, count.ToString(CultureInfo.InvariantCulture)));
        }
    }

    /// <summary>What the client has laid out, or has waiting somewhere: nobody has to buy it.</summary>
    public static MissionNeeds FromClient(KrMissionMetaData mission)
    {
        var fetched = new Dictionary<string, int>();
        var pieces = new Dictionary<string, int>();
        foreach (KrSubmissionMetaData step in mission.submissions) Collect(step.conditions, pieces, fetched);
        foreach ((string cargo, int count) in fetched) pieces[cargo] = Math.Max(count, pieces.GetValueOrDefault(cargo));
        return new(KrText.missions_clientCargo, "", RowsOf(pieces, KrTextManager.GetTranslation));
    }

    /// <param name="set">Those that get a place of their own. They may have been fetched before.</param>
    private static void Collect(List<KrMissionConditionMetaData> tasks, Dictionary<string, int> set, Dictionary<string, int> fetched)
    {
        foreach (KrMissionConditionMetaData task in tasks)
        {
            Collect(task.conditions, set, fetched);
            if (task is not KrConditionDeliverObjectsMetaData { objectSource: KrConditionDeliverObjectsBase.ObjectSource.Loaded } delivery)
                continue;
            bool hasSlots = delivery.deliverMethod == KrConditionDeliverObjects.DeliverMethod.Position;
            Dictionary<string, int> pieces = hasSlots ? set : fetched;
            for (int i = 0; i < delivery.cargoIDs.Count; i++)
            {
                string cargo = delivery.cargoIDs[i];
                pieces[cargo] = pieces.GetValueOrDefault(cargo) + (hasSlots ? 1 : delivery.cargoAmounts[i]);
            }
        }
    }

    private static Need[] RowsOf(Dictionary<string, int> cargos, Func<string, string> name) =>
        [.. cargos.Where(static cargo => cargo.Value > 0)
            .Select(cargo => new Need(name(cargo.Key), cargo.Value.ToString(CultureInfo.InvariantCulture)))];

    private static string NameWithSeller(string cargo) => $"{KrTextManager.GetTranslation(cargo)} · {SellerOf(cargo)}";

    private static string SellerOf(string cargo) =>
        KrTextManager.GetTranslation(KrMissionCargo.FindEntry(cargo)?.locationType ?? KrLocationType.BuildingMerchant);

    private static Need Describe(KrMachineNeed need)
    {
        if (need.Own is { } own)
        {
            string machine = $"{KrUIHelper.GetColoredMachineName(own.machineID)} · {need.Place}";
            return new(need.Job == KrMachineCategory.None ? machine : Written.Labelled(need.Name, machine), "");
        }
        KrMachine.MachineData? offer = need.FindForSale();
        string lack = KrUIHelper.GetColoredString(
            need.Job == KrMachineCategory.None && offer is not null ? DescribePrice(offer) : DescribeLack(offer),
            KrUIHelper.COLOR_HIGHLIGHT_RED);
        return new(Written.Labelled(need.Name, lack), "", offer);
    }

    /// <summary>Of a certain model, whose name stands there already.</summary>
    private static string DescribePrice(KrMachine.MachineData offer) => KrText.missions_modelForSale.Translate(
        MoneyText.Plain(KrEconomyManager.Instance.GetMachineOffer(offer.machineID)),
        MoneyText.Plain(KrEconomyManager.Instance.GetMachineRentalCosts(offer.machineID)));

    private static string DescribeLack(KrMachine.MachineData? offer)
    {
        if (offer is null) return KrText.missions_machineNone.Translate();
        string price = MoneyText.Plain(KrEconomyManager.Instance.GetMachineOffer(offer.machineID));
        return KrText.missions_machineForSale.Translate(KrTextManager.GetTranslation(offer.machineID), price);
    }
}
