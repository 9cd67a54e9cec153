/*
 * Plays somebody who does just what the hints of LeadsCrane say, and checks that this brings the
 * hook over a piece, or turns a hanging load the right way, in good time. Every tenth of a second
 * the loop asks for the next hint, turns the key named in its Detail into a push on an axis, and
 * lets time run. No hint means that nothing is left to do, and a test passes once that has lasted
 * two seconds without a break. The crane must be in Function1 before the loop begins.
 */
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
        // The tower's forward direction, turned by the given degrees and made as long as the
        // distance: 170 and 30 give a point 30 m away, almost behind the jib. The height is
        // replaced below.
        Vector3 place = tower.Position + Vector3.Transform(tower.Forward, Turn.Euler(0, turn, 0)) * away;
        KrCargoManager.CargoRef piece = PutCargo(Bricks, place with { Y = Ground + 0.1f }, Quaternion.Identity).cargoRef;
        var errand = new LeadsCrane([piece]);
        string across = Axis("Tower"), along = Axis("Trolley");
        // Starts with 0.8 / 0.1 = 8 empty words. As each step adds one and takes one, a hint is
        // obeyed eight steps, or 0.8 seconds, after it was given, and hints that come too late to
        // stop the crane make it overshoot.
        var told = new Queue<string>(Enumerable.Repeat("", (int)(ReactsWithin / Look))); // he does what was said a moment ago
        float time = 0, rests = 0;
        for (; time < Longest && rests < RestsFor; time += Look)
        {
            Word? hint = errand.Next();
            told.Enqueue(hint?.Detail ?? "");
            string keys = told.Dequeue();
            Push(across, keys.Contains("LeftRight") ? 1 : keys.Contains("LeftLeft") ? -1 : 0);
            Push(along, keys.Contains("LeftUp") ? 1 : keys.Contains("LeftDown") ? -1 : 0);
            Seconds(Look);
            // Any new hint starts the count again, so a hook that only swings past the piece
            // doesn't pass.
            rests = hint is null ? rests + Look : 0;
        }
        Vector3 hook = crane.GetInChildren<KrHookMovementComponent>()!.Transform.Position;
        Assert.True(rests >= RestsFor, $"after {time:0} s the hook is {KrUtil.Distance2d(hook, piece.IndicatorPosition):0.0} m beside it");

        // Single throws unless exactly one movement of the crane bears that name.
        string Axis(string part) => crane.machineComponents.OfType<KrMovementComponent>().Single(p => p.Name == part).inputAxis;
    }

    /// <summary>
    /// Either end may come first. Square to its place, the load swings, and he is still told one way only. What fits anyway isn't turned.
    /// </summary>
    /// <param name="heading">Degrees from how its picture lies.</param>
    /// <param name="ways">How many keys he is told.</param>
    [Theory]
    [InlineData(Goods.Truss, 70, 1)]
    [InlineData(Goods.Truss, -80, 1)]
    [InlineData(Goods.Truss, 90, 1)]
    [InlineData(Goods.Truss, 130, 1)]
    [InlineData(Goods.Truss, 175, 0)]
    [InlineData(Goods.Bricks, 90, 0)]
    public void Who_follows_the_hints_turns_a_long_load_as_its_picture_lies(string cargo, float heading, int ways)
    {
        const float Look = 0.1f, Longest = 9, RestsFor = 2, Enough = 0.9f;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        KrMachine crane = Drive(KrMachine.MachineID.BR_S150_TowerCrane);
        crane.SetMachineState(KrMachineState.Function1);
        Seconds(3);
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        // The load is hung 6 m below the hook and already turned by the heading; the picture keeps
        // the rotation it was created with.
        KrCargoObject load = PutCargo(cargo, hook.Transform.Position - 6 * Vector3.UnitY, Turn.Euler(0, heading, 0));
        Assert.True(hook.SetTriggeredCargo(load));
        hook.Connect(load);
        KrConditionDeliverObjects task = new SceneObject("task").Add<KrConditionDeliverObjects>();
        KrConditionDeliverObjectsTrigger picture = new SceneObject("picture").Add<KrConditionDeliverObjectsTrigger>();
        var errand = new LeadsCrane([], place: null, picture);
        var told = new HashSet<string>();
        float rests = 0;
        for (float time = 0; time < Longest && rests < RestsFor; time += Look)
        {
            string key = errand.Next()?.Detail ?? "";
            // A set, so a hint that is repeated counts once. One way only gives 1, being sent back
            // after overshooting gives 2, and a load that fits from the start gives 0.
            if (key.Length > 0) told.Add(key);
            Push(KrInputManager.InputData.AXIS_DPAD_HORIZONTAL, key.Contains("LoadRight") ? 1 : key.Contains("LoadLeft") ? -1 : 0);
            Seconds(Look);
            rests = key.Length > 0 ? 0 : rests + Look;
        }
        Assert.True(rests >= RestsFor, "it turns too slowly");
        Assert.Equal(ways, told.Count);
        // The sign is dropped because either end may point ahead. 0.9 allows about 26 degrees
        // beside the Z axis. Bricks are left out, as they may stay at 90 degrees, where this value
        // is near 0.
        if (cargo == Goods.Truss) Assert.InRange(MathF.Abs(load.Transform.Forward.Z), Enough, 1);
    }
}
