/*
 * Measures how far the trolley brings the hook of a tower crane, then has a driver carry a pallet
 * from one place to another. The reach is taken along the ground from the tower to the rope, once
 * the trolley has run out. The pallet is created after that and destroyed at the end, with the
 * hook raised first.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Runs its trolley to the end of the jib, and sets a pallet down where it shall stand.</summary>
public sealed class ReachesWithItsJib(KrMachine machine, Action step) : Proof(machine, step)
{
    private static readonly Dictionary<KrMachine.MachineID, float> promised = new()
    {
        [KrMachine.MachineID.BR_S10_TowerCrane] = 26,
        [KrMachine.MachineID.BR_S81_TowerCrane] = 45,
        [KrMachine.MachineID.BR_S150_TowerCrane] = 58,
    };

    /// <summary>Tower cranes alone stand where they are put.</summary>
    protected override bool IsMeant => Machine.MachineType == KrMachineType.Stationary && Machine.GetInChildren<KrHookMovementComponent>();

    protected override void Show(Camera camera)
    {
        float wanted = PromiseOf(Machine, promised);
        Vector3 place = Yard.Middle + new Vector3(-8, 0.03f, -10);
        Machine.SetObject(place, Quaternion.Identity, SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset,
            ResetObjectType.SetPosition);
        Rest(1);
        // The trolley's state is 1 at the end of the jib, so at 0.9 the control still gets 20.
        Move(90, new Control(KeyCode.W, KeyCode.S, () => (1 - Part("Trolley").state) * 200));
        Transform rope = Machine.GetInChildren<KrHookMovementComponent>()!.Transform;
        Vector3 way = rope.Position - Part("Tower").Transform.Position;
        float reach = new Vector2(way.X, way.Z).Length();
        camera("5 reaches", new(20, 9, 12), new(0, 6, 6));
        CheckFigure(wanted, reach, "its reach");

        KrCargoManager pieces = KrCargoManager.Instance;
        // This is about 13.6 m from the crane's place, and the target about 17.3 m: both lie
        // within the shortest promised reach of 26 m.
        string uid = pieces.InstantiateCargoObject(Goods.Bricks, place + new Vector3(13, 0, -4), Quaternion.Identity);
        Rest(1.5f);
        KrCargoObject bricks = pieces.GetCargoByUID(uid)!.obj!;
        var driver = new TowerCraneDriver(Machine, Step);
        Check(driver.TakeUp(bricks), "its hook takes a pallet");
        Vector3 target = place + new Vector3(17, 0, 3);
        Check(driver.SetDown(target, clear: 3), "the pallet is set down");
        Rest(1);
        float missed = CheckStands(bricks, target);
        Figures.Add($"sets down {missed * 100:0} cm beside the place");
        driver.Hoist(driver.HookPosition.Y + 3);
        pieces.DestroyCargoObject(uid);
        Step();
    }
}
