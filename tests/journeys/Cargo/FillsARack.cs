/*
 * Fills a rack by tower crane and proves that the walls belong to it, before and after a saved
 * game. Both cases share the filling; `Case` decides where the rack stands and how it is moved at
 * the end, by `DriveAway` or by `Lift`. Loading replaces the objects, so the rack is found again
 * by its UID, and truck and crane are asked for anew from the machine manager.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>
/// By keys, the player puts four walls into a rack with a tower crane, on the ground or on a truck. The rack takes them along, also in a
/// saved game.
/// </summary>
public sealed class FillsARack : CargoJourney
{
    /// <summary>
    /// Both the number of walls set out and the number that must leave no free space, so it has to
    /// match what the rack holds.
    /// </summary>
    private const int Walls = 4;
    private const string OnGround = "OnTheGround", OnTruck = "OnATruck";

    public override IEnumerable<string> Cases => [OnGround, OnTruck];

    protected override void Play()
    {
        TakeTheSeat();
        KrCargoObject rack = Case == OnTruck ? PlaceOnTruck() : Place("Cargo_WallFrame", On(5, -4));
        KrCargoObject[] walls = [.. Enumerable.Range(0, Walls).Select(i => Place(Goods.TimberWall, On(3 + i * 1.5f, -15)))];
        KrMachine crane = Take(KrMachine.MachineID.BR_S10_TowerCrane, On(-6, -10), 0);
        var driver = new TowerCraneDriver(crane, Step);
        foreach (KrCargoObject wall in walls)
        {
            Check(driver.TakeUp(wall), "the hook takes the wall");
            PutInto(rack, wall, driver);
        }
        Picture("filled");
        Check(!rack.CargoFrame!.HasFreeSpace(), "the rack is full");

        string uid = rack.CargoUID;
        SaveAndLoad();
        rack = Find(uid);
        Check(rack.CargoFrame!.CargoObjects.Count == Walls, "the walls are still in it");
        if (Case == OnTruck) DriveAway(rack);
        else Lift(rack);
    }

    /// <summary>
    /// Looked up at each use, so it gives the right truck after loading too.
    /// </summary>
    private static KrMachine Truck => KrMachineManager.Instance.GetMachine(KrMachine.MachineID.Ostrin_T66_FlatbedTruck)!;

    private KrCargoObject PlaceOnTruck()
    {
        Take(KrMachine.MachineID.Ostrin_T66_FlatbedTruck, On(5, -4), heading: 180);
        KrCargoAreaMobile bed = Truck.CargoArea!;
        Check(bed.LoadFromStorage(KrCargoManager.Instance.GetCargoData("Cargo_WallFrame")!), "the rack finds room on the truck");
        Pass(1);
        // The rack is the first thing loaded on this truck, hence index 0.
        return bed.cargoObjects[0]!;
    }

    private void DriveAway(KrCargoObject rack)
    {
        SitIn(KrMachine.MachineID.Ostrin_T66_FlatbedTruck);
        RingMenu.Choose(KrUIContextMenu.ContextMenuFunction.Machine_FixateCargo, Step); // the full rack hides the cab from the mouse
        Check(rack.IsFixated, "the rack is strapped down");
        // The place of the last wall in the truck's frame. Driving does not change it, so a
        // difference after starting and braking is a slide.
        Vector3 on = Truck.MainTransform!.ToLocalPoint(rack.CargoFrame!.CargoObjects[Walls - 1]!.Transform.Position);
        Vector3 from = Truck.GetPosition();
        Hold(KeyCode.W, 3);
        Picture("drives");
        Hold(KeyCode.S, 2);
        Check(Apart(from, Truck.GetPosition()) > 4, "the truck drives");
        CheckNear(0, Vector3.Distance(on, Truck.MainTransform.ToLocalPoint(rack.CargoFrame.CargoObjects[Walls - 1]!.Transform.Position)),
            0.01f, "the way that a wall has slid");
    }

    private void Lift(KrCargoObject rack)
    {
        // The crane was the last machine taken before the save, and the earlier driver still holds
        // the one from before loading.
        var driver = new TowerCraneDriver(KrMachineManager.CurrentMachine!, Step);
        Check(driver.TakeUp(rack), "the hook takes the full rack");
        driver.Hoist(driver.HookPosition.Y + 3.5f);
        Picture("lifted");
        Check(rack.CargoFrame!.CargoObjects.All(wall => wall!.Transform.Position.Y > On(0, 0).Y + 1), "the walls rise with it");
    }

    /// <summary>The rack offers a place as soon as the wall touches it from above.</summary>
    private void PutInto(KrCargoObject rack, KrCargoObject wall, CraneDriver driver)
    {
        // How far the wall hangs below the hook. Adding it turns a wanted height of the wall into
        // one of the hook: with the rack at 10 and 5 m between them, `Hoist(18.5)` brings the wall
        // to 13.5.
        float below = driver.HookPosition.Y - wall.Transform.Position.Y;
        driver.Hoist(rack.Transform.Position.Y + 3.5f + below);
        driver.GoOver(rack.Transform.Position);
        // Lowers by 0.1 m at a time until the wall reports the rack as its loading place. The
        // bound of 1.5 m ends the search if that does not happen, and the check after the key
        // press then fails.
        for (float height = 3.4f; height > 1.5f && wall.triggeredLoadingComponent is not KrCargoFrameComponent; height -= 0.1f)
            driver.Hoist(rack.Transform.Position.Y + height + below);
        Picture("over");
        Tap(KeyCode.Space);
        Pass(0.5f);
        Check(rack.CargoFrame!.CargoObjects.Contains(wall), "the rack takes the wall");
    }
}
