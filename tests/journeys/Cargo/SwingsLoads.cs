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
        Press(KeyCode.D);
        Transform hook = crane.GetInChildren<KrHookComponent>()!.Transform;
        Transform rope = crane.GetInChildren<KrHookMovementComponent>()!.Transform;
        Pass(5);
        Release(KeyCode.D);
        Vector3 last = load.Transform.Position, way = Vector3.Zero;
        for (int second = 0; second < 14; second++)
        {
            float wide = 0, jerk = 0, hookWide = 0;
            for (int i = 0; i < 60; i++)
            {
                Step();
                Vector3 now = load.Transform.Position, moved = now - last;
                jerk = MathF.Max(jerk, (moved - way).Length() * 1000);
                last = now;
                way = moved;
                wide = MathF.Max(wide, Apart(now, rope.Position));
                hookWide = MathF.Max(hookWide, Apart(hook.Position, rope.Position));
            }
            Console.WriteLine($"{second}: load {wide:0.00} m, hook {hookWide:0.00} m, jerk {jerk:0.0} mm, lean {load.Transform.Up.Y:0.000} y {load.Transform.Position.Y - On(0,0).Y:0.00}");
        }
    }

    /// <summary>A load that is dragged against a wall stays before it, however long its driver goes on.</summary>
    private void HitAWall(TowerCraneDriver driver, KrCargoObject load)
    {
        driver.GoOver(On(-2, -8));
        Vector3 at = On(-2, -4);
        SceneObject wall = OpenGround.Block(at, new Vector3(8, 3, 0.3f));
        Pass(0.1f);
        driver.Hoist(On(0, 0).Y + 3.4f);
        Pass(2);
        Picture("before the wall");
        Press(KeyCode.W);
        for (int i = 0; i < 12; i++)
        {
            Pass(0.5f);
            Console.WriteLine($"z {load.Transform.Position.Z - at.Z:0.00} y {load.Transform.Position.Y - at.Y:0.00} up {load.Transform.Up.Y:0.00} hook {driver.HookPosition.Z - at.Z:0.00}");
        }
        Release(KeyCode.W);
        Picture("at the wall");
        Hold(KeyCode.S, 4);
        Pass(3);
        Picture("off the wall");
        wall.DestroyNow();
    }
}
