/*
 * Tests the crane's hook: marking a piece, taking it, carrying it on a rope and letting it go.
 * Crane builds a truck with a hook and beside it a trigger that tells the hook what is in reach.
 * Tests either mark a piece on the hook itself or send the trigger enter and exit calls with the
 * collider from MarkOf. Press then takes what is marked or lets go what hangs. Frames in between
 * give the rope time to settle and the trigger time to renew its mark.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Game.Tests;

public sealed class HookTests : LiftingFixture
{
    private static KrVehicle Crane(KrMachineCategoryRank ranks = KrMachineCategoryRank.Rank1) => Truck((_, chassis) =>
    {
        var hook = new SceneObject("hook", chassis);
        hook.Transform.LocalPosition = new Vector3(0, 2.2f, 8);
        // Kinematic, so the load cannot pull the hook away and it stays where a test moves it.
        hook.Add<Body>(static body => body.IsKinematic = true);
        hook.Add<KrHookComponent>(part =>
        {
            part.machineState = KrMachineState.Drive;
            part.componentUID = 21;
            part.cargoRank = ranks;
        });
        hook.Add<KrHookTrigger>(part =>
        {
            part.machineState = KrMachineState.Drive;
            part.componentOrder = 1;
            // The hook component must have been added already, as it is looked up on the same
            // object.
            part.hook = hook.Get<KrHookComponent>();
        });
    });

    private static KrHookComponent HookOf(KrMachine machine) => machine.GetInChildren<KrHookComponent>()!;

    [Fact]
    public void A_load_hangs_below_the_hook_and_is_released_only_near_the_ground()
    {
        KrVehicle crane = Crane();
        Drive(crane);
        KrHookComponent hook = HookOf(crane);
        KrCargoObject cargo = Put(Kind("small"), new(0, 0, 8));
        Assert.True(hook.SetTriggeredCargo(cargo));
        // A piece that is already marked is not accepted a second time.
        Assert.False(hook.SetTriggeredCargo(cargo));
        Press();
        Assert.Equal(cargo, hook.ConnectedCargo);
        Assert.True(cargo.IsHooked && crane.hasConnectedHookCargo);

        hook.Transform.Position += new Vector3(0, 2, 0);
        // Gives the load time to follow the hook up and stop swinging before its height is read.
        Frames(200);
        Assert.InRange(cargo.Transform.Position.Y, 11, 12.5f);
        Press();
        // A press high above the ground must be ignored, so the load stays on.
        Assert.True(hook.HasConnectedCargo, "it falls from high up");

        // Leaves the hook 0.2 above where it took the piece, near enough to the ground for the
        // same press to work.
        hook.Transform.Position -= new Vector3(0, 1.8f, 0);
        Frames(200);
        Press();
        Assert.False(hook.HasConnectedCargo);
        Assert.True(cargo.IsFree);
        // Once free the piece must have its own mass of 1 again, whatever it had on the rope.
        Assert.Equal(1, cargo.Body!.Mass);
    }

    /// <summary>The game moves a hook from frame to frame; below a long boom that turns, it is so fast.</summary>
    [Fact]
    public void A_load_keeps_up_with_a_fast_hook()
    {
        const float Fast = 8, Gathers = 4; // m/s, and m/s²
        KrVehicle crane = Crane();
        Drive(crane);
        KrHookComponent hook = HookOf(crane);
        KrCargoObject cargo = Put(Kind("small"), new(0, 0, 8));
        hook.SetTriggeredCargo(cargo);
        hook.Connect(cargo);
        hook.Transform.Position += new Vector3(0, 3, 0);
        Frames(100);
        float rope = hook.motionLimit.Limit, longest = 0;
        for (float time = 0; time < 5; time += Clock.Step)
        {
            // The speed grows by 4 each second up to 8: it is 4 after one second, 8 after two, and
            // stays so for the remaining three.
            hook.Transform.Position += new Vector3(MathF.Min(Fast, Gathers * time) * Clock.Step, 0, 0);
            Frames(1);
            // The rope ends at the top of the piece, which is the trigger's height above its
            // origin.
            Vector3 top = cargo.Transform.ToWorldPoint(new(0, cargo.cargoTrigger!.Size.Y, 0));
            longest = MathF.Max(longest, Vector3.Distance(hook.Transform.Position, top));
        }
        // At its longest the rope must have been taut, but it may stretch by no more than 0.2.
        Assert.InRange(longest, rope, rope + 0.2f);
    }

    /// <summary>The hook comes over the second while it still has the first.</summary>
    [Fact]
    public void Of_two_pieces_side_by_side_each_can_be_taken()
    {
        KrVehicle crane = Crane();
        Drive(crane);
        KrHookTrigger reach = crane.GetInChildren<KrHookTrigger>()!;
        KrCargoObject left = Put(Kind("small"), new(0, 0, 8)), right = Put(Kind("other"), new(1.2f, 0, 8));
        reach.OnTriggerEnter(MarkOf(left));
        reach.OnTriggerEnter(MarkOf(right));
        // The first piece keeps the mark while both are in reach, so the second must wait.
        Assert.True(left.IsTriggered && !right.IsTriggered);
        // The second piece is not announced again. The trigger has to remember it and pass the
        // mark on within the next frames.
        reach.OnTriggerExit(MarkOf(left));
        Frames(2);
        Press();
        Assert.Equal(right, HookOf(crane).ConnectedCargo);
    }

    [Fact]
    public void What_was_just_let_go_can_be_taken_again_at_once()
    {
        KrVehicle crane = Crane();
        Drive(crane);
        KrCargoObject cargo = Put(Kind("small"), new(0, 0, 8));
        crane.GetInChildren<KrHookTrigger>()!.OnTriggerEnter(MarkOf(cargo));
        // Take, let go, take again. The piece was announced once and never left, so letting go
        // must not make the trigger forget it.
        foreach (bool isTaken in new[] { true, false, true })
        {
            Press();
            Assert.Equal(isTaken, HookOf(crane).HasConnectedCargo);
            Frames(2);
        }
    }

    [Fact]
    public void What_came_below_the_hook_while_nobody_sat_in_the_crane_can_be_taken()
    {
        KrVehicle crane = Crane();
        KrCargoObject cargo = Put(Kind("small"), new(0, 0, 8));
        crane.GetInChildren<KrHookTrigger>()!.OnTriggerEnter(MarkOf(cargo));
        // Without a driver nothing is marked, but the contact has to be kept for later, since no
        // new one comes when somebody gets in.
        Assert.False(cargo.IsTriggered);
        Drive(crane);
        Frames(2);
        Press();
        Assert.Equal(cargo, HookOf(crane).ConnectedCargo);
    }

    [Fact]
    public void A_hook_that_was_let_down_onto_a_piece_can_take_it()
    {
        // The offset lifts the middle of the trigger zone four units above the piece's origin.
        string kind = Kind("high", more: static piece => piece.Get<KrCargoObject>()!.triggerOffset = new(0, 4, 0));
        KrCargoObject cargo = Put(kind, new(0, 0, 8));
        var room = (BoxCollider)MarkOf(cargo);
        // The zone must begin at the top of the piece and end where offset and size put it. With a
        // triggerSize.Y of 2 that would be 4 + 1 = 5. If it began higher, a hook lowered right
        // onto the piece would have passed below it.
        float lowest = cargo.triggerOffset.Y + room.Center.Y - room.Size.Y / 2, highest = lowest + room.Size.Y;
        Assert.Equal(cargo.cargoTrigger!.Size.Y, lowest, 0.01f);
        Assert.Equal(cargo.triggerOffset.Y + cargo.triggerSize.Y / 2, highest, 0.01f);
    }

    /// <summary>
    /// The hook's trigger is given this collider, which sits on a child, and not the cargoTrigger
    /// that bed and racks are given.
    /// </summary>
    private static Collider MarkOf(KrCargoObject cargo) => cargo.GetInChildren<KrCargoObjectTrigger>()!.Get<Collider>()!;

    /// <summary>Any common rank is enough for a hook.</summary>
    [Theory]
    [InlineData(KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2, true)]
    [InlineData(KrMachineCategoryRank.Rank1, false)]
    public void A_hook_takes_cargo_of_its_ranks(KrMachineCategoryRank rank, bool isTaken)
    {
        // The hook has Rank2. The first case shares it although it also has Rank1, and the second
        // has nothing in common with it.
        KrVehicle crane = Crane(KrMachineCategoryRank.Rank2);
        Assert.Equal(isTaken, HookOf(crane).SetTriggeredCargo(Put(Kind("piece" + rank, rank: rank), new(0, 0, 8))));
    }

    [Fact]
    public void A_marked_piece_that_is_strapped_down_is_let_alone()
    {
        KrVehicle crane = Crane();
        Drive(crane);
        KrCargoObject cargo = Put(Kind("small"), new(0, 0, 8));
        HookOf(crane).SetTriggeredCargo(cargo);
        // Strapped after it was marked, so the mark has to be withdrawn in the following frames
        // and the press must find nothing.
        cargo.IsFixated = true;
        Frames(2);
        Assert.False(cargo.IsTriggered);
        Press();
        Assert.False(HookOf(crane).HasConnectedCargo);
    }

    [Fact]
    public void A_saved_load_hangs_on_a_rope_of_the_same_length()
    {
        KrVehicle crane = Crane();
        Drive(crane);
        KrHookComponent hook = HookOf(crane);
        KrCargoObject cargo = Put(Kind("small"), new(0, 0, 8));
        hook.SetTriggeredCargo(cargo);
        hook.Connect(cargo);
        Assert.True(hook.HasConnectedCargo);
        // The rope is measured only after the load has come to rest.
        Frames(150);
        Assert.True(hook.HasConnectedCargo);
        float length = hook.motionLimit.Limit;
        string uid = cargo.CargoUID;
        hook.OnStore();
        KrMachineComponentPersistence record = hook.componentData!;
        // The old piece is released and destroyed first; otherwise the restored one would share
        // its identifier with a piece still in the world.
        hook.ForceDisconnect(cargo);
        Cargo.DestroyCargoObject(uid);
        Frames(2);
        hook.componentData = record;
        hook.OnRestore();
        Assert.Equal(uid, hook.ConnectedCargo!.CargoUID);
        // The length has to come from the record, as the hook would otherwise start with a rope
        // that lifts or drops the load.
        Assert.Equal(length, hook.motionLimit.Limit, 0.05f);
    }
}
