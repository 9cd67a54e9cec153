/*
 * Picks up a pallet with a forklift, measures how high the forks get with it, and sets it down at
 * a marked place. Show lines up machine, pallet and target along x, and a ForkliftDriver does the
 * driving between them. The lift is measured while the pallet is on the forks, so it is proven
 * under load.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Takes a pallet up, lifts it as high as the data sheet says, and puts it down where it shall stand.</summary>
public sealed class LiftsAPallet(KrMachine machine, Action step) : Proof(machine, step)
{
    /// <summary>Metres to which the forks rise.</summary>
    private static readonly Dictionary<KrMachine.MachineID, float> promised = new()
    {
        [KrMachine.MachineID.Ferrod_F80] = 4,
    };

    protected override bool IsMeant => Machine.GetInChildren<KrCargoForkLiftComponent>();

    protected override void Show(Camera camera)
    {
        float lift = PromiseOf(Machine, promised);
        // All in one line: the pallet stands 11 m ahead of the start and the target 18 m.
        Vector3 start = Yard.Middle + new Vector3(-4, 0.05f, -12), target = start + new Vector3(18, 0, 0);
        Machine.SetObject(start, Turn.Euler(0, 90, 0), SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset,
            ResetObjectType.ResetDrive);
        KrCargoManager pieces = KrCargoManager.Instance;
        string uid = pieces.InstantiateCargoObject(Goods.Bricks, start + new Vector3(11, 0, 0), Quaternion.Identity);
        Rest(1.5f);
        KrCargoObject bricks = pieces.GetCargoByUID(uid)!.obj!;
        KrCargoForkLiftComponent forks = Machine.GetInChildren<KrCargoForkLiftComponent>()!;
        var driver = new ForkliftDriver(Machine, Step);
        // Comes in at 90 degrees, the heading with which the machine was set down.
        Check(driver.SlideUnder(bricks, 90), "the forks are under the pallet");
        Press(KeyCode.UpArrow, 12);
        // Asked only after lifting, since forks under a pallet don't yet carry it.
        Check(driver.IsLoaded, "they take it along when they rise");
        // Above the machine's own position, so the height of the yard doesn't count.
        float height = forks.Transform.Position.Y - Machine.GetPosition().Y;
        camera("5 lifts a pallet", new(7, 3, 7), new(0, 2, 1));
        CheckFigure(lift, height, "the height to which it lifts");
        Check(driver.PutDown(target, 90), "the pallet is put down");
        driver.BackOut(90);
        Rest(1);
        // Looked at after backing out, when the forks can't hold it any more. It may miss by less
        // than 0.2 m.
        float missed = CheckStands(bricks, target);
        Figures.Add($"sets down {missed * 100:0} cm beside the place");
        pieces.DestroyCargoObject(uid);
        Step();
    }
}
