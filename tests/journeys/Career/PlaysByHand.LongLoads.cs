/*
 * Delivers one heavy piece with a mobile crane and a tractor with its trailer. HaulHeavy puts both
 * vehicles into the store, fills the shared set together and empties it again even when a step
 * throws. In between, HaulHeavyTogether brings crane, spacer and train to the source, loads the
 * trailer, moves crane and train to the mission's location and unloads there. The machine entered
 * last is the one being driven, so the Enter calls must keep their order.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// The heaviest loads, such as a tram: the largest mobile crane sets them onto the longest trailer, and takes them off again.
public sealed partial class PlaysByHand
{
    /// <summary>Parked between crane and trailer, it leaves room for the crane's legs.</summary>
    private const KrMachine.MachineID Spacer = DROVIK_VS_D31_DumperCrane;

    /// <summary>The largest, or what a company gets before it.</summary>
    private static KrMachine.MachineID HeavyTractor => CanHave(DROVIK_VX_Tractor_D8) ? DROVIK_VX_Tractor_D8 : DROVIK_VX_Tractor;

    private void HaulHeavy(KrConditionDeliverObjects task, string cargo)
    {
        HaveInStore(HeavyTractor);
        HaveInStore(KR_SemiTrailer_HeavyDuty);
        together.UnionWith([BR_M300_MobileCrane, Spacer, HeavyTractor, KR_SemiTrailer_HeavyDuty]);
        try
        {
            HaulHeavyTogether(task, cargo);
        }
        finally
        {
            together.Clear();
        }
    }

    private void HaulHeavyTogether(KrConditionDeliverObjects task, string cargo)
    {
        const float Clear = 3.5f, Inside = 6;
        KrMachine crane = Take(BR_M300_MobileCrane);
        BringTo(task.sourceLocationID);
        // Comes second, after the crane and before the train, so that it stands between them. Once
        // the train has arrived it leaves the set, ahead of StoreOthers.
        Take(Spacer);
        BringTo(task.sourceLocationID);
        KrMachine tractor = TakeHeavyTrain();
        BringTo(task.sourceLocationID);
        together.Remove(Spacer);
        StoreOthers();
        KrCargoAreaMobile bed = tractor.ConnectedPassiveMachine!.CargoArea!;
        KrCargoObject piece = PiecesOf(cargo)[0];
        Enter(BR_M300_MobileCrane);
        LookFromAbove("heavy load at the works");
        MobileCraneDriver driver = Ready(crane);
        Check(driver.TakeUp(piece), $"the hook takes {cargo}");
        // Half the bed's length in metres: grid cells times the size of a cell, halved. With 10
        // cells of 1 m the piece goes 5 m from the bed's origin, along its negative Z.
        float middle = bed.loadingDimensions.z * KrCargoManager.cargoGridDimension.Z / 2;
        Check(driver.SetDown(bed.Transform.ToWorldPoint(new(0, 0, -middle)), Clear, bed.Transform.Euler.Y), $"{cargo} lies on the trailer");
        Pass(1);
        See("heavy load");
        Check(piece.IsLoaded, $"the trailer carries {cargo}");
        PackUp(crane);
        BringTo(Mission!.location!);
        Enter(tractor.data.machineID);
        BringTo(Mission.location!);
        Enter(BR_M300_MobileCrane);
        LookFromAbove("heavy load at the site");
        // The crane has been packed up and moved since the loading, so it is made ready anew and
        // gets a new driver.
        driver = Ready(crane);
        Check(driver.TakeUp(piece), $"the hook takes {cargo} from the trailer");
        Check(driver.SetDown(OnSite(0, Inside - Deep), Clear, Inwards + 90), $"{cargo} lies on the site");
        See("heavy load on the ground");
    }

    private KrMachine TakeHeavyTrain()
    {
        KrMachine tractor = Take(HeavyTractor);
        // Tractor and trailer must stand in the same yard before Couple can join them.
        string home = KrLocationManager.Instance.LastHomebase;
        BringTo(home);
        Bring(KR_SemiTrailer_HeavyDuty, home);
        Couple(tractor, Fleet.GetMachine(KR_SemiTrailer_HeavyDuty)!);
        return tractor;
    }
}
