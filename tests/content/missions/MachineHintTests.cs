using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

/// <summary>What a player is told fits the machine in which he sits, and what it can do from where it stands.</summary>
public sealed partial class MachineHintTests : FleetFixture
{
    private const string Bricks = "Pallet_Bricks_01", Planks = "Pallet_Wood_01", Plant = "GravelPlantEVO1";

    private KrMachine machine = null!;

    /// <summary>A pump was told to back up to a roof until it stood before the house.</summary>
    [Theory, InlineData(25, 9, KrText.Hint_legs), InlineData(90, 9, KrText.Hint_pumpToSite), InlineData(25, 50, KrText.Hint_longerBoom)]
    public void A_pump_works_from_as_far_as_its_boom_reaches(float away, float height, KrText expected)
    {
        machine = Drive(DROVIK_VS_41M_ConcretePump);
        machine.concreteGatherer!.FillState = 1;
        Assert.Equal(expected, Told(PouringCoach.Pouring(new(0, away), Plant), Forms(height, away)));
        if (expected != KrText.Hint_legs) return;
        machine.CycleThroughMachineStates();
        Seconds(14);
        Assert.Equal(KrText.Hint_raisePump, Told(PouringCoach.Pouring(new(0, away), Plant), Forms(height, away)));
        Assert.Equal(KrText.Hint_driveOff, Told(PouringCoach.Pouring(new(0, 90), Plant), Forms(height, away: 90)));
    }

    /// <summary>"Fold the boom" stayed until that had come down, as if nothing had been done.</summary>
    [Fact]
    public void A_pump_that_folds_its_boom_needs_nothing_but_time()
    {
        machine = Drive(DROVIK_VS_41M_ConcretePump);
        machine.concreteGatherer!.FillState = 1;
        machine.CycleThroughMachineStates();
        Seconds(14);
        Part("PumpArm1").MoveToState(0.5f);
        Seconds(15);
        KrMissionCondition farAway = Forms(height: 9, away: 90);
        Assert.Equal(KrText.Hint_foldPump, Told(PouringCoach.Pouring(new(0, 90), Plant), farAway));
        machine.GetInChildren<KrAutoInputComponent>()!.ToggleAutoInput();
        Seconds(1);
        Assert.Equal(KrText.autoRetractingComponents, Told(PouringCoach.Pouring(new(0, 90), Plant), farAway));
        Seconds(30);
        Assert.Equal(KrText.Hint_driveOff, Told(PouringCoach.Pouring(new(0, 90), Plant), farAway));
    }

    /// <summary>
    /// "Put the legs out" was said between a wall and a fence, where they couldn't slide out; and then that the ground wasn't firm.
    /// </summary>
    /// <param name="fence">Metres beside the truck's middle; 0 without one.</param>
    /// <param name="ramp">Metres by which the wheels stand higher than the ground beside them.</param>
    [Theory, InlineData(0, 0, true), InlineData(3.5f, 0, true), InlineData(2.2f, 0, false), InlineData(-2.2f, 0, false),
        InlineData(0, 0.06f, true), InlineData(0, 0.4f, false)]
    public void A_pump_is_set_on_its_legs_only_where_all_find_firm_ground(float fence, float ramp, bool isFirm)
    {
        machine = Drive(DROVIK_VS_41M_ConcretePump);
        machine.concreteGatherer!.FillState = 1;
        Vector3 place = machine.GetPosition() with { Y = Ground };
        if (fence != 0) PutBox(place + new Vector3(fence, 0.5f, 0), new(0.1f, 1, 14));
        if (ramp > 0) PutBox(place + new Vector3(0, ramp / 2, 0), new(3, ramp, 16));
        machine.SetObject(place + new Vector3(0, ramp + 0.05f, 0), Quaternion.Identity, SetObjectParams.Reset,
            ResetObjectType.SetPosition);
        Seconds(3);
        KrText reason = fence != 0 ? KrText.legBarred : KrText.legWithoutGround;
        KrText expected = isFirm ? KrText.Hint_legs : reason;
        Assert.Equal(expected, Told(PouringCoach.Pouring(new(0, 25), Plant), Forms(9, 25)));
        Assert.Equal(isFirm, LegRoom.IsAt(machine, LegRoom.OnWheels(machine, new(place, Quaternion.Identity))));
        List<string> told = [];
        KrUIWindowController.Requested += Note;
        machine.CycleThroughMachineStates();
        Seconds(14);
        KrUIWindowController.Requested -= Note;
        Assert.Equal(isFirm, machine.isStabilized);
        string[] reasons = [KrText.legBarred.Translate(), KrText.legWithoutGround.Translate()];
        Assert.Equal(isFirm ? [] : [reason.Translate()], told.Intersect(reasons));

        void Note(KrUIWindowData window) => told.Add(((KrUIMessageWindow.KrUIMessageWindowData)window).messageText);
    }

    /// <summary>"The legs are moving. Wait a moment" stood over "Something is in the way of a leg. Drive away from it".</summary>
    [Fact]
    public void While_legs_that_met_something_come_in_again_nothing_but_the_reason_is_told()
    {
        new SceneObject("UI").Add<KrUIManager>();
        Seconds(1);
        KrUIManager.CloseStartMenu();
        machine = Drive(DROVIK_VS_41M_ConcretePump);
        machine.concreteGatherer!.FillState = 1;
        PutBox(machine.GetPosition() with { Y = Ground } + new Vector3(2.2f, 0.5f, 0), new(0.1f, 1, 14));
        KrMissionCondition task = Forms(9, 25);
        var coach = (KrActionCoach)PouringCoach.Pouring(new(0, 25), Plant).Build(new SceneObject("coach"), null!);
        machine.CycleThroughMachineStates();
        var told = new HashSet<KrText?>();
        for (int i = 0; i < 140; i++)
        {
            Seconds(0.1f);
            if (machine.StabilizersMoving && !machine.StabilizersComeOut) told.Add(coach.Next(task)?.Text);
        }
        Assert.Equal([null], told);
    }

    /// <summary>Who had rolled two metres too far, and stood a little aside, was sent out of the lane to come in anew.</summary>
    /// <param name="aside">Metres from the bed's side to the chute.</param>
    /// <param name="behind">Metres from its tail to the chute.</param>
    [Theory, InlineData(1, -1, null), InlineData(1, 2, KrText.Hint_chuteBehind), InlineData(1, -7, KrText.Hint_chuteAhead),
        InlineData(3, 0, KrText.Hint_chuteBeside)]
    public void Who_has_missed_a_chute_is_told_the_shortest_way_below_it(float aside, float behind, KrText? expected)
    {
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        KrBulkCargoComponent bed = machine.GetInChildren<KrBulkCargoComponent>()!;
        Vector3 mouth = bed.Transform.ToWorldPoint(new(bed.maxBounds.X + aside, 5, bed.minBounds.Z - behind));
        Assert.Equal(expected, ChuteCoach.Under(mouth, bed)?.Text);
    }

    private static void PutBox(Vector3 middle, Vector3 size)
    {
        var box = new SceneObject("box");
        box.Transform.Position = middle;
        box.Add<BoxCollider>(collider => collider.Size = size);
    }

