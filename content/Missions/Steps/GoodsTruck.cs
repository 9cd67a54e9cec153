using Kr.Localization;
using Kr.Mission;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions;

/// <summary>
/// Leads to the company's truck for certain goods. Where that is a trailer, it isn't in the list of machines: a tractor has to back up to
/// it, and couple it.
/// </summary>
internal static class GoodsTruck
{
    /// <param name="truck">Told where lists mark no other truck.</param>
    public static Word Find(KrMissionCondition task, KrText truck = KrText.Hint_goodsTruck)
    {
        KrMachineNeed[] needs = KrMachineNeed.ForGoodsOf(task);
        if (needs is not [{ Own: { } carrier }, ..]) return truck;
        if (!TakesAny(carrier, task)) return Word.To(When.NearestDealer(task), KrText.Hint_longerTruck);
        if (carrier == KrMachineManager.CurrentMachineData) return truck;
        if (carrier.machineExistence == KrMachineExistence.Stored || !carrier.IsTowable) return When.ChangeTo(carrier);
        if (carrier.machineInstance is not { } trailer || !trailer) return truck;
        string name = KrTextManager.GetTranslation(carrier.machineID);
        if (trailer.HasConnectedActiveCoupling) return new Word(KrText.Hint_tractor, name);
        if (When.PlayersPart<KrMachineCouplingActive>() is var plate && plate) return Couple(plate, trailer, name);
        if (needs is not [_, { Own: { } tractor }, ..])
            return new Word(KrText.Hint_dealer, needs[^1].NameForSale) { Goal = When.NearestDealer(task) };
        return tractor.machineExistence == KrMachineExistence.Stored ? When.ChangeTo(tractor) : new Word(KrText.Hint_tractor, name);
    }

    private static bool TakesAny(KrMachine.MachineData carrier, KrMissionCondition task) =>
        task is not KrConditionDeliverObjects wanted || wanted.cargoIDs.Exists(
            kind => KrCargoManager.Instance.GetCargoData(kind) is { } piece && KrMachineNeed.CanHold(carrier, [piece]));

    private static Word Couple(KrMachineCouplingActive plate, KrMachine trailer, string name)
    {
        const float Before = 10, Near = 20; // metres ahead of the trailer from where a tractor best backs up, and from where it may
        if (plate.IsConnected) return Word.Choose(KrText.Hint_otherTrailer, Function.Machine_DisconnectCoupling);
        if (plate.TriggeredCoupling is var reached && reached && reached.machine == trailer)
            return Word.Choose(KrText.Hint_couple, Function.Machine_ConnectCoupling);
        Vector3 kingpin = trailer.GetInChildren<KrMachineCouplingPassive>()!.Transform.Position, ahead = trailer.MainTransform!.Forward;
        Vector3 way = plate.Transform.Position - kingpin;
        bool isBefore = way.Length() < Near && Vector3.Dot(Vector3.Normalize(way), ahead) > 0.5f;
        if (!isBefore) return new Word(KrText.Hint_toTrailer, name) { Goal = kingpin + Before * ahead };
        bool looksAway = Vector3.Dot(plate.machine.MainTransform!.Forward, way) > 0;
        return looksAway ? KrText.Hint_backToTrailer : KrText.Hint_tailToTrailer;
    }
}
