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
    /// <param name="hole">Metres before the machine, or behind it, where a backhoe has its arm.</param>
    [Theory]
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, 3.4f, false, false)] // where the first mission puts it
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, 0.8f, true, false)]
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, 5.2f, false, true)]
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, -6.2f, false, false)] // and the second one
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, -6.9f, false, true)]
    public void A_digger_stands_neither_on_its_hole_nor_out_of_reach(KrMachine.MachineID id, float hole, bool isInTheWay, bool isTooFar)
    {
        KrMachine digger = Drive(id);
        KrMissionCondition task = Mark(digger, hole);
        Assert.Equal((isInTheWay, isTooFar), (ArmReach.IsInTheWay(task), ArmReach.IsTooShortForAll(task)));
    }

    [Theory]
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, 6.2f, true)]
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe, -6.2f, false)]
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, 3.4f, false)]
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator, -3.4f, false)]
    public void Only_a_backhoe_has_to_turn_its_back_on_the_hole(KrMachine.MachineID id, float hole, bool isTurnedAway) =>
        Assert.Equal(isTurnedAway, ArmReach.IsTurnedAway(Mark(Drive(id), hole)));

    [Fact]
    public void A_bucket_that_has_come_through_the_hole_is_told_from_one_before_it()
    {
        KrMachine digger = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        KrMissionCondition task = Mark(digger, 4.3f);
        digger.SetMachineState(KrMachineState.Function1);
        KrMovementComponent stick = digger.machineComponents.OfType<KrMovementComponent>().Single(static part => part.Name == "Stick");
        stick.MoveToState(0.9f);
        Seconds(5);
        Assert.False(ArmAim.MissesMarks(task));
        stick.MoveToState(0);
        Seconds(5);
        Assert.True(ArmAim.MissesMarks(task));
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
        Assert.False(ArmReach.IsTooShortForAll(task));

        float Aside() => MathF.Abs(digger.MainTransform!.ToLocalPoint(ArmReach.FindBucket(digger)!.Transform.Position).X);
    }

    /// <summary>"Swing it over the truck" came with an eighth of a bucket.</summary>
    [Theory, InlineData(0.125f, false), InlineData(0.3f, true)]
    public void A_curled_bucket_is_emptied_only_if_that_is_worth_it(float load, bool isWorthIt)
    {
        KrMachine digger = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        KrMachineManager.Instance.GetMachineData(digger.data.machineID).machineInstance = digger;
        KrMissionCondition task = Mark(digger, 3.4f);
        digger.SetMachineState(KrMachineState.Function1);
        Part(digger, "Bucket").MoveToState(0.05f);
        Seconds(5);
        ArmReach.FindBucket(digger)!.FillState = load;
        var bites = new Bites(Digger.Excavator(KrMachine.MachineID.Kobbin_E05_CompactExcavator), default);
        Assert.Equal(isWorthIt, bites.HasLoad(task));
    }

    /// <summary>"Put the truck beside the marked ground" was said, and nothing showed where.</summary>
    /// <param name="away">Metres to the right of the digger at which the truck is now.</param>
    /// <param name="turn">Degrees by which it will stand turned away from the digger's way.</param>
    [Theory, InlineData(9, 0), InlineData(9, 180), InlineData(-9, 0), InlineData(-9, 180)]
    public void The_place_that_is_marked_for_a_truck_lies_where_a_backhoe_swings_its_bucket(float away, float turn)
    {
        const float Hole = -6.2f, HalfSwing = 82;
        Digger backhoe = Digger.Backhoe(KrMachine.MachineID.Ostrin_B43_Backhoe);
        KrMachine digger = Drive(backhoe.Machine);
        KrMachine truck = Park(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, digger.GetPosition() + away * digger.MainTransform!.Right);
        foreach (KrMachine machine in new[] { digger, truck })
            KrMachineManager.Instance.GetMachineData(machine.data.machineID).machineInstance = machine;
        KrMissionCondition task = Mark(digger, Hole);
        Vector3 stand = TruckStand.Find(task, backhoe, default, truck.data.machineID).position;
        truck.SetObject(stand, Turn.Euler(0, turn, 0), SetObjectParams.Reset, ResetObjectType.SetPosition);
        Seconds(1);

        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        Vector3 middle = bed.Transform.ToWorldPoint((bed.minBounds + bed.maxBounds) / 2);
        (Vector3 axis, float reach) = ArmReach.Swing(digger, ArmReach.FindBucket(digger)!)!.Value;
        Vector3 way = digger.MainTransform.ToLocalPoint(middle) - digger.MainTransform.ToLocalPoint(axis);
        Assert.InRange(float.RadiansToDegrees(MathF.Atan2(MathF.Abs(way.X), -way.Z)), 0, HalfSwing);
        Assert.InRange(new Vector2(way.X, way.Z).Length(), 0, reach);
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
        Digger backhoe = Digger.Backhoe(KrMachine.MachineID.Ostrin_B43_Backhoe);
        KrMachine digger = Drive(backhoe.Machine);
        KrMachineManager.Instance.GetMachineData(backhoe.Machine).machineInstance = digger;
        digger.SetMachineState(KrMachineState.Function1);
        Part(digger, "Kingpost").MoveToState(end);
        Seconds(8);
        Vector3 axis = digger.MainTransform!.ToLocalPoint(ArmReach.Swing(digger, ArmReach.FindBucket(digger)!)!.Value.Axis);
        Vector3 bed = digger.MainTransform.ToWorldPoint(axis + new Vector3(Beside, 0, -onwards));
        float? aside = When.Aside(backhoe, bed);
        Assert.Equal(isOut, When.SwungOut(backhoe, _ => aside)(null!));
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
        var ground = new BucketOnGround();
        Assert.Equal((false, false), (ground.IsOnItsBack(task), ground.Slides(task)));
        KrMovementComponent boom = Part(digger, "Boom");
        Push(boom.inputAxis, boom.flipInput ? 1 : -1);
        Seconds(5);
        Push(boom.inputAxis, 0);
        Assert.Equal((isToBeLifted, isToBeTurned), (ground.IsOnItsBack(task), ground.Slides(task)));
        boom.MoveToState(0.9f);
        Seconds(5);
        Assert.Equal((false, false), (ground.IsOnItsBack(task), ground.Slides(task)));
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
        KrDiggingComponent shovel = ArmReach.FindBucket(digger)!;
        bucket.MoveToState(curl);
        Part(digger, "Stick").MoveToState(0.6f);
        Seconds(8);
        while (shovel.Transform.Position.Y - ArmAim.LengthOf(shovel) > Ground + Low) Move(boom, -1, 0.1f);
        var ground = new BucketOnGround();
        for (int i = 0; i < MostMoves; i++)
        {
            KrText? told = ground.Fill(task)?.Text;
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

    /// <summary>The arm was to be woken where it came to the near half only.</summary>
    [Theory]
    [InlineData(3.4f, false, false)]
    [InlineData(5.2f, true, false)]
    [InlineData(0.8f, false, true)]
    public void The_arm_is_woken_where_most_of_the_hole_is_in_reach(float hole, bool isToComeCloser, bool isToMakeRoom)
    {
        KrMachine digger = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        KrMissionCondition task = Mark(digger, hole);
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(task.Transform.Position, out KrTerrain? cell));
        cell.SetPlanarMinHeight(-0.5f, recalculateCondition: false);
        cell.SetConditionIndices([.. Enumerable.Range(0, 128 * 128)], TerrainConditionType.HEIGHTS_DOWN, TerrainDataState.NONE,
            GroundType.NONE, showIndicator: false, restoredProgress: 0);
        Assert.Equal((isToComeCloser, isToMakeRoom), (NextBite.IsToComeCloser(task), NextBite.IsToMakeRoom(task)));
    }

    /// <summary>"Swing back to the marked ground" was told to somebody whose bucket hung over it.</summary>
    /// <param name="x">The middle of the marked ground. The digger points to x = 5, and what is left lies to its left.</param>
    [Theory, InlineData(5, 3, KrText.Hint_swingABit), InlineData(2.8f, 0.8f, KrText.Hint_swingBack)]
    public void Only_who_is_beside_the_marked_ground_is_sent_back_to_it(float x, float half, KrText told)
    {
        const int Width = 128;
        KrMachine digger = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        KrMissionCondition task = Mark(new Vector3(x, Ground, 8.4f), half);
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(task.Transform.Position, out KrTerrain? cell));
        cell.SetPlanarMinHeight(-0.5f, recalculateCondition: false);
        int[] left = [.. from row in Enumerable.Range(38, 10) from column in Enumerable.Range(11, 7) select row * Width + column];
        cell.SetConditionIndices(left, TerrainConditionType.HEIGHTS_DOWN, TerrainDataState.NONE, GroundType.NONE, showIndicator: false,
            restoredProgress: 0);
        digger.SetMachineState(KrMachineState.Function1);
        Func<KrMissionCondition, Word?> swing = NextBite.SwingingBack();
        KrText? hint = null;
        for (int i = 0; i < 4; i++)
        {
            Seconds(0.3f);
            hint = swing(task)?.Text;
        }
        Assert.Equal(told, hint);
    }

    /// <summary>A square of 1.8 m.</summary>
    private static KrConditionDigging Mark(KrMachine digger, float ahead) =>
        Mark(digger.GetPosition() + digger.MainTransform!.Forward * ahead, half: 0.9f);
}
