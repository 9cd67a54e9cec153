using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// By keys, the player forks a pallet, carries it over the yard and puts it down where it shall stand. Meanwhile the game is left.
/// </summary>
public sealed class MovesPallets : CargoJourney
{
    protected override void Play()
    {
        TakeTheSeat();
        KrCargoObject bricks = Place("Pallet_Bricks_01", On(8, -12));
        string uid = bricks.CargoUID;
        var driver = new ForkliftDriver(Take(KrMachine.MachineID.Ferrod_F80, On(-4, -12), 90), Step);
        Picture("before");
        Check(driver.SlideUnder(bricks, 90), "the forks are under the pallet");
        driver.Lift(0.5f);
        Check(driver.IsLoaded, "they take it along when they rise");
        Picture("lifted");
        SaveAndLoad();
        driver = new ForkliftDriver(KrMachineManager.CurrentMachine!, Step);
        Check(driver.IsLoaded, "the pallet is still on the forks");
        Check(driver.PutDown(On(14, -12), 90), "the pallet is put down");
        driver.BackOut(90);
        Pass(1);
        Picture("after");
        bricks = Find(uid);
        CheckNear(0, Apart(bricks.Transform.Position, On(14, -12)), 0.2f, "the way by which it misses its place");
        Check(bricks.Transform.Up.Y > 0.999f, "it stands upright");
    }
}