    /// <summary>The player was told to move an arm that was at its end already.</summary>
    [Theory, InlineData(0.8f, 1, 1, 24), InlineData(0.95f, 1, 0.6f, 26), InlineData(0.6f, 1, 0.9f, 20)]
    public void Who_moves_the_arms_that_are_named_brings_the_hose_over_the_boards(float first, float second, float others, float away)
    {
        const int MostMoves = 100;
        const float Over = 1;
        machine = Drive(DROVIK_VS_41M_ConcretePump);
        machine.concreteGatherer!.FillState = 1;
        machine.CycleThroughMachineStates();
        Seconds(14);
        Part("PumpArm1").MoveToState(first);
        Seconds(20);
        Part("PumpArm2").MoveToState(second);
        Part("PumpArm3").MoveToState(others);
        Part("PumpArm4").MoveToState(others);
        Seconds(20);
        KrConcretePouringComponent outlet = machine.concretePouringComponents[0];
        float side = MathF.Sign(outlet.raycastTransform!.Position.Z - machine.transformChains[0].transformChain[0].Position.Z);
        KrMissionCondition task = Forms(6, side * away);
        var coach = (KrActionCoach)PouringCoach.Pouring(new(0, side * away), Plant).Build(new SceneObject("coach"), null!);
        Assert.True(Missing() > 3);
        for (int i = 0; i < MostMoves && Missing() > Over; i++)
        {
            Word hint = coach.guide!.Look(task)!.Value;
            Assert.Equal(KrText.Hint_hoseOut, hint.Text);
            Follow(hint.Detail);
        }
        Assert.InRange(Missing(), 0, Over);

        float Missing() => MathF.Abs(outlet.raycastTransform.Position.Z - machine.GetPosition().Z - side * away);
    }

    /// <summary>Pushes the stick that a hint names, for a moment.</summary>
    private void Follow(string detail)
    {
        KrMovementComponent arm = Part($"PumpArm{detail[0]}");
        bool isRaised = arm.Name == "PumpArm3" ? detail.Contains("RightRight") : detail.Contains("Up");
        float before = arm.state;
        Push(arm.inputAxis, isRaised ? 1 : -1);
        Seconds(0.5f);
        Push(arm.inputAxis, 0);
        Assert.True(isRaised ? arm.state > before : arm.state < before, $"{detail} does nothing: {before} to {arm.state}");
    }

    [Fact]
    public void A_mixer_backs_up_to_the_boards()
    {
        machine = Drive(Ostrin_T66_Mixer_8x6);
        machine.concreteGatherer!.FillState = 1;
        Assert.Equal(KrText.Hint_toBoards, Told(PouringCoach.Pouring(new(0, 20), Plant), Forms(0.2f)));
    }

    /// <summary>The mixer's driver was sent to back up to boards that lay on a roof.</summary>
    [Fact]
    public void Who_has_only_a_chute_is_told_to_take_a_pump_to_a_roof()
    {
        machine = Drive(Ostrin_T66_Mixer_8x6);
        machine.concreteGatherer!.FillState = 1;
        Assert.Equal(KrText.Hint_pumpOrBucket, Told(PouringCoach.Pouring(new(0, 20), Plant), Forms(9)));
    }

    /// <summary>The first arm clears the roof, and the others reach out over it.</summary>
    [Theory, InlineData(0.2f, float.PositiveInfinity, 17, 20), InlineData(5, 5, 15, 18), InlineData(30, 5, 0, 0)]
    public void The_boom_goes_over_the_wall_that_carries_the_boards(float up, float wall, float least, float most) =>
        Assert.InRange(new PumpReach([6.9f, 6.6f, 6.3f], Hose: 2.1f).Over(up, wall), least, most);

    private KrMissionCondition Forms(float height, float away = 0, float aside = 0, float size = 4)
    {
        KrConditionConcrete forms = new SceneObject("forms").Add<KrConditionConcrete>(forms =>
        {
            forms.offset = new(0, height, 0);
            forms.concreteTemplate = new Template("Forms", Slab.Box(0.2f, new(aside, away), width: size, depth: size).Build);
        });
        forms.Transform.Position = machine.GetPosition();
        forms.InitCondition(new KrMissionConditionRestoreData());
        return forms;
    }

