using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// Loads that are too long for a truck: a crane sets them onto a trailer, and another one takes them off.
public sealed partial class PlaysByHand
{
    private void HaulOnATrailer(KrConditionDeliverObjects task, string cargo)
    {
        KrMachine tractor = Take(DROVIK_VX_Tractor_D8);
        Spawn(KR_SemiTrailer_HeavyDuty, KrLocationManager.Instance.LastHomebase);
        KrMachine trailer = Fleet.GetMachine(KR_SemiTrailer_HeavyDuty)!;
        Couple(tractor, trailer);
        BringTo(task.sourceLocationID);
        KrCargoAreaMobile bed = trailer.CargoArea!;
        KrCargoObject piece = PiecesOf(cargo)[0];
        See("trailer at the load");
        MobileCraneDriver crane = StandBeside(task.sourceLocationID);
        Check(crane.TakeUp(piece), $"the hook takes {cargo}");
        Check(crane.SetDown(bed.Transform.Position, clear: 3, trailer.MainTransform!.Euler.Y), $"{cargo} lies on the trailer");
        See("long load");
        Enter(DROVIK_VX_Tractor_D8);
        ChooseByKeys(KrText.toggleCargoFixation);
        BringTo(Mission!.location!);
        See("long load at the site");
        ChooseByKeys(KrText.toggleCargoFixation);
        crane = StandBeside(Mission.location!.uid);
        Check(crane.TakeUp(piece), $"the hook takes {cargo} from the trailer");
        Check(crane.SetDown(OnSite(0, -Deep + 6), clear: 3), $"{cargo} lies on the site");
        if (Machine.currentMachineState != KrMachineState.Drive) SwitchTo(KrMachineState.Drive);
    }

    private void Spawn(KrMachine.MachineID id, string place)
    {
        Check(Fleet.SpawnStoredMachine(id, place, overrideMaxMachineCounter: true, instant: true), $"{id} has been brought");
        Until(() => Fleet.GetMachine(id), $"{id} is there", 10);
        Pass(1);
    }

    /// <summary>The largest mobile crane stands at a location, on its legs.</summary>
    private MobileCraneDriver StandBeside(string place)
    {
        if (!Fleet.GetMachine(BR_M300_MobileCrane)) Spawn(BR_M300_MobileCrane, place);
        KrMachine machine = Enter(BR_M300_MobileCrane);
        if (machine.currentMachineState != KrMachineState.Drive) SwitchTo(KrMachineState.Drive);
        if (KrUtil.Distance2d(machine.GetPosition(), KrLocationManager.Instance.GetLocation(place)!.center) > 100) BringTo(place);
        SwitchTo(KrMachineState.Function1);
        Until(() => machine.isStabilized, "the crane stands on its legs", 40);
        Pass(1);
        var crane = new MobileCraneDriver(machine, Step) { Highest = 5 };
        crane.Unfold();
        return crane;
    }
}
