using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>By keys, the player hooks a load with a tower crane, swings it over the yard and sets it down on a mark.</summary>
public sealed class SwingsLoads : CargoJourney
{
    protected override void Play()
    {
        TakeTheSeat();
        KrCargoObject bricks = Place("Pallet_Bricks_01", On(8, -14));
        KrMachine crane = Take(KrMachine.MachineID.BR_S10_TowerCrane, On(-6, -14), 0);
        var driver = new TowerCraneDriver(crane, Step);
        Picture("before");
        Check(driver.TakeUp(bricks), "the hook takes the load");
        Picture("hooked");
        Vector3 goal = On(-2, -2);
        bool isDown = driver.SetDown(goal, clear: 3);
        Picture("down");
        Check(isDown, "the load is released");
        Pass(1.5f);
        CheckNear(0, Apart(bricks.Transform.Position, goal), 0.2f, "the way by which it misses its mark");
        Check(bricks.Transform.Up.Y > 0.999f, "it stands upright");
    }
}
