using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.Missions;
using Kr.Content.Missions.Lessons;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

// A crane's bucket, which a mixer fills.
public sealed partial class MachineHintTests
{
    private const string Bucket = "ConcreteBucket01";

    /// <summary>Only the drum counted, and that holds several buckets: he was told to go on pouring.</summary>
    [Theory, InlineData(0.5f, KrText.Hint_chuteAtRear), InlineData(1, KrText.Crane_seat)]
    public void Who_has_filled_the_bucket_changes_to_the_crane(float filled, KrText expected)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(Ostrin_T66_Mixer_8x6);
        machine.concreteGatherer!.FillState = 0.7f;
        PutBucket(ahead: 5, filled);
        Assert.Equal(expected, Told(PouringAt(ahead: 5), Forms(height: 6)));
    }

    /// <summary>
    /// He was told to back up wherever he stood, and to fold the chute out, which then hung lower than the bucket's rim. Whoever had backed
    /// up a little too far beside the bucket was told to turn round, though only whoever has come in forwards has to.
    /// </summary>
    [Theory, InlineData(0, 12, false, KrText.Hint_chuteAtRear), InlineData(1, -14, false, KrText.Bucket_swingChute),
        InlineData(2.5f, -5.5f, false, KrText.Hint_chuteTooFar), InlineData(2.5f, -5.5f, false, KrText.Hint_chuteAtRear, true),
        InlineData(-4, -16, false, KrText.Bucket_swingChute), InlineData(8, -7, false, KrText.Hint_chuteTooFar),
        InlineData(1, -14, true, KrText.Bucket_chuteIn)]
    public void Who_fills_the_bucket_with_a_mixer_is_told_which_way_to_drive(
        float aside, float ahead, bool isOut, KrText expected, bool looksIn = false)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(Ostrin_T66_Mixer_8x6);
        machine.concreteGatherer!.FillState = 0.7f;
        if (isOut) machine.concretePouringComponents[0].Extension!.ToggleExtension();
        Seconds(1);
        PutBucket(ahead, filled: 0, aside);
        KrMissionCondition task = Forms(height: 6);
        if (!looksIn) task.Transform.Rotation = Turn.Euler(0, 180, 0);
        Assert.Equal(expected, Told(PouringAt(looksIn ? ahead : -ahead), task));
    }

    /// <summary>It stayed where the bucket had stood at first: who backed into it hit the bucket, or was told to drive again.</summary>
    [Fact]
    public void The_place_for_the_mixer_is_painted_right_before_the_bucket_wherever_a_crane_has_set_it_down()
    {
        const float Planned = -14, Aside = 0.8f, Ahead = -14.6f;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(Ostrin_T66_Mixer_8x6);
        machine.concreteGatherer!.FillState = 0.7f;
        Seconds(1);
        PutBucket(Ahead, filled: 0, Aside);
        KrMissionCondition task = Forms(height: 6);
        var coach = (KrActionCoach)PouringAt(Planned).Build(new SceneObject("coach"), null!);
        List<Vector3> corners = coach.guide!.Look(task)!.Value.Stand!();
        Assert.Equal(Aside, corners.Average(static corner => corner.X), 0.01f);
        Assert.InRange(Ahead - corners.Max(static corner => corner.Z), 0.6f, 1);
    }

    /// <summary>Both keys were named, and from its end the chute goes only one way: never round past the cab.</summary>
    /// <param name="angle">Radians from straight back to the truck's right.</param>
    /// <param name="isOut">Forms are filled over the whole chute, and a bucket over the folded one.</param>
    [Theory, InlineData(-0.6f, false), InlineData(0.6f, false), InlineData(-1.65f, true), InlineData(1.65f, true)]
    public void Who_swings_the_chute_as_told_brings_it_over_the_bucket_or_forms(float angle, bool isOut)
    {
        const int MostMoves = 60;
        const float Over = 0.4f;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(Ostrin_T66_Mixer_8x6);
        machine.concreteGatherer!.FillState = 0.7f;
        if (isOut) machine.concretePouringComponents[0].Extension!.ToggleExtension();
        Seconds(1);
        KrMovementComponent chute = Part("Chute");
        Vector3 hinge = chute.Transform.Position;
        Transform end = machine.concretePouringComponents[0].Transform;
        Vector3 place = hinge + KrUtil.Distance2d(end.Position, hinge) * new Vector3(MathF.Sin(angle), 0, -MathF.Cos(angle));
        Vector2 onSite = (place - machine.GetPosition()).OnMap();
        if (!isOut) PutCargo(Bucket, place with { Y = machine.GetPosition().Y + 0.2f }, Quaternion.Identity);
        KrMissionCondition task = isOut ? Forms(height: 0.2f, onSite.Y, onSite.X, size: 2) : Forms(height: 6);
        Act pouring = isOut ? PouringCoach.Pouring(onSite, Plant) : PouringAt(ahead: -6);
        var coach = (KrActionCoach)pouring.Build(new SceneObject("coach"), null!);
        for (int i = 0; i < MostMoves && KrUtil.Distance2d(end.Position, place) > Over; i++)
        {
            Word hint = coach.guide!.Look(task)!.Value;
            if (hint.Text == KrText.Hint_pour) return;
            Assert.Equal(KrText.Hint_chuteOver, hint.Text);
            Push(chute.inputAxis, hint.Detail.Contains("RightRight") ? 1 : -1);
            Seconds(0.2f);
            Push(chute.inputAxis, 0);
        }
        Assert.InRange(KrUtil.Distance2d(end.Position, place), 0, Over);
    }

    [Theory, InlineData(4.5f, 4, false, KrText.Hint_chuteOut), InlineData(4.5f, 4, true, KrText.Hint_driveOn),
        InlineData(9, -7, true, KrText.Hint_chuteTooFar), InlineData(0, -14, true, KrText.Hint_swingChute),
        InlineData(0, -5, true, KrText.Hint_driveOn), InlineData(0, 12, true, KrText.Hint_chuteAtRear)]
    public void Who_fills_boards_with_a_mixer_is_told_which_way_to_drive(float aside, float ahead, bool isOut, KrText expected)
    {
        machine = Drive(Ostrin_T66_Mixer_8x6);
        machine.concreteGatherer!.FillState = 0.7f;
        if (isOut) machine.concretePouringComponents[0].Extension!.ToggleExtension();
        Seconds(1);
        Assert.Equal(expected, Told(PouringCoach.Pouring(new(aside, ahead), Plant), Forms(0.2f, ahead, aside)));
    }

    /// <summary>"Swing on" stayed though only the far side was empty, to which no chute swings.</summary>
    /// <param name="gap">Metres from the boards to the truck's chute, beyond what that needs.</param>
    [Theory, InlineData(0, false, KrText.Hint_everyCorner), InlineData(0, true, KrText.Hint_driveRound),
        InlineData(0.9f, true, KrText.Hint_swingChute)]
    public void Who_has_filled_all_that_the_chute_reaches_drives_round(float gap, bool isNearHalfFull, KrText expected)
    {
        const float Size = 10;
        KrLayerManager.Instance.solidObjects |= KrLayerManager.Mask(KrLayer.PavingGround);
        machine = Drive(Ostrin_T66_Mixer_8x6);
        machine.concreteGatherer!.FillState = 0.7f;
        KrConcretePouringComponent outlet = machine.concretePouringComponents[0];
        outlet.Extension!.ToggleExtension();
        Part("Chute").MoveToState(0.5f); // straight back
        Seconds(15);
        float edge = Part("Chute").Transform.Position.Z - machine.GetPosition().Z - gap, middle = edge - Size / 2;
        var task = (KrConditionConcrete)Forms(0.2f, middle, aside: 0, Size);
        if (isNearHalfFull) FillNearHalf(task.Forms[0], isBehind: true);
        outlet.EnablePouring(true);
        Seconds(0.5f);
        Assert.Equal(expected, Told(PouringCoach.Pouring(new(0, middle), Plant), task));
    }

    /// <summary>He was told to pour while he still drove, far from the bucket: the menu had no such entry.</summary>
    [Theory, InlineData(90, KrText.Hint_cargoToSite), InlineData(16, KrText.Hint_legs)]
    public void Who_fills_the_bucket_with_a_pump_is_led_as_over_forms(float ahead, KrText expected)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_KR_ConcretePump);
        machine.concreteGatherer!.FillState = 1;
        PutBucket(ahead, filled: 0);
        Assert.Equal(expected, Told(PouringAt(ahead), Forms(height: 6)));
        if (expected != KrText.Hint_legs) return;
        machine.CycleThroughMachineStates();
        Seconds(14);
        Assert.Equal(KrText.Hint_raisePump, Told(PouringAt(ahead), Forms(height: 6)));
    }

    /// <summary>Any crane was to be set on its legs where it stood, even without concrete, and to reach for a bucket far away.</summary>
    [Theory, InlineData(12, 0, KrText.Bucket_mixer), InlineData(12, 1, KrText.Hint_craneReady), InlineData(90, 1, KrText.Hint_craneToSite)]
    public void A_crane_is_set_up_where_it_reaches_a_bucket_with_concrete(float ahead, float filled, KrText expected)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        PutBucket(ahead, filled);
        Assert.Equal(expected, Told(PouringAt(ahead), Forms(height: 14)));
    }

    /// <summary>"Move it about" always named the same two keys. They led out of the form, and out there still farther away.</summary>
    /// <param name="ahead">Metres from the hook out to the form's middle.</param>
    /// <param name="isNearHalfFull">Concrete is only missing in the other half.</param>
    [Theory, InlineData(1, false, KrText.Hint_fills, ""), InlineData(1, true, KrText.Crane_poursOn, "LeftUp"),
        InlineData(4, false, KrText.Crane_poursBack, "LeftUp"), InlineData(-4, false, KrText.Crane_poursBack, "RightUp")]
    public void Who_pours_from_a_bucket_is_led_to_where_concrete_is_missing(float ahead, bool isNearHalfFull, KrText expected, string key)
    {
        KrCargoObject bucket = LiftBucket(filled: 0.8f);
        Vector3 place = bucket.Transform.Position - machine.GetPosition();
        var task = (KrConditionConcrete)Forms(height: 1, place.Z + ahead, place.X);
        if (isNearHalfFull) FillNearHalf(task.Forms[0]);
        Seconds(0.2f);
        bucket.ConcretePouringComponent!.EnablePouring(true);
        CheckTold(expected, key, PouringAt(place.Z + ahead), task);
    }

    /// <summary>He was told to bring the load over its place, and looked for that in the form.</summary>
    [Fact]
    public void An_empty_bucket_on_the_hook_has_to_go_back_to_be_filled()
    {
        Vector3 place = LiftBucket(filled: 0).Transform.Position - machine.GetPosition();
        CheckTold(KrText.Bucket_back, "RightUp", PouringAt(place.Z - 4), Forms(height: 1, place.Z));
    }

    /// <summary>In the lesson, the game looked for the outlet of a pallet.</summary>
    [Fact]
    public void Who_has_taken_something_else_than_the_bucket_sets_it_down()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        LiftBricks();
        KrMissionCondition task = Forms(height: 1, away: 10);
        Assert.Equal(KrText.Hint_notWanted, Told(CraneCoach.Pouring(Bucket, new(0, 10)), task));
        Assert.Equal(KrText.Hint_notWanted, Told(PouringAt(ahead: 10), task));
    }

    private static void CheckTold(KrText expected, string key, Act act, KrMissionCondition task)
    {
        Word hint = HintOf(act, task);
        Assert.Equal(expected, hint.Text);
        Assert.Contains(key, hint.Detail);
    }

    private KrCargoObject LiftBucket(float filled)
    {
        KrLayerManager.Instance.solidObjects |= KrLayerManager.Mask(KrLayer.PavingGround);
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        KrCargoObject bucket = Lift(Bucket).ConnectedCargo!;
        bucket.SetFillstate(filled);
        return bucket;
    }

    /// <summary>The surface begins on the side of the street.</summary>
    /// <param name="isBehind">The player's machine stands beyond the form, seen from the street.</param>
    private static void FillNearHalf(KrConcreteLogicParent form, bool isBehind = false)
    {
        var heights = new List<float>();
        form.GetStorableHeightData(heights);
        for (int i = 0; i < heights.Count / 2; i++) heights[isBehind ? heights.Count - 1 - i : i] = form.localTargetHeight;
        int first = 0;
        form.RestoreHeightData(heights, ref first);
    }

    private static Act PouringAt(float ahead) => BucketCoach.Pouring(new(0, ahead), Bucket, new(0, ahead), Plant);

    private void PutBucket(float ahead, float filled, float aside = 0) =>
        PutCargo(Bucket, machine.GetPosition() + new Vector3(aside, 0.2f, ahead), Quaternion.Identity).SetFillstate(filled);
}