    /// <summary>
    /// With a load on its hook it was told to drive to the site, and to get ready where it reached nothing. It can't carry along what
    /// lies elsewhere.
    /// </summary>
    [Theory, InlineData(26, 10, KrText.Hint_craneReady),
        InlineData(90, 86, KrText.Hint_craneToSite), InlineData(90, 10, KrText.Hint_goodsTruck)]
    public void A_mobile_crane_works_from_where_it_reaches_piece_and_place(float slot, float piece, KrText expected)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        PutBricks(machine.GetPosition() + new Vector3(0, 0.2f, piece));
        KrMissionCondition task = Wants(slot);
        Act coach = SettingCoach.Setting(new(0, slot), KrText.Hint_takeUp, seller: new Vector3(1));
        Assert.Equal(expected, Told(coach, task));
        if (expected != KrText.Hint_craneReady) return;
        KrHookComponent hook = LiftBricks();
        Assert.Contains(Told(coach, task), wayThere);
        ((KrConditionDeliverObjects)task).triggers[0].Transform.Position = hook.Transform.Position;
        Assert.Equal(KrText.Hint_setDown, Told(coach, task));
    }

    /// <summary>He was sent across the country to a wall that his truck's crane couldn't lift, and only there to another one.</summary>
    [Theory, InlineData(200), InlineData(10)]
    public void Who_sits_in_too_weak_a_crane_is_sent_to_another_wherever_he_is(float away)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        PutCargo(Goods.PrecastWall, machine.GetPosition() + new Vector3(0, 0.2f, away), Quaternion.Identity);
        var task = (KrConditionDeliverObjects)Wants(away + 5, Goods.PrecastWall);
        task.objectSource = KrConditionDeliverObjectsBase.ObjectSource.Loaded;
        task.deliverMethod = KrConditionDeliverObjects.DeliverMethod.Position;
        Assert.Equal(KrText.Crane_seat, Told(SettingCoach.Setting(new(0, away), KrText.Hint_takeUp, seller: new Vector3(1)), task));
    }

    /// <summary>
    /// The tower crane stood ready on its pad, and the player was told to drive his mobile one to the site. Who had skipped the step in
    /// which it is set up was to pour from its bucket without any.
    /// </summary>
    [Fact]
    public void Who_has_set_up_a_tower_crane_is_led_to_its_seat()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        FoundCompany();
        KrMachine.MachineData entry = BuyTower(new(40, 0, 80));
        machine = Drive(BR_M60_MobileCrane);
        PutBricks(machine.GetPosition() + new Vector3(0, 0.2f, 86));
        KrMissionCondition task = Wants(90);
        Act coach = SettingCoach.Setting(new(0, 90), KrText.Hint_takeUp, seller: new Vector3(1));
        KrCraneArea pad = AddPad(new(20, Ground, 90));
        Assert.Equal(KrText.Hint_craneToSite, Told(coach, task));
        Assert.Equal(KrText.Hint_toCranePad, Told(PouringAt(ahead: 150), Forms(height: 6)));
        Assert.True(pad.AddMachineAsCraneAreaMachine(entry));
        Assert.Equal(KrText.Crane_seat, Told(coach, task));
        Assert.Equal(KrText.Bucket_mixer, Told(PouringAt(ahead: 150), Forms(height: 6)));
        PutBricks(machine.GetPosition() + new Vector3(0, 0.2f, 20)); // also when the mobile one would reach all
        Assert.Equal(KrText.Crane_seat, Told(SettingCoach.Setting(new(0, 26), KrText.Hint_takeUp, seller: new Vector3(1)), Wants(26)));

        machine = Drive(Ostrin_T66_FlatbedTruck); // 90 m away from the tower crane, with goods for a place that is too high for its own
        Assert.True(machine.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Planks)!));
        KrMissionCondition high = Wants(6, Planks);
        ((KrConditionDeliverObjects)high).triggers[0].Transform.Position += 9 * Vector3.UnitY;
        coach = SettingCoach.Setting(new(0, 6), seller: new Vector3(1));
        Assert.Equal(KrText.Hint_intoRing, Told(coach, high));
        entry.machineInstance!.Transform.Position = machine.GetPosition() + new Vector3(20, 0, 0);
        Assert.Equal(KrText.Crane_seat, Told(coach, high));
        KrMissionCondition across = Wants(34, Planks); // at the other end of the site he was told to strap his load down for the way
        ((KrConditionDeliverObjects)across).triggers[0].Transform.Position += 9 * Vector3.UnitY;
        Assert.Equal(KrText.Crane_seat, Told(SettingCoach.Setting(new(0, 34), seller: new Vector3(1)), across));
    }

    /// <summary>It isn't set up yet.</summary>
    private static KrMachine.MachineData BuyTower(Vector3 place)
    {
        KrMachine.MachineData entry = KrMachineManager.Instance.GetMachineData(BR_S81_TowerCrane);
        entry.type = KrMachineType.Stationary;
        entry.mainFunction = KrMachineCategory.Hook;
        entry.workingHeight = 30;
        entry.machineExistence = KrMachineExistence.Purchased;
        entry.machineInstance = Park(BR_S81_TowerCrane, place);
        return entry;
    }

    /// <summary>The running mission has a place for a tower crane.</summary>
    private static KrCraneArea AddPad(Vector3 site)
    {
        KrMission mission = new SceneObject("mission").Add<KrMission>();
        mission.Transform.Position = site;
        mission.submissions.Add(new SceneObject("step", mission.Object).Add<KrSubmission>());
        mission.hasCraneArea = true;
        mission.craneArea = new() { baseSize = 12 };
        mission.craneArea.InitData(mission);
        mission.craneArea.HandleSubmissionChange(0, start: true);
        var manager = new SceneObject("missions");
        manager.SetActive(false);
        manager.Add<KrMissionManager>().currentMission = mission;
        return mission.craneArea;
    }

    /// <summary>
    /// "Switch to the crane" and "Bring the truck closer" followed each other: the piece lay on the ground, out of the tower crane's reach.
    /// With the piece on his truck's own hook, he was sent away before he had set it down.
    /// </summary>
    /// <param name="site">Metres to its middle: at 45, the tower crane stands beside that.</param>
    [Theory, InlineData(10), InlineData(45)]
    public void What_lies_out_of_the_tower_crane_s_reach_goes_back_onto_the_truck(float site)
    {
        const float TooHigh = 9;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        FoundCompany();
        KrMachine.MachineData tower = BuyTower(new(40, 0, 80));
        Assert.True(AddPad(new(20, Ground, 85)).AddMachineAsCraneAreaMachine(tower));
        machine = Drive(Ostrin_T66_FlatbedTruck);
        KrCargoObject piece = PutBricks(machine.CargoArea!.Middle + new Vector3(4, 0, 0));
        KrConditionDeliverObjects task = Wants(machine.GetPosition(), site, Bricks);
        task.triggers[0].Transform.Position += TooHigh * Vector3.UnitY;
        Act coach = SettingCoach.Setting(new(0, site), seller: new Vector3(1));
        Assert.Equal(KrText.Hint_craneReady, Told(coach, task));

        machine.CycleThroughMachineStates();
        Seconds(14);
        Part("CraneBoom").MoveToState(0.7f);
        Part("CraneArm").MoveToState(0.4f);
        Seconds(10);
        KrHookComponent hook = machine.GetInChildren<KrHookComponent>()!;
        piece.Transform.Position = hook.Transform.Position - Vector3.UnitY;
        hook.SetTriggeredCargo(piece);
        hook.Connect(piece);
        Assert.Equal(KrText.Crane_lift, Told(coach, task));
        Assert.InRange(KrUtil.Distance2d(machine.CargoArea.Middle, hook.GoalOfLoad!.Value), 0, 3);
        hook.Disconnect(piece);
        TakeSeat(tower.machineInstance!);
        Assert.Equal(KrText.Hint_goodsTruck, Told(coach, task));
    }

    /// <summary>With the tower crane still to be set up, "Drive to the site" hid all that he had to do for his load at the works.</summary>
    [Fact]
    public void Who_has_yet_to_set_up_a_tower_crane_loads_and_straps_first_where_the_goods_are()
    {
        const float TooHigh = 9;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        FoundCompany();
        BuyTower(new(95, 0, 5));
        AddPad(new(20, Ground, 90));
        machine = Drive(Ostrin_T66_FlatbedTruck);
        Assert.True(machine.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        PutBricks(machine.CargoArea.Middle + new Vector3(4, 0, 0));
        KrConditionDeliverObjects task = Wants(machine.GetPosition(), 90, Bricks);
        task.deliverMethod = KrConditionDeliverObjects.DeliverMethod.Position;
        task.triggers[0].Transform.Position += TooHigh * Vector3.UnitY;
        task.triggers.Add(task.triggers[0]);
        Act coach = SettingCoach.Setting(new(0, 90), seller: new Vector3(1));
        Assert.Equal(KrText.Hint_strap, Told(coach, task)); // he has left the works

        Vector3[] around = [new(-20, 0, -20), new(-20, 0, 20), new(20, 0, 20), new(20, 0, -20)];
        KrLocationManager.Instance.staticLocations["works"] = new KrLocation { uid = "works", bounds = around };
        machine.data.locationUIDs.Add("works");
        Assert.Equal(KrText.Hint_craneReady, Told(coach, task));
        machine.CargoArea.FixateCargosToggle();
        Assert.Equal(KrText.Hint_cargoToSite, Told(coach, task));
        machine.data.locationUIDs.Clear();
        Assert.Equal(KrText.Hint_toCranePad, Told(coach, task));
    }

    /// <summary>Who lifted one of those that are wanted second was told to lower it where it hung.</summary>
    [Fact]
    public void A_piece_is_led_to_its_place_whichever_step_of_two_wants_it()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        KrMissionCondition first = Wants(30, Planks), second = Wants(26);
        PutCargo(Planks, machine.GetPosition() + new Vector3(0, 0.2f, 14), Quaternion.Identity);
        KrSubmission step = new SceneObject("step").Add<KrSubmission>();
        foreach (KrMissionCondition task in new[] { first, second })
        {
            task.Parent = step;
            step.ActiveConditions.Add(task);
        }
        Act coach = SettingCoach.Setting(new(0, 26), KrText.Hint_takeUp, seller: new Vector3(1));
        LiftBricks();
        Assert.Contains(Told(coach, first), wayThere);
    }

    private static readonly KrText[] wayThere = [KrText.Crane_both, KrText.Crane_out, KrText.Crane_in];

    private KrHookComponent LiftBricks() => Lift(Bricks);

    /// <summary>Sets the mobile crane up, with a piece on its hook.</summary>
    private KrHookComponent Lift(string cargo)
    {
        machine.CycleThroughMachineStates();
        Seconds(14);
        Part("Boom").MoveToState(0.6f);
        Seconds(10);
        KrHookComponent hook = machine.GetInChildren<KrHookComponent>()!;
        KrCargoObject load = PutCargo(cargo, hook.Transform.Position - new Vector3(0, 2, 0), Quaternion.Identity);
        hook.SetTriggeredCargo(load);
        hook.Connect(load);
        return hook;
    }

    /// <summary>"Bring the hook in" led nowhere: no boom lets its hook sink onto a load that stands already.</summary>
    [Theory, InlineData(1.2f, KrText.Crane_lift), InlineData(0, KrText.Hint_setDown)]
    public void A_load_that_stands_beside_its_place_is_lifted_again(float aside, KrText expected)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        KrHookComponent hook = LiftBricks();
        Transform winch = machine.GetInChildren<KrHookMovementComponent>()!.Transform;
        for (int i = 0; i < 40 && !hook.IsRopeSlack; i++)
        {
            winch.Position -= Vector3.UnitY / 2;
            Seconds(1);
        }
        Assert.True(hook.IsLoadTouching);
        KrConditionDeliverObjects task = Wants(machine.GetPosition(), 0, Bricks);
        task.triggers[0].Transform.Position = hook.ConnectedCargo!.Transform.Position + new Vector3(aside, 0, 0);
        Assert.Equal(expected, Told(SettingCoach.Setting(Vector2.Zero, seller: new Vector3(1)), task));
    }

    /// <summary>Pallets caught on the truck's side and tipped over, and the player was told to lower them.</summary>
    [Fact]
    public void What_hangs_beside_the_bed_is_lifted_before_it_is_lowered()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        machine.CycleThroughMachineStates();
        Seconds(14);
        Part("CraneBoom").MoveToState(0.7f);
        Part("CraneArm").MoveToState(0.4f);
        Seconds(10);
        KrHookComponent hook = machine.GetInChildren<KrHookComponent>()!;
        KrCargoObject load = PutBricks(hook.Transform.Position - new Vector3(0, 1, 0));
        hook.SetTriggeredCargo(load);
        hook.Connect(load);
        load.DeactivateRigidbody(KrCargoObject.CargoState.IsForceStatic);
        KrBulkCargoComponent bed = machine.GetInChildren<KrBulkCargoComponent>()!;
        Vector3 middle = (bed.minBounds + bed.maxBounds) / 2;
        var errand = new LeadsCrane([load.cargoRef]);
        Assert.Equal((KrText.Hint_turnToTruck, KrText.Hint_turnToTruck),
            (ToldAt(middle), ToldAt(middle with { X = bed.maxBounds.X + 1, Y = bed.maxHeightLeft + 0.5f })));
        Assert.Equal((KrText.Crane_lift, KrText.Crane_lift),
            (ToldAt(middle with { X = bed.maxBounds.X + 1 }), ToldAt(middle with { X = bed.maxBounds.X })));

        KrText ToldAt(Vector3 inBed)
        {
            load.Transform.Position = bed.Transform.ToWorldPoint(inBed);
            return errand.Next()!.Value.Text;
        }
    }

    /// <summary>
    /// Who had lifted the hook over something was told to let it sink on its way out, and then to lift it again. A hook that is too near is
    /// never said to hang well.
    /// </summary>
    [Theory]
    [InlineData(1, 0.9f, 0, "CraneExtension1")]
    [InlineData(0.7f, 0.32f, 0, "CraneArm")]
    [InlineData(0.7f, 0.69f, 1, "CraneArm")]
    public void A_truck_s_crane_brings_its_hook_out_without_letting_it_sink(float boom, float arm, float beams, string moved)
    {
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        machine.CycleThroughMachineStates();
        Seconds(14);
        Part("CraneBoom").MoveToState(boom);
        Part("CraneArm").MoveToState(arm);
        foreach (KrMovementComponent beam in machine.machineComponents.OfType<KrMovementComponent>())
            if (beam.Name.StartsWith("CraneExtension", StringComparison.Ordinal)) beam.MoveToState(beams);
        Seconds(20);
        PlayersCrane crane = PlayersCrane.Find(null)!;
        Vector3 column = Part("Column").Transform.Position, outwards = Vector3.Normalize((crane.Tip - column) with { Y = 0 });
        Word told = crane.GoOver(crane.Tip + 3 * outwards - 3 * Vector3.UnitY)!.Value;
        KrMovementComponent part = Part(moved);
        Assert.Equal(KrText.Crane_out, told.Text);
        Assert.Contains(told.Detail, new[] { true, false }.Select(extends => ControlIcons.TagOf(part.ControlFor(extends))));
    }

    /// <summary>"Too far away" was said with everything loaded, and only on the road that it had to be strapped down.</summary>
    [Fact]
    public void A_loaded_truck_is_strapped_before_it_drives_off()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        machine.CycleThroughMachineStates();
        Seconds(14);
        KrCargoAreaMobile bed = machine.GetInChildren<KrCargoAreaMobile>()!;
        Assert.True(bed.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        KrMissionCondition task = Wants(90);
        Act coach = SettingCoach.Setting(new(0, 90), KrText.Hint_takeUp, seller: new Vector3(1));
        Assert.Equal(KrText.Hint_strap, Told(coach, task));
        bed.FixateCargosToggle();
        Assert.Equal(KrText.Hint_driveOff, Told(coach, task));
    }

    /// <summary>With the first of three panes loaded, he was told to strap it down and drive off. The others stood beside him.</summary>
    [Theory, InlineData(2, 4, KrText.Hint_craneReady), InlineData(1, 4, KrText.Hint_strap), InlineData(2, 70, KrText.Hint_strap)]
    public void Who_loads_what_waits_in_a_yard_takes_all_that_is_needed(int wanted, float away, KrText expected)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(Ostrin_T66_FlatbedTruck);
        Assert.True(machine.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        PutBricks(machine.CargoArea.Transform.Position + new Vector3(away, 0, 0));
        var task = (KrConditionDeliverObjects)Wants(90);
        task.deliverMethod = KrConditionDeliverObjects.DeliverMethod.Position;
        while (task.triggers.Count < wanted) task.triggers.Add(task.triggers[0]);
        Act coach = SettingCoach.Setting(new(0, 90), seller: new Vector3(1));
        Assert.Equal(expected, Told(coach, task));
        machine.CargoArea.FixateCargosToggle();
        Assert.Equal(KrText.Hint_cargoToSite, Told(coach, task));
    }

    /// <summary>Who had set all that he had brought was sent to the merchant while his truck's crane still stood up.</summary>
    [Fact]
    public void A_truck_s_crane_is_folded_before_it_fetches_more()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(Ostrin_T66_FlatbedTruck);
        KrMissionCondition task = Wants(15);
        Act coach = SettingCoach.Setting(new(0, 15), seller: new Vector3(1));
        Assert.Equal(KrText.Hint_buyCargo, Told(coach, task));
        machine.CycleThroughMachineStates();
        Seconds(14);
        Part("CraneBoom").MoveToState(0.7f);
        Seconds(5);
        Assert.Equal(KrText.Hint_packUp, Told(coach, task));
        KrCargoManager.Instance.StoredCargoObjects[Bricks] = 1;
        FoundCompany();
        new SceneObject("economy").Add<KrEconomyManager>();
        KrProfile company = KrProfileManager.ActiveProfile;
        KrSkillSystem.SkillProperties.UnlockCargoSiteDelivery(true);
        company.AdjustPlayerMoney(100_000 - company.PlayerMoney);
        KrText withMoney = Told(coach, task);
        company.AdjustPlayerMoney(-company.PlayerMoney);
        KrText without = Told(coach, task);
        KrSkillSystem.SkillProperties.UnlockCargoSiteDelivery(false);
        Assert.Equal(KrText.Hint_haveBrought, withMoney); // it comes to the truck
        Assert.NotEqual(KrText.Hint_haveBrought, without);
    }

    /// <summary>"Bring it to the site" stayed where he had brought it, too far away for his crane.</summary>
    [Theory, InlineData(60, KrText.Hint_cargoToSite), InlineData(20, KrText.Hint_intoRing), InlineData(6, KrText.Hint_unstrap)]
    public void Who_brings_goods_is_told_to_the_site_and_there_into_the_ring(float away, KrText expected)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(Ostrin_T66_FlatbedTruck);
        Assert.True(machine.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        machine.CargoArea!.FixateCargosToggle();
        KrMissionCondition task = Wants(away);
        Assert.Equal(expected, Told(SettingCoach.Setting(new(0, away), seller: new Vector3(1)), task));
    }

    /// <summary>A tree lay in the merchant's yard: the truck sent its driver to the tower crane, and that saw none.</summary>
    [Fact]
    public void What_a_higher_crane_has_to_lift_is_fetched_first()
    {
        const float FarAway = 200, TooHigh = 9;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(Ostrin_T66_FlatbedTruck);
        PutBricks(machine.GetPosition() + new Vector3(FarAway, 0.2f, 0));
        KrMissionCondition task = Wants(10);
        ((KrConditionDeliverObjects)task).triggers[0].Transform.Position += TooHigh * Vector3.UnitY;
        Act coach = SettingCoach.Setting(new(0, 10), seller: new Vector3(1));
        Assert.Equal(KrText.Hint_toCargo, Told(coach, task));
        machine = Drive(BR_S10_TowerCrane);
        Assert.Equal(KrText.Hint_goodsTruck, Told(coach, task));
    }

    /// <summary>
    /// "Too far away" was said beside the very piece, which had no name: the crane stands behind the cab, and he had stopped with his nose
    /// at the piece. From the place that is painted, it reaches that.
    /// </summary>
    [Theory, InlineData(DROVIK_VS_D31_DumperCrane), InlineData(Ostrin_T66_FlatbedTruck)]
    public void Who_stops_too_far_from_a_piece_reads_its_name_and_sees_where_to_park(KrMachine.MachineID truck)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(truck);
        PlayersCrane crane = PlayersCrane.Find(null)!;
        Vector3 place = machine.GetPosition() + new Vector3(0, 0.2f, 2);
        while (crane.Reaches(place)) place.Z += 0.5f;
        PutBricks(place + Vector3.UnitZ);
        KrMissionCondition task = Wants(90);
        Act coach = SettingCoach.Setting(new(0, 90), seller: new Vector3(1));
        Word park = HintOf(coach, task);
        Assert.Equal((KrText.Hint_parkBeside, KrTextManager.GetTranslation(Bricks)), (park.Text, park.Name));
        machine.CycleThroughMachineStates();
        Seconds(14);
        Assert.Equal((KrText.Hint_pieceTooFar, park.Name), (HintOf(coach, task).Text, HintOf(coach, task).Name));
        machine.CycleThroughMachineStates();
        Seconds(14);

        List<Vector3> corners = park.Stand!().ConvertAll(task.Transform.ToWorldPoint);
        Vector3 one = corners[1] - corners[0], other = corners[2] - corners[1], along = one.Length() > other.Length() ? one : other;
        Quaternion turn = Turn.Look(along with { Y = 0 } * MathF.Sign(along.Z)); // he drives on to there
        Vector3 middle = (corners[0] + corners[2]) / 2 - Vector3.Transform(machine.machineTrigger!.Center, turn);
        machine.SetObject(middle with { Y = machine.GetPosition().Y }, turn, SetObjectParams.IgnoreCenterOffset,
            ResetObjectType.SetPosition);
        Seconds(0.1f);
        Assert.Equal(KrText.Hint_craneReady, Told(coach, task));
    }

    /// <summary>"Change to the crane" was said at once on arrival, while the truck with the goods still rolled.</summary>
    [Fact]
    public void Who_brings_goods_to_another_crane_changes_to_it_when_his_truck_stands_and_they_are_free()
    {
        const float TooHigh = 60;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        KrCargoAreaMobile bed = machine.GetInChildren<KrCargoAreaMobile>()!;
        Assert.True(bed.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        bed.FixateCargosToggle();
        KrMissionCondition task = Wants(15);
        task.GetInChildren<KrConditionDeliverObjectsTrigger>()!.Transform.Position += TooHigh * Vector3.UnitY;
        Act coach = SettingCoach.Setting(new(0, 15), KrText.Hint_takeUp, seller: new Vector3(1));
        Push("ThrottleAxis", 1);
        Seconds(2);
        Assert.Equal(KrText.Hint_cargoToSite, Told(coach, task));
        Push("ThrottleAxis", 0);
        Seconds(12);
        Assert.Equal(KrText.Hint_unstrap, Told(coach, task));
        bed.FixateCargosToggle();
        Assert.Equal(KrText.Crane_seat, Told(coach, task));
    }

    /// <summary>
    /// He was told to find firm ground for his truck's own crane, while a larger one stood ready beside it; and to change to that one also
    /// from goods that were still far away, and there back to a truck.
    /// </summary>
    [Theory, InlineData(6, KrText.Crane_seat), InlineData(90, KrText.Hint_craneReady)]
    public void Who_has_brought_crane_and_goods_to_the_site_is_led_from_his_truck_to_the_crane_s_seat(float site, KrText expected)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        KrMachine crane = Park(BR_M60_MobileCrane, new(25, 0, site));
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        PutBricks(machine.GetPosition() + new Vector3(4, 0.2f, 0));
        KrMissionCondition task = Wants(site);
        Act coach = SettingCoach.Setting(new(0, site), KrText.Hint_takeUp, seller: new Vector3(1));
        Assert.Equal(KrText.Hint_craneReady, Told(coach, task));
        Own(BR_M60_MobileCrane).machineInstance = crane;
        Assert.Equal(expected, Told(coach, task));
    }

    /// <summary>For beams of ten metres, the dumper with a bed of five was marked: it is strong enough.</summary>
    [Fact]
    public void For_long_goods_a_truck_with_a_long_bed_is_named()
    {
        const string Beam = "Cargo_SteelBeam_Main";
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        foreach (KrMachine.MachineID truck in new[] { Torrick_Ridge_Sundrel_Dumper, KR_SemiTrailer_Flatbed })
            Own(truck).machineExistence = KrMachineExistence.Stored;
        Assert.Equal(KR_SemiTrailer_Flatbed, Carrier(Beam));
        Assert.Equal(Torrick_Ridge_Sundrel_Dumper, Carrier("Cargo_FiligreeSlab"));

        static KrMachine.MachineID? Carrier(string cargo)
        {
            var task = new KrMissionConditionMetaData
            {
                priority = KrMissionConditionPriority.Important,
                requiredFunctionCategories = [new(KrMachineCategory.TransportGoods, KrMachineCategoryRank.Rank3, 0)],
                requiredCargoObjects = { [cargo] = 1 },
            };
            var mission = new KrMissionMetaData { missionType = KrMissionType.Contract, submissions = [new() { conditions = [task] }] };
            return KrMachineNeed.Of(mission)[0].Own?.machineID;
        }
    }

    /// <summary>The list of machines marked a truck for the goods that had no room for them.</summary>
    [Fact]
    public void A_truck_that_is_full_of_other_goods_is_no_truck_for_these()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(Ostrin_T66_FlatbedTruck);
        machine.data.machineInstance = machine;
        KrCargoObject.CargoData bricks = KrCargoManager.Instance.GetCargoData(Bricks)!;
        KrCargoObject.CargoData planks = KrCargoManager.Instance.GetCargoData(Planks)!;
        Assert.False(KrMachineNeed.IsFullOfOthers(machine.data, [planks]));
        while (machine.CargoArea!.LoadFromStorage(bricks)) { }
        Assert.True(KrMachineNeed.IsFullOfOthers(machine.data, [planks]));
        Assert.False(KrMachineNeed.IsFullOfOthers(machine.data, [planks, bricks]));
    }

    /// <summary>An empty truck was to be emptied. What a talk says of walls holds for the truck that is marked.</summary>
    [Theory, InlineData(Ostrin_T66_FlatbedTruck, 2, 1), InlineData(DROVIK_VS_D31_DumperCrane, 0, 0)]
    public void A_truck_that_is_too_small_is_called_so(KrMachine.MachineID truck, int walls, int racks)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(truck);
        Assert.Equal((walls, racks), (RoomFor(Goods.PrecastWall), RoomFor("Cargo_WallFrame")));
        KrText told = Told(SettingCoach.Setting(new(0, 90), KrText.Hint_buySteel, seller: new Vector3(1)), Wants(90, Goods.PrecastWall));
        Assert.Equal(walls > 0 ? KrText.Hint_buySteel : KrText.Hint_truckTooSmall, told);

        int RoomFor(string kind) => machine.CargoArea!.CountRoomFor(KrCargoManager.Instance.GetCargoData(kind)!.dimensions);
    }

    /// <summary>Told to turn and come in at once, players let the hook down into the roof on which they had just set something.</summary>
    [Fact]
    public void An_empty_hook_is_lifted_off_a_roof_and_turned_before_it_comes_in()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        machine.CycleThroughMachineStates();
        Seconds(14);
        Part("Boom").MoveToState(0.7f);
        Seconds(25);
        Part("BoomSection1").MoveToState(0.6f);
        Seconds(15);
        Transform winch = machine.GetInChildren<KrHookMovementComponent>()!.Transform;
        winch.Position -= new Vector3(0, 6, 0);
        Seconds(5);
        KrHookComponent hook = machine.GetInChildren<KrHookComponent>()!;
        Vector3 way = hook.Transform.Position - machine.GetPosition();
        Vector3 mark = machine.GetPosition() + new Vector3(way.Z / 2, 0, way.X / 2) with { Y = 1.5f };
        PlayersCrane crane = PlayersCrane.Find(null)!;
        Assert.Equal(KrText.Crane_both, Due());
        PutBox(hook.Transform.Position - new Vector3(0, 2, 0), new Vector3(6, 1, 6));
        Seconds(0.1f);
        Assert.Equal(KrText.Crane_lift, Due());
        winch.Position += new Vector3(0, 5, 0);
        Seconds(5);
        Assert.Equal(KrText.Crane_turn, Due());

        KrText Due() => (crane.Clear(mark) ?? crane.GoOver(mark))!.Value.Text;
    }

    /// <summary>Until its load was set down, the crane turned at a quarter of its speed, and the view looked to the old goal.</summary>
    [Fact]
    public void After_a_task_the_crane_is_as_quick_as_before_and_looks_where_it_did()
    {
        AddInputAndCamera();
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        KrHookComponent hook = LiftBricks();
        Seconds(3);
        var before = (Part("Superstructure").maxSpeed, View());
        KrMissionCondition task = Wants(14);
        var coach = (KrActionCoach)SettingCoach.Setting(new(0, 14)).Build(task.Object, null!);
        coach.Parent = task;
        coach.StartRoutine(coach.DoAction());
        Seconds(4);
        Assert.Equal((true, task.GetInChildren<KrConditionDeliverObjectsTrigger>()!.Transform.Position), (hook.IsLed, hook.Goal));
        Assert.True(Part("Superstructure").maxSpeed < before.maxSpeed, "near its goal it slows down");
        coach.OnConditionFulfill(KrMissionOperation.FinishCondition);
        Seconds(6);
        Assert.Equal((false, before.maxSpeed), (hook.IsLed, Part("Superstructure").maxSpeed));
        Assert.InRange(Vector3.Distance(before.Item2, View()), 0, 0.3f);

        static Vector3 View() => KrCameraManager.CurrentCamera!.Transform.Position;
    }

    /// <summary>For hints that lead somewhere on the map.</summary>
    private static void FoundCompany()
    {
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        new SceneObject("places").Add<KrLocationManager>();
    }

    /// <summary>The company has it as the catalogue describes it.</summary>
    private static KrMachine.MachineData Own(KrMachine.MachineID id)
    {
        KrMachine.MachineData own = KrMachineManager.Instance.GetMachineData(id);
        KrMachine.MachineData entry = Kr.Content.Machines.Catalogue.Create().Single(entry => entry.machineID == id);
        own.functionCategories = entry.functionCategories;
        own.goodsBed = entry.goodsBed;
        own.type = entry.type;
        own.machineExistence = KrMachineExistence.Purchased;
        return own;
    }

    private KrMissionCondition Wants(float ahead, string cargo = Bricks) => Wants(machine.GetPosition(), ahead, cargo);

    /// <summary>The hook hung over a pallet, and was to be turned to another that stood nearer to the truck.</summary>
    [Fact]
    public void A_hook_takes_what_it_hangs_over()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        machine.CycleThroughMachineStates();
        Seconds(14);
        KrHookComponent hook = machine.GetInChildren<KrHookComponent>()!;
        Vector3 below = hook.Transform.Position with { Y = Ground + 0.1f };
        KrCargoObject near = PutBricks(machine.GetPosition() + new Vector3(-3, 0.1f, 0));
        KrCargoObject meant = PutBricks(below + new Vector3(0.1f, 0, 0));
        var errand = new LeadsCrane([near.cargoRef, meant.cargoRef]);
        Assert.Equal(meant.cargoRef, Sought());

        // It keeps to that piece, and the mark below it points there, until it hangs over another.
        meant.Transform.Position = below + new Vector3(3, 0, 0);
        near.Transform.Position = below + new Vector3(-2, 0, 0);
        Assert.Equal(meant.cargoRef, Sought());
        near.Transform.Position = below + new Vector3(0.1f, 0, 0);
        Assert.Equal(near.cargoRef, Sought());

        // What it doesn't reach comes last, however near it is to the hook.
        PlayersCrane crane = PlayersCrane.Find(null)!;
        Vector3 middle = machine.GetPosition() with { Y = below.Y }, side = Vector3.Normalize((below - middle) with { Y = 0 });
        float reach = 1;
        while (crane.Reaches(middle + reach * side)) reach++;
        near.Transform.Position = middle + reach * side;
        meant.Transform.Position = middle - 3 * side;
        Assert.Equal(meant.cargoRef, Sought());

        KrCargoManager.CargoRef? Sought()
        {
            errand.Look(null!);
            return hook.Sought;
        }
    }

    private static KrCargoObject PutBricks(Vector3 place) => PutCargo(Bricks, place, Quaternion.Identity);

    /// <summary>The hook still rested on the casing, so that the player was told to take it with a drive that wasn't there.</summary>
    [Fact]
    public void A_drill_s_drive_comes_over_the_casing_before_it_takes_it()
    {
        KrMissionCondition task = DriveDrill();
        machine.CycleThroughMachineStates();
        Seconds(5);
        Vector3 place = machine.GetPosition() + new Vector3(3, 1.64f, 3);
        KrCargoObject casing = PutCargo(KrCargoManager.CARGOID_DRILLHEAD, place, Turn.Euler(-90, 0, 0));
        casing.DeactivateRigidbody(KrCargoObject.CargoState.IsForceStatic);
        casing.IsTriggered = true; // by the hook
        Assert.Equal(KrText.Drill_driveOver, Told(DrillingCoach.Drilling(new(3, 3)), task));

        // The next casing waits right below the drive.
        Vector3 drive = machine.drillingPipeConnectorComponents[0].ConnectionPointTriggerWorld with { Y = place.Y };
        KrCargoManager.Instance.InstantiateCargoObject(KrCargoManager.CARGOID_DRILLPIPE, drive, Turn.Euler(-90, 0, 0));
        Seconds(0.1f);
        Assert.Equal(KrText.Drill_driveOver, Told(DrillingCoach.Drilling(new(3, 3)), task));
    }

    /// <summary>"Back up to the marked ground" named the brake, 2 km away from it.</summary>
    [Theory, InlineData(-8, KrText.Hint_backToHole), InlineData(-200, KrText.Hint_toHole), InlineData(60, KrText.Hint_toHole)]
    public void A_drill_backs_up_to_its_hole_only_from_near(float ahead, KrText expected)
    {
        KrMissionCondition task = DriveDrill();
        Assert.Equal(expected, Told(DrillingCoach.Piling(new(0, ahead)), task));
    }

    /// <summary>Earth of the first hole filled the auger in the middle of the second, where it first had to let go of its casing.</summary>
    [Fact]
    public void A_drill_s_auger_is_emptied_before_it_takes_the_next_casing()
    {
        KrMissionCondition task = DriveDrill();
        machine.CycleThroughMachineStates();
        Seconds(5);
        Vector2 spot = new(0, 3.95f);
        KrText[] emptied = [KrText.Drill_fullAside, KrText.Drill_fullEmpty];
        PutCargo(KrCargoManager.CARGOID_DRILLHEAD, machine.GetPosition() + new Vector3(2.79f, 1.64f, 2.79f), Turn.Euler(-90, 0, 0))
            .DeactivateRigidbody(KrCargoObject.CargoState.IsForceStatic);
        Assert.DoesNotContain(Told(DrillingCoach.Piling(spot), task), emptied);
        machine.GetInChildren<KrDrillingComponent>()!.FillState = 0.9f;
        Assert.Contains(Told(DrillingCoach.Piling(spot), task), emptied);
    }

    /// <summary>The rig stood on the marked ground, and was sent to and fro for a casing that lay beside it.</summary>
    [Fact]
    public void A_casing_that_has_fallen_over_is_set_upright_before_the_drill_goes_anywhere_for_it()
    {
        KrMissionCondition task = DriveDrill();
        Vector3 beside = machine.GetPosition() + new Vector3(4, 0.4f, 4);
        KrCargoObject casing = PutCargo(KrCargoManager.CARGOID_DRILLHEAD, beside, Turn.Euler(-90, 0, 0));
        Assert.Equal(KrText.Hint_toHole, Told(DrillingCoach.Piling(new(0, 3.95f)), task));
        casing.Transform.Rotation = Turn.Euler(0, 45, 0);
        Assert.Equal(KrText.Hint_setUpright, Told(DrillingCoach.Piling(new(0, 3.95f)), task));
    }

    /// <summary>
    /// The second casing had been moved, so that no place suited both: the player stood on the marked ground, and was sent to and fro.
    /// </summary>
    /// <param name="moved">Metres to the right.</param>
    [Theory, InlineData(0), InlineData(1), InlineData(2)]
    public void A_drill_starts_where_it_reaches_the_first_casing_when_no_place_suits_both(float moved)
    {
        KrMissionCondition task = DriveDrill();
        Vector3 hole = new(0, 0, 3.95f), toMiddle = new(0, 1.64f, 0.56f);
        Put(KrCargoManager.CARGOID_DRILLHEAD, new(3.03f, 0, -1.41f));
        Put(KrCargoManager.CARGOID_DRILLPIPE, new(3.83f + moved, 0, -2.99f));
        Assert.Equal(KrText.Drill_wake, Told(DrillingCoach.Piling(hole.OnMap()), task));

        void Put(string kind, Vector3 aside) => PutCargo(kind, machine.GetPosition() + hole + aside + toMiddle, Turn.Euler(-90, 0, 0));
    }

    /// <summary>Who had changed to another machine found no marks below the drill later.</summary>
    [Fact]
    public void A_drill_that_is_left_shows_all_its_marks_again()
    {
        KrMissionCondition task = DriveDrill();
        KrDrillingPipeConnecterComponent clamp = machine.drillingPipeConnectorComponents[0];
        var coach = (KrActionCoach)DrillingCoach.Piling(new(0, 3.95f)).Build(new SceneObject("coach"), null!);
        coach.guide!.Look(task);
        Assert.False(clamp.showIndicator); // the hook comes first
        TakeSeat(Park(DROVIK_VS_D31_DumperCrane, new(30, 0, 30)));
        coach.guide.Look(task);
        Assert.True(clamp.showIndicator);
    }

    /// <summary>Hook and drive share the button. With the drive far from any casing, each left the answer to the other.</summary>
    /// <param name="isForHook">Which of the two has its mark on the ground.</param>
    [Theory, InlineData(true, KrText.hud_NothingToLift), InlineData(false, KrText.pipeOutOfLine)]
    public void A_drill_says_once_why_it_takes_nothing(bool isForHook, KrText expected)
    {
        DriveDrill();
        machine.CycleThroughMachineStates();
        Seconds(5);
        new DrillingRig(machine).Show(null, null, isForHook);
        List<string> told = [];
        KrUIWindowController.Requested += Note;
        KrInputManager.VirtualInput.PressButton(KrInputManager.InputData.BUTTON_A);
        Seconds(0.1f);
        KrInputManager.VirtualInput.ReleaseButton(KrInputManager.InputData.BUTTON_A);
        Seconds(0.1f);
        KrUIWindowController.Requested -= Note;
        Assert.Equal([expected.Translate()], told);

        void Note(KrUIWindowData window) => told.Add(((KrUIMessageWindow.KrUIMessageWindowData)window).messageText);
    }

    /// <summary>A hole for the drill in which the player sits.</summary>
    private KrMissionCondition DriveDrill()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_ZE28_RotaryDrill);
        KrMachineManager.Instance.GetMachineData(BR_ZE28_RotaryDrill).machineInstance = machine;
        KrMissionCondition task = new SceneObject("hole").Add<KrConditionDrilling>();
        task.Transform.Position = machine.GetPosition();
        return task;
    }

    /// <summary>The drive went down through the casing as long as the key was held, and took hold of nothing there.</summary>
    [Fact]
    public void A_drill_s_drive_comes_to_rest_on_the_casing()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_ZE28_RotaryDrill);
        machine.CycleThroughMachineStates();
        Seconds(5);
        KrDrillingPipeConnecterComponent clamp = machine.drillingPipeConnectorComponents[0];
        Vector3 below = clamp.ConnectionPointTriggerWorld with { Y = Ground + 1.64f };
        KrCargoObject casing = PutCargo(KrCargoManager.CARGOID_DRILLHEAD, below, Turn.Euler(-90, 0, 0));
        casing.DeactivateRigidbody(KrCargoObject.CargoState.IsForceStatic);
        BoxCollider box = casing.cargoTrigger!;
        Vector3 middle = casing.Transform.ToWorldPoint(box.Center);
        casing.Transform.Position += (below - middle) with { Y = 0 };
        float top = middle.Y + box.Size.Z / 2;
        Assert.True(clamp.ConnectionPointTriggerWorld.Y > top + 1);
        Push(Part("Rotary").inputAxis, -1);
        Seconds(12);
        Push(Part("Rotary").inputAxis, 0);
        Assert.Equal(top, clamp.ConnectionPointTriggerWorld.Y, 0.15f);
        Assert.True(clamp.HasMarked);
        Push(Part("Rotary").inputAxis, 1);
        Seconds(2);
        Push(Part("Rotary").inputAxis, 0);
        Assert.True(clamp.ConnectionPointTriggerWorld.Y > top + 0.5f);
    }

    /// <summary>The bucket can't open against a wall: the game says so, and the hint went on asking for it.</summary>
    [Fact]
    public void Who_can_t_open_the_bucket_is_told_to_lift_it()
    {
        machine = Drive(Ostrin_E49_Excavator);
        machine.CycleThroughMachineStates();
        Seconds(5);
        PlayersDigger? digger = null;
        KrMovementComponent bucket = Part("Bucket");
        bucket.MoveToState(0.1f);
        Seconds(5);
        Assert.False(Watch(0.5f));
        bucket.canMoveComponent = true;
        var wall = new SceneObject("wall");
        wall.Transform.Position = bucket.Transform.Position + machine.MainTransform!.Forward * 1.6f;
        wall.Add<BoxCollider>(static box => box.Size = new(6, 6, 1));
        Push(bucket.inputAxis, bucket.flipInput ? -1 : 1);
        bool wasTold = Watch(6);
        Push(bucket.inputAxis, 0);
        Assert.True(wasTold, $"the bucket stands at {bucket.state}");
        Assert.True(Watch(1), "he needs a moment to lift it");
        wall.Destroy();
        Part("Boom").MoveToState(0.9f);
        Seconds(4);
        Assert.False(Watch(0.5f));

        bool Watch(float seconds)
        {
            bool isSo = false;
            for (float time = 0; time < seconds; time += 0.1f)
            {
                Seconds(0.1f);
                digger = PlayersDigger.Find(digger);
                isSo = digger!.IsHeld;
            }
            return isSo;
        }
    }

    /// <summary>The earth lay beside the truck or back in its hole, and nobody said why the bed stayed empty.</summary>
    /// <param name="aside">Metres from the bucket to the middle of the bed.</param>
    /// <param name="hole">Metres from the bucket to the middle of the hole.</param>
    [Theory, InlineData(0, 0, null), InlineData(4, 20, KrText.Hint_fellBeside), InlineData(9, 20, null),
        InlineData(9, 0, KrText.Hint_fellBack)]
    public void Who_empties_the_bucket_elsewhere_than_over_the_truck_hears_of_it(float aside, float hole, KrText? expected)
    {
        machine = Drive(Kobbin_E05_CompactExcavator);
        KrMachine truck = Park(DROVIK_VS_D31_DumperCrane, machine.GetPosition() + new Vector3(20, 0, 0));
        PlayersDigger digger = PlayersDigger.Find(machine)!;
        KrDiggingComponent bucket = digger.Bucket;
        var spill = new Spill();
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        Vector3 middle = bed.Transform.ToWorldPoint((bed.minBounds + bed.maxBounds) / 2);
        bed.Transform.Position += (bucket.Transform.Position - middle) with { Y = 0 } + aside * bed.Transform.Right;
        KrMissionCondition task = Mark(bucket.Transform.Position + new Vector3(0, 0, hole), half: 1);
        bucket.FillState = 0.8f;
        Assert.Null(spill.Look(task, digger, bed));
        bucket.FillState = 0.2f;
        Assert.Equal(expected, spill.Look(task, digger, bed));
    }

    private KrMovementComponent Part(string name) => machine.machineComponents.OfType<KrMovementComponent>().Single(p => p.Name == name);

    /// <summary>What is next. Hints about machines that the company lacks come before, and need a mission.</summary>
    private static KrText Told(Act act, KrMissionCondition task) => HintOf(act, task).Text;

    private static Word HintOf(Act act, KrMissionCondition task) =>
        ((KrActionCoach)act.Build(new SceneObject("coach"), null!)).guide!.Look(task)!.Value;
}
