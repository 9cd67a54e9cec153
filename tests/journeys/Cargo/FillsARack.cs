using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>By keys, the player puts four walls into a rack with a tower crane. The rack takes them along, also in a saved game.</summary>
public sealed class FillsARack : CargoJourney
{
    private const int Walls = 4;

    protected override void Play()
    {
        TakeTheSeat();
        KrCargoObject rack = Place("Cargo_WallFrame", On(5, -4));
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
        driver = new TowerCraneDriver(KrMachineManager.CurrentMachine!, Step);
        Check(driver.TakeUp(rack), "the hook takes the full rack");
        driver.Hoist(driver.HookPosition.Y + 3.5f);
        Picture("lifted");
        Check(rack.CargoFrame.CargoObjects.All(wall => wall!.Transform.Position.Y > On(0, 0).Y + 1), "the walls rise with it");
    }

    /// <summary>The rack offers a place as soon as the wall touches it from above.</summary>
    private void PutInto(KrCargoObject rack, KrCargoObject wall, CraneDriver driver)
    {
        float below = driver.HookPosition.Y - wall.Transform.Position.Y;
        driver.Hoist(rack.Transform.Position.Y + 3.5f + below);
        driver.GoOver(rack.Transform.Position);
        for (float height = 3.4f; height > 1.5f && !wall.triggeredLoadingComponent.IsAlive(); height -= 0.1f)
            driver.Hoist(rack.Transform.Position.Y + height + below);
        Picture("over");
        Tap(KeyCode.Space);
        Pass(0.5f);
        Check(rack.CargoFrame!.CargoObjects.Contains(wall), "the rack takes the wall");
    }
}
