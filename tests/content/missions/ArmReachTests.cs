using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Content.Tests;

/// <summary>Hints for whoever has put his digger into a place from where the hole can't be dug.</summary>
public sealed class ArmReachTests : FleetFixture
{
    /// <summary>The arm was to be woken where it came to the near half only, and a backhoe has its arm behind it.</summary>
    /// <param name="hole">Metres before the machine to the middle of the hole.</param>
    [Theory]
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, 3.4f, KrText.Hint_wakeArm)] // where the first mission puts it
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, -3.4f, KrText.Hint_wakeArm)]
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, 0.8f, KrText.Hint_backUp)]
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, 5.2f, KrText.Hint_toHole)]
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, -6.2f, KrText.Hint_wakeArm)] // and the second one
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, -8.2f, KrText.Hint_backToHole)]
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, 6.2f, KrText.Hint_turnRound)]
    public void A_digger_is_led_to_where_its_arm_comes_to_the_hole(KrMachine.MachineID id, float hole, KrText told)
    {
        KrMachine digger = Drive(id);
        KrMissionCondition task = Mark(digger, hole);
        LeaveEarth(Enumerable.Range(0, 128 * 128));
        Assert.Equal(told, new DiggingCoach(Vector2.Zero).Decide(task)?.Text);
    }

    /// <summary>On the site, only there is something left to be dug.</summary>
    private static void LeaveEarth(IEnumerable<int> texels)
    {
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(new(5, Ground, 5), out KrTerrain? cell));
        cell.SetPlanarMinHeight(-0.5f, recalculateCondition: false);
        cell.SetConditionIndices([.. texels], TerrainConditionType.HEIGHTS_DOWN, TerrainDataState.NONE, GroundType.NONE,
            showIndicator: false, restoredProgress: 0);
    }

    [Fact]
    public void A_bucket_that_has_come_through_the_hole_is_told_from_one_before_it()
    {
        KrMachine digger = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        KrMissionCondition task = Mark(digger, 4.3f);
        LeaveEarth(Enumerable.Range(0, 128 * 128));
        digger.SetMachineState(KrMachineState.Function1);
        KrMovementComponent stick = digger.machineComponents.OfType<KrMovementComponent>().Single(static part => part.Name == "Stick");
        var bite = new NextBite();
        foreach (bool isBefore in (bool[])[true, false])
        {
            stick.MoveToState(isBefore ? 0.9f : 0);
            Seconds(5);
            bite.Look(task, PlayersDigger.Find(digger)!);
            Assert.Equal(isBefore, bite.IsAhead);
        }
    }

    [Fact]
    public void A_digger_that_has_swung_over_its_truck_is_not_too_far_from_its_hole()
    {
        KrMachine digger = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        KrMissionCondition task = Mark(digger, 4.3f);
        digger.SetMachineState(KrMachineState.Function1);
        Seconds(1);
        Assert.InRange(Aside(), 0, 0.3f);
        KrMovementComponent house = digger.machineComponents.OfType<KrMovementComponent>().First(static part => part.Swings);
        house.MoveToState(house.state + 0.4f);
        Seconds(12);
        Assert.True(Aside() > 1);
        Assert.NotEqual(KrText.Hint_tooFar, new DiggingCoach(Vector2.Zero).Decide(task)?.Text);

        float Aside() => MathF.Abs(digger.MainTransform!.ToLocalPoint(PlayersDigger.Find(digger)!.Pin).X);
    }

    /// <summary>"Swing it over the truck" came with an eighth of a bucket.</summary>
    [Theory, InlineData(0.125f, false), InlineData(0.3f, true)]
    public void A_curled_bucket_is_emptied_only_if_that_is_worth_it(float load, bool isWorthIt)
    {
        KrMachine digger = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        KrMissionCondition task = Mark(digger, 3.4f);
        digger.SetMachineState(KrMachineState.Function1);
        Part(digger, "Boom").MoveToState(0.9f);
        Part(digger, "Bucket").MoveToState(0.05f);
        Seconds(5);
        PlayersDigger.Find(digger)!.Bucket.FillState = load;
        Assert.Equal(isWorthIt, new DiggingCoach(Vector2.Zero).Decide(task)?.Text == KrText.Hint_swingAway);
    }

    /// <summary>"Put the truck beside the marked ground" was said, and nothing showed where.</summary>
    /// <param name="away">Metres to the right of the digger at which the truck is now.</param>
    /// <param name="turn">Degrees by which it will stand turned away from the digger's way.</param>
    [Theory, InlineData(9, 0), InlineData(9, 180), InlineData(-9, 0), InlineData(-9, 180)]
    public void The_place_that_is_marked_for_a_truck_lies_where_a_backhoe_swings_its_bucket(float away, float turn)
    {
        const float Hole = -6.2f, HalfSwing = 82;
        KrMachine digger = Drive(KrMachine.MachineID.Ostrin_B43_Backhoe);
        KrMachine truck = Park(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, digger.GetPosition() + away * digger.MainTransform!.Right);
        KrMissionCondition task = Mark(digger, Hole);
        PlayersDigger arm = PlayersDigger.Find(digger)!;
        Vector3 stand = TruckStand.Find(task, arm, task.Transform.Position, truck).position;
        truck.SetObject(stand, Turn.Euler(0, turn, 0), SetObjectParams.Reset, ResetObjectType.SetPosition);
        Seconds(1);

        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        Vector3 middle = bed.Transform.ToWorldPoint((bed.minBounds + bed.maxBounds) / 2);
        Vector3 way = digger.MainTransform.ToLocalPoint(middle) - digger.MainTransform.ToLocalPoint(arm.Axis);
        Assert.InRange(float.RadiansToDegrees(MathF.Atan2(MathF.Abs(way.X), -way.Z)), 0, HalfSwing);
        Assert.InRange(new Vector2(way.X, way.Z).Length(), 0, arm.Reach);
        Assert.Equal(MathF.Sign(away), MathF.Sign(way.X));
    }

    /// <summary>To swing past a truck doesn't mean that the truck has to be moved.</summary>
    /// <param name="onwards">Metres from what the arm swings about to the middle of the truck's bed, away from the cab.</param>
    /// <param name="end">To which the arm has swung.</param>
    /// <param name="isOut">The truck stands too far round for it.</param>
    [Theory, InlineData(1.3f, 0, false), InlineData(1.3f, 1, false), InlineData(-2, 0, true), InlineData(-2, 1, true)]
    public void An_arm_at_its_end_is_swung_out_only_if_the_truck_lies_beyond_it(float onwards, float end, bool isOut)
    {
        const float Beside = 3.9f;
        KrMachine digger = Drive(KrMachine.MachineID.Ostrin_B43_Backhoe);
        digger.SetMachineState(KrMachineState.Function1);
        Part(digger, "Kingpost").MoveToState(end);
        Seconds(8);
        PlayersDigger arm = PlayersDigger.Find(digger)!;
        Vector3 axis = digger.MainTransform!.ToLocalPoint(arm.Axis);
        Assert.Equal(isOut, arm.IsSwungOut(digger.MainTransform.ToWorldPoint(axis + new Vector3(Beside, 0, -onwards))));
    }

    /// <summary>Curl, pull and lower did nothing to a bucket on its back, and nobody said why.</summary>
    [Theory, InlineData(0.05f, true, false), InlineData(0.95f, false, true)]
    public void An_empty_bucket_that_lies_badly_is_lifted_or_turned(float curl, bool isToBeLifted, bool isToBeTurned)
    {
        KrMachine digger = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        KrMissionCondition task = Mark(digger, 3.4f);
        digger.SetMachineState(KrMachineState.Function1);
        Part(digger, "Bucket").MoveToState(curl);
        Part(digger, "Stick").MoveToState(0.6f);
        Seconds(5);
        Assert.Equal((false, false), Look());
        KrMovementComponent boom = Part(digger, "Boom");
        Push(boom.inputAxis, boom.flipInput ? 1 : -1);
        Seconds(5);
        Push(boom.inputAxis, 0);
        Assert.Equal((isToBeLifted, isToBeTurned), Look());
        boom.MoveToState(0.9f);
        Seconds(5);
        Assert.Equal((false, false), Look());

        (bool, bool) Look()
        {
            PlayersDigger arm = PlayersDigger.Find(digger)!;
            return (arm.IsOnItsBack, arm.Slides);
        }
    }

    /// <summary>"Point the teeth down" did nothing: the ground held the bucket.</summary>
    /// <param name="curl">How far the bucket is open.</param>
    [Theory, InlineData(KrMachine.MachineID.BR_E56_Excavator, 0.05f), InlineData(KrMachine.MachineID.BR_E56_Excavator, 0.25f),
        InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, 0.05f),
        InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, 0.25f)]
    public void Who_lays_the_bucket_on_its_back_is_told_to_open_it_only_where_it_opens(KrMachine.MachineID id, float curl)
    {
        const int MostMoves = 60;
        const float Low = 0.1f;
        KrMachine digger = Drive(id);
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        KrMissionCondition task = Mark(digger, 5);
        digger.SetMachineState(KrMachineState.Function1);
        KrMovementComponent bucket = Part(digger, "Bucket"), boom = Part(digger, "Boom");
        bucket.MoveToState(curl);
        Part(digger, "Stick").MoveToState(0.6f);
        Seconds(8);
        while (PlayersDigger.Find(digger)!.Room > Low) Move(boom, -1, 0.1f);
        var coach = new DiggingCoach(Vector2.Zero);
        for (int i = 0; i < MostMoves; i++)
        {
            KrText? told = coach.Decide(task)?.Text;
            float before = bucket.state;
            if (told == KrText.Hint_liftToOpen) Move(boom, 1, 0.3f);
            else if (told == KrText.Hint_pointDown) Move(bucket, 1, 0.5f);
            else
            {
                Assert.True(i > 0, "it is told nothing at all");
                return;
            }
            Assert.True(told != KrText.Hint_pointDown || bucket.state > before + 0.02f, $"the bucket stays at {before}");
        }
        Assert.Fail("it is never told anything else");

        static void Move(KrMovementComponent part, float way, float seconds)
        {
            Push(part.inputAxis, part.flipInput ? -way : way);
            Seconds(seconds);
            Push(part.inputAxis, 0);
        }
    }

    private static KrMovementComponent Part(KrMachine digger, string name) =>
        digger.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

    /// <summary>"Swing back to the marked ground" was told to somebody whose bucket hung over it.</summary>
    /// <param name="x">The middle of the marked ground. The digger points to x = 5, and what is left lies to its left.</param>
    [Theory, InlineData(5, 3, KrText.Hint_swingABit), InlineData(2.8f, 0.8f, KrText.Hint_swingBack)]
    public void Only_who_is_beside_the_marked_ground_is_sent_back_to_it(float x, float half, KrText told)
    {
        const int Width = 128;
        KrMachine digger = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        KrMissionCondition task = Mark(new Vector3(x, Ground, 8.4f), half);
        LeaveEarth(from row in Enumerable.Range(38, 10) from column in Enumerable.Range(11, 7) select row * Width + column);
        digger.SetMachineState(KrMachineState.Function1);
        var bite = new NextBite();
        KrText? hint = null;
        for (int i = 0; i < 4; i++)
        {
            Seconds(0.3f);
            bite.Look(task, PlayersDigger.Find(digger)!);
            hint = bite.Swing(task)?.Text;
        }
        Assert.Equal(told, hint);
    }

    /// <summary>A square of 1.8 m.</summary>
    private static KrConditionDigging Mark(KrMachine digger, float ahead) =>
        Mark(digger.GetPosition() + digger.MainTransform!.Forward * ahead, half: 0.9f);
}
