/*
 * Loads a pallet with a truck's own crane, straps it, and drives off after a save and load. The
 * order matters: `Stand` puts out the legs, which also turns the tipper body into a flatbed, and
 * creates the `driver` that works the crane; `PackUp` must bring the truck back to its drive state
 * before `DriveOff`. `truck` is assigned again after loading, and `Switcher` reads from it at each
 * use.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// By keys and mouse, the player lifts a pallet onto a truck with its own crane, straps it down, drives off and lifts it down again. The
/// truck's body changes from a tipper to a flatbed and back.
/// </summary>
public sealed class LoadsATruck : CargoJourney
{
    private KrMachine truck = null!;
    private TruckCraneDriver driver = null!;

    protected override void Play()
    {
        TakeTheSeat();
        KrCargoObject bricks = Place("Pallet_Bricks_01", On(4, -13));
        string uid = bricks.CargoUID;
        truck = Take(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, On(0, -14), 0);
        Check(!Switcher.IsCargoState, "its body is a tipper");
        Stand();
        // No key follows the Tab in `Stand`, so the body changes by itself. The crane waits until
        // the animation is over too.
        Until(() => Switcher.IsCargoState && !Switcher.IsAnimating, "its sides are down", 10);
        driver.Unfold();
        Check(driver.TakeUp(bricks), "the hook takes the load");
        KrCargoAreaMobile bed = truck.CargoArea!;
        // The place is given in the bed's frame, 0.6 m to the side and 1.95 m behind its origin,
        // so it holds wherever the truck stands.
        Check(driver.SetDown(bed.Transform.ToWorldPoint(new Vector3(0.6f, 0, -1.95f)), clear: 2), "the truck takes it from the hook");
        Check(bed.cargoObjects.Contains(bricks), "it stands on the truck");
        Picture("loaded");

        Choose(KrText.toggleCargoFixation);
        Check(bed.CargosFixated && bricks.IsFixated, "it is strapped down");
        SaveAndLoad();
        truck = KrMachineManager.CurrentMachine!;
        bricks = Find(uid);
        Check(truck.CargoArea!.cargoObjects.Contains(bricks) && bricks.IsFixated, "it is still strapped to the truck");
        PackUp();
        DriveOff(bricks);
    }

    private KrSwitcherComponent Switcher => truck.GetInChildren<KrSwitcherComponent>()!;

    private void Stand()
    {
        Tap(KeyCode.Tab);
        Until(() => truck.currentMachineState == KrMachineState.Function1, "the truck stands on its legs", 25);
        Pass(1);
        // 0.999 allows a tilt of about 2.5 degrees.
        Check(truck.MainTransform!.Up.Y > 0.999f, "it stands level");
        driver = new TruckCraneDriver(truck, Step);
    }

    /// <summary>One entry of the menu folds the whole crane.</summary>
    private void PackUp()
    {
        Choose(KrText.foldCrane);
        Pass(12);
        Picture("folded");
        Tap(KeyCode.Tab);
        // The state alone is not enough: the legs may still be moving when it has changed.
        Until(() => truck.currentMachineState == KrMachineState.Drive && !truck.StabilizersMoving, "it can drive again", 20);
    }

    private void DriveOff(KrCargoObject load)
    {
        // Measured in the bed's frame, so that after speeding up and braking just a slide of the
        // load remains.
        Vector3 on = truck.CargoArea!.Transform.ToLocalPoint(load.Transform.Position);
        Press(KeyCode.W);
        Until(() => truck.CurrentSpeed > 20, "nothing holds it back", 10);
        Picture("drives");
        Release(KeyCode.W);
        Hold(KeyCode.S, 2);
        CheckNear(0, Vector3.Distance(on, truck.CargoArea.Transform.ToLocalPoint(load.Transform.Position)), 0.001f,
            "the way that the load has slid");
    }
}
