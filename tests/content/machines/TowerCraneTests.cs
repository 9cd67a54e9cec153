using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;

namespace Content.Tests;

public sealed class TowerCraneTests : FleetFixture
{
    private const string Bricks = "Pallet_Bricks_01";

    /// <summary>The hook comes to a piece quickly, and comes to rest over it.</summary>
    /// <param name="turn">Degrees from the jib to the piece.</param>
    /// <param name="away">Metres from the crane to the piece.</param>
    [Theory]
    [InlineData(KrMachine.MachineID.BR_S150_TowerCrane, 170, 30)]
    [InlineData(KrMachine.MachineID.BR_S150_TowerCrane, -60, 12)]
    [InlineData(KrMachine.MachineID.BR_S10_TowerCrane, -150, 16)]
    public void Who_follows_the_hints_soon_has_the_hook_over_the_piece(KrMachine.MachineID id, float turn, float away)
    {
        const float Look = 0.1f, ReactsWithin = 0.8f, Longest = 35, RestsFor = 2;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        KrMachine crane = Drive(id);
        crane.SetMachineState(KrMachineState.Function1);
        Seconds(3);
        Transform tower = crane.transformChains[0].transformChain[0];
        Vector3 place = tower.Position + Vector3.Transform(tower.Forward, Turn.Euler(0, turn, 0)) * away;
        KrCargoManager.CargoRef piece = PutCargo(Bricks, place with { Y = Ground + 0.1f }, Quaternion.Identity).cargoRef;
        KrMissionHint[] hints = HookCoach.GoingOverNext(static _ => true, _ => HookCoach.NextMark([piece]));
        string across = Axis("Tower"), along = Axis("Trolley");
        var told = new Queue<string>(Enumerable.Repeat("", (int)(ReactsWithin / Look))); // he does what was said a moment ago
        float time = 0, rests = 0;
        for (; time < Longest && rests < RestsFor; time += Look)
        {
            KrMissionHint? hint = Array.Find(hints, static hint => hint.IsDue(null!));
            told.Enqueue(hint?.Detail!(null!) ?? "");
            string keys = told.Dequeue();
            Push(across, keys.Contains("LeftRight") ? 1 : keys.Contains("LeftLeft") ? -1 : 0);
            Push(along, keys.Contains("LeftUp") ? 1 : keys.Contains("LeftDown") ? -1 : 0);
            Seconds(Look);
            rests = hint is null ? rests + Look : 0;
        }
        Vector3 hook = crane.GetInChildren<KrHookMovementComponent>()!.Transform.Position;
        Assert.True(rests >= RestsFor, $"after {time:0} s the hook is {KrUtil.Distance2d(hook, piece.IndicatorPosition):0.0} m beside it");

        string Axis(string part) => crane.machineComponents.OfType<KrMovementComponent>().Single(p => p.Name == part).inputAxis;
    }
}
