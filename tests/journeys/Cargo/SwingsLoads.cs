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
        Swing(crane, bricks);
        HitAWall(driver, bricks);
        string uid = bricks.CargoUID;
        float below = driver.HookPosition.Y - bricks.Transform.Position.Y;
        SaveAndLoad();
        bricks = Find(uid);
        driver = new TowerCraneDriver(KrMachineManager.CurrentMachine!, Step);
        Check(driver.IsLoaded, "the load still hangs on the hook");
        CheckNear(below, driver.HookPosition.Y - bricks.Transform.Position.Y, 0.1f, "the length of its rope");
        Vector3 goal = On(-2, -2);
        bool isDown = driver.SetDown(goal, clear: 3);
        Picture("down");
        Check(isDown, "the load is released");
        Pass(1.5f);
        CheckNear(0, Apart(bricks.Transform.Position, goal), 0.2f, "the way by which it misses its mark");
        Check(bricks.Transform.Up.Y > 0.999f, "it stands upright");
    }

    /// <summary>Stopped in full swing, the load goes on, swings to and fro and comes to rest. It never shakes.</summary>
    private void Swing(KrMachine crane, KrCargoObject load)
    {
        Hold(KeyCode.R, 4);
        Hold(KeyCode.D, 5);
        Transform rope = crane.GetInChildren<KrHookMovementComponent>()!.Transform;
        float widest = 0;
        float shake = 0;
        Vector3 last = load.Transform.Position;
        Step();
        Vector3 way = load.Transform.Position - last;
        for (int i = 0; i < 8 / FrameLength; i++)
        {
            last = load.Transform.Position;
            Step();
            Vector3 moved = load.Transform.Position - last;
            shake = MathF.Max(shake, (moved - way).Length());
            way = moved;
            widest = MathF.Max(widest, Apart(load.Transform.Position, rope.Position));
        }
        Check(widest is > 0.5f and < 3, $"the load swings ({widest} m)");
        Check(shake < 0.004f, $"it swings smoothly ({shake} m from frame to frame)");
        CheckNear(0, Apart(load.Transform.Position, rope.Position), 0.15f, "its swing after eight seconds");
    }

    /// <summary>A load that is dragged against a wall stays before it, however long its driver goes on.</summary>
    private void HitAWall(TowerCraneDriver driver, KrCargoObject load)
    {
        const float Nearest = 0.3f; // between their middles; one that has tipped over touches the wall with its flat side at 0.4 m
        driver.GoOver(On(-2, -8));
        Vector3 at = On(-2, -4);
        SceneObject wall = OpenGround.Block(at, new Vector3(8, 3, 0.3f));
        driver.Hoist(On(0, 0).Y + 3.4f);
        Pass(2);
        Press(KeyCode.W);
        for (int i = 0; i < 6 / FrameLength; i++)
        {
            Step();
            Check(load.Transform.Position.Z < at.Z - Nearest, $"the wall holds the load ({load.Transform.Position - at})");
        }
        Release(KeyCode.W);
        Hold(KeyCode.S, 6);
        Pass(6);
        Picture("off the wall");
        Check(load.Transform.Up.Y > 0.98f, "it hangs upright again");
        wall.DestroyNow();
    }
}
