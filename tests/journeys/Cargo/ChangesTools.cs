/*
 * Changes a loader's tool, carries a pallet with the new one, then saves, loads and checks what
 * came back. `Play` sends keys and reads the outcome from the coupler, the HUD button and the
 * marks at the connection points. `loader`, `coupler` and `driver` are shared state: `FindCoupler`
 * derives the last two from the first, so it has to run again each time `loader` is assigned,
 * before anything steers or measures.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>
/// By keys, the player sets down a loader's shovel, takes the pallet fork from its rack and carries a pallet with it. After the game was
/// left the loader has its shovel again, the fork stands on its rack, and the pallet lies where it was.
/// </summary>
public sealed class ChangesTools : CargoJourney
{
    private KrMachine loader = null!;
    private KrMachineComponentConnector coupler = null!;
    private YardDriver driver = null!;

    protected override void Play()
    {
        TakeTheSeat();
        loader = Take(KrMachine.MachineID.TREVA_W32_CompactWheelLoader, On(-16, -13), -90);
        FindCoupler();
        // Kept so that the tool taken from the rack can be told from this one by identity.
        KrConnectableMachineComponent shovel = coupler.connectableComponent!;
        Hold(KeyCode.UpArrow, 1);
        Picture("shovel");
        Check(!ShowsButton, "no button for the coupler stands over a loader that works with its shovel");
        // The shovel has just been raised, and here the key must do nothing. After four seconds of
        // lowering, the same key sets the shovel down.
        driver.Tap(KeyCode.Space);
        Check(coupler.connected, "it does not drop its shovel");
        Hold(KeyCode.DownArrow, 4);
        driver.Tap(KeyCode.Space);
        Pass(1);
        Check(!coupler.connected, "the shovel is set down");
        Pass(1);
        Check(ShowsButton, "the button is there to take it again");
        Check(IsMarked(coupler.connectionPointVisualizer) && IsMarked(shovel.connectionPointVisualizer), "marks show what fits together");
        Picture("set down");

        Vector3 rack = Yard.Middle + Yard.ToolRack;
        Check(driver.Go(On(0, Yard.ToolRack.Z), -90), "it backs out of the shovel");
        Check(driver.Go(rack, -90, HingeOnMachine), "it comes to the rack");
        driver.Tap(KeyCode.Space);
        Pass(1);
        Picture("fork");
        Check(coupler.connected && coupler.connectableComponent != shovel, "it takes the fork");
        Check(!IsMarked(coupler.connectionPointVisualizer), "its mark is gone");

        Hold(KeyCode.UpArrow, 1);
        Check(driver.Go(On(6, Yard.ToolRack.Z), -90), "it backs out of the rack");
        KrCargoObject bricks = TakeUpPallet();
        // The UID outlives the save, while the object reference does not serve after it; `Find`
        // turns the UID into the loaded pallet.
        string uid = bricks.CargoUID;
        Hold(KeyCode.UpArrow, 1);
        Picture("pallet");
        Check(coupler.connected, "the button was for the pallet");

        SaveAndLoad();
        loader = KrMachineManager.CurrentMachine!;
        FindCoupler();
        Pass(2);
        Picture("loaded");
        // `shovel` was read from the loader before loading, so identity no longer helps. A digging
        // component tells the shovel from the fork.
        Check(coupler.connectableComponent!.GetInChildren<KrDiggingComponent>(), "it has its shovel again");
        bricks = Find(uid);
        Check(bricks.IsFree && Apart(bricks.Transform.Position, loader.GetPosition()) < 6, "the pallet lies loose where the fork was");
    }

    private static bool ShowsButton => KrUIHUDController.Instance!.ButtonSpecialAction.Object.ActiveInHierarchy;

    /// <summary>
    /// A missing mark counts as not shown, so null gives false instead of failing.
    /// </summary>
    private static bool IsMarked(SceneObject? mark) => mark && mark!.ActiveSelf;

    /// <summary>It stands straight before the loader.</summary>
    private KrCargoObject TakeUpPallet()
    {
        Vector3 ahead = loader.MainTransform!.Forward;
        // Yaw from the forward vector: (-1, 0, 0) gives Atan2(-1, 0), which is -90 degrees, the
        // heading the loader was taken with.
        float heading = float.RadiansToDegrees(MathF.Atan2(ahead.X, ahead.Z));
        Vector3 place = coupler.rootTransform.Position + ahead * 7;
        // The height comes from the yard's ground, because `place` carries the height of the
        // coupler.
        KrCargoObject bricks = Place("Pallet_Bricks_01", place with { Y = On(0, 0).Y }, heading);
        var lifter = new ForkliftDriver(loader, Step);
        Check(lifter.TakeUp(bricks, heading), "the fork takes the pallet");
        return bricks;
    }

    /// <summary>Where it is while the loader stands straight.</summary>
    private Vector3 HingeOnMachine => loader.MainTransform!.ToLocalPoint(coupler.rootTransform.Position) with { X = 0, Y = 0 };

    private void FindCoupler()
    {
        coupler = loader.GetInChildren<KrMachineComponentConnector>()!;
        driver = new YardDriver(loader, Step);
    }
}
