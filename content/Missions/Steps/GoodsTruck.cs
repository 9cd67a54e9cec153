using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Leads to the company's truck for certain goods. Where that is a trailer, it isn't in the list of machines: a tractor has to back up to
/// it, and couple it.
/// </summary>
internal sealed class GoodsTruck
{
    /// <summary>Metres before the trailer from where a tractor backs up to it, and within which it may stand there.</summary>
    private const float BEFORE = 10, NEAR = 20;

    /// <summary>Where a tractor stands before it backs up to the trailer.</summary>
    public Vector3 Stand { get; private set; }

    /// <param name="truck">Told where another truck only has to be chosen in the list.</param>
    public Word Find(KrMissionCondition task, KrText truck)
    {
        KrMachineNeed[] needs = KrMachineNeed.ForGoodsOf(task);
        if (needs is not [{ Own: { } carrier }, ..]) return truck;
        if (!TakesAny(carrier, task)) return KrText.Hint_longerTruck;
        if (carrier.machineExistence == KrMachineExistence.Stored) return InTheHall(carrier);
        if (!carrier.IsTowable || carrier.machineInstance is not { } trailer || !trailer) return truck;
        if (trailer.HasConnectedActiveCoupling) return Naming(KrText.Hint_tractor, trailer);
        if (When.PlayersPart<KrMachineCouplingActive>() is var plate && plate) return Couple(plate, trailer);
        if (needs is not [_, { Own: { } tractor }, ..])
            return new Word(KrText.Hint_dealer, KrText.KrMachineCategory_Coupling.Translate());
        return tractor.machineExistence == KrMachineExistence.Stored ? InTheHall(tractor) : Naming(KrText.Hint_tractor, trailer);
    }

    private static bool TakesAny(KrMachine.MachineData carrier, KrMissionCondition task) =>
        task is not KrConditionDeliverObjects wanted || wanted.cargoIDs.Exists(
            kind => KrCargoManager.Instance.GetCargoData(kind) is { } piece && KrMachineNeed.CanHold(carrier, [piece]));

    private static Word InTheHall(KrMachine.MachineData machine) => new(KrText.Hint_inTheHall, When.NameWithKind(machine));

    private static Word Naming(KrText text, KrMachine machine) => new(text, KrTextManager.GetTranslation(machine.data.machineID));

    private Word Couple(KrMachineCouplingActive plate, KrMachine trailer)
    {
        if (plate.IsConnected) return KrText.Hint_otherTrailer;
        if (plate.TriggeredCoupling is var reached && reached && reached.machine == trailer) return KrText.Hint_couple;
        Vector3 kingpin = trailer.GetInChildren<KrMachineCouplingPassive>()!.Transform.Position, ahead = trailer.MainTransform!.Forward;
        Stand = kingpin + BEFORE * ahead;
        Vector3 way = plate.Transform.Position - kingpin;
        bool isBefore = way.Length() < NEAR && Vector3.Dot(Vector3.Normalize(way), ahead) > 0.5f;
        if (!isBefore) return Naming(KrText.Hint_toTrailer, trailer);
        bool looksAway = Vector3.Dot(plate.machine.MainTransform!.Forward, way) > 0;
        return looksAway ? KrText.Hint_backToTrailer : KrText.Hint_tailToTrailer;
    }
}
